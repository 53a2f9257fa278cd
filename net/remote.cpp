/*
 * Runs one connection from the check of the server's address to the exchange of messages. Update
 * drives it once per frame: it polls the address check, collects status changes, hands received
 * messages to the handler, sends one waiting request and then reports the changes. Outgoing
 * messages pass from SendMessage or SendInTurn through Write, Send and SendMsg to the socket. The
 * filter, requests, retry and group parts exist for some kinds of connection only, so a null part
 * means that its step is skipped.
 */
#include "net/remote.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "core/app/ports.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "net/events.h"
#include "net/lobby_msg_group.h"
#include "net/lobby_msg_sender_retry.h"
#include "net/lobby_requests.h"
#include "net/ports.h"
#include "net/recovery/events.h"
#include "net/recovery/reconnect_policies.h"
#include "net/remote_parts.h"
#include "net/transport/socket.h"
#include "protocol/credentials.h"
#include "protocol/messages.h"
#include "protocol/messages/connection.h"

using namespace GameMsg;

// The event holds a reference to the remote, which therefore stays alive while the event is being
// handled.
RemoteConnectStatus::RemoteConnectStatus(Ref<Remote> remote, StatusChange change)
    : Context(std::move(remote)), Status(change.status), ErrorCode(change.code) {}

RemoteConnectStatus::~RemoteConnectStatus() = default;

// The factories receive a remote that is still being built: the one for `reconnect_` runs before
// the message handler, heartbeat and filter exist, so it must not use them yet.
Remote::Remote(const RemoteBuilder& builder, Ref<ISocket> socket)
    : builder_(builder),
      channel_(Channel::Of(builder.type)),
      socket_(socket ? std::move(socket) : builder.socket()),
      reconnect_(builder.reconnect ? builder.reconnect(*this) : ReconnectClasses::Make(*this)) {
    msgHandler_ = builder.msgHandler ? builder.msgHandler(*this) : make<MsgHandler>(*this);
    if (builder.heartBeat) heartBeat_ = builder.heartBeat(*this);
    if (builder.filter) filter_ = builder.filter(*this);
    // `retry_` and `group_` are created only after `requests_`. SendInTurn relies on this: it
    // tests `group_` and then uses `requests_`.
    if (!builder.queuesRequests) return;
    requests_ = std::make_unique<LobbyRequests>(channel_);
    if (builder.played) return;   // nothing is sent, so nothing has to wait or to be repeated
    retry_ = std::make_unique<LobbyMsgSenderRetry>(*this);
    group_ = std::make_unique<LobbyMsgGroup>();
}

Remote::~Remote() {
    // The socket was given this handler too, so releasing the reference here need not end it;
    // closing it does.
    if (events_) events_->Close();
}

Ref<Remote> Remote::Create(RemoteType type) {
    const RemoteBuilder* const builder = RemoteBuilder::Of(type);
    return builder ? make<Remote>(*builder) : nullptr;
}

RemoteType Remote::Type() const { return builder_.type; }
const char* Remote::Name() const { return builder_.name; }

void Remote::LogState(const char* action) const {
    if (builder_.debug && serverInfo_ && serverInfo_->IsOk())
        GameLogging::Info("{0} {1}, {2}:{3} (IPv{4})", action,
                          serverInfo_->Name.empty() ? Name() : serverInfo_->Name.c_str(), serverInfo_->Ip(),
                          serverInfo_->Port(), serverInfo_->Ipv6() ? 6 : 4);
}

// ---- Connecting

void Remote::ConnectServer(Ref<ServerInfo> server) {
    // A played connection ignores the server it is given and takes a placeholder with its own name
    // and port 0.
    serverInfo_ = builder_.played ? make<ServerInfo>(ServerIPort(Name(), 0), false) : std::move(server);
    checkingServerInfo_ = true;
    if (serverInfo_) serverInfo_->CheckOK(Type() != RemoteType::SEVER_STATUS);
    // If the address is already known, this connects at once. Otherwise the flag stays set and
    // Update asks again each frame.
    CheckConnectServer();
}

