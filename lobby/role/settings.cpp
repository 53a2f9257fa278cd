/*
 * Receives the lobby's answers about settings. Numbered settings are passed on as UserSettingArgs
 * events: Lobby_UserSetting_Res for a query and Lobby_UserSetting_Req for a save, which
 * UserSaveMgr listens to. The switch flag and the push notification settings go straight into
 * their managers instead.
 */
#include "lobby/role/settings.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/common/events.h"
#include "lobby/common/lobby_data.h"
#include "lobby/login/messages.h"
#include "lobby/prepare/buttons/events.h"
#include "lobby/role/events.h"
#include "lobby/settings/events.h"
#include "net/receivers.h"
#include "protocol/messages/settings.h"

namespace {
using namespace GameMsg;

// The general event goes out first, so its listeners hear of a setting before those of the
// specific event.
void RaiseSetting(UserSettingArgs setting, EventWith<UserSettingArgs> event) {
    Raise(LobbyEvent::LOBBY_USER_SETTING, setting);
    Raise(event, setting);
}

// A rejected query is logged and raises no event. Otherwise each setting in the answer is passed
// on separately.
void OnSettings(const UserQuerySettingInfoResponse& answer) {
    if (answer.Code != 0)
        return GameLogging::Error("The lobby rejected the settings query: {0}", answer.Code);
    for (const auto& setting : answer.Setting)
        RaiseSetting(
            {.type = setting.Type, .flag = setting.Flag, .version = setting.Version, .data = setting.Data},
            LobbyEvent::Lobby_UserSetting_Res);
}

// A refusal is passed on too, as NotSaved, so that UserSaveMgr can tell the waiting caller. If the
// answer has no data, the field stays unset, which UserSaveMgr takes as a match for the last text
// sent.
void OnSettingSaved(const UserSaveSettingResponse& answer) {
    RaiseSetting({.type = answer.Type,
                  .flag = answer.Code == 0 ? UserSettingArgs::Saved : UserSettingArgs::NotSaved,
                  .version = answer.Version,
                  .data = answer.HasData ? answer.Data : MaybeText(),
                  .param = answer.Param},
                 LobbyEvent::Lobby_UserSetting_Req);
    ShowIfRefused(answer.Code);
}

// After a refusal the old flag stays, but SWITCH_ANSWERED is raised either way.
void OnSwitchFlag(const SetSwitchFlagResponse& answer) {
    if (!ShowIfRefused(answer.Code)) UserInfoManager::Instance().switchFlag.SetValue(answer.SwitchFlag);
    Raise(LobbyEvent::SWITCH_ANSWERED, int(ELobbyMsgProto::SetSwitchFlag));
}

void OnPushSetting(const GetPushSettingResponse& answer) {
    PushNotificationManager::Instance().Setting = answer.Setting;
    Raise(LobbyEvent::LOBBY_PUSH_NOTIFICATION_SET_VIEW);
}

void OnPushSettingSaved(const SetPushSettingResponse& answer) {
    PushNotificationManager& push = PushNotificationManager::Instance();
    // Reads and resets the flag before the check for a refusal, so a failed attempt doesn't affect
    // the hint for the next answer.
    const bool setByFollowing = std::exchange(push.FollowToSet, false);
    if (ShowIfRefused(answer.Code)) return;
    GameUI::Window::Hint(setByFollowing ? "FollowToSetFriendPush" : "SuccessSetting");
    push.Setting = answer.Setting;
}

// The entries without Tip have handlers that look at the answer's code themselves.
constexpr Receiver receivers[] = {
    Receive<UserQuerySettingInfoResponse>().Call<OnSettings>(),
    Receive<UserSaveSettingResponse>().Call<OnSettingSaved>(),
    Receive<SetSwitchFlagResponse>().Call<OnSwitchFlag>(),
    Receive<GetPushSettingResponse>().Tip().Call<OnPushSetting>(),
    Receive<SetPushSettingResponse>().Call<OnPushSettingSaved>(),
};
}   // namespace

std::span<const Receiver> SettingsReceivers() { return receivers; }
