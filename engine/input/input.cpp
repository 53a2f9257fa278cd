/*
 * Queues what is posted and turns it into states and gestures once per frame. OnFrame clears what
 * held for the last frame only, then feeds events to Take in order until one has to wait; that one
 * and all behind it stay queued, so their order is kept. Then it reports hovering and passes the
 * fingers to Recognize. ScriptedFinger drives the same path by posting a finger and running a
 * frame.
 */
#include "engine/input/input.h"
#include "engine/engine.h"
#include <algorithm>

static constexpr std::string_view deviceAxes[] = {"Touch", "PadAside", "Away"};   // which device is used

// Other indices are dropped here, because Take uses the index unchecked.
void Input::PostFinger(int finger, bool down, Vector2 position) {
    if (finger >= 0 && finger < ScreenFingers::maxFingers)
        events_.push_back({.kind = Event::Finger, .finger = finger, .down = down, .position = position});
}

void Input::PostHover(Vector2 position) { events_.push_back({.kind = Event::Hover, .position = position}); }

void Input::PostKey(const KeyPress& press, bool down) {
    events_.push_back({.kind = Event::Key, .down = down, .press = press});
}

void Input::PostText(std::string_view text) {
    events_.push_back({.kind = Event::Text, .press{.text = std::string(text)}});
}

void Input::PostComposition(std::string_view text) {
    events_.push_back({.kind = Event::Composition, .press{.text = std::string(text)}});
}

void Input::PostAxis(const std::string& axis, float value) {
    events_.push_back({.kind = Event::Axis, .position{value, 0}, .press{.key = axis}});
}

float Input::Axis(std::string_view name) const {
    const auto found = axes_.find(name);
    return found == axes_.end() ? 0 : found->second;
}

bool Input::ScreenFingers::GetInputState(int finger, Vector2& position) {
    const Touch& touch = touches.at(finger);
    position = touch.position;
    return touch.down;
}

// False if this event, and all after it, must wait for the next frame.
bool Input::Take(Event& event) {
    KeyPress& press = event.press;
    switch (event.kind) {
    case Event::Finger: {
        ScreenFingers::Touch& touch = screen_.touches[event.finger];
        const bool same = touch.down == event.down;
        // Repeated lifts, and touches that report the same place again, change nothing and never
        // need to wait.
        if (same && (!event.down || event.position == touch.position)) break;
        // Only going down or up sets changed. Moves in one frame therefore merge, and a lift may
        // join them, but whatever follows a press or lift of this finger waits.
        if (touch.changed) return false;
        touch = {event.down, !same, event.position};
        pointer_ = event.position;
        break;
    }
    case Event::Hover: pointer_ = event.position; break;
    case Event::Key:
        if (event.down) {
            // A key that is already held repeats: it is added to presses_ but doesn't count as
            // pressed again.
            if (!Held(press.key)) {
                if (Released(press.key)) return false;
                held_.insert(press.key);
                pressed_.insert(press.key);
            }
            presses_.push_back(std::move(press));
        } else if (Held(press.key)) {
            // Without this wait, a press and release within one frame would never show as held.
            if (Pressed(press.key)) return false;
            held_.erase(press.key);
            released_.insert(std::move(press.key));
        }
        break;
    case Event::Text:
        composition_.clear();
        presses_.push_back(std::move(press));
        break;
    case Event::Composition: composition_ = std::move(press.text); break;
    case Event::Axis: {
        // The directional pad has buttons. A stick may tremble around its rest, and would hold up all else.
        const bool hasButtons = press.key.starts_with("DPad");
        float& value = axes_[press.key];
        // Only axes with buttons get into pressed_ below, so a quick tap of the directional pad
        // keeps its value for a frame.
        if (event.position.x == 0 && Pressed(press.key)) return false;
        if (hasButtons && value == 0 && event.position.x != 0) pressed_.insert(press.key);
        value = event.position.x;
        break;
    }
    }
    return true;
}

void Input::OnFrame(float seconds, Vector2 screen) {
    // A lifted finger's place is known only in the frame of its lift; after that it is (0, 0).
    for (ScreenFingers::Touch& touch : screen_.touches) {
        touch.changed = false;
        if (!touch.down) touch.position = {};
    }
    pressed_.clear();
    released_.clear();
    presses_.clear();

    const Vector2 pointer = pointer_;
    bool hasHovered = false;
    // An event that Take refuses is not popped, so it comes first in the next frame. Take may have
    // moved the key's name away, which is why the check for tab asks Pressed instead of the event.
    for (bool isLast = false; !isLast && !events_.empty() && Take(events_.front()); events_.pop_front()) {
        const Event& event = events_.front();
        hasHovered |= event.kind == Event::Hover;
        // What follows is typed into another field, or is for the controls of another device.
        isLast = (event.kind == Event::Key && event.down && Pressed("tab")) ||
                 (event.kind == Event::Axis && std::ranges::count(deviceAxes, event.press.key));
    }
    // All hovering of a frame becomes one gesture with the total move.
    if (hasHovered && pointer_ != pointer) {
        Gesture g{GestureKind::Hover};
        g.position = g.start = pointer_;
        g.move = pointer_ - pointer;
        Tell(g);
    }
    // The screen's touches were updated above even if another provider is in use, so they are
    // current when it is removed.
    Recognize(provider_ ? *provider_ : screen_, seconds, screen.y);
}

// The frame runs at once, so listeners have heard the gestures when this returns.
void ScriptedFinger::Post(bool down) {
    Engine::Get().Input().PostFinger(finger_, down, position_);
    Engine::Get().Frame(1 / 60.f);
}

void ScriptedFinger::Press(Vector2 position) {
    position_ = position;
    Post(true);
}

void ScriptedFinger::Move(Vector2 to, int frames) {
    const Vector2 from = position_;
    for (int i = 1; i <= frames; ++i) {
        // The last step takes `to` itself, free of rounding. From 100 to 300 in 4 frames goes
        // through 150, 200 and 250.
        position_ = i == frames ? to : from + (to - from) * (float(i) / float(frames));
        Post(true);
    }
}

void ScriptedFinger::Lift() { Post(false); }