// There are three outcomes: a missing or failed server is reported, a usable one is connected to,
// and while the check is still running nothing happens. The first two clear the flag, or Update
// would repeat them every frame.
void Remote::CheckConnectServer() {
    if (!serverInfo_ || serverInfo_->IsFail()) {
        checkingServerInfo_ = false;
        // When reconnecting, keep trying as if the server had an address but were down.
        if (reconnect_->ReconnectTimes > 0)
            return ReportStatus({ConnectStatus::ConnectFail, SocketErrorType::ConnectionUnknown});
        GameEventManager::Instance().RaiseEvent(LevelEventDefine::SERVER_CHECKIPPORT_FAILED, this);
    } else if (serverInfo_->IsOk()) {
        checkingServerInfo_ = false;
        Connect("Connecting to");
    }
}

void Remote::ReconnectServer() {
    if (!serverInfo_) return;
    // Update makes the server forget its address after a failed connection, so a reconnect then
    // goes through the address check again instead of trying the same one.
    if (serverInfo_->IsOk())
        Connect("Reconnecting to");
    else
        ConnectServer(serverInfo_);
}

void Remote::Connect(const char* action) {
    LogState(action);
    // Each attempt gets its own handler, so what still arrives for the old connection can't mix
    // with the new one. If the socket refuses the attempt, the old handler stays in place.
    auto events = builder_.events(channel_);
    socket_->SetServerName(serverInfo_->TlsName);
    if (!socket_->Connect(serverInfo_->Ip(), serverInfo_->Port(), serverInfo_->Ipv6(), events)) return;
    if (events_) {
        events_->Close();
        // Changes that the old handler still holds would be lost with it, so they are moved to
        // this remote's list first.
        for (const StatusChange& change : events_->TakeStatuses()) ReportStatus(change);
    }
    events_ = std::move(events);
    waitedSeconds_ = 0;
    if (builder_.readyAtOnce) OnEnable();
}

void Remote::Disconnect() {
    LogState("Disconnecting from");
    // Without this, an address check that ends later would make Update connect after all.
    checkingServerInfo_ = false;
    OnDisable();
}

void Remote::Dispose() {
    if (std::exchange(disposed_, true)) return;
    // OnDisable raises events, and their handlers may release the last other reference to this
    // remote.
    const Ref<Remote> alive(this);
    OnDisable();
    // OnDisable has cleared everything once, but the handlers of its events may have sent or
    // started something since.
    Clear();
    reconnect_->Dispose();
    msgHandler_->Dispose();
    if (heartBeat_) heartBeat_->Dispose();
    if (filter_) filter_->Dispose();
    checkingServerInfo_ = false;
}

void Remote::OnEnable() {
    // A disposed remote can't be enabled again, even by a late call from a connection attempt.
    if (enable_ || disposed_) return;
    enable_ = true;
}

// Also ends an attempt that has only begun, and tells those who already wait for a response.
void Remote::OnDisable() {
    // The ids are gathered before Clear resets the filter and the requests. The awaited message
    // goes first: if 7 is awaited while 8 and 9 are queued, the timeouts are raised for 7, 8, 9.
    // An id of 0 means that nothing is awaited.
    std::vector<int> unanswered = requests_ ? requests_->QueuedMessages() : std::vector<int>();
    if (const int awaitedId = filter_ ? filter_->Awaited().message : 0)
        unanswered.insert(unanswered.begin(), awaitedId);
    Clear();
    if (std::exchange(enable_, false)) Ports::UserEnterMgr::OnDisabled(Type());
    // Raised last, so that a handler that sends or reconnects starts from a cleared connection and
    // its work isn't wiped out.
    for (const int id : unanswered) Raise(LobbyEvent::LOBBY_MESSAGE_RECV_TIMEOUT, id);
}

