#pragma once
#include "base/subscriptions.h"
#include "net/battle/framed_socket_event_handler.h"
#include "net/messages/battle_login.h"
#include "net/ping/ping_service.h"
#include "net/recorded.h"
#include "net/remote_parts.h"
#include "net/transport/public_socket_event_handler.h"
#include "net/transport/socket.h"
#include <set>

// The connections while a record is played: what is sent goes nowhere, and what comes is what the record has.
// All of it is for the main thread.

// Stands for the connections to login and lobby: always connected.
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
    bool Ready() const override { return true; }

private:
    bool CanWait() const override { return false; }
};

// Stands for the connection to the battle: connected when the record says so.
class PlayCombatSocketEventHandler final : public CombatSocketEventHandler {
public:
    using CombatSocketEventHandler::CombatSocketEventHandler;
    void Play(SocketEventType event, int error, std::string_view package);
    bool Connected() const { return connected_; }
    std::optional<std::string> Pack(const Outgoing& message) override;
    // Whether the client, as it is now, has told the server that it has come so far with its loading.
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

// The signal that the player saw, by the pings of the record.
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
    void OnInsStart(const EventArg&) { Start(); }
    void OnInsEnd(const EventArg&, const EventArg&) { Stop(); }
    void Show();

    Remote& remote_;
    Subscriptions listening_;
    bool run_ = false;
    float showInterval_ = 0;                    // seconds until it is shown again
    int shown_ = 0;                             // milliseconds
    std::int64_t millionSecond_ = 0;            // from this device's clock to that of the record
    std::map<int, std::int64_t> dicSendPing_;   // those without an answer, and when they were sent
};
