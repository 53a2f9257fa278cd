/*
 * Brings lost connections back, or asks the player whether to try again. Listeners put the changes
 * of connections into a queue; Update takes out at most one per call, and Handle tells the
 * connection's policy about it and gets a NextStep, which Do carries out. Giving up passes through
 * the queue again as TryReconnect, so that AfterRefusal decides instead of AfterLoss. questions_
 * holds what the player is being asked, and lastConfirmConnectStatus_ stops the queue while it is
 * set. Init has to run before changes can arrive.
 */
#include "net/recovery/reconnect_manager.h"
#include "base/game_logging.h"
#include "core/app/network_state.h"
#include "core/app/ports.h"
#include "core/app/user_info_manager.h"
#include "core/events/events.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/events.h"
#include "engine/engine.h"
#include "net/events.h"
#include "net/ports.h"
#include "net/recovery/events.h"
#include "net/recovery/reconnect_policies.h"

using enum SocketErrorType;

namespace {
std::string DescribeUserState() {   // for the log
    const UIEnum::UserState state = UserInfoManager::Instance().UserState.Value();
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

const char* QuestionAbout(SocketErrorType code) {
    switch (code) {
    case ConnectionAborted:
    case ConnectionNetworkUnreachable: return "Socket.Error";
    case ConnectionRefused: return "Server.Refused";
    case ConnectionReset: return "Server.CloseServer";
    case ConnectTimeout: return "Socket.TimeOut";
    case SendTimeout:
    case ReceiveTimeout: return "Server.TimeOut";
    // ReconnectWithConfirm then asks nothing and logs the code, so a code that can lead to a
    // question needs a case above.
    default: return nullptr;
    }
}

// Depends on the numbering of ConnectStatus: whatever has a higher value than Connected counts as
// a failure.
bool IsFailure(const RemoteConnectStatus& change) { return change.Status > ConnectStatus::Connected; }

// The network itself refuses the connection, so trying again at once is useless.
bool IsRefusal(SocketErrorType code) {
    // Both ends belong to the range, and so does any code numbered between them.
    return ConnectionAborted <= code && code <= ConnectionNetworkUnreachable;
}

bool IsNetworkLost(SocketErrorType code) {
    return code == ConnectionAborted || code == ConnectionNetworkUnreachable;
}

void Report(const Ref<RemoteConnectStatus>& change) {
    ReconnectRemoteArgs args{.status = change};
    Raise(LevelEventDefine::ELE_RECONNECT_REMOTE_EVENT, args);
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
}

void ReconnectManager::Dispose() {
    TSingleton::Dispose();
    listening_.Clear();
    waiting_.Clear();
    lastConfirmConnectStatus_ = nullptr;
    questions_.clear();
}

// Update reacts to the change later. So Report can be called in the middle of Handle, as by
// StartAnew, without one change being handled inside another.
void ReconnectManager::OnRemoteEvent(const ReconnectRemoteArgs& event) {
    if (event.remoteEvent != RemoteEvent::Remote_ConnectStateChange) return;
    const RemoteConnectStatus& change = *event.status;
    if (change.Context->Type() != RemoteType::SEVER_STATUS && change.Status != ConnectStatus::StartConnect)
        GameLogging::Info("{0} {1}{2}; player state: {3}", change.Context->Name(), WordsOf(change.Status),
                          IsFailure(change) ? Format(" (error {0})", int(change.ErrorCode)) : "",
                          DescribeUserState());
    TryEnqueueOrReplace(event.status);
}

int ReconnectManager::OldestIndex(RemoteType type) const {
    for (int i = 0; i < waiting_.Count(); ++i)
        if (waiting_[i]->Context->Type() == type) return i;
    return -1;
}

// Queues a failure only once per connection, and keeps the one that says more about the network. It replaces
// a queued success.
void ReconnectManager::TryEnqueueOrReplace(const Status& change) {
    const RemoteType type = change->Context->Type();
    const bool isFailure = IsFailure(*change);
    // Compares with the oldest queued change of this connection alone. If that is a failure, a new
    // success is dropped; if it is a success, a new failure removes it. A second success queued
    // behind it stays.
    if (const int oldestIndex = OldestIndex(type);
        oldestIndex >= 0 && IsFailure(*waiting_[oldestIndex]) != isFailure) {
        if (!isFailure) return;
        waiting_.RemoveAt(oldestIndex);
    }
    // An equal change in the queue makes this one a repeat. Different successes are both kept, in
    // their order, but a second failure can at most take the place of the first.
    for (int i = 0; i < waiting_.Count(); ++i) {
        const Status queued = waiting_[i];
        if (queued->Context->Type() != type) continue;
        if (queued->Equals(*change)) return;
        if (!isFailure || !IsFailure(*queued)) continue;
        // The new failure inherits the old one's turn. For example, ConnectionNetworkUnreachable
        // replaces a queued ReceiveTimeout, but a queued SocketException stays whatever comes.
        if (queued->ErrorCode != SocketException && IsRefusal(change->ErrorCode)) waiting_.Set(i, change);
        return;
    }
    waiting_.Enqueue(change);
}

// Looks for needless questions even if the queue is empty, as a question can lose its point
// without a new change.
void ReconnectManager::Update() {
    CloseNeedlessQuestion();
    if (waiting_.Count() == 0) return;
    if (!lastConfirmConnectStatus_) return Handle(waiting_.Dequeue());
    if (Ports::CommonWindows::IsConfirmShown()) return;
    GameLogging::Error("The reconnect question closed without an answer; asking again");
    // Neither StartAnew nor CloseNeedlessQuestion has cleared the field, yet the window is gone.
    // The field is emptied before Handle runs, because Do may set it again there.
    Handle(std::exchange(lastConfirmConnectStatus_, nullptr));
}

void ReconnectManager::Handle(const Status& change) {
    Remote& remote = *change->Context;
    VirtualReconnect& policy = *remote.Reconnect();
    const SocketErrorType code = change->ErrorCode;
    // Stands before the switch, so that after a kick no change reaches the policy.
    if (UserInfoManager::Instance().bKicked)
        return GameLogging::Info("The lobby kicked the player; not reconnecting");

    switch (change->Status) {
    case ConnectStatus::StartConnect: policy.OnStartConnect(); return policy.ShowAttempt();
    case ConnectStatus::Connected:
        policy.OnConnected();
        if (remote.Ready()) OnReady(remote);   // otherwise once the server has greeted the client
        return;
    case ConnectStatus::ConnectFail:
        policy.OnConnectFail(code);
        // Goes past AfterLoss, and so past any remaining attempts.
        if (IsRefusal(code)) return ReconnectFail(change);
        // StartAnew reports ConnectionUnknown and OnChangeNetwork reports ConnectionNetworkChanged
        // to get to AfterLoss. Both must stay outside the range of IsRefusal, or a fresh start
        // would end as a refusal.
        if (code != ConnectionUnknown && code != ConnectionNetworkChanged && code != ConnectionNotConnected)
            GameLogging::Error("A connection failed for an unknown reason: {0}", code);
        break;
    case ConnectStatus::Disconnect: policy.OnDisConnect(code); break;
    case ConnectStatus::Timeout:
        policy.OnTimeout();
        // A missing heartbeat is treated as a loss, after which the policy may try again; any
        // other timeout ends the attempts.
        if (code != HeartBeatTimeout) return ReconnectFail(change);
        break;
    case ConnectStatus::Receive:
        // This code counts as a loss without asking whether the connection still stands.
        if (code == SocketException)
            policy.OnSocketException();
        else if (remote.IsConnect(true))
            return;   // only one message couldn't be read
        else
            policy.OnReceiveException();
        break;
    // Comes from ReconnectFail. The code is still that of the failure, or ConnectTimeout if
    // TryAgain ran out of attempts.
    case ConnectStatus::TryReconnect: return Do(policy.AfterRefusal(IsNetworkLost(code)), change);
    case ConnectStatus::None: break;
    }
    Do(policy.AfterLoss(), change);
}

void ReconnectManager::OnReady(Remote& remote) {
    remote.Reconnect()->OnReady();
    const int oldestIndex = OldestIndex(remote.Type());
    // This failure is out of date now. Left in the queue, it would be handled as a new loss of a
    // working connection.
    if (oldestIndex >= 0 && IsFailure(*waiting_[oldestIndex])) waiting_.RemoveAt(oldestIndex);
    Ports::CommonWindows::HidePanel("LoadingTipsPanel");
    // The connection has recovered by itself, so the player needn't answer anymore.
    if (const auto question = questions_.extract(remote.Type()))
        Ports::CommonWindows::WithdrawRetry(question.mapped());
}

// ---- After a loss

void ReconnectManager::Do(NextStep next, const Status& change) {
    // The test below compares the objects, not just their types: a queued change may belong to a
    // connection that has been replaced by another of its type since, and then nothing is done.
    Remote& remote = *change->Context;
    // Only the client's own connections come back, and only while they are needed.
    if (NetManager::Instance().GetRemote(remote.Type()).get() != &remote) return;
    switch (next) {
    case NextStep::Nothing: return;
    case NextStep::TryAgain: return TryAgain(change);
    case NextStep::KeepTrying: return remote.Reconnect()->ReconnectIn(RECONNECT_INTERVAL);
    case NextStep::StartAnew: return StartAnew(change);
    case NextStep::Ask:
        // Makes Update hold back all other changes. A question about ConnectionRefused, for
        // example, leaves the queue running.
        if (IsNetworkLost(change->ErrorCode)) lastConfirmConnectStatus_ = change;
        return ReconnectWithConfirm(change);
    case NextStep::AskAndTry:
        // The next attempt comes after 3 * 1000 ms. If it fails, this case is reached again, so
        // the question is repeated only when it is no longer shown.
        remote.Reconnect()->ReconnectIn(3 * RECONNECT_INTERVAL);
        if (!IsAskingPlayer(remote.Type())) ReconnectWithConfirm(change);
    }
}

// With the default PauseMs, the first attempt starts at once and the second to fourth after 1000
// ms each. With ReconnectTimes at 4, the next call gives up.
void ReconnectManager::TryAgain(const Status& change) {
    VirtualReconnect& policy = *change->Context->Reconnect();
    if (policy.ReconnectTimes >= VirtualReconnect::ReconnectMaxTimes) {
        // Replaces the code of the last failure, so the question becomes "Socket.TimeOut" and
        // AfterRefusal is told that the network isn't lost.
        change->ErrorCode = ConnectTimeout;
        return ReconnectFail(change);
    }
    const int waitMs = policy.PauseMs();
    if (waitMs == 0) return policy.Reconnect();
    Raise(LobbyEvent::LOADING_REFRESH_START_TIME);
    policy.Wait.Begin();
    policy.ReconnectIn(waitMs);
}

// Clears all that the old loss has left behind, then reports the same change as a new failure. As
// the count is back at 0, TryAgain has all its attempts again.
void ReconnectManager::StartAnew(const Status& change) {
    Remote& remote = *change->Context;
    lastConfirmConnectStatus_ = nullptr;
    questions_.erase(remote.Type());
    remote.Reconnect()->ForgetAttempts();
    remote.Disconnect();
    change->Status = ConnectStatus::ConnectFail;
    change->ErrorCode = ConnectionUnknown;
    Report(change);
}

// The event goes out before the status is overwritten, so listeners called at once still see what
// failed.
void ReconnectManager::ReconnectFail(const Status& change) {
    Raise(LobbyEvent::RECONNECT_NETWORK_FAIL, change);
    change->Status = ConnectStatus::TryReconnect;
    TryEnqueueOrReplace(change);
}

void ReconnectManager::ReconnectWithConfirm(const Status& change) {
    const char* const text = QuestionAbout(change->ErrorCode);
    if (!text) return GameLogging::Error("No text for connection error {0}", change->ErrorCode);
    Waiting::EndAll();
    Ports::CommonWindows::HidePanel("LoadingTipsPanel");
    // StartAnew, OnReady and CloseNeedlessQuestion take the entry out again. There is one per
    // type, so a newer question replaces the older text.
    questions_[change->Context->Type()] = text;
    // The answer may come many frames later; the lambda's own reference keeps the change alive
    // until then.
    Ports::CommonWindows::ConfirmRetry(text, [change](bool wantsRetry) {
        if (wantsRetry)
            Instance().StartAnew(change);
        else
            Engine::Get().Quit();
    });
}

// Such as the one about the line to a battle, once the lobby says that the battle has ended.
void ReconnectManager::CloseNeedlessQuestion() {
    // Closes at most one question per call. It is needless if its connection is gone or the policy
    // no longer needs it.
    const auto remoteOf = [](RemoteType type) { return NetManager::Instance().GetRemote(type); };
    const auto question = std::ranges::find_if(questions_, [&](const auto& each) {
        const Ref<Remote> remote = remoteOf(each.first);
        return !remote || !remote->Reconnect()->IsNeeded();
    });
    if (question == questions_.end()) return;
    // Copies both, since erasing destroys the entry.
    const auto [type, text] = *question;
    questions_.erase(question);
    // Otherwise Update would find the window gone and ask the same question again.
    if (lastConfirmConnectStatus_ && lastConfirmConnectStatus_->Context->Type() == type)
        lastConfirmConnectStatus_ = nullptr;
    Ports::CommonWindows::WithdrawRetry(text);
    // Called for its side effects: the NextStep it returns is dropped, so nothing is tried from
    // here.
    if (const Ref<Remote> remote = remoteOf(type)) remote->Reconnect()->AfterLoss();
}

bool ReconnectManager::IsAskingPlayer(RemoteType type) const {
    return questions_.contains(type) && Ports::CommonWindows::IsConfirmShown();
}

// The lobby has to be connected again.
void ReconnectManager::OnChangeNetwork(NetworkState state) {
    if (UserInfoManager::Instance().IsInLogin()) return;
    const Ref<Remote> lobby = NetManager::Instance().GetRemote(RemoteType::LOBBY);
    if (!lobby)
        return GameLogging::Error(
            "The network changed, but there is no lobby to reconnect to; player state: {0}",
            DescribeUserState());
    // Reconnect does nothing while IsReconnecting is set, so OnNetworkChange has to clear it
    // before the report. An attempt begun on the old network would block the new one otherwise.
    lobby->Disconnect();
    lobby->Reconnect()->OnNetworkChange();
    // The first code is a refusal and leads to AfterRefusal without an attempt; the second leads
    // to AfterLoss, which may reconnect.
    const auto code =
        state == NetworkState::UnConnectable ? ConnectionNetworkUnreachable : ConnectionNetworkChanged;
    Report(make<RemoteConnectStatus>(lobby, StatusChange{ConnectStatus::ConnectFail, code}));
}

void ReconnectManager::OnBattleEnd() {
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::BattleEnd);
}
