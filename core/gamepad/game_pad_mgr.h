#pragma once
#include "base/notifier.h"
#include "base/singleton.h"
#include "core/gamepad/game_pad_cursor.h"
#include "engine/input/gestures.h"

enum class GamePadMode {
    None,     // the gamepad hasn't been used for a while
    Cursor,   // it moves a cursor, which acts as a finger while R1 is held
    GamePad   // it controls the battle
};

class GamePadMgr : public TDataSingleton<GamePadMgr> {
public:
    TSimpleNotifierEnum<GamePadMode> Mode;
    // Mode that a battle returns to when the gamepad is used again.
    GamePadMode BattleLastMode = GamePadMode::GamePad;
    ::GamePadCursor GamePadCursor;
    std::int64_t RecvTime = 0;      // time of the last gamepad input, by the client's clock; 0: none yet
    bool IsBattleCovered = false;   // a window covers the battle's controls; set by the battle

    bool IsDown() const { return isDown_; }   // the cursor is pressed, like a finger
    void SetDownState(bool down);
    void Point();                // tells the engine where the cursor is, as a mouse does
    bool TimeOut() const;        // there was no gamepad input for a while
    bool IsPlayedWith() const;   // the player has used it, and no other device since

protected:
    void OnLoad() override { BattleLastMode = GamePadMode::GamePad; }
    void OnUnload() override;

private:
    bool isDown_ = false;
};

// Reports the cursor as the first finger while it is pressed. Otherwise, and for all other fingers, it
// reports the touches on the screen.
class FGGamepadInputProvider final : public FingerProvider {
public:
    int MaxSimultaneousFingers() const override;
    bool GetInputState(int finger, Vector2& position) override;

private:
    int pendingLifts_ = 0;   // how often the first finger is still to be reported as lifted
};
