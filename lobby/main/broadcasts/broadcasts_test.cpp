/*
 * Tests broadcasts from the arriving message to the rows on the screen and the history. The
 * fixture runs a BroadcastBusiness for player 7 in the lobby, with the clock set to a known time.
 * World and Players feed it simulated server messages, Frames lets time pass, and Rows and History
 * read back what came of them. The managers are singletons that outlive a test, so the destructor
 * unloads or clears them for the next one.
 */
#include "base/log.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_stage.h"
#include "core/panels/windows/window.h"
#include "core/settings/setting_mgr.h"
#include "core/settings/settings_module.h"
#include "core/ui/forms/ui_input_field.h"
#include "engine/template.h"
#include "lobby/chat/events.h"
#include "lobby/items/prop_manager.h"
#include "lobby/items/prop_status.h"
#include "lobby/lobby_module.h"
#include "lobby/main/broadcasts/broadcast_business.h"
#include "lobby/main/broadcasts/kill_broadcasts.h"
#include "lobby/main/broadcasts/message_broad_panel.h"
#include "lobby/profile/nameplate/custom_manager.h"
#include "lobby/role/events.h"
#include "net/simulate_message.h"
#include "protocol/messages/broadcasts.h"
#include <gtest/gtest.h>

namespace {
struct Broadcasts : testing::Test, GameUI::PanelStage {
    Broadcasts() {
        RegisterSettings();
        RegisterLobbyMain();
        RegisterProfile();
        user.Load();
        mgr.Load();
        user.UID.SetValue("7");
        user.UserState.SetValue(UIEnum::UserState::Lobby_Main);
        Clocks::Lobby().Calibration(1'700'000'000'000);
        SceneUniverseMgr::Instance().FocusScene()->BusinessSet().AddBusiness<BroadcastBusiness>();
    }

    ~Broadcasts() override {
        mgr.Unload();
        user.Unload();
        history.Clear();
    }

    static void World(const std::string& text) {
        // Format turns the doubled braces into single ones, so "one" is sent as {"content":"one"}.
        SimulateMessage("PushBroadcastWroldChannel", Format(R"({{"content":"{0}"}})", text));
    }

    static void Players(std::initializer_list<std::pair<const char*, const char*>> messages) {
        GameMsg::PushBroadcastItemChannel push;
        for (const auto& [id, text] : messages) {
            auto& message = push.Msg.emplace_back();
            // The id doubles as the name, so a row starts with "8: ".
            message.RoleId = message.Name = id;
            message.Content = text;
            message.CustomLookFace = message.SignCustomLookFace = "";
        }
        SimulateMessage("PushBroadcastItemChannel", push.SerializeToBytes());
    }

    // The texts of the rows on the screen, from top to bottom.
    std::string Rows() {
        // Gives the panel a few frames to open and fill its rows before they are read.
        Frames(3);
        std::string rows;
        auto& list = Find<GameUI::UIList>("Grid");
        for (int i = 0; i < list.Count(); ++i)
            if (auto* const row = list.GetListItemAtIndex(i))
                for (auto* const text : row->Owner().GetAllBelow<GameUI::UIText>())
                    if (!text->text().empty()) rows += text->text() + "; ";
        return rows;
    }

    std::string History() const {
        std::string all;
        for (int i = 0; i < history.BroadWorldChannelCount(); ++i)
            all += history.GetWorldChannelContent(i)->content + " ";
        return all;
    }

