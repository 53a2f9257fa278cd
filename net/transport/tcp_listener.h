#pragma once
#include "base/descriptor.h"
#include <optional>
#include <string>

// Accepts connections from this device. Its owner polls it.
class TcpListener {
public:
    bool Open(int port = 0);   // 0: any free port; returns false and logs why if it can't
    void Close() { socket_.Close(); }
    bool IsOpen() const { return bool(socket_); }
    int Port() const { return port_; }   // the latest one, even after closing

    struct Guest {
        Descriptor socket;   // for TransporterTCP
        std::string key;     // "address:port"
        int port;
    };

    std::optional<Guest> Accept();   // doesn't block

private:
    Descriptor socket_;
    int port_ = 0;
};
