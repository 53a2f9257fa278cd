#include "net/recovery/reconnect_manager.h"
#include "base/game_logging.h"
#include "base/system_time.h"
#include "core/app/app_universe.h"
#include "core/app/network_state.h"
#include "core/app/ports.h"
#include "core/app/user_info_manager.h"
#include "core/events/events.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/events.h"
#include "core/start/game_app.h"
#include "net/events.h"
#include "net/ports.h"
#include "net/recovery/events.h"
#include "net/recovery/reconnect_policies.h"

using enum SocketErrorType;
using enum UIEnum::UserState;

namespace {
UIEnum::UserState UserState() { return UserInfoManager::Instance().UserState.Value(); }
std::string DescribeUserState() {   // for the log
    const UIEnum::UserState state = UserState();
    return PrintField(shapeOf<UIEnum::UserState>, &state);
}
const char* WordsOf(ConnectStatus status) {
    switch (status) {
    case ConnectStatus::Connected: return "is connected";
    case ConnectStatus::ConnectFail: return "can't be reached";
    case ConnectStatus::Disconnect: return "is disconnected";
    case ConnectStatus::Timeout: return "doesn't respond";
    default: return "has changed";
    }
}
bool InBattle() { return UserInfoManager::Instance().IsInBattleWithoutEnd(); }

bool IsSupportReconnect(RemoteType type) {
    return type == RemoteType::COMBAT || type == RemoteType::LOBBY || type == RemoteType::LOGIN ||
           type == RemoteType::SIMULATE_LOBBY;
}
bool IsFailure(const RemoteConnectStatus& change) { return change.Status > ConnectStatus::Connected; }
// The network itself refuses the connection, so trying again at once is useless.
bool IsRefusal(SocketErrorType code) {
    return ConnectionAborted <= code && code <= ConnectionNetworkUnreachable;
}
}   // namespace

void ReconnectManager::Init() {
    GameEventManager& events = GameEventManager::Instance();
    events.AddEventListener(LevelEventDefine::ELE_RECONNECT_REMOTE_EVENT,
                            listening_.bind<&ReconnectManager::OnRemoteEvent>(this));
    events.AddEventListener(LevelEventDefine::ELE_NET_CHANGE,
                            listening_.bind<&ReconnectManager::OnChangeNetwork>(this));
    events.AddEventListener(LevelEventDefine::BATTLE_INS_END,
                            listening_.bind<&ReconnectManager::OnBattleEnd>(this));
    UIEventManager::Instance().AddEventListener(LobbyEvent::BATTLE_SERVER_DIE,
                                                listening_.bind<&ReconnectManager::OnBattleServerDie>(this));
}
void ReconnectManager::Dispose() {
    TSingleton::Dispose();
    listening_.Clear();
    lstWaitReconnect_.Clear();
    lastConfirmConnectStatus_ = nullptr;
    questions_.clear();
    for (const auto& [type, timer] : std::exchange(timers_, {})) GameApp::RemoveTimer(timer);
}

void ReconnectManager::OnRemoteEvent(const ReconnectRemoteArgs& event) {
    if (event.remoteEvent != RemoteEvent::Remote_ConnectStateChange) return;
    const RemoteConnectStatus& change = *event.status;
    if (change.Context->Type() != RemoteType::SEVER_STATUS && change.Status != ConnectStatus::StartConnect)
        GameLogging::Info("{0} {1}{2}; player state: {3}", change.Context->Name(), WordsOf(change.Status),
                          IsFailure(change) ? Format(" (error {0})", int(change.ErrorCode)) : "",
                          DescribeUserState());
    TryEnqueueOrReplace(event.status);
}

// Queues a failure only once per connection, and keeps the one that says more about the network. It replaces
// a queued success.
bool ReconnectManager::TryEnqueueOrReplace(const Status& change) {
    const auto sameKind = [&](int i) {
        return lstWaitReconnect_[i]->Context->Type() == change->Context->Type();
    };
    const bool failure = IsFailure(*change);
    for (int i = 0; i < lstWaitReconnect_.Count(); ++i)
        if (sameKind(i)) {
            const bool queuedFailure = IsFailure(*lstWaitReconnect_[i]);
            if (failure && !queuedFailure) lstWaitReconnect_.RemoveAt(i);
            if (!failure && queuedFailure) return false;
            break;
        }
    for (int i = 0; i < lstWaitReconnect_.Count(); ++i) {
        if (!sameKind(i)) continue;
        const Status queued = lstWaitReconnect_[i];
        if (queued->Equals(*change)) return false;
        if (!failure || !IsFailure(*queued)) continue;
        if (queued->ErrorCode == SocketException || !IsRefusal(change->ErrorCode)) return false;
        lstWaitReconnect_.Set(i, change);
        return true;
    }
    lstWaitReconnect_.Enqueue(change);
    return true;
}

