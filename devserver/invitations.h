#pragma once
#include "base/system_time.h"
#include "devserver/accounts.h"

namespace DevServer {

// Who has asked whom to come, or to be his friend, by the message that says so. Each of these opens a window
// on somebody's screen, so there is one at a time from everybody, and whoever was refused often has to wait.
class Invitations {
public:
    bool Ask(int message, Role inviter, Role invited) {              // false: he has just been asked
        constexpr int pause = 20'000, memory = 600'000, often = 3;   // the first two in milliseconds
        const std::int64_t now = SystemTime::Steady();
        std::erase_if(asked_, [=](const auto& other) { return now - other.second.since > memory; });
        One& last = asked_[{message, inviter, invited}];
        const bool free = last.answered && last.times < often;
        if (!free && now - last.since < pause * last.times) return false;   // longer each time
        last = {last.times + 1, now};
        return true;
    }
    bool Answer(int message, Role inviter, Role invited) {   // once; false: nobody has asked him
        const auto last = asked_.find({message, inviter, invited});
        return last != asked_.end() && !std::exchange(last->second.answered, true);
    }

private:
    struct One {
        int times = 0;
        std::int64_t since = 0;
        bool answered = false;
    };
    std::map<std::tuple<int, Role, Role>, One> asked_;
};
}   // namespace DevServer
