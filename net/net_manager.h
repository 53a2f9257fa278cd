#pragma once
#include "base/notifier.h"
#include "base/singleton.h"
#include "net/remote.h"

// The device's kind of network connection.
enum class NetState { NET_NO, NET_2G, NET_3G, NET_4G, NET_WIFI, NET_UNKNOWN };

// Raised as the event Remote_Hearbeat when a connection's heartbeat was answered.
struct RemoteHeartbeatArgs {
    RemoteType Remote = RemoteType::UNKNOWN;
    std::int64_t RecvTime = 0;   // by SystemTime::Steady()
};

// All connections of the client: features use it to connect and send.
//
//     NetManager::Instance().SendToServerLobbyProtocol(ELobbyMsgProto::HeroQueryHeroes, request);
//
// While a record is played, connections from the record replace those to the servers.
class NetManager : public TSingleton<NetManager> {
public:
    void Init() override;
    void Dispose() override;
    void Update(float elapse);

    std::string FixAddress(const std::string& text) const;   // replaces the lobby's addresses; see ServerInfo
    Ref<Remote> GetRemote(RemoteType type) const;            // null before the first connect
    bool IsConnect(RemoteType type, bool precise) const;
    // `host` is an address, or a name, which is looked up without blocking.
    void ConnectServer(const std::string& host, int port, RemoteType type);
    void ConnectServer(const Ref<Object>& server, RemoteType type);   // a ServerInfo
    void ReconnectServer(RemoteType type);                            // to the same address as before
    void DisconnectServer(RemoteType type);   // the Remote is kept for the next connect
    void DisposeRemote(RemoteType type);
    void DisposeAllRemote();

    // All Send functions return false if the message wasn't sent; the log says why, except before the first
    // connect. They throw MissingField if a required text is missing. With `waitResponse`, the message is
    // refused while another response is awaited, and the player sees when it takes long.
    bool SendToServerLobbyProtocol(int id, const GameMsg::Message& message,
                                   PackageType type = PackageType::PKG_DATA, bool waitResponse = false) {
        return Send(RemoteType::LOBBY, id, message, type, waitResponse);
    }

    bool SendToServerLoginProtocol(int id, const GameMsg::Message& message,
                                   PackageType type = PackageType::PKG_DATA, bool waitResponse = false) {
        return Send(RemoteType::LOGIN, id, message, type, waitResponse);
    }

    template <class M>
    bool SendToServerLoginProtocol(const M& message, PackageType type = PackageType::PKG_DATA,
                                   bool waitResponse = false) {
        return SendToServerLoginProtocol(GameMsg::sentId<M>, message, type, waitResponse);
    }

    bool SendToSimulateLobbyProtocol(int id, const GameMsg::Message& message,
                                     PackageType type = PackageType::PKG_DATA, bool waitResponse = false) {
        return Send(RemoteType::SIMULATE_LOBBY, id, message, type, waitResponse);
    }

    // Sends to the battle server, which takes messages once the battle's login is through; see TellBattle.
    bool SendToServerCombatProtocol(int id, const GameMsg::Message& message) {
        return Send(RemoteType::COMBAT, id, message, {}, true);
    }

    // Messages to the lobby between these two calls are collected and sent as one.
    void BeginLobbyProtocolGroup();
    void EndLobbyProtocolGroup(bool waitResponse);

    TSimpleNotifierEnum<::NetState> NetState{::NetState::NET_UNKNOWN};   // the device layer sets it

private:
    static RemoteType SwitchRemoteType(RemoteType type);
    Ref<Remote> Create(RemoteType type);
    bool Send(RemoteType to, int id, const GameMsg::Message& message, PackageType type, bool waitResponse);

    std::vector<Ref<Remote>> remotes_, updated_;
};

// Called by app/: connects the functions that the client's main loop calls here, and adds the connections'
// own receivers.
void RegisterNet();