void ReconnectManager::Update() {
    if (lstWaitReconnect_.Count() == 0) return;
    if (!lastConfirmConnectStatus_) return Handle(lstWaitReconnect_.Dequeue());
    if (Ports::CommonWindows::IsConfirmShown()) return;
    GameLogging::Error("The reconnect question closed without an answer; asking again");
    Handle(Status(lastConfirmConnectStatus_));
}

void ReconnectManager::Handle(const Status& change) {
    Remote& remote = *change->Context;
    VirtualReconnect& policy = *remote.Reconnect();
    const SocketErrorType code = change->ErrorCode;
    if (UserInfoManager::Instance().bKicked)
        return GameLogging::Info("The lobby kicked the player; not reconnecting");

    switch (change->Status) {
    case ConnectStatus::StartConnect: policy.OnStartConnect(); return OnStartConnecting(remote);
    case ConnectStatus::Connected:
        policy.OnConnected();
        if (remote.Ready()) OnReady(remote);   // otherwise once the server has greeted the client
        return;
    case ConnectStatus::ConnectFail:
        policy.OnConnectFail(code);
        if (IsRefusal(code)) return AskPlayer(change);
        if (code != ConnectionUnknown && code != ConnectionNetworkChanged && code != ConnectionNotConnected)
            GameLogging::Error("A connection failed for an unknown reason: {0}", code);
        break;
    case ConnectStatus::Disconnect:
        policy.OnDisConnect();
        if (code == ConnectionRefused && remote.Type() == RemoteType::LOGIN)   // see TransporterTCP::tls
            Ports::CommonWindows::Alert("Server.Unknown", UIEnum::WindowsPriority::Error);
        if (code == ConnectionAborted && (remote.Type() == RemoteType::SIMULATE_LOBBY_CLIENT ||
                                          remote.Type() == RemoteType::SIMULATE_LOBBY_BATTLE))
            Raise(LobbyEvent::SIMULATE_REMOTE_REMOVE, remote.Key());
        break;
    case ConnectStatus::Timeout:
        policy.OnTimeout();
        if (code != HeartBeatTimeout) return AskPlayer(change);
        break;
    case ConnectStatus::Receive:
        if (code == SocketException)
            policy.OnSocketException();
        else if (remote.IsConnect(true))
            return;   // only one message couldn't be read
        else
            policy.OnReceiveException();
        break;
    case ConnectStatus::TryReconnect:
        if (IsSupportReconnect(remote.Type())) ReconnectWithConfirm(change);
        return;
    case ConnectStatus::None: break;
    }
    TryAgain(change);
}

void ReconnectManager::OnStartConnecting(Remote& remote) {
    VirtualReconnect& policy = *remote.Reconnect();
    const int times = policy.ReconnectTimes;
    switch (remote.Type()) {
    case RemoteType::COMBAT:
        if (UserState() == Lobby_SelectHero || times == 0) return;   // other screens hide the first attempt
        policy.Wait.Begin();
        Ports::CommonWindows::ShowPanel("LoadingTipsPanel");
        break;
    case RemoteType::LOBBY:
        if (InBattle() || IsAskingPlayer(RemoteType::LOBBY)) return;
        [[fallthrough]];
    case RemoteType::LOGIN: policy.Wait.Begin(); break;
    default: return;
    }
    if (remote.Type() == RemoteType::LOGIN) return;
    Raise(LobbyEvent::LOADING_REFRESH_START_TIME);
    if (times > 0) Raise(LobbyEvent::LOADING_REFRESH_TIMES, int(times));
}
void ReconnectManager::OnReady(Remote& remote) {
    remote.Reconnect()->OnReady();
    // The battle server still has to accept the player.
    if (remote.Type() != RemoteType::COMBAT) remote.Reconnect()->ReconnectTimes = 0;
    for (int i = 0; i < lstWaitReconnect_.Count(); ++i)
        if (lstWaitReconnect_[i]->Context->Type() == remote.Type()) {
            if (IsFailure(*lstWaitReconnect_[i])) lstWaitReconnect_.RemoveAt(i);
            break;
        }
    GameApp::RemoveTimer(std::exchange(timers_[remote.Type()], nullptr));
    Ports::CommonWindows::HidePanel("LoadingTipsPanel");
    // The connection has recovered by itself, so the player needn't answer anymore.
    if (const auto question = questions_.extract(remote.Type()))
        Ports::CommonWindows::WithdrawRetry(question.mapped());
}

