/*
 * Tests the parts that panels are built from: switched pictures, layouts, left and right sections,
 * locked buttons and the logic of list rows. Small layouts are written as text in the tests, or a
 * registered panel is opened by name, and PanelStage supplies taps, frames and time. Where the
 * order of events matters, the test classes record them through Parts::Say, and Said() returns the
 * record and empties it.
 */
#include "base/test_listener.h"
#include "core/app/scene_universe_mgr.h"
#include "core/panels/events.h"
#include "core/panels/panel.h"
#include "core/panels/panel_sections.h"
#include "core/panels/panel_stage.h"
#include "core/panels/parts/ui_switch_image.h"
#include "core/panels/parts/ui_transformers.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/touch/ui_gesture.h"
#include "core/ui/ui_list_item.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

struct Parts : testing::Test, PanelStage {
    // The record is static and outlives each test, so leftovers of the last one are dropped here.
    Parts() { said.clear(); }
    static void Say(const std::string& text) { said += text + " "; }
    static std::string Said() { return std::exchange(said, {}); }
    static inline std::string said;
};

TEST_F(Parts, PicturesAreSwitchedByName) {
    Show(R"(
UIPanel Result
    UISwitchImage State image=Icon keys=win,lose sprites=ui/panel,ui/button
        UIImage Icon)");
    auto& state = Find<UISwitchImage>("State");
    state.SetImage("win");
    // Keeps the first picture for the comparison after the switch. Both must exist as well as
    // differ, as a missing picture would differ too.
    const Ref<Sprite> win = state.image()->sprite();
    state.SetImage("lose");
    EXPECT_TRUE(win && state.image()->sprite() && win != state.image()->sprite());
    // A name that isn't listed clears the picture; the last one doesn't stay.
    state.SetImage("draw");
    EXPECT_FALSE(state.image()->sprite());
}

TEST_F(Parts, ScreensSwitchBetweenLayouts) {
    Show(R"(
UIPanel Battle
    UITransformers uiTransformers anchor=fill
        UIImage Map anchor=topleft size=300,300 sprite=ui/panel
            + UITransformersElement LayoutA="anchor=topleft size=300,300 sprite=ui/panel" LayoutB="anchor=topright size=240,240 sprite=ui/button"
        UIText Hint text=left
            + UITransformersElement LayoutA="active=true text=left" LayoutB=active=false LayoutC="active text=\"in the middle\"")");
    auto& screen = Find<UITransformers>("uiTransformers");
    auto& map = Find<UIImage>("Map");
    auto& hint = Find<UIText>("Hint");
    const Ref<Sprite> panel = map.sprite();
    screen.OnTransformation(TransformersEnum::LayoutB);
    Frames();
    EXPECT_EQ(map.UiRect().AnchorMin(), Vector2(1, 1));
    EXPECT_EQ(map.UiRect().Size(), Vector2(240, 240));
    EXPECT_TRUE(map.sprite() && map.sprite() != panel);
    EXPECT_FALSE(hint.Visiable());
    screen.OnTransformation(TransformersEnum::LayoutC);
    // An element without settings for a layout keeps those applied before, here the size from
    // LayoutB.
    EXPECT_EQ(map.UiRect().Size(), Vector2(240, 240));   // it has no settings for that layout
    EXPECT_TRUE(hint.Visiable());
    EXPECT_EQ(hint.text(), "in the middle");
    screen.OnTransformation(TransformersEnum::LayoutA);
    EXPECT_EQ(map.UiRect().AnchorMin(), Vector2(0, 1));
    EXPECT_EQ(map.sprite(), panel);
    // Hidden by hand, to tell the two calls apart: choosing the current layout again does nothing,
    // while RevertUILayout applies its settings once more and shows the text.
    hint.SetActive(false);
    screen.OnTransformation(TransformersEnum::LayoutA);   // the current one
    EXPECT_FALSE(hint.Visiable());
    screen.RevertUILayout();
    EXPECT_TRUE(hint.Visiable());
}

struct MapSection : UIPanelEnableBase {
    explicit MapSection(std::string n) : name(std::move(n)) {}
    void OnShow() override { Parts::Say(name + "+"); }
    void OnHide() override { Parts::Say(name + "-"); }
    const std::string name;
};

