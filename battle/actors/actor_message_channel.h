#pragma once
#include "battle/actors/character_director.h"
#include "battle/events/skill_args.h"
#include "core/events/game_event_manager.h"

// Passes battle messages about actors on to the actors that have these ids now. For hits, it first updates
// the victims' life, as the attacker may be gone.
class ActorMessageChannel : public BaseSceneBusiness, public IChannelEventHandler {
protected:
    void OnStart() override;
    void OnEnd() override;

private:
    void ChannelEventHandler(int eventID, int actorID, const EventArg& args) override;
    void TakeDamage(const SkillDamageArgs& args);
    DynamicCharacterDirector* director_ = nullptr;
};
