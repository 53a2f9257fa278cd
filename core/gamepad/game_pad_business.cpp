/*
 * Chooses between moving the cursor, controlling the battle and leaving the gamepad aside, and
 * passes sticks and keys on to the cursor. Each input event first goes through SetGamePadMode,
 * which notes its time and wakes the mode. OnUpdate ends the mode when input stays away, and
 * changes it when a window covers or uncovers the battle. What a new mode means for the panel, the
 * cursor and its press is settled in OnGamepadModeChange.
 */
#include "core/gamepad/game_pad_business.h"
#include "base/game_time.h"
#include "core/app/core_util.h"
#include "core/app/universe_classes.h"
#include "core/app/user_info_manager.h"
#include "core/ui/events.h"
#include "engine/engine.h"
#include "engine/input/clicks.h"

using enum GamepadEvent::PadKeyCode;

static GamePadMgr& Pad() { return GamePadMgr::Instance(); }

// Includes loading, but not while a window covers the battle's controls: only the cursor is of use there.
bool GamePadBusiness::InBattle() const {
    return UserInfoManager::Instance().IsInBattleWithoutEnd() && !covered_;
}

void GamePadBusiness::OnStart() {
    Listen<&This::OnGamepadKeyEvent>(LevelEventDefine::ELE_GAMEPAD_KEY_EVENT);
    Listen<&This::OnGamepadJoystickEvent>(LevelEventDefine::ELE_GAMEPAD_JOYSTICK_EVENT);
    Pad().Mode.AddListener(whileRunning.bind<&This::OnGamepadModeChange>(this));
}

// The provider is a member of this object, so the engine must let go of it before the object is
// gone.
void GamePadBusiness::OnEnd() { Engine::Get().Input().SetFingerProvider(nullptr); }

void GamePadBusiness::SetGamePadMode() {
    // Must be asked before RecvTime is renewed, which ends the timeout. In battle, only a gamepad
    // that was away gets its last mode back; otherwise the next input would undo a switch by the
    // player.
    const bool wasAway = Pad().TimeOut();
    Pad().RecvTime = Clocks::Client().Now();
    if (!InBattle())
        Pad().Mode.SetValue(GamePadMode::Cursor);
    else if (wasAway)
        Pad().Mode.SetValue(Pad().BattleLastMode);
}

void GamePadBusiness::OnUpdate(float) {
    static const std::string settings = "BattleSettingPanelTab";   // static, so that frames allocate nothing
    if (const bool covered = Pad().IsBattleCovered || Core().UI().IsShow(settings); covered != covered_) {
        const GamePadMode before = Pad().Mode.Value();
        // InBattle() still goes by the old covered_ here, so an opening window saves the battle's
        // mode, while a closing one doesn't save Cursor over it. After the assignment, it goes by
        // the new value.
        if (InBattle() && before != GamePadMode::None) Pad().BattleLastMode = before;
        covered_ = covered;
        coveredAt_ = Clocks::Client().Now();
        if (before != GamePadMode::None)
            Pad().Mode.SetValue(InBattle() ? Pad().BattleLastMode : GamePadMode::Cursor);
    }
    // Held keys and sticks keep renewing the time, so the timeout counts from their release.
    if (!held_.empty() || pushed_ != std::array<bool, 2>())
        Pad().RecvTime = Clocks::Client().Now();
    else if (InBattle() && Engine::Get().Input().Axis("PadAside") != 0)
        Pad().RecvTime = 0;   // other devices take over at once
    const GamePadMode mode = Pad().Mode.Value();
    if (mode == GamePadMode::None || !Pad().TimeOut()) return;
    if (InBattle()) Pad().BattleLastMode = mode;
    Pad().Mode.SetValue(GamePadMode::None);
}

// An attack that was begun before the player could see the window that has opened over the battle.
bool GamePadBusiness::IsMeantForBattle() const {
    constexpr int responseMs = 500;
    // If the window opened at 10000, a press at 10300 is ignored and one at 10500 counts.
    return covered_ && Clocks::Client().Now() - coveredAt_ < responseMs;
}

// Presses the cursor. Two quick presses are a double click, of which controls ignore the second one.
void GamePadBusiness::OnPress(bool down) {
    if (Pad().Mode.Value() != GamePadMode::Cursor || IsMeantForBattle()) down = false;
    const std::int64_t now = Clocks::Client().Now();
    const Vector2 place = Pad().GamePadCursor.CurPos;
    const float doubleClick =
        down ? DoubleClick(now - pressedAt_, Distance(place, pressPlace_), Engine::Get().ScreenSize().y) : 0;
    Engine::Get().Input().PostAxis("DoubleClick", doubleClick);
    if (down) {
        // With the time forgotten after a double click, a third quick press starts anew instead of
        // pairing with the second.
        pressedAt_ = doubleClick != 0 ? 0 : now;
        pressPlace_ = place;
    }
    Pad().SetDownState(down);
}

void GamePadBusiness::SwitchGamepadMode() {
    // The press that wakes the gamepad in battle switches as well: if SetGamePadMode has just
    // restored GamePad, this chooses Cursor.
    const bool cursor = !InBattle() || Pad().Mode.Value() == GamePadMode::GamePad;
    Pad().Mode.SetValue(cursor ? GamePadMode::Cursor : GamePadMode::GamePad);
}

void GamePadBusiness::OnGamepadModeChange(GamePadMode mode, GamePadMode last) {
    const bool cursor = mode == GamePadMode::Cursor;
    Engine::Get().Input().SetFingerProvider(&fingers_);   // a replay may have set its own in the meantime
    Pad().SetDownState(false);
    Pad().GamePadCursor.SetEnable(cursor);
    if (last == GamePadMode::Cursor && !cursor)   // it no longer points at anything
        Engine::Get().Input().PostHover({-1, -1});
    if (cursor)
        Core().UI().Show("GamePadPanel");
    else
        Core().UI().Hide("GamePadPanel");
}

void GamePadBusiness::OnGamepadJoystickEvent(const GamepadJoystickArgs& args) {
    // Comes first, since the cursor ignores the stick unless the Cursor mode has enabled it.
    SetGamePadMode();
    pushed_[std::size_t(args.index)] = args.angle >= 0;
    if (args.index == GamepadEvent::PadJoystickIndex::LeftJoystick)
        Pad().GamePadCursor.OnStick({args.x, args.y});
}

void GamePadBusiness::OnGamepadKeyEvent(const GamepadKeyArgs& args) {
    SetGamePadMode();
    // A Press only renews the time; held_ and the actions follow the other key events.
    if (args.keyEvent == GamepadEvent::PadKeyEvent::Press) return;
    const bool down = args.keyEvent == GamepadEvent::PadKeyEvent::Down;
    if (down)
        held_.insert(args.keyCode);
    else
        held_.erase(args.keyCode);
    switch (args.keyCode) {
    case R1: return OnPress(down);
    case Left:
    case Right:
    case Up:
    case Down: return Pad().GamePadCursor.OnCross(args.keyCode, down);
    case LeftJoystickKey:
        if (down) Pad().GamePadCursor.NextVelocityLevel();
        return;
    case RightJoystickKey:
        if (down) SwitchGamepadMode();
        return;
    default: return;
    }
}

void RegisterGamePad() { UniverseClasses::Add<GamePadMgr, GamePadBusiness>(); }
