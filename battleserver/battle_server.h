#pragma once
#include "battleserver/session.h"
#include <functional>

namespace Combat {

// Runs battles on a port, over reliable UDP. Some tests update it by hand; otherwise it has its own thread.
class BattleServer {
public:
    // Port 0: any free one. Throws std::runtime_error if the port is taken.
    explicit BattleServer(const std::string& address = "127.0.0.1", int port = 0);
    ~BattleServer();
    BattleServer(const BattleServer&) = delete;

    int Port() const { return port_; }
    // `content` and `map` are the texts of the table and map files; throws whatever reading them throws. The
    // battle is over once everybody has been told who won, or no player has been there for two minutes: then
    // `ended` is called on the server's thread, and the battle is removed.
    using Ended = std::function<void(Session& session)>;
    void Open(std::string_view content, std::string_view map, const Session::Setup& setup, Ended ended = {});

    // Handles received data, and runs the frames that are due since the last call.
    void Update();
    void Run();                                           // calls Update on its own thread until the end
    void Do(const std::function<void(Session&)>& task);   // runs it with each battle, between two frames
    // The following is for tests.
    const Session* Find(std::uint64_t id) const;
    void RunFrames(int frames);          // without waiting
    void RunFramesAndStop(int frames);   // the same; from then on, no frames run on their own
    void EndAll();                       // the second side, camp 0, gives up
    void BreakConnections();             // disconnects all players, like a bad network

private:
    struct Work;
    std::unique_ptr<Work> work_;
    int port_ = 0;
};
}   // namespace Combat
