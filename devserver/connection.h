#pragma once
#include "devserver/limits.h"
#include "devserver/outbox.h"
#include "devserver/world.h"
#include "protocol/message_id.h"
#include "protocol/package.h"

namespace DevServer {

// How long this thread has used the processor. Clients pay for that, not for a slow disk or a busy machine.
std::int64_t ProcessorTimeMs();

// One client, connected to the port of the login server or of the lobby. It knows nothing about sockets:
// received bytes are passed to Receive(), and outgoing ones collect in `out`.
class Connection {
public:
    enum class Port { Login, Lobby };
    Connection(World& world, Port port, std::string network = "");
    ~Connection();
    Connection(const Connection&) = delete;
    Connection& operator=(const Connection&) = delete;

    void Receive(std::string_view bytes) { in_.append(bytes); }
    bool Next();   // handles the next package; false: there is none, or it has to wait
    bool IsFull() const { return in_.size() > PackageProtocol::HEADER_LENGTH + maxRequestBytes; }
    // Called several times a second. Disconnects the client if it has been silent for too long.
    void Update();

    void Push(const GameMsg::LobbyPush& push);
    // Sends a message unless the client was sent the same one last. `which` distinguishes several with the
    // same id.
    void PushNews(const GameMsg::LobbyPush& push, int which = 0);
    void PushAnswer(int id);              // pushes the response that the client would get to this request
    void Resend();                        // what the player may have missed
    void Kick(std::string_view reason);   // disconnects the client and tells it why
    std::string Answer(int id, std::string_view body);   // the response to a request; empty: try again later

    std::int64_t LastPackageAt() const { return lastPackageAt_; }   // by SystemTime::Steady()

    // Until when the client's requests keep the server busy. All clients of a network that haven't logged in
    // share this time. Clients that have taken less time are served first; among equals, the one whose last
    // response is oldest.
    std::int64_t BusyUntil() const;
    std::int64_t LastAnswerAt() const { return lastAnswerAt_; }
    bool HasSentRequest() const { return lastRequestAt_ > begin_; }
    bool HasOpenRequests() const { return !closed && !in_.empty(); }
    bool IsOverBudget() const;                   // it has used so much time that it has to wait
    void Replace(Connection& older);             // takes over from an older connection of the same player
    void CountTime(std::int64_t milliseconds);   // counts the server's time that the client has used
    std::string Name() const;   // names the client in the log: its player, if known, and address

    const std::string network;   // the household or company from which the client connects
    std::string address;         // the client's own
    Outbox out;
    bool closed = false;        // disconnected once `out` is sent
    std::optional<Role> role;   // the role whose token the client has shown
    bool hasChanges = true;     // something has changed for the player; see progress.h
    bool hasProgress = false, isRequestingProgress = false;
    bool isReturning = false;            // after a lost connection: the player won't request everything again
    std::int64_t newsMissingSince = 0;   // messages sent after this time may not have reached the player
    bool hasRequestedMedals = false;     // medals that come later are new
    std::string reachedAddress;   // the server's address as the client reached it; there may be several

private:
    bool HasPlayer() const;   // false until the player has chosen a name
    void RecordPackageArrival();
    bool Handle(const PackageProtocol::Package& package);   // false: it has to wait
    void Push(int id, std::string_view text);

    World& world_;
    const Port port_;
    const int heartbeatMs_;   // from one to the next; 0: there are none
    bool isHandshakeDone_ = false;
    std::string in_;   // received bytes that haven't been handled yet
    const std::int64_t begin_;
    std::int64_t lastPackageAt_, lastRequestAt_, lastHeartbeatAt_, tokenExtendedAt_ = 0;
    std::int64_t steadySince_;   // since when it has been sending without a long pause
    std::int64_t busyUntil_ = begin_, lastAnswerAt_ = begin_;
    int extraCostMs_ = 0;   // what a response costs besides its time
    int pushCount_ = 0;     // the part of World::pushCount that went to this client
    std::map<std::pair<int, int>, std::string> lastNews_;
};

void Push(World& world, Role to, const GameMsg::LobbyPush& push);   // if `to` is in the lobby
void PushNews(World& world, Role to, const GameMsg::LobbyPush& push, int which = 0);
}   // namespace DevServer
