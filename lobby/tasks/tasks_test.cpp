/*
 * Plays the task screens from end to end against a development server. Each test writes won
 * battles into the database, enters the lobby, taps through a screen and compares gold and task
 * state before and after. Won has to come before AwaitLobby, so that the account and its battles
 * exist when the player enters. Rewards are tapped twice in a row and then requested once more
 * directly from the server, which must refuse with code 8010.
 */
#include "devserver/calendar.h"
#include "devserver/connection.h"
#include "devserver/goods.h"
#include "lobby/heropages/lobby_hero_booking_panels.h"
#include "lobby/road_test.h"
#include "lobby/tasks/daily_tasks.h"
#include "lobby/tasks/main_tasks.h"
#include "lobby/tasks/screens/lobby_task_panels.h"
#include "lobby/tasks/world_task.h"
#include "protocol/messages/events.h"
#include "protocol/messages/tasks.h"

namespace {
namespace Id = GameMsg::ELobbyMsgProto;
const std::string tasks = "LobbyTaskPanel", today = "LobbyTaskDayPanel", wayUp = "LobbyMainTaskPanel",
                  together = "LobbyFullScaleTaskPanel";

class TasksTest : public RoadTest {
protected:
    TasksTest() {
        // The reader is shared by all windows, so a reader that does nothing stands in for it
        // during a test, and the destructor sets it back to null.
        GameUI::Window::reader = [](const std::string&) {};
    }

    ~TasksTest() override { GameUI::Window::reader = nullptr; }

    // Ann has fought and won that many battles today.
    void Won(int battles) {
        server.Do([&](DevServer::World& world) {
            world.accounts.Register("ann", "secret1");
            const DevServer::Role ann = world.accounts.RoleOf("ann");
            for (int i = 0; i < battles; ++i) {
                // The battle has to be inserted first, because the row in fought refers to it
                // through LastId.
                world.database.Do("INSERT INTO battles (record) VALUES ('{}')");
                world.database.Do("INSERT INTO fought (role, battle, mode, day, won, hero, score, kills, "
                                  "deaths, assists, atOnce, serial, honor, money, exp) "
                                  "VALUES (?, ?, 100, ?, 1, 1004, 90, 3, 0, 4, 1, 4, 1, 0, 0)",
                                  ann, world.database.LastId(), DevServer::Today());
            }
        });
    }

    // Sends a request straight to the player's connection on the server. The screens hide or
    // ignore buttons for collected rewards, so this is how a test sees the server's own refusal.
    std::string Answer(int id, const std::string& body) {
        std::string answer;
        server.Do([&](DevServer::World& world) {
            answer = world.Find(world.accounts.RoleOf("ann"))->Answer(id, body);
        });
        return answer;
    }

    // Taps twice before the lobby can respond, like a hasty player.
    void PressInRow(const std::string& panel, std::string_view list, int row, std::string_view button) {
        const auto* const item = In(panel, list)->Get<GameUI::UIList>()->GetListItemAtIndex(row);
        ASSERT_TRUE(item) << panel << " " << list;
        // The place is worked out once, before the first tap, so both taps land on the same spot.
        const Vector2 place = MiddleOf(*item->Owner().Find(button)->Get<GameUI::UIButton>());
        // With responses held back for 1000 ms, the second tap comes while the first request is
        // still open. The default settings return before the wait that lets the answers in.
        server.Set({.delayMs = 1000});
        finger.Tap(place);
        finger.Tap(place);
        server.Set({});
        Wait(4);
    }

