#pragma once
#include "base/timer.h"
#include "net/remote_parts.h"

// Lets one request at a time wait for its answer. When that takes long the player sees the loading panel, and
// in the end that nothing came.
class LobbyMsgSenderFilter final : public IMsgSenderFilter {
public:
    static constexpr int LoadingStartTime = 1500, LoadingTimeout = 4000;   // milliseconds

    explicit LobbyMsgSenderFilter(Remote&);

    bool FilterMsg(const Outgoing& message, std::uint32_t request) override;
    void RecvMsg(std::uint32_t request) override;
    bool IsCanSend() const override { return canSend_; }
    void Clear() override { ResetTimerStates(); }
    void Dispose() override;

private:
    void ResetTimerStates();
    void OnStart(int);
    void OnTimeout(int);

    bool canSend_ = true, showLoading_ = false;
    std::uint32_t lastID_ = 0;   // the request that is waited for
    int timeOutMsgID_ = 0;       // and its message id
    Ref<ITimer> timerStart_, timerTimeout_;
};
