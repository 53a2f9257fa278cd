/*
 * Tests the life of screens, from opening through covering and reuse to destruction, by having
 * panels write down the events they get. Telling appends a short code for each event to the one
 * string that all panels share, and a test reads and empties it with Said(), so each expectation
 * covers what happened since the last reading. The Screens fixture registers three such panels and
 * takes the running UI from PanelStage. Other tests compare the captured log, the drawing order or
 * the lookup of classes.
 */
#include "base/log.h"
#include "base/test_listener.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/panels/page_universe.h"
#include "core/panels/panel.h"
#include "core/panels/panel_stage.h"
#include "core/panels/ui_universe_registry.h"
#include <gmock/gmock.h>

namespace {
using namespace GameUI;
using testing::Contains;
using testing::HasSubstr;

std::string said;
constexpr PanelValue<int> number{"Number"};
// The inner parentheses test assignment to the name as an expression, the way {number = 3} uses
// it. A bool converts to int by itself, so its refusal has to be checked separately.
static_assert(std::is_assignable_v<decltype((number)), int> &&
              !std::is_assignable_v<decltype((number)), bool>);

// Writes its name and a code for each event: i and s for init and start, + with the number it was
// opened with, - for hide, e and x for end and deinit. "Bag+3 " means that Bag was shown with the
// number 3.
struct Telling : UIPanelBusinessBase {
    explicit Telling(std::string n) : name(std::move(n)) {}
    void OnInit(UIPanel&) override { said += name + "i "; }
    void OnStart() override { said += name + "s "; }
    // Without a number from the caller this reads 0, which is why many expectations below contain
    // "+0".
    void OnShow() override { said += name + "+" + std::to_string(GetIntentValue(number)) + " "; }
    void OnHide() override { said += name + "- "; }
    void OnEnd() override { said += name + "e "; }
    void OnDeinit() override { said += name + "x "; }
    const std::string name;
};

// Two pages and a panel on them, with the names of real ones.
struct LobbyTrainingArenaGroupPanel : Telling {
    // Screens are opened by the name of the class; "Bag" is only its short name in the record.
    LobbyTrainingArenaGroupPanel() : Telling("Bag") {}
    Ctl<UIButton> backButton{this, "BackButton", click<&LobbyTrainingArenaGroupPanel::BackUI>};
    Ctl<UIButton> openButton{this, "OpenButton", click<&LobbyTrainingArenaGroupPanel::OnOpen>};
    // The constant isn't changed here: the assignment makes an entry with the value 7 for the
    // panel that opens.
    void OnOpen() { Core()->UI().Show("LobbyEvaluatePanel", {number = 7}); }
};

struct LobbyPetPanel : Telling {
    LobbyPetPanel() : Telling("Pet") {}
};

struct LobbyEvaluatePanel : Telling {
    LobbyEvaluatePanel() : Telling("Eval") {}
    Ctl<UIButton> closeButton{this, "CloseButton", click<&LobbyEvaluatePanel::CloseUI>};
};

struct Screens : testing::Test, PanelStage {
    Screens() {
        said.clear();   // the last test's panels have closed after it
        PanelClasses::Add<LobbyTrainingArenaGroupPanel, LobbyPetPanel, LobbyEvaluatePanel>();
    }

