/*
 * Turns the fingers' states, read once per frame from a FingerProvider, into gestures for
 * listeners. Recognize compares the new state of each finger with the stored one, reports downs
 * and motions, and lets Follow judge each finger alone and FollowPair the first two together.
 * FingerUp is held back until both are done. What a finger has done so far stays in its Finger
 * until it goes down again, which resets it.
 */
#include "engine/input/gestures.h"
#include "base/log.h"
#include "engine/scene_object.h"

namespace {
// In degrees from -180 to 180, counter-clockwise from the right, as y points up.
float Angle(Vector2 v) { return ToDegrees(std::atan2(v.y, v.x)); }

Gesture MakeGesture(GestureKind kind, const GestureRecognizer::Finger& finger) {
    Gesture g{kind, finger.index};
    g.position = finger.position;
    g.start = finger.start;
    g.move = finger.move;
    g.seconds = finger.seconds;
    return g;
}
}   // namespace

// A listener's exception ends here, so that the finger states are still brought up to date and
// later gestures are still reported.
template <class... Args> void GestureRecognizer::Call(Multicast<Args...>& listeners, Args... args) {
    try {
        listeners(args...);
    } catch (const std::exception& e) {
        EngineError("A gesture listener failed: {0}", e.what());
    }
}

void GestureRecognizer::Tell(const Gesture& gesture) { Call<const Gesture&>(OnGesture, gesture); }

void GestureRecognizer::Recognize(FingerProvider& provider, float seconds, float height) {
    // Ask for all fingers before reporting anything: a listener may destroy the provider.
    now_.assign(std::max(fingers_.size(), std::size_t(provider.MaxSimultaneousFingers())), {});
    // Fingers that this provider doesn't have keep the default, up at (0, 0). So when a provider
    // with fewer fingers takes over, those that were down get lifted.
    for (int i = 0; i < provider.MaxSimultaneousFingers(); ++i)
        now_[i].down = provider.GetInputState(i, now_[i].position);
    while (fingers_.size() < now_.size()) fingers_.push_back({int(fingers_.size())});

    std::vector<int> lifted;
    for (Finger& f : fingers_) {
        const auto [down, position] = now_[f.index];
        const bool wasDown = std::exchange(f.down, down);
        f.phase = FingerPhase::None;
        // A new finger starts afresh, with no time, path or drag from its last use. It skips
        // Follow in this frame, so a tap takes at least two frames.
        if (!wasDown) {
            if (!down) continue;
            f = {f.index, FingerPhase::Begin, true, position, position};
            f.lastDragPosition = position;
            Tell(MakeGesture(GestureKind::FingerDown, f));
            continue;
        }
        f.seconds += seconds;
        // A lifted finger at (0, 0) has no known place, so it keeps its last position instead of
        // jumping to the corner.
        const bool hasMoved = position != f.position && (down || position != Vector2());
        // Must precede the change of f.position. A finger lifted without moving keeps the move of
        // the frame before, which FingerUp then reports.
        if (down || hasMoved) f.move = position - f.position;
        if (hasMoved) {
            f.position = position;
            Tell(MakeGesture(GestureKind::FingerMotion, f));
        }
        if (down)
            f.phase = hasMoved ? FingerPhase::Moving : FingerPhase::Held;
        else
            lifted.push_back(f.index);
        Follow(f, hasMoved, height);
    }
    FollowPair(height);
    for (const int finger : lifted) Tell(MakeGesture(GestureKind::FingerUp, fingers_[finger]));
    Call<std::span<const Finger>>(OnFingers, fingers_);
}

