#pragma once
#include "base/simple_circular_buffer.h"
#include "base/singleton.h"
#include "base/subscriptions.h"
#include "base/timer.h"
#include "core/app/network_state.h"
#include "net/net_manager.h"

// Handles changes of connections, one per frame: reconnects by the rules of each kind, shows this to the
// player, and asks them if it can't continue on its own.
class ReconnectManager final : public Object, public TSingleton<ReconnectManager> {
public:
    static constexpr int RECONNECT_INTERVAL = 1000;   // milliseconds between two attempts

    void Init() override;
    void Dispose() override;
    void Update();
    void OnReady(Remote& remote);   // called when the connection can be used

private:
    using Status = Ref<RemoteConnectStatus>;

    void OnRemoteEvent(const ReconnectRemoteArgs& event);
    void OnChangeNetwork(NetworkState state);
    void OnBattleEnd();
    void OnBattleServerDie();   // also for a battle server on this device, without any lobby
    bool TryEnqueueOrReplace(const Status& change);
    void Handle(const Status& change);
    void OnStartConnecting(Remote& remote);
    void TryAgain(const Status& change);
    void TryAgain(const Status& change, bool withoutLimit);
    void WaitAndReconnect(RemoteType type, int milliseconds);
    void Reconnect(RemoteType type);
    void ReconnectCombatServer(int) { Reconnect(RemoteType::COMBAT); }
    void ReconnectLobbyServer(int) { Reconnect(RemoteType::LOBBY); }
    void ReconnectSimulateLobbyServer(int) { Reconnect(RemoteType::SIMULATE_LOBBY); }
    void AskPlayer(const Status& change);   // takes effect in a later frame
    void ReconnectWithConfirm(const Status& change);
    bool IsAskingPlayer(RemoteType type) const;   // whether the player is being asked to reconnect it
    void OnConfirmed(const Status& change);

    Subscriptions listening_;
    SimpleCircularBuffer<Status> lstWaitReconnect_{4};
    // Set while the player is asked about a lost network, unless it is the lobby's connection. All other
    // changes wait.
    Status lastConfirmConnectStatus_;
    std::map<RemoteType, std::string> questions_;   // the question shown to the player
    std::map<RemoteType, Ref<ITimer>> timers_;      // until the next attempt
    std::int64_t lastReconnectTime_ = 0;            // for the battle, by SystemTime::Steady()
};
