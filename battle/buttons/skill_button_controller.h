#pragma once
#include "base/actor_controller.h"
#include "base/subscriptions.h"
#include "battle/buttons/skill_button_actor.h"

// One piece of what a button does. It works while its button is in use; one that has nothing to do there says
// so with Rest() in OnEnable.
class SkillButtonController : public ActorController<SkillButtonActor> {
public:
    void Init(SkillButtonActor* button) final {
        ActorController::Init(button);
        OnInit();
    }
    void Dispose() final {
        OnDeInit();
        ActorController::Dispose();
    }

protected:
    virtual void OnInit() {}
    virtual void OnDeInit() {}
    void OnDisable() override { listening_.Clear(); }
    void Rest() { enable_ = false; }

    SkillButtonActor& Button() const { return *Context(); }
    SkillButtonModel& Model() const { return Button().ButtonModel(); }
    SkillButtonModelBehavior& View() const { return Model().View(); }
    HeroSkillModel* Skill() const { return Button().Context().get(); }   // or null
    DynamicCharacter* Hero() const { return Button().RelatedHero(); }    // or null
    bool IsActivePlayers() const { return Hero() && Hero()->IsActivePlayerHero(); }
    bool IsHero(const EventArg& sender) const {   // an event is told of its hero
        const auto* const actor = sender.As<DynamicCharacter>();
        return actor && Hero() && actor->InstanceID() == Hero()->InstanceID();
    }

    Subscriptions listening_;   // until it is disabled
};
