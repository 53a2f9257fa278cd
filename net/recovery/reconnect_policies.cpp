/*
 * Holds the default reactions of a connection to being made, lost or retried, and what the login,
 * the second route to a battle and status requests do differently. The ReconnectManager first
 * calls the method for what happened and then, if need be, AfterLoss or AfterRefusal for the next
 * step. IsReconnecting is set when an attempt starts and cleared when the connection is ready or
 * lost, whereas ReconnectTimes goes on counting across losses until ForgetAttempts.
 */
#include "net/recovery/reconnect_policies.h"
#include "base/game_logging.h"
#include "base/singleton.h"
#include "base/system_time.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/start/game_app.h"
#include "net/events.h"
#include "net/net_manager.h"
#include "net/ports.h"
#include "net/recovery/events.h"
#include "net/recovery/reconnect_manager.h"
#include "net/remote_parts.h"
#include "protocol/messages/connection.h"

using Info = UserInfoManager;

void VirtualReconnect::OnStartConnect() {
    remote_.OnEnable();
    IsReconnecting = true;
}

void VirtualReconnect::OnConnected() {
    remote_.OnEnable();
    if (!RemoteBuilder::Of(remote_.Type())->accept) return;   // its server takes no greeting
    GameMsg::HandShakeSyn hello;
    hello.Sys.Type = "engine-socket";
    hello.Sys.Version = "0.3.0";
    remote_.SendMessage(hello, PackageType::PKG_HANDSHAKE);
}

void VirtualReconnect::OnReady() {
    IsReconnecting = false;
    Wait.End();
    ForgetAttempts();
}

// Leaves ReconnectTimes alone, unlike OnReady; otherwise TryAgain would never reach its limit.
void VirtualReconnect::OnLost() {
    remote_.OnDisable();
    IsReconnecting = false;
    Wait.End();
}

int VirtualReconnect::PauseMs() const {
    return ReconnectTimes == 0 ? 0 : ReconnectManager::RECONNECT_INTERVAL;
}

void VirtualReconnect::Reconnect() {
    // A timer may fire while an earlier attempt still waits for its handshake. That attempt goes
    // on, and this one isn't counted.
    if (IsReconnecting) return;
    ++ReconnectTimes;
    Connect();
    lastReconnectTime_ = SystemTime::Steady();
}

void VirtualReconnect::Connect() { remote_.ReconnectServer(); }

void VirtualReconnect::ReconnectIn(int milliseconds) {
    // At most one attempt is planned: a new call replaces the earlier timer instead of adding to
    // it.
    GameApp::RemoveTimer(next_);
    next_ = GameApp::AddTimer(milliseconds, listening_.bind<&VirtualReconnect::Reconnect>(this));
}

void VirtualReconnect::ForgetAttempts() {
    ReconnectTimes = 0;
    // Also runs when no attempt is planned, so RemoveTimer has to accept null.
    GameApp::RemoveTimer(std::exchange(next_, nullptr));
}

void VirtualReconnect::TellAttempt() const {
    Raise(LobbyEvent::LOADING_REFRESH_START_TIME);
    if (ReconnectTimes > 0) Raise(LobbyEvent::LOADING_REFRESH_TIMES, ReconnectTimes);
}

static const AtReset reset(ReconnectClasses::ForgetAll);

Ref<VirtualReconnect> ReconnectClasses::Make(Remote& remote) {
    // A type that no library has added gets the base class, which answers Nothing to every loss.
    const auto found = made.find(remote.Type());
    return found == made.end() ? make<VirtualReconnect>(remote) : found->second(remote);
}

// ---- Into the login server

void LoginReconnectManager::OnDisConnect(SocketErrorType code) {
    VirtualReconnect::OnDisConnect(code);
    if (code == SocketErrorType::ConnectionRefused)   // see TransporterTCP::tls
        Ports::CommonWindows::Alert("Server.Unknown", UIEnum::WindowsPriority::Error);
}

// Tells the login's screens only while the player is still logging in; once logged in, losing this
// connection has no consequence here.
NextStep LoginReconnectManager::AfterLoss() {
    if (Info::Instance().IsInLogin() && !Info::Instance().isLoggedIn) Raise(LobbyEvent::LOBBY_LOGIN_REFRESH);
    return NextStep::Nothing;
}

// Reached after a refusal or a timeout other than a missing heartbeat. Listeners get the same
// event as for a failed status request, with the connection to tell which one failed.
NextStep LoginReconnectManager::AfterRefusal(bool) {
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::SERVER_CHECKIPPORT_FAILED, &remote_);
    return NextStep::Nothing;
}

AuxReconnectManager::AuxReconnectManager(Remote& remote) : VirtualReconnect(remote) {
    UIEventManager::Instance().AddEventListener(UILogicEventDefine::UILogicEvent_BattleUserToken,
                                                listening_.bind<&AuxReconnectManager::OnUserToken>(this));
}

void AuxReconnectManager::OnUserToken(bool accepted) {
    if (!accepted) NetManager::Instance().DisposeRemote(RemoteType::AUX_PING);
}

// ---- Requests for the state of game servers

void ServerStatusReconnectManager::OnConnectFail(SocketErrorType code) {
    // The base class marks the connection as lost before listeners hear of it. Since AfterLoss and
    // AfterRefusal keep their defaults, one failure is final.
    VirtualReconnect::OnConnectFail(code);
    GameLogging::Error("Can't get the status of server {0}: can't connect", remote_.Key());
    RaiseCheckFailed();
}

void ServerStatusReconnectManager::OnTimeout() {
    VirtualReconnect::OnTimeout();
    GameLogging::Error("Can't get the status of server {0}: no response", remote_.Key());
    RaiseCheckFailed();
}

void ServerStatusReconnectManager::RaiseCheckFailed() {
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::SERVER_CHECKIPPORT_FAILED, &remote_);
}
