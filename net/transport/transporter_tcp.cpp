/*
 * Runs each connection as a Line on the shared socket thread, while the transporter starts it,
 * feeds it and ends it by posting work there. A Line connects, does the TLS handshake if it is
 * secure, and then keeps a read loop, a queue of writes and a timer that watches the network. Both
 * threads meet in its atomic status: whoever moves it out of Connecting or Connected first reports
 * the outcome, and the others stay silent. Pending operations share ownership of the Line, so it
 * can outlive the transporter's pointer.
 */
#include "net/transport/transporter_tcp.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "net/transport/socket_thread.h"
#include "protocol/tls.h"
#include <asio/connect.hpp>
#include <asio/ip/network_v6.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/ip/udp.hpp>
#include <asio/post.hpp>
#include <asio/ssl.hpp>
#include <asio/steady_timer.hpp>
#include <asio/write.hpp>
#include <deque>
#include <future>

using asio::ip::tcp;

namespace {
SocketErrorType GetErrorType(const asio::error_code& error) {
    if (error == asio::error::bad_descriptor || error == asio::error::not_socket)
        return SocketErrorType::SocketException;
    if (error == asio::error::network_unreachable || error == asio::error::host_unreachable)
        return SocketErrorType::ConnectionNetworkUnreachable;
    if (error == asio::error::connection_aborted) return SocketErrorType::ConnectionAborted;
    if (error == asio::error::connection_reset || error == asio::error::broken_pipe)
        return SocketErrorType::ConnectionReset;
    if (error == asio::error::timed_out) return SocketErrorType::ConnectTimeout;
    if (error == asio::error::connection_refused) return SocketErrorType::ConnectionRefused;
    return SocketErrorType::ConnectionUnknown;
}

// The address with which this machine would connect to a server now; none without a network on the way
// there. Sends nothing.
std::optional<asio::ip::address> OwnAddressFor(const asio::ip::address& server,
                                               const asio::any_io_executor& executor) {
    // Connecting a UDP socket only chooses the route and the local address, so the port doesn't
    // matter.
    constexpr int anyPort = 1;
    asio::error_code failed;
    asio::ip::udp::socket socket(executor);
    socket.connect({server, anyPort}, failed);
    if (failed) return std::nullopt;
    const asio::ip::address own = socket.local_endpoint(failed).address();
    return failed ? std::nullopt : std::optional(own);
}
}   // namespace

void StartSocketThread() { SocketThread::Instance(); }

void AwaitSocketThread() {
    asio::io_context& io = SocketThread::Instance().io;
    std::promise<void> idle;
    // Runs after everything that was posted earlier; the nested poll then also runs what is ready
    // by now, without waiting for more. The references stay valid because the caller blocks until
    // the promise is set. On the socket thread itself the wait would never end.
    asio::post(io, [&] {
        io.poll();
        idle.set_value();
    });
    idle.get_future().wait();
}

// Serves one connect and is never reused. Its queue and buffer need no lock, as only the socket
// thread touches them; once work is posted, the main thread keeps to the status, hasSlept, the
// events and a peek at the socket.
struct TransporterTCP::Line : std::enable_shared_from_this<Line> {
    enum class Status { Connecting, Connected, Dead, Closed };   // Dead: it failed or the peer closed it

    Line(asio::io_context& io, std::shared_ptr<SocketEventHandler> handler)
        : socket(io), events(std::move(handler)), networkTimer(io), attempt(io) {}

    void Connect(const tcp::endpoint& server) {
        // `self` keeps the line alive until the handler has run, even if the transporter has let
        // go of it; the handlers below do the same.
        socket.async_connect(server, [this, self = shared_from_this()](const asio::error_code& error) {
            if (error) return Failed(error);
            // Small packages then leave at once instead of being collected. The connection works
            // without this, so a failure is ignored.
            asio::error_code ignored;
            socket.set_option(tcp::no_delay(true), ignored);
            if (secure)
                Authenticate();
            else
                Connected();
        });
    }

