#pragma once
#include "base/timer.h"
#include "net/remote_parts.h"
#include "net/waiting.h"

// Lets only one request at a time wait for its response. If that takes long, the player sees a loading panel
// and finally a hint that the request timed out.
class LobbyMsgSenderFilter final : public IMsgSenderFilter {
public:
    static constexpr int LoadingStartTime = 1500, LoadingTimeout = 4000;   // milliseconds

    explicit LobbyMsgSenderFilter(Remote&);

    bool FilterMsg(const Outgoing& message, std::uint32_t request) override;
    void RecvMsg(std::uint32_t request) override;
    Request Awaited() const override { return awaited_; }
    void Clear() override;
    void Dispose() override;

private:
    void OnStart();
    void OnTimeout();

    Request awaited_;
    Waiting waiting_;
    Ref<ITimer> timerStart_, timerTimeout_;
};
