/*
 * Builds the table from which each kind of connection gets its parts. The rows hold function
 * pointers, mostly made from small templates, so a part comes into being when a caller runs the
 * pointer, usually with the Remote that the part will serve. RemoteBuilder::Of finds the row by
 * its type. The rows also name the function that handles the server's handshake: both of these
 * acknowledge it, and the public one first compares protocol versions and may end the login
 * instead.
 */
#include "base/descriptor.h"
#include "base/game_logging.h"
#include "core/app/ports.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/events.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "net/battle/aux_heart_beat.h"
#include "net/battle/combat_heart_beat.h"
#include "net/battle/combat_msg_handler.h"
#include "net/battle/combat_msg_sender_filter.h"
#include "net/battle/framed_socket_event_handler.h"
#include "net/battle/play_connections.h"
#include "net/battle/raknet_udp.h"
#include "net/battle/system_udp.h"
#include "net/events.h"
#include "net/lobby_heart_beat.h"
#include "net/lobby_msg_sender_filter.h"
#include "net/net_manager.h"
#include "net/ports.h"
#include "net/recovery/reconnect_manager.h"
#include "net/recovery/reconnect_policies.h"
#include "net/transport/public_socket_event_handler.h"
#include "net/transport/transporter_tcp.h"
#include "protocol/messages/connection.h"
#include "protocol/package.h"

namespace {
using namespace GameMsg;

// The return type is the base rather than the part, because the fields of RemoteBuilder are plain
// function pointers: a function that returned Ref<LobbyHeartBeat> wouldn't convert to one that
// returns Ref<IHeartBeat>.
template <class Base, class Part> Ref<Base> For(Remote& remote) { return make<Part>(remote); }
// These variable templates only hold the address of the matching For, so nothing is made when the
// table is initialized and the table can be constexpr.
template <class Policy> constexpr auto Revives = For<VirtualReconnect, Policy>;
template <class Part> constexpr auto Beats = For<IHeartBeat, Part>;
template <class Part> constexpr auto Handles = For<MsgHandler, Part>;
template <class Part> constexpr auto Filters = For<IMsgSenderFilter, Part>;
template <class Part> Ref<ISocket> Over() { return make<Part>(); }
// Uses the constructor that takes a descriptor. Over can't do that, since it passes no arguments.
Ref<ISocket> OnThisDevice() { return make<TransporterTCP>(Descriptor()); }

// The handler shares ownership of the channel with the caller, and the pointer to const keeps it
// from changing the channel through this pointer.
template <class Part> std::shared_ptr<SocketEventHandler> Speaks(std::shared_ptr<const Channel> channel) {
    return std::make_shared<Part>(std::move(channel));
}

// The server decides whether the quality of its players' networks is collected.
Ref<IHeartBeat> BattleHeartBeat(Remote& remote) {
    // Read at each call, so a change of the setting decides which class the next connection gets
    // and doesn't replace a heart beat that already exists.
    const bool isCollecting = SettingMgr::Instance().ServerSetting().NetDataCollect;
    if (isCollecting) return make<NetCollectHeartBeat>(remote);
    return make<CombatHeartBeat>(remote);
}

// The acknowledgement has a package type of its own instead of travelling as data.
void SendAck(Remote& remote) { remote.SendMessage(HandShakeAck(), PackageType::PKG_HANDSHAKE_ACK); }

// If the server speaks another protocol version, the login ends, except for developers.
void AcceptPublic(Remote& remote, const HandShakeArgs& args) {
    const int version = args.user.version;
    // A version of 0 counts as a match, so such a handshake is accepted like one with
    // LobbyVersion.
    const bool differs = version != 0 && version != PackageProtocol::LobbyVersion;
    if (differs) {
        GameLogging::Info("The server has protocol version {1} instead of {0}", PackageProtocol::LobbyVersion,
                          version);
        // With SupportPM a difference is logged and raised as an event below, and the handshake
        // goes on as usual.
        if (!DefineConfigMgr::SupportPM) {
            // This disposes of `remote` as well, so nothing below may run: the return further down
            // skips the heart beat, the acknowledgement and the reports of success.
            NetManager::Instance().DisposeAllRemote();
            Ports::UserEnterMgr::BackReLogin();
            return Ports::CommonWindows::Alert("VersionNotMatch", UIEnum::WindowsPriority::Disconnect);
        }
    }
    // Raised for a match too, with false, so listeners learn of both outcomes.
    Raise(LobbyEvent::LOBBY_WATER_MARK_VERSION_NOT_MATCH, differs);
    // `args` is const and is still needed below. With a copy, a listener that changes the event's
    // heartBeat has no effect on the interval used here.
    HandShakeArgs eventArgs = args;
    Raise(LevelEventDefine::ELE_PUBLIC_HANDSHAKE, eventArgs);
    remote.StartHeartBeat(args.heartBeat);
    // Sent before the reconnect manager and the login code hear that the connection is ready, so
    // that whatever they send in response comes after it.
    SendAck(remote);
    ReconnectManager::Instance().OnReady(remote);
    // The type is passed on because lobby, login and their played counterparts share this
    // function.
    Ports::UserEnterMgr::OnHandShakeSynAck(remote.Type());
}

// The handshake's contents aren't used: this kind has no heart beat to start, and its version
// isn't compared. The event carries the address of the remote itself, so listeners can go on to
// use the connection.
void AcceptServerStatus(Remote& remote, const HandShakeArgs&) {
    SendAck(remote);
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::SERVER_STATUS_HANSHAKE, &remote);
}

