/*
 * Tests controls that follow a module's state, the lamps of a prize draw, red points with counts
 * from the server, and an animation clip that reports a number. Each test drives the real
 * singletons and watches what comes out: a control's state, the lamp that is lit, raised events or
 * logged lines. Several expectations compare whole sequences, so the order of events matters as
 * much as their content.
 */
#include "base/log.h"
#include "base/test_listener.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel.h"
#include "core/panels/panel_stage.h"
#include "engine/template.h"
#include "lobby/common/events.h"
#include "lobby/common/game_ctr_mgr.h"
#include "lobby/games/events.h"
#include "lobby/lottery/gold_store.h"
#include "lobby/unused/components.h"
#include "lobby/unused/lobby_gold_store_animation.h"
#include "lobby/unused/model_ctr_mediator.h"
#include "lobby/unused/red_points_mgr.h"
#include "protocol/messages/role.h"
#include <gtest/gtest.h>

using namespace GameUI;
using enum CtrModel;

namespace {
// Joins the test fixture with a stage on which a panel can be opened by name and its buttons
// tapped.
struct ModuleControls : testing::Test, PanelStage {
    GameCtrMgr& modules = GameCtrMgr::Instance();
};

// Controls that depend on a module.
TEST_F(ModuleControls, FollowTheirModule) {
    // A panel made just for this test. Both callbacks append to the same string, so the final
    // comparison also checks their order.
    struct LobbyTrainingArenaGroupPanel : UIPanelBusinessBase {
        Ctl<UIButton> sellButton{this, "SellButton"};
        Ctl<UIText> hintText{this, "HintText"};
        void OnSell() { said += "sold "; }
        void OnClosed() { said += "closed "; }
        std::string said;
    };
    // The panel is opened by its name below, so its class must be known first.
    PanelClasses::Add<LobbyTrainingArenaGroupPanel>();
    auto& panel = Open<LobbyTrainingArenaGroupPanel>("LobbyTrainingArenaGroupPanel");
    const auto hint = make<HideAndShowGroup>();
    hint->RegisterUIComponent({panel.hintText.get()});
    const auto sellGroup = make<ButtonInteractionGroup>();
    sellGroup->RegisterButtonClick(*panel.sellButton, bind<&LobbyTrainingArenaGroupPanel::OnSell>(&panel),
                                   bind<&LobbyTrainingArenaGroupPanel::OnClosed>(&panel));
    ModelCtrMediator& mediator = ModelCtrMediator::Instance();
    // The hint follows one module and the button another. Both modules are switched together
    // below, so a single refresh has to update both groups.
    mediator.RegisterPanelGroup(panel, Mail, hint);
    mediator.RegisterPanelGroup(panel, GoldShop, sellGroup);

    // One digit for each module, at the index of its CtrModel value: '1' opens the module and '0'
    // closes it.
    std::string digits(25, '0');
    for (const bool open : {true, false}) {
        digits[int(Mail)] = digits[int(GoldShop)] = open ? '1' : '0';
        modules.SetCtrData(digits);
        // The new digits are applied to the panel's groups by this call, before the checks look at
        // them.
        mediator.RefreshCurrentPanelState(panel);
        EXPECT_EQ(panel.hintText->Active(), open);
        // The open round adds "sold " and the closed round "closed ", because the group picks the
        // callback by the module's state.
        Tap("SellButton");
    }
    // The digit is still '0' here, so the last "sold " shows that the button no longer depends on
    // the module.
    mediator.UnRegisterPanelGroup(panel, GoldShop);   // the button works again
    Tap("SellButton");
    EXPECT_EQ(panel.said, "sold closed sold ");
    mediator.UnRegisterPanelAllGroup(panel);
    digits[int(Mail)] = '1';
    modules.SetCtrData(digits);
    mediator.RefreshCurrentPanelState(panel);
    // The closed round left the hint hidden. With its group removed, opening the module again must
    // not bring it back.
    EXPECT_FALSE(panel.hintText->Active());
}

// Ten laps with two rests: one on the way, one at the end.
TEST(GoldStoreLamps, StopAtThePrizesWon) {
    Engine engine;
    GoldStoreManager::Instance().Load();
    GameUI::RotaryDraw& draw = *GoldStoreManager::Instance().Poison.draw;
    draw.to = {0, 1, 2, 3, 4, 5, 6, 7, 8, 9};
    // The prizes 4 and 8 are expected to stop the light at the lamps 3 and 7, each one lower.
    draw.won = {4, 8};
    auto& lamps = SceneObject::Create("Ring").Add<LobbyGoldStoreAnimation>();
    // Ten lamps, as many as the draw has entries.
    for (int i = 0; i < 10; ++i) lamps.redImage1.push_back(&SceneObject::Create("Lamp"));
    lamps.StartTurn(3, 10);
    std::vector<int> rests;
    // The frame limit ends the loop if the lamps never rest. The comparison then fails instead of
    // the test hanging.
    for (int frame = 0; frame < 3000 && rests.size() < 2; ++frame) {
        const bool turned = lamps.IsStart();
        engine.Frame(0.02f);
        // A rest is the frame in which IsStart changes from true to false. Looking at the state
        // both before and after the frame counts each rest once.
        if (turned && !lamps.IsStart()) rests.push_back(lamps.LitIndex());
    }
    EXPECT_EQ(rests, (std::vector<int>{3, 7}));
    GoldStoreManager::Instance().Unload();
}

// Red points that the server counts.
TEST(CountedRedPoints, UpdateTheirParents) {
    std::vector<ERedPointClient> changed;
    const TestListener onChange = [&](ERedPointClient point) { changed.push_back(point); };
    UIEventManager::Instance().AddEventListener(RedPointEventDefine::REDPOINT_REFRESH_VIEW, onChange);
    // Makes the start and end callable, so that the test can run the business without an app
    // around it.
    struct Business : RedPointBusiness {
        using RedPointBusiness::OnEnd, RedPointBusiness::OnStart;
    };
    const Ref<Business> business = make<Business>();
    business->OnStart();
    // Plays one answer of the server and returns just the points that it changed, as the list is
    // cleared first.
    const auto answer = [&](std::initializer_list<std::pair<int, int>> counts) {
        changed.clear();
        GameMsg::QueryRedInfoResponse message;
        for (const auto& [type, count] : counts) {
            auto& info = message.RedInfo.emplace_back();
            info.Type = type;
            info.Num = count;
        }
        // The event carries a pointer to a local message, so listeners have to read it while the
        // event is being raised.
        Raise(RedPointEventDefine::REDPOINT_SERVER_DATA_SET, &message);
        return changed;
    };
    using enum ERedPointClient;
    using Points = std::vector<ERedPointClient>;
    // Each changed point is followed by its parent, so FTask is reported twice, once for each
    // child.
    EXPECT_EQ(answer({{2, 2}, {4, 1}}), (Points{CTaskDaily, FTask, CTaskAchievements, FTask}));
    // The same count again raises no event. Type 4 is left out of this answer, yet it keeps its
    // count, as the sum below shows.
    EXPECT_EQ(answer({{2, 2}}), Points{});   // nothing new

    RedPointsMgr& mgr = RedPointsMgr::Instance();
    // 2 from the daily tasks and 1 from the achievements.
    EXPECT_EQ(mgr.GetRed(FTask).Count, 3);
    EXPECT_EQ(int(mgr.GetRed(FTask).Type), 5);   // a combination of the two that have counts
    EXPECT_EQ(mgr.GetRed(CEmailSystem).Type, CEmailSystem);
    EXPECT_FALSE(mgr.GetRed(CEmailSystem).IsShow());
    changed.clear();
    mgr.RenewalRed(CRuneShop, 1);
    // A change climbs through all levels: the point itself, its parent and then the parent's
    // parent.
    EXPECT_EQ(changed, (Points{CRuneShop, FRune, FBottomLeft}));

    const LogCapture log;
    // Three refused updates: a type that maps to no point, a point that is the sum of others, and
    // an event that carries a number instead of a message. Each leaves one line in the log.
    answer({{5, 1}});
    mgr.RenewalRed(FEmail, 3);
    UIEventManager::Instance().RaiseUIEvent(RedPointEventDefine::REDPOINT_SERVER_DATA_SET, 1);
    EXPECT_EQ(log.Lines(),
              (std::vector<std::string>{"Can't set the count of red point None: it is the sum of others",
                                        "Can't set the count of red point FEmail: it is the sum of others",
                                        "An event carries something other than the expected "
                                        "GameMsg.QueryRedInfoResponse"}));
    EXPECT_FALSE(mgr.GetRed(FEmail).IsShow());
    business->OnEnd();
}

TEST(UIAnimationEvent, ADiceClipReportsTheRolledNumber) {
    TestStage stage;
    RegisterComponents<UIAnimationEvent>();
    // Starts at 0, so a 4 can only come from the clip's event.
    int shown = 0;
    const TestListener onRoll = [&](int roll) { shown = roll; };
    UIEventManager::Instance().AddEventListener(LobbyEvent::LOBBY_RICHBOSS_ROLLOVER, onRoll);
    // The clip lasts 0.1 and calls OnPointFinish with 4 at 0.01, near its start, so a few frames
    // are enough to reach it.
    stage.Show("UIPanel P\n UIImage Die\n  + UIAnimationEvent\n  + Animation clip=Roll\n"
               "  + AnimationTrack clip=Roll of=scale keys=\"0:1 0.1:2\"\n"
               "  + AnimationEvent clip=Roll time=0.01 call=OnPointFinish with=4");
    stage.Frames(10);
    EXPECT_EQ(shown, 4);
}
}   // namespace
