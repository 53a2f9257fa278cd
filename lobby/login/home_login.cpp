/*
 * Takes the player from the platform's SDK login to the game's login server. Showing the panel
 * starts the SDK login, whose callback sets LoggedIn; the start button then connects, and
 * OnLoginConnected either sends the account or joins the queue until a turn arrives. Two things
 * guard the waiting: a timer that gives the button back, and isAsking_, which tells whether a
 * server still owes an answer. The events are heard only between OnShow and OnHide.
 */
#include "lobby/login/home_login.h"
#include "core/app/core_util.h"
#include "core/app/user_info_manager.h"
#include "core/events/analytics_log_define.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/must_choose.h"
#include "core/panels/windows/window.h"
#include "core/settings/setting_mgr.h"
#include "core/start/game_app.h"
#include "engine/text/localization.h"
#include "lobby/login/events.h"
#include "lobby/login/lobby_gate_api.h"
#include "lobby/login/user_enter_mgr.h"
#include "lobby/training/offline_play_panel.h"
#include "net/events.h"
#include "net/net_manager.h"
#include "net/recovery/events.h"
#include "net/recovery/server_info_manager.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/sdk/events.h"
#include "protocol/messages/login.h"

using namespace GameUI;
using Info = UserInfoManager;

namespace {
bool IsInvalidID() {
    return IsNullOrEmpty(AnySDK::Instance().GetUid()) && IsNullOrEmpty(AnySDK::Instance().GetSid());
}
}   // namespace

void HomeLogin::OnShow() {
    ForgetGuest();
    ListenTo<&HomeLogin::OnSDK_LoginCallBack>(listening_, this, NormalEvent::SDK_LOGIN_CALLBACK);
    ListenTo<&HomeLogin::OnAnswered>(listening_, this, LobbyEvent::LOGIN_LINE_UP_RESULT,
                                     UILogicEventDefine::UILogicEvent_BeKickedByServer);
    ListenTo<&HomeLogin::OnOpenStartGame>(listening_, this, LobbyEvent::LOGIN_GET_QUEUE_TURN);
    ListenTo<&HomeLogin::OnLoginRefresh>(listening_, this, LobbyEvent::LOBBY_LOGIN_REFRESH);
    ListenTo<&HomeLogin::OnOpenSDKLoginPanel>(listening_, this, LobbyEvent::LOBBY_LOGIN_CALL);
    ListenTo<&HomeLogin::OnSelectedServerRefresh>(listening_, this,
                                                  UILogicEventDefine::UILogicEvent_SelectGameServer);
    ListenTo<&HomeLogin::OnServerUnreachable>(listening_, this, LevelEventDefine::SERVER_CHECKIPPORT_FAILED);
    StartInteractable.SetValue(true);
    // Comes after the subscriptions, so that even an immediate SDK callback is heard.
    OnOpenSDKLoginPanel();
    // The event reports only later changes, so the server already selected is passed on by hand.
    OnSelectedServerRefresh();
}

void HomeLogin::OnHide() {
    listening_.Clear();
    waiting_.End();
    isAsking_ = false;
    // The timer is bound to this object and must not fire once the panel is hidden.
    GameApp::RemoveTimer(std::exchange(timeout_, nullptr));
}

void HomeLogin::OnSelectedServerRefresh() {
    LobbyGateAPI::SetServerInfo(ServerInfoManager::Instance().GetSelectedServer());
}

void HomeLogin::OnOpenSDKLoginPanel() {
    LoggedIn.SetValue(false);
    // The SDK gets the address of the selected server before each login, as the player may have
    // changed servers since the last one.
    AnySDK::Instance().SetURL(ServerInfoManager::Instance().GetServerURL());
    AnySDK::Instance().Login();
}

void HomeLogin::OnSDK_LoginCallBack(const SDKResultArgs& result) {
    if (result.Code == AnySDK::SDK_USER_LOGIN_RESULT_FAIL_WITH_SDK_RELOGIN) return OnOpenSDKLoginPanel();
    // A guest login counts as a success and continues below.
    if (result.Code != AnySDK::SDK_USER_LOGIN_RESULT_SUCCESS &&
        result.Code != AnySDK::SDK_USER_LOGIN_RESULT_GUEST)
        return OnLoginFailed(result.Code, result.SdkMsg);

    const std::string uid = *AnySDK::Instance().GetUid();
    ServerInfoManager::Instance().SwitchStatusUserId(uid);
    Raise(UILogicEventDefine::UILogicEvent_QueryCurrServerStatus, uid);
    Window::CloseAllTipPanel();
    const bool notice = SettingMgr::Instance().ServerSetting().ServerNotice.Show;
    // With a notice to show, the effect isn't started from here.
    if (!notice) Raise(UILogicEventDefine::UILogicEvent_PlayLoginEffect);
    LoggedIn.SetValue(true);
    if (notice) UIHelper::ShowPanel("LobbyNoticeLand");
}

