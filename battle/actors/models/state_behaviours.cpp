/*
 * Adapts an animator's playback speed to its actor's attack and move speed, and triggers an idle
 * animation after a random wait. Attaching an actor registers listeners on it, and detaching
 * removes the same ones. A data change only recomputes Scale; the base class writes it to the
 * animator during the next state update. The idle trigger depends on one timer, started on
 * entering the state and cancelled on leaving it.
 */
#include "battle/actors/models/state_behaviours.h"
#include "base/fields.h"
#include "battle/actors/events.h"
#include "engine/template.h"
#include <random>

namespace Event = LevelEventDefine;

FIELDS(MotionSpeedStateMachineBehaviour, FIELD(name), FIELD(BaseSpeed), FIELD(Scale))
FIELDS_ON(AttackSpeed, MotionSpeedStateMachineBehaviour, FIELD_AS("SpeedRate", SpeedRate.keys))
FIELDS_ON(MoveSpeed, MotionSpeedStateMachineBehaviour, FIELD_AS("SpeedRate", SpeedRate.keys))
FIELDS(CasualStateMachineBehaviour, FIELD(name), FIELD(triggerName), FIELD_AS("isFirst", isFirst_))

void RegisterStateBehaviours() {
    RegisterComponents<MotionSpeedStateMachineBehaviour, AttackSpeed, MoveSpeed,
                       CasualStateMachineBehaviour>();
}

void AttackSpeed::OnSetContext(DynamicCharacter& actor) {
    // The base call resets Scale and BaseSpeed to 1, so nothing computed for the previous actor
    // carries over.
    MotionSpeedStateMachineBehaviour::OnSetContext(actor);
    for (const int type : {HERO_CURR_ATK_SPEED_IBS, HERO_BASE_ATK_SPEED})
        actor.DynamicData.AddDataChangeListener(type, this);
}

void AttackSpeed::OnRemoveContext(DynamicCharacter& actor) {
    for (const int type : {HERO_CURR_ATK_SPEED_IBS, HERO_BASE_ATK_SPEED})
        actor.DynamicData.RemoveDataChangeListener(type, this);
}

// The arguments are ignored because either value may have changed and the rate needs both, so both
// are read again.
void AttackSpeed::OnDataChange(int, int, int) {
    const DynamicCharacter* const actor = Context();
    const std::optional<int> base = actor ? actor->DynamicData.GetValue(HERO_BASE_ATK_SPEED) : std::nullopt,
                             bonus =
                                 actor ? actor->DynamicData.GetValue(HERO_CURR_ATK_SPEED_IBS) : std::nullopt;
    // While a value is absent or the base is below 1, the last Scale stays in force.
    if (base && bonus && *base >= 1) Scale = SpeedRate(AnimationSpeed::AttacksPerSecond(*base, *bonus));
}

void MoveSpeed::OnSetContext(DynamicCharacter& actor) {
    MotionSpeedStateMachineBehaviour::OnSetContext(actor);
    actor.DynamicData.AddDataChangeListener(HERO_CURR_MOVE_SPEED, this);
}

void MoveSpeed::OnRemoveContext(DynamicCharacter& actor) {
    actor.DynamicData.RemoveDataChangeListener(HERO_CURR_MOVE_SPEED, this);
}

void MoveSpeed::OnDataChange(int, int value, int) {
    // OnStateUpdate leaves a speed of 0 alone, so a Scale of 0 would stop the animation for good,
    // even after the actor moves again.
    if (value > 0) Scale = SpeedRate(float(value));   // 0 would look like a paused animation
}

void CasualStateMachineBehaviour::OnSetContext(DynamicCharacter& actor) {
    RemoveTimer();
    actor.AddEventListener(Event::ELE_ACTOR_CHARACTER_FSM,
                           bind<&CasualStateMachineBehaviour::ResetFSMState>(this));
}

void CasualStateMachineBehaviour::OnRemoveContext(DynamicCharacter& actor) {
    // SetContext calls this while Context() still returns the leaving actor, so the timer is
    // removed from the Core it was added to.
    RemoveTimer();
    actor.RemoveEventListener(Event::ELE_ACTOR_CHARACTER_FSM,
                              bind<&CasualStateMachineBehaviour::ResetFSMState>(this));
}

static std::minstd_rand& RandomEngine() {
    // Seeded once, on first use, and then shared by all actors.
    static std::minstd_rand random(std::random_device{}());
    return random;
}

void CasualStateMachineBehaviour::SetCasualTimer() {
    using Define = MotionDefine;
    // Entering the state twice must not leave two timers running.
    RemoveTimer();
    // The first wait after another action is StartTime, later ones are random. The distribution
    // includes both ends, hence the - 1: RandomMaxTime itself is never drawn.
    const int delay =
        std::exchange(isFirst_, false)
            ? Define::StartTime
            : std::uniform_int_distribution(Define::RandomMinTime, Define::RandomMaxTime - 1)(RandomEngine());
    if (const DynamicCharacter* const actor = Context(); actor && actor->Core)
        casualTimer_ =
            actor->Core->Timer().AddTimer(delay, bind<&CasualStateMachineBehaviour::OnCasualTime>(this));
}

void CasualStateMachineBehaviour::RemoveTimer() {
    const DynamicCharacter* const actor = Context();
    if (!casualTimer_ || !actor || !actor->Core) return;
    actor->Core->Timer().RemoveTimer(casualTimer_);
    casualTimer_ = nullptr;
}

void CasualStateMachineBehaviour::OnCasualTime(int) {
    // The timer has fired, so its handle is dropped before anything can try to remove it. No new
    // timer starts here; that takes another OnEnter.
    casualTimer_ = nullptr;
    DynamicCharacter* const actor = Context();
    if (!actor) return;
    if (!actor->Alive.Value()) return;
    ActorMotionArgs args{ActorMotionArgs::Trigger, triggerName};
    actor->RaiseEvent(Event::ELE_ACTOR_MOTION, args);
}
