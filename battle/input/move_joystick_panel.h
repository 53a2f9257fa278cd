#pragma once
#include "battle/actors/character.h"
#include "core/panels/panel.h"
#include "core/settings/setting_types.h"
#include "core/ui/touch/joystick.h"
#include "core/ui/touch/ui_gesture.h"

namespace GameUI {
// The joystick that steers the player's hero. It rests in its corner, moves to where a finger touches, and
// follows it. When that finger is lifted, the next one still on the panel takes over.
class BattleMoveJoystickPanel final : public UIPanelBusinessBase,
                                      public IAliveEvent,
                                      public IActivePlayerEvent {
    using This = BattleMoveJoystickPanel;
    Ctl<UIGesture> area{this, "Area"};
    Ctl<Joystick> joystick{this, "Joystick"};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;

    void OnTouchDown(const Gesture& gesture);
    void OnTouchMotion(const Gesture& gesture);
    void OnTouchUp(const Gesture& gesture);
    void OnStickMove(Vector2 axis, float angle);
    void OnStickEnd();
    void OnActivePlayerChange(ActorRef hero, ActorRef) override;
    void OnAliveChange(bool, bool) override { Refresh(); }
    void Refresh();
    void StartJoystick(int finger);
    void Stop();
    void ReleaseJoystick();

    static constexpr Vector2 anchorPosition{185, 180};
    std::vector<int> fingers_;   // fingers on the panel, in order; the first one has the joystick
    Vector2 touch_;              // position of the latest touch
    bool isSteering_ = false;    // false: touches wait
    Subscriptions heroListening_;
};
}   // namespace GameUI
