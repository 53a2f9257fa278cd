#pragma once
#include "battleserver/session.h"
#include <functional>

namespace Combat {

// Battles behind a port, over reliable UDP. By hand in tests, on a thread of its own else.
class BattleServer {
public:
    // Port 0: any free one. Throws std::runtime_error when it is taken.
    explicit BattleServer(const std::string& address = "127.0.0.1", int port = 0);
    ~BattleServer();
    BattleServer(const BattleServer&) = delete;

    int Port() const { return port_; }
    // The tables and the map, as the files are; throws what reading them throws. When everybody has been told
    // who has won, or nobody comes, it is over: `ended` is called, on the server's thread, and the battle
    // goes.
    using Ended = std::function<void(Session& session)>;
    void Open(std::string_view world, std::string_view map, const Session::Setup& setup, Ended ended = {});

    // What has come, and as many frames as the time since the last call holds.
    void Update();
    void Run();                                           // Update on a thread of its own, until the end
    void Do(const std::function<void(Session&)>& task);   // with each battle, between two frames
    // What follows is for tests.
    const Session* Find(std::uint64_t id) const;
    void Hurry(int frames);    // without waiting for them
    void Lead(int frames);     // at once, and from then on none comes by itself
    void EndAll();             // the second side gives up, camp 0
    void BreakConnections();   // of all players, as a bad network does

private:
    struct Work;
    std::unique_ptr<Work> work_;
    int port_ = 0;
};
}   // namespace Combat
