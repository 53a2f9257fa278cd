#pragma once
#include "base/subscriptions.h"
#include "net/battle/framed_socket_event_handler.h"
#include "net/ping/ping_service.h"
#include "net/recorded.h"
#include "net/remote_parts.h"
#include "net/transport/public_socket_event_handler.h"
#include "net/transport/socket.h"
#include "protocol/messages/battle_login.h"
#include <map>
#include <set>

// Connections for playing back a record: whatever is sent is dropped, and whatever arrives comes from the
// record. Everything here runs on the main thread.

// Replaces the connections to the login server and the lobby: always connected.
class PlaySystemTCPB final : public ISocket {
public:
    bool Connect(const std::string&, int, bool, std::shared_ptr<SocketEventHandler> events) override;
    void Disconnect() override { connected_ = false; }
    bool Send(std::string) override { return true; }
    bool Isconnected(bool) const override { return connected_; }

private:
    bool connected_ = false;
};

class PlayLobbySocketEventHandler final : public PublicSocketEventHandler {
public:
    using PublicSocketEventHandler::PublicSocketEventHandler;
    std::optional<std::string> Pack(const Outgoing&) override { return ""; }
    // The same for all requests. 0 would mean that they still wait their turn.
    std::uint32_t LastRequestId() const override { return 1; }
    bool Ready() const override { return true; }

private:
    bool CanWait() const override { return false; }
};

// Replaces the connection to the battle: connected when the record says so.
class PlayCombatSocketEventHandler final : public CombatSocketEventHandler {
public:
    using CombatSocketEventHandler::CombatSocketEventHandler;
    void Play(SocketEventType event, int error, std::string_view package);
    bool Connected() const { return connected_; }
    std::optional<std::string> Pack(const Outgoing& message) override;
    // Whether this client, during playback, has reported this loading step to the server.
    bool HasLoaded(GameMsg::MsgLoginBSRate::ACTIONTYPE step) const { return loaded_.contains(step); }

private:
    bool CanWait() const override { return false; }
    bool connected_ = false;
    std::set<GameMsg::MsgLoginBSRate::ACTIONTYPE> loaded_;
};

class PlayRakNetUDP final : public ISocket {
public:
    bool Connect(const std::string&, int, bool, std::shared_ptr<SocketEventHandler> events) override;
    void Disconnect() override { events_ = nullptr; }
    bool Send(std::string) override { return true; }
    bool Isconnected(bool) const override { return events_ && events_->Connected(); }

private:
    std::shared_ptr<PlayCombatSocketEventHandler> events_;
};

// Shows the signal strength that the player saw, from the pings of the record.
class PlayCombatHeartBeat final : public IHeartBeat {
public:
    explicit PlayCombatHeartBeat(Remote& remote);
    void OnUpdate(float elapse) override;
    void Stop() override { run_ = false; }
    void Dispose() override;

    void PlayOnSend(int index, std::int64_t sendTime);
    void PlayOnHeart(const PingArgs& answer);
    void PlayTimeOut();

private:
    void Start();
    void OnInsStart() { Start(); }
    void OnInsEnd() { Stop(); }
    void Show();

    Remote& remote_;
    Subscriptions listening_;
    bool run_ = false;
    float showInterval_ = 0;               // seconds until the ping is shown again
    int shown_ = 0;                        // the ping shown, in milliseconds
    std::int64_t clockOffsetMs_ = 0;       // from this device's clock to that of the record
    std::map<int, std::int64_t> sentAt_;   // of unanswered pings
};
