/*
 * Keeps a copy of each request with a countdown, and sends it again through remote_ when that runs
 * out before OnRecvMsg has removed it.
 */
#include "net/lobby_msg_sender_retry.h"
#include "base/game_logging.h"

void LobbyMsgSenderRetry::OnSendMsg(const Outgoing& message, int retryNum) {
    const float seconds = retryNum < 4 ? float(4 << retryNum) : 60.f;
    std::erase_if(messages_, [&](const RetryMessage& before) {   // one response serves both
        return before.message.id == message.id && before.message.body == message.body;
    });
    // Takes the id after the last one given out, so this has to run before the message is sent.
    messages_.push_back({message, remote_.Ready() ? remote_.LastRequestId() + 1 : 0, seconds, retryNum});
}

void LobbyMsgSenderRetry::OnRecvMsg(std::uint32_t request) {
    std::erase_if(messages_, [&](const RetryMessage& retried) { return retried.request == request; });
}

void LobbyMsgSenderRetry::OnConnectionLost() {
    // Otherwise a response with the same number on the next connection would remove the wrong
    // request. The countdowns go on from where they were.
    for (RetryMessage& retried : messages_) retried.request = 0;
}

void LobbyMsgSenderRetry::OnUpdate(float elapse) {
    if (messages_.empty() || !remote_.Ready() || !remote_.IsConnect(true)) return;
    std::vector<RetryMessage> due;
    // Due requests are moved out first, so that messages_ may change during Send. One that runs
    // out with retryNum 16 is dropped.
    std::erase_if(messages_, [&](RetryMessage& retried) {
        retried.leftTime -= elapse;
        if (retried.leftTime > 0) return false;
        if (retried.retryNum < MaxRetry) due.push_back(std::move(retried));
        return true;
    });
    for (RetryMessage& retried : due) {
        GameLogging::Warn("No response to request {0}; retrying ({1})", retried.message.id,
                          retried.retryNum + 1);
        remote_.Send(std::move(retried.message), false, retried.retryNum + 1);
    }
}
