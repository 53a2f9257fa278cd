/*
 * Carries the player from the login server's answers to the lobby. OnStart subscribes the handlers
 * to events; an answer either leads on to the next step or shows a window and raises
 * LOBBY_LOGIN_REFRESH. An accepted entry goes through TakeEntry, which stores the lobby's
 * addresses and the token in UserInfoManager, then through the version check, and then to
 * ConnectLobby and OnLobbyConnected. UserInfoManager holds what these steps share, so it has to be
 * filled before the connection to the lobby starts.
 */
#include "lobby/login/lobby_gate_api.h"
#include "base/numbers.h"
#include "core/app/ports.h"
#include "core/app/user_info_manager.h"
#include "core/events/analytics_log_define.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/must_choose.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "engine/text/localization.h"
#include "lobby/login/events.h"
#include "lobby/login/screens/window_line_up_panel.h"
#include "lobby/login/user_enter_mgr.h"
#include "net/events.h"
#include "net/net_manager.h"
#include "net/recovery/events.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/limits.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/login.h"
#include <set>

using namespace GameUI;
using namespace GameMsg;
using Info = UserInfoManager;

void LobbyGateAPI::SetServerInfo(const Ref<Object>& server) {
    Info& user = Info::Instance();
    // Without this return, selecting the current server again would close its connections and
    // clear the user's data.
    if (user.LoginServerInfo == server) return;
    NetManager::Instance().DisposeAllRemote();
    user.Clear();
    // Stored after Clear, so that nothing Clear resets can affect the new selection.
    user.LoginServerInfo = server;
}

int LobbyGateAPI::GetLTypeValue(bool isGuest) {
    enum { ByName, AsGuest, BySDK };
    // The channel counts first: above lastOwnChannel the result is 2 even for a guest.
    return AnySDK::Instance().GetChannelID() > lastOwnChannel ? BySDK : isGuest ? AsGuest : ByName;
}

// The receivers in login_module.cpp raise the first three events with the message itself, so each
// handler has to accept the message type registered there.
void LobbyGateAPI::OnStart() {
    Listen<&LobbyGateAPI::OnLoginLineUpEvent>(LobbyEvent::LOGIN_LINE_UP_RESULT);
    Listen<&LobbyGateAPI::OnLoginEvent>(LobbyEvent::LOGIN_RESULT);
    Listen<&LobbyGateAPI::OnQueuePosition>(LobbyEvent::LOGIN_REFRESH_QUEUE_POS);
    Listen<&LobbyGateAPI::OnServerCheckIportFailed>(LevelEventDefine::SERVER_CHECKIPPORT_FAILED);
}

static void ShowLineUp(LineUpCodeType reason) {
    UIHelper::ShowPanel("WindowLineUpPanel", {lineUpReason = reason});
}

void LobbyGateAPI::OnLoginLineUpEvent(const EnQueueResponse& answer) {
    enum { Queued = 0, LeaveQuietly = 2, NotOpenYet = 1050, Full = 2001, AlsoFull = 2002 };
    Info& user = Info::Instance();
    switch (answer.Code) {
    case Queued:
        user.ticketId = answer.TicketId;
        user.wicketId = *answer.WicketId;
        user.order = answer.Order;
        user.rate = answer.Rate;
        // The cast keeps the product from being computed in integers. An order of 4 and a rate of
        // 3 give 12, so the window opens; 1 and 2 give just 2, and the player waits without a
        // window.
        if (float(user.order) * user.rate > 2) ShowLineUp(LineUpCodeType::LineUpHint);
        // Skips the refresh at the end, because the login is still going on.
        return;
    case LeaveQuietly:
        // No window explains this one; the player just gets back to the login.
        NetManager::Instance().DisconnectServer(RemoteType::LOGIN);
        UserEnterMgr::ClearInfo();
        break;
    case Full:
    case AlsoFull: ShowLineUp(LineUpCodeType::lineUpFull); break;
    case NotOpenYet: Window::Alert(*answer.OpenTimeTips); break;
    default: Window::ShowErrorCodeTip(answer.Code);
    }
    Raise(LobbyEvent::LOBBY_LOGIN_REFRESH);   // the player may try again
}

