/*
 * Feeds recorded inputs back into the client. PlayFrameData finds the entry for the input's type
 * in `players`; its function decodes the bytes into the matching struct and passes that to the
 * Play overload for it. Network inputs go to the handlers of the replay's connections, touches and
 * frame rates to SimulationInput, and settings to RecordHelper. Failures are logged, and replay
 * goes on with the next call.
 */
#include "base/game_logging.h"
#include "battle/records/events.h"
#include "battle/records/record_helper.h"
#include "battle/records/replay.h"
#include "core/settings/setting_mgr.h"
#include "engine/engine.h"
#include "net/battle/play_connections.h"
#include "net/net_manager.h"

// Replays each kind of input.

namespace {
// Returns the replay's connection of that type, and creates it if necessary.
template <class Handler> std::shared_ptr<Handler> Connection(RemoteType type) {
    NetManager& net = NetManager::Instance();
    // A function instead of a stored value, because the handler must be looked up again after
    // ConnectServer. The result is null if there is still no handler or it has another class than
    // `Handler`.
    const auto events = [&] {
        const Ref<Remote> remote = net.GetRemote(type);
        return remote ? remote->EventHandler() : nullptr;
    };
    if (!events()) net.ConnectServer("", 0, type);
    const auto found = std::dynamic_pointer_cast<Handler>(events());
    if (!found) GameLogging::Error("Can't replay: no connection of type {0}", int(type));
    return found;
}

void Play(const UDPData& data) {
    const auto battle = Connection<PlayCombatSocketEventHandler>(data.remoteType);
    if (battle) battle->Play(data.socketEventType, data.eSocketError, data.content);
}

void Play(const CombatHeartData& data) {
    // Unlike Connection, this doesn't create anything: the COMBAT connection must exist already,
    // for instance from a replayed UDPData.
    const Ref<Remote> battle = NetManager::Instance().GetRemote(RemoteType::COMBAT);
    if (!battle) return GameLogging::Error("Can't replay a ping: no battle connection");
    auto* const pings = dynamic_cast<PlayCombatHeartBeat*>(battle->HeartBeat());
    if (!pings) return GameLogging::Error("Can't replay a ping: the battle connection has no heartbeat");
    switch (data.heartBeatType) {
    case HeartBeatType::OnHeart:
        // The send time comes before the receive time here, the reverse of their order in
        // CombatHeartData.
        return pings->PlayOnHeart({data.index, data.deltaTime, data.sendTime, data.recvTime});
    case HeartBeatType::OnSend: return pings->PlayOnSend(data.index, data.sendTime);
    case HeartBeatType::TimeOut: return pings->PlayTimeOut();
    case HeartBeatType::NONE: return;
    }
}

void Play(const LobbyMsgData& data) {
    if (data.msgType != MsgType::Recv) return;   // the client sends its own requests
    if (const auto lobby = Connection<PlayLobbySocketEventHandler>(data.remoteType))
        lobby->SimulateProcessNetMsg(data.IMsgID, data.content);
}

void Play(const CombatMsgData&) {}   // sent by the client itself

void Play(const SettingConfigRecord& data) {
    RecordHelper::OnSettingConfig(SettingMgr::Instance().CurrentSetting(), data.content);
}

void Play(FingerDataList& data) {
    const Vector2 screen = RecordInfoManager::Instance().PlayResolution();
    for (FingerData& finger : data.list) {
        if (finger.index < FingerData::RelativeIndexOffset) continue;
        // With a play resolution 1920 wide, index 102 and x = 0.5 become finger 2 at x = 960.
        // Smaller indices keep their recorded position.
        finger.index -= FingerData::RelativeIndexOffset;
        finger.x *= screen.x;
        finger.y *= screen.y;
    }
    // Has to run after the scaling, which gives the final positions, and before the list is moved
    // away below.
    for (const FingerData& finger : data.list)   // clicks aim at the pointer
        if (finger.down) Engine::Get().Input().PostHover({finger.x, finger.y});
    // An empty list is stored too, so that earlier touches don't stay down; just the event is left
    // out.
    SimulationInput::TouchesData = std::move(data.list);
    if (!SimulationInput::TouchesData.empty())
        Raise(SimulationPlayEventDefine::SimulationPlay_RedPoint, SimulationInput::TouchesData);
}

void Play(const FPSData& data) { SimulationInput::FPS = float(data.FPS); }

// Plays nothing after an error, since the struct may then be filled in part. Play overloads must
// be declared above this template: they are in an unnamed namespace, which argument-dependent
// lookup doesn't search for these global structs.
template <class Input> AnyInputError DecodeAndPlay(const FrameData& data) {
    Input input;
    const AnyInputError error = DecodeData(input, data);
    if (error == AnyInputError::Success) Play(input);
    return error;
}

struct FramePlayer {
    const char* name;   // for the log
    RecordDataType type;
    AnyInputError (*play)(const FrameData&);
};

template <class Input> constexpr FramePlayer MakeFramePlayer(const char* name) {
    return {name, Input::type, DecodeAndPlay<Input>};
}

// The search takes the first entry with a matching type, so each type should occur once. Types
// without an entry, such as RunScene, are skipped silently.
constexpr FramePlayer players[] = {MakeFramePlayer<UDPData>("UDPEventFramePlayerEx"),
                                   MakeFramePlayer<CombatHeartData>("CombatHeartFramePlayerEx"),
                                   MakeFramePlayer<LobbyMsgData>("LobbyMsgFramePlayer"),
                                   MakeFramePlayer<CombatMsgData>("CombatMsgFramePlayer"),
                                   MakeFramePlayer<SettingConfigRecord>("SettingConfigFramePlayer"),
                                   MakeFramePlayer<FingerDataList>("TouchFramePlayerEx"),
                                   MakeFramePlayer<FPSData>("FPSFramePlayer")};
}   // namespace

void PlayFrameData(const FrameData& data) {
    const auto player = std::ranges::find(players, data.DataType, &FramePlayer::type);
    if (player == std::end(players)) return;
    if (const AnyInputError error = player->play(data); error != AnyInputError::Success)
        GameLogging::Error("Can't replay {0}: {1}", player->name, PrintField(shapeOf<AnyInputError>, &error));
}