// Offers both sections of one panel: A for the shop on the left, B for the right. The base class
// passes events only to the chosen one.
struct BattleHeadPanelMultiple : BaseMultipleModel {
    UIPanelEnableBase& modelA() override { return *a; }
    UIPanelEnableBase& modelB() override { return *b; }
    const Ref<MapSection> a = make<MapSection>("left"), b = make<MapSection>("right");
};

TEST_F(Parts, PanelsFollowTheChosenSide) {
    PanelClasses::Add<BattleHeadPanelMultiple>();
    auto& side = SettingMgr::Instance().CurrentSetting().ShoppingOptions;
    side.SetValue(ShoppingOptions::RightShopping);
    Open("BattleHeadPanel");
    side.SetValue(ShoppingOptions::LeftShopping);
    // The open panel changes sides on this event: the old section is hidden before the new one is
    // shown, and closing then reaches only the new one.
    Raise(BattleEvent::Battle_ShoppingOptions_Change);
    panels.HideUI("BattleHeadPanel");
    EXPECT_EQ(Said(), "right+ right- left+ left- ");

    side.SetValue(ShoppingOptions::RightShopping);
    // A reference into the singleton, so assignments to it change the state that other tests see.
    // The last line of this test sets it to Lobby for them.
    SceneType& home = SceneUniverseMgr::Instance().Home;
    constexpr SceneType firstBattle = SceneType::NewPlayerMap5V5;
    EXPECT_FALSE(BaseMultipleModel::IsRightModel(firstBattle));   // the guide points to the left
    home = SceneType::Login;
    EXPECT_TRUE(BaseMultipleModel::IsRightModel(firstBattle));   // a guest's match
    // This map stays on the left even where the other one follows the setting.
    EXPECT_FALSE(BaseMultipleModel::IsRightModel(SceneType::NewPlayerMap1V1));
    home = SceneType::Lobby;
}

TEST_F(Parts, DelayedButtonsLockAfterAClick) {
    struct LobbyTrainingArenaGroupPanel : UIPanelBusinessBase {
        Ctl<UIButton> buyButton{this, "BuyButton", click<&LobbyTrainingArenaGroupPanel::OnBuy>};

        void OnBuy() {
            Parts::Say("bought");
            Lock(2000);
        }

        // Lets the test ask for a second delay from outside, without a click.
        void Lock(int milliseconds) { DelayedBtn(*buyButton, milliseconds); }
    };
    PanelClasses::Add<LobbyTrainingArenaGroupPanel>();
    Open("LobbyTrainingArenaGroupPanel");
    Tap("BuyButton");
    Tap("BuyButton");
    EXPECT_EQ(Said(), "bought ");
    // This begins while the first lock of 2 seconds still runs. After 3 seconds the first would be
    // over but not this one of 4, so the tap is refused; after 5 seconds both are over.
    Logic<LobbyTrainingArenaGroupPanel>("LobbyTrainingArenaGroupPanel").Lock(4000);
    Seconds(3);
    Tap("BuyButton");   // the delay that ends later counts
    EXPECT_EQ(Said(), "");
    Seconds(2);
    Tap("BuyButton");
    EXPECT_EQ(Said(), "bought ");
}

TEST_F(Parts, RowsNotifyTheirLogic) {
    // Records what the list item passes on to its logic: the index on refresh, the selection, and
    // the end.
    struct Row : UIListItemBusiness {
        void OnRefresh() override { Parts::Say(std::to_string(Index())); }
        void OnSelected(bool selected) override { Parts::Say(selected ? "selected" : "not"); }
        void OnDispose() override { Parts::Say("gone"); }
    };
    const auto panel = Show("UIPanel List\n    UIListItem Row");
    auto& row = Find<UIListItem>("Row");
    row.SetBusiness(make<Row>());
    row.Refresh(4);
    row.Selected(true);
    // Disposing the panel reaches the logic of the row inside it, which gives the "gone".
    panel->Dispose();
    EXPECT_EQ(Said(), "4 selected gone ");
}
}   // namespace
