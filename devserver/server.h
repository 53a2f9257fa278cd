#pragma once
#include "devserver/world.h"
#include <atomic>
#include <thread>

namespace DevServer {

// What goes wrong on the way from the server to its clients, to see what becomes of them.
struct Trouble {
    int lose = 0;      // each package of this number is lost: 3 is every third
    int repeat = 0;    // comes twice
    int rubbish = 0;   // comes with other bytes in its body
    int split = 0;     // the most bytes that come at once
    int delay = 0;     // milliseconds
};

// The login server and the lobby of one small game server, on a thread of its own.
class Server {
public:
    explicit Server(const Options& options = {});   // throws std::system_error when a port is taken
    ~Server();                                      // all connections break
    Server(const Server&) = delete;
    Server& operator=(const Server&) = delete;

    int LoginPort() const { return ports_[0]; }
    int LobbyPort() const { return ports_[1]; }

    // On the server's thread; returns when it is done.
    void Do(const std::function<void(World&)>& task);
    void Set(const Trouble& trouble);

private:
    class Socket;
    struct Client;
    void Run();
    void Listen(int port);
    void Accept(const Socket& listener, int port);

    World world_;
    std::vector<Socket> listeners_;
    int ports_[2] = {};
    std::vector<std::unique_ptr<Client>> clients_;
    Trouble trouble_;
    std::function<void()> task_;   // while somebody waits for it
    std::atomic<int> tasks_ = 0, done_ = 0;
    std::atomic<bool> ending_ = false;
    std::thread thread_;
};
}   // namespace DevServer