void Remote::Clear() {
    socket_->Disconnect();
    // The member is null before Close runs, so code called from there finds no current handler.
    // The changes not yet reported are dropped below, as they concern a connection that has been
    // given up.
    if (events_) std::exchange(events_, nullptr)->Close();
    statuses_.clear();
    notifying_.clear();
    msgHandler_->Clear();
    if (heartBeat_) heartBeat_->Stop();
    if (filter_) filter_->Clear();
    if (requests_) requests_->OnConnectionLost();
    if (retry_) retry_->OnConnectionLost();
}

bool Remote::IsConnect(bool precise) const { return socket_->Isconnected(precise); }
void Remote::OnDeviceSlept() { socket_->OnDeviceSlept(); }
std::int64_t Remote::LastPackageAt() const { return events_ ? events_->LastPackageAt() : 0; }

bool Remote::IsCanSend() const {
    return (!filter_ || !filter_->Awaited().message) && (!requests_ || requests_->QueuedMessages().empty());
}

void Remote::OnHandShakeSynAckRecv(const HandShakeArgs& args) {
    // Needs a current handler, as `events_` is used without a test.
    events_->OnHandShakeSynAckRecv();
    builder_.accept(*this, args);
}

void Remote::StartHeartBeat(int rate) {
    if (heartBeat_) heartBeat_->OnHandShake(rate);
}

static void RecordLobbyMsg(RemoteType remote, int id, const std::string& json, MsgType type,
                           PackageType package = {}) {
    if (remote == RemoteType::LOBBY || remote == RemoteType::LOGIN)
        Ports::RecordHelper::RecLobbyMsg(id, json, type, remote, package);
}

void Remote::Record(const Outgoing& message, std::string_view package) const {
    // Combat messages are recorded as the packed bytes, those of the lobby and login as text that
    // has passed through BlankCredentials. Other kinds leave no record.
    if (Type() == RemoteType::COMBAT)
        Ports::RecordHelper::RecCombatMsg(message.id, package, Type());
    else
        RecordLobbyMsg(Type(), message.id, BlankCredentials(message.body), MsgType::Send, message.type);
}

// ---- Each frame

// For requests that have waited their turn: no caller learns whether they are sent.
static void SendOrMarkLost(Remote& lobby, Outgoing request) {
    // Send gets a copy, because the request is still needed for OnLost if it fails.
    if (!lobby.Send(request, true, 0)) lobby.Requests()->OnLost(std::move(request));
}

void Remote::Update(float elapse) {
    const Ref<Remote> alive(this);   // received messages may dispose of it
    if (checkingServerInfo_) CheckConnectServer();
    // A lost connection is reported only after its last messages, such as the reason: first this frame's
    // changes are collected, then everything received by then is handled, then the changes are reported.
    if (events_)
        for (StatusChange change : events_->TakeStatuses()) {
            // A login server that hangs up before its greeting is refusing: it is full, or a proxy answers in
            // its place. If the client itself has refused to log in there, the player has to know.
            const bool isUnknown =
                Type() == RemoteType::LOGIN && change.code == SocketErrorType::ConnectionRefused;
            // For example, a combat server that hangs up before the handshake becomes a
            // ConnectFail with ConnectionRefused, and its address is forgotten below. A login
            // connection that already carries ConnectionRefused stays a Disconnect, and so does
            // one of the lobby.
            if (change.status == ConnectStatus::Disconnect && !Ready() && Type() != RemoteType::LOBBY &&
                !isUnknown)
                change = {ConnectStatus::ConnectFail, SocketErrorType::ConnectionRefused};
            if (change.status == ConnectStatus::ConnectFail || change.code == SocketErrorType::ConnectTimeout)
                serverInfo_->ForgetAddress();
            ReportStatus(change);
        }
    // From here on, new changes go to the emptied `statuses_` and wait for the next frame, for
    // instance the handshake timeout below or a failed send.
    notifying_ = std::exchange(statuses_, {});
    // `enable_` is tested anew before each step, since the step before may have disabled the
    // remote.
    if (enable_) Receive();
    if (enable_) msgHandler_->OnUpdate();
    // Time is added only while the connection is enabled, open and without a handshake, because
    // the earlier conditions are tested first. At 0.5 seconds per frame, the twelfth such frame
    // reaches the limit of 6.
    if (enable_ && !Ready() && IsConnect(false) && (waitedSeconds_ += elapse) >= HandShakeTimeout) {
        GameLogging::Error("{0}: no handshake from the server; reconnecting", Name());
        socket_->Disconnect();
        ReportStatus({ConnectStatus::Timeout, SocketErrorType::ConnectTimeout});
    }
    if (enable_ && heartBeat_) heartBeat_->OnUpdate(elapse);
    if (enable_ && retry_) retry_->OnUpdate(elapse);
    // At most one queued request leaves per frame, and only when no response is awaited, which
    // keeps the requests in their order.
    if (requests_ && filter_ && !filter_->Awaited().message)
        if (auto next = requests_->TakeNext()) SendOrMarkLost(*this, std::move(*next));
    NotifyState();
}

