/*
 * Handles what takes the player out of the account: kicks by the lobby, state changes from the SDK
 * and failed role creation. The first two meet in the kick event, whose handler calls
 * BeServerKicked to close all connections and go back to the login, at once or after a message. An
 * invalid token can be put off while the local server runs: hasExpired_ remembers it until
 * OnUpdate finds the player in the lobby.
 */
#include "lobby/login/user_login_business.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/login/events.h"
#include "lobby/login/user_enter_mgr.h"
#include "lobby/ports/offline.h"
#include "net/net_manager.h"
#include "platform/sdk/any_sdk_define.h"
#include "platform/sdk/events.h"
#include "protocol/messages/answer_codes.h"

using GameUI::Window;
using UIEnum::UserState;

namespace {
std::string ParseTipStringCode(const std::string& reason) {
    static const std::map<std::string, std::string, std::less<>> texts{
        {UserLoginBusiness::CloseServer, "Server.CloseServer"},
        {UserLoginBusiness::Duplicate, "Server.BeKicked"},
        {UserLoginBusiness::FrozenUser, "Server.BeKicked.Frozen"},
        {UserLoginBusiness::KickUser, "Server_Kick"},
        {UserLoginBusiness::Invaliduser, "Login.TokenError"},
    };
    const auto text = texts.find(reason);
    // A reason without an entry is returned unchanged and becomes the message itself.
    return text == texts.end() ? reason : text->second;
}

// The parameter only serves the windows' callback signature; its value is ignored, as in Leave.
void ReturnToStart(bool) { Raise(UILogicEventDefine::UILogicEvent_Return_LoginScene); }

void Leave(bool) {
    // Goes first, so that listeners to the event below find the login scene and the account's data
    // cleared.
    UserEnterMgr::BackReLogin();
    Raise(LobbyEvent::LOBBY_USER_BE_KICKED);
}
}   // namespace

void UserLoginBusiness::OnStart() {
    Listen<&UserLoginBusiness::OnBekickedByServer>(UILogicEventDefine::UILogicEvent_BeKickedByServer);
    Listen<&UserLoginBusiness::OnCreateRoleFailed>(UILogicEventDefine::UILogicEvent_CreateRoleFailed);
    Listen<&UserLoginBusiness::OnEntered>(LobbyEvent::LOBBY_LOGIN_INIT);
    Listen<&UserLoginBusiness::OnLoginStateChanged>(NormalEvent::SDK_LOGIN_STATE_CHANGE_CALLBACK);
}

void UserLoginBusiness::OnBekickedByServer(const KickedInfo& info) {
    if (info.code.empty()) return;
    // With the local server running, an invalid token doesn't throw the player out at once. Only
    // the lobby connection is closed, and OnUpdate completes the kick later.
    if (info.code == Invaliduser && Ports::LocalServerMgr::Running() &&
        !UserInfoManager::Instance().IsInLobby()) {
        hasExpired_ = true;
        return NetManager::Instance().DisconnectServer(RemoteType::LOBBY);
    }
    BeServerKicked(info.code, info.tipMsg.empty() ? ParseTipStringCode(info.code) : info.tipMsg);
}

void UserLoginBusiness::OnUpdate(float) {
    // Happens once, as BeServerKicked resets the flag before anything else.
    if (hasExpired_ && UserInfoManager::Instance().IsInLobby())
        BeServerKicked(Invaliduser, ParseTipStringCode(Invaliduser));
}

void UserLoginBusiness::BeServerKicked(const std::string& reason, const std::string& text) {
    hasExpired_ = false;
    UserInfoManager& user = UserInfoManager::Instance();
    if (user.IsInBattle()) Raise(UILogicEventDefine::UILogicEvent_Battle_End_InLoading);
    // Must be set before the connections are disposed of, and stays set until
    // UserEnterMgr::ClearInfo resets it.
    user.bKicked = true;   // prevents reconnecting
    NetManager::Instance().DisposeAllRemote();
    // Switching accounts and logging out need no explanation, so the player leaves without a
    // message. For other reasons, Leave runs as the window's callback.
    if (reason == SwitchAccount || reason == UserLogout) return Leave(true);
    GameUI::WindowOptions options{.okCallback = Leave, .priority = UIEnum::WindowsPriority::Disconnect};
    if (reason == FrozenUser)
        options = {.title = "Title.Freezed", .okCallback = Leave, .contentFontSize = 22};
    Window::Alert(text, options);
}

void UserLoginBusiness::OnLoginStateChanged(const std::string& code) {
    const bool switched = code == AnySDKDefine::SDK_USER_LOGIN_CHANGE_STATE_SWITCH;
    const bool loggedOut = code == AnySDKDefine::SDK_USER_LOGIN_CHANGE_STATE_LOGOUT;
    switch (UserInfoManager::Instance().UserState.Value()) {
    case UserState::Login:
        // At the login screen there is no session to end: a switch is ignored, and any other
        // change calls for the login again.
        if (!switched) Raise(LobbyEvent::LOBBY_LOGIN_CALL);
        return;
    case UserState::Lobby_CreateRole: return ReturnToStart(true);
    default:   // as if the lobby had said so: others listen, too
        // A code that is neither a switch nor a logout counts as an invalid user. No text is
        // given, so the message comes from ParseTipStringCode.
        KickedInfo info{switched ? SwitchAccount : loggedOut ? UserLogout : Invaliduser};
        Raise(UILogicEventDefine::UILogicEvent_BeKickedByServer, EventArg::Record(info));
    }
}

void UserLoginBusiness::OnCreateRoleFailed(const EventArg& argument) {
    enum { Refused = 3006, AlsoRefused = 8007 };
    const int* const code = argument.As<int>();
    // UserEnterMgr::EnterLobby raises this event without a code, and then there is no error to
    // show.
    if (!code) return;
    if (*code == AnswerCode::HasRole &&
        UserInfoManager::Instance().UserState.Value() != UserState::Lobby_CreateRole)
        return;   // a second request: the player is already entering the lobby
    if (*code == AnswerCode::HasRole)
        return Window::Alert(std::to_string(*code), {.title = "Message.Title",
                                                     .okCallback = ReturnToStart,
                                                     .priority = UIEnum::WindowsPriority::Error});
    Window::ShowErrorCodeTip(*code);
    // These codes end the role creation. After any other, the player only sees the tip and stays.
    if (*code == AnswerCode::BadToken || *code == Refused || *code == AlsoRefused) ReturnToStart(true);
}
