/*
 * Carries status changes and messages from a socket's thread to the main thread, the former
 * through a list under a mutex.
 */
#include "net/socket_event_handler.h"
#include "base/system_time.h"
#include <thread>

std::vector<StatusChange> SocketEventHandler::TakeStatuses() {
    const std::lock_guard lock(mutex_);
    return std::exchange(statuses_, {});
}
void SocketEventHandler::Tell(ConnectStatus status, SocketErrorType code) {
    const std::lock_guard lock(mutex_);
    statuses_.push_back({status, code});
}
void SocketEventHandler::ResetTimeout() { lastTime_ = SystemTime::Steady(); }
void SocketEventHandler::Enqueue(ReceriverMeta meta) {
    while (!queue_.TryEnqueue(std::move(meta))) {
        // Without this, a full queue that nobody empties would hold the thread forever; the
        // message is dropped.
        if (Closed()) return;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}
