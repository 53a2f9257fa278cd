#pragma once
#include "base/notifier.h"
#include "base/singleton.h"
#include "net/remote.h"

// How the device is connected.
enum class NetState { NET_NO, NET_2G, NET_3G, NET_4G, NET_WIFI, NET_UNKNOWN };

// A connection's heartbeat was answered; of the event Remote_Hearbeat.
struct RemoteHeartbeatArgs {
    RemoteType Remote = RemoteType::UNKNOWN;
    std::int64_t RecvTime = 0;   // by SystemTime::Steady()
};

// All connections of the client: features connect and send through it.
//
//     NetManager::Instance().SendToServerLobbyProtocol(ELobbyMsgProto::HeroQueryHeroes, request);
//
// While a record is played, the connections of the record stand in for those to the servers.
class NetManager : public TSingleton<NetManager> {
public:
    void Init() override;
    void Dispose() override;
    void Update(float elapse);

    std::string FromHere(const std::string& text) const;   // see ServerInfo: of what the lobby tells
    Ref<Remote> GetRemote(RemoteType type) const;          // none before its first connect
    bool IsConnect(RemoteType type, bool precise) const;
    // A host's name or address; looks it up first, and waits for that.
    void ConnectServer(const std::string& host, int port, RemoteType type);
    void ConnectServer(const Ref<Object>& server, RemoteType type);   // a ServerInfo
    void ReconnectServer(RemoteType type);                            // to the address it had
    void DisconnectServer(RemoteType type);   // the connection stays for the next time
    void DisposeRemote(RemoteType type);
    void DisposeAllRemote();

    // All of them: false when it didn't go out, which the log explains. Throws what the message lacks. Who
    // waits for the response has to wait for the last one first, and the player sees when it takes long.
    bool SendToServerLobbyProtocol(int id, const GameMsg::Message& message,
                                   PackageType type = PackageType::PKG_DATA, bool waitResponse = false) {
        return Send(RemoteType::LOBBY, id, message, type, waitResponse);
    }
    bool SendToServerLoginProtocol(int id, const GameMsg::Message& message,
                                   PackageType type = PackageType::PKG_DATA, bool waitResponse = false) {
        return Send(RemoteType::LOGIN, id, message, type, waitResponse);
    }
    bool SendToSimulateLobbyProtocol(int id, const GameMsg::Message& message,
                                     PackageType type = PackageType::PKG_DATA, bool waitResponse = false) {
        return Send(RemoteType::SIMULATE_LOBBY, id, message, type, waitResponse);
    }
    // Sends to the battle server, which takes messages once the battle's login is through.
    bool SendToServerCombatProtocol(int id, const GameMsg::Message& message) {
        return Send(RemoteType::COMBAT, id, message, {}, true);
    }
    // What is sent to the lobby from now on waits, and goes out as one message.
    void BeginLobbyProtocolGroup();
    void EndLobbyProtocolGroup(bool waitResponse);

    TSimpleNotifierEnum<::NetState> NetState{::NetState::NET_UNKNOWN};   // the device layer sets it

private:
    static RemoteType SwitchRemoteType(RemoteType type);
    Ref<Remote> Create(RemoteType type);
    bool Send(RemoteType to, int id, const GameMsg::Message& message, PackageType type, bool waitResponse);

    std::vector<Ref<Remote>> listRemote_, updated_;
};

// For app/: what the frame of the client calls here, and what the connections themselves receive.
void RegisterNet();
