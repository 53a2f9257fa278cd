#pragma once
#include "core/app/gamepad_event.h"
#include "core/panels/panel.h"
#include "core/ui/touch/ui_gesture.h"

// An on-screen gamepad, for developers who have no real one: type ShowPanel GamePadGUI at the console.
class GamePadGUI final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using Key = GamepadEvent::PadKeyCode;
    template <Key key> void OnClick() { Click(key); }
    void OnInit(GameUI::UIPanel&) override;
    void OnUpdate() override;
    void Click(Key key);
    Routine PressAndRelease(Key key);
    void OnDown(const Gesture& gesture) { from_ = gesture.position; }
    void OnDrag(const Gesture& gesture);
    void OnReleased(const Gesture&);

    Ctl<GameUI::UIButton> leftStick{this, "LJ", GameUI::click<&GamePadGUI::OnClick<Key::LeftJoystickKey>>},
        rightStick{this, "RJ", GameUI::click<&GamePadGUI::OnClick<Key::RightJoystickKey>>},
        r1{this, "R1", GameUI::click<&GamePadGUI::OnClick<Key::R1>>},
        left{this, "Left", GameUI::click<&GamePadGUI::OnClick<Key::Left>>},
        right{this, "Right", GameUI::click<&GamePadGUI::OnClick<Key::Right>>},
        up{this, "Up", GameUI::click<&GamePadGUI::OnClick<Key::Up>>},
        down{this, "Down", GameUI::click<&GamePadGUI::OnClick<Key::Down>>};
    Ctl<GameUI::UIGesture> pad{this, "Pad"};
    Ctl<GameUI::UIImage> thumb{this, "Thumb"};
    Vector2 from_, axis_;   // where the finger went down, and how far it has pushed the stick
};
