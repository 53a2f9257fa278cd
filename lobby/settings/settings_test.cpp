/*
 * Opens the settings pages on a stage, moves their controls and compares the current settings and
 * the stored preferences with what the player chose. A typical test sets values, opens a panel by
 * name, changes a slider and reads both places back. The first fixture answers confirmation
 * windows itself and counts them, so no test waits for a player. Lobby messages and network
 * results are raised as events, as if they had arrived. The last test instead goes through a lobby
 * with a small server and measures a real connection.
 */
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/panels/panel_stage.h"
#include "core/panels/windows/window.h"
#include "lobby/lobby_module.h"
#include "lobby/prepare/buttons/events.h"
#include "lobby/road_test.h"
#include "lobby/role/settings.h"
#include "lobby/settings/base_setting_business.h"
#include "lobby/settings/setting_views.h"
#include "net/battle/aux_heart_beat.h"
#include "net/ping/events.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

// SHOW=pictures TEXTS=zh ./test lobby SettingsScreens draws them.
struct SettingsScreens : testing::Test, PanelStage {
    SettingsScreens()
        : PanelStage({1280, 720}, std::getenv("TEXTS") ? std::getenv("TEXTS") : "en", [] {
              RegisterPanels();
              RegisterCommon();
              RegisterLobbySettings();
          }) {
        // Answers at once, inside the call that asks, so a test can check the outcome right after
        // moving a slider. Since agrees starts as false, questions are refused unless a test sets
        // it.
        Window::player = [this](const WindowConfirmStruct& question) {
            ++questions;
            question.okCallback(agrees);
        };
    }

    // The function above holds a pointer to this fixture. Left in place, it would be called on a
    // destroyed object by the next question.
    ~SettingsScreens() override { Window::player = nullptr; }

    // Does nothing unless SHOW names a folder, so ordinary runs write no pictures. With
    // SHOW=pictures the tab SetWeb goes to pictures/settings_SetWeb.png.
    void Picture(const std::string& name) {
        if (const char* const folder = std::getenv("SHOW"))
            Draw(std::string(folder) + "/settings_" + name + ".png");
    }

    int questions = 0;
    bool agrees = false;
};

// Opening the pages doesn't change settings from an earlier run.
TEST_F(SettingsScreens, EachTabHasItsPage) {
    using Prefs = PrefsDefine;
    const std::pair<std::string_view, int> choices[] = {
        {Prefs::SettingMusic, 0},         {Prefs::SettingAudio, 0},
        {Prefs::SettingVibrate, 200},     {Prefs::SettingCameraMoveMode, 2},
        {Prefs::SettingBroad, 0},         {Prefs::ShoppingOptions, 1},
        {Prefs::RemindType, 1},           {Prefs::SettingCancelKeyMode, 0},
        {Prefs::SettingKillBroadcast, 0}, {Prefs::SettingJoystickPositionCenter, 0},
        {Prefs::SettingBattleFPS, 2},     {Prefs::SettingTargetLockMode, 1},
        {Prefs::SettingLastHitMode, 1},   {Prefs::SettingAuxiliaryMode, 1},
        {Prefs::SettingReSearch, 1},      {Prefs::SettingTargetSearchType, 1}};
    const std::pair<std::string_view, float> amounts[] = {{Prefs::SettingJoystickSensitivity, 3.5f},
                                                          {Prefs::SettingRotateSpeed, 11},
                                                          {Prefs::SettingCameraDragMoveSpeed, 0.14f},
                                                          {Prefs::SettingCameraJoystickMoveSpeed, 0.3f}};
    // Written before InitSet and before any page opens, so whatever either of them writes back
    // shows up as a difference at the end.
    for (const auto& [key, value] : choices) PrefsDataManager::WriteData(key, value);
    for (const auto& [key, value] : amounts) PrefsDataManager::WriteData(key, value);
    SettingMgr::Instance().InitSet(false);
    Open("LobbySettingPanelTab");
    // Each page has to be visited, because its code for opening is what could overwrite a setting.
    // SetWeb comes last, which is why the button of the network test can be awaited afterwards.
    for (const char* const tab : {"SetBase", "SetView", "SetSound", "SetOperate", "SetWeb"}) {
        Tap(tab);
        Frames(3);
        Picture(tab);
    }
    Await("Btn_TestStart");
    EXPECT_TRUE(Find<UIButton>("Btn_TestStart").Visiable());
    // None of the expected values is -1, so a key that has disappeared fails the comparison just
    // like a changed one.
    for (const auto& [key, value] : choices) EXPECT_EQ(PrefsDataManager::ReadInt(key, -1), value) << key;
    for (const auto& [key, value] : amounts) EXPECT_EQ(PrefsDataManager::ReadFloat(key, -1), value) << key;
}

