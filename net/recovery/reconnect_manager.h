#pragma once
#include "base/simple_circular_buffer.h"
#include "base/singleton.h"
#include "base/subscriptions.h"
#include "core/app/network_state.h"
#include "net/net_manager.h"
#include <map>

enum class NextStep;

// Handles changes of connections, one per frame. If one is lost, its class in reconnect_policies.h decides
// whether to try again, how, and what to ask the player; this class does so.
class ReconnectManager final : public Object, public TSingleton<ReconnectManager> {
public:
    static constexpr int RECONNECT_INTERVAL = 1000;   // milliseconds between two attempts

    void Init() override;
    void Dispose() override;
    void Update();
    void OnReady(Remote& remote);                 // called when the connection can be used
    bool IsAskingPlayer(RemoteType type) const;   // whether to reconnect it

private:
    using Status = Ref<RemoteConnectStatus>;

    void OnRemoteEvent(const ReconnectRemoteArgs& event);
    void OnChangeNetwork(NetworkState state);
    void OnBattleEnd();
    int OldestIndex(RemoteType type) const;   // of its queued changes; -1: none
    void TryEnqueueOrReplace(const Status& change);
    void Handle(const Status& change);
    void Do(NextStep next, const Status& change);
    void TryAgain(const Status& change);
    void StartAnew(const Status& change);
    void ReconnectFail(const Status& change);   // stops trying; handled in a later frame
    void ReconnectWithConfirm(const Status& change);
    void CloseNeedlessQuestion();

    Subscriptions listening_;
    SimpleCircularBuffer<Status> waiting_{4};
    // Set while the player is asked about a lost network, unless it is the lobby's connection. All other
    // changes wait.
    Status lastConfirmConnectStatus_;
    std::map<RemoteType, std::string> questions_;   // the question shown to the player
};
