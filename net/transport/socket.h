#pragma once
#include "net/transport/socket_event_handler.h"

// The way of a connection's bytes. Everything here is for the main thread; what happens on the way is told to
// the connect's event handler, mostly on a thread of the socket's.
class ISocket : public Object {
public:
    // False when it can't even begin: the reason is in the log, and the handler hears nothing.
    virtual bool Connect(const std::string& address, int port, bool ipv6,
                         std::shared_ptr<SocketEventHandler> events) = 0;
    // For the next connect: the name that the server's certificate is for; empty: it speaks no TLS.
    virtual void SetServerName(const std::string&) {}
    virtual void Disconnect() = 0;
    virtual bool Send(std::string package) = 0;   // false: it didn't go out
    // Precisely: also whether the peer has closed it, though nobody has read up to there.
    virtual bool Isconnected(bool precise) const = 0;
};
