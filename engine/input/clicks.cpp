#include "engine/input/clicks.h"
#include <algorithm>

// The first click may cause a frame that takes a second, for example by opening a screen. Clicks made
// meanwhile arrive late and aren't meant for that screen, so this frame counts as short. Later slow frames
// count in full.
void Clicks::OnFrame(std::uint32_t milliseconds, float height) {
    constexpr std::uint32_t longest = 100;
    height_ = height;
    first_.age += first_.isDone ? milliseconds : std::min(milliseconds, longest);
    if (first_.isLifted && !input_.IsDown(first_.finger)) first_.isDone = true;
}
void Clicks::Press(int finger, Vector2 place) {
    constexpr std::uint32_t atOnce = 300, soon = 500;   // milliseconds
    const bool again = first_.isClick && finger == first_.finger && first_.age < soon &&
                       Distance(place, first_.place) < Near();
    // Further clicks are intentional.
    if (!again) first_ = {.isClick = true, .finger = finger, .place = place};
    input_.PostAxis("DoubleClick", !again ? 0 : first_.age < atOnce ? 1 : 0.5f);
    input_.PostFinger(finger, true, place);
}
void Clicks::Move(int finger, Vector2 place) {
    // It has become a drag.
    if (finger == first_.finger && Distance(place, first_.place) >= Near()) first_.isClick = false;
    input_.PostFinger(finger, true, place);
}
void Clicks::Lift(int finger, Vector2 place) {
    if (finger == first_.finger) first_.isLifted = true;
    input_.PostFinger(finger, false, place);
    input_.PostAxis("DoubleClick", 0);
}
