/*
 * Merges reported charges into one record per skill level, then tells the listeners which record
 * is now the highest.
 */
#include "battle/actors/skills/skill_tiers.h"
#include "base/game_time.h"

void SkillStateHandler::Set(const SkillTierArgs& args) {
    SkillStateInfo& state =
        states_.try_emplace(args.SkillID, SkillStateInfo{.SkillID = args.SkillID}).first->second;
    // A negative number leaves its field unchanged, so a report can update the level alone.
    if (args.TierDurationTime >= 0) state.TierCD = args.TierDurationTime;
    if (args.TierLevel >= 0) state.TierLevel = args.TierLevel;
    if (args.TierTimeleft >= 0) {
        state.TierTimeleft = args.TierTimeleft;
        state.TierEndTime = Clocks::Battle().Now() + args.TierTimeleft;
    }
    if (state.Invalid()) states_.erase(args.SkillID);
    listeners_.ForEach([this](const Listener& listener) { listener(MaxLevelState()); });
}
