/*
 * Drives the layout screen with simulated touches and lobby events, then checks the icons on their
 * places, the stored pages, and the questions and hints the player would get. The fixture
 * registers the feature, loads both data managers and adds both businesses to the focused scene,
 * so a setting raised as an event takes the normal path into the managers. Places are named from 1
 * and buttons numbered from 0, so Skill4 on Place1 is a 3 at the front of DiySkillLst.
 */
#include "base/log.h"
#include "core/panels/panel_stage.h"
#include "core/panels/windows/window.h"
#include "core/ui/forms/ui_select.h"
#include "core/ui/touch/ui_gesture.h"
#include "lobby/lobby_module.h"
#include "lobby/prepare/buttons/button_layouts.h"
#include "lobby/prepare/buttons/events.h"
#include "lobby/prepare/buttons/layout_businesses.h"
#include "lobby/role/settings.h"
#include "lobby/rooms/room_mgr.h"
#include <gmock/gmock.h>

namespace {
using namespace GameUI;
using testing::ElementsAre;
using Kept = UserSaveSettingDefine;

struct Layouts : testing::Test, PanelStage {
    Layouts() {
        RegisterButtonLayouts();
        SkillButtonDiyManager::Instance().Load();
        SkillPositionDataMgr::Instance().Load();
        GameBusinessSet& set = SceneUniverseMgr::Instance().FocusScene()->BusinessSet();
        set.AddBusiness<DiySkillBusiness>();
        set.AddBusiness<SkillPositionBusiness>();
        // Answers for the player without waiting: the question is recorded and the callback gets
        // the current value of agrees.
        Window::player = [this](const WindowConfirmStruct& window) {
            questions.push_back(window.content);
            if (window.okCallback) window.okCallback(agrees);
        };
        Window::reader = [this](const std::string& hint) { hints.push_back(hint); };
    }

    ~Layouts() override {
        // Both functions capture this fixture, so they must not outlive it.
        Window::player = nullptr;
        Window::reader = nullptr;
    }

    void Drag(std::string_view from, std::string_view to) {
        finger.Drag(Middle(from), Middle(to));
        Frames(2);
    }

    // A place's first child is the button lying on it, because the placeholder goes back to the
    // ghost after a drag.
    std::string IconAt(std::string_view place) { return Find<UIGesture>(place).Children().front()->Name(); }

    // Raises the event with which the lobby reports a setting. By default it is the server's copy,
    // which fills the manager but brings no hint; the Saved flag confirms a save by the player.
    static void Told(int type, const char* data, UserSettingFlag flag = UserSettingFlag::ServersCopy) {
        UserSettingArgs setting{.type = type, .flag = flag, .version = 3, .data = data};
        Raise(LobbyEvent::LOBBY_USER_SETTING, setting);
    }

    static const SkillDiyInfo* Page(int id) { return SkillButtonDiyManager::Instance().GetSkillDiyInfo(id); }