// The values are stored before the event is raised, so listeners that read UserInfoManager find
// the new position. The ticket from the first answer stays as it is.
void LobbyGateAPI::OnQueuePosition(const QueuePositionResponse& answer) {
    Info::Instance().order = answer.Order;
    Info::Instance().rate = answer.Rate;
    Raise(UILogicEventDefine::UILogicEvent_Login_Order_Refresh);
}

namespace {
// Takes the address of the lobby, and passes new account data from the login server, if any, to the SDK.
void TakeEntry(const GateQueryEnterResponse& answer) {
    // Null if no server is selected or the object has another type; then no router is tried and no
    // TLS name is copied.
    auto* const login = dynamic_cast<ServerInfo*>(Info::Instance().LoginServerInfo.get());
    std::vector<ServerIPort> candidates;
    // Host and Port are parallel lists. The shorter one sets the limit, so a host without a port
    // is left out.
    for (std::size_t i = 0; i < std::min(answer.Host.size(), answer.Port.size()); ++i) {
        const std::string& host = *answer.Host[i];
        // One entry can give three candidates: the host itself, then the router's IP and its
        // domain. The set merges those two if they are equal.
        candidates.emplace_back(host, answer.Port[i], true, true);
        // An internal address is also tried by way of the router that led to the login server. If the router
        // has a name, its address may be another one when the client reconnects.
        if (login && login->IsOk() && login->Ip() != host && IsInnerAddress(host))
            for (const std::string& router : std::set{login->Ip(), login->Domain()})
                candidates.emplace_back(router, answer.Port[i], true, true).Inner = host;
    }
    const Ref<ServerInfo> lobby = make<ServerInfo>(std::move(candidates));
    // The candidates hold no TLS name, so the lobby takes over the login server's.
    if (login) lobby->TlsName = login->TlsName;
    Info::Instance().SetLoginData(lobby, *answer.RoleId, *answer.Token);
    const auto& extension = answer.PlatformExtension;
    // When a record is replayed, the account is another player's, and its token is blank.
    const bool isOwnAccount = answer.HasPlatformExtension && !Ports::RecordInfoManager::IsPlay();
    // The two fields are independent: an answer with only a token leaves the saved account id
    // alone.
    if (isOwnAccount && extension.HasAccountId) AnySDK::Instance().SaveUid(*extension.AccountId);
    if (isOwnAccount && extension.HasToken) AnySDK::Instance().SaveSid(*extension.Token);
    // OnLobbyConnected passes this flag to the lobby, so it is set before the connection starts.
    Info::Instance().isLoggedIn = true;
}

// The small server names its revision: "Release 29974679". Returns what to tell the player if it differs from
// the client's own; null if one of them is unknown, or in a replay, where nobody answers windows.
const char* VersionWarning(std::string_view version) {
    constexpr std::string_view release = "Release ";
    if (!version.starts_with(release) || Ports::RecordInfoManager::IsPlay()) return nullptr;
    const int own = SettingMgr::VersionConfig().SvnVersion;
    // A revision that can't be parsed becomes 0, which the next line treats as unknown.
    const int server = ParseNumber<int>(version.substr(release.size())).value_or(0);
    if (!own || !server || own == server) return nullptr;
    // If the client has 8, a server with 9 means an old game, and one with 7 an old server.
    return own < server ? "Version.OldGame" : "Version.OldServer";
}

// The callback of the windows in Refuse; if the player declines, nothing more happens.
void LogInAgain(bool wanted) {
    if (!wanted) return;
    // The client's own login only asks for a password if it doesn't know one.
    if (DefineConfigMgr::SupportOfficialAccount) AnySDK::Instance().SaveSid("");
    Raise(LobbyEvent::LOBBY_LOGIN_CALL);
}

void Refuse(const GateQueryEnterResponse& answer) {
    constexpr int notOpenYet = 1050;
    const auto mark = [](const char* key) {
        AnySDK::Instance().SetValue(AnalyticsLogDefine::category_login, key);
    };
    switch (answer.Code) {
    case AnswerCode::NoSuchAccount:
        mark(AnalyticsLogDefine::event_login_login_gate_server_user_not_exist);
        Window::Alert("User.NotExist", {.okCallback = LogInAgain});
        break;
    case AnswerCode::NoTurn:
        mark(AnalyticsLogDefine::event_login_login_gate_server_user_token_fail);
        // The only refusal here that also drops the stored user data.
        Info::Instance().Clear();
        Window::ShowErrorCodeTip(answer.Code);
        break;
    case notOpenYet:
        mark(AnalyticsLogDefine::event_login_login_gate_server_user_disable);
        Window::Alert(*answer.OpenTimeTips);
        break;
    case AnswerCode::LoginFailed:
        mark(AnalyticsLogDefine::event_login_login_gate_server_user_sdk_fail);
        // Turns a backslash followed by n in the localized text into a real line break.
        Window::Confirm(Replaced(LocalText("LoginSDK.ServerSDKFailed"), "\\n", "\n"),
                        {.title = "Notice.Friendly", .okCallback = LogInAgain, .okStr = "Button.TryAgain"});
        break;
    default: Window::ShowErrorCodeTip(answer.Code);
    }
    // Raised for each code, the default included, so that the player can press start again.
    Raise(LobbyEvent::LOBBY_LOGIN_REFRESH);
}
}   // namespace

