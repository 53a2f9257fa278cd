#pragma once
#include "devserver/watching.h"
#include "devserver/world.h"
#include <atomic>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <random>
#include <thread>

namespace DevServer {

// What goes wrong on the way from the server to its clients, to see what becomes of them. Packages are
// concerned at random: 3 is about every third.
struct Trouble {
    int lose = 0;
    int repeat = 0;
    int rubbish = 0;   // comes with other bytes
    int split = 0;     // the most bytes that come at once
    int delay = 0;     // milliseconds
};

// The login server and the lobby of a small game server, on a thread of its own.
class Server {
public:
    explicit Server(const Options& options = {});   // throws std::system_error when a port is taken
    ~Server();                                      // all connections break
    Server(const Server&) = delete;
    Server& operator=(const Server&) = delete;

    int LoginPort() const { return loginPort_; }
    int LobbyPort() const { return world_.lobbyPort; }

    // On the server's thread; returns when it is done.
    void Do(const std::function<void(World&)>& task);
    void Set(const Trouble& trouble);

private:
    struct Client;
    void Run();
    bool Accept(int listener);   // false: nobody waits there
    void Echo() const;
    void Work();   // the task that somebody waits for

    World world_;
    Trouble trouble_;
    std::minstd_rand dice_;
    int listeners_[2] = {-1, -1};   // of login and lobby
    int echo_ = -1;                 // pings to the login's port are answered: for tests of the network
    int loginPort_ = 0;
    std::vector<std::unique_ptr<Client>> clients_;
    std::unique_ptr<WatchPort> watching_;

    std::mutex mutex_;
    std::condition_variable done_;
    const std::function<void(World&)>* task_ = nullptr;   // under the mutex
    std::atomic<bool> ending_ = false;
    std::thread thread_;
};
}   // namespace DevServer
