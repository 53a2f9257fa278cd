#pragma once
#include "net/connect_status.h"
#include "net/message.h"
#include "net/remote_type.h"
#include "net/server_info.h"
#include "net/transport/socket_event_handler.h"
#include <optional>

class IHeartBeat;
class IMsgSenderFilter;
class ISocket;
class LobbyMsgGroup;
class LobbyMsgSenderRetry;
class LobbyRequests;
class MsgHandler;
class VirtualReconnect;
struct RemoteBuilder;

// The server's answer to the first word of a connection.
struct HandShakeArgs {
    int heartBeat = 0;   // seconds between two heartbeats, below 2 there are none
    struct User {
        int version = 0;   // of the protocol
    } user;
};

// One connection of the client, put together from the parts that its kind has (net/remote_parts.h). The
// ReconnectManager enables it once it begins to connect, and disables it when it is lost.
class Remote final : public Object {
public:
    static constexpr int LobbyVersion = 1015;   // of the protocol that the client speaks
    // Seconds that a server which took the connection has to shake hands. It is as good as none otherwise.
    static constexpr float HandShakeTimeout = 6;

    static Ref<Remote> Create(RemoteType type);   // none for kinds that others build, or nobody yet
    // `socket` is that of somebody who has connected to us.
    explicit Remote(const RemoteBuilder& builder, Ref<ISocket> socket = nullptr);

    RemoteType Type() const;
    const char* Name() const;                         // as logs tell it
    const std::string& Key() const { return key_; }   // whoever made it may give it one
    void SetKey(std::string key) { key_ = std::move(key); }
    int Delay() const { return delay_; }   // milliseconds from a heartbeat to its answer
    void SetDelay(int delay) { delay_ = delay; }
    VirtualReconnect* Reconnect() const { return reconnect_.get(); }
    const Ref<ServerInfo>& Server() const { return serverInfo_; }   // of the latest connect

    void ConnectServer(Ref<ServerInfo> server);   // once its address has been checked
    void ReconnectServer();                       // to the same address
    void Disconnect();
    void Dispose();   // for good
    void Update(float elapse);

    void OnEnable();
    void OnDisable();   // drops everything that is under way but for requests to be repeated
    bool Enable() const { return enable_; }

    bool IsConnect(bool precise) const;
    bool IsCanSend() const;   // no request is being waited for, and none waits for its turn

    // False when it didn't go out; the log tells why. Throws what a message lacks. Whoever waits for the
    // answer has to wait for the last one first.
    bool SendMessage(int id, const GameMsg::Message& message, PackageType type = {},
                     bool waitResponse = false);
    // Waits for the answer, too, but what can't go out yet does so after those before it.
    void SendInTurn(int id, const GameMsg::Message& message);
    LobbyRequests* Requests() const { return requests_.get(); }   // none, but for the lobby's
    // While a message of the lobby is received: the request that it answers.
    const Outgoing* Answered() const { return answered_ ? &*answered_ : nullptr; }
    bool Send(Outgoing message, bool useFilter, int retryNum);   // that is already written
    void BeginGroup();                                           // what is sent from now on waits
    void EndGroup(bool waitResponse);                            // and goes out as one

    void OnHandShakeSynAckRecv(const HandShakeArgs& args);
    void StartHeartBeat(int rate);                                    // in seconds
    void Tell(StatusChange change) { statuses_.push_back(change); }   // to the ReconnectManager

    std::int64_t LastTime() const;   // of the last package
    std::uint32_t LastRequest() const { return events_ ? events_->LastRequest() : 0; }   // its id
    bool Ready() const { return events_ && events_->Ready(); }   // what needs a handshake has had it
    // For whoever has the data of a connection without a network.
    const std::shared_ptr<SocketEventHandler>& EventHandler() const { return events_; }
    IHeartBeat* HeartBeat() const { return heartBeat_.get(); }

private:
    ~Remote() override;
    void CheckConnectServer();
    void Connect(const char* what);
    void LogState(const char* what) const;
    void Receive();
    void NotifyState();
    void Clear();
    // The message as it goes out; none when the connection's channel doesn't know it.
    std::optional<Outgoing> Write(int id, const GameMsg::Message& message, PackageType type) const;
    bool SendMsg(const Outgoing& message);
    void Record(const Outgoing& message, std::string_view package) const;

    const RemoteBuilder& builder_;
    std::string key_;
    int delay_ = 0;
    Ref<ServerInfo> serverInfo_;
    bool checkingServerInfo_ = false, enable_ = false, disposed_ = false;

    const std::shared_ptr<const GameMsg::Channel> channel_;
    Ref<ISocket> socket_;
    std::shared_ptr<SocketEventHandler> events_;       // of the latest connect
    float waited_ = 0;                                 // for the server's handshake, in seconds
    std::vector<StatusChange> statuses_, notifying_;   // to be told, and those of this frame
    Ref<VirtualReconnect> reconnect_;
    Ref<MsgHandler> msgHandler_;
    Ref<IHeartBeat> heartBeat_;
    Ref<IMsgSenderFilter> filter_;
    std::optional<Outgoing> answered_;
    std::unique_ptr<LobbyRequests> requests_;
    std::unique_ptr<LobbyMsgSenderRetry> retry_;
    std::unique_ptr<LobbyMsgGroup> group_;
};
