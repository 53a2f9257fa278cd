/*
 * Sends and receives datagrams with asio on the io context of the SocketThread. Connect sets up a
 * Line with its socket, which from then on is touched only by work on that context. This work
 * shares ownership of the Line, so SystemUDP can drop it at once while sends or a receive are
 * still pending.
 */
#include "net/battle/system_udp.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "net/transport/socket_thread.h"
#include <asio/ip/udp.hpp>
#include <asio/post.hpp>

using asio::ip::udp;

struct SystemUDP::Line : std::enable_shared_from_this<Line> {
    Line(asio::io_context& io, std::shared_ptr<SocketEventHandler> handler)
        : socket(io), events(std::move(handler)) {}

    void Receive() {
        socket.async_receive(asio::buffer(buffer), [this, self = shared_from_this()](
                                                       const asio::error_code& error, std::size_t count) {
            // Closing ends the pending receive with an error, and returning here ends the chain
            // that keeps the Line alive. Other errors don't end it, since later datagrams may
            // still arrive.
            if (!socket.is_open()) return;
            if (!error) events->OnDatagram({buffer.data(), count});
            // The buffer is used again from here on, so the view given to OnDatagram is valid
            // during that call only.
            Receive();
        });
    }

    udp::socket socket;
    const std::shared_ptr<SocketEventHandler> events;
    std::array<char, LargestPackage> buffer;
};

bool SystemUDP::Connect(const std::string& address, int port, bool ipv6,
                        std::shared_ptr<SocketEventHandler> events) {
    if (address.empty()) {
        GameLogging::Error("The battle server has no address");
        return false;
    }
    Disconnect();
    asio::io_context& io = SocketThread::Instance().io;
    auto line = std::make_shared<Line>(io, std::move(events));
    asio::error_code error;
    const auto ip = asio::ip::make_address(address, error);
    if (!error) line->socket.open(ipv6 ? udp::v6() : udp::v4(), error);
    if (!error) line->socket.connect({ip, std::uint16_t(port)}, error);   // receives from this address only
    // On failure the new Line is dropped and line_ stays null after the Disconnect above, so Send
    // refuses packages.
    if (!Succeeded(error, "Can't create a UDP socket: {0}")) return false;
    line_ = std::move(line);
    asio::post(io, [line = line_] { line->Receive(); });
    return true;
}

void SystemUDP::Disconnect() {
    if (!line_) return;
    asio::post(SocketThread::Instance().io, [line = std::exchange(line_, nullptr)] {
        asio::error_code ignored;
        line->socket.close(ignored);
    });
}

bool SystemUDP::Send(std::string package) {
    if (!line_ || package.empty()) return false;
    if (package.size() > LargestPackage) {
        GameLogging::Fatal(FatalDefine::ArrayArgumentException,
                           "Can't send a package of {0} bytes: too large", package.size());
        return false;
    }
    asio::post(SocketThread::Instance().io, [line = line_, package = std::move(package)] {
        // Errors end here: true from Send means handed over, not sent.
        asio::error_code lost;
        line->socket.send(asio::buffer(package), 0, lost);
    });
    return true;
}
