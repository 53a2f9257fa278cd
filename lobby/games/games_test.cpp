/*
 * Plays the lobby's games as a player would, by pressing buttons against the development server,
 * and compares the screens with the data managers. The fixture enters the lobby, changes the
 * server's world where a test needs it, and catches the hints shown to the player. Animations take
 * time, so the tests wait for a state with Until instead of expecting it right after a press.
 */
#include "devserver/bets.h"
#include "devserver/calendar.h"
#include "devserver/goods.h"
#include "lobby/games/bet/bet_game.h"
#include "lobby/games/dice_board.h"
#include "lobby/games/shooter.h"
#include "lobby/road_test.h"

namespace {
const std::string board = "LobbyRichBossPanel", shooter = "LobbyPowerfulShooterPanel",
                  bets = "LobbyBetGamePanel", matches = "LobbyBetGameTeamGroupPanel",
                  stake = "LobbyBetOpearationPanel", shop = "LobbyBetExchangeShopPanel";

class GamesThreadsTest : public RoadTest {
protected:
    GamesThreadsTest() {
        // Keeps the last hint, so that a test can check why a button refused.
        GameUI::Window::reader = [this](const std::string& message) { hint = message; };
    }

    // The reader holds a pointer to this fixture and must not outlive it.
    ~GamesThreadsTest() override { GameUI::Window::reader = nullptr; }

    void Enter(const char* button) {
        AwaitLobby();
        Press("LobbyMainNewPanel", button);
    }

    // Runs an action on the server's world, together with the role of the test account.
    template <class Action> void Do(Action action) {
        server.Do([&](DevServer::World& world) { action(world, world.accounts.RoleOf("ann")); });
    }

