#pragma once
#include "base/singleton.h"
#include <thread>
#define ASIO_STANDALONE
#define ASIO_NO_DEPRECATED
#include <asio/io_context.hpp>

// The thread that the sockets share, except RakNetUDP, which has its own. For their sources only.
class SocketThread : public TSingleton<SocketThread> {
public:
    SocketThread();
    ~SocketThread() override;
    asio::io_context io{1};

private:
    asio::executor_work_guard<asio::io_context::executor_type> work_;
    std::thread thread_;
};

// Whether a socket could be created. If not, logs why, and tells the player if the system forbids it.
bool Succeeded(const asio::error_code& error, const char* text);