void Remote::Receive() {
    // The copy keeps the handler alive if a call below replaces or closes it; the loop then stops.
    // The count is taken once, so messages that arrive meanwhile wait for the next frame.
    const auto events = events_;
    if (!events) return;
    ReceiverMeta meta;
    for (std::size_t left = events->Count(); left > 0 && events == events_ && events->TryDequeue(meta);
         --left) {
        if (meta.answeredRequest) {
            if (filter_) filter_->RecvMsg(meta.answeredRequest);
            if (retry_) retry_->OnRecvMsg(meta.answeredRequest);
            if (requests_) answered_ = requests_->TakeAnswered(meta.answeredRequest);
        } else if (requests_ && builder_.played && meta.receiver) {
            // Without a request number to go by, a played message is matched to its request by the
            // message id.
            answered_ = requests_->TakePlayed(meta.id, meta.receiver->dropsOutdated);
        }
        // An outdated answer has already released the filter and the retry above, so it doesn't
        // hold up later requests. It is just kept out of the record and away from the handlers.
        const bool outdated =
            answered_ && meta.receiver && meta.receiver->dropsOutdated && !requests_->TakeLatest(*answered_);
        if (!meta.record.empty() && !outdated) RecordLobbyMsg(Type(), meta.id, meta.record, MsgType::Recv);
        // Moves `meta` away, so the record has to be written before. During this call, Answered()
        // returns the request in question; it is reset right after.
        if (meta.receiver && !outdated) msgHandler_->AddMessage(std::move(meta));
        answered_.reset();
    }
}

void Remote::NotifyState() {
    // The loop runs over a list taken out of the member, so a handler may disconnect the remote,
    // which clears `notifying_`, without disturbing it.
    for (const StatusChange& change : std::exchange(notifying_, {})) {
        ReconnectRemoteArgs args{.status = make<RemoteConnectStatus>(Ref<Remote>(this), change)};
        Raise(LevelEventDefine::ELE_RECONNECT_REMOTE_EVENT, args);
    }
}

// ---- Sending

void Remote::BeginGroup() {
    if (group_) group_->GroupOpen();
}

void Remote::EndGroup(bool waitResponse) {
    // GroupClose runs before SendMessage looks at the group, so the combined message is sent and
    // not collected into the group itself.
    if (group_ && group_->IsInOpen()) SendMessage(group_->GroupClose(), PackageType::PKG_DATA, waitResponse);
}

// Serializes at once, so a message that is collected or queued keeps the content it had when it
// was passed in. The id must be listed for sending, and under the name of this very message type.
std::optional<Outgoing> Remote::Write(int id, const Message& message, PackageType type) const {
    const Channel::Row* const row = channel_->Find(id);
    if (!row || !row->sent) {
        GameLogging::Error("Can't send message {0}: it isn't in the connection's channel", id);
        return std::nullopt;
    }
    if (std::string_view(row->sent) != message.Fields().name) {
        GameLogging::Error("Can't send message {0}: it isn't a {1}", id, row->sent);
        return std::nullopt;
    }
    return Outgoing{id, type, message.SerializeToBytes()};
}

