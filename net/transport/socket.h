#pragma once
#include "net/transport/socket_event_handler.h"

// Transports the bytes of a connection. Everything here is for the main thread; events are reported to the
// handler that Connect gets, mostly on a thread of the socket.
class ISocket : public Object {
public:
    // Returns false if it can't even start, or already has; the handler isn't called then.
    virtual bool Connect(const std::string& address, int port, bool ipv6,
                         std::shared_ptr<SocketEventHandler> events) = 0;
    // For the next connect: the name that the server's certificate must have; empty: as TransporterTCP::tls
    // says.
    virtual void SetServerName(const std::string&) {}
    virtual void Disconnect() = 0;
    virtual bool Send(std::string package) = 0;   // false if it wasn't sent
    // `precise` also notices that the peer has closed the connection before the handler is told.
    virtual bool Isconnected(bool precise) const = 0;
    // The device has slept: ends the connection once the server can be reached again, for a new one.
    virtual void OnDeviceSlept() {}
};