void LobbyGateAPI::OnLoginEvent(const Ref<GateQueryEnterResponse>& answer) {
    if (answer->Code != 0) {
        GameLogging::Info("The login server rejected the player: {0}", answer->Code);
        return Refuse(*answer);
    }
    AnySDK::Instance().SetValue(AnalyticsLogDefine::category_login,
                                AnalyticsLogDefine::event_login_login_gate_server_success);
    TakeEntry(*answer);
    // The lobby's address and the token are stored by now, so this connection has done its work.
    NetManager::Instance().DisposeRemote(RemoteType::LOGIN);
    // Each answer with a version sets the flag anew, so a server with another version also turns
    // it off again.
    if (answer->HasVersion)
        SettingMgr::Instance().ServerSetting().AppStoreApprovalVersion =
            answer->Version == "Approval" && !DefineConfigMgr::DisableApproval;
    const char* const warning = VersionWarning(*answer->Version);
    if (!warning) return ConnectLobby();
    Raise(LobbyEvent::LOBBY_LOGIN_REFRESH);   // nothing waits while the player reads
    // The lobby is only contacted from the callback, once the player has dealt with the warning.
    Window::Alert(warning, {.okCallback = bind<&LobbyGateAPI::ConnectLobby>(this)});
}

void LobbyGateAPI::ConnectLobby() {
    UserEnterMgr::ConnectLobbyServer(bind<&LobbyGateAPI::OnLobbyConnected>(this));
}

void LobbyGateAPI::OnLobbyConnected() { UserEnterMgr::SendEnterMsg(Info::Instance().isLoggedIn); }

void LobbyGateAPI::OnServerCheckIportFailed(const EventArg& connection, const EventArg&) {
    const auto* const remote = connection.As<Remote>();
    // Connections of other types, such as the one to the battle, show no window here.
    if (remote && (remote->Type() == RemoteType::LOBBY || remote->Type() == RemoteType::LOGIN))
        Window::Confirm("Server.Refused", {.okCallback = MustChoose{[](bool ok) {
                                               // The cancel button is labelled as offline play, so
                                               // false opens that panel; true needs nothing more
                                               // here.
                                               if (!ok) UIHelper::ShowPanel("OfflinePlayPanel");
                                           }},
                                           .cancelStr = "Offline.Play"});
}
