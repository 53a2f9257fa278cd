/*
 * Uses a timer to request the next state while this one is active. Entering starts the timer and
 * leaving stops it. The actor's state machine event sets isFirst_, so the following entry waits
 * StartTime again instead of a random delay.
 */
#include "battle/unused/motion_state_forever_with_event.h"
#include "battle/actors/events.h"
#include <random>

namespace Event = LevelEventDefine;

bool MotionStateForeverWithEvent::OnEnter() {
    MotionStateForever::OnEnter();
    if (clip_ && clip_->speed != 0) SetCasualTimer();
    return true;
}

void MotionStateForeverWithEvent::SetCasualTimer() {
    using Define = MotionDefine;
    // Shared by all instances and seeded with the default, so each run of the program draws the
    // same sequence.
    static std::minstd_rand random;
    // The distribution includes both of its ends, so the 1 is subtracted to exclude RandomMaxTime.
    // RandomMinTime must be below RandomMaxTime.
    const int delay =
        std::exchange(isFirst_, false)
            ? Define::StartTime
            : std::uniform_int_distribution(Define::RandomMinTime, Define::RandomMaxTime - 1)(random);
    const Ref<DynamicCharacter> actor = Context();
    if (!actor || !actor->Core) return;
    if (casualTimer_) {
        casualTimer_->Reset(delay);
        casualTimer_->Restart();
    } else {
        casualTimer_ = actor->Core->Timer().AddTimer(
            delay, bind<&MotionStateForeverWithEvent::OnMotionFinish>(this), true);
    }
}

bool MotionStateForeverWithEvent::OnExit() {
    // Otherwise the timer could request a state after this one was left. The timer is kept for the
    // next entry.
    if (casualTimer_) casualTimer_->Stop();
    return MotionStateForever::OnExit();
}

void MotionStateForeverWithEvent::OnSetContextCallback(DynamicCharacter& actor) {
    actor.AddEventListener(Event::ELE_ACTOR_CHARACTER_FSM,
                           bind<&MotionStateForeverWithEvent::ResetFSMState>(this));
}

void MotionStateForeverWithEvent::OnRemoveContextCallback(DynamicCharacter& actor) {
    actor.RemoveEventListener(Event::ELE_ACTOR_CHARACTER_FSM,
                              bind<&MotionStateForeverWithEvent::ResetFSMState>(this));
}
