#pragma once
#include "devserver/client_socket.h"
#include "devserver/connection.h"
#include "devserver/watching.h"
#include "devserver/world.h"
#include "native/udp_relay.h"
#include <atomic>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <random>
#include <sys/socket.h>
#include <thread>

namespace DevServer {

// Simulates network problems between the server and its clients, for tests. Packages are affected at random:
// 3 means about every third.
struct NetworkTrouble {
    int lose = 0;
    int repeat = 0;
    int garble = 0;
    int split = 0;   // maximum number of bytes that arrive at once
    int delayMs = 0;
};

// The login server and the lobby of a small game server, on their own thread. In some tests they have none,
// and share the time that the test has made up.
class Server {
public:
    // With a certificate, the login and the lobby use TLS. Throws std::runtime_error if a port is taken.
    explicit Server(const Options& options = {}, Certificate certificate = nullptr);
    ~Server();   // closes all connections
    Server(const Server&) = delete;
    Server& operator=(const Server&) = delete;

    int LoginPort() const { return login_.first.Port(); }
    int LobbyPort() const { return world_.lobbyPort; }

    // Runs a task on the server's thread, and returns when it is done.
    void Do(const std::function<void(World&)>& task);
    void Set(const NetworkTrouble& trouble);
    void Update();   // for tests with Options::isUpdatedByTest: does everything that is due

private:
    struct Client;

    struct Listener {
        Listener(const SocketAddress& address, int kind = SOCK_STREAM);
        int Port() const;
        Descriptor socket;
    };

    void Run();
    void TakeTurn(int pauseMs);   // waits so long for clients to send something
    static std::pair<Listener, Listener> ListenTcpAndUdp(const std::string& address, int port);
    bool Accept(int listener, Connection::Port port);   // false: no client is waiting
    void AnswerPings() const;
    void RunTask();   // the one passed to Do, if any

    const Certificate certificate_;
    // The listeners come before the world: if another server is already running, this one fails before it
    // changes the other's file. The login port also answers pings, for network tests.
    const std::pair<Listener, Listener> login_;   // for TCP and UDP
    const Listener lobby_, watchers_;
    World world_;
    NetworkTrouble trouble_;
    std::minstd_rand dice_;
    std::vector<std::unique_ptr<Client>> clients_;
    WatchPort watching_;

    std::mutex mutex_;
    std::condition_variable done_;
    const std::function<void(World&)>* task_ = nullptr;   // guarded by the mutex
    std::atomic<bool> ending_ = false;
    std::thread thread_;
};
}   // namespace DevServer
