/*
 * Turns the back key into a step back in the UI or a request to leave the game. The request goes
 * to the channel through AnySDK first, and its answer comes back as an event; the game puts its
 * own question only if the channel has none.
 */
#include "platform/sdk/android_back_business.h"
#include "core/app/core_util.h"
#include "core/app/ports.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/setting_data_mgr.h"
#include "core/start/game_app.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/events.h"

namespace {
bool IsCreatingRole() {
    return UserInfoManager::Instance().UserState.Value() == UIEnum::UserState::Lobby_CreateRole;
}
}   // namespace

void AndroidBackBusiness::OnStart() {
    Listen<&AndroidBackBusiness::OnReqExitGameResult>(NormalEvent::SDK_CHANNEL_REQ_EXIT_GAME_CALLBACK);
    Listen<&AndroidBackBusiness::OnBackEvent>(NormalEvent::BACK_EVENT);
}

void AndroidBackBusiness::OnUpdate(float) {
    if (SettingData::runningPlatform == SettingData::android && Engine::Get().Input().Pressed("escape"))
        OnBackEvent();
}

void AndroidBackBusiness::OnBackEvent() {
    const UserInfoManager& user = UserInfoManager::Instance();
    // Outside the lobby and the login the key does nothing.
    if (!user.IsInLobby() && !user.IsInLogin()) return;
    constexpr int teamingState = 1;
    // An unknown room state counts as teaming, so it doesn't block going back. Any other state
    // turns the key into an exit request.
    const bool canGoBack = user.IsInLobby() && !IsCreatingRole() &&
                           !Core().UI().IsFocus("LobbyMainNewPanel") &&
                           Ports::RoomMgr::CurRoomState().value_or(teamingState) == teamingState;
    if (canGoBack)
        Core().UI().BackPage();
    else
        AnySDK::Instance().ReqExitGame();
}

void AndroidBackBusiness::OnReqExitGameResult(const std::string& code) {
    // With any other code there is nothing left to ask here.
    if (code != AnySDKDefine::SDK_CHANNEL_EXIT_GAME_RESULT_NOTSUPPORT) return;
    // The exit panel is for the lobby proper; login and role creation get a plain question. A
    // panel already shown isn't opened again.
    if (!UserInfoManager::Instance().IsInLobby() || IsCreatingRole())
        GameUI::Window::Confirm(
            "Game.Exit", {.title = "Message.Title", .okCallback = bind<&AndroidBackBusiness::OnExit>(this)});
    else if (!Core().UI().IsShow("LobbyExitTaskPanel"))
        Core().UI().Show("LobbyExitTaskPanel");
}

void AndroidBackBusiness::OnExit(bool ok) {
    if (ok) GameApp::Quit();
}
