#include "battle/buttons/skill_button_event_controller.h"
#include "core/events/game_event_manager.h"
#include "core/events/level.h"
#include "core/ui/ui_tools.h"

using namespace GameUI;

void SkillButtonEventController::OnInit() {
    if (UIComponent* const root = Model().Root())
        uIGesture_ = UIToolsOld::FindComponent<UIGesture>("UIGestureHotArea", root->Owner());
}
void SkillButtonEventController::Listen(bool on) {
    if (!uIGesture_) return;
    UIGesture& area = *uIGesture_;
    const auto each = [on](auto& heard, const auto& listener) {
        on ? heard.Add(listener) : heard.Remove(listener);
    };
    for (UIGesture::Heard* const heard :
         {&area.onTouchDown, &area.onTouchUp, &area.onTouchDrag, &area.onTouchPointCloud, &area.onTouchSwipe,
          &area.onTouchTap, &area.onTouchMotion, &area.onPointHover})
        each(*heard, bind<&SkillButtonEventController::OnGesture>(this));
    each(area.onTouchDragIn, bind<&SkillButtonEventController::OnFingerDragIn>(this));
    area.SetActive(on);
    area.SetInteractable(on);
}
void SkillButtonEventController::OnEnter() { Listen(true); }
void SkillButtonEventController::OnExit() { Listen(false); }

void SkillButtonEventController::OnGesture(const Gesture& gesture) {
    if (const Ref<SkillInput> input = Button().SkillInput()) input->OnGesture(gesture, true);
}
void SkillButtonEventController::OnFingerDragIn(GestureDragIn& drag) {
    if (const Ref<SkillInput> input = Button().SkillInput()) input->OnFingerDragIn(drag);
}

void SkillButtonEventController::OnEnable() {
    GameEventManager::Instance().AddEventListener(
        LevelEventDefine::ELE_ACTOR_SKILLBUTTON_EVENT,
        listening_.bind<&SkillButtonEventController::_OnSkillButton>(this));
}
void SkillButtonEventController::_OnSkillButton(const EventArg& sender, const EventArg& args) {
    const auto* const change = args.As<ActorSkillButtonArgs>();
    if (!change || change->action != SkillButtonAction::CancelSkill || !IsHero(sender)) return;
    const Ref<SkillInput> input = Button().SkillInput();
    if (input && change->type == Skill()->Type && Skill()->Ready()) input->CancelSkill();
}

FIELDS(LongPressEventTrigger, FIELD(isLongPressEnabled), FIELD(durationThreshold), FIELD(Icon))

void LongPressEventTrigger::OnInit(UIComponent& host) {
    UIToolComponent::OnInit(host);
    auto* const area = dynamic_cast<UIGesture*>(&host);
    if (!area) return GameLogging::Error("{0} has no gestures for a long press", host.Name());
    area->onTouchDown.Add(bind<&LongPressEventTrigger::OnPointerDown>(this));
    area->onTouchUp.Add(bind<&LongPressEventTrigger::OnPointerUp>(this));
}
void LongPressEventTrigger::OnPointerDown(const Gesture& gesture) {
    FingerID_ = gesture.finger;
    onPressDown(FingerID_);
    timePressStarted_ = Engine::Get().GameTime();
    isPointerDown_ = true;
    longPressTriggered_ = false;
}
void LongPressEventTrigger::OnUpdate(float) {
    if (!isLongPressEnabled || !isPointerDown_ || longPressTriggered_) return;
    if (Engine::Get().GameTime() - timePressStarted_ <= durationThreshold) return;
    longPressTriggered_ = true;
    onLongPress(FingerID_);
}
void LongPressEventTrigger::OnPointerUp(const Gesture& gesture) {
    if (gesture.finger != FingerID_) return;
    isPointerDown_ = false;
    if (!longPressTriggered_ || !isLongPressEnabled) onPressUp(FingerID_);
}
