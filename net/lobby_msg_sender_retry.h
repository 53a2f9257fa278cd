#pragma once
#include "net/remote.h"

// Repeats requests that are marked with `repeats` until the lobby has answered them, at most 16 times: after
// 4, 8, 16 and 32 seconds, then every minute. The clock stops while the lobby can't be reached.
class LobbyMsgSenderRetry {
public:
    static constexpr int MaxRetry = 16;

    explicit LobbyMsgSenderRetry(Remote& remote) : remote_(remote) {}

    void OnSendMsg(const Outgoing& message, int retryNum);
    void OnRecvMsg(std::uint32_t request);
    void OnConnectionLost();   // request ids start again with the next connection
    void OnUpdate(float elapse);

private:
    struct RetryMessage {
        Outgoing message;
        std::uint32_t request;   // its id; 0: no response can come for it anymore
        float leftTime;          // seconds
        int retryNum;            // how often it has been repeated
    };

    Remote& remote_;
    std::vector<RetryMessage> messages_;
};
