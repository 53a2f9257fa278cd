#include "engine/input/clicks.h"
#include <algorithm>

float DoubleClick(std::int64_t milliseconds, float distance, float screenHeight) {
    constexpr int fastMs = 300, slowMs = 500;
    if (milliseconds >= slowMs || distance >= screenHeight / 20) return 0;
    return milliseconds < fastMs ? 1 : 0.5f;
}

// The first click may cause a frame that takes a second, for example by opening a screen. Clicks made
// meanwhile arrive late and aren't meant for that screen, so this frame counts as short. Later slow frames
// count in full.
void Clicks::OnFrame(std::uint32_t milliseconds, float height) {
    constexpr std::uint32_t maxFrameMs = 100;
    height_ = height;
    first_.ageMs += first_.isDone ? milliseconds : std::min(milliseconds, maxFrameMs);
    if (first_.isLifted && !input_.IsDown(first_.finger)) first_.isDone = true;
}

void Clicks::Press(int finger, Vector2 place) {
    const bool followsClick = first_.isClick && finger == first_.finger;
    const float doubleClick =
        followsClick ? DoubleClick(first_.ageMs, Distance(place, first_.place), height_) : 0;
    // Further clicks are intentional.
    if (doubleClick == 0) first_ = {.isClick = true, .finger = finger, .place = place};
    input_.PostAxis("DoubleClick", doubleClick);
    input_.PostFinger(finger, true, place);
}

void Clicks::Move(int finger, Vector2 place) {
    // It has become a drag.
    if (finger == first_.finger && DoubleClick(0, Distance(place, first_.place), height_) == 0)
        first_.isClick = false;
    input_.PostFinger(finger, true, place);
}

void Clicks::Lift(int finger, Vector2 place) {
    if (finger == first_.finger) first_.isLifted = true;
    input_.PostFinger(finger, false, place);
    input_.PostAxis("DoubleClick", 0);
}

void Clicks::UseTouchScreen(bool use) {
    if (std::exchange(usesTouchScreen_, use) != use) input_.PostAxis("Touch", use ? 1 : 0);
}

void Clicks::UseKeyboard() {
    if (std::ranges::any_of(input_.Fingers(), &GestureRecognizer::Finger::down)) return;
    PutPadAside(true);
    UseTouchScreen(false);
}

void Clicks::PutPadAside(bool aside) {
    if (std::exchange(isPadAside_, aside) != aside) input_.PostAxis("PadAside", aside ? 1 : 0);
}