// ---- Trying again

void ReconnectManager::TryAgain(const Status& change) {
    const bool nearBattle = InBattle() || UserState() == Lobby_SelectHero;
    switch (change->Context->Type()) {
    case RemoteType::COMBAT:
        if (!nearBattle) return;                      // the connection ends with the battle
        if (InBattle() && Ports::Room::IsSettled())   // the server would refuse, if it can be reached at all
            return Raise(UILogicEventDefine::UILogicEvent_BattleUserToken, false);
        GameLogging::Info("Reconnecting to the battle server");
        return TryAgain(change, false);
    // Near a battle it doesn't concern the player, or they are being asked already.
    case RemoteType::LOBBY: return TryAgain(change, nearBattle || IsAskingPlayer(RemoteType::LOBBY));
    case RemoteType::SIMULATE_LOBBY:
        if (Ports::LocalServerMgr::Running()) TryAgain(change, false);
        return;
    case RemoteType::LOGIN:
        if (UserState() == Login && !UserInfoManager::Instance().isLoggedIn)
            Raise(LobbyEvent::LOBBY_LOGIN_REFRESH);
        return;
    default: return;
    }
}
void ReconnectManager::TryAgain(const Status& change, bool withoutLimit) {
    const RemoteType type = change->Context->Type();
    const Ref<Remote> remote = NetManager::Instance().GetRemote(type);
    if (!remote) return;
    if (withoutLimit) return WaitAndReconnect(type, RECONNECT_INTERVAL);
    const int times = remote->Reconnect()->ReconnectTimes;
    if (times >= VirtualReconnect::ReconnectMaxTimes) {
        change->ErrorCode = ConnectTimeout;
        return AskPlayer(change);
    }
    int wait = times == 0 ? 0 : RECONNECT_INTERVAL;
    if (type == RemoteType::COMBAT)   // at once if the last attempt was long ago
        wait = int(std::max<std::int64_t>(0, lastReconnectTime_ + RECONNECT_INTERVAL - SystemTime::Steady()));
    if (wait == 0) return Reconnect(type);
    Raise(LobbyEvent::LOADING_REFRESH_START_TIME);
    remote->Reconnect()->Wait.Begin();
    WaitAndReconnect(type, wait);
}
void ReconnectManager::WaitAndReconnect(RemoteType type, int milliseconds) {
    const TimePassedDelegate then =
        type == RemoteType::COMBAT  ? TimePassedDelegate(bind<&ReconnectManager::ReconnectCombatServer>(this))
        : type == RemoteType::LOBBY ? TimePassedDelegate(bind<&ReconnectManager::ReconnectLobbyServer>(this))
                                    : bind<&ReconnectManager::ReconnectSimulateLobbyServer>(this);
    GameApp::RemoveTimer(timers_[type]);
    timers_[type] = GameApp::AddTimer(milliseconds, then);
}
void ReconnectManager::Reconnect(RemoteType type) {
    NetManager& net = NetManager::Instance();
    const Ref<Remote> remote = net.GetRemote(type);
    if (!remote) return;
    VirtualReconnect& policy = *remote->Reconnect();
    if (policy.IsReconnecting) return;
    ++policy.ReconnectTimes;
    if (type == RemoteType::LOBBY) return Ports::UserEnterMgr::ReconnectLobby();
    if (type == RemoteType::SIMULATE_LOBBY)
        return net.ConnectServer("127.0.0.1", Ports::SimulateLobby::GetSimulateSLCPort(), type);
    net.ReconnectServer(type);
    lastReconnectTime_ = SystemTime::Steady();
}

// ---- Asking the player

