#include "lobby/login/screens/login_select_server_panel.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/frame.h"
#include "lobby/login/messages.h"
#include "lobby/login/screens/ports.h"
#include "lobby/login/screens/server_status_view.h"
#include "lobby/profile/heads.h"
#include "platform/sdk/any_sdk.h"

using namespace GameUI;

// One of the game servers.
class LoginSelectServerPanel::ServerUIListBusiness : public UIListItemBusiness {
    Ctl<UIText> serverNameText{this, "ServerNameText"};
    Ctl<UIComponent> imgSelected{this, "imgSelected"};
    Ctl<UIImage> serverStatusImg{this, "ServerStatusImg"};
    Ctl<UIImage> serverFlagImg{this, "ServerFlagImg"};
    Ctl<UIText> txtFlag{this, "txtFlag"};

public:
    ServerUIListBusiness(LoginSelectServerPanel& panel, const Keys& keys) : panel_(panel), keys_(keys) {}

    void OnRefresh() override {
        ServerInfoManager& servers = ServerInfoManager::Instance();
        const auto server = servers.GameServers().find(Key());
        serverNameText->SetText(server == servers.GameServers().end() ? "" : server->second->Name);
        const ServerStatus status = Status();
        const bool closed = status.WorkStatus == ServerStatus::Closed;
        ShowServerLamp(*serverStatusImg, status.WorkStatus);
        UITools::SetGray(*serverFlagImg, closed);
        serverFlagImg->SetActive(closed || !status.ServerFlag.empty());
        txtFlag->SetText(closed ? LocalText("ServerStatus.Maintenance") : status.ServerFlag);
        const auto* const flags = serverFlagImg->Owner().Get<UISpriteSet>();
        if (!closed && !status.ServerFlag.empty() && flags)
            serverFlagImg->SetUISpriteSetIndex(*flags, status.ServerFlagBack);
    }
    void OnSelected(bool selected) override {
        imgSelected->SetActive(selected);
        if (!selected) return;
        ServerInfoManager::Instance().SelectedGameServer = Key();
        PrefsDataManager::WriteData("defaultSelectServer", Key());
        Raise(UILogicEventDefine::UILogicEvent_SlecctGameServer);
    }
    void OnClick() override { panel_.Close(); }

protected:
    const std::string& Key() const { return keys_.at(std::size_t(Index())); }
    ServerStatus Status() const {
        const ServerStatus* const status = ServerInfoManager::Instance().GameServerStatus(Key());
        return status ? *status : ServerStatus();
    }

private:
    LoginSelectServerPanel& panel_;
    const Keys& keys_;
};

// One on which the player has a role.
class LoginSelectServerPanel::HistoryUIListBusiness final : public ServerUIListBusiness {
    Ctl<UIImage> imgHead{this, "imgHead"};
    Ctl<UIText> txtName{this, "txtName"};
    Ctl<UIText> txtLevel{this, "txtLevel"};
    Ctl<UIText> txtLadder{this, "txtLadder"};

public:
    using ServerUIListBusiness::ServerUIListBusiness;
    void OnRefresh() override {
        ServerUIListBusiness::OnRefresh();
        const ServerStatus status = Status();
        if (!status.RoleInfo) return;
        const ServerStatus::ServerRoleInfo& role = *status.RoleInfo;
        txtName->SetText(role.RoleName);
        txtLevel->SetText(std::to_string(role.RoleLv));
        txtLadder->SetText(Features::UserRankNameIconDataMgr::GetRankName(role.RoleLadder, 1));
        const int id = UserHeadGenerateMgr::Instance().GenerateId(role.LookFace, role.LookFace_Custom,
                                                                  role.LookFace_Sing);
        if (const UserHeadData* const head = UserHeadDataMgr::Instance().GetUserHeadData(id))
            imgHead->SetSpriteAsync(head->headPath, LoadType::Http);
    }
};

void LoginSelectServerPanel::OnInit(UIPanel&) {
    lstServerList->CreateBusinessHandler = [this] {
        return Ref<UIListItemBusiness>(make<ServerUIListBusiness>(*this, lstServerKeys_));
    };
    lstHistory->CreateBusinessHandler = [this] {
        return Ref<UIListItemBusiness>(make<HistoryUIListBusiness>(*this, lstHistoryKeys_));
    };
}
void LoginSelectServerPanel::OnShow() {
    Listen<&LoginSelectServerPanel::OnServerStatusRefresh>(
        UILogicEventDefine::UILogicEvent_ServerStatusRefreshed);
    OnServerStatusRefresh();
    const auto selected = std::ranges::find(lstServerKeys_, ServerInfoManager::Instance().SelectedGameServer);
    lstServerList->SelectAtIndex(selected == lstServerKeys_.end() ? 0
                                                                  : int(selected - lstServerKeys_.begin()));
    Raise(UILogicEventDefine::UILogicEvent_QueryAllServerStatus, *AnySDK::Instance().GetUid());
    Raise(SimulationPlayEventDefine::SimulationPlay_Btn, false);
}
void LoginSelectServerPanel::OnHide() { Raise(SimulationPlayEventDefine::SimulationPlay_Btn, true); }
void LoginSelectServerPanel::Close() { Core()->UI().Hide("LoginSelectServerPanel"); }

void LoginSelectServerPanel::OnServerStatusRefresh() {
    ServerInfoManager& servers = ServerInfoManager::Instance();
    lstServerKeys_.clear();
    lstHistoryKeys_.clear();
    for (const auto& [key, server] : servers.GameServers()) {
        lstServerKeys_.push_back(key);
        if (const ServerStatus* const status = servers.GameServerStatus(key); status && status->HasRole())
            lstHistoryKeys_.push_back(key);
    }
    lstServerList->SetCount(int(lstServerKeys_.size()));
    lstHistory->SetActive(!lstHistoryKeys_.empty());
    lstHistory->SetCount(int(lstHistoryKeys_.size()));
}
