#pragma once
#include "battle/offline/simulate_lobby_data.h"
#include "lobby/ports/offline.h"
#include "net/remote.h"
#include "net/transport/tcp_listener.h"

// The connections of the simulated lobby: one with the client, and one with the battle server. Both come from
// this device, to ports that are open only until they have come.
class SimulateLobbyNetManager {
public:
    enum RemoteInfoType { Client, Battle };
    void Start();
    void Restart();   // on other ports
    void Stop();
    void OnUpdate(float elapse);

    bool SendMessage(RemoteInfoType to, int id, const GameMsg::Message& message);   // false: he isn't there
    const Ref<Remote>& GetRemote(RemoteInfoType type) const { return sides_[type].remote; }
    int GetSimulateLBNPort() const { return sides_[Battle].listener.Port(); }
    int GetSimulateSLCPort() const { return sides_[Client].listener.Port(); }

private:
    struct Side {
        RemoteType type;
        TcpListener listener;
        Ref<Remote> remote;
        bool connected = false;
    };
    Side sides_[2]{{RemoteType::SIMULATE_LOBBY_CLIENT, {}, {}}, {RemoteType::SIMULATE_LOBBY_BATTLE, {}, {}}};
    bool running_ = false;
};

// A small lobby in the client itself, for battles on this device: it makes rooms, has the battle server there
// play them, and tells the client where.
class SimulateLobby : public Object, public TSingleton<SimulateLobby> {
public:
    void Init() override;
    void Dispose() override;
    void StartServer();
    void RestartServer() { netManager_.Restart(); }
    void StopServer();
    void OnUpdate(float elapse) { netManager_.OnUpdate(elapse); }
    const SimulateLobbyNetManager& NetManager() const { return netManager_; }

private:
    struct SimulateLobbyRoom {
        std::int64_t ID = 0;
        std::string Password;
        SimulateLobbyMapData map;
        std::string token, session, ip;   // of its battle
        int port = 0;
    };
    enum ExitReason { BATTLE_END = 102, USER_EXIT = 302 };
    using Event = const EventArg&;
    using Gate = SimulateLobbyGSLoadMgr::GSNode;

    // What comes from the client.
    void OnTrainingRoomEvent(Event, Event argument);
    void OnFirstMatchRoom(Event, Event argument);
    // What comes from the battle server.
    void OnInsRet(Event, Event argument);
    void OnUserTokenAnswer(Event, Event argument);
    void OnRoomInsExit(Event, Event argument);
    void OnPvpBattleResult(Event, Event argument);
    void OnRoomInsEnd(Event, Event argument);
    void OnGameServerLoad(Event, Event argument);

    const Gate* ApplyRemoteGSNode() const;
    void CreateLobbyRoom(std::int64_t id, const Gate& gate, SimulateLobbyMapData map,
                         const std::string& token);
    static void DrawComputers(SimulateLobbyMapData& map);
    void PushTrainingRoom();
    void ApplyBattle(bool isGuide);
    void PushRoomExit(ExitReason reason);
    bool IsPresent(std::uint64_t battle);   // of one that was left before, the end is nobody's concern
    SimulateLobbyRoom* GetFocusRoom() { return listRoom_.empty() ? nullptr : &listRoom_.back(); }

    void ToClient(int id, const GameMsg::Message& message) {
        netManager_.SendMessage(SimulateLobbyNetManager::Client, id, message);
    }
    void ToBattle(int id, const GameMsg::Message& message) {
        netManager_.SendMessage(SimulateLobbyNetManager::Battle, id, message);
    }

    SimulateLobbyNetManager netManager_;
    std::vector<SimulateLobbyRoom> listRoom_;           // the last one has the battle
    GameMsg::LocalInsSettleRequest battleResultInfo_;   // what its end will tell the real lobby
    Subscriptions whileRunning_;
};