// Two questions in all: the first is refused, the second accepted. Going down to 0.4 and up to 1
// again on the same page asks nothing more, so the count stays at 2.
TEST_F(SettingsScreens, HigherQualityIsConfirmedOnce) {
    auto& quality = CurrentSetting().ViewQuality;
    quality.SetValue(RoleQuality::Low);
    Open("LobbySetViewPanel");
    auto& slider = Find<UISlider>("ViewQualitySlider");
    slider.SetValue(1);
    EXPECT_EQ(quality.Value(), RoleQuality::Low);
    // A refusal has to undo the slider as well as the setting; otherwise it would stand at High
    // while Low is in use.
    EXPECT_EQ(slider.value(), 0);
    agrees = true;
    slider.SetValue(1);
    EXPECT_EQ(quality.Value(), RoleQuality::High);
    slider.SetValue(0.4f);
    slider.SetValue(1);
    EXPECT_EQ(questions, 2);
    // The preference is read only after the page is hidden and three frames have passed, which
    // leaves room for saving on closing.
    UIHelper::HidePanel("LobbySetViewPanel");
    Frames(3);
    EXPECT_EQ(PrefsDataManager::ReadInt(PrefsDefine::SettingRoleQuality, -1), int(RoleQuality::High));
}

// The middle of the slider, 0.5, is Normal. Here agrees is still false, so a question would be
// refused as well as counted.
TEST_F(SettingsScreens, LowerQualityNeedsNoConfirmation) {
    auto& quality = CurrentSetting().ViewQuality;
    quality.SetValue(RoleQuality::High);   // in an earlier run
    Open("LobbySetViewPanel");
    Find<UISlider>("ViewQualitySlider").SetValue(0.5f);
    EXPECT_EQ(quality.Value(), RoleQuality::Normal);
    EXPECT_EQ(questions, 0);
}

TEST_F(SettingsScreens, OpeningAPageChangesNothing) {
    SettingConfig& setting = CurrentSetting();
    setting.Vibrate.SetValue(100);
    setting.CameraDragMoveSpeed.SetValue(0.08f);
    PrefsDataManager::WriteData(PrefsDefine::SettingCameraDragMoveSpeed, 0.08f);
    setting.TargetLockMode.SetValue(ETargetLockType::TargetLock);
    setting.AuxiliaryMode.SetValue(AuxiliaryMode::None);   // no additional buttons around the attack button
    Open("LobbyBaseSetPanel");
    // A vibration of 100 shows as 1 on this slider. Opening the page must not write that position
    // back over the 100, whereas moving the slider to 0 is stored without closing the page.
    EXPECT_EQ(Find<UISlider>("ShakeSlider").value(), 1);
    EXPECT_EQ(setting.Vibrate.Value(), 100);
    Find<UISlider>("ShakeSlider").SetValue(0);
    EXPECT_EQ(PrefsDataManager::ReadInt(PrefsDefine::SettingVibrate, -1), 0);
    Open("LobbyOperatePanel");
    EXPECT_EQ(Find<UISlider>("CameraDragMoveSpeed").value(), 0.08f);
    EXPECT_EQ(setting.CameraDragMoveSpeed.Value(), 0.08f);
    EXPECT_EQ(PrefsDataManager::ReadFloat(PrefsDefine::SettingCameraDragMoveSpeed, 0), 0.08f);
    // The -1 is the default handed to ReadFloat. Getting it back means that the page stored
    // nothing for a slider nobody moved, so the key must be absent when the test begins.
    EXPECT_EQ(PrefsDataManager::ReadFloat(PrefsDefine::SettingCameraJoystickMoveSpeed, -1), -1);
    EXPECT_EQ(setting.AuxiliaryMode.Value(), AuxiliaryMode::None);
}

TEST_F(SettingsScreens, ADesktopsTouchScreenCanAimPrecisely) {
    CurrentSetting().OperatorMode.SetValue(ESkillInputType::ESIT_Click);
    CurrentSetting().TargetLockMode.SetValue(ETargetLockType::None);
    for (const bool touches : {false, true}) {
        // The axis is posted a frame before the page opens, so the page meets the new input state.
        // Both passes use the same settings, and only touch differs.
        Engine::Get().Input().PostAxis("Touch", touches ? 1 : 0);
        Frames(1);
        Open("LobbyOperatePanel");
        EXPECT_EQ(Find<UIRadio>("TogglePrecise").Visiable(), touches);
        EXPECT_EQ(Find<UISlider>("CameraToggleSlider").Visiable(), touches);
        // Closed completely between the passes, so that the second one opens the page anew and
        // decides again what to show.
        UIHelper::HidePanel("LobbyOperatePanel");
        Frames(3);
    }
}