void HomeLogin::OnLoginFailed(const std::string& code, const std::string& message) {
    static const std::map<std::string_view, const char*> texts{
        {AnySDK::SDK_USER_LOGIN_RESULT_CANCEL, "LoginSDK.Cancel"},
        {AnySDK::SDK_USER_LOGIN_RESULT_TIMEOUT, "LoginSDK.Timeout"},
        {AnySDK::SDK_USER_LOGIN_RESULT_EXECUTING, "LoginSDK.Excuting"},
        {AnySDK::SDK_USER_LOGIN_RESULT_NOAPP, "LoginSDK.NoApp"},
        {AnySDK::SDK_USER_LOGIN_RESULT_INIT_FAIL, "LoginSDK.InitFail"},
    };
    const auto found = texts.find(code);
    // The SDK's own message is shown unchanged. In the game's texts a written backslash and n
    // become a real line break, and codes missing from the table get "LoginSDK.Failed".
    const std::string text =
        code == AnySDK::SDK_USER_LOGIN_RESULT_FAIL_WITH_SDK_MSG
            ? message
            : Replaced(LocalText(found == texts.end() ? "LoginSDK.Failed" : found->second), "\\n", "\n");
    // Trying again is not offered here: closing the alert quits the game.
    if (code == AnySDK::SDK_USER_LOGIN_RESULT_INIT_FAIL)
        return Window::Alert(text, {.title = "Notice.Friendly", .okCallback = [](bool) { GameApp::Quit(); }});
    Window::Confirm(text, {.title = "Notice.Friendly",
                           .okCallback = MustChoose{[self = Weak<HomeLogin>(this)](bool again) {
                               if (!again) return GameApp::Quit();
                               // The window can outlive the login panel, so it holds only a weak
                               // reference and does nothing if the panel is gone.
                               if (const Ref<HomeLogin> alive = self.get()) alive->OnOpenSDKLoginPanel();
                           }},
                           .okStr = "Button.TryAgain",
                           .cancelStr = "Button.ExitGame"});
}

void HomeLogin::OnClickStartGame() {
    if (!LoggedIn.Value()) return OnOpenSDKLoginPanel();   // the player had closed it
    if (IsInvalidID()) {
        GameLogging::Error("The platform sent no player id; logging in again");
        return OnOpenSDKLoginPanel();
    }
    Wait();
    if (SettingMgr::Instance().CurrentSetting().Acceleration.Value()) Raise(AuxEventDefine::Aux_SetUserToken);
    NetManager& net = NetManager::Instance();
    if (net.IsConnect(RemoteType::LOBBY, false)) net.DisconnectServer(RemoteType::LOBBY);
    net.DisconnectServer(RemoteType::LOGIN);
    // Old user data goes before connecting, because OnLoginConnected chooses its path by the
    // ticket and token found there.
    Info::Instance().Clear();
    UserEnterMgr::ConnectLoginServer(bind<&HomeLogin::OnLoginConnected>(this));
    StartInteractable.SetValue(false);
}

void HomeLogin::Wait() {
    constexpr int timeoutMs = 10'000;   // until the player may try again
    Raise(LobbyEvent::LOADING_REFRESH_START_TIME);
    waiting_.Begin();
    // Each stage gets its full ten seconds: if the connection is made 4 seconds after the click,
    // WaitForAnswer restarts the timer and it ends 14 seconds after the click.
    GameApp::RemoveTimer(timeout_);
    timeout_ = GameApp::AddTimer(timeoutMs, bind<&HomeLogin::OnTimeout>(this));
}

void HomeLogin::WaitForAnswer() {
    Wait();
    isAsking_ = true;
}

// Leaves the timer running. If the answer comes after 3 seconds, the timer still fires after 10
// and enables the button, but without a hint, as isAsking_ is false by then.
void HomeLogin::OnAnswered() {
    waiting_.End();
    isAsking_ = false;
}

void HomeLogin::OnTimeout() {
    // No hint appears while the login connection is still being opened, since OnClickStartGame
    // calls Wait and not WaitForAnswer.
    if (isAsking_) Window::Hint("Server.TimeOut");
    OnAnswered();
    StartInteractable.SetValue(true);
}

void HomeLogin::OnLoginRefresh() {
    OnAnswered();
    StartInteractable.SetValue(true);
    if (LoggedIn.Value())   // the server may be down
        Raise(UILogicEventDefine::UILogicEvent_QueryCurrServerStatus, *AnySDK::Instance().GetUid());
}

void HomeLogin::OnServerUnreachable(const EventArg& connection, const EventArg&) {
    const auto* const remote = connection.As<Remote>();
    // AccountCheck uses such a connection too, and its failure must not end the wait for the
    // login.
    if (!remote || remote->Type() == RemoteType::SEVER_STATUS) return;   // it only queries a server's status
    OnLoginRefresh();
}

void HomeLogin::OnLoginConnected() {
    WaitForAnswer();
    const Info& user = Info::Instance();
    // A ticket lets the player in at once with the stored token. With 0 the player queues, and
    // OnOpenStartGame carries on when the turn comes.
    if (user.ticketId != 0)
        StartEnterGame(user.token);
    else
        UserEnterMgr::SendQueueData();
}

void HomeLogin::OnOpenStartGame(const GameMsg::PushEnQueueTurn& turn) {
    WaitForAnswer();
    // Kept so that a later OnLoginConnected can use it as well.
    Info::Instance().token = turn.Token;
    StartEnterGame(turn.Token);
    UIHelper::HidePanel("WindowLineUpPanel");
}

void HomeLogin::StartEnterGame(int token) {
    AnySDK& sdk = AnySDK::Instance();
    sdk.SetValue(AnalyticsLogDefine::category_login, AnalyticsLogDefine::event_login_login_gate_server);
    const UserEnterMgr::LoginAccountData account{.uId = *sdk.GetUid(),
                                                 .sessionId = *sdk.GetSid(),
                                                 .channelId = sdk.GetChannelID(),
                                                 .token = token,
                                                 .channelParams = sdk.GetChannelLoginParams()};
    // Incomplete data is not sent. The wait has already begun, so after ten seconds the player
    // sees the timeout hint and can start again.
    if (account.IsValidData()) UserEnterMgr::SendLoginData(account);
}
