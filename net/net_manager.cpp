/*
 * Keeps the list of connections and passes calls on to the one for the given type. GetRemote does
 * the lookup for nearly everything here and applies SwitchRemoteType, so callers use the same
 * types during a replay. Create adds a connection at the first connect; until then, sending
 * returns false and the other calls do nothing. Init sets up TLS before it starts the socket
 * thread, and Update then drives the connections.
 */
#include "net/net_manager.h"
#include "core/app/ports.h"
#include "core/assets/prefs_data_manager.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "net/transport/transporter_tcp.h"

RemoteType NetManager::SwitchRemoteType(RemoteType type) {
    using enum RemoteType;
    if (!Ports::RecordInfoManager::IsPlay()) return type;
    // Types without a counterpart in a record stay as they are.
    return type == LOBBY ? PLAY_LOBBY : type == LOGIN ? PLAY_LOGIN : type == COMBAT ? PLAY_COMBAT : type;
}

void NetManager::Init() {
    // The name on the servers' certificate, if all of them use TLS.
    if (const std::string name = PrefsDataManager::ReadString("TlsServerName"); !name.empty()) {
        TransporterTCP::tls.on = true;
        TransporterTCP::tls.serverName = name;
    }
    // The device layer may not have set this function; NetState then keeps its value.
    if (Ports::Device::GetNetState) NetState.SetValue(::NetState(Ports::Device::GetNetState()));
    StartSocketThread();
    IPortCheckManager::Instance();
}

void NetManager::Dispose() {
    TSingleton::Dispose();
    DisposeAllRemote();
    NetState.RemoveAllListener();
}

void NetManager::Update(float elapse) {
    // Set again at each update, so a change of the setting takes effect while the client runs.
    SocketEventHandler::withTexts =
        DefineConfigMgr::SupportPM && SettingMgr::Instance().PMSetting().LobbyMsg.Value();
    updated_ = remotes_;   // a copy, as connections may be added or removed meanwhile
    for (const Ref<Remote>& remote : updated_) remote->Update(elapse);
    // Lets go of connections that were disposed of during the loop, instead of holding them until
    // the next update.
    updated_.clear();
}

std::string NetManager::FixAddress(const std::string& text) const {
    const Ref<Remote> lobby = GetRemote(RemoteType::LOBBY);
    // Without a lobby connection or its server, the text is returned unchanged.
    return lobby && lobby->Server() ? lobby->Server()->FixAddress(text) : text;
}

Ref<Remote> NetManager::GetRemote(RemoteType type) const {
    for (const Ref<Remote>& remote : remotes_)
        if (remote->Type() == SwitchRemoteType(type)) return remote;
    return nullptr;
}

Ref<Remote> NetManager::Create(RemoteType type) {
    if (Ref<Remote> existing = GetRemote(type)) return existing;
    const Ref<Remote> remote = Remote::Create(SwitchRemoteType(type));
    // Remote::Create may return null; then nothing is added, and ConnectServer does nothing.
    return remote ? remotes_.emplace_back(remote) : nullptr;
}

bool NetManager::IsConnect(RemoteType type, bool precise) const {
    const Ref<Remote> remote = GetRemote(type);
    return remote && remote->IsConnect(precise);
}

void NetManager::ConnectServer(const std::string& host, int port, RemoteType type) {
    // The last argument is true for a host name and false for an address.
    ConnectServer(make<ServerInfo>(std::vector{ServerIPort(host, port, false, !IsIpAddress(host))}), type);
}

void NetManager::ConnectServer(const Ref<Object>& server, RemoteType type) {
    // The cast gives null if the object isn't a ServerInfo.
    if (const Ref<Remote> remote = Create(type))
        remote->ConnectServer(dynamic_cast<ServerInfo*>(server.get()));
}

void NetManager::ReconnectServer(RemoteType type) {
    if (const Ref<Remote> remote = GetRemote(type)) remote->ReconnectServer();
}

void NetManager::DisconnectServer(RemoteType type) {
    if (const Ref<Remote> remote = GetRemote(type)) remote->Disconnect();
}

void NetManager::DisposeRemote(RemoteType type) {
    const Ref<Remote> remote = GetRemote(type);
    if (!remote) return;
    // Taken off the list first, so that GetRemote no longer finds it while Dispose runs; the local
    // reference keeps it alive until then.
    std::erase(remotes_, remote);
    remote->Dispose();
}

void NetManager::DisposeAllRemote() {
    // The list is emptied before the loop, so a connection added by a Dispose goes into the new
    // list and doesn't disturb the iteration.
    for (const Ref<Remote>& remote : std::exchange(remotes_, {})) remote->Dispose();
}

bool NetManager::Send(RemoteType to, int id, const GameMsg::Message& message, PackageType type,
                      bool waitResponse) {
    const Ref<Remote> remote = GetRemote(to);
    return remote && remote->SendMessage(id, message, type, waitResponse);
}

void NetManager::BeginLobbyProtocolGroup() {
    if (const Ref<Remote> lobby = GetRemote(RemoteType::LOBBY)) lobby->BeginGroup();
}

void NetManager::EndLobbyProtocolGroup(bool waitResponse) {
    if (const Ref<Remote> lobby = GetRemote(RemoteType::LOBBY)) lobby->EndGroup(waitResponse);
}
