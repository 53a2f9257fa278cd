#pragma once
#include "base/system_time.h"
#include "devserver/accounts.h"

namespace DevServer {

// Who has asked whom to come and play. Each of these opens a window on somebody's screen, so nobody asks the
// same one again and again.
class Invitations {
public:
    bool Ask(Role inviter, Role invited) {                // false: he has just been asked
        constexpr int pause = 20'000, memory = 600'000;   // milliseconds
        const std::int64_t now = SystemTime::Steady();
        std::erase_if(asked_, [=](const auto& other) { return now - other.second.since > memory; });
        const auto [known, isNew] = asked_.try_emplace({inviter, invited});
        if (!isNew && now - known->second.since < pause) return false;
        known->second = {now};
        return true;
    }
    bool Answer(Role inviter, Role invited) {   // once; false: nobody has asked him
        const auto known = asked_.find({inviter, invited});
        return known != asked_.end() && !std::exchange(known->second.answered, true);
    }

private:
    struct One {
        std::int64_t since = 0;
        bool answered = false;
    };
    std::map<std::pair<Role, Role>, One> asked_;
};
}   // namespace DevServer
