/*
 * Runs a small HTTP server that is polled rather than given threads. Each Update accepts new
 * connections, moves every viewer one step forward, and then drops those who are finished, failed
 * or late. A viewer first collects a request in one buffer and then drains a complete response
 * from another, with `answered` marking the switch.
 */
#include "devserver/watching.h"
#include "base/format.h"
#include "base/system_time.h"
#include "native/udp_relay.h"
#include <sys/socket.h>

namespace DevServer {
namespace {
constexpr std::size_t maxRequestBytes = 4096;
// Runs from acceptance to the last byte of the response, and is never extended.
constexpr int requestTimeoutMs = 10'000;

std::string Answer(const char* status, const std::string& file) {
    return Format("HTTP/1.1 {0}\r\nContent-Length: {1}\r\nConnection: close\r\n\r\n", status, file.size()) +
           file;
}
}   // namespace

// Makes room by removing a viewer: the one who has sent no request for longest, from the same network if it
// has many.
void WatchPort::MakeSpace(const std::string& network) {
    constexpr std::ptrdiff_t maxViewers = 100, maxPerNetwork = 16;
    const bool isCrowded = std::ranges::count(viewers_, network, &Viewer::network) >= maxPerNetwork;
    if (!isCrowded && std::ssize(viewers_) < maxViewers) return;
    // The smallest tuple goes, and false sorts before true: in a crowded network its own viewers
    // come first, then those without a complete request, then the earliest deadline. With 16
    // viewers from this network, one of them leaves even if others are older.
    viewers_.erase(std::ranges::min_element(viewers_, {}, [&](const Viewer& viewer) {
        return std::tuple(isCrowded && viewer.network != network, viewer.answered, viewer.until);
    }));
}

void WatchPort::Update() {
    for (int remaining = 100; remaining > 0; --remaining) {
        SocketAddress from;
        // The flags apply to the new socket only, so the listener itself must already be
        // nonblocking for this loop to end without waiting.
        Descriptor socket(accept4(listener_, reinterpret_cast<sockaddr*>(&from.storage), &from.size,
                                  SOCK_NONBLOCK | SOCK_CLOEXEC));
        if (!socket) break;
        MakeSpace(from.Network());
        viewers_.push_back({.socket = std::move(socket),
                            .network = from.Network(),
                            .until = SystemTime::Steady() + requestTimeoutMs});
    }
    for (Viewer& viewer : viewers_) {
        if (viewer.answered)
            Send(viewer);
        else
            Receive(viewer);
        // Must come after Receive or Send, which assign `gone` afresh.
        viewer.gone |= SystemTime::Steady() > viewer.until;
    }
    std::erase_if(viewers_, std::mem_fn(&Viewer::gone));
}

void WatchPort::Receive(Viewer& viewer) const {
    char bytes[1024];
    const ssize_t size = recv(viewer.socket.Get(), bytes, sizeof bytes, 0);
    if (size > 0) viewer.in.append(bytes, size);
    // A size of 0 means that the peer has closed its side; EAGAIN only means that nothing has
    // arrived yet.
    viewer.gone = size == 0 || (size < 0 && errno != EAGAIN) || viewer.in.size() > maxRequestBytes;
    // The blank line ends the headers; until then, later calls keep appending.
    if (viewer.gone || viewer.in.find("\r\n\r\n") == std::string::npos) return;
    constexpr std::string_view get = "GET ";
    std::string_view request = viewer.in;
    viewer.answered = true;
    if (!request.starts_with(get)) {
        viewer.out = Answer("405 Method Not Allowed", "");
        return;
    }
    request.remove_prefix(get.size());
    // For "GET /a HTTP/1.1" this passes "/a".
    const auto file = battles_.SpectatorFile(request.substr(0, request.find(' ')));
    viewer.out = file ? Answer("200 OK", *file) : Answer("404 Not Found", "");
}

void WatchPort::Send(Viewer& viewer) {
    // MSG_NOSIGNAL turns a closed connection into an error instead of a SIGPIPE, which would end
    // the process by default.
    const ssize_t sent =
        send(viewer.socket.Get(), viewer.out.data(), viewer.out.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
    // A send may take only part, so the rest waits for the next Update.
    if (sent > 0) viewer.out.erase(0, sent);
    viewer.gone = (sent < 0 && errno != EAGAIN) || viewer.out.empty();
}
}   // namespace DevServer