    static std::string Said() { return std::exchange(said, {}); }
    int Order(const char* name) { return panels.FindUI(name)->Order(); }
    // Like Order, for screens that exist: the result of the search is used without a check.
    UIUniverse& UI(const char* name) { return *panels.FindUI(name); }
    const LogCapture log;
};

TEST_F(Screens, OpenAndCloseOnTheirPages) {
    panels.Show("LobbyTrainingArenaGroupPanel", nullptr, {number = 3});
    Frames(2);
    // Init and start come once, before the first show.
    EXPECT_EQ(Said(), "Bagi Bags Bag+3 ");
    Tap("OpenButton");
    EXPECT_EQ(Said(), "Evali Evals Eval+7 ");
    Tap("CloseButton");
    // Neither e nor x follows, as closing only hides the panel. The next opening therefore gives a
    // show alone, without init and start.
    EXPECT_EQ(Said(), "Eval- ");
    EXPECT_FALSE(panels.IsShow("LobbyEvaluatePanel"));
    EXPECT_TRUE(panels.HasPanel("LobbyEvaluatePanel"));   // kept for reuse
    Tap("OpenButton");
    EXPECT_EQ(Said(), "Eval+7 ");

    panels.Show("LobbyPetPanel");   // covers the page and everything that is open on it
    Frames(2);
    // What was open is hidden first, the page before the panel on it, and only then is the new
    // page set up.
    EXPECT_EQ(Said(), "Bag- Eval- Peti Pets Pet+0 ");
    EXPECT_TRUE(panels.IsFocus("LobbyPetPanel"));
    EXPECT_FALSE(panels.IsFocus("LobbyTrainingArenaGroupPanel"));
    panels.Show("LobbyPetPanel", nullptr, {number = 5});   // it is already open
    UI("LobbyPetPanel").Close();
    // Showing the open page again gave no event. Bag returns with 0 instead of its earlier 3, as
    // values count for one opening, and the panel that was open on it stays closed.
    EXPECT_EQ(Said(), "Pet- Bag+0 ");
    Tap("BackButton");   // returns to the scene's first page, which has no screen
    EXPECT_EQ(Said(), "Bag- ");
    panels.Show("LobbyPetPanel");
    EXPECT_EQ(Said(), "Pet+0 ");   // without the values meant for the open one

    SceneUniverseMgr::Instance().FocusScene()->UnloadNotimportantPages();
    // Only the two hidden panels are ended, each with both events in turn. The page in front
    // stays.
    EXPECT_EQ(Said(), "Bage Bagx Evale Evalx ");
    EXPECT_FALSE(panels.HasPanel("LobbyTrainingArenaGroupPanel"));
}

TEST_F(Screens, TellDevelopersWhatAButtonCalls) {
    PrefsDataManager::WriteData(PrefsDefine::DebugInputDispatcher, true);
    panels.Show("LobbyTrainingArenaGroupPanel");
    Frames(2);
    Tap("OpenButton");
    EXPECT_THAT(log.Lines(), Contains(testing::EndsWith("LobbyTrainingArenaGroupPanel::OnOpen")));
}

TEST_F(Screens, AreOrderedInTheirLayers) {
    for (const char* name : {"MessageUseItemPanel", "MessageBroadPanel", "MessageBuyPetPanel"})
        panels.Show(name);
    // Orders in this layer go up in steps of 5: the three screens get 2005, 2010 and 2015.
    EXPECT_EQ(Order("MessageUseItemPanel"), 2005);
    EXPECT_EQ(Order("MessageBuyPetPanel"), 2015);
    // Showing an open screen again brings it to the top, and the others close the gap: 2010
    // becomes 2005, 2015 becomes 2010, and this one gets 2015.
    panels.Show("MessageUseItemPanel");
    EXPECT_EQ(Order("MessageBroadPanel"), 2005);
    EXPECT_EQ(Order("MessageBuyPetPanel"), 2010);
    EXPECT_EQ(Order("MessageUseItemPanel"), 2015);
    for (const char* name : {"MessageBroadPanel", "MessageBuyPetPanel"}) panels.Destroy(name);
    panels.Show("MessageBroadPanel");
    // An order taken from the number of panels would be 2010 for the second one, below the 2015
    // that the remaining screen had last.
    EXPECT_GT(Order("MessageBroadPanel"), Order("MessageUseItemPanel"));   // although there are fewer panels
    // They have no class in this test, and so no view, but they run all the same.
    EXPECT_TRUE(panels.IsShow("MessageUseItemPanel"));
    EXPECT_THAT(log.Lines(), Contains(HasSubstr("Screen MessageUseItemPanel has no logic class")));
}

TEST_F(Screens, CanContainOtherScreens) {
    panels.Show("LobbyTrainingArenaGroupPanel");
    Frames();
    // Drops the events of the opening, so that the next expectation sees the part alone.
    Said();
    UIUniverse& bag = UI("LobbyTrainingArenaGroupPanel");
    UIUniverse* const part = bag.ShowUI("LobbyEvaluatePanel", "Back", {number = 1});
    // A part hangs below the object named by the caller, and its view isn't a root of its own.
    EXPECT_EQ(part->View()->Owner().Parent(), &Object("Back"));
    EXPECT_FALSE(part->View()->IsRoot());
    EXPECT_EQ(Said(), "Evali Evals Eval+1 ");
    Frames(2);
    Tap("CloseButton");   // through the hit test of the surrounding screen
    EXPECT_EQ(Said(), "Eval- ");
    // This longer name leads to the same class but to a panel of its own. Init and start are seen
    // again although the first one is still kept, hidden.
    EXPECT_NE(bag.ShowUI("$LobbyEvaluatePanel_Tab_2", "Back"), nullptr);
    EXPECT_EQ(Said(), "Evali Evals Eval+0 ");
    EXPECT_TRUE(panels.Destroy("LobbyEvaluatePanel"));   // destroys the hidden one
    // There is no "Eval- " here, so the open copy under the longer name was left alone.
    EXPECT_EQ(Said(), "Evale Evalx ");
    UI("LobbyTrainingArenaGroupPanel").Destroy();
}

// A part that several panels use one after another is one panel with one view.
TEST_F(Screens, PartsOutliveTheirPanels) {
    panels.Show("LobbyTrainingArenaGroupPanel");
    panels.Show("LobbyPetPanel");
    Frames();
    auto& pet = Logic<LobbyPetPanel>("LobbyPetPanel");
    // Held weakly, so the test doesn't keep the part alive itself. Had it been destroyed with its
    // panel's turn, the comparison with part.get() below would fail.
    const Weak<UIUniverse> part = pet.ShowSub("LobbyEvaluatePanel", "Back", {number = 1});
    pet.HideSub(part.get());
    panels.BackPage("LobbyTrainingArenaGroupPanel", SceneUniverseMgr::Instance().FocusScene());
    auto& bag = Logic<LobbyTrainingArenaGroupPanel>("LobbyTrainingArenaGroupPanel");
    EXPECT_EQ(bag.ShowSub("LobbyEvaluatePanel", "Back", {number = 2}), part.get());
    bag.HideSub(part.get());
    Said();
    panels.Show("LobbyPetPanel");
    Logic<LobbyPetPanel>("LobbyPetPanel").ShowSub("LobbyEvaluatePanel");   // fills the panel
    EXPECT_EQ(part->View()->Owner().Parent(), &Object("LobbyPetPanel"));
    // The part shows without a new init although another panel uses it now.
    EXPECT_EQ(Said(), "Bag- Pet+0 Eval+0 ");
    panels.Destroy("LobbyPetPanel");
    // The part is hidden before its panel ends, and gets neither e nor x: it outlives the
    // destroyed panel and can be shown on Bag again.
    EXPECT_EQ(Said(), "Eval- Pet- Pete Petx ");
    panels.BackPage("LobbyTrainingArenaGroupPanel", SceneUniverseMgr::Instance().FocusScene());
    bag.ShowSub("LobbyEvaluatePanel", "Back", {number = 3});
    EXPECT_EQ(Said(), "Bag+0 Eval+3 ");
}

// The callback is called each time a panel's view is there.
TEST_F(Screens, MayLoadOverSeveralFrames) {
    int views = 0;
    const TestListener onView = [&](UIUniverse& universe) { views += universe.View() != nullptr; };
    auto& bag = Open<LobbyTrainingArenaGroupPanel>("LobbyTrainingArenaGroupPanel");
    const ViewOptions options{.asyncView = true, .asyncAction = onView};
    // The first round loads the view and is interrupted by hiding and reopening; the later rounds
    // show the part again. Two openings in round one must still lead to one call, so the count
    // equals the round.
    for (int i = 1; i <= 3; ++i) {
        const Weak<UIUniverse> part = bag.ShowSub("WindowHintPanel", "", {}, options);
        // While it is loading.
        if (i == 1) {
            bag.HideSub(part.get());
            bag.ShowSub("WindowHintPanel", "", {}, options);
        }
        // Loading needs real time and not just frames, so each step sleeps for a millisecond. The
        // limit of 1000 steps makes a callback that doesn't come a failed test instead of an
        // endless one.
        for (int frame = 0; frame < 1000 && views < i; ++frame) {
            usleep(1000);
            Frames();
        }
        EXPECT_EQ(views, i);
        bag.HideSub(part.get());
    }
    // Counts the views in the whole tree, since an interrupted load could leave a second one
    // behind.
    int left = 0;
    for (UIPanel* panel : engine.Root().GetAllBelow<UIPanel>()) left += panel->Name() == "WindowHintPanel";
    EXPECT_EQ(left, 1);
}

TEST_F(Screens, LogMistakesOfTheirCallers) {
    // The name lacks its last letter on purpose.
    panels.Show("LobbyPetPane");
    panels.BackPage(nullptr);
    AppUniverse::Instance().ShowUI("LobbyEvaluatePanel", nullptr, {});
    AppUniverse::Instance().HideUI("LobbyEvaluatePanel");
    // Closes it a second time, to get the message about a panel that isn't open.
    AppUniverse::Instance().HideUI("LobbyEvaluatePanel");
    const auto lines = log.Lines();
    EXPECT_THAT(lines, Contains("Screen LobbyPetPane is missing from uiuniverses.json"));
    EXPECT_THAT(lines, Contains("Can't go back a page: no scene given"));
    EXPECT_THAT(lines, Contains(HasSubstr("LobbyEvaluatePanel was opened as a screen of type Global")));
    EXPECT_THAT(lines, Contains(HasSubstr("LobbyEvaluatePanel isn't a screen of type Global")));
    EXPECT_THAT(lines, Contains("Can't close LobbyEvaluatePanel: it isn't open here"));
    // Behavior trees pass values by text, and enumerations as numbers.
    EXPECT_EQ(Intent({{"Type", 2}}).Get<EUIPanelType>("Type"), EUIPanelType::Global);
    // Text that isn't a number throws instead of giving 0, which would look like a value that
    // nobody passed.
    EXPECT_THROW(Intent({{"Number", "seven"}}).Get(number), std::invalid_argument);
}

TEST_F(Screens, CanBeClosedAfterAnErrorInOnShow) {
    struct LobbyAdRewardPanel : UIPanelBusinessBase {
        // The error ends up in the log and doesn't reach the caller of Show. The screen must still
        // be closable afterwards, although its OnShow didn't finish.
        void OnShow() override { throw std::runtime_error("no advert"); }
    };
    PanelClasses::Add<LobbyAdRewardPanel>();
    panels.Show("LobbyAdRewardPanel");
    EXPECT_THAT(log.Lines(), Contains(HasSubstr("no advert")));
    panels.HideUI("LobbyAdRewardPanel");
    EXPECT_FALSE(panels.IsShow("LobbyAdRewardPanel"));
}

TEST_F(Screens, FindTheirClassesByName) {
    struct LobbyPropStatusPanel : UIPanelBusinessBase {};
    PanelClasses::Add<LobbyPropStatusPanel>();
    // One class serves several screens, and these are the names that lead to it. The name of the
    // class itself isn't one of them, and neither case nor spaces are forgiven.
    for (const char* name :
         {"LobbyPropStatusPane", "LobbyPropStatusPanel_Model", "LobbyPropStatusPanel_Rank"})
        EXPECT_TRUE(PanelClasses::Has(name)) << name;
    for (const char* name : {"LobbyPropStatusPanel", "lobbypropstatuspane", " LobbyPropStatusPane", ""})
        EXPECT_FALSE(PanelClasses::Has(name)) << name;
    // Both objects live until the comparison is over, so different pointers prove that each call
    // makes a new one.
    EXPECT_NE(PanelClasses::Create("LobbyPropStatusPane"), PanelClasses::Create("LobbyPropStatusPane"));
}
}   // namespace
