#include "engine/input/input.h"
#include "engine/engine.h"

namespace {
constexpr int fingerCount = 5;
float Angle(Vector2 v) { return std::atan2(v.y, v.x) / 0.017453292f; }
bool Has(const std::vector<std::string>& keys, std::string_view key) {
    return std::find(keys.begin(), keys.end(), key) != keys.end();
}
}   // namespace

void Input::PostFinger(int finger, bool down, Vector2 position) {
    if (finger < 0 || finger >= fingerCount) return;
    bool wasDown = fingers_[finger].down;
    for (const Event& e : events_)
        if (e.finger == finger && e.kind != Event::Over) wasDown = e.kind != Event::Up;
    if (!down && !wasDown) return;
    events_.push_back({!down ? Event::Up : wasDown ? Event::Move : Event::Down, finger, position});
}
void Input::PostHover(Vector2 position) { events_.push_back({Event::Over, 0, position}); }
void Input::PostKey(const KeyPress& press, bool down) {
    if (down) pendingPresses_.push_back(press);
    if (down ? held_.insert(press.key).second : held_.erase(press.key) > 0)
        (down ? pendingDown_ : pendingUp_).push_back(press.key);
}
void Input::PostText(std::string_view text) {
    pendingText_ += text;
    composition_.clear();
}
void Input::PostAxis(const std::string& axis, float value) { axes_[axis] = value; }

bool Input::Pressed(std::string_view key) const { return Has(down_, key); }
bool Input::Released(std::string_view key) const { return Has(up_, key); }
float Input::Axis(std::string_view name) const {
    const auto found = axes_.find(name);
    return found == axes_.end() ? 0 : found->second;
}
int Input::FingersDown() const {
    return int(
        std::count_if(std::begin(fingers_), std::end(fingers_), [](const Finger& f) { return f.down; }));
}
Vector2 Input::FingerPosition(int finger) const { return fingers_[finger].position; }

void Input::Tell(GestureKind kind, int finger, GesturePhase phase, Vector2 move, int taps) {
    const Finger& f = fingers_[finger];
    Gesture g{kind};
    g.finger = finger;
    g.position = f.position;
    g.start = f.start;
    g.move = move;
    g.phase = phase;
    g.taps = taps;
    g.seconds = f.seconds;
    OnGesture(g);
}

void Input::Take(const Event& e, float height) {
    Finger& f = fingers_[e.finger];
    if (e.kind == Event::Over) {
        const bool down = f.down;
        if (!down) f.position = e.position;
        return down ? void() : Tell(GestureKind::Hover, e.finger);
    }
    if (e.kind == Event::Down) {
        f = {true, false, false, e.position, e.position, e.position};
        return Tell(GestureKind::FingerDown, e.finger);
    }
    if (const Vector2 move = e.position - f.position; move != Vector2()) {
        f.position = e.position;
        Tell(GestureKind::FingerMotion, e.finger, GesturePhase::Updated, move);
        const bool starts = !f.dragging && (f.position - f.start).Length() > settings.dragDistance * height;
        if (starts) f.dragging = true;
        if (f.dragging) {
            const Vector2 dragged = f.position - std::exchange(f.dragged, f.position);
            Tell(GestureKind::Drag, e.finger, starts ? GesturePhase::Started : GesturePhase::Updated,
                 dragged);
        }
    }
    if (e.kind == Event::Move) return;
    // What the finger did is told before it is gone.
    const Vector2 way = f.position - f.start;
    if (f.dragging) Tell(GestureKind::Drag, e.finger, GesturePhase::Ended);
    if (f.longPressed)
        Tell(GestureKind::LongPressEnd, e.finger);
    else if (!f.dragging)
        Tell(GestureKind::Tap, e.finger, GesturePhase::None, {}, 1);
    else if (f.seconds <= settings.swipeSeconds && way.Length() > settings.swipeDistance * height)
        Tell(GestureKind::Swipe, e.finger, GesturePhase::None, way);
    f.down = false;
    Tell(GestureKind::FingerUp, e.finger);
}

// The first two fingers together.
void Input::WatchPair(float height) {
    int a = -1, b = -1;
    for (int i = 0; i < fingerCount; ++i)
        if (fingers_[i].down) (a < 0 ? a : b < 0 ? b : i) = i;
    const auto tell = [&](GestureKind kind, GesturePhase phase, float gapChange, float turn) {
        Gesture g{kind, pair_.a, pair_.b};
        g.position = (fingers_[pair_.a].position + fingers_[pair_.b].position) / 2;
        g.phase = phase;
        g.gap = pair_.gap;
        g.gapChange = gapChange;
        g.turn = turn;
        OnGesture(g);
    };
    if (b < 0 || a != pair_.a || b != pair_.b) {
        if (pair_.pinching) tell(GestureKind::Pinch, GesturePhase::Ended, 0, 0);
        if (pair_.turning) tell(GestureKind::Twist, GesturePhase::Ended, 0, 0);
        pair_ = {};
        if (b < 0) return;
        const Vector2 between = fingers_[b].position - fingers_[a].position;
        pair_ = {a, b, between.Length(), Angle(between)};
        return;
    }
    const Vector2 between = fingers_[b].position - fingers_[a].position;
    const float change = between.Length() - pair_.gap,
                turn = std::remainder(Angle(between) - pair_.angle, 360.f);
    if (change != 0 && (pair_.pinching || std::abs(change) > settings.pinchDistance * height)) {
        pair_.gap += change;
        tell(GestureKind::Pinch,
             std::exchange(pair_.pinching, true) ? GesturePhase::Updated : GesturePhase::Started, change, 0);
    }
    if (turn != 0 && (pair_.turning || std::abs(turn) > settings.turnDegrees)) {
        pair_.angle += turn;
        tell(GestureKind::Twist,
             std::exchange(pair_.turning, true) ? GesturePhase::Updated : GesturePhase::Started, 0, turn);
    }
}

void Input::OnFrame(float seconds, Vector2 screen) {
    presses_ = std::exchange(pendingPresses_, {});
    down_ = std::exchange(pendingDown_, {});
    up_ = std::exchange(pendingUp_, {});
    text_ = std::exchange(pendingText_, {});
    for (const Event& event : std::exchange(events_, {})) Take(event, screen.y);
    for (int i = 0; i < fingerCount; ++i) {
        Finger& f = fingers_[i];
        if (!f.down) continue;
        f.seconds += seconds;
        if (f.dragging || f.longPressed || f.seconds < settings.longPress) continue;
        f.longPressed = true;
        Tell(GestureKind::LongPress, i);
    }
    WatchPair(screen.y);
}

void ScriptedFinger::Press(Vector2 at) {
    at_ = at;
    Engine::Get().Input().PostFinger(finger_, true, at);
    Engine::Get().Frame(1 / 60.f);
}
void ScriptedFinger::Move(Vector2 to, int frames) {
    const Vector2 from = at_;
    for (int i = 1; i <= frames; ++i) {
        at_ = i == frames ? to : from + (to - from) * (float(i) / float(frames));
        Engine::Get().Input().PostFinger(finger_, true, at_);
        Engine::Get().Frame(1 / 60.f);
    }
}
void ScriptedFinger::Lift() {
    Engine::Get().Input().PostFinger(finger_, false, at_);
    Engine::Get().Frame(1 / 60.f);
}