bool Remote::SendMessage(int id, const Message& message, PackageType type, bool waitResponse) {
    // Other package types go out immediately even while a group is open. For a collected message,
    // true just means that it was accepted.
    const bool isCollecting = group_ && group_->IsInOpen() && type == PackageType::PKG_DATA;
    std::optional<Outgoing> outgoing = Write(id, message, type);
    if (!outgoing) return false;
    if (isCollecting) {
        group_->CollectMsg(std::move(*outgoing));
        return true;
    }
    if (!requests_) return Send(std::move(*outgoing), waitResponse, 0);
    // Send consumes its argument, and OnAsked may count the request only once it has gone through,
    // hence the copy.
    const Outgoing request = *outgoing;
    if (!Send(std::move(*outgoing), waitResponse, 0)) return false;
    requests_->OnAsked(request);
    return true;
}

void Remote::SendInTurn(int id, const Message& message) {
    // While a group is open, the message ends up in it like any other.
    if (!group_ || group_->IsInOpen()) return void(SendMessage(id, message, PackageType::PKG_DATA, true));
    std::optional<Outgoing> outgoing = Write(id, message, PackageType::PKG_DATA);
    if (!outgoing) return;
    // Unlike in SendMessage, the request counts as asked before it is sent, since it may stay in
    // the queue for a while.
    requests_->OnAsked(*outgoing);
    if (IsCanSend())
        SendOrMarkLost(*this, std::move(*outgoing));
    else
        requests_->AddInTurn(std::move(*outgoing), filter_->Awaited().id);
}

bool Remote::Send(Outgoing message, bool useFilter, int retryNum) {
    if (filter_ && useFilter) {
        const std::uint32_t same = requests_ ? requests_->SameRequestId(message) : 0;
        // The filter returns true to refuse a message. It is told the number the request will get:
        // after request 41, that is 42. If the same request is already under way, its existing
        // number is used and nothing is sent a second time.
        if (filter_->FilterMsg(message, same ? same : LastRequestId() + 1)) return false;
        if (same) return true;
    } else if (retry_ && channel_->Find(message.id)->mark == MessageRow::Repeats) {
        // Noted before the attempt, so a message that can't be sent now is known to the retry as
        // well. The lookup expects an id that the channel lists, which Write has checked.
        retry_->OnSendMsg(message, retryNum);
    }
    const bool sent = SendMsg(message);
    if (sent && requests_ && message.type == PackageType::PKG_DATA)
        requests_->OnSent(std::move(message), LastRequestId());
    return sent;
}

bool Remote::SendMsg(const Outgoing& message) try {
    const bool connected = socket_->Isconnected(false);
    // The failure also goes to the ReconnectManager with the next changes, so a send on a dead
    // connection makes the loss known.
    if (!connected) ReportStatus({ConnectStatus::ConnectFail, SocketErrorType::ConnectionNotConnected});
    auto bytes = connected && events_ ? events_->Pack(message) : std::nullopt;
    if (!bytes) {
        GameLogging::Warn("Can't send message {0}: {1} isn't connected", message.id, Name());
        return false;
    }
    if (SocketEventHandler::withTexts && builder_.debug && message.type != PackageType())
        GameLogging::Info("Sent {1} to {0}: {2}", Name(), ELobbyMsgProto::GetIdString(message.id),
                          WithoutCredentials(message.body));
    // Must come before the bytes are moved into the socket. The message is recorded even if the
    // socket then fails to send it.
    if (SocketEventHandler::withRecord) Record(message, *bytes);
    return socket_->Send(std::move(*bytes));
} catch (const MalformedMessage& error) {
    GameLogging::Error("Can't write message {0}: {1}", message.id, error.what());
    return false;
}