void GestureRecognizer::Follow(Finger& f, bool hasMoved, float height) {
    // This is the straight way from the start, not the length of the path. On a screen 720 pixels
    // high, a drag starts beyond 10.8 pixels and a long press ends beyond 50.4.
    const Vector2 movement = f.position - f.start;
    const float distance = movement.Length() / height;

    // The first drag event covers the whole way since the finger went down, as lastDragPosition
    // starts there. Ended usually has no move, because Updated or Started has just consumed it.
    const auto drag = [&](GesturePhase phase) {
        Gesture g = MakeGesture(GestureKind::Drag, f);
        g.move = f.position - std::exchange(f.lastDragPosition, f.position);
        g.phase = phase;
        Tell(g);
    };
    if (f.dragging && hasMoved)
        drag(GesturePhase::Updated);
    else if (!f.dragging && distance > settings.dragDistance) {
        f.dragging = true;
        drag(GesturePhase::Started);
    }

    // movedAway stays set until the finger goes down again: coming back can't start a long press,
    // and LongPressEnd is told only once. A finger that drags a little, between the two distances,
    // can still make a long press.
    if (!f.movedAway) {
        f.movedAway = distance > settings.longPressDistance;
        const bool isHeld = f.down && !f.movedAway;
        if (isHeld && !f.longPressed && f.seconds >= settings.longPress) {
            f.longPressed = true;
            Tell(MakeGesture(GestureKind::LongPress, f));
        } else if (!isHeld && f.longPressed) {
            Tell(MakeGesture(GestureKind::LongPressEnd, f));
        }
    }
    if (hasMoved && !shapes.empty()) {
        if (f.path.empty()) f.path.push_back(f.start);
        f.path.push_back(f.position);
    }
    if (f.down) return;

    // Time doesn't matter here: a long press without a drag also ends with a tap.
    if (!f.dragging) {
        Gesture g = MakeGesture(GestureKind::Tap, f);
        g.taps = 1;
        return Tell(g);
    }
    drag(GesturePhase::Ended);
    if (f.seconds <= settings.swipeSeconds && distance > settings.swipeDistance) {
        Gesture g = MakeGesture(GestureKind::Swipe, f);
        g.move = movement;
        // Each direction covers 45 degrees around its middle. An angle of -45 gives -1 + 8 = 7,
        // LowerRight; both 180 and -180 give 4, Left.
        g.direction = SwipeDirection((std::lround(Angle(movement) / 45) + 8) % 8);
        Tell(g);
    }
    // A shape must exceed the minimum, and of equally similar ones the first wins. A quick line
    // can be reported as a swipe and as a shape.
    float bestSimilarity = settings.minShapeSimilarity;
    Gesture drawn = MakeGesture(GestureKind::PointCloud, f);
    for (const DrawnShape& shape : shapes)
        if (const float similarity = Similarity(f.path, shape.points); similarity > bestSimilarity) {
            bestSimilarity = similarity;
            drawn.shape = shape.name;
        }
    if (!drawn.shape.empty()) Tell(drawn);
}

// Gestures of the first two fingers together.
void GestureRecognizer::FollowPair(float height) {
    // The two lowest indices that are down, not the two that came first.
    int a = -1, b = -1;
    for (const Finger& f : fingers_) {
        if (!f.down) continue;
        if (a < 0)
            a = f.index;
        else if (b < 0)
            b = f.index;
    }
    // Reads the fingers of pair_, so a gesture must be ended before pair_ is replaced. A lifted
    // finger still has its last position.
    const auto tell = [&](GestureKind kind, bool& running, GesturePhase phase, float gapChange, float turn) {
        const Finger &first = fingers_[pair_.a], &second = fingers_[pair_.b];
        Gesture g{kind, pair_.a, pair_.b};
        g.position = (first.position + second.position) / 2;
        g.start = (first.start + second.start) / 2;
        g.phase = phase;
        g.gap = pair_.gap;
        g.gapChange = gapChange;
        g.turn = turn;
        running = phase != GesturePhase::Ended;
        Tell(g);
    };
    if (pair_.b >= 0 && (a != pair_.a || b != pair_.b)) {
        if (pair_.pinching) tell(GestureKind::Pinch, pair_.pinching, GesturePhase::Ended, 0, 0);
        if (pair_.turning) tell(GestureKind::Twist, pair_.turning, GesturePhase::Ended, 0, 0);
        pair_ = {};
    }
    if (b < 0) return;
    const Vector2 between = fingers_[b].position - fingers_[a].position;
    // A new pair measures from where its fingers are now, so it reports no change in its first
    // frame.
    if (pair_.b < 0) pair_ = {a, b, between.Length(), Angle(between)};
    const auto phase = [](bool running) { return running ? GesturePhase::Updated : GesturePhase::Started; };
    const float change = between.Length() - pair_.gap;
    // Takes the shorter way round: from 170 to -170 degrees is a turn of 20, not -340.
    const float turn = std::remainder(Angle(between) - pair_.angle, 360.f);
    // Until the pinch starts, pair_.gap stays as it was, so slow changes add up to the threshold
    // and Started reports their sum. After that any change counts. The turn below works alike.
    if (change != 0 && (pair_.pinching || std::abs(change) > settings.pinchDistance * height)) {
        pair_.gap += change;
        tell(GestureKind::Pinch, pair_.pinching, phase(pair_.pinching), change, 0);
    }
    if (turn != 0 && (pair_.turning || std::abs(turn) > settings.turnDegrees)) {
        pair_.angle += turn;
        tell(GestureKind::Twist, pair_.turning, phase(pair_.turning), 0, turn);
    }
}
