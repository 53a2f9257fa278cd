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
#include "net/messages/connection.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/net_manager.h"
#include "net/ports.h"
#include "net/recovery/reconnect_policies.h"
#include "net/recovery/server_info_manager.h"
#include "net/transporter_tcp.h"

namespace {
using namespace GameMsg;

template <class Policy> Ref<VirtualReconnect> Policy_(Remote& remote) { return make<Policy>(remote); }
Ref<ISocket> Tcp() { return make<TransporterTCP>(); }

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
    SendAck(remote);
    GameLogging::Info("OnHandShakeSynAckRecv SendMessage");
    Ports::UserEnterMgr::OnHandShakeSynAck(remote.Type());
}
void AcceptServerStatus(Remote& remote, const HandShakeArgs&) {
    SendAck(remote);
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::SERVER_STATUS_HANSHAKE, &remote);
}

constexpr RemoteBuilder builders[] = {
    {.type = RemoteType::COMBAT, .name = "COMBAT"},   // TODO(battle): with those below that have nothing
    {.type = RemoteType::LOBBY,
     .name = "LOBBY",
     .debug = true,
     .socket = Tcp,
     .reconnect = Policy_<LobbyReconnectManager>,
     .accept = AcceptPublic,
     .heartBeat = true,
     .filter = true,
     .retry = true,
     .group = true},
    {.type = RemoteType::LOGIN,
     .name = "LOGIN",
     .debug = true,
     .socket = Tcp,
     .reconnect = Policy_<LoginReconnectManager>,
     .accept = AcceptPublic,
     .heartBeat = true,
     .filter = true},
    {.type = RemoteType::WATCH, .name = "WATCH"},
    {.type = RemoteType::AUX_PING, .name = "AUX_PING"},
    {.type = RemoteType::NETTEST, .name = "NETTEST"},
    {.type = RemoteType::SIMULATE_LOBBY, .name = "SIMULATE_LOBBY"},
    {.type = RemoteType::PLAY_LOBBY, .name = "PLAY_LOBBY"},   // TODO(records): and the next two
    {.type = RemoteType::PLAY_COMBAT, .name = "PLAY_COMBAT"},
    {.type = RemoteType::PLAY_LOGIN, .name = "PLAY_LOGIN"},
    {.type = RemoteType::SEVER_STATUS,
     .name = "SEVER_STATUS",
     .socket = Tcp,
     .reconnect = Policy_<ServerStatusReconnectManager>,
     .accept = AcceptServerStatus},
};

// ---- What the connections themselves receive

void OnHandShakeSynAck(const HandShakeSynAck& answer, const Received& received) {
    HandShakeArgs args{.heartBeat = answer.Heartbeat, .user = {.version = answer.User.version}};
    received.remote.OnHandShakeSynAckRecv(args);
}
void OnBatch(const QueryBatchLoadInfoResponse& answer) {
    if (answer.Code != 0) GameLogging::Error("QueryBatchLoadInfoResponseRecv:{0}", answer.Code);
}
constexpr Receiver receivers[] = {
    Receive<HandShakeSynAck>().Call<OnHandShakeSynAck>(),
    Receive<QueryBatchLoadInfoResponse>().Call<OnBatch>(),
};
}   // namespace

const RemoteBuilder* RemoteBuilder::Of(RemoteType type) {
    for (const RemoteBuilder& builder : builders)
        if (builder.type == type && builder.socket) return &builder;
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
        Window::Confirm(text, {.okCallback = [answer](bool again) { answer(again); },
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
