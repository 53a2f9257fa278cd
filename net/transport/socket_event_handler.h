#pragma once
#include "base/spsc_queue.h"
#include "net/connect_status.h"
#include "net/receivers.h"
#include "net/transport/package.h"
#include <atomic>
#include <deque>
#include <mutex>
#include <vector>

// A message on its way out.
struct Outgoing {
    int id;
    PackageType type;   // to login and lobby servers
    std::string body;
};

// A received message on its way to the main thread. Whoever has it owns it.
struct ReceiverMeta {
    int id = 0;
    std::uint32_t answers = 0;   // the id of a request that needs no more waiting for
    const GameMsg::Receiver* receiver = nullptr;
    Ref<GameMsg::Message> message;
    std::int64_t time = 0;   // when it was read
    std::string text;        // for the developers' log
    std::string record;      // its JSON, for the record of the session
};

// One connect, and how its servers speak: what comes is read here on the socket's thread, and waits for the
// main thread. The next connect has another one, so that nothing late gets into it.
class SocketEventHandler {
public:
    explicit SocketEventHandler(std::shared_ptr<const GameMsg::Channel> channel)
        : channel_(std::move(channel)) {}
    virtual ~SocketEventHandler() = default;

    // What follows is for the socket, on any thread.
    void OnStartConnect() { Tell(ConnectStatus::StartConnect, SocketErrorType::Connecting); }
    virtual void OnConnected() { Tell(ConnectStatus::Connected, SocketErrorType::Success); }
    void OnConnectFail(SocketErrorType code) { Tell(ConnectStatus::ConnectFail, code); }
    void OnTimeout(SocketErrorType code) { Tell(ConnectStatus::Timeout, code); }
    void OnSocketException() { Tell(ConnectStatus::Receive, SocketErrorType::SocketException); }
    void OnDisconnect(SocketErrorType code) { Tell(ConnectStatus::Disconnect, code); }
    virtual void OnRead(std::string_view bytes) = 0;                     // the next ones of a stream
    virtual void OnDatagram(std::string_view bytes) { OnRead(bytes); }   // that stand for themselves

    // What follows is for the main thread.
    std::size_t Count() const { return queue_.Count() + overflowing_; }
    bool TryDequeue(ReceiverMeta& meta) { return queue_.TryDequeue(meta) || TakeOverflow(meta); }
    std::vector<StatusChange> TakeStatuses();
    std::int64_t LastTime() const { return lastTime_; }   // when the last package came, 0: none
    void Close() { closed_ = true; }                      // nothing of it is wanted any more

    // A message as it travels; none while the server couldn't read it yet. Throws MalformedMessage for one
    // that can't travel.
    virtual std::optional<std::string> Pack(const Outgoing& message) = 0;
    virtual bool Ready() const { return true; }               // for all messages
    virtual std::uint32_t LastRequest() const { return 0; }   // its id, where requests have some
    virtual void OnHandShakeSynAckRecv() {}                   // the server's handshake has come

    // Whether messages bring their text for the log.
    static inline std::atomic<bool> withTexts = false;
    // Whether everything is recorded; see Ports::RecordHelper.
    static inline std::atomic<bool> withRecord = false;
    // Threads that wait for the main thread give up: it waits for them.
    static inline std::atomic<bool> ending = false;

protected:
    void Tell(ConnectStatus status, SocketErrorType code);
    void ResetTimeout();
    const GameMsg::Receiver* ReceiverOf(int id) const;   // none: what comes is dropped
    // The carrier of a new message of the receiver's, to be read.
    static ReceiverMeta NewMeta(int id, const GameMsg::Receiver& receiver);
    // Waits while 1024 messages are in the queue, if it can.
    void Enqueue(ReceiverMeta meta);
    virtual bool CanWait() const { return true; }   // false: the main thread itself may bring the bytes
    bool Closed() const { return closed_ || ending; }

private:
    bool TakeOverflow(ReceiverMeta& meta);

    const std::shared_ptr<const GameMsg::Channel> channel_;
    ThreadSafeQueue_SPSC<ReceiverMeta> queue_{1024};
    std::atomic<std::int64_t> lastTime_ = 0;
    std::atomic<bool> closed_ = false;
    std::mutex mutex_;
    std::vector<StatusChange> statuses_;         // under the mutex
    std::deque<ReceiverMeta> overflow_;          // under it, too: what follows on a full queue
    std::atomic<std::size_t> overflowing_ = 0;   // their number
};
