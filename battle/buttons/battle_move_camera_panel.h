#pragma once
#include "battle/actors/character.h"
#include "core/panels/panel.h"
#include "core/settings/setting_types.h"
#include "core/ui/touch/joystick.h"
#include "core/ui/touch/ui_gesture.h"

namespace GameUI {
// The area behind all other controls of a battle, where the player moves the camera: by dragging or with a
// joystick, depending on the settings. While the hero is dead, the scene gets these touches.
class BattleMoveCameraPanel final : public UIPanelBusinessBase,
                                    public IAliveEvent,
                                    public IActivePlayerEvent {
    using This = BattleMoveCameraPanel;
    // `videoAction`: for recording videos.
    Ctl<UIGesture> uiGesture{this, "Area"}, videoAction{this, "VideoAction"};
    Ctl<Joystick> joystick{this, "Joystick"};

    void OnStart() override;
    void OnEnd() override;

    void OnActivePlayerChange(ActorRef hero, ActorRef) override;
    void OnAliveChange(bool, bool) override { Refresh(); }
    void Refresh();
    void OnFingerDown(const Gesture& gesture);
    void OnDrag(const Gesture& gesture);
    void OnFingerUp(const Gesture& gesture);
    void Stop();
    void OnJoystick(Vector2 axis);
    void OnVideoGesture(bool shown) { videoAction->SetActive(shown); }
    void OnVideoPinch(const Gesture& gesture);
    void OnVideoDrag(const Gesture& gesture);

    int finger_ = -1;   // the finger that moves the camera
    Subscriptions running_, heroListening_;
};
}   // namespace GameUI
