#pragma once
#include <optional>
#include <string>

// Accepts connections from this device. Its owner polls it.
class TcpListener {
public:
    TcpListener() = default;
    ~TcpListener() { Close(); }
    TcpListener(const TcpListener&) = delete;
    TcpListener& operator=(const TcpListener&) = delete;

    bool Open(int port = 0);   // 0: any free port; returns false and logs why if it can't
    void Close();
    bool IsOpen() const { return socket_ >= 0; }
    int Port() const { return port_; }   // the latest one, even after closing

    struct Guest {
        int socket;        // owned by the caller; TransporterTCP takes it over
        std::string key;   // "address:port"
        int port;
    };

    std::optional<Guest> Accept();   // doesn't block

private:
    int socket_ = -1, port_ = 0;
};
