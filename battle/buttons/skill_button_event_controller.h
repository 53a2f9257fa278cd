#pragma once
#include "battle/buttons/skill_button_controller.h"
#include "core/ui/touch/ui_gesture.h"

// Hands all that fingers do on a button to its skill's input, which aims and casts.
class SkillButtonEventController final : public SkillButtonController {
public:
    void OnEnter() override;
    void OnExit() override;

protected:
    void OnInit() override;
    void OnEnable() override;

private:
    void Listen(bool on);
    void OnGesture(const Gesture& gesture);
    void OnFingerDragIn(GameUI::GestureDragIn& drag);
    void _OnSkillButton(const EventArg& sender, const EventArg& args);
    Ref<GameUI::UIGesture> uIGesture_;   // the part of the button that hears fingers
};

// Tells of fingers that press a button, and of those that keep it pressed: a tool in the layout of a button.
class LongPressEventTrigger final : public GameUI::UIToolComponent {
public:
    HAS_FIELDS;
    bool isLongPressEnabled = false;
    float durationThreshold = 1;   // seconds
    Weak<GameUI::UIImage> Icon;
    Multicast<int> onPressDown, onLongPress, onPressUp;   // with the finger; none comes up after a long press

    void OnInit(GameUI::UIComponent& host) override;
    void OnUpdate(float elapse) override;

private:
    void OnPointerDown(const Gesture& gesture);
    void OnPointerUp(const Gesture& gesture);
    int FingerID_ = -1;
    bool isPointerDown_ = false, longPressTriggered_ = false;
    double timePressStarted_ = 0;
};
