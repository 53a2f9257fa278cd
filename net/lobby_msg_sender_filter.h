#pragma once
#include "base/timer.h"
#include "net/remote_parts.h"
#include "net/waiting.h"

// Lets one request at a time wait for its answer. When that takes long the player sees it, and in the end
// that nothing came.
class LobbyMsgSenderFilter final : public IMsgSenderFilter {
public:
    static constexpr int LoadingStartTime = 1500, LoadingTimeout = 4000;   // milliseconds

    explicit LobbyMsgSenderFilter(Remote&);

    bool FilterMsg(const Outgoing& message, std::uint32_t request) override;
    void RecvMsg(std::uint32_t request) override;
    int Awaited() const override { return message_; }
    void Clear() override;
    void Dispose() override;

private:
    void OnStart(int);
    void OnTimeout(int);

    int message_ = 0;             // that is waited for, 0: none
    std::uint32_t request_ = 0;   // its id as a request
    Waiting waiting_;
    Ref<ITimer> timerStart_, timerTimeout_;
};
