#pragma once
#include "base/system_time.h"
#include "devserver/accounts.h"

namespace DevServer {

// Who has asked whom to come, or to be his friend, by the message that says so. Each of these opens a window
// on somebody's screen, so there is one at a time from everybody, and whoever was refused often has to wait.
class Invitations {
public:
    bool Ask(int message, Role inviter, Role invited) {             // false: it is too early for another one
        constexpr std::int64_t pause = 20'000, memory = 3600'000;   // milliseconds
        const std::int64_t now = SystemTime::Steady();
        std::erase_if(asked_, [=](const auto& other) { return now - other.second.since > memory; });
        One& last = asked_[{message, inviter, invited}];
        const std::int64_t wait = last.open          ? pause   // he still thinks about it
                                  : last.refused > 1 ? pause << (last.refused - 1)
                                                     : 0;
        if (now - last.since < wait) return false;
        last.since = now;
        last.open = true;
        return true;
    }
    bool Answer(int message, Role inviter, Role invited, bool agrees) {   // once; false: nobody has asked him
        const auto last = asked_.find({message, inviter, invited});
        if (last == asked_.end() || !std::exchange(last->second.open, false)) return false;
        last->second.refused = agrees ? 0 : last->second.refused + 1;
        return true;
    }

private:
    struct One {
        int refused = 0;   // since he last agreed
        std::int64_t since = 0;
        bool open = false;   // he hasn't answered
    };
    std::map<std::tuple<int, Role, Role>, One> asked_;
};
}   // namespace DevServer
