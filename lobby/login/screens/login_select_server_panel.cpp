/*
 * Fills two lists from ServerInfoManager, one with every server and one with those where the
 * player has a role, and makes the row the player selects the current server. A refresh copies the
 * keys into the panel's two vectors and then shows the lists; a row looks up its name and status
 * by key whenever it is refreshed. OnShow rebuilds the lists before it selects, because the index
 * it passes is a position in the fresh vector.
 */
#include "lobby/login/screens/login_select_server_panel.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/ui_event_manager.h"
#include "lobby/login/events.h"
#include "lobby/login/screens/server_status_view.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/rank_names.h"
#include "platform/sdk/any_sdk.h"

using namespace GameUI;

namespace {
// Gives a default status when the manager has none for the key, so the rows need no null check.
ServerStatus StatusOf(const std::string& key) {
    const ServerStatus* const status = ServerInfoManager::Instance().GameServerStatus(key);
    return status ? *status : ServerStatus();
}
}   // namespace

void LoginSelectServerPanel::ServerUIListBusiness::OnRefresh() {
    const auto& servers = ServerInfoManager::Instance().GameServers();
    const auto server = servers.find(Key());
    // A key that is no longer among the servers gives an empty name, as end() must not be
    // dereferenced.
    serverNameText->SetText(server == servers.end() ? "" : server->second->Name);
    const ServerStatus status = StatusOf(Key());
    const bool closed = status.WorkStatus == ServerStatus::Closed;
    ShowServerLamp(*serverStatusImage, status.WorkStatus);
    UITools::SetGray(*serverFlagImage, closed);
    // A closed server shows the flag even without a text of its own, for the word about
    // maintenance; an open one with an empty ServerFlag shows none.
    serverFlagImage->SetActive(closed || !status.ServerFlag.empty());
    flagText->SetText(closed ? LocalText("ServerStatus.Maintenance") : status.ServerFlag);
    const auto* const flags = serverFlagImage->Owner().Get<UISpriteSet>();
    if (!closed && !status.ServerFlag.empty() && flags)
        serverFlagImage->SetUISpriteSetIndex(*flags, status.ServerFlagBack);
}

void LoginSelectServerPanel::ServerUIListBusiness::OnSelected(bool selected) {
    selectedImage->SetActive(selected);
    if (!selected) return;
    ServerInfoManager::Instance().SelectedGameServer = Key();
    // The key is stored before the event is raised, so listeners already find the new server in
    // SelectedGameServer.
    PrefsDataManager::WriteData("defaultSelectServer", Key());
    Raise(UILogicEventDefine::UILogicEvent_SelectGameServer);
}

// The base fills the shared part of the row first. Without RoleInfo the controls for the role are
// left as they are.
void LoginSelectServerPanel::HistoryUIListBusiness::OnRefresh() {
    ServerUIListBusiness::OnRefresh();
    const ServerStatus status = StatusOf(Key());
    if (!status.RoleInfo) return;
    const ServerStatus::ServerRoleInfo& role = *status.RoleInfo;
    nameText->SetText(role.RoleName);
    levelText->SetText(std::to_string(role.RoleLv));
    ladderText->SetText(UserRankNameIconDataMgr::Instance().GetRankName(role.RoleLadder, 1));
    const int id =
        UserHeadGenerateMgr::Instance().GenerateId(role.LookFace, role.LookFace_Custom, role.LookFace_Sing);
    if (const UserHeadData* const head = UserHeadDataMgr::Instance().GetUserHeadData(id))
        headImage->SetSpriteAsync(head->headPath, LoadType::Http);
}

void LoginSelectServerPanel::OnShow() {
    Listen<&LoginSelectServerPanel::OnServerStatusRefresh>(
        UILogicEventDefine::UILogicEvent_ServerStatusRefreshed);
    historyList->UnSelect();   // lets the player select the same role again after another server
    OnServerStatusRefresh();
    // Row numbers equal positions in serverKeys_: with keys a, b, c and b selected this gives row
    // 1. A key that isn't found gives row 0.
    const auto selected = std::ranges::find(serverKeys_, ServerInfoManager::Instance().SelectedGameServer);
    serverList->SelectAtIndex(selected == serverKeys_.end() ? 0 : int(selected - serverKeys_.begin()));
    Raise(UILogicEventDefine::UILogicEvent_QueryAllServerStatus, *AnySDK::Instance().GetUid());
    Raise(SimulationPlayEventDefine::SimulationPlay_Btn, false);
}

// Raises the opposite of what OnShow raised, so the two must stay paired.
void LoginSelectServerPanel::OnHide() { Raise(SimulationPlayEventDefine::SimulationPlay_Btn, true); }

// Refills the vectors in place, since the rows hold references to them. A server without a status
// counts as one without a role.
void LoginSelectServerPanel::OnServerStatusRefresh() {
    ServerInfoManager& servers = ServerInfoManager::Instance();
    serverKeys_.clear();
    historyKeys_.clear();
    for (const auto& [key, server] : servers.GameServers()) {
        serverKeys_.push_back(key);
        if (const ServerStatus* const status = servers.GameServerStatus(key); status && status->HasRole())
            historyKeys_.push_back(key);
    }
    serverList->Show(serverKeys_);
    historyList->SetActive(!historyKeys_.empty());
    historyList->Show(historyKeys_);
}
