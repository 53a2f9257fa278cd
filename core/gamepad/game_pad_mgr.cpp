/*
 * Keeps the state of the gamepad's cursor and reports its press to the engine as the first finger,
 * ahead of touches on the screen.
 */
#include "core/gamepad/game_pad_mgr.h"
#include "base/game_time.h"
#include "engine/engine.h"

static bool TouchesScreen() {
    // Asks the screen itself, since the gamepad's provider would report the cursor's own press as
    // a touch.
    FingerProvider& screen = Engine::Get().Input().Screen();
    Vector2 position;
    for (int finger = 0; finger < screen.MaxSimultaneousFingers(); ++finger)
        if (screen.GetInputState(finger, position)) return true;
    return false;
}

void GamePadMgr::SetDownState(bool down) {
    isDown_ = down && Mode.Value() == GamePadMode::Cursor && !TouchesScreen();
    if (isDown_) Point();   // a mouse may have been moved since
}

void GamePadMgr::Point() { Engine::Get().Input().PostHover(GamePadCursor.CurPos); }

// A RecvTime of 0 counts as timed out, so clearing it ends the mode without the wait.
bool GamePadMgr::TimeOut() const { return !RecvTime || Clocks::Client().Now() - RecvTime > 9999; }

bool GamePadMgr::IsPlayedWith() const { return RecvTime && Engine::Get().Input().Axis("PadAside") == 0; }

void GamePadMgr::OnUnload() {
    isDown_ = false;
    GamePadCursor = {};
    RecvTime = 0;
}

int FGGamepadInputProvider::MaxSimultaneousFingers() const {
    return Engine::Get().Input().Screen().MaxSimultaneousFingers();
}

bool FGGamepadInputProvider::GetInputState(int finger, Vector2& position) {
    const GamePadMgr& pad = GamePadMgr::Instance();
    if (finger == 0 && (pad.IsDown() || pendingLifts_ > 0)) {
        position = pad.GamePadCursor.CurPos;
        // The first two calls after a release still give the cursor's place, but return false; the
        // third one asks the screen again.
        pendingLifts_ = pad.IsDown() ? 2 : pendingLifts_ - 1;
        return pad.IsDown();
    }
    return Engine::Get().Input().Screen().GetInputState(finger, position);
}
