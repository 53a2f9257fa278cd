#pragma once
#include "base/vector.h"
#include "core/app/gamepad_event.h"

enum class CursorVelocityLevel { Low = 1, Middle, High };

// The cursor that a gamepad moves over the screen: quickly by the stick, a bit at a time by the cross.
// GamePadPanel shows it.
class GamePadCursor {
public:
    Vector2 StartPos, CurPos;   // on the panel, where it begins; on the screen, as the panel says
    CursorVelocityLevel VelocityLevel = CursorVelocityLevel::Low;

    void SetEnable(bool enable);   // it stands still until it is moved again
    void OnStick(const Vector2& axis);
    void OnCross(GamepadEvent::PadKeyCode key, bool down);
    void NextVelocityLevel();
    Vector2 DeltaVector();   // how far it moves in this frame: ask once

private:
    Vector2 Cross() const;
    void UpdateCursor(const Vector2& vector, bool quick);
    bool enable_ = false, quick_ = true;
    bool held_[4] = {};   // ends of the cross, from Left on
    Vector2 directVector_;
    float moveTime_ = 0;   // seconds in which it moved without a pause
};