// Those without `reconnect` are brought back by classes of the libraries above, see ReconnectClasses.
constexpr RemoteBuilder builders[] = {
    {.type = RemoteType::COMBAT,
     .name = "COMBAT",
     .debug = true,
     .socket = Over<RakNetUDP>,
     .events = Speaks<RecordedSocketEventHandler>,
     .msgHandler = Handles<CombatMsgHandler>,
     .heartBeat = BattleHeartBeat,
     .filter = Filters<CombatMsgSenderFilter>},
    {.type = RemoteType::LOBBY,
     .name = "LOBBY",
     .debug = true,
     .socket = Over<TransporterTCP>,
     .events = Speaks<PublicSocketEventHandler>,
     .heartBeat = Beats<LobbyHeartBeat>,
     .filter = Filters<LobbyMsgSenderFilter>,
     .queuesRequests = true,
     .accept = AcceptPublic},
    {.type = RemoteType::LOGIN,
     .name = "LOGIN",
     .debug = true,
     .socket = Over<TransporterTCP>,
     .events = Speaks<PublicSocketEventHandler>,
     .reconnect = Revives<LoginReconnectManager>,
     .heartBeat = Beats<LobbyHeartBeat>,   // otherwise players in the queue would be cut off
     .filter = Filters<LobbyMsgSenderFilter>,
     .accept = AcceptPublic},
    {.type = RemoteType::WATCH,
     .name = "WATCH",
     .debug = true,
     .readyAtOnce = true,
     .socket = Over<WatchSocket>,
     .events = Speaks<WatchSocketEventHandler>,
     .reconnect = Revives<DefReconnectManager>,
     .msgHandler = Handles<FlowControlMsgHandler>},
    {.type = RemoteType::AUX_PING,
     .name = "AUX_PING",
     .debug = true,
     .readyAtOnce = true,
     .socket = Over<SystemUDP>,
     .events = Speaks<CombatSocketEventHandler>,
     .reconnect = Revives<AuxReconnectManager>,
     .msgHandler = Handles<CombatMsgHandler>,
     .heartBeat = Beats<AuxHeartBeat>},
    {.type = RemoteType::NETTEST,
     .name = "NETTEST",
     .debug = true,
     .readyAtOnce = true,
     .socket = Over<SystemUDP>,
     .events = Speaks<CombatSocketEventHandler>,
     .reconnect = Revives<DefReconnectManager>,
     .msgHandler = Handles<CombatMsgHandler>,
     .heartBeat = Beats<NetTestPingHeartBeat>},
    {.type = RemoteType::SIMULATE_LOBBY,
     .name = "SIMULATE_LOBBY",
     .debug = true,
     .socket = OnThisDevice,
     .events = Speaks<SimulateLobbySocketEventHandler>},
    // The ends on the side of the lobby on this device, for programs that have connected to it.
    {.type = RemoteType::SIMULATE_LOBBY_BATTLE,
     .name = "SIMULATE_LOBBY_BATTLE",
     .readyAtOnce = true,
     .events = Speaks<SimulateLobbySocketEventHandler>},
    {.type = RemoteType::SIMULATE_LOBBY_CLIENT,
     .name = "SIMULATE_LOBBY_CLIENT",
     .readyAtOnce = true,
     .events = Speaks<SimulateLobbySocketEventHandler>},
    {.type = RemoteType::SEVER_STATUS,
     .name = "SEVER_STATUS",
     .socket = Over<TransporterTCP>,
     .events = Speaks<PublicSocketEventHandler>,
     .reconnect = Revives<ServerStatusReconnectManager>,
     .accept = AcceptServerStatus},
    {.type = RemoteType::PLAY_LOBBY,
     .name = "PLAY_LOBBY",
     .debug = true,
     .played = true,
     .socket = Over<PlaySystemTCPB>,
     .events = Speaks<PlayLobbySocketEventHandler>,
     .queuesRequests = true,
     .accept = AcceptPublic},
    {.type = RemoteType::PLAY_LOGIN,
     .name = "PLAY_LOGIN",
     .debug = true,
     .played = true,
     .socket = Over<PlaySystemTCPB>,
     .events = Speaks<PlayLobbySocketEventHandler>,
     .reconnect = Revives<Played<LoginReconnectManager>>,
     .accept = AcceptPublic},
    {.type = RemoteType::PLAY_COMBAT,
     .name = "PLAY_COMBAT",
     .debug = true,
     .played = true,
     .socket = Over<PlayRakNetUDP>,
     .events = Speaks<PlayCombatSocketEventHandler>,
     .msgHandler = Handles<CombatMsgHandler>,
     .heartBeat = Beats<PlayCombatHeartBeat>},
};
}   // namespace

// Searches by type, so the order of the rows doesn't matter. The result points into a table that
// lasts as long as the program and must not be deleted. Fields that a row leaves out keep their
// defaults, so callers have to check a function pointer for null before they use it. New rows must
// name their fields in the order in which RemoteBuilder declares them.
const RemoteBuilder* RemoteBuilder::Of(RemoteType type) {
    for (const RemoteBuilder& builder : builders)
        if (builder.type == type) return &builder;
    // A type without a row gives null rather than a default row.
    return nullptr;
}