    std::string hint;
};

TEST_F(GamesThreadsTest, ThePieceMovesByTheNumberRolled) {
    Enter("RichBossButton");
    Await(board, "PlayBtn");
    Wait(20);
    Picture("dice");
    RichBossDataMgr& data = RichBossDataMgr::Instance();
    // The condition compares before it counts down, so with 3 dice the body sees 2, 1 and 0: the
    // number that must be left after each throw.
    for (int dice = data.CurrentHaveDice(); dice-- > 0;) {
        Press(board, "PlayBtn");
        ASSERT_TRUE(Until([&] {
            // The round stands still while the window with rewards is open, so it has to be closed
            // for the piece to go on.
            if (Shown("WindowGetItemPanel")) CloseRewards();
            auto* const place =
                In(board, "BoxList")->Get<GameUI::UIList>()->GetListItemAtIndex(data.BeginPos());
            // Both must hold: the screen takes over the number of dice only when a round is over,
            // and the piece must then stand on the place that the manager reports.
            return data.CurrentHaveDice() == dice &&
                   place->UiRect().PositionWorld() ==
                       In(board, "Piece")->Get<GameUI::UIImage>()->UiRect().PositionWorld();
        }));
    }
    ASSERT_TRUE(Until([&] {   // the last die is gone as soon as it is thrown
        if (Shown("WindowGetItemPanel")) CloseRewards();
        Press(board, "PlayBtn");
        // A press during a round brings another hint, so the button is pressed again until the
        // lack of dice is the reason.
        return hint == "RichBossDiceNotEnough";
    }));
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
    Picture("dice_tasks");
    PressRow("LobbyRichBossTaskPanel", "Content", 0, "GetButton");
    CloseRewards();
    // All dice were thrown above, so these 3 come from the task alone.
    EXPECT_EQ(data.CurrentHaveDice(), 3);
}

// The player leaves the board after a throw, whose reward waits until they return.
TEST_F(GamesThreadsTest, AnInterruptedThrowUsesADieAtOnce) {
    Enter("RichBossButton");
    Await(board, "PlayBtn");
    // Showing another screen hides the board, so no round can play.
    GameUI::UIHelper::ShowPanel("LobbyMainNewPanel");
    GameMsg::RollRichManResponse roll;
    roll.DiceNum = 1;
    roll.GridReward.push_back({.Type = int(ShopItemType::Gold), .Num = 100});
    // The throw goes straight into the manager and no event is raised, as if the answer had come
    // while the board was closed.
    RichBossDataMgr::Instance().SetRollRoundData(roll);
    GameUI::UIHelper::ShowPanel(board);
    Await("WindowGetItemPanel");
    // The window with the reward is still open here: the number of dice must not wait until it is
    // confirmed.
    EXPECT_EQ(Text(board, "haveDiceNumText"), "1");
}

// A player who is online at midnight can take the new dice, even without having taken yesterday's.
TEST(DiceBoard, ANewDayBringsNewTasks) {
    GameMsg::PushRichManDailyReset day;
    day.Deserialize(R"({"diceDayBuyNum":0,"tasks":[{"id":1,"num":1,"flag":1}]})");
    RichBossDataMgr::Instance().ResetDay(day);
    EXPECT_TRUE(RichBossDataMgr::Instance().IsHaveTaskCanGot());
    // The manager is a singleton, so this day's tasks would otherwise reach the tests that follow.
    ResetSingletons();
}

TEST_F(GamesThreadsTest, LuckyShotsShowTheirPrizes) {
    Enter("PowerfulShooterButton");
    Await(shooter, "Btn1_btn");
    Picture("shooter");
    const PowerfulShooterModel& model = *LobbyPowerfulShooterDataMgr::Instance().model;
    Press(shooter, "Btn1_btn");
    CloseRewards();
    EXPECT_EQ(model.DayDrawNum, 1);
    Press(shooter, "Btn10_btn");
    // The prizes are added one after another, so 5 of the 10 means that the picture shows a draw
    // under way.
    ASSERT_TRUE(Until([&] { return model.RewardList.size() == 5; }));
    Picture("shooting");
    CloseRewards();
    EXPECT_EQ(model.RewardList.size(), 10u);
    // The single draw before counts too: 1 + 10.
    EXPECT_EQ(model.DayDrawNum, 11);
    Wait(20);
    Picture("shot");
    // A player who leaves the screen meanwhile still sees the prizes.
    Press(shooter, "Btn5_btn");
    // The draw must have begun before the player leaves, or hiding the screen would have nothing
    // to finish.
    ASSERT_TRUE(Until([&] { return model.Shooting.Value(); }));
    GameUI::UIHelper::ShowPanel("LobbyMainFriendPanel");
    CloseRewards();
    EXPECT_FALSE(model.Shooting.Value());
}

TEST_F(GamesThreadsTest, CorrectBetsWinTokens) {
    Enter("BetGameButton");
    Await(matches, "TeamGroupList");
    Wait(20);
    Picture("bets");
    BetGameDataMgr& data = BetGameDataMgr::Instance();
    // A copy, so that the ids stay the same while the manager's matches change.
    const BetGameTeamGroup match = *data.GetTeamGroupInTime()[0];
    const int tokens = data.HaveMoney;
    PressRow(matches, "TeamGroupList", 0, "BetBlueTeamBtn");
    Picture("stake");
    Press(stake, "Level2Btn");
    ASSERT_TRUE(Until([&] { return !Shown(stake.c_str()); }));
    EXPECT_EQ(data.HaveMoney, tokens - 50);
    EXPECT_EQ(data.Situation(match.PlayingId, match.teams[0].TeamId).BetNum, 50);

    // The first team, on which the 50 tokens were bet, wins 2 to 0.
    Do([&](DevServer::World& world, DevServer::Role) { DevServer::EndMatch(world, match.PlayingId, 2, 0); });
    ASSERT_TRUE(Until([&] { return data.HaveMoney > tokens; }));
    Press(bets, "Switch");
    Wait(20);
    Picture("bet_records");
    // One full key press: first down, then up. It must close the records but leave the screen
    // itself open, which the Switch button shows.
    for (const bool down : {true, false}) engine.Input().PostKey({.key = "escape"}, down);
    ASSERT_TRUE(Until([&] { return !Visible(bets, "Mask"); }));
    EXPECT_TRUE(Visible(bets, "Switch"));

    Do([](DevServer::World& world, DevServer::Role ann) { DevServer::GiveTokens(world, ann, 400); });
    Press(bets, "OpenShopBtn");
    Picture("bet_shop");
    PressRow(shop, "ListContent", 0, "RewardBtn");
    CloseRewards();
    GameUI::UIHelper::ShowPanel("LobbyBetGameTaskPanel");
    Picture("bet_tasks");
}

TEST_F(GamesThreadsTest, NewMatchesOpenForBetsAfterMidnight) {
    // The 105 minutes lead from 22:13 to 23:58, so that midnight comes soon after the screen has
    // opened.
    time.Pass(105 * 60 * 1000);   // until 23:58
    Enter("BetGameButton");
    Await(matches, "TeamGroupList");
    // Asks the manager each time and returns a copy, because the list of matches changes at
    // midnight.
    const auto first = [] { return *BetGameDataMgr::Instance().GetTeamGroupInTime()[0]; };
    const int today = first().PlayingId;
    HurryUntil([] { return DevServer::LobbyNow().Hour() != 23; });
    EXPECT_TRUE(Until([&] { return first().PlayingId != today; }));
    EXPECT_EQ(first().GetState(), BetGameTeamGroup::State::Open);
}

TEST_F(GamesThreadsTest, NewMatchesOpenDespiteADisconnectAtMidnight) {
    Enter("BetGameButton");
    Await(matches, "TeamGroupList");
    // A reference this time, since the test must change the manager's own match.
    BetGameTeamGroup& match = *BetGameDataMgr::Instance().GetTeamGroupInTime()[0];
    const int today = std::exchange(match.PlayingId, 1);   // as if the response had been lost
    server.Do(CutConnections);
    // Only a new answer from the server can bring the real id back, so this proves that the
    // matches are asked for again after the connection returns.
    EXPECT_TRUE(
        Until([&] { return BetGameDataMgr::Instance().GetTeamGroupInTime()[0]->PlayingId == today; }));
}
}   // namespace