    // For the next connect: uses TLS, and checks the server's certificate.
    void Secure(const std::string& name) {
        // This and the loading of certificates can throw; Connect catches it and gives up before
        // the line is used.
        security = std::make_unique<asio::ssl::context>(asio::ssl::context::tls_client);
        secure = std::make_unique<asio::ssl::stream<tcp::socket&>>(socket, *security);
        fingerprint = tls.fingerprint;
        // With a fingerprint, neither the authorities nor the name are set up here: Authenticate
        // compares the certificate itself after the handshake.
        if (!fingerprint.empty()) return;
        security->set_default_verify_paths();
        if (!tls.authorities.empty()) security->add_certificate_authority(asio::buffer(tls.authorities));
        secure->set_verify_mode(asio::ssl::verify_peer);
        // Called for the certificates of the chain. The name is compared only with the server's
        // own; for the others the result so far is passed on.
        secure->set_verify_callback([check = asio::ssl::host_name_verification(name)](
                                        bool trusted, asio::ssl::verify_context& certificate) {
            const bool isTrusted = check(trusted, certificate);
            if (!isTrusted)
                GameLogging::Info(
                    "Invalid server certificate: {0}",
                    X509_verify_cert_error_string(X509_STORE_CTX_get_error(certificate.native_handle())));
            return isTrusted;
        });
        // Tells a server that has several names which certificate to present.
        SSL_set_tlsext_host_name(secure->native_handle(), name.c_str());
    }

    void Accepted() {
        asio::error_code ignored;
        socket.set_option(tcp::no_delay(true), ignored);
        Connected();
    }

    void Send(std::string package) {
        out.push_back(std::move(package));
        // If the queue wasn't empty, a write is under way and its handler takes the next package.
        // Two writes at once could mix their bytes.
        if (out.size() == 1) WriteNext();
    }

    void Close() {
        // Operations still pending end with an error. Their handlers find the status Closed, which
        // Disconnect has set before, and report nothing.
        asio::error_code ignored;
        socket.shutdown(tcp::socket::shutdown_both, ignored);
        socket.close(ignored);
        attempt.close(ignored);
        networkTimer.cancel();
    }

    // Succeeds for just one of several competing callers. No caller moves on from Dead or Closed,
    // so a line that has ended stays so.
    bool Move(Status from, Status to) { return status.compare_exchange_strong(from, to); }

    tcp::socket socket;
    const std::shared_ptr<SocketEventHandler> events;
    std::atomic<Status> status = Status::Connecting;
    std::atomic<bool> hasSlept = false;   // the device, while connected

    // With TLS only.
    std::unique_ptr<asio::ssl::context> security;
    // Refers to the socket and the context, so it is declared after both and destroyed before
    // them.
    std::unique_ptr<asio::ssl::stream<tcp::socket&>> secure;
    std::string fingerprint;   // the only one accepted; empty: the certificate's name is checked instead

private:
    void Connected() {
        // Fails if the main thread has given up meanwhile; then nothing is reported or read.
        if (!Move(Status::Connecting, Status::Connected)) return;
        // Comes before Read, so that the handler knows of the connection before it gets the first
        // bytes.
        events->OnConnected();
        Read();
        WatchNetwork();
    }

    // When this machine gets another address, as from WLAN to cable, nothing else ends its connections.
    void WatchNetwork() {
        networkTimer.expires_after(std::chrono::seconds(1));
        networkTimer.async_wait([this, self = shared_from_this()](const asio::error_code& canceled) {
            if (canceled || status != Status::Connected) return;
            // hasSlept stays set, so the server is tried again each second until this connection
            // ends.
            if (hasSlept || HasNewAddress()) EndIfReachable();
            WatchNetwork();
        });
    }

    // Ends this connection if the server accepts another one. Until then, the old address may come back, such
    // as that of a VPN, and after a sleep the player would be asked what to do while the WLAN comes back.
    void EndIfReachable() {
        asio::error_code failed;
        const tcp::endpoint server = socket.remote_endpoint(failed);
        if (failed) return;
        // As long as the reason lasts, the next round replaces this attempt, which thus has about
        // a second to succeed.
        attempt = tcp::socket(networkTimer.get_executor());   // ends the one before
        attempt.async_connect(server, [this, self = shared_from_this()](const asio::error_code& error) {
            // The connection may have ended by itself during the attempt; then the Move fails and
            // this isn't reported as well.
            if (!error && Move(Status::Connected, Status::Dead))
                events->OnConnectFail(SocketErrorType::ConnectionNetworkChanged);
        });
    }

    bool HasNewAddress() {
        asio::error_code failed;
        const auto own = socket.local_endpoint(failed).address(),
                   server = socket.remote_endpoint(failed).address();
        const auto next = failed ? std::nullopt : OwnAddressFor(server, networkTimer.get_executor());
        // Without any way to the server there is no next address, so an outage alone doesn't count
        // as a change.
        return next && *next != own && !IsStillValid(own, *next);
    }