    UserInfoManager& user = UserInfoManager::Instance();
    BroadcastMgr& mgr = BroadcastMgr::Instance();
    BroadcastWorldChannelMgr& history = BroadcastWorldChannelMgr::Instance();
};

TEST_F(Broadcasts, ScrollInOneRowPerKind) {
    World("one");
    Players({{"8", "two"}, {"9", "three"}});
    // Prop has a higher value than World, so the player's row is on top. "three" waits, as "two"
    // is of the same type.
    EXPECT_EQ(Rows(), "8: <color=white>two</color>; one; ");
    // Setting SHOW to a folder saves pictures there for a look by eye.
    if (const char* const folder = std::getenv("SHOW")) Draw(std::string(folder) + "/broadcasts.png");
    Frames(220);   // after four seconds the next of its type appears; the other stays until its end
    EXPECT_EQ(Rows(), "9: <color=white>three</color>; one; ");
    EXPECT_EQ(History(), "one two three ");
    Frames(7000);
    EXPECT_EQ(Rows(), "");
    World("four");
    EXPECT_EQ(Rows(), "four; ");
}

// An interrupted text continues where it was, and runs as often as it should.
TEST_F(Broadcasts, KeepScrollingWhileOthersComeAndGo) {
    const auto lasts = [&](bool disturbed) {
        int steps = 0;
        // A step is 50 frames: 3 in Rows and 47 below. ends_with also matches while a player's row
        // stands above.
        for (World("one"); Rows().ends_with("one; "); ++steps) {
            // Disturbs at steps 20, 70, 120 and so on.
            if (disturbed && steps % 50 == 20) Players({{"8", "two"}});
            Frames(47);
        }
        Frames(3000);   // until the others are gone, too
        return steps;
    };
    const int stepsAlone = lasts(false);
    // More than 20 steps are needed for the first disturbance, at step 20, to happen at all.
    EXPECT_GT(stepsAlone, 20);
    EXPECT_NEAR(lasts(true), stepsAlone, 2);
}

TEST_F(Broadcasts, DontDisturbBattles) {
    // Battle is one of the states in which AddData skips the queue and the panel.
    user.UserState.SetValue(UIEnum::UserState::Battle);
    World("one");
    EXPECT_FALSE(panels.IsShow("MessageBroadPanel"));
    EXPECT_EQ(History(), "one ");
}

TEST_F(Broadcasts, FromOthersCanBeSwitchedOff) {
    SettingMgr::Instance().CurrentSetting().BroadCastState.SetValue(false);   // switched off earlier
    Players({{"7", "mine"}, {"8", "other"}});
    EXPECT_EQ(Rows(), "");
    EXPECT_EQ(History(), "other ");   // only the last one
    mgr.SetSwitch(false);
    // The player's own broadcast was queued all along; SetSwitch has raised the refresh that
    // brings it up.
    EXPECT_EQ(Rows(), "7: <color=white>mine</color>; ");
}

TEST_F(Broadcasts, TheHistoryDropsOldMessages) {
    for (int i = 0; i < 301; ++i) {
        const auto broadcast = make<Content>();
        broadcast->content = std::to_string(i);
        history.AddWorldChannelBroad(broadcast);
        // The second call must change nothing. If repeats were stored, the list would be cut at
        // the 301st and 601st call, and the last one would leave "300 300 ".
        history.AddWorldChannelBroad(broadcast);
    }
    EXPECT_EQ(History(), "300 ");
}

TEST_F(Broadcasts, NeedAnItemAndNoBan) {
    std::string hint;
    GameUI::Window::reader = [&](const std::string& text) { hint = text; };
    // The bag is still empty, so the click leads to OfferItem instead of the editor.
    Raise(LobbyEvent::LOBBY_BroadBtnClick);
    EXPECT_FALSE(panels.IsShow("LobbyUseBroadPanel"));
    PropManager::Instance().PlayerLobbyBag().AddProp(1, make<LobbyItem>(1, PropManager::BroadcastItemId), 3);
    Raise(LobbyEvent::LOBBY_BroadBtnClick);
    Frames(2);
    ASSERT_TRUE(panels.IsShow("LobbyUseBroadPanel"));
    if (const char* const folder = std::getenv("SHOW")) Draw(std::string(folder) + "/write.png");
    Tap("BtnOk");
    EXPECT_EQ(hint, "LobbyBroadcastInput");
    auto& field = Find<GameUI::UIInputField>("InputField");
    // One character more than the field accepts.
    field.SetText(std::string(41, 'a'));
    EXPECT_EQ(field.Text().size(), 40u);

    PropStatusManager::Instance().AddPropStatus(1063, int(Clocks::Lobby().NowSeconds()) + 60, 0);
    // The manager keeps its own copy of the ban's end, so it only notices the new status through
    // this event.
    Raise(LobbyEvent::PROP_STATUS_UPSERT_ITEM, 1063);
    Tap("BtnOk");
    EXPECT_TRUE(hint.starts_with("You can't write")) << hint;
    // The status itself stays in PropStatusManager; the event is enough to end the ban.
    Raise(LobbyEvent::PROP_STATUS_DELETE_ITEM, 1063);
    EXPECT_FALSE(mgr.IsBanned());
    // The reader is static and outlives the test, but the lambda refers to the local hint.
    GameUI::Window::reader = nullptr;
}

TEST_F(Broadcasts, ForKillsHaveASelectableStyle) {
    ItemKillBroadcastDataMgr& styles = ItemKillBroadcastDataMgr::Instance();
    styles.Load();
    CustomServerManager::Instance().lsHeadgear = {25, 5};
    SceneUniverseMgr::Instance().FocusScene()->BusinessSet().AddBusiness<ItemKillBroadcastBusiness>();
    Open("LobbyBroadcastPanel");
    const auto shownName = [&] { return Find<GameUI::UIText>("NameText").text(); };
    const auto usable = [&] { return Find<GameUI::UIButton>("UseButton").Active(); };
    EXPECT_EQ(std::pair(shownName(), usable()), std::pair(std::string("Plain"), false));   // in use
    auto& list = Find<GameUI::UIList>("ListContent");
    list.SelectAtIndex(1);
    EXPECT_EQ(std::pair(shownName(), usable()), std::pair(std::string("Fire"), false));   // not unlocked
    list.SelectAtIndex(2);
    EXPECT_EQ(std::pair(shownName(), usable()), std::pair(std::string("Star"), true));
    Tap("UseButton");
    EXPECT_TRUE(styles.GetItemKillBroadcast(2)->IsUse);
    EXPECT_FALSE(styles.GetItemKillBroadcast(0)->IsUse);
    EXPECT_FALSE(usable());
    if (const char* const folder = std::getenv("SHOW")) Draw(std::string(folder) + "/kills.png");

    // Another player of this device doesn't have the style; for the first player, it is still chosen.
    const auto& usedStyle = SettingMgr::Instance().CurrentSetting().KillBroadcast;
    // Honor 25 is enough for style 2. The empty list comes first, so the step from 0 back to 2
    // proves that the choice wasn't lost.
    for (const auto& [honors, style] : {std::pair(std::vector<int>(), 0), {{25}, 2}}) {
        CustomServerManager::Instance().lsHeadgear = honors;
        Raise(LobbyEvent::LOBBY_OnPushLsHeadgearData);
        EXPECT_EQ(usedStyle.Value(), style);
    }
    // Loaded by this test alone, so the fixture's destructor doesn't unload it.
    styles.Unload();
}
}   // namespace
