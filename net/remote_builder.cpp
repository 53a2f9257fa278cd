#include "base/game_logging.h"
#include "core/app/app_universe.h"
#include "core/app/game_event_manager.h"
#include "core/app/ports.h"
#include "core/app/ui_event_manager.h"
#include "core/app/universe_classes.h"
#include "core/events/level.h"
#include "core/events/lobby.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "engine/text/localization.h"
#include "net/battle/aux_heart_beat.h"
#include "net/battle/battle_login.h"
#include "net/battle/combat_heart_beat.h"
#include "net/battle/combat_msg_handler.h"
#include "net/battle/combat_msg_sender_filter.h"
#include "net/battle/framed_socket_event_handler.h"
#include "net/battle/raknet_udp.h"
#include "net/battle/system_udp.h"
#include "net/lobby_heart_beat.h"
#include "net/lobby_msg_sender_filter.h"
#include "net/messages/connection.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/net_manager.h"
#include "net/ports.h"
#include "net/public_socket_event_handler.h"
#include "net/recovery/reconnect_policies.h"
#include "net/recovery/server_info_manager.h"
#include "net/transporter_tcp.h"

namespace {
using namespace GameMsg;

template <class Base, class Part> Ref<Base> For(Remote& remote) { return make<Part>(remote); }
template <class Policy> constexpr auto Revives = For<VirtualReconnect, Policy>;
template <class Part> constexpr auto Beats = For<IHeartBeat, Part>;
template <class Part> constexpr auto Handles = For<MsgHandler, Part>;
template <class Part> constexpr auto Filters = For<IMsgSenderFilter, Part>;
template <class Part> Ref<ISocket> Over() { return make<Part>(); }
template <class Part> std::shared_ptr<SocketEventHandler> Speaks(std::shared_ptr<const Channel> channel) {
    return std::make_shared<Part>(std::move(channel));
}

// Whether the server collects how its players' networks do.
Ref<IHeartBeat> BattleHeartBeat(Remote& remote) {
    const bool collects = SettingMgr::Instance().ServerSetting().NetDataCollect;
    GameLogging::Error("网络数据收集开关：当前为{0}", collects ? "开" : "关");
    if (collects) return make<NetCollectHeartBeat>(remote);
    return make<CombatHeartBeat>(remote);
}

void SendAck(Remote& remote) {
    remote.SendMessage(ELobbyMsgProto::HandShakeAck, HandShakeAck(), PackageType::PKG_HANDSHAKE_ACK);
}

// A server that speaks another protocol ends the login, except for developers.
void AcceptPublic(Remote& remote, const HandShakeArgs& args) {
    const int version = args.user.version;
    const bool differs = version != 0 && version != Remote::LobbyVersion;
    if (differs) {
        GameLogging::Info("game version not match client:{0} server:{1}", Remote::LobbyVersion, version);
        if (!DefineConfigMgr::SupportPM) {
            NetManager::Instance().DisposeAllRemote();
            Ports::UserEnterMgr::BackReLogin();
            return Ports::CommonWindows::Alert("VersionNotMatch", UIEnum::WindowsPriority::Disconnect);
        }
    }
    UIEventManager::Instance().RaiseUIEvent(LobbyEvent::LOBBY_WATER_MARK_VERSION_NOT_MATCH, differs);
    GameLogging::Info("OnHandShakeSynAckRecv");
    HandShakeArgs told = args;
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::ELE_PUBLIC_HANDSHAKE, {},
                                            EventArg::Record(told));
    remote.StartHeartBeat(args.heartBeat);
    SendAck(remote);
    GameLogging::Info("OnHandShakeSynAckRecv SendMessage");
    Ports::UserEnterMgr::OnHandShakeSynAck(remote.Type());
}
void AcceptServerStatus(Remote& remote, const HandShakeArgs&) {
    SendAck(remote);
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::SERVER_STATUS_HANSHAKE, &remote);
}