    // With IPv6, many machines take a new address in the same network each day, while connections go on with
    // the old one.
    bool IsStillValid(const asio::ip::address& old, const asio::ip::address& next) {
        const auto network = [](const asio::ip::address& address) {
            // Clears the last 64 bits, so two addresses that differ only there belong to the same
            // network.
            return asio::ip::make_network_v6(address.to_v6(), 64).canonical();
        };
        if (!old.is_v6() || !next.is_v6() || network(old) != network(next)) return false;
        asio::error_code gone;
        asio::ip::udp::socket user(networkTimer.get_executor(), asio::ip::udp::v6());
        // Works only while this machine still has the old address. Port 0 takes any free port, so
        // one in use can't be mistaken for a lost address.
        user.bind({old, 0}, gone);
        return !gone;
    }

    void Authenticate() {
        const auto done = [this, self = shared_from_this()](const asio::error_code& error) {
            if (error) return Refuse(error.message());
            const std::string serverFingerprint =
                FingerprintOf(SSL_get0_peer_certificate(secure->native_handle()));
            // An empty fingerprint is enough here, because the handshake has then already checked
            // the chain and the name as set up in Secure.
            if (fingerprint.empty() || fingerprint == serverFingerprint)
                Connected();
            else
                Refuse("its fingerprint is " + serverFingerprint);
        };
        secure->async_handshake(asio::ssl::stream_base::client, done);
    }

    void Refuse(const std::string& reason) {
        // Comes from the handshake while connecting, or from Read while connected, so both are
        // tried.
        if (!Move(Status::Connecting, Status::Dead) && !Move(Status::Connected, Status::Dead)) return;
        GameLogging::Info("The server can't be identified: {0}", reason);
        events->OnDisconnect(SocketErrorType::ConnectionRefused);
    }

    void Read() {
        // Only one read is pending at a time, and the next starts after OnRead has returned, so
        // the buffer isn't overwritten while in use. If OnRead waits for the main thread, reading
        // pauses, too.
        const auto read = [this, self = shared_from_this()](const asio::error_code& error,
                                                            std::size_t count) {
            // Once the line is closed or dead, even bytes that did arrive are dropped.
            if (status != Status::Connected) return;
            // A truncated stream means that the peer closed without the closing message of TLS; it
            // counts as a normal close.
            if (error == asio::error::eof || error == asio::ssl::error::stream_truncated) {
                if (Move(Status::Connected, Status::Dead)) events->OnDisconnect(SocketErrorType::RemoteClose);
                return;
            }
            if (error) return Failed(error);
            // Checked before the handler gets the bytes, which would otherwise be read as a
            // package.
            if (!secure && std::string_view(buffer.data(), count) == tlsRequired)
                return Refuse("it requires TLS");
            events->OnRead({buffer.data(), count});
            Read();
        };
        if (secure)
            secure->async_read_some(asio::buffer(buffer), read);
        else
            socket.async_read_some(asio::buffer(buffer), read);
    }

    void WriteNext() {
        // asio::buffer only refers to the string, so it must stay at the front until the write has
        // ended. Packages that Send appends meanwhile don't move it, as a deque keeps its elements
        // in place.
        const auto written = [this, self = shared_from_this()](const asio::error_code& error, std::size_t) {
            if (error) return;   // the reader reports why
            out.pop_front();
            if (!out.empty()) WriteNext();
        };
        if (secure)
            asio::async_write(*secure, asio::buffer(out.front()), written);
        else
            asio::async_write(socket, asio::buffer(out.front()), written);
    }

    void Failed(const asio::error_code& error) {
        const SocketErrorType type = GetErrorType(error);
        // The Move that succeeds tells in which phase the error came. The same timeout is thus a
        // ConnectTimeout before the connection stands and a ReceiveTimeout afterwards; if neither
        // succeeds, the end is already known.
        if (Move(Status::Connecting, Status::Dead)) {
            if (type == SocketErrorType::ConnectTimeout)
                events->OnTimeout(type);
            else
                events->OnConnectFail(type);
        } else if (Move(Status::Connected, Status::Dead)) {
            if (type == SocketErrorType::ConnectTimeout)
                events->OnTimeout(SocketErrorType::ReceiveTimeout);
            else if (type == SocketErrorType::SocketException)
                events->OnSocketException();
            else if (type == SocketErrorType::ConnectionReset)   // the server was probably restarted
                events->OnDisconnect(SocketErrorType::RemoteClose);
            else
                events->OnConnectFail(type);
        }
    }

    std::array<char, 16384> buffer;
    std::deque<std::string> out;   // the first one is being sent
    asio::steady_timer networkTimer;
    tcp::socket attempt;   // only to find out whether the server can be reached
};

using Status = TransporterTCP::Line::Status;

TransporterTCP::~TransporterTCP() { Disconnect(); }

