#pragma once
#include "base/vector.h"
#include "core/app/gamepad_event.h"

enum class CursorVelocityLevel { Low = 1, Middle, High };

// The cursor that a gamepad moves over the screen: fast with the stick, in small steps with the D-pad.
// GamePadPanel shows it.
class GamePadCursor {
public:
    Vector2 StartPos, CurPos;   // start: on the panel; current: on the screen, set by the panel
    CursorVelocityLevel VelocityLevel = CursorVelocityLevel::Low;

    void SetEnable(bool enable);   // the cursor then rests until it is moved again
    void OnStick(const Vector2& axis);
    void OnCross(GamepadEvent::PadKeyCode key, bool down);
    void NextVelocityLevel();
    Vector2 DeltaVector();   // movement in this frame; call it once per frame

private:
    Vector2 Cross() const;
    void UpdateCursor(const Vector2& vector, bool quick);
    bool enable_ = false, quick_ = true;
    bool held_[4] = {};   // directions of the D-pad, starting with Left
    Vector2 directVector_;
    float moveTime_ = 0;   // seconds since the cursor started moving
};
