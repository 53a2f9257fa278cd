#include "devserver/error_log.h"
#include "base/game_logging.h"
#include "base/system_time.h"
#include <algorithm>

namespace DevServer {
constexpr int second = 1000, minute = 60 * second;

void ErrorLog::Add(std::string_view cause, std::string_view error) {
    // Too many causes at once, such as an attack from many networks, share the last place.
    constexpr std::size_t maxCauses = 20;
    auto found = std::ranges::find(causes_, cause, &Cause::name);
    if (found == causes_.end() && causes_.size() == maxCauses) --found;
    // The text may contain what a client has sent: it must not look like other lines, or fill the log.
    constexpr std::size_t maxLength = 300;
    std::string line(error.substr(0, maxLength));
    std::ranges::replace_if(line, [](char c) { return c < ' ' || c > '~'; }, '?');
    if (found == causes_.end()) {
        GameLogging::Error(line);
        causes_.push_back({std::string(cause), SystemTime::Steady() + second, second});
    } else {
        ++found->count;
        found->last = line;
    }
}

void ErrorLog::Update() {
    const std::int64_t now = SystemTime::Steady();
    std::erase_if(causes_, [now](const Cause& cause) { return cause.due <= now && cause.count == 0; });
    for (Cause& cause : causes_) {
        if (cause.due > now) continue;
        if (cause.count == 1)
            GameLogging::Error(cause.last);
        else
            GameLogging::Error("{0} (the last of {1} errors)", cause.last, cause.count);
        cause.pauseMs = std::min<std::int64_t>(2 * cause.pauseMs, minute);
        cause.due = now + cause.pauseMs;
        cause.count = 0;
    }
}
}   // namespace DevServer
