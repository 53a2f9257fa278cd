#pragma once
#include "base/callback.h"
#include "base/listeners.h"
#include "battle/events/skill_args.h"
#include <map>

// The charges of one level of a skill, as reported by the server.
struct SkillStateInfo {
    int SkillID = 0;
    int TierCD = 0;   // milliseconds
    int TierLevel = 0;
    int TierTimeleft = 0;           // as last reported
    std::int64_t TierEndTime = 0;   // when that time runs out, by the battle's clock
    bool Invalid() const { return !TierCD && !TierLevel && !TierTimeleft; }
};

// Notifies listeners of the highest level's record; null if there is none.
class SkillStateHandler {
public:
    using Listener = Callback<void(const SkillStateInfo*)>;

    void Set(const SkillTierArgs& args);

    const SkillStateInfo* MaxLevelState() const {
        return states_.empty() ? nullptr : &states_.rbegin()->second;
    }

    void AddListener(const Listener& listener) {
        listeners_.Add(listener);
        listener(MaxLevelState());
    }

    void RemoveListener(const Listener& listener) { listeners_.Remove(listener); }
    void CopyFrom(const SkillStateHandler& other) { states_ = other.states_; }

    void Clear() {
        states_.clear();
        listeners_.Clear();
    }

private:
    std::map<int, SkillStateInfo> states_;
    Listeners<Listener> listeners_;
};
