#pragma once
#include "battle/actors/character_director.h"
#include "battle/events/skill_args.h"
#include "core/events/game_event_manager.h"

// Brings what battle messages say of actors to those who have their ids now. Of hits, the victims' life is
// written first, as whoever hit them may have gone.
class ActorMessageChannel : public BaseSceneBusiness, public IChannelEventHandler {
protected:
    void OnStart() override;
    void OnEnd() override;

private:
    void ChannelEventHandler(int eventID, int actorID, const EventArg& args) override;
    void TakeDamage(const SkillDamageArgs& args);
    DynamicCharacterDirector* director_ = nullptr;
};
