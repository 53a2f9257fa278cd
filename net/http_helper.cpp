/*
 * Starts web requests through the engine. Get and Post escape the address and return the task at
 * once, while DownLoad is a routine that waits for its task and hands the result to a callback.
 * What it logs of an address goes through LoggableUrl.
 */
#include "net/http_helper.h"
#include "base/game_logging.h"
#include "engine/engine.h"
#include <fmt/format.h>

std::string HttpHelper::URLEncode(std::string_view url) {
    // A percent sign before two hex digits counts as an escape already made, so encoding a text
    // twice changes nothing more.
    const auto isEscape = [&](std::size_t i) {
        return url.size() > i + 2 && std::isxdigit(std::uint8_t(url[i + 1])) &&
               std::isxdigit(std::uint8_t(url[i + 2]));
    };
    std::string escaped;
    for (std::size_t i = 0; i < url.size(); ++i) {
        const std::uint8_t c = url[i];
        const bool allowed = c < 0x80 && (std::isalnum(c) || std::strchr("-_.!~*'();/?:@&=+$,#[]", c));
        // strchr also finds the zero that ends its list, so a zero byte needs the test of c to
        // become %00.
        if (c && (allowed || (c == '%' && isEscape(i))))
            escaped += char(c);
        else
            fmt::format_to(std::back_inserter(escaped), "%{:02X}", c);
    }
    return escaped;
}

Ref<WebTask> HttpHelper::Get(std::string_view url) {
    return Engine::Get().Web().Start({.url = URLEncode(url)});
}

Ref<WebTask> HttpHelper::Post(std::string_view url, std::string data) {
    return Engine::Get().Web().Start({.url = URLEncode(url), .method = "POST", .body = std::move(data)});
}

bool HttpHelper::IsResponseOK(int code) {
    enum { ProxyUnknown = 5, HostUnknown, NoConnection, TimedOut = 28 };
    return code != ProxyUnknown && code != HostUnknown && code != NoConnection && code != TimedOut;
}

// The server and the file name only. The rest of the address may contain a player's ticket, which must not be
// logged.
static std::string LoggableUrl(const std::string& url) {
    // The query goes first, or rfind could take a slash within it: of /a/b.png?x=/1, only /b.png
    // is kept after the server.
    const std::string path = url.substr(0, url.find('?'));
    const std::size_t server = path.find('/', path.find("://") + 3);
    return server == std::string::npos ? path : path.substr(0, server) + path.substr(path.rfind('/'));
}

Routine HttpHelper::DownLoad(std::string url, std::function<void(std::string_view)> callback) {
    const Ref<WebTask> task = Engine::Get().Web().Start({.url = url});
    // The routine's own Ref to the task keeps this pointer valid during the wait.
    const WebTask* const waited = task.get();
    co_await Until{[waited] { return waited->Done(); }};
    if (task->Failed()) {
        callback(notReadyBytes);
        GameLogging::Error("Can't load {0}: {1}", LoggableUrl(url), task->Error());
    } else if (!task->Body().empty()) {
        callback(task->Body());
    } else {
        GameLogging::Error("{0} is empty", LoggableUrl(url));
    }
}
