#pragma once
#include "battle/actors/skills/skill_behaviour_data.h"
#include "core/events/game_event_manager.h"

// A task about what an actor does. It fails in trees that weren't started by that, such as guides.
class SkillNode : public BaseNode {
protected:
    void Start() override;
    TaskStatus Update() override { return StatusOf(context && Holds()); }

    DynamicCharacter* Find(int id) const { return director->GetDynamicCharacter(id); }   // null: he has left
    DynamicCharacter* Actor() const { return Find(context->actor); }
    // What it is about in the trees of what lasts on actors; null in others.
    const SkillActionState* State() const { return context->skillAction.get(); }

    // The actor's own event, or the one by his id, which panels hear, too.
    template <class Args> static void Tell(DynamicCharacter& actor, int event, Args args) {
        actor.RaiseEvent(event, EventArg::Record(args));
    }
    template <class Args> static void TellChannel(int actorID, int event, Args args) {
        ActorMsgChannelEventManager::Instance().RaiseEvent(event, actorID, EventArg::Record(args));
    }

    Ref<SkillBehaviourData> context;
    DynamicCharacterDirector* director = nullptr;
};

// A task that does something with the actor, or with those who are concerned: all who are there when it
// starts.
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

// Waits so many seconds; who attacks faster doesn't wait as long.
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
