#include "lobby/road_test.h"

// The lobby takes 0.3 seconds for each response, and the player doesn't wait for it.
namespace {
struct SlowLobbyThreadsTest : RoadTest {
    void Slow() {
        AwaitLobby();
        ASSERT_TRUE(Until(Quiet));
        server.Set({.delayMs = 300});
    }

    static bool Quiet() { return !AwaitsServer(); }

    // Waits for the responses after all taps.
    void Settle() {
        ASSERT_TRUE(Until(Quiet));
        Wait(5);
    }
};

TEST_F(SlowLobbyThreadsTest, QuickActionsAllTakeEffect) {
    Slow();
    // Uses three switches at once, and turns one of them back.
    const std::string settings = "LobbyBaseSetPanel";
    GameUI::UIHelper::ShowPanel("LobbySettingPanelTab");
    Await(settings, "BattleRequestsSlider");
    Wait(20);
    const UserInfoManager& player = UserInfoManager::Instance();
    const int switchFlag = player.switchFlag.Value(), friendFlag = SettingMgr::Instance().FriendFlag;
    const bool catchFlag = player.catchFlag.Value();
    for (const char* const slider :
         {"BattleRequestsSlider", "FriendRequestsSlider", "CatchSwitchSlider", "CatchSwitchSlider"})
        Press(settings, slider);
    Settle();
    EXPECT_NE(player.switchFlag.Value(), switchFlag);
    EXPECT_NE(SettingMgr::Instance().FriendFlag, friendFlag);
    EXPECT_EQ(player.catchFlag.Value(), catchFlag);
    GameUI::UIHelper::HidePanel("LobbySettingPanelTab");

    // Opens a letter, and takes its attachments at once.
    const std::string box = "LobbyEmailPanel", letter = "MessageSystemEmailPanel";
    const int gold = player.Money.Value();
    Press("LobbyMainMoneyPanel", "btnEmail");
    PressRow(box, "Grid", 0);
    Press(letter, "GetItemButton");
    EXPECT_TRUE(Until([&] { return player.Money.Value() == gold + 1000; }));
    CloseRewards();
    GameUI::UIHelper::HidePanel("LobbyEmailPanelTab");
    Wait(10);

    // Claims two rewards for the nameplate, which share a window.
    const std::string rewards = "LobbyNameplatePointRewardPanel", rewardWindow = "WindowGetItemPanel";
    GameUI::UIHelper::ShowPanel(rewards);
    Await(rewards, "PointList");
    Wait(10);
    const int before = player.Money.Value();
    const Vector2 first = MiddleOf(*Saying("Claim"));
    finger.Tap(first);
    finger.Tap(first + Vector2(160, 0) * UIRoot::Instance().Scale());
    EXPECT_TRUE(Until([&] { return player.Money.Value() == before + 500; }));
    EXPECT_TRUE(Until([&] {
        return Visible(rewardWindow, "scrollView") &&
               In(rewardWindow, "scrollView")->Get<GameUI::UIList>()->Count() == 2;
    }));
    CloseRewards();
    GameUI::UIHelper::HidePanel(rewards);

    // Goes through the tabs of the best players: the last one is shown.
    const std::string ranks = "LobbyRankListPanel";
    Press("LobbyMainNewPanel", "RankListButton");
    for (const char* const tab : {"Achievement", "Mastery", "UnlockHero"}) Press(ranks, tab);
    EXPECT_FALSE(Visible(ranks, "Nobody"));   // not known yet
    Settle();
    EXPECT_EQ(In(ranks, "ListScrollViewContent")->Get<GameUI::UIList>()->Count(), 1);
}
}   // namespace