TEST_F(SettingsScreens, SettingsAreRestoredFromTheLobby) {
    const auto& scene = SceneUniverseMgr::Instance().FocusScene();
    scene->BusinessSet().AddBusiness<BaseSettingBusiness>();
    // Returns the setting straight after raising the event, so it relies on listeners running
    // inside Raise.
    const auto tell = [](UserSettingArgs setting) {
        Raise(LobbyEvent::LOBBY_USER_SETTING, setting);
        return CurrentSetting().ShoppingOptions.Value();
    };
    constexpr int shop = UserSaveSettingDefine::ShoppingParam;
    EXPECT_EQ(tell({.type = shop, .version = 4, .data = "RightShopping"}), ShoppingOptions::RightShopping);
    // A message marked Kept brings neither its data nor its version: the choice stays on the
    // right, and the stored version stays 4 instead of becoming 5.
    EXPECT_EQ(tell({.type = shop, .flag = UserSettingArgs::Kept, .version = 5, .data = "LeftShopping"}),
              ShoppingOptions::RightShopping);
    EXPECT_EQ(PrefsDataManager::ReadInt(PrefsDefine::SettingVersion, 0), 4);
    EXPECT_EQ(PrefsDataManager::ReadInt(PrefsDefine::ShoppingOptions, 0), 1);
}

// The device still has the last player's settings.
TEST_F(SettingsScreens, SwitchingPlayersRequestsTheSettingsAgain) {
    SceneUniverseMgr::Instance().FocusScene()->BusinessSet().AddBusiness<BaseSettingBusiness>();
    auto& uid = UserInfoManager::Instance().UID;
    // A reference to the live setting, so each check below sees the version as it is after the
    // latest switch.
    const auto& version = CurrentSetting().SettingVersion;
    UserSettingArgs side{.type = UserSaveSettingDefine::ShoppingParam, .version = 4, .data = "RightShopping"};
    uid.SetValue("7");
    Raise(LobbyEvent::LOBBY_USER_SETTING, side);
    uid.SetValue("");
    uid.SetValue("7");
    EXPECT_EQ(version.Value(), 4);
    // Returning to player 7 after player 8 doesn't bring version 4 back. It stays 0, so the
    // settings on the device no longer count as up to date.
    uid.SetValue("8");
    uid.SetValue("7");
    EXPECT_EQ(version.Value(), 0);
}

TEST_F(SettingsScreens, TheNetworkTestCombinesBothResults) {
    Open("WebSetPanel");
    Tap("Btn_TestStart");
    EXPECT_FALSE(Find<UIButton>("Btn_TestStart").Visiable());
    NetDetectArgs game{.action = NetDetectArgs::DetectDone,
                       .type = NetDetectArgs::Game,
                       .maxPing = 900,
                       .suggestPingLevel = 3,
                       .suggestPacketLevel = 1};
    // Ping level 3 and packet level 1 make 3 for the game. The button stays hidden because the
    // other measurement is still open.
    Raise(NetDetectEventDefine::NetDetect_Result, game);
    EXPECT_FALSE(Find<UIButton>("Btn_TestStart").Visiable());
    NetDetectArgs icmp{.action = NetDetectArgs::TimeOut, .type = NetDetectArgs::ICMP};
    // A timeout counts as level 4, and the worse of 3 and 4 selects the summary text ending in 4.
    Raise(NetDetectEventDefine::NetDetect_Result, icmp);
    EXPECT_EQ(Find<UIText>("Txt_Suggest").text(), LocalText("Net.SummaryProposal.4"));
    Picture("tested");
}

// Uses the small server, whose login port returns what it receives.
struct NetworkThreadsTest : RoadTest {};

TEST_F(NetworkThreadsTest, IsTestedFromTheSettings) {
    AwaitLobby();
    // Set before the test starts, so that the game measurement goes to the small server on this
    // machine.
    ServerInfoManager::Instance().SetAnalyticsServer(
        "udp", make<ServerInfo>(ServerIPort("localhost", server.LoginPort(), true, true), true));
    UIUniverseManager::Instance().Show("WebSetPanel", SceneUniverseMgr::Instance().FocusScene());
    Press("WebSetPanel", "Btn_TestStart");
    EXPECT_FALSE(Visible("WebSetPanel", "Btn_TestStart"));
    // The button returns only when both results are in, so waiting for it waits for the whole
    // measurement.
    Await("WebSetPanel", "Btn_TestStart");
    SceneObject* const game = In("WebSetPanel", "DelayInfo_Game");
    EXPECT_EQ(game->Find("SuggestText")->Get<UIText>()->text(), "");   // nothing has failed
    Picture("network tested");
}
}   // namespace
