/*
 * Turns touches on a panel into gamepad events. A button sends its key down and shortly afterwards
 * up, while a drag on the pad sets axis_, which is sent with each update, so a resting finger
 * keeps the stick pushed and a release sends zero.
 */
#include "platform/diagnostics/game_pad_gui.h"
#include "core/ui/touch/engine_key_detector.h"
#include "core/ui/ui_root.h"

using namespace GameUI;
using namespace GamepadEvent;

void GamePadGUI::OnInit(UIPanel&) {
    pad->onTouchDown.Add(bind<&GamePadGUI::OnDown>(this));
    pad->onTouchDrag.Add(bind<&GamePadGUI::OnDrag>(this));
    pad->onTouchUp.Add(bind<&GamePadGUI::OnReleased>(this));
}

void GamePadGUI::Click(PadKeyCode key) { Core()->Coroutine().Start(PressAndRelease(key)); }

Routine GamePadGUI::PressAndRelease(PadKeyCode key) {
    EngineKeyDetector::SendKeyEvent(key, PadKeyEvent::Down);
    co_await Seconds{0.01f};
    EngineKeyDetector::SendKeyEvent(key, PadKeyEvent::Up);
}

void GamePadGUI::OnDrag(const Gesture& gesture) {
    constexpr float maxDistance = 100;   // screen units until the stick is fully pushed
    axis_ = (gesture.position - from_) / (UIRoot::Instance().Scale() * maxDistance);
    // A longer push keeps its direction but is cut to length 1: (3, 4) becomes (0.6, 0.8).
    if (const float length = axis_.Length(); length > 1) axis_ = axis_ / length;
    thumbImage->UiRect().SetPositionUi(axis_ * maxDistance);
}

void GamePadGUI::OnReleased() {
    axis_ = {};
    thumbImage->UiRect().SetPositionUi({});
}

void GamePadGUI::OnUpdate() { EngineKeyDetector::SendJoystickEvent(PadJoystickIndex::LeftJoystick, axis_); }
