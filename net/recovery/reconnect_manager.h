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

    // The device's network: the lobby has to be connected to anew.
    void OnChangeNetwork(bool connectable);

private:
    using Status = Ref<RemoteConnectStatus>;

    void OnRemoteEvent(const EventArg&, const EventArg& args);
    void OnBattleEnd(const EventArg&, const EventArg&);
    bool TryEqueueOrReplace(const Status& change);
    void Handle(const Status& change);
    void OnStartConnecting(Remote& remote);
    void OnConnected(Remote& remote);
    void TryAgain(const Status& change);
    void TryLobbyAgain(const Status& change, bool withoutLimit);
    void ReconnectLobbyServer(int);
    void AskPlayer(const Status& change);   // in one of the next frames
    void ReconnectWithConfirm(const Status& change);
    void OnConfirmed(const Status& change);

    Subscriptions listening_;
    SimpleCircularBuffer<Status> lstWaitReconnect_{4};
    Status lastConfirmConnectStatus_;   // the player is being asked about it, and nothing else goes on
    Ref<ITimer> connectLobbyTimer_;
};
