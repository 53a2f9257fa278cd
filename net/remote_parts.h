#pragma once
#include "net/remote.h"

// The parts in which the kinds of connections differ, besides their sockets (net/transport/socket.h), the
// code that reads and writes their messages (net/transport/socket_event_handler.h) and the code that
// reconnects them (net/recovery/). remote_builder.cpp lists which kind has which. All of them are for the
// main thread.

// Decides when a received message takes effect; by default at once.
class MsgHandler : public Object {
public:
    explicit MsgHandler(Remote& remote) : remote_(remote) {}
    virtual void AddMessage(ReceiverMeta meta) { Process(meta); }
    virtual void OnUpdate() {}   // called each frame, after the new messages
    virtual void Clear() {}      // drops waiting messages
    virtual void Dispose() { Clear(); }

protected:
    void Process(ReceiverMeta& meta);

    Remote& remote_;
};

// Sends a message at intervals, to keep a connection alive or to measure it.
class IHeartBeat : public Object {
public:
    virtual void OnHandShake(int) {}   // the interval that the server wants, in seconds
    virtual void OnUpdate(float elapse) = 0;
    virtual void Stop() = 0;   // called when the connection has ended
    virtual void Dispose() { Stop(); }
};

// Decides which messages may be sent.
class IMsgSenderFilter : public Object {
public:
    struct Request {
        int message = 0;        // message id; 0: none
        std::uint32_t id = 0;   // the id that its response will carry
    };

    // Returns true if the message must not be sent. `request` is the id that its response will carry.
    virtual bool FilterMsg(const Outgoing& message, std::uint32_t request) = 0;
    virtual void RecvMsg(std::uint32_t) {}           // the response to a request has arrived
    virtual Request Awaited() const { return {}; }   // the request whose response is awaited
    virtual void Clear() = 0;                        // called when the connection has ended
    virtual void Dispose() { Clear(); }
};

// The parts of each kind of connection. Those that it lacks are null.
struct RemoteBuilder {
    RemoteType type;
    const char* name;
    bool debug = false;         // logs each connect and, for developers, the messages
    bool readyAtOnce = false;   // without waiting for a connect
    bool played = false;        // fed by a record: there is no address
    Ref<ISocket> (*socket)() = nullptr;
    std::shared_ptr<SocketEventHandler> (*events)(std::shared_ptr<const GameMsg::Channel>) = nullptr;
    Ref<VirtualReconnect> (*reconnect)(Remote&) = nullptr;
    Ref<MsgHandler> (*msgHandler)(Remote&) = nullptr;
    Ref<IHeartBeat> (*heartBeat)(Remote&) = nullptr;
    Ref<IMsgSenderFilter> (*filter)(Remote&) = nullptr;
    bool queuesRequests = false;                               // and repeats and groups them; lobby only
    void (*accept)(Remote&, const HandShakeArgs&) = nullptr;   // handles the server's handshake

    static const RemoteBuilder* Of(RemoteType type);
};
