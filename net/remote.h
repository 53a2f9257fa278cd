#pragma once
#include "net/connect_status.h"
#include "net/remote_type.h"
#include "net/server_info.h"
#include "net/transport/socket_event_handler.h"
#include "protocol/message_id.h"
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

// The server's response to the client's greeting.
struct HandShakeArgs {
    int heartBeat = 0;   // seconds between two heartbeats; below 2: none

    struct User {
        int version = 0;   // protocol version
    } user;
};

// One connection of the client, built from the parts of its kind (net/remote_parts.h). The ReconnectManager
// enables it when it starts to connect, and disables it when it is lost.
class Remote final : public Object {
public:
    // Seconds that a server has for the handshake once it has accepted the connection. After that, it counts
    // as unreachable.
    static constexpr float HandShakeTimeout = 6;

    static Ref<Remote> Create(RemoteType type);   // not for incoming connections; null for UNKNOWN
    // `socket`: that of an incoming connection.
    explicit Remote(const RemoteBuilder& builder, Ref<ISocket> socket = nullptr);

    RemoteType Type() const;
    const char* Name() const;                         // for logs
    const std::string& Key() const { return key_; }   // optional, set by its creator
    void SetKey(std::string key) { key_ = std::move(key); }
    int DelayMs() const { return delayMs_; }   // from a heartbeat to its answer
    void SetDelay(int delayMs) { delayMs_ = delayMs; }
    VirtualReconnect* Reconnect() const { return reconnect_.get(); }
    const Ref<ServerInfo>& Server() const { return serverInfo_; }   // the server of the latest connect

    void ConnectServer(Ref<ServerInfo> server);   // connects once the address has been checked
    void ReconnectServer();                       // to the same address
    void Disconnect();
    void Dispose();   // ends it for good
    void Update(float elapse);

    void OnEnable();
    void OnDisable();   // drops everything under way except requests that are repeated
    bool Enable() const { return enable_; }

    bool IsConnect(bool precise) const;
    bool IsCanSend() const;   // no request awaits a response or its turn

    // Returns false if the message wasn't sent; the log says why. Throws MissingField if a required text is
    // missing. With `waitResponse`, the message is refused while another response is awaited.
    bool SendMessage(int id, const GameMsg::Message& message, PackageType type = {},
                     bool waitResponse = false);
    template <class M> bool SendMessage(const M& message, PackageType type = {}, bool waitResponse = false) {
        return SendMessage(GameMsg::sentId<M>, message, type, waitResponse);
    }

    // Also waits for the response, but a request that can't be sent yet is queued behind those before it.
    void SendInTurn(int id, const GameMsg::Message& message);
    LobbyRequests* Requests() const { return requests_.get(); }   // null except for the lobby
    // The request that is being answered, while a message of the lobby is received.
    const Outgoing* Answered() const { return answered_ ? &*answered_ : nullptr; }
    bool Send(Outgoing message, bool useFilter, int retryNum);   // `message` is already serialized
    void BeginGroup();                                           // collects the messages sent from now on
    void EndGroup(bool waitResponse);                            // sends the collected messages as one

    void OnHandShakeSynAckRecv(const HandShakeArgs& args);
    void StartHeartBeat(int rate);   // in seconds
    void OnDeviceSlept();            // reconnects once the server can be reached

    void ReportStatus(StatusChange change) { statuses_.push_back(change); }   // to the ReconnectManager
    std::int64_t LastPackageAt() const;
    std::uint32_t LastRequestId() const { return events_ ? events_->LastRequestId() : 0; }
    bool Ready() const { return events_ && events_->Ready(); }   // any handshake that is needed is done
    // For code that feeds data into a connection without a network.
    const std::shared_ptr<SocketEventHandler>& EventHandler() const { return events_; }
    IHeartBeat* HeartBeat() const { return heartBeat_.get(); }

private:
    ~Remote() override;
    void CheckConnectServer();
    void Connect(const char* action);
    void LogState(const char* action) const;
    void Receive();
    void NotifyState();
    void Clear();
    // The serialized message; none if the connection's channel doesn't list it.
    std::optional<Outgoing> Write(int id, const GameMsg::Message& message, PackageType type) const;
    bool SendMsg(const Outgoing& message);
    void Record(const Outgoing& message, std::string_view package) const;

    const RemoteBuilder& builder_;
    std::string key_;
    int delayMs_ = 0;
    Ref<ServerInfo> serverInfo_;
    bool checkingServerInfo_ = false, enable_ = false, disposed_ = false;

    const std::shared_ptr<const GameMsg::Channel> channel_;
    Ref<ISocket> socket_;
    std::shared_ptr<SocketEventHandler> events_;       // the handler of the latest connect
    float waitedSeconds_ = 0;                          // for the server's handshake
    std::vector<StatusChange> statuses_, notifying_;   // still to be reported, and those of this frame
    Ref<VirtualReconnect> reconnect_;
    Ref<MsgHandler> msgHandler_;
    Ref<IHeartBeat> heartBeat_;
    Ref<IMsgSenderFilter> filter_;
    std::optional<Outgoing> answered_;
    std::unique_ptr<LobbyRequests> requests_;
    std::unique_ptr<LobbyMsgSenderRetry> retry_;
    std::unique_ptr<LobbyMsgGroup> group_;
};
