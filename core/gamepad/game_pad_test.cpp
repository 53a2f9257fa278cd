/*
 * Feeds axes and keys to the engine as a gamepad would, lets frames pass, and checks the cursor,
 * the mode, the panel and the clicks on a button. Going by their effects, button 5 is R1 and
 * button 9 is RightJoystickKey, while button 0 only serves to wake the gamepad. Waits of 11
 * seconds are there to outlast the timeout of GamePadMgr.
 */
#include "base/test_listener.h"
#include "core/app/user_info_manager.h"
#include "core/gamepad/game_pad_business.h"
#include "core/panels/panel_stage.h"
#include "core/panels/windows/game_pad_panel.h"
#include "core/ui/ui_button.h"
#include <gtest/gtest.h>

namespace {
using GameUI::UIButton;

// A gamepad that controls the client's screens.
struct GamePads : testing::Test, GameUI::PanelStage {
    GamePads() {
        GamePadMgr::Instance().Load();
        SceneUniverseMgr::Instance().FocusScene()->BusinessSet().AddBusiness<GamePadBusiness>();
        Show("UIPanel Board\n    UIButton Button size=120,60 at=200,0");
        Find<UIButton>("Button").onClick.Add(onClick);
        Frames(2);
    }

    void Push(const char* axis, float value) { engine.Input().PostAxis(axis, value); }

    void Press(int button, bool down) {
        engine.Input().PostKey({"joystick button " + std::to_string(button)}, down);
        // Leaves time for the finger to be reported as pressed or lifted before the next step.
        Frames(3);
    }

    const Vector2& Cursor() const { return GamePadMgr::Instance().GamePadCursor.CurPos; }
    int clicks = 0;
    const TestListener<void()> onClick = [this] { ++clicks; };
};

TEST_F(GamePads, MoveACursorThatPressesButtons) {
    Push("Horizontal", 1);
    Frames(3);
    // Stops the test here if there is no panel: nothing would then set CurPos, and the loop below
    // would never end.
    ASSERT_TRUE(panels.IsShow("GamePadPanel"));
    while (Cursor().x < Middle("Button").x - 20) Frames(1);
    Push("Horizontal", 0);
    Frames(2);
    Press(5, true);
    Press(5, false);
    EXPECT_EQ(clicks, 1);
    // Whatever asks for the pointer, as the aim of a skill does, gets the cursor, also after the mouse has
    // moved.
    EXPECT_EQ(engine.Input().PointerPosition(), Cursor());
    engine.Input().PostHover({9, 9});
    // Follows the first press quickly and at the same place, so it is the second half of a double
    // click. That uses up the pair, and the press after it clicks again.
    Press(5, true);
    EXPECT_EQ(engine.Input().PointerPosition(), Cursor());
    Press(5, false);
    EXPECT_EQ(clicks, 1) << "a double click does what one click does";
    Press(5, true);
    Press(5, false);
    EXPECT_EQ(clicks, 2);
    // The D-pad moves the cursor by 60 units a second, whatever the frame rate.
    for (const int frames : {10, 40}) {
        const float before = Cursor().x;
        Push("DPadX", -1);
        // This lasts 0.4 seconds either way, as 10 frames of 0.04 or 40 of 0.01. At 60 units a
        // second, that makes 24.
        for (int i = 0; i < frames; ++i) engine.Frame(0.4f / float(frames));
        Push("DPadX", 0);
        Frames(2);
        EXPECT_NEAR(Cursor().x, before - 24, 2.1f);
    }
    // The stick is faster after half a second, but not because the cursor rested before.
    const auto push = [&] {
        const float before = Cursor().x;
        Push("Horizontal", 0.3f);
        Frames(6);
        Push("Horizontal", 0);
        Frames(2);
        return Cursor().x - before;
    };
    const float atOnce = push();
    // The long rest must not count as pushing: the zero axis has set the cursor's moveTime_ back
    // to 0.
    Frames(120);
    EXPECT_NEAR(push(), atOnce, 0.1f);
    // Touches on the screen work again, and the cursor disappears after ten seconds.
    Tap("Button");
    EXPECT_EQ(clicks, 3);
    Seconds(11);
    EXPECT_FALSE(panels.IsShow("GamePadPanel"));
}

TEST_F(GamePads, ControlBattlesUntilSwitchedToTheCursor) {
    const auto& mode = GamePadMgr::Instance().Mode;
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Battle);
    Push("Vertical", 1);
    Frames(2);
    EXPECT_EQ(mode.Value(), GamePadMode::GamePad);
    Push("Vertical", 0);
    Press(9, true);
    EXPECT_EQ(mode.Value(), GamePadMode::Cursor);
    Press(9, false);
    // The timeout saves Cursor as the battle's last mode before it sets None, and the next key
    // restores it.
    Seconds(11);
    EXPECT_EQ(mode.Value(), GamePadMode::None);
    Press(0, true);
    EXPECT_EQ(mode.Value(), GamePadMode::Cursor);   // the mode that the player left it in
    Seconds(11);
    EXPECT_EQ(mode.Value(), GamePadMode::Cursor) << "the button is still held";
}

TEST_F(GamePads, MoveTheCursorWhileSettingsAreOpen) {
    const auto& mode = GamePadMgr::Instance().Mode;
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Battle);
    const auto push = [&] {
        for (const float value : {1.f, 0.f}) {
            Push("Vertical", value);
            Frames(2);
        }
        return mode.Value();
    };
    EXPECT_EQ(push(), GamePadMode::GamePad);
    // Opening the settings saves GamePad as the battle's last mode. Neither the switch key nor the
    // timeout replaces it while they are open, because InBattle() is false, so closing them brings
    // it back.
    panels.Show("BattleSettingPanelTab");
    Frames(2);
    EXPECT_EQ(push(), GamePadMode::Cursor);
    Press(9, true);
    Press(9, false);
    EXPECT_EQ(mode.Value(), GamePadMode::Cursor);
    Seconds(11);
    EXPECT_EQ(push(), GamePadMode::Cursor);
    panels.HideUI("BattleSettingPanelTab");
    Frames(2);
    EXPECT_EQ(mode.Value(), GamePadMode::GamePad);
}

TEST_F(GamePads, StayInBattleModeWhenUsedWhileLoading) {
    auto& state = UserInfoManager::Instance().UserState;
    auto& mode = GamePadMgr::Instance().Mode;
    // If loading didn't count as battle, the first push would choose Cursor, and the start of the
    // battle wouldn't change it back.
    state.SetValue(UIEnum::UserState::BattleLoading);
    mode.SetValue(GamePadMode::GamePad);   // as when loading begins
    for (const float value : {1.f, 0.f}) {
        Push("Horizontal", value);
        Frames(3);
    }
    state.SetValue(UIEnum::UserState::Battle);
    EXPECT_EQ(mode.Value(), GamePadMode::GamePad);
    Seconds(11);
    Press(0, true);
    EXPECT_EQ(mode.Value(), GamePadMode::GamePad);
}
}   // namespace