constexpr RemoteBuilder builders[] = {
    {.type = RemoteType::COMBAT,
     .name = "COMBAT",
     .debug = true,
     .socket = Over<RakNetUDP>,
     .events = Speaks<CombatSocketEventHandler>,
     .reconnect = Revives<BattleReconnectManager>,
     .msgHandler = Handles<CombatMsgHandler>,
     .heartBeat = BattleHeartBeat,
     .filter = Filters<CombatMsgSenderFilter>},
    {.type = RemoteType::LOBBY,
     .name = "LOBBY",
     .debug = true,
     .socket = Over<TransporterTCP>,
     .events = Speaks<PublicSocketEventHandler>,
     .reconnect = Revives<LobbyReconnectManager>,
     .heartBeat = Beats<LobbyHeartBeat>,
     .filter = Filters<LobbyMsgSenderFilter>,
     .retry = true,
     .group = true,
     .accept = AcceptPublic},
    {.type = RemoteType::LOGIN,
     .name = "LOGIN",
     .debug = true,
     .socket = Over<TransporterTCP>,
     .events = Speaks<PublicSocketEventHandler>,
     .reconnect = Revives<LoginReconnectManager>,
     .heartBeat = Beats<LobbyHeartBeat>,
     .filter = Filters<LobbyMsgSenderFilter>,
     .accept = AcceptPublic},
    {.type = RemoteType::WATCH,
     .name = "WATCH",
     .debug = true,
     .atOnce = true,
     .socket = Over<WatchSocket>,
     .events = Speaks<WatchSocketEventHandler>,
     .reconnect = Revives<DefReconnectManager>,
     .msgHandler = Handles<FlowControlMsgHandler>},
    {.type = RemoteType::AUX_PING,
     .name = "AUX_PING",
     .debug = true,
     .atOnce = true,
     .socket = Over<SystemUDP>,
     .events = Speaks<CombatSocketEventHandler>,
     .reconnect = Revives<AuxReconnectManager>,
     .msgHandler = Handles<CombatMsgHandler>,
     .heartBeat = Beats<AuxHeartBeat>},
    {.type = RemoteType::NETTEST,
     .name = "NETTEST",
     .debug = true,
     .atOnce = true,
     .socket = Over<SystemUDP>,
     .events = Speaks<CombatSocketEventHandler>,
     .reconnect = Revives<DefReconnectManager>,
     .msgHandler = Handles<CombatMsgHandler>,
     .heartBeat = Beats<NetTestPingHeartBeat>},
    {.type = RemoteType::SIMULATE_LOBBY,
     .name = "SIMULATE_LOBBY",
     .debug = true,
     .socket = Over<TransporterTCP>,
     .events = Speaks<SimulateLobbySocketEventHandler>,
     .reconnect = Revives<SimulateReconnectManager>},
    {.type = RemoteType::SEVER_STATUS,
     .name = "SEVER_STATUS",
     .socket = Over<TransporterTCP>,
     .events = Speaks<PublicSocketEventHandler>,
     .reconnect = Revives<ServerStatusReconnectManager>,
     .accept = AcceptServerStatus},
    // TODO(records): PLAY_LOBBY, PLAY_COMBAT and PLAY_LOGIN, of a record that is played.
};

// ---- What the connections themselves receive

void OnHandShakeSynAck(const HandShakeSynAck& answer, const Received& received) {
    HandShakeArgs args{.heartBeat = answer.Heartbeat, .user = {.version = answer.User.version}};
    received.remote.OnHandShakeSynAckRecv(args);
}
void OnBatch(const QueryBatchLoadInfoResponse& answer) {
    if (answer.Code != 0)
        GameLogging::Error("QueryBatchLoadInfoResponseRecv:{0}", LocalTextOr(std::to_string(answer.Code)));
}
constexpr Receiver receivers[] = {
    Receive<HandShakeSynAck>().Call<OnHandShakeSynAck>(),
    Receive<QueryBatchLoadInfoResponse>().Call<OnBatch>(),
};
}   // namespace

const RemoteBuilder* RemoteBuilder::Of(RemoteType type) {
    for (const RemoteBuilder& builder : builders)
        if (builder.type == type) return &builder;
    return nullptr;
}

