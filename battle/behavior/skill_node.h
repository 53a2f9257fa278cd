#pragma once
#include "battle/actors/skills/skill_behaviour_data.h"
#include "core/events/game_event_manager.h"

// Base of tasks that show an actor's action. They fail in trees that weren't started for one, such as the
// guide's.
class SkillNode : public BaseNode {
protected:
    void Start() override;
    TaskStatus Update() override { return StatusOf(context && Holds()); }

    // Null if the actor has left.
    DynamicCharacter* Find(int id) const { return director->GetDynamicCharacter(id); }
    DynamicCharacter* Actor() const { return Find(context->actor); }
    // The lasting state that the tree shows; null in other trees.
    const SkillActionState* State() const { return context->skillAction.get(); }

    // Raises an event by actor id instead of on the actor itself, so that panels can listen, too.
    template <class E, class Args>
    static void RaiseChannelEvent(int actorID, EventWith<E, DynamicCharacter> event, Args args) {
        ActorMsgChannelEventManager::Instance().RaiseEvent(event, actorID, args);
    }

    Ref<SkillBehaviourData> context;
    DynamicCharacterDirector* director = nullptr;
};

// A task that does something with the actor, or with all targets present when it starts.
//
//     struct PauseAnimation : SkillActorAction {
//         bool play = true;
//         HAS_FIELDS;
//         void EachTarget(DynamicCharacter& actor) override { actor.IsMotionPause.SetValue(play); }
//     };
//     FIELDS_ON(PauseAnimation, SkillActorAction, FIELD(play))
class SkillActorAction : public SkillNode {
public:
    bool self = true;
    HAS_FIELDS;

protected:
    void Start() override;
    void Do() override;
    virtual void EachTarget(DynamicCharacter&) {}
    virtual std::vector<Ref<DynamicCharacter>> TargetList() const;

    std::vector<Ref<DynamicCharacter>> targets;
};

struct IdleNode : BaseNode {};   // does nothing, and succeeds

// Waits for some seconds; the wait gets shorter with the actor's attack speed.
class WaitTime final : public SkillNode {
public:
    float second = 0;
    HAS_FIELDS;

protected:
    void Start() override;
    TaskStatus Update() override;

private:
    std::int64_t startTime_ = 0;
};
