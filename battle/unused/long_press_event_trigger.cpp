/*
 * Turns the touches of a UIGesture into press, long press and release events. Touching down stores
 * the finger and the time, OnUpdate reports a long press at most once per touch, and lifting ends
 * the touch.
 */
#include "battle/unused/long_press_event_trigger.h"
#include "base/game_logging.h"
#include "core/ui/touch/ui_gesture.h"
#include "engine/engine.h"

using namespace GameUI;

FIELDS(LongPressEventTrigger, FIELD(isLongPressEnabled), FIELD(durationThreshold), FIELD(Icon))

void LongPressEventTrigger::OnInit(UIComponent& host) {
    UIToolComponent::OnInit(host);
    auto* const area = dynamic_cast<UIGesture*>(&host);
    // No handlers are connected in this case, so isPointerDown_ stays false and OnUpdate does
    // nothing.
    if (!area) return GameLogging::Error("{0} can't detect long presses: it isn't a UIGesture", host.Name());
    area->onTouchDown.Add(bind<&LongPressEventTrigger::OnPointerDown>(this));
    area->onTouchUp.Add(bind<&LongPressEventTrigger::OnPointerUp>(this));
}

void LongPressEventTrigger::OnPointerDown(const Gesture& gesture) {
    finger_ = gesture.finger;
    onPressDown(finger_);
    timePressStarted_ = Engine::Get().GameTime();
    isPointerDown_ = true;
    longPressTriggered_ = false;
}

void LongPressEventTrigger::OnUpdate(float) {
    if (!isLongPressEnabled || !isPointerDown_ || longPressTriggered_) return;
    if (Engine::Get().GameTime() - timePressStarted_ <= durationThreshold) return;
    longPressTriggered_ = true;
    onLongPress(finger_);
}

void LongPressEventTrigger::OnPointerUp(const Gesture& gesture) {
    // Lifting some other finger doesn't end the press.
    if (gesture.finger != finger_) return;
    isPointerDown_ = false;
    // While long presses are disabled, a release is reported however long the touch lasted.
    if (!longPressTriggered_ || !isLongPressEnabled) onPressUp(finger_);
}
