#pragma once
#include "devserver/wire.h"
#include "devserver/world.h"

namespace DevServer {

// One client on the login server's port or on the lobby's. It knows no sockets: bytes come in by Receive(),
// and what is to be sent gathers in `out`.
class Connection {
public:
    enum class Port { Login, Lobby };
    Connection(World& world, Port port, std::string network = "");
    ~Connection();
    Connection(const Connection&) = delete;
    Connection& operator=(const Connection&) = delete;

    void Receive(std::string_view bytes) { in_.append(bytes); }
    bool Next();   // does what the next package asks for; false: none has come, or it has to wait
    bool IsFull() const { return in_.size() > packageHeader + longestRequest; }
    // Several times a second. A client that says nothing for too long is let go.
    void Update();

    void Push(int id, const GameMsg::JsonMessage& message);
    // Tells the client, unless it was told just that last. `which`: of several that go by one id.
    void PushNews(int id, const GameMsg::JsonMessage& message, int which = 0);
    void TellAnswer(int id);                             // unasked, what it would hear if it asked
    void TellNewsAgain();                                // that the player may have missed
    void Kick(std::string_view reason);                  // it is told why
    std::string Answer(int id, std::string_view body);   // empty: it has to be asked again
    std::int64_t Heard() const { return heard_; }   // when its last package came, by SystemTime::Steady()
    // Until when the server is busy with what it has asked for. Strangers from one network share that.
    // Whoever has taken little comes before others, and of those who have taken the same, who was answered
    // first.
    std::int64_t Busy() const;
    std::int64_t Answered() const { return answered_; }
    bool HasAsked() const { return asked_ > begin_; }
    bool Waits() const { return !closed && !in_.empty(); }   // what it has asked for isn't answered yet
    bool IsAhead() const;                                    // so far that it has to wait
    void Replace(Connection& older);                         // of the same player, who goes on here
    void Took(std::int64_t milliseconds);                    // of the server's time

    const std::string network;   // of a household or a company, from which the client comes
    std::string out;
    bool closed = false;                    // once `out` is sent
    std::optional<Role> role;               // whose token it has shown
    bool moved = true;                      // something has happened to the player; see progress.h
    bool follows = false, learns = false;   // he knows how far he is; he asks for it now, and isn't told
    bool returns = false;                   // he has lost his connection, and doesn't ask for all anew
    std::int64_t knows = 0;                 // what he was told after that, he may not have heard
    bool knowsMedals = false;               // he has asked for those that he had: what comes then is new
    std::string reached;                    // the address at which it found us: we may listen at several

private:
    void Hear();
    bool Handle(const Package& package);   // false: it has to wait
    void Push(int id, std::string_view text);

    World& world_;
    const Port port_;
    bool greeted_ = false;
    std::string in_;   // the beginning of a package
    const std::int64_t begin_;
    // By SystemTime::Steady(): its last package and request, our last heartbeat, and when its token was kept.
    std::int64_t heard_, asked_, spoke_, kept_ = 0;
    std::int64_t talks_;   // since when it has spoken without a long pause
    std::int64_t busy_ = begin_, answered_ = begin_;
    int costs_ = 0;   // of an answer, besides its time
    int told_ = 0;    // of World::told, those to him
    std::map<std::pair<int, int>, std::string> news_;
    std::string late_;   // what is only told a moment later, in some manners
    std::int64_t lateSince_ = 0;
};

void Push(World& world, Role to, int id, const GameMsg::JsonMessage& message);   // if he is in the lobby
void PushNews(World& world, Role to, int id, const GameMsg::JsonMessage& message, int which = 0);
}   // namespace DevServer