    std::vector<std::string> questions, hints;
    bool agrees = true;
};

TEST_F(Layouts, ButtonsChangePlacesByDragging) {
    Open("LobbyPreWarSkillPostionPanel");
    EXPECT_FALSE(Find<UIButton>("SaveDIY").Visiable());
    Drag("Place1", "Place4");
    EXPECT_EQ(IconAt("Place1"), "Skill4");
    EXPECT_EQ(IconAt("Place4"), "Skill1");
    EXPECT_TRUE(Find<UIButton>("SaveDIY").Visiable());
    Drag("Place4", "Explanation");   // outside of all places: the button returns
    EXPECT_EQ(IconAt("Place4"), "Skill1");
    Tap("SaveDIY");
    ASSERT_TRUE(Page(1001));
    EXPECT_THAT(Page(1001)->DiySkillLst, ElementsAre(3, 1, 2, 0, 4, 5, 6, 7, 8, 9, 10, 11));
    EXPECT_FALSE(Find<UIButton>("SaveDIY").Visiable());
    Told(1001, R"({"PageID":1001,"DiySkillLst":[3,1,2,0,4,5,6,7,8,9,10,11]})", UserSettingArgs::Saved);
    // No hero is bound to this page yet, so the hint says that the saved layout is unused.
    EXPECT_THAT(hints, ElementsAre("DIYSkill.SaveUnused"));

    SkillPositionDataMgr::Instance().OnSucceed(Kept::SkillPosition_1, {12}, 1);
    Drag("Place2", "Place3");
    agrees = false;
    Find<UISelect>("ComboBox").SelectIndex(2);   // asks first, and undoes the change if the player declines
    Frames(2);
    // The first question came from SaveDIY, the second from selecting another page with a change
    // pending.
    EXPECT_EQ(questions.size(), 2u);
    // Page 2 was never changed, so it shows the default layout.
    EXPECT_EQ(IconAt("Place1"), "Skill1");
    Find<UISelect>("ComboBox").SelectIndex(0);
    Frames(2);
    EXPECT_EQ(IconAt("Place1"), "Skill4");
    EXPECT_EQ(IconAt("Place2"), "Skill2");

    // Leaving the screen with a change also asks, and then reports that it was saved.
    Drag("Place2", "Place3");
    agrees = true;
    hints.clear();
    panels.HideUI("LobbyPreWarSkillPostionPanel");
    Frames(2);
    // The answer was yes, so the second swap is stored: buttons 1 and 2 have changed places.
    EXPECT_EQ(Page(1001)->DiySkillLst[1], 2);
    Told(1001, R"({"PageID":1001,"DiySkillLst":[3,2,1,0,4,5,6,7,8,9,10,11]})", UserSettingArgs::Saved);
    // Hero 12 is bound to the page by now, which selects the other hint.
    EXPECT_THAT(hints, ElementsAre("DIYSkill.SaveSkill"));
}

// A match may begin before the player could answer.
TEST_F(Layouts, AreSavedWithoutAQuestionInARoom) {
    const Ref<MobaRoom::Room> room = make<MobaRoom::Room>();
    room->RoomInfo = make<MobaRoom::RoomInfo>(MobaRoom::RoomType::Match5V5);
    MobaRoom::RoomMgr::Instance().AddRoom(room);
    MobaRoom::RoomMgr::Instance().SetCurRoom(room->InstanceID());
    Open("LobbyPreWarSkillPostionPanel");
    Drag("Place1", "Place4");
    panels.HideUI("LobbyPreWarSkillPostionPanel");
    EXPECT_THAT(questions, ElementsAre());
    ASSERT_TRUE(Page(1001));
    EXPECT_EQ(Page(1001)->DiySkillLst[0], 3);
    MobaRoom::RoomMgr::Instance().Clear();
}

TEST_F(Layouts, ADraggedButtonGoesBackWhenThePageIsLeft) {
    const std::string panel = "LobbyPreWarSkillPostionPanel";
    Open(panel);
    finger.Press(Middle("Place1"));
    finger.Move(Middle("Place4"), 3);
    panels.HideUI(panel);
    Frames(2);
    // The finger lifts after the screen was hidden, when no drag is in progress any more, so
    // nothing is swapped.
    finger.Lift();
    Open(panel);
    EXPECT_EQ(IconAt("Place1"), "Skill1");
    // A tap picks the button up and drops it on its own place, which is no change.
    Tap("Place3");
    EXPECT_EQ(IconAt("Place3"), "Skill3");
    EXPECT_FALSE(Find<UIButton>("SaveDIY").Visiable());
}

TEST_F(Layouts, BrokenPagesAreRefused) {
    const LogCapture log;
    Told(1002, R"({"PageID":0,"PageName":"Mine","DiySkillLst":[1,0,2,3,4,5,6,7,8,9,10,11]})");
    ASSERT_TRUE(Page(1002));
    // The id under which the page was reported replaces the 0 in its data.
    EXPECT_EQ(Page(1002)->PageID, 1002);
    EXPECT_EQ(SkillDiyHelper::PageName(1), "Mine");
    // An empty text is skipped before parsing, an array isn't a page, the third has button 0 twice
    // and no 1, and the last has a single number outside 0 to 11.
    for (const char* const broken :
         {"", "[1]", R"({"DiySkillLst":[0,0,2,3,4,5,6,7,8,9,10,11]})", R"({"DiySkillLst":[99]})"})
        Told(1003, broken);
    EXPECT_FALSE(Page(1003));
}

TEST_F(Layouts, HeroesAreAssignedToPages) {
    SkillPositionDataMgr& positions = SkillPositionDataMgr::Instance();
    positions.OnSucceed(Kept::SkillPosition_2, SkillPositionHelper::StringToList("12,,x,7"), 4);
    // The empty part and the x are skipped, and the order is kept.
    EXPECT_THAT(positions.Get(Kept::SkillPosition_2), ElementsAre(12, 7));
    EXPECT_EQ(SkillPositionHelper::ListToString({3, 15}), "3,15");
    EXPECT_EQ(SkillPositionHelper::ModeOf(positions.GetBindPage(7)), 2);
    // An unbound hero has page -1, which gives mode 0, the default layout.
    EXPECT_EQ(SkillPositionHelper::ModeOf(positions.GetBindPage(8)), 0);
}
}   // namespace
