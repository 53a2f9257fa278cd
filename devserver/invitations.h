#pragma once
#include "base/system_time.h"
#include "devserver/accounts.h"

namespace DevServer {

// Open invitations and friend requests, by the message that carries them. Each opens a window on somebody's
// screen, so every player can have only one open with each other player, and has to wait after several
// refusals.
class Invitations {
public:
    bool Ask(int message, Role inviter, Role invited) {   // false: too early for another one
        constexpr std::int64_t pauseMs = 20'000, forgetAfterMs = 3600'000;
        const std::int64_t now = SystemTime::Steady();
        std::erase_if(asked_, [=](const auto& other) { return now - other.second.since > forgetAfterMs; });
        One& last = asked_[{message, inviter, invited}];
        const std::int64_t waitMs = last.open          ? pauseMs   // not answered yet
                                    : last.refused > 1 ? pauseMs << (last.refused - 1)
                                                       : 0;
        if (now - last.since < waitMs) return false;
        last.since = now;
        last.open = true;
        return true;
    }

    bool Answer(int message, Role inviter, Role invited, bool agrees) {   // false: there is none
        const auto last = asked_.find({message, inviter, invited});
        if (last == asked_.end() || !std::exchange(last->second.open, false)) return false;
        last->second.refused = agrees ? 0 : last->second.refused + 1;
        return true;
    }

private:
    struct One {
        int refused = 0;   // number of refusals since the last acceptance
        std::int64_t since = 0;
        bool open = false;   // not answered yet
    };

    std::map<std::tuple<int, Role, Role>, One> asked_;
};
}   // namespace DevServer
