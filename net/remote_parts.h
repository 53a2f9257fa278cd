#pragma once
#include "net/remote.h"

// The parts in which the kinds of connections differ, beside their sockets (net/transport/socket.h), what
// reads and writes their messages (net/transport/socket_event_handler.h) and what revives them
// (net/recovery/). Which kind has which stands in remote_builder.cpp. All of them are for the main thread.

// When a received message takes effect: at once.
class MsgHandler : public Object {
public:
    explicit MsgHandler(Remote& remote) : remote_(remote) {}
    virtual void AddMessage(ReceiverMeta meta) { Process(meta); }
    virtual void OnUpdate() {}   // each frame, after the new messages
    virtual void Clear() {}      // drops what waits
    virtual void Dispose() { Clear(); }

protected:
    void Process(ReceiverMeta& meta);

    Remote& remote_;
};

// Speaks up at times, to keep a connection alive or to measure it.
class IHeartBeat : public Object {
public:
    virtual void OnHandShake(int) {}   // the server wants one every so many seconds
    virtual void OnUpdate(float elapse) = 0;
    virtual void Stop() = 0;   // the connection has ended
    virtual void Dispose() { Stop(); }
};

// What may go out.
class IMsgSenderFilter : public Object {
public:
    struct Request {
        int message = 0;        // 0: none
        std::uint32_t id = 0;   // that its answer will name
    };
    // True: it must not. `request` is the id that its answer will name.
    virtual bool FilterMsg(const Outgoing& message, std::uint32_t request) = 0;
    virtual void RecvMsg(std::uint32_t) {}           // the answer to a request has come
    virtual Request Awaited() const { return {}; }   // whose answer is waited for
    virtual void Clear() = 0;                        // the connection has ended
    virtual void Dispose() { Clear(); }
};

// What each kind of connection has. Parts that it lacks are null.
struct RemoteBuilder {
    RemoteType type;
    const char* name;
    bool debug = false;    // tells of each connect in the log
    bool atOnce = false;   // there is nobody to connect to: it can be used at once
    bool played = false;   // by a record: there is no address
    Ref<ISocket> (*socket)() = nullptr;
    std::shared_ptr<SocketEventHandler> (*events)(std::shared_ptr<const GameMsg::Channel>) = nullptr;
    Ref<VirtualReconnect> (*reconnect)(Remote&) = nullptr;
    Ref<MsgHandler> (*msgHandler)(Remote&) = nullptr;
    Ref<IHeartBeat> (*heartBeat)(Remote&) = nullptr;
    Ref<IMsgSenderFilter> (*filter)(Remote&) = nullptr;
    bool requests = false;                                     // the lobby's: in turn, repeated and in groups
    void (*accept)(Remote&, const HandShakeArgs&) = nullptr;   // the server's handshake

    static const RemoteBuilder* Of(RemoteType type);
};
