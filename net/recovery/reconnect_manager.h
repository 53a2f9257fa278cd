#pragma once
#include "base/simple_circular_buffer.h"
#include "base/singleton.h"
#include "base/subscriptions.h"
#include "base/timer.h"
#include "net/net_manager.h"

// Works off what becomes of the connections, one change a frame: tries again by the rules of their kind,
// shows that it does, and asks the player when it can't help any more.
class ReconnectManager final : public Object, public TSingleton<ReconnectManager> {
public:
    static constexpr int RECONNECT_INTERVAL = 1000;   // milliseconds between two attempts

    void Init() override;
    void Dispose() override;
    void Update();
    void OnReady(Remote& remote);   // it can be used now

private:
    using Status = Ref<RemoteConnectStatus>;

    void OnRemoteEvent(const EventArg&, const EventArg& args);
    void OnChangeNetwork(const EventArg&, const EventArg& state);
    void OnBattleEnd(const EventArg&, const EventArg&);
    void OnBattleServerDie(const EventArg&);   // also one on this device, without any lobby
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
    void AskPlayer(const Status& change);   // in one of the next frames
    void ReconnectWithConfirm(const Status& change);
    bool IsAsked(RemoteType type) const;   // the player, whether to connect to it again
    void OnConfirmed(const Status& change);

    Subscriptions listening_;
    SimpleCircularBuffer<Status> lstWaitReconnect_{4};
    Status lastConfirmConnectStatus_;   // the player is being asked about it, and nothing else goes on
    std::map<RemoteType, std::string> questions_;   // what the player is being asked about each
    std::map<RemoteType, Ref<ITimer>> timers_;      // until the next attempt
    std::int64_t lastReconnectTime_ = 0;            // with the battle, by SystemTime::Steady()
};
