#pragma once
#include "base/spsc_queue.h"
#include "net/connect_status.h"
#include "net/receivers.h"
#include "protocol/package.h"
#include <atomic>
#include <deque>
#include <mutex>
#include <vector>

// An outgoing message.
struct Outgoing {
    int id;
    PackageType type;   // for login and lobby servers only
    std::string body;
};

// A received message on its way to the main thread. Its holder owns it.
struct ReceiverMeta {
    int id = 0;
    std::uint32_t answeredRequest = 0;   // its id; 0: none
    const GameMsg::Receiver* receiver = nullptr;
    Ref<GameMsg::Message> message;
    std::int64_t time = 0;   // when it was read
    std::string text;        // for the developers' log
    std::string record;      // its JSON, for the record of the session
};

// One connection to a server, in the format that it speaks: received bytes are read here on the socket's
// thread, and the messages wait for the main thread. Each connect gets a new handler, so that late data from
// the previous one can't get in.
class SocketEventHandler {
public:
    explicit SocketEventHandler(std::shared_ptr<const GameMsg::Channel> channel)
        : channel_(std::move(channel)) {}

    virtual ~SocketEventHandler() = default;

    // For the socket, on any thread.
    void OnStartConnect() { ReportStatus(ConnectStatus::StartConnect, SocketErrorType::Connecting); }
    virtual void OnConnected() { ReportStatus(ConnectStatus::Connected, SocketErrorType::Success); }
    void OnConnectFail(SocketErrorType code) { ReportStatus(ConnectStatus::ConnectFail, code); }
    void OnTimeout(SocketErrorType code) { ReportStatus(ConnectStatus::Timeout, code); }
    void OnSocketException() { ReportStatus(ConnectStatus::Receive, SocketErrorType::SocketException); }
    void OnDisconnect(SocketErrorType code) { ReportStatus(ConnectStatus::Disconnect, code); }
    virtual void OnRead(std::string_view bytes) = 0;                     // the next bytes of a stream
    virtual void OnDatagram(std::string_view bytes) { OnRead(bytes); }   // complete in itself

    // For the main thread.
    std::size_t Count() const { return queue_.Count() + overflowing_; }
    bool TryDequeue(ReceiverMeta& meta) { return queue_.TryDequeue(meta) || TakeOverflow(meta); }
    std::vector<StatusChange> TakeStatuses();
    std::int64_t LastPackageAt() const { return lastPackageAt_; }   // 0: none yet
    void Close() { closed_ = true; }                                // ignores everything that still arrives

    // The message as bytes; none if the server can't read it yet. Throws MalformedMessage if it can't be
    // encoded.
    virtual std::optional<std::string> Pack(const Outgoing& message) = 0;
    virtual bool Ready() const { return true; }                 // ready for all messages
    virtual std::uint32_t LastRequestId() const { return 0; }   // 0 where requests have no ids
    virtual void OnHandShakeSynAckRecv() {}                     // the server's handshake has arrived

    // Whether messages carry their text for the log.
    static inline std::atomic<bool> withTexts = false;
    // Whether everything is recorded; see Ports::RecordHelper.
    static inline std::atomic<bool> withRecord = false;
    // If set, threads that wait for the main thread give up, as it waits for them to end.
    static inline std::atomic<bool> ending = false;

protected:
    void ReportStatus(ConnectStatus status, SocketErrorType code);
    void ResetTimeout();
    const GameMsg::Receiver* ReceiverOf(int id) const;   // null: the message is dropped
    // Creates an empty message for this receiver, which can then be deserialized.
    static ReceiverMeta NewMeta(int id, const GameMsg::Receiver& receiver);
    // Waits while the queue is full (1024 messages), if CanWait().
    void Enqueue(ReceiverMeta meta);
    virtual bool CanWait() const { return true; }   // false if the main thread itself may deliver the bytes
    bool Closed() const { return closed_ || ending; }

private:
    bool TakeOverflow(ReceiverMeta& meta);

    const std::shared_ptr<const GameMsg::Channel> channel_;
    ThreadSafeQueue_SPSC<ReceiverMeta> queue_{1024};
    std::atomic<std::int64_t> lastPackageAt_ = 0;
    std::atomic<bool> closed_ = false;
    std::mutex mutex_;
    std::vector<StatusChange> statuses_;   // guarded by the mutex
    std::deque<ReceiverMeta> overflow_;    // guarded by the mutex, too: what arrives while the queue is full
    std::atomic<std::size_t> overflowing_ = 0;   // number of messages in overflow_
};
