/*
 * Runs one io_context on its own thread; the work guard keeps run() from returning while the
 * sockets have nothing to do.
 */
#include "net/transport/socket_thread.h"
#include "base/game_logging.h"
#include "net/ports.h"
#include "net/transport/socket_event_handler.h"
#include <asio/error.hpp>

SocketThread::SocketThread() : work_(asio::make_work_guard(io)) {
    SocketEventHandler::ending = false;
    thread_ = std::thread([this] { io.run(); });
}

SocketThread::~SocketThread() {
    // Must be set before the join: a thread waiting in Enqueue gives up only then.
    SocketEventHandler::ending = true;
    io.stop();
    thread_.join();
}

bool Succeeded(const asio::error_code& error, const char* text) {
    if (!error) return true;
    GameLogging::Error(text, error.message());
    if (error == asio::error::access_denied)
        Ports::CommonWindows::Alert("Socket.Access_Denied", UIEnum::WindowsPriority::Error);
    return false;
}
