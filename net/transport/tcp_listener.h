#pragma once
#include <optional>
#include <string>

// Waits for one who connects from this device. By whoever polls it.
class TcpListener {
public:
    TcpListener() = default;
    ~TcpListener() { Close(); }
    TcpListener(const TcpListener&) = delete;
    TcpListener& operator=(const TcpListener&) = delete;

    bool Open(int port = 0);   // 0: any free one; false, with a line in the log: it can't
    void Close();
    bool IsOpen() const { return socket_ >= 0; }
    int Port() const { return port_; }   // the latest one, also when it is closed

    struct Guest {
        int socket;        // belongs to the caller: TransporterTCP takes it
        std::string key;   // "address:port"
        int port;
    };
    std::optional<Guest> Accept();   // without waiting

private:
    int socket_ = -1, port_ = 0;
};
