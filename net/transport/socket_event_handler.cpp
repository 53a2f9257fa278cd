/*
 * Carries statuses and messages from the socket's thread to the main thread. Statuses collect in a
 * vector under the mutex. Messages go through the queue; where the producer can't wait, they go
 * through a locked overflow, which is emptied after the queue.
 */
#include "net/transport/socket_event_handler.h"
#include "base/system_time.h"
#include <thread>

std::vector<StatusChange> SocketEventHandler::TakeStatuses() {
    const std::lock_guard lock(mutex_);
    return std::exchange(statuses_, {});
}

void SocketEventHandler::ReportStatus(ConnectStatus status, SocketErrorType code) {
    const std::lock_guard lock(mutex_);
    statuses_.push_back({status, code});
}

void SocketEventHandler::ResetTimeout() { lastPackageAt_ = SystemTime::Steady(); }

const GameMsg::Receiver* SocketEventHandler::ReceiverOf(int id) const {
    const GameMsg::Channel::Row* const row = channel_->Find(id);
    return row ? row->receiver : nullptr;
}

ReceiverMeta SocketEventHandler::NewMeta(int id, const GameMsg::Receiver& receiver) {
    ReceiverMeta meta{.id = id, .receiver = &receiver, .time = SystemTime::Steady()};
    meta.message = receiver.make();
    meta.message->Clear();
    return meta;
}

void SocketEventHandler::Enqueue(ReceiverMeta meta) {
    if (!CanWait()) {
        // Once one message has overflowed, the later ones must line up behind it even if the queue
        // has room again, or they would overtake it.
        if (overflowing_ == 0 && queue_.TryEnqueue(std::move(meta))) return;
        const std::lock_guard lock(mutex_);
        overflow_.push_back(std::move(meta));
        ++overflowing_;
        return;
    }
    while (!queue_.TryEnqueue(std::move(meta))) {
        // Drops the message, so that the socket's thread doesn't wait forever for room in a queue
        // that is no longer emptied.
        if (Closed()) return;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

bool SocketEventHandler::TakeOverflow(ReceiverMeta& meta) {
    if (overflowing_ == 0) return false;
    const std::lock_guard lock(mutex_);
    if (queue_.TryDequeue(meta)) return true;   // the queue has filled meanwhile, and its messages are older
    meta = std::move(overflow_.front());
    overflow_.pop_front();
    --overflowing_;
    return true;
}
