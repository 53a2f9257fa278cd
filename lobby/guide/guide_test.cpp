/*
 * Tests two parts of the guide in a running lobby with a local server. The first creates the list
 * task from text, as a tree would, and ticks it until the last activity is selected. The second
 * raises the player's level on the server, plays a guide and checks that a second request shows
 * nothing.
 */
#include "core/behavior/novice_behavior_player.h"
#include "core/behavior/tree_tasks.h"
#include "core/panels/windows/window.h"
#include "devserver/goods.h"
#include "lobby/activities/activity.h"
#include "lobby/guide/function_guide.h"
#include "lobby/road_test.h"

namespace {
struct GuidesTest : RoadTest {
    GuidesTest() : RoadTest(nullptr, "127.0.0.1", true) {}
};

// Guides can also lead to an activity outside the visible part of the list.
TEST_F(GuidesTest, AnActivityIsScrolledToAndOpened) {
    const std::string panel = "LobbyActivityPanel", tabs = "TabList";
    AwaitLobby();
    ActivityManager& activities = ActivityManager::Instance();
    // More than four, because the task takes four rows as visible by default: the last one then
    // has an index of at least 4 and needs scrolling.
    ASSERT_TRUE(Until([&] { return activities.GetOpenActivities(EActivityFamily::Daily).size() > 4; }));
    GameUI::UIHelper::ShowPanel(panel);
    Await(panel, tabs);
    Wait(20);
    std::vector<int> open = activities.GetOpenActivities(EActivityFamily::Daily);
    // Sorted as in the task, so that the last id belongs to the last row.
    std::ranges::stable_sort(open, {}, [&](int id) { return activities.GetActivity(id)->Data().sortOrder; });
    const EActivityType last = activities.GetActivity(open.back())->Data().type;

    BehaviorTreeRole tree("test");
    tree.core = &SceneUniverseMgr::Instance().FocusScene()->Core();
    tree.Player = NoviceBehaviorPlayer::Focused();
    // The key is printed in the same way as the task prints the types it compares.
    const Ref<BaseNode> task = TreeTasks::Create(
        NodeText::Parse(Format("DailyActiveListSelect rootPanel={0} findSteps={1} scroll=TabView key={2}",
                               panel, tabs, PrintField(shapeOf<EActivityType>, &last))),
        tree);
    // The task returns Running while it scrolls, so it needs several ticks.
    ASSERT_TRUE(Until([&] { return task->Tick() == TaskStatus::Success; }));
    const auto* const row = In(panel, tabs)->Get<GameUI::UIList>()->GetListItemAtIndex(int(open.size()) - 1);
    ASSERT_TRUE(row);
    // The highlighted name is visible only on a selected row, so this proves the selection.
    EXPECT_TRUE(row->Owner().Find("txtHightlightName")->Get<GameUI::UIText>()->Visiable());
}

// A feature is explained when it is opened for the first time, and never again.
TEST_F(GuidesTest, AFeatureIsExplainedOnce) {
    const char* const guide = "FunctionGuideRunePanel";
    AwaitLobby();
    server.Do([](DevServer::World& world) {   // runes require a higher level
        Give(world, world.accounts.RoleOf("ann"), {DevServer::GoodsKind::Exp, 0, 10'000});
    });
    auto& guides = FunctionGuideDataMgr::Instance();
    // Waits for two answers, the new level and the stored state of the guide. Until both are
    // there, Check would do nothing.
    ASSERT_TRUE(Until([&] { return guides.IsNeedGuide(FunctionGuideHelper::RuneGuide); }));
    FunctionGuideHelper::Check(FunctionGuideHelper::RuneGuide);
    Await(guide);
    Picture("guide_runes");
    // Hidden first, so that a panel seen below could only come from the second Check.
    GameUI::UIHelper::HidePanel(guide);
    FunctionGuideHelper::Check(FunctionGuideHelper::RuneGuide);
    // Gives a wrongly started guide time to appear.
    Wait(10);
    EXPECT_FALSE(Shown(guide));
}
}   // namespace