void ReconnectManager::AskPlayer(const Status& change) {
    Raise(LobbyEvent::RECONNECT_NETWORK_FAIL, change);
    change->Status = ConnectStatus::TryReconnect;
    TryEnqueueOrReplace(change);
}
void ReconnectManager::ReconnectWithConfirm(const Status& change) {
    const char* text = nullptr;
    bool networkLost = false;
    switch (change->ErrorCode) {
    case ConnectionAborted:
    case ConnectionNetworkUnreachable:
        text = "Socket.Error";
        networkLost = true;
        break;
    case ConnectionRefused: text = "Server.Refused"; break;
    case ConnectionReset: text = "Server.CloseServer"; break;
    case ConnectTimeout: text = "Socket.TimeOut"; break;
    case SendTimeout:
    case ReceiveTimeout: text = "Server.TimeOut"; break;
    default: return GameLogging::Error("No text for connection error {0}", change->ErrorCode);
    }
    const RemoteType type = change->Context->Type();
    if (type == RemoteType::LOGIN)   // the login screens offer more than quitting
        return GameEventManager::Instance().RaiseEvent(LevelEventDefine::SERVER_CHECKIPPORT_FAILED,
                                                       change->Context.get());
    const bool local = type == RemoteType::LOBBY && Ports::LocalServerMgr::Running();   // no lobby needed
    if (InBattle() && (local || (type != RemoteType::COMBAT && !networkLost))) return OnConfirmed(change);
    if (type == RemoteType::LOBBY) {    // it may recover while the player is being asked
        constexpr int quietly = 3000;   // milliseconds
        WaitAndReconnect(type, quietly);
        if (IsAskingPlayer(type)) return;
    }
    Waiting::EndAll();
    Ports::CommonWindows::HidePanel("LoadingTipsPanel");
    if (!Ports::CommonWindows::ConfirmRetry)
        return GameLogging::Error("Lost the connection to {0}: {1}", change->Context->Name(), text);
    if (networkLost && type != RemoteType::LOBBY) lastConfirmConnectStatus_ = change;
    questions_[type] = text;
    Ports::CommonWindows::ConfirmRetry(
        text, [change](bool again) { again ? Instance().OnConfirmed(change) : Engine::Get().Quit(); });
}
bool ReconnectManager::IsAskingPlayer(RemoteType type) const {
    return questions_.contains(type) && Ports::CommonWindows::IsConfirmShown();
}
void ReconnectManager::OnConfirmed(const Status& change) {
    lastConfirmConnectStatus_ = nullptr;
    GameApp::RemoveTimer(std::exchange(timers_[change->Context->Type()], nullptr));
    questions_.erase(change->Context->Type());
    change->Context->Reconnect()->ReconnectTimes = 0;
    NetManager::Instance().DisconnectServer(change->Context->Type());
    change->Status = ConnectStatus::ConnectFail;
    change->ErrorCode = ConnectionUnknown;
    ReconnectRemoteArgs args{.status = change};
    Raise(LevelEventDefine::ELE_RECONNECT_REMOTE_EVENT, args);
}

// The lobby has to be connected again.
void ReconnectManager::OnChangeNetwork(NetworkState state) {
    if (UserState() == Login) return;
    NetManager& net = NetManager::Instance();
    const Ref<Remote> lobby = net.GetRemote(RemoteType::LOBBY);
    if (!lobby)
        return GameLogging::Error(
            "The network changed, but there is no lobby to reconnect to; player state: {0}",
            DescribeUserState());
    lobby->Disconnect();
    lobby->Reconnect()->OnNetworkChange();
    const auto code =
        state == NetworkState::UnConnectable ? ConnectionNetworkUnreachable : ConnectionNetworkChanged;
    ReconnectRemoteArgs args{
        .status = make<RemoteConnectStatus>(lobby, StatusChange{ConnectStatus::ConnectFail, code})};
    Raise(LevelEventDefine::ELE_RECONNECT_REMOTE_EVENT, args);
}
void ReconnectManager::OnBattleEnd() { UserInfoManager::Instance().UserState.SetValue(BattleEnd); }
void ReconnectManager::OnBattleServerDie() { ReconnectHelper::BattleServerDie(); }

void RegisterRecovery() {
    Ports::ReconnectManager::Create = [] { ReconnectManager::Instance(); };
    Ports::ReconnectManager::Update = [] { ReconnectManager::Instance().Update(); };
}
