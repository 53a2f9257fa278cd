#pragma once
#include "core/app/gamepad_event.h"
#include "core/panels/panel.h"
#include "core/ui/touch/ui_gesture.h"

namespace GameUI {
// An on-screen gamepad, for developers who have no real one: type ShowPanel GamePadGUI at the console.
class GamePadGUI final : public UIPanelBusinessBase {
    using Key = GamepadEvent::PadKeyCode;
    template <Key key> void OnClick() { Click(key); }
    void OnInit(UIPanel&) override;
    void OnUpdate() override;
    void Click(Key key);
    Routine PressAndRelease(Key key);
    void OnDown(const Gesture& gesture) { from_ = gesture.position; }
    void OnDrag(const Gesture& gesture);
    void OnReleased();

    Ctl<UIButton> leftStickButton{this, "LJ", click<&GamePadGUI::OnClick<Key::LeftJoystickKey>>},
        rightStickButton{this, "RJ", click<&GamePadGUI::OnClick<Key::RightJoystickKey>>},
        r1Button{this, "R1", click<&GamePadGUI::OnClick<Key::R1>>},
        leftButton{this, "Left", click<&GamePadGUI::OnClick<Key::Left>>},
        rightButton{this, "Right", click<&GamePadGUI::OnClick<Key::Right>>},
        upButton{this, "Up", click<&GamePadGUI::OnClick<Key::Up>>},
        downButton{this, "Down", click<&GamePadGUI::OnClick<Key::Down>>};
    Ctl<UIGesture> pad{this, "Pad"};
    Ctl<UIImage> thumbImage{this, "Thumb"};
    Vector2 from_, axis_;   // where the finger went down, and how far it has pushed the stick
};
}   // namespace GameUI
