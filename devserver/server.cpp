#include "devserver/server.h"
#include "base/format.h"
#include "base/system_time.h"
#include "devserver/connection.h"
#include "native/udp_relay.h"
#include "protocol/messages/battle_msg_proto.h"
#include "protocol/package.h"
#include <csignal>
#include <deque>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <system_error>

namespace DevServer {
namespace {
constexpr std::size_t maxUnsentBytes = 8 << 20, maxUnsentToContinue = 1 << 18;
// The limits per network for clients that haven't logged in or are being disconnected; those of them that
// await a response are counted separately.
constexpr std::size_t maxStrangers = 200, maxWaiting = 64;
constexpr std::size_t reservedFiles = 200;   // files other than client connections

// Each connection needs a file. Returns how many clients are possible.
std::size_t MaxClients() {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    constexpr rlim_t enough = 16384;
    files.rlim_cur = std::max(files.rlim_cur, std::min(files.rlim_max, enough));
    setrlimit(RLIMIT_NOFILE, &files);
    return std::max(std::size_t(files.rlim_cur), 2 * reservedFiles) - reservedFiles;
}
}   // namespace

Server::Listener::Listener(const SocketAddress& address, int kind)
    : socket(::socket(address.Family(), kind | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
    const int yes = 1;
    setsockopt(socket.Get(), SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    // How many bytes a packet has at most, in both directions. Larger ones never arrive through some VPNs and
    // routers, which carry little at once and drop the notices that say so.
    constexpr int maxSegment = 1200;
    if (kind == SOCK_STREAM)
        setsockopt(socket.Get(), IPPROTO_TCP, TCP_MAXSEG, &maxSegment, sizeof maxSegment);
    if (bind(socket.Get(), address.Get(), address.size) == 0 &&
        (kind == SOCK_DGRAM || listen(socket.Get(), SOMAXCONN) == 0))
        return;
    throw std::system_error(errno, std::generic_category(),
                            Format("Can't listen on port {0} of {1}", address.Port(), address.Text()));
}

int Server::Listener::Port() const { return SocketAddress::Of(socket.Get()).Port(); }

// A port that is free for TCP may be taken for UDP: if any port will do, tries the next.
std::pair<Server::Listener, Server::Listener> Server::ListenTcpAndUdp(const std::string& address, int port) {
    for (int tries = port ? 1 : 100;; --tries) {
        Listener listener({address, port});
        try {
            Listener pings({address, listener.Port()}, SOCK_DGRAM);
            return {std::move(listener), std::move(pings)};
        } catch (const std::system_error&) {
            if (tries == 1) throw;
        }
    }
}

// A socket connected to a client.
struct Server::Client {
    struct Waiting {
        std::int64_t due;   // by SystemTime::Steady()
        std::string bytes;
    };

    Client(World& world, Connection::Port port, Descriptor handle, const Certificate& certificate,
           std::string network)
        : socket(std::move(handle), certificate), connection(world, port, std::move(network)) {}

    // Sends the packages on their way, with the simulated network problems.
    void Pack(const NetworkTrouble& trouble, std::minstd_rand& dice) {
        const auto meets = [&](int each) { return each > 0 && dice() % unsigned(each) == 0; };
        std::string_view rest = connection.out.ready;
        while (!rest.empty()) {
            const std::string_view before = rest;
            if (!PackageProtocol::Take(rest)) break;
            std::string package(before.substr(0, before.size() - rest.size()));
            if (meets(trouble.lose)) continue;
            if (meets(trouble.garble))
                for (std::size_t i = 4; i < package.size(); ++i) package[i] = char(package[i] * 7 + int(i));
            if (meets(trouble.repeat)) package += package;
            unsent += package.size();
            waiting.push_back({SystemTime::Steady() + trouble.delayMs, std::move(package)});
        }
        connection.out.ready.clear();
        if (unsent > maxUnsentBytes)
            broken = true;                    // the client sends requests but doesn't read the responses
        constexpr int readTimeoutMs = 5000;   // for the client to read the rest
        if (connection.closed && !disconnectAt) disconnectAt = SystemTime::Steady() + readTimeoutMs;
    }

    void Send(const NetworkTrouble& trouble) {
        while (!waiting.empty() && waiting.front().due <= SystemTime::Steady()) {
            std::string& bytes = waiting.front().bytes;
            const std::size_t size =
                trouble.split > 0 ? std::min(bytes.size(), std::size_t(trouble.split)) : bytes.size();
            const ssize_t sent = socket.Send(std::string_view(bytes).substr(0, size));
            if (sent < 0 && errno != EAGAIN) broken = true;
            if (sent <= 0) return;
            bytes.erase(0, sent);
            unsent -= sent;
            if (bytes.empty()) waiting.pop_front();
            if (trouble.split > 0) return;
        }
    }

    void Receive() {
        char bytes[16384];
        const ssize_t size = socket.Receive(bytes, sizeof bytes);
        if (size > 0)
            connection.Receive({bytes, std::size_t(size)});
        else if (size == 0 || errno != EAGAIN)
            ended = true;
    }

    bool Gone() const {
        return broken || (ended && !hasMoreRequests) ||
               (connection.closed && (waiting.empty() || SystemTime::Steady() > disconnectAt));
    }

    ClientSocket socket;
    Connection connection;
    std::deque<Waiting> waiting;
    std::size_t unsent = 0;          // bytes in `waiting`
    std::int64_t disconnectAt = 0;   // at the latest; 0: not leaving
    bool hasMoreRequests = false;    // there may be more requests
    bool ended = false;              // nothing more will arrive
    bool broken = false;
};

Server::Server(const Options& options, Certificate certificate)
    : certificate_(std::move(certificate)),
      login_(ListenTcpAndUdp(options.address, options.loginPort)),
      lobby_({options.address, options.lobbyPort}),
      watchers_({options.address, options.watchPort}),
      world_(options),
      watching_(watchers_.socket.Get(), world_.battles) {
    world_.lobbyPort = lobby_.Port();
    const bool isIpv6 = options.address.find(':') != std::string::npos;
    world_.watchUrl =
        Format(isIpv6 ? "http://[{0}]:{1}" : "http://{0}:{1}", options.address, watchers_.Port());
    world_.battles.Listen();
    if (!options.isUpdatedByTest) thread_ = std::thread(&Server::Run, this);
}

Server::~Server() {
    ending_ = true;
    if (thread_.joinable()) thread_.join();
}

void Server::Run() {
    sigset_t hangUp;   // raised by OpenSSL's writing to a client that has gone
    sigemptyset(&hangUp);
    sigaddset(&hangUp, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &hangUp, nullptr);
    while (!ending_) {
        // Events that no client has caused wait no longer than this. A simulated network that splits packages
        // delivers a few bytes per pause.
        TakeTurn(trouble_.split > 0 ? 2 : 8);
    }
    clients_.clear();
}

void Server::Update() {
    TakeTurn(0);
    world_.battles.Update();
}

void Server::TakeTurn(int pauseMs) {
    // Each client has one request per turn. Nothing more is read from clients that have many waiting, or
    // that haven't read their responses. Clients that have used the least time come first; if the turn
    // takes too long, the others wait for the next one.
    std::ranges::stable_sort(clients_, {}, [](const auto& client) {
        return std::pair(client->connection.BusyUntil(), client->connection.LastAnswerAt());
    });
    std::vector<pollfd> sockets{{login_.first.socket.Get(), POLLIN, 0},
                                {lobby_.socket.Get(), POLLIN, 0},
                                {login_.second.socket.Get(), POLLIN, 0}};
    const std::size_t listenerCount = sockets.size();
    for (const auto& client : clients_)
        sockets.push_back(
            {client->ended || client->connection.IsFull() ? -1 : client->socket.Handle(), POLLIN, 0});
    const bool isBusy =
        std::ranges::any_of(clients_, [](const auto& client) { return client->hasMoreRequests; });
    poll(sockets.data(), sockets.size(), isBusy ? 0 : pauseMs);

    constexpr int maxTurnMs = 20;
    const std::int64_t begin = SystemTime::Steady();
    for (std::size_t i = 0; i < clients_.size(); ++i) {
        Client& client = *clients_[i];
        const bool isLate = SystemTime::Steady() - begin > maxTurnMs;
        if (sockets[i + listenerCount].revents && !(isLate && client.socket.IsHandshaking()))
            client.Receive();
        client.hasMoreRequests = isLate || (client.unsent < maxUnsentToContinue && client.connection.Next());
        client.Pack(trouble_, dice_);   // sends it without waiting for the others' requests
        client.Send(trouble_);
    }
    for (const auto& [listener, port] :
         {std::pair(sockets[0], Connection::Port::Login), {sockets[1], Connection::Port::Lobby}})
        for (int waiting = listener.revents ? 100 : 0; waiting > 0 && Accept(listener.fd, port);) --waiting;
    AnswerPings();
    watching_.Update();
    RunTask();
    world_.Update();
    for (const auto& client : clients_) {
        client->Pack(trouble_, dice_);
        client->Send(trouble_);
    }
    std::erase_if(clients_, [](const auto& client) { return client->Gone(); });
}

void Server::AnswerPings() const {
    constexpr int id = GameMsg::EGameMsgProto::_MSG_AUX_PING;
    constexpr std::size_t headerLength = CombatPackage::HeaderLength;
    constexpr std::string_view answerMark = "\x18\1";   // an extra field: so servers don't answer each other
    static const std::string question = CombatPackage::encode(id, "").substr(2);
    char bytes[64];
    SocketAddress from;
    for (ssize_t count; from.size = sizeof from.storage,
                        (count = recvfrom(login_.second.socket.Get(), bytes, sizeof bytes, 0,
                                          reinterpret_cast<sockaddr*>(&from.storage), &from.size)) >= 0;) {
        const std::string_view ping(bytes, count);
        if (ping.size() < headerLength || ping.substr(2, 2) != question || ping.ends_with(answerMark))
            continue;
        const std::string answer =
            CombatPackage::encode(id, std::string(ping.substr(headerLength)).append(answerMark));
        sendto(login_.second.socket.Get(), answer.data(), answer.size(), 0, from.Get(), from.size);
    }
}

bool Server::Accept(int listener, Connection::Port port) {
    SocketAddress from;
    Descriptor socket(accept4(listener, reinterpret_cast<sockaddr*>(&from.storage), &from.size,
                              SOCK_NONBLOCK | SOCK_CLOEXEC));
    if (!socket) return false;
    static const std::size_t maxClients = MaxClients();
    if (clients_.size() >= maxClients) return true;
    const std::string network = from.Network();
    std::vector<Client*> strangers, waiting;
    for (const auto& client : clients_) {
        const Connection& connection = client->connection;
        if ((connection.role && !connection.closed) || client->broken || connection.network != network)
            continue;
        if (connection.HasOpenRequests())
            waiting.push_back(client.get());
        else if (!client->ended)
            strangers.push_back(client.get());
    }
    if (strangers.size() >= maxStrangers) {   // removes one without requests, else the longest silent one
        const auto worth = [](const Client* client) {
            return std::pair(client->connection.HasSentRequest(), client->connection.LastPackageAt());
        };
        (*std::ranges::min_element(strangers, {}, worth))->broken = true;
    }
    if (waiting.size() > maxWaiting)   // removes the latest one
        (*std::ranges::max_element(waiting, {}, [](const Client* client) {
            return client->connection.LastAnswerAt();
        }))->broken = true;
    const int yes = 1;
    setsockopt(socket.Get(), IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    clients_.push_back(std::make_unique<Client>(world_, port, std::move(socket), certificate_, network));
    clients_.back()->connection.address = from.Text();
    clients_.back()->connection.reachedAddress = SocketAddress::Of(clients_.back()->socket.Handle()).Text();
    return true;
}

void Server::RunTask() {
    const std::lock_guard lock(mutex_);
    if (!task_) return;
    world_.Do("Task", [this] {
        (*task_)(world_);
        return true;
    });
    task_ = nullptr;
    done_.notify_all();
}

void Server::Do(const std::function<void(World&)>& task) {
    std::unique_lock lock(mutex_);
    done_.wait(lock, [this] { return !task_; });
    task_ = &task;
    if (world_.options.isUpdatedByTest) {
        lock.unlock();
        return Update();
    }
    done_.wait(lock, [&] { return task_ != &task; });
}

void Server::Set(const NetworkTrouble& trouble) {
    Do([&](World&) { trouble_ = trouble; });
}
}   // namespace DevServer
