#pragma once
#include "base/notifier.h"
#include "base/singleton.h"
#include "core/gamepad/game_pad_cursor.h"
#include "engine/input/gestures.h"

enum class GamePadMode {
    None,     // nobody has touched a gamepad for a while
    Cursor,   // it moves a cursor, which is a finger while R1 is held
    GamePad   // it plays
};

class GamePadMgr : public TDataSingleton<GamePadMgr> {
public:
    TSimpleNotifierEnum<GamePadMode> Mode;
    GamePadMode BattleLastMode = GamePadMode::GamePad;   // in which a battle goes on when the player is back
    ::GamePadCursor GamePadCursor;
    std::int64_t RecvTime = 0;   // when he did something last, by the client's clock

    bool IsDown() const { return isDown_; }   // the cursor presses
    void SetDownState(bool down);
    bool TimeOut() const;   // he has done nothing for a while

protected:
    void OnLoad() override { BattleLastMode = GamePadMode::GamePad; }
    void OnUnload() override;

private:
    bool isDown_ = false;
};

// The cursor as the first finger; all others, and the first while it isn't used, are those of the screen.
class FGGamepadInputProvider final : public FingerProvider {
public:
    int MaxSimultaneousFingers() const override;
    bool GetInputState(int finger, Vector2& position) override;

private:
    int lifting_ = 0;   // times to say yet that it is lifted
};