    // The player's gold is kept in the field called Money.
    static int Gold() { return UserInfoManager::Instance().Money.Value(); }
    static TaskDataMgr& Today() { return TaskDataMgr::Instance(); }
};

TEST_F(TasksTest, DailyTasksUnlockChests) {
    Won(3);
    AwaitLobby();
    Press("LobbyMainNewPanel", "TaskButton");
    Await(today, "Content");
    Wait(20);
    Picture("tasks");
    EXPECT_TRUE(Visible(tasks, "taskDayRedImage"));
    const int gold = Gold();
    PressAnyway(today, "Item1");   // closed: nothing happens
    // The first task gives 10 points and the second 25, which makes 35. Both are taken from row 0,
    // so the test relies on another claimable task moving to the top after the first claim.
    for (const int activity : {10, 35}) {
        PressInRow(today, "Content", 0, "GetButton");
        ASSERT_TRUE(Until([&] { return Today().activityExp == activity; }));
        Wait(20);
    }
    EXPECT_EQ(Answer(Id::TaskRewardDailyTasks, R"({"taskId":31001})"), R"({"code":8010})");
    // A waiting box counts as well, even when all tasks are collected.
    EXPECT_EQ(Today().WaitingRewardCount(), int(Today().TaskItemNumber.size()) + 1);
    Press(today, "Item1");
    CloseRewards();
    ASSERT_TRUE(Until([&] { return Today().lsActivityFlag[0]; }));
    // The box gives 500. The earlier tap on it, while it was closed, must not have added anything,
    // since gold was read before that tap.
    EXPECT_EQ(Gold(), gold + 500);
    // Level 1 is the box with index 0, whose flag was checked above.
    EXPECT_EQ(Answer(Id::TaskRewardDailyActivity, R"({"level":1})"), R"({"code":8010})");
    EXPECT_TRUE(Visible(today, "1GetImage"));
    Picture("box");

    GameUI::UIHelper::ShowPanel("LobbyExitTaskPanel");
    Wait(10);
    Picture("exit");
    EXPECT_EQ(Text("LobbyExitTaskPanel", "TaskNameText"), LocalText("DailyTask.31007"));   // half done
    Press("LobbyExitTaskPanel", "BuyButton2");
    EXPECT_FALSE(Shown("LobbyExitTaskPanel"));
}

TEST_F(TasksTest, MainTaskRewardsCanBeClaimedOnce) {
    Won(1);
    AwaitLobby();
    GameUI::UIHelper::ShowPanel(tasks, {taskPageIndex = 2});
    Await(wayUp, "GoodsList");
    Picture("way_up");
    // Both values are read before the claim, so the checks below see only its effect.
    const int gold = Gold(), waiting = MainTaskItemDataMgr::Instance().GetCompleteNotGetCount();
    PressInRow(wayUp, "GoodsList", 1, "GetButton");
    CloseRewards();
    // Two taps must pay 100 once, not 200, and must lower the number of waiting rewards by exactly
    // one.
    EXPECT_EQ(Gold(), gold + 100);
    EXPECT_EQ(MainTaskItemDataMgr::Instance().GetCompleteNotGetCount(), waiting - 1);
    EXPECT_EQ(Answer(Id::TaskRewardMainTasks, R"({"taskId":11001})"), R"({"code":8010})");
    PressRow(wayUp, "TitleList", 2);
    Wait(10);
    Picture("level_3");
    // An unknown id gives 0.
    EXPECT_EQ(MainTaskItemDataMgr::SeekForParam(99999), 0);
}

TEST_F(TasksTest, GoalsSharedByAllPlayersGiveRewards) {
    Won(18);
    AwaitLobby();
    GameUI::UIHelper::ShowPanel("LobbyHeroBookingTabPanel", {bookingTab = "FullScale"});
    Await(together, "RewardViewGird");
    Picture("together");
    const int gold = Gold();
    PressInRow(together, "RewardViewGird", 0, "BtnGet");
    CloseRewards();
    EXPECT_EQ(Gold(), gold + 300);
    // The flag isn't set by the reward window; it arrives with a separate update, so the test
    // waits for it.
    ASSERT_TRUE(
        Until([] { return FullScaleTaskMgr::Instance().GetFullScaleTask()->lsProgress[0].isReceived; }));
    EXPECT_EQ(Answer(Id::RewardWorIdTask, R"({"nodeId":13001})"), R"({"code":8010})");
    Picture("together_taken");

    // The next month begins while the player has the screen open.
    const auto* const mark = In(together, "RewardViewGird")->Get<GameUI::UIList>()->GetListItemAtIndex(3);
    const auto says = [&] { return mark->Owner().Find("TxtLevel")->Get<GameUI::UIText>()->text(); };
    EXPECT_EQ(says(), LocalText("LobbyFriendInviteRewardGetCompleteHint"));
    server.Do([](DevServer::World& world) {
        // 100 days is longer than any month, so none of the battles count for the current one any
        // more. The pushed answer then reaches the client without a request, while the screen is
        // open.
        world.database.Do("UPDATE fought SET day = day - 100");
        world.Find(world.accounts.RoleOf("ann"))->PushAnswer(Id::GetWorIdTaskInfo);
    });
    // The fourth mark loses its hint once the shared count has dropped.
    EXPECT_TRUE(Until([&] { return says().empty(); }));
}
}   // namespace
