#pragma once
#include "base/context.h"
#include "core/panels/panel.h"
#include "core/settings/setting_types.h"
#include "core/ui/touch/joystick.h"
#include "core/ui/touch/ui_gesture.h"

// The ground below all other controls of a battle: there the player looks about on the map, by dragging it
// or with a stick, as he likes it best. While his hero is dead he always drags.
class BattleMoveCameraPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    Ctl<GameUI::UIGesture> uiGesture{this, "Area"},
        videoAction{this, "VideoAction"};   // for those who make films
    Ctl<GameUI::Joystick> joystick{this, "Joystick"};

    void OnStart() override;
    void OnEnd() override { running_.Clear(); }

    void OnOperatorMode(ESkillInputType mode, ESkillInputType) {   // a mouse points at the ground
        uiGesture->SetActive(mode != ESkillInputType::ESIT_Click);
    }
    void OnFingerDown(const Gesture& gesture);
    void OnDrag(const Gesture& gesture);
    void OnFingerUp(const Gesture& gesture);
    void OnJoystick(Vector2 axis, float angle);
    void OnVideoGesture(bool shown) { videoAction->SetActive(shown); }
    void OnVideoPinch(const Gesture& gesture);
    void OnVideoDrag(const Gesture& gesture);

    int FingerID_ = -1;   // that moves the camera
    Subscriptions running_;
};
