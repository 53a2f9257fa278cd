#pragma once
#include "base/spsc_queue.h"
#include "net/connect_status.h"
#include "net/receivers.h"
#include <atomic>
#include <mutex>
#include <vector>

// A message on its way to the main thread. Whoever has it owns it.
struct ReceriverMeta {
    struct Drop {
        void operator()(GameMsg::Message* message) const { message->Release(); }
    };
    int id = 0;
    std::uint32_t answers = 0;   // the id of a request that needs no more waiting for
    const GameMsg::Receiver* receiver = nullptr;
    std::unique_ptr<GameMsg::Message, Drop> message;
    std::int64_t time = 0;   // when it was read
    std::string text;        // for the developers' log
};

// One connect as its socket's thread sees it: what comes is read here, and waits for the main thread. The
// next connect has another one, so that nothing late gets into it.
class SocketEventHandler {
public:
    virtual ~SocketEventHandler() = default;

    // By the socket, on its thread.
    virtual void OnConnected() { Tell(ConnectStatus::Connected, SocketErrorType::Success); }
    void OnConnectFail(SocketErrorType code) { Tell(ConnectStatus::ConnectFail, code); }
    void OnTimeout(SocketErrorType code) { Tell(ConnectStatus::Timeout, code); }
    void OnSocketException() { Tell(ConnectStatus::Receive, SocketErrorType::SocketException); }
    void OnDisconnect(SocketErrorType code) { Tell(ConnectStatus::Disconnect, code); }
    virtual void OnRead(std::string_view bytes) = 0;

    // By the main thread.
    std::size_t Count() const { return queue_.Count(); }
    bool TryDequeue(ReceriverMeta& meta) { return queue_.TryDequeue(meta); }
    std::vector<StatusChange> TakeStatuses();
    std::int64_t LastTime() const { return lastTime_; }   // when the last package came, 0: none
    void Close() { closed_ = true; }                      // nothing of it is wanted any more

    // Whether messages bring their text for the log.
    static inline std::atomic<bool> withTexts = false;
    // Threads that wait for the main thread give up: it waits for them.
    static inline std::atomic<bool> ending = false;

protected:
    void Tell(ConnectStatus status, SocketErrorType code);
    void ResetTimeout();
    // Waits while 1024 messages are in the queue.
    void Enqueue(ReceriverMeta meta);
    bool Closed() const { return closed_ || ending; }

private:
    ThreadSafeQueue_SPSC<ReceriverMeta> queue_{1024};
    std::atomic<std::int64_t> lastTime_ = 0;
    std::atomic<bool> closed_ = false;
    std::mutex mutex_;
    std::vector<StatusChange> statuses_;   // under the mutex
};
