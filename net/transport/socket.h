#pragma once
#include "net/transport/socket_event_handler.h"

// Transports the bytes of a connection. Everything here is for the main thread; events are reported to the
// handler that Connect gets, mostly on a thread of the socket.
class ISocket : public Object {
public:
    // Returns false if it can't even start: the log says why, and the handler isn't called.
    virtual bool Connect(const std::string& address, int port, bool ipv6,
                         std::shared_ptr<SocketEventHandler> events) = 0;
    // For the next connect: the name that the server's certificate must have; empty: no TLS.
    virtual void SetServerName(const std::string&) {}
    virtual void Disconnect() = 0;
    virtual bool Send(std::string package) = 0;   // false if it wasn't sent
    // `precise` also notices that the peer has closed the connection while received data is still unread.
    virtual bool Isconnected(bool precise) const = 0;
};
