#pragma once
#include "base/actor_controller.h"
#include "base/subscriptions.h"
#include "battle/buttons/skill_button_actor.h"

// One part of a button's behavior, active while the button is in use. A controller that has nothing to do for
// the current skill calls Deactivate() in OnEnable.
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
    void Deactivate() { enable_ = false; }

    SkillButtonActor& Button() const { return *Context(); }
    SkillButtonModel& Model() const { return Button().ButtonModel(); }
    GameUI::SkillButtonModelBehavior& View() const { return Model().View(); }
    HeroSkillModel* Skill() const { return Button().Context().get(); }   // null if there is none
    DynamicCharacter* Hero() const { return Button().RelatedHero(); }    // null if there is none
    bool IsActivePlayers() const { return Hero() && Hero()->IsActivePlayerHero(); }

    bool ConcernsHero(const EventArg& sender) const {
        const auto* const actor = sender.As<DynamicCharacter>();
        return actor && Hero() && actor->InstanceID() == Hero()->InstanceID();
    }

    Subscriptions listening_;   // cleared when the controller is disabled
};
