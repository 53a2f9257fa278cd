/*
 * Combines the stick and the D-pad into one direction, from which DeltaVector calculates the
 * movement of each frame.
 */
#include "core/gamepad/game_pad_cursor.h"
#include "core/app/frame_steps.h"
#include <cmath>

using GamepadEvent::PadKeyCode;

void GamePadCursor::SetEnable(bool enable) {
    enable_ = enable;
    // Releases are ignored while the cursor is disabled, so a key held now would otherwise seem
    // held later.
    std::ranges::fill(held_, false);
    UpdateCursor({}, quick_);
}

void GamePadCursor::UpdateCursor(const Vector2& vector, bool quick) {
    // Only rest resets the time; a mere change of direction keeps the speed gained.
    if (vector == Vector2()) moveTime_ = 0;
    quick_ = quick;
    directVector_ = vector;
}

Vector2 GamePadCursor::Cross() const {
    // Relies on the key codes for left, right, up and down following each other in this order.
    // Opposite keys cancel out.
    const auto [left, right, up, down] = held_;
    return {float(right - left), float(up - down)};
}

void GamePadCursor::OnStick(const Vector2& axis) {
    if (enable_) UpdateCursor(axis + Cross(), true);
}

void GamePadCursor::OnCross(PadKeyCode key, bool down) {
    if (!enable_) return;
    held_[int(key) - int(PadKeyCode::Left)] = down;
    UpdateCursor(Cross(), false);
}

void GamePadCursor::NextVelocityLevel() {
    if (enable_) VelocityLevel = CursorVelocityLevel(int(VelocityLevel) % 3 + 1);
}

// The cursor gets faster the further and the longer the stick is pushed.
Vector2 GamePadCursor::DeltaVector() {
    static constexpr float speeds[] = {0, 2, 5, 10};   // by velocity level, in UI units
    if (directVector_ == Vector2()) return {};
    moveTime_ += Engine::Get().DeltaTime();
    float accelerate = 1;
    if (quick_) {
        // A full push of length 1 gives 8, after one second 9, and 12 at most. The D-pad stays at
        // 1.
        accelerate = std::pow(directVector_.Length() + 1, 3.f);
        if (moveTime_ > 0.5f) accelerate += std::min(moveTime_, 4.f);
    }
    return directVector_.Normalized() * accelerate * speeds[int(VelocityLevel)] * FrameSteps();
}
