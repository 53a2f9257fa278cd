/*
 * Lets a record drive the handlers that a live connection would drive. The battle socket only
 * holds on to its handler; events given to Play become the handler's usual calls and set the
 * connected state that the socket reports. The heartbeat takes recorded pings through PlayOnSend
 * and PlayOnHeart, and OnUpdate shows the wait so far between them.
 */
#include "net/battle/play_connections.h"
#include "base/game_logging.h"
#include "core/events/listen.h"
#include "core/settings/events.h"
#include "net/battle/events.h"
#include "protocol/messages/battle_msg_proto.h"

bool PlaySystemTCPB::Connect(const std::string&, int, bool, std::shared_ptr<SocketEventHandler> events) {
    if (std::exchange(connected_, true)) return false;
    events->OnStartConnect();
    events->OnConnected();
    return true;
}

bool PlayRakNetUDP::Connect(const std::string&, int, bool, std::shared_ptr<SocketEventHandler> events) {
    if (events_) return false;
    // A handler of another type casts to null: Connect then returns false and holds nothing, so a
    // later call may try again.
    events_ = std::dynamic_pointer_cast<PlayCombatSocketEventHandler>(events);
    return events_ != nullptr;
}

void PlayCombatSocketEventHandler::Play(SocketEventType event, int error, std::string_view package) {
    using enum SocketEventType;
    constexpr int alreadyConnected = 18;   // the transport's error number
    switch (event) {
    case UDPOnStartConnect: return OnStartConnect();
    case UDPOnHandleRead: return OnDatagram(package);
    // The flag changes before the handler is called, so code that it runs already sees the new
    // state.
    case UDPOnConnect: connected_ = true; return OnConnected();
    case UDPOnConnectFail:
        connected_ = false;
        return OnConnectFail(error == alreadyConnected ? SocketErrorType::ConnectionAlreadyConnected
                                                       : SocketErrorType::ConnectionUnknown);
    case UDPOnDisConnect: connected_ = false; return OnDisconnect(SocketErrorType::RemoteClose);
    case NONE: return;
    }
}

std::optional<std::string> PlayCombatSocketEventHandler::Pack(const Outgoing& message) {
    if (message.id == GameMsg::EGameMsgProto::_MSG_LOGIN_BS) {
        // The step is noted here because the socket drops the package afterwards. A step reported
        // twice counts once.
        GameMsg::MsgLoginBSRate progress;
        progress.Deserialize(message.body);
        loaded_.insert(progress.Action);
    }
    return CombatSocketEventHandler::Pack(message);
}

PlayCombatHeartBeat::PlayCombatHeartBeat(Remote& remote) : remote_(remote) {
    ListenTo<&PlayCombatHeartBeat::OnInsStart>(listening_, this, UILogicEventDefine::UILogicEvent_Ins_Start,
                                               UILogicEventDefine::UILogicEvent_Reconnect_Ins_Start);
    ListenTo<&PlayCombatHeartBeat::OnInsEnd>(listening_, this, LevelEventDefine::BATTLE_INS_END);
}

void PlayCombatHeartBeat::Dispose() {
    Stop();
    listening_.Clear();
}

void PlayCombatHeartBeat::Start() {
    run_ = true;
    // Pings left unanswered by an earlier run would otherwise be shown as ever longer waits.
    sentAt_.clear();
}

void PlayCombatHeartBeat::Show() {
    PingArgs ping{.deltaTime = shown_};
    Raise(UILogicEventDefine::UILogicEvent_Ping, ping);
}

void PlayCombatHeartBeat::OnUpdate(float elapse) {
    constexpr float ShowRate = 0.5f;   // seconds
    // The interval counts down only while running, as run_ is tested first. It begins at 0, so the
    // first update shows a value at once.
    if (!run_ || (showInterval_ -= elapse) > 0) return;
    showInterval_ = ShowRate;
    const std::int64_t now = NetTools::GetMillionSecond() + clockOffsetMs_;
    // The value can only rise here; an answer sets it anew. With 60 shown and a ping sent at 7000,
    // it stays 60 until the record's clock passes 7060.
    for (const auto& [index, sent] : sentAt_) shown_ = std::max(shown_, int(now - sent));
    Show();
}

void PlayCombatHeartBeat::PlayOnSend(int index, std::int64_t sendTime) {
    clockOffsetMs_ = sendTime - NetTools::GetMillionSecond();
    sentAt_[index] = sendTime;
}

void PlayCombatHeartBeat::PlayOnHeart(const PingArgs& answer) {
    sentAt_.erase(answer.index);
    shown_ = answer.deltaTime;
    Show();
}

void PlayCombatHeartBeat::PlayTimeOut() {
    Stop();
    GameLogging::Info("No response from the battle server; disconnecting");
    if (const auto& events = remote_.EventHandler()) events->OnDisconnect(SocketErrorType::HeartBeatTimeout);
}
