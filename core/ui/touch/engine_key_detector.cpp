/*
 * Polls the engine's gamepad input once per update and raises game events for what has changed.
 * Sticks and D-pad are read as axes and compared with the values kept from the previous update in
 * sticks_ and cross_. For buttons the input itself reports the moment of pressing and releasing.
 * IsKeyDown, Stick and StickAngle can also be asked directly.
 */
#include "core/ui/touch/engine_key_detector.h"
#include "core/app/gamepad_args.h"
#include "core/events/game_event_manager.h"
#include "core/ui/events.h"
#include "engine/engine.h"
#include <cmath>

using namespace GamepadEvent;
using enum PadKeyCode;

// The engine's numbers do not follow the order of the codes: L2 is button 6 and R1 is button 5.
static constexpr std::pair<PadKeyCode, const char*> buttons[] = {{A, "joystick button 0"},
                                                                 {B, "joystick button 1"},
                                                                 {X, "joystick button 2"},
                                                                 {Y, "joystick button 3"},
                                                                 {L1, "joystick button 4"},
                                                                 {L2, "joystick button 6"},
                                                                 {R1, "joystick button 5"},
                                                                 {R2, "joystick button 7"},
                                                                 {LeftJoystickKey, "joystick button 8"},
                                                                 {RightJoystickKey, "joystick button 9"}};

// The directions of the D-pad are not in the table, since they are axes, so for them this returns
// false.
bool EngineKeyDetector::IsKeyDown(PadKeyCode key) {
    const auto* const button = std::ranges::find(buttons, key, &std::pair<PadKeyCode, const char*>::first);
    return button != std::end(buttons) && Engine::Get().Input().Held(button->second);
}

Vector2 EngineKeyDetector::Stick(PadJoystickIndex index) {
    // The index of the stick selects the row, so the rows must stay in the order of
    // PadJoystickIndex.
    static constexpr const char* axes[][2] = {{"Horizontal", "Vertical"}, {"RStickX", "RStickY"}};
    const auto& [x, y] = axes[int(index)];
    const Input& input = Engine::Get().Input();
    return {input.Axis(x), input.Axis(y)};
}

// Gives degrees from 0 up to 360, counted from the positive x axis towards positive y. An axis of
// 0, -1 yields -90 and so becomes 270. The value -1 stands for a centered stick, which has no
// direction.
float EngineKeyDetector::StickAngle(const Vector2& axis) {
    if (axis == Vector2()) return -1;
    const float angle = ToDegrees(std::atan2(axis.y, axis.x));
    return angle < 0 ? angle + 360 : angle;
}

void EngineKeyDetector::SendJoystickEvent(PadJoystickIndex index, const Vector2& axis) {
    GamepadJoystickArgs args{index, axis.x, axis.y, StickAngle(axis)};
    Raise(LevelEventDefine::ELE_GAMEPAD_JOYSTICK_EVENT, args);
}

void EngineKeyDetector::SendKeyEvent(PadKeyCode code, PadKeyEvent keyEvent) {
    GamepadKeyArgs args{code, keyEvent, keyEvent == PadKeyEvent::Down ? 1.f : 0.f};
    Raise(LevelEventDefine::ELE_GAMEPAD_KEY_EVENT, args);
}

void EngineKeyDetector::OnUpdate() {
    const Input& input = Engine::Get().Input();
    for (const PadJoystickIndex index : {PadJoystickIndex::LeftJoystick, PadJoystickIndex::RightJoystick}) {
        const Vector2 now = Stick(index);
        // A stick held still sends nothing, while its return to the center is sent once, with the
        // angle -1.
        if (now != std::exchange(sticks_[int(index)], now)) SendJoystickEvent(index, now);
    }
    // The D-pad is a stick with buttons at its ends; up is negative.
    const Vector2 cross{input.Axis("DPadX"), input.Axis("DPadY")}, before = std::exchange(cross_, cross);
    static constexpr std::pair<PadKeyCode, Vector2> ends[] = {
        {Left, {-1, 0}}, {Right, {1, 0}}, {Up, {0, -1}}, {Down, {0, 1}}};
    for (const auto& [key, side] : ends) {
        // Measures how far the stick leans to that side. For 1, -1 both Right and Up give 1 and
        // count as pressed, while Left and Down give -1.
        const auto pressed = [&](const Vector2& stick) { return stick.x * side.x + stick.y * side.y > 0.1f; };
        // Going from left to right within one update sends Up for Left and then Down for Right.
        if (pressed(cross) != pressed(before))
            SendKeyEvent(key, pressed(cross) ? PadKeyEvent::Down : PadKeyEvent::Up);
    }
    for (const auto& [key, name] : buttons)
        if (input.Pressed(name))
            SendKeyEvent(key, PadKeyEvent::Down);
        else if (input.Released(name))
            SendKeyEvent(key, PadKeyEvent::Up);
}