namespace {
void ConnectWindows() {
    using GameUI::Window;
    Ports::CommonWindows::ShowPanel = [](const std::string& panel) {
        UIUniverseManager::Instance().Show(panel, &AppUniverse::Instance());
    };
    Ports::CommonWindows::HidePanel = [](const std::string& panel) {
        UIUniverseManager::Instance().HideUI(panel);
    };
    Ports::CommonWindows::ShowErrorCodeTip = &Window::ShowErrorCodeTip;
    Ports::CommonWindows::Alert = [](const std::string& text, UIEnum::WindowsPriority priority) {
        Window::Alert(text, {.priority = priority});
    };
    Ports::CommonWindows::Hint = [](const std::string& text, float seconds) { Window::Hint(text, seconds); };
    Ports::CommonWindows::ConfirmRetry = [](const std::string& text,
                                            const std::function<void(bool)>& answer) {
        Window::Confirm(text, {.title = "Message.Title",
                               .okCallback = [answer](bool again) { answer(again); },
                               .cancelStr = "Message.Quit",
                               .priority = UIEnum::WindowsPriority::Disconnect});
    };
    Ports::CommonWindows::IsConfirmShown = [] {
        return UIUniverseManager::Instance().IsShow("WindowConfirmPanel");
    };
}
}   // namespace

static void RegisterServers() {
    UniverseClasses::AddData<ServerInfoManager>("ServerInfoManager");
    using Port = Ports::ServerInfoManager;
    const auto address = [](const Ref<ServerInfo>& server) -> std::optional<std::pair<std::string, int>> {
        if (!server) return {};
        return std::pair(server->Domain(), server->Port());
    };
    Port::GetGameBoxServer = [address](const std::string& name) {
        return address(ServerInfoManager::Instance().GetGameBoxServer(name));
    };
    Port::GetAnalysicServer = [address](const std::string& name) {
        return address(ServerInfoManager::Instance().GetAnalysicServer(name));
    };
    Port::GetName = [](const Ref<Object>& server) {
        const auto* const info = dynamic_cast<ServerInfo*>(server.get());
        return info ? info->Name : std::string();
    };
    Port::SetUpdateServer = [](const std::string& key, const std::string& domain, int port) {
        const Ref<ServerInfo> server = make<ServerInfo>(ServerIPort(domain, port), false);
        server->Name = key;
        ServerInfoManager::Instance().SetNeedLoad(false);
        ServerInfoManager::Instance().SetUpdateServer(key, server);
    };
    Port::SetCanReceiveGameServer = [](bool can) {
        ServerInfoManager::Instance().SetCanReceiveGameServer(can);
    };
    Port::LoadGameServers = [](NodeElement first) {
        ServerInfoManager::Instance().SetNeedLoad(false);
        ServerInfoManager::Instance().LoadGameServers(first);
    };
}

void RegisterNet() {
    ConnectWindows();
    Receivers::Add(receivers);
    Receivers::Add(BattleLoginReceivers());
    UniverseClasses::AddData<PingMgr>("PingMgr");
    UniverseClasses::AddData<AuxDataManager>("AuxDataManager");
    Ports::SocketReceiverCreatorHelper::Create = [] {
        const std::size_t missing =
            Channel::Missing(LobbyMessages()).size() + Channel::Missing(LoginMessages()).size();
        if (missing > 0) GameLogging::Info("Messages that nobody receives yet: {0}", missing);
    };
    Ports::SocketSenderCreatorHelper::Create = [] {};   // what is sent needs nothing made
    Ports::NetManager::Create = [] { NetManager::Instance(); };
    Ports::NetManager::Update = [](float seconds) { NetManager::Instance().Update(seconds); };
    Ports::NetManager::Dispose = [] { NetManager::Instance().Dispose(); };
    Ports::NetManager::DisposeBattle = [] { NetManager::Instance().DisposeRemote(RemoteType::COMBAT); };
    Ports::NetManager::SetNetState = [](int state) {
        NetManager::Instance().NetState.SetValue(NetState(state));
    };
    Ports::IPortCheckManager::Update = [](int) { IPortCheckManager::Instance().Update(); };
    RegisterServers();
    RegisterRecovery();
}
