#pragma once
#include "battle/events/actor_args.h"
#include "battle/events/skill_args.h"

// Plays the behavior trees that show what actors do, and stops them when an actor leaves.
class BehaviorSceneBusiness final : public BaseSceneBusiness {
protected:
    void OnStart() override;

private:
    void OnReactable(const ActorReactableArgs& args);
    void OnExit(const ActorRemoveArgs& args);
    Ref<BehaviorPlayer> player_;
};
