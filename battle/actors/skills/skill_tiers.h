#pragma once
#include "base/callback.h"
#include "base/listeners.h"
#include "battle/events/skill_args.h"
#include <map>

// How often a skill is charged, for each of its levels that the server has told of.
struct SkillStateInfo {
    int SkillID = 0;
    int TierCD = 0;   // milliseconds
    int TierLevel = 0;
    int TierTimeleft = 0;           // as it was last told,
    std::int64_t TierEndTime = 0;   // and when that is, by the battle's clock
    bool Invalid() const { return !TierCD && !TierLevel && !TierTimeleft; }
};

// Tells its listeners the highest level's record, null when there is none.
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
