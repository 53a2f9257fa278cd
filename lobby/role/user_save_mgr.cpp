/*
 * Keeps the player's texts in memory and on the device, in step with the lobby. A read goes from
 * GetDataAsync through a query to OnRead; a write goes from SetDataAsync through Save to
 * OnWritten. Meanwhile data_ holds the known texts, tempData_ those waiting for confirmation, and
 * unanswered_ the latest request of each type, for sending again after a reconnect.
 */
#include "lobby/role/user_save_mgr.h"
#include "base/fatal_define.h"
#include "core/assets/prefs_data_manager.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/role/events.h"
#include "lobby/role/settings.h"
#include "net/ask_lobby.h"
#include "net/recovery/events.h"
#include "protocol/messages/settings.h"

using namespace GameMsg;

namespace {
// The key of the device's copy.
std::string KeyOf(int type, const char* suffix) {
    // The player's id is part of the key, which keeps accounts on one device apart. For id 42,
    // type 3 and the suffix "data", the key is "42_3_data".
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    if (!player)
        GameLogging::Fatal(FatalDefine::Exception,
                           "Can't load or save a setting: the local player is unknown");
    return Format("{0}_{1}_{2}", player ? player->InstanceID() : "", type, suffix);
}

int LocalVersion(int type) { return PrefsDataManager::ReadInt(KeyOf(type, "version"), 0); }
}   // namespace

void UserSaveMgr::OnLoad() {
    ListenTo<&UserSaveMgr::OnWritten>(listening_, this, LobbyEvent::Lobby_UserSetting_Req);
    ListenTo<&UserSaveMgr::OnRead>(listening_, this, LobbyEvent::Lobby_UserSetting_Res);
    ListenTo<&UserSaveMgr::SendUnanswered>(listening_, this, LobbyEvent::LOBBY_LOGIN_Reconnect);
}

void UserSaveMgr::Clear() {
    data_.clear();
    tempData_.clear();
    unanswered_.clear();
}

// Reads the device's copy once per type, until Clear empties data_. A new element starts out
// dirty, so the first GetDataAsync still asks the lobby.
UserSaveMgr::SaveDataElement& UserSaveMgr::FindOrLoad(int type) {
    const auto [element, added] = data_.try_emplace(type);
    if (added) {
        element->second.Data = PrefsDataManager::ReadString(KeyOf(type, "data"));
        element->second.Version = LocalVersion(type);
    }
    return element->second;
}

void UserSaveMgr::GetDataAsync(int type, const ReadCall& call) {
    SaveDataElement& element = FindOrLoad(type);
    if (!element.IsDirty) {
        const std::string data = element.Data;   // the callback may change it
        if (call) call(type, data);
        return;
    }
    // Readers queue up while the text is unconfirmed, and one answer serves them all.
    if (call) element.Readers.push_back(call);
    QueryUserSettingByType(type, element.Version, false);
}

// The new text stays in tempData_ until OnWritten, so GetDataAsync doesn't return it before the
// lobby has confirmed it.
void UserSaveMgr::SetDataAsync(int type, const std::string& data, const WriteCall& call) {
    tempData_[type] = {.Data = data, .Version = LocalVersion(type), .Writer = call};
    Save(type, data);
}

void UserSaveMgr::Save(int type, const std::string& data, bool waitResponse, int param) {
    UserSaveSettingRequest request;
    request.Type = type;
    request.Data = data;
    request.Param = param;
    // One entry per type: a later save replaces an earlier one, so just the latest is sent again.
    unanswered_[type] = {data, param};
    SendToLobby(request, waitResponse);
}

void UserSaveMgr::SendUnanswered() {
    // Loops over a copy, because Save writes to unanswered_ itself.
    for (const auto& [type, sent] : std::map(unanswered_)) Save(type, sent.data, false, sent.param);
}

void UserSaveMgr::QueryUserSettingByType(int type, int version, bool waitResponse) {
    UserQuerySettingInfoRequest request;
    auto& setting = request.Setting.emplace_back();
    setting.Type = type;
    setting.Version = version;
    SendToLobby(request, waitResponse);
}

// With any flag but ServersCopy the device's text is kept and now counts as confirmed.
void UserSaveMgr::OnRead(const UserSettingArgs& setting) {
    SaveDataElement& element = FindOrLoad(setting.type);
    if (setting.flag == UserSettingArgs::ServersCopy) {
        element.Data = *setting.data;
        element.Version = setting.version;
    }
    element.IsDirty = false;
    PrefsDataManager::WriteData(KeyOf(setting.type, "data"), element.Data);
    PrefsDataManager::WriteData(KeyOf(setting.type, "version"), element.Version);
    const std::string data = element.Data;
    // The list is emptied before the first call. A reader that asks again is then answered at
    // once, as IsDirty is already false, and doesn't disturb this loop.
    for (const ReadCall& reader : std::exchange(element.Readers, {}))
        if (reader) reader(setting.type, data);
}

void UserSaveMgr::OnWritten(const UserSettingArgs& setting) {
    const auto sent = unanswered_.find(setting.type);   // kept if the player has changed it since
    // If "A" and then "B" were sent, an answer with "A" leaves the entry for "B" in place. An
    // answer without data counts as a match.
    if (sent != unanswered_.end() && setting.data.value_or(sent->second.data) == sent->second.data)
        unanswered_.erase(sent);
    // A setting sent through Save alone has no entry here, so its handling ends at this point.
    const auto written = tempData_.extract(setting.type);
    if (!written) return;
    const bool success = setting.flag == UserSettingArgs::Saved;
    SaveDataElement& element = FindOrLoad(setting.type);
    // After a failure, the known text and the device's copy stay as they were; the writer is still
    // called, with false.
    if (success) {
        element.Data = written.mapped().Data;
        element.Version = written.mapped().Version;
        element.IsDirty = false;
        PrefsDataManager::WriteData(KeyOf(setting.type, "data"), element.Data);
        PrefsDataManager::WriteData(KeyOf(setting.type, "version"), element.Version);
    }
    if (const WriteCall& writer = written.mapped().Writer) writer(setting.type, success);
}