bool TransporterTCP::Connect(const std::string& address, int port, bool ipv6,
                             std::shared_ptr<SocketEventHandler> events) {
    if (line_ && line_->status == Status::Connecting) {
        GameLogging::Error("Can't connect: already connecting");
        return false;
    }
    // Precise, so that a connection which the peer has closed doesn't block a new one before the
    // reader notices.
    if (Isconnected(true)) {
        GameLogging::Error("Can't connect: already connected");
        return false;
    }
    if (address.empty()) {
        GameLogging::Error("The server has no address");
        return false;
    }
    Disconnect();

    asio::io_context& io = SocketThread::Instance().io;
    auto line = std::make_shared<Line>(io, std::move(events));
    asio::error_code error;
    // Taken out of the member, so that it serves this connect only.
    Descriptor accepted = std::move(acceptedSocket_);
    const bool isIncoming(accepted);
    // Takes numeric addresses only; names aren't looked up. For a bad one, no socket is opened and
    // the error is reported below. With an accepted socket, the result of assign replaces this
    // error.
    const auto ip = asio::ip::make_address(address, error);
    if (isIncoming)
        line->socket.assign(tcp::v4(), accepted.Get(), error);
    else if (!error)
        line->socket.open(ipv6 ? tcp::v6() : tcp::v4(), error);
    if (!Succeeded(error, "Can't create a socket: {0}")) return false;
    accepted.Release();   // now the line's
    const std::string name = serverName_.empty() ? tls.serverName : serverName_;
    // A server name or a fingerprint turns on TLS even if tls.on is false, but connections within
    // this device do without it.
    if ((tls.on || !serverName_.empty() || !tls.fingerprint.empty()) && !onThisDevice_) {
        try {
            line->Secure(name);
        } catch (const std::exception& broken) {
            GameLogging::Error("Can't connect: {0}", broken.what());
            return false;
        }
    }
    line_ = std::move(line);
    // Reported before anything is posted, so that it precedes whatever the socket thread reports.
    line_->events->OnStartConnect();
    if (isIncoming) {
        asio::post(io, [line = line_] { line->Accepted(); });
        return true;
    }
    asio::post(io,
               [line = line_, server = tcp::endpoint(ip, std::uint16_t(port))] { line->Connect(server); });
    // Covers the TLS handshake as well, since the line stays Connecting until that is done.
    connectionTimer_ =
        TimerManager::Instance().AddTimer(TIMEOUT, bind<&TransporterTCP::OnConnectTimeout>(this));
    return true;
}

void TransporterTCP::OnConnectTimeout() {
    // Forgotten first, so that Disconnect doesn't remove a timer that has just fired.
    connectionTimer_ = nullptr;
    // A successful connect doesn't stop the timer, so this also runs later; the Move then fails
    // and nothing happens. If it succeeds, the socket thread can't report another outcome.
    if (!line_ || !line_->Move(Status::Connecting, Status::Closed)) return;
    line_->events->OnTimeout(SocketErrorType::ConnectTimeout);
    Disconnect();
}

void TransporterTCP::Disconnect() {
    if (connectionTimer_) TimerManager::Instance().RemoveTimer(std::exchange(connectionTimer_, nullptr));
    if (!line_) return;
    // Set here rather than in the posted Close, so that handlers which start before that one
    // already stay silent.
    line_->status = Status::Closed;
    // Closes the socket on the thread that works with it; the lambda holds the line until then.
    asio::post(SocketThread::Instance().io, [line = std::move(line_)] { line->Close(); });
    line_ = nullptr;
}

bool TransporterTCP::Send(std::string package) {
    if (!Isconnected(false) || package.empty()) return false;
    if (package.size() > LargestPackage) {
        GameLogging::Fatal(FatalDefine::ArrayArgumentException,
                           "Can't send a package of {0} bytes: too large", package.size());
        return false;
    }
    // Posted work runs in order, and so packages keep theirs. True only means that the package was
    // handed over; if writing fails later, the handler hears of it.
    asio::post(SocketThread::Instance().io,
               [line = line_, package = std::move(package)]() mutable { line->Send(std::move(package)); });
    return true;
}

bool TransporterTCP::Isconnected(bool precise) const {
    if (!line_ || line_->status != Status::Connected) return false;
    // Looks at the next byte without taking it. 0 means that the peer has closed; 1, or -1 as when
    // nothing has arrived, counts as connected.
    char next;
    return !precise || ::recv(line_->socket.native_handle(), &next, 1, MSG_PEEK | MSG_DONTWAIT) != 0;
}

void TransporterTCP::OnDeviceSlept() {
    // Only sets a flag; WatchNetwork acts on it within about a second, on the socket thread.
    if (line_) line_->hasSlept = true;
}
