#pragma once
#include "base/subscriptions.h"
#include "battle/offline/simulate_lobby_data.h"
#include "lobby/ports/offline.h"
#include "net/remote.h"
#include "net/transport/tcp_listener.h"
#include "protocol/messages/room_types.h"

// The connections of the simulated lobby: one to the client, one to the battle server. Both come from this
// device; their ports are closed once they are connected.
class SimulateLobbyNetManager {
public:
    enum RemoteInfoType { Client, Battle };
    void Start();
    void Restart();   // with new ports
    void Stop();
    void OnUpdate(float elapse);

    // Returns false if not connected.
    bool SendMessage(RemoteInfoType to, int id, const GameMsg::Message& message);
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

// A small lobby inside the client, for battles on this device: creates rooms, lets the local battle server
// run them, and sends the client its address.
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
        std::string token, session, ip;   // for the room's battle
        int port = 0;
    };

    using Gate = SimulateLobbyGSLoadMgr::GSNode;

    // ---- Messages from the client
    void OnTrainingRoomEvent(const EventArg&, const EventArg& argument);
    void OnFirstMatchRoom(const EventArg&, const EventArg& argument);
    // ---- Messages from the battle server
    void OnInsRet(const EventArg&, const EventArg& argument);
    void OnUserTokenAnswer(const EventArg&, const EventArg& argument);
    void OnRoomInsExit(const EventArg&, const EventArg& argument);
    void OnPvpBattleResult(const EventArg&, const EventArg& argument);
    void OnRoomInsEnd(const EventArg&, const EventArg& argument);
    void OnGameServerLoad(const EventArg&, const EventArg& argument);

    const Gate* ApplyRemoteGSNode() const;
    void CreateLobbyRoom(std::int64_t id, const Gate& gate, SimulateLobbyMapData map,
                         const std::string& token);
    static void ChooseComputerHeroes(SimulateLobbyMapData& map);
    void PushTrainingRoom();
    void ApplyBattle(bool isGuide);
    void PushRoomExit(MobaRoom::ExitReason reason);
    // False for battles that the player has already left; their end is ignored.
    bool IsCurrentBattle(std::uint64_t battle);
    SimulateLobbyRoom* GetFocusRoom() { return rooms_.empty() ? nullptr : &rooms_.back(); }

    template <class M> void SendToClient(const M& message) {
        netManager_.SendMessage(SimulateLobbyNetManager::Client, GameMsg::sentId<M>, message);
    }

    template <class M> void SendToBattle(const M& message) {
        netManager_.SendMessage(SimulateLobbyNetManager::Battle, GameMsg::sentId<M>, message);
    }

    SimulateLobbyNetManager netManager_;
    std::vector<SimulateLobbyRoom> rooms_;              // the last one is the current battle
    GameMsg::LocalInsSettleRequest battleResultInfo_;   // sent to the real lobby when the battle ends
    Subscriptions whileRunning_;
};
