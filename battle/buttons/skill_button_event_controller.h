#pragma once
#include "battle/buttons/skill_button_controller.h"
#include "core/ui/touch/ui_gesture.h"

// Passes all gestures on a button to its skill's input, which aims and casts.
class SkillButtonEventController final : public SkillButtonController {
public:
    void OnEnter() override;
    void OnExit() override;

protected:
    void OnInit() override;
    void OnEnable() override;

private:
    void SetListening(bool on);
    void OnGesture(const Gesture& gesture);
    void OnFingerDragIn(GameUI::GestureDragIn& drag);
    void OnSkillButton(const EventArg& sender, const ActorSkillButtonArgs& change);
    Ref<GameUI::UIGesture> gesture_;   // the part of the button that receives touches
};
