/*
 * Times how long a finger rests on a skill button and raises the events that open and close the
 * description. A touch on a button moves hold_ from None to Timing, OnUpdate counts down and moves
 * it to Open, and Stop leads back to None from either state.
 */
#include "battle/input/skill_gesture_tips.h"
#include "battle/buttons/skill_button_effects.h"
#include "battle/input/events.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"

namespace Event = LevelEventDefine;

void SkillGestureExTips::OnStart() {
    Listen<&SkillGestureExTips::OnSkillFingerDown>(Event::ELE_SKILLGESTUREEX_FINGER_DOWN);
    Listen<&SkillGestureExTips::OnSkillFingerMove>(Event::ELE_SKILLGESTUREEX_FINGER_MOVE);
    Listen<&SkillGestureExTips::OnSkillFingerUp>(Event::ELE_SKILLGESTUREEX_FINGER_UP);
}

void SkillGestureExTips::OnEnd() { Stop(); }

void SkillGestureExTips::Stop() {
    // hold_ is reset before the event is raised, so a second Stop raises nothing.
    if (std::exchange(hold_, Hold::None) == Hold::Open) Raise(BattleEvent::BATTLE_GESTURE_TIP_CLOSE);
}

void SkillGestureExTips::OnSkillFingerDown(const SkillGestureFingerArgs& args) {
    Stop();
    if (!args.bUI) return;   // touches on the ground aim
    context_ = args.context;
    start_ = args.gesture.position;
    left_ = args.context->Enable() ? 1.5f : 0.5f;
    hold_ = Hold::Timing;
}

void SkillGestureExTips::OnSkillFingerMove(const SkillGestureFingerArgs& args) {
    if ((args.gesture.position - start_).Length() > FailureDistance) Stop();
}

void SkillGestureExTips::OnSkillFingerUp() {
    // Read before Stop, which resets it.
    const bool open = hold_ == Hold::Open;
    Stop();
    if (open && context_ && context_->Context()) context_->CancelSkill();
}

void SkillGestureExTips::OnUpdate(float elapse) {
    // Time runs only while Timing. With 0.5 s left and frames of 0.2 s, the third frame gets below
    // zero and opens.
    if (hold_ != Hold::Timing || (left_ -= elapse) >= 0) return;
    hold_ = Hold::Open;
    HeroSkillModel* const skill = context_ ? context_->Context() : nullptr;
    if (!skill) return;
    if (skill->Type == SK_ATTACK || skill->Type == SK_TOWN_PORTAL ||
        SkillButtonHelper::IsAuxiliaryBtn(skill->Type))
        return;
    SkillGestureExTipsArgs args{start_, skill};
    Raise(BattleEvent::BATTLE_GESTURE_TIP_OPEN, args);
}
