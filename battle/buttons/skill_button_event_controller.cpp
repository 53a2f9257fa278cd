/*
 * Connects the button's touch area with the input of whatever skill the button currently has. The
 * area is looked up once in OnInit, and gestures are heard from OnEnter to OnExit. The cancel
 * event is separate: it is heard while the controller is enabled, and reaches the input if it
 * names this skill and hero.
 */
#include "battle/buttons/skill_button_event_controller.h"
#include "battle/buttons/events.h"
#include "core/ui/ui_tools.h"

using namespace GameUI;

void SkillButtonEventController::OnInit() {
    if (UIComponent* const root = Model().Root())
        gesture_ = UIToolsOld::FindComponent<UIGesture>("UIGestureHotArea", root->Owner());
}

void SkillButtonEventController::SetListening(bool on) {
    if (!gesture_) return;
    UIGesture& area = *gesture_;
    // Adding and removing share one list of events, so what is attached on entering is detached
    // again on leaving.
    const auto each = [on](auto& event, const auto& listener) {
        if (on)
            event.Add(listener);
        else
            event.Remove(listener);
    };
    for (UIGesture::Heard* const event :
         {&area.onTouchDown, &area.onTouchUp, &area.onTouchDrag, &area.onTouchPointCloud, &area.onTouchSwipe,
          &area.onTouchTap, &area.onTouchMotion, &area.onPointHover})
        each(*event, bind<&SkillButtonEventController::OnGesture>(this));
    // This event passes a different argument type, so it can't join the loop above.
    each(area.onTouchDragIn, bind<&SkillButtonEventController::OnFingerDragIn>(this));
    area.SetActive(on);
    area.SetInteractable(on);
}

void SkillButtonEventController::OnEnter() { SetListening(true); }
void SkillButtonEventController::OnExit() { SetListening(false); }

void SkillButtonEventController::OnGesture(const Gesture& gesture) {
    // The input is fetched for each gesture because the button may have changed it. The Ref keeps
    // it alive until the call returns, even if the gesture leads to its replacement.
    if (const Ref<SkillInput> input = Button().SkillInput()) input->OnGesture(gesture, true);
}

void SkillButtonEventController::OnFingerDragIn(GestureDragIn& drag) {
    if (const Ref<SkillInput> input = Button().SkillInput()) input->OnFingerDragIn(drag);
}

void SkillButtonEventController::OnEnable() {
    ListenTo<&SkillButtonEventController::OnSkillButton>(listening_, this,
                                                         LevelEventDefine::ELE_ACTOR_SKILLBUTTON_EVENT);
}

void SkillButtonEventController::OnSkillButton(const EventArg& sender, const ActorSkillButtonArgs& change) {
    if (change.action != SkillButtonAction::CancelSkill || !ConcernsHero(sender)) return;
    const Ref<SkillInput> input = Button().SkillInput();
    // Testing the input first also covers Skill(): a button gives up its input before its skill,
    // so an input implies a skill.
    if (input && change.type == Skill()->Type && Skill()->Ready()) input->CancelSkill();
}
