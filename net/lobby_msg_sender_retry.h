#pragma once
#include "net/remote.h"

// Repeats questions to the lobby that it hasn't answered: after 4 seconds, 8, 16, 32, and then each minute.
// Time stands still while the lobby can't be reached.
class LobbyMsgSenderRetry {
public:
    static constexpr int MaxRetry = 16;

    explicit LobbyMsgSenderRetry(Remote& remote) : remote_(remote) {}

    void OnSendMsg(const Outgoing& message, int retryNum);
    void OnRecvMsg(std::uint32_t request);
    void OnConnectionLost();   // the next one counts its requests anew
    void OnUpdate(float elapse);

private:
    struct RetryMessage {
        Outgoing message;
        std::uint32_t request;   // 0: nothing that still comes can answer it
        float leftTime;          // seconds
        int retryNum;            // how often it was repeated
    };
    Remote& remote_;
    std::vector<RetryMessage> messages_;
};
