#include "devserver/bets.h"
#include "devserver/connection.h"
#include "devserver/goods.h"
#include "lobby/games/bet/bet_game.h"
#include "lobby/games/dice_board.h"
#include "lobby/games/shooter.h"
#include "lobby/login/screens/road_test.h"

namespace {
const std::string board = "LobbyRichBossPanel", shooter = "LobbyPowerfulShooterPanel",
                  bets = "LobbyBetGamePanel", matches = "LobbyBetGameTeamGroupPanel",
                  stake = "LobbyBetOpearationPanel", shop = "LobbyBetExchangeShopPanel";

class GamesThreadsTest : public RoadTest {
protected:
    GamesThreadsTest() {
        GameUI::Window::reader = [this](const std::string& message) { told = message; };
    }
    ~GamesThreadsTest() override { GameUI::Window::reader = nullptr; }

    void Enter(const char* button) {
        AwaitLobby();
        ASSERT_TRUE(Until([&] { return Visible("LobbyMainNewPanel", button); })) << button << Story();
        Press("LobbyMainNewPanel", button);
    }
    template <class Action> void Do(Action action) {
        server.Do([&](DevServer::World& world) { action(world, world.accounts.RoleOf("ann")); });
    }
    bool CloseRewards() {
        if (!Shown("WindowGetItemPanel")) return false;
        Wait(60);
        Press("WindowGetItemPanel", Visible("WindowGetItemPanel", "BtnOk") ? "BtnOk" : "BtnCancel");
        return Until([] { return !Shown("WindowGetItemPanel"); });
    }
    void PressInRow(const std::string& panel, std::string_view list, int row, std::string_view button) {
        const auto* const item = In(panel, list)->Get<GameUI::UIList>()->GetListItemAtIndex(row);
        ASSERT_TRUE(item) << panel << " " << list;
        finger.Tap(MiddleOf(*item->Owner().Find(button)->Get<GameUI::UIButton>()));
        Wait(4);
    }
    std::string told;
};

TEST_F(GamesThreadsTest, ThePieceMovesByTheNumberRolled) {
    Enter("RichBossButton");
    ASSERT_TRUE(Until([&] { return Visible(board, "PlayBtn"); })) << Story();
    Wait(20);
    Picture("dice");
    RichBossDataMgr& data = RichBossDataMgr::Instance();
    for (int dice = data.CurrentHaveDice(); dice-- > 0;) {
        Press(board, "PlayBtn");
        ASSERT_TRUE(Until([&] {
            CloseRewards();
            auto* const place =
                In(board, "BoxList")->Get<GameUI::UIList>()->GetListItemAtIndex(data.BeginPos());
            return data.CurrentHaveDice() == dice &&
                   place->UiRect().PositionWorld() ==
                       In(board, "Piece")->Get<GameUI::UIImage>()->UiRect().PositionWorld();
        })) << Story();
    }
    ASSERT_TRUE(Until([&] {   // the last die is gone as soon as it is thrown
        CloseRewards();
        Press(board, "PlayBtn");
        return told == "RichBossDiceNotEnough";
    })) << Story();
    Picture("dice_thrown");
    const std::string buying = "LobbyRichBossBuyDicePanel";
    GameUI::UIHelper::ShowPanel(buying);
    Wait(10);
    // An empty field counts as 1, but stays empty: typing 2 then means 2, not 12.
    for (const auto& [typed, price] : {std::pair("3", 3), {"", 1}, {"2", 2}}) {
        Type(buying, "UIInputField", typed);
        EXPECT_EQ(Text(buying, "Text"), std::to_string(price * data.DiceEmoney())) << typed;
    }
    Press(buying, "CloseButton");
    Press(board, "GetBtn");
    ASSERT_TRUE(Until([] { return Shown("LobbyRichBossTaskPanel"); })) << Story();
    Wait(20);
    Picture("dice_tasks");
    PressInRow("LobbyRichBossTaskPanel", "Content", 0, "GetButton");
    ASSERT_TRUE(Until([&] { return CloseRewards(); })) << Story();
    EXPECT_EQ(data.CurrentHaveDice(), 3);
}

// A player who is online at midnight can take the new dice, even without having taken yesterday's.
TEST(DiceBoard, ANewDayBringsNewTasks) {
    GameMsg::PushRichManDailyReset day;
    day.Deserialize(R"({"diceDayBuyNum":0,"tasks":[{"id":1,"num":1,"flag":1}]})");
    RichBossDataMgr::Instance().ResetDay(day);
    EXPECT_TRUE(RichBossDataMgr::Instance().IsHaveTaskCanGot());
    ResetSingletons();
}

TEST_F(GamesThreadsTest, LuckyShotsShowTheirPrizes) {
    Enter("PowerfulShooterButton");
    ASSERT_TRUE(Until([&] { return Visible(shooter, "Btn1_btn"); })) << Story();
    Wait(20);
    Picture("shooter");
    const PowerfulShooterModel& model = *LobbyPowerfulShooterDataMgr::Instance().model;
    Press(shooter, "Btn1_btn");
    ASSERT_TRUE(Until([&] { return CloseRewards(); })) << Story();
    EXPECT_EQ(model.DayDrawNum, 1);
    Press(shooter, "Btn10_btn");
    ASSERT_TRUE(Until([&] { return model.RewardList.size() == 5; })) << Story();
    Picture("shooting");
    ASSERT_TRUE(Until([&] { return CloseRewards(); })) << Story();
    EXPECT_EQ(model.RewardList.size(), 10u);
    EXPECT_EQ(model.DayDrawNum, 11);
    Wait(20);
    Picture("shot");
    // A player who leaves the screen meanwhile still sees the prizes.
    Press(shooter, "Btn5_btn");
    ASSERT_TRUE(Until([&] { return model.Shooting.Value(); })) << Story();
    GameUI::UIHelper::ShowPanel("LobbyMainFriendPanel");
    ASSERT_TRUE(Until([&] { return CloseRewards(); })) << Story();
    EXPECT_FALSE(model.Shooting.Value());
}

TEST_F(GamesThreadsTest, CorrectBetsWinTokens) {
    Enter("BetGameButton");
    ASSERT_TRUE(Until([&] { return Visible(matches, "TeamGroupList"); })) << Story();
    Wait(20);
    Picture("bets");
    BetGameDataMgr& data = BetGameDataMgr::Instance();
    const BetGameTeamGroup match = *data.GetTeamGroupInTime()[0];
    const int tokens = data.HaveMoney;
    PressInRow(matches, "TeamGroupList", 0, "BetBlueTeamBtn");
    ASSERT_TRUE(Until([&] { return Visible(stake, "Level2Btn"); })) << Story();
    Wait(20);
    Picture("stake");
    Press(stake, "Level2Btn");
    ASSERT_TRUE(Until([&] { return !Shown(stake.c_str()); })) << Story();
    EXPECT_EQ(data.HaveMoney, tokens - 50);
    EXPECT_EQ(data.Situation(match.PlayingId, match.teams[0].TeamId).BetNum, 50);

    Do([&](DevServer::World& world, DevServer::Role) { DevServer::EndMatch(world, match.PlayingId, 2, 0); });
    ASSERT_TRUE(Until([&] { return data.HaveMoney > tokens; })) << Story();
    Press(bets, "Switch");
    Wait(20);
    Picture("bet_records");
    for (const bool down : {true, false}) engine.Input().PostKey({.key = "escape"}, down);
    ASSERT_TRUE(Until([&] { return !Visible(bets, "Mask"); })) << Story();
    EXPECT_TRUE(Visible(bets, "Switch"));

    Do([](DevServer::World& world, DevServer::Role ann) { DevServer::GiveTokens(world, ann, 400); });
    Press(bets, "OpenShopBtn");
    ASSERT_TRUE(Until([&] { return Visible(shop, "ListContent"); })) << Story();
    Wait(20);
    Picture("bet_shop");
    PressInRow(shop, "ListContent", 0, "RewardBtn");
    ASSERT_TRUE(Until([&] { return CloseRewards(); })) << Story();
    GameUI::UIHelper::ShowPanel("LobbyBetGameTaskPanel");
    Wait(20);
    Picture("bet_tasks");
}

TEST_F(GamesThreadsTest, NewMatchesOpenForBetsAfterMidnight) {
    time.Pass(105 * 60 * 1000);   // until 23:58
    Enter("BetGameButton");
    ASSERT_TRUE(Until([&] { return Visible(matches, "TeamGroupList"); })) << Story();
    const auto first = [] { return *BetGameDataMgr::Instance().GetTeamGroupInTime()[0]; };
    const int today = first().PlayingId;
    for (int i = 0; i < 60 && first().PlayingId == today; ++i) {
        time.Pass(5000);   // in addition to real time, in steps short enough to keep the connection
        Wait(10);
    }
    EXPECT_TRUE(Until([&] { return first().PlayingId != today; })) << Story();
    EXPECT_EQ(first().GetState(), BetGameTeamGroup::State::Open);
}
TEST_F(GamesThreadsTest, NewMatchesOpenDespiteADisconnectAtMidnight) {
    Enter("BetGameButton");
    ASSERT_TRUE(Until([&] { return Visible(matches, "TeamGroupList"); })) << Story();
    BetGameTeamGroup& known = *BetGameDataMgr::Instance().GetTeamGroupInTime()[0];
    const int today = std::exchange(known.PlayingId, 1);   // as if the response had been lost
    server.Do([](DevServer::World& world) {
        for (DevServer::Connection* const each : world.connections) each->closed = true;
    });
    EXPECT_TRUE(Until([&] { return BetGameDataMgr::Instance().GetTeamGroupInTime()[0]->PlayingId == today; }))
        << Story();
}
}   // namespace
