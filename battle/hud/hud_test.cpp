/*
 * Tests what is shown above actors and in the buff panel. Each test builds a stage, adds actors,
 * changes them directly or through reported states, and then reads the drawn meshes, the data
 * managers or the panel. Bars are checked by the widths of their rectangles, so these tests rely
 * on the order in which the rectangles are drawn.
 */
#include "battle/hud/events.h"
#include "battle/hud/hud_stage.h"
#include "core/ui/lists/ui_list.h"
#include <gtest/gtest.h>

namespace {
using GameMsg::MsgState;

struct BarsStage : HudStage {
    // The widths of the rectangles drawn in a frame, in order.
    std::vector<float> Draw(const Ref<HudMesh> HUDDrawer::* mesh) {
        HudStage::Draw();
        std::vector<float> widths;
        const auto& corners = (HUDDrawer::Instance()->*mesh)->mesh()->vertices;
        // Four vertices make a rectangle, and the first and third are opposite corners: eight
        // vertices give two widths.
        for (std::size_t i = 0; i < corners.size(); i += 4)
            widths.push_back(corners[i + 2].position.x - corners[i].position.x);
        return widths;
    }
};

TEST(Bars, AreShownForLivingVisibleActors) {
    BarsStage stage;
    stage.Hero(7).Soldier(8, {2, 0, 0});
    constexpr auto others = &HUDDrawer::HUDMesh;
    // The hero's own bar goes into PlayerHUDMesh, so both rectangles here belong to the soldier.
    const std::vector<float> whole = stage.Draw(others);
    ASSERT_EQ(whole.size(), 2u);   // a dark background, and the life bar
    // The bar shrinks to a quarter, as the soldier's full life is 1000.
    stage[8].DynamicData.ModifyCurrentValue(HERO_CURR_HP, 250);
    EXPECT_NEAR(stage.Draw(others)[1], whole[1] / 4, 1e-4f);
    // Hides the bar without a death, so resetting the value to 0 brings it back.
    stage[8].Disappear.SetValue(DynamicCharacter::EDISAPPEARTYPE_BLOOD);
    EXPECT_TRUE(stage.Draw(others).empty());
    stage[8].Disappear.SetValue(0);
    EXPECT_EQ(stage.Draw(others).size(), 2u);
    stage.Kill(8);
    EXPECT_TRUE(stage.Draw(others).empty());
}

TEST(Bars, HealthAndShieldShareOneBar) {
    BarsStage stage;
    stage.Hero(7);
    constexpr auto own = &HUDDrawer::PlayerHUDMesh;
    // The plate, the life bar, and a line for every 200 life.
    const std::vector<float> before = stage.Draw(own);
    // Dividing 1000 life into steps of 200 takes four lines, which make six rectangles with the
    // plate and the life bar.
    ASSERT_GT(before.size(), 5u);
    stage[7].DynamicData.ModifyCurrentValue(HERO_CURR_SHIELD, 500);
    // The full width now stands for 1000 life plus 500 shield: life takes 1000 / 1500 of it, and
    // the shield the remaining third.
    const std::vector<float> after = stage.Draw(own);
    EXPECT_NEAR(after[1], before[1] * 2 / 3, 1e-4f);
    EXPECT_NEAR(after[2], before[1] / 3, 1e-4f);
}

TEST(AbnormalStates, OnlyTheLongestIsShown) {
    BarsStage stage;
    stage.Hero(7);
    const auto report = [&](EACTORSTATE state, bool on, int left) {
        ActorAbnormalArgs args{
            .totalTime = left, .leftTime = left, .isOn = on, .actorStateType = state, .instanceID = 7};
        GameEventManager::Instance().RaiseEvent(LevelEventDefine::ELE_ACTOR_UPDATE_ABNORMAL, &stage[7], args);
    };
    const auto shown = [] {
        const BattleAbnormalData* const state = BattleAbnormalDataMgr::Instance().Get(7);
        // STATE_BEGIN means here that the actor has no state to show, for which Get returns null.
        return state ? state->actorStateType : STATE_BEGIN;
    };
    report(STATE_STUN, true, 2000);
    report(STATE_SILENCE, true, 5000);
    EXPECT_EQ(shown(), STATE_SILENCE);
    // The shorter stun was kept behind the silence, so it shows again once the silence is
    // withdrawn.
    report(STATE_SILENCE, false, 0);
    EXPECT_EQ(shown(), STATE_STUN);
    report(STATE_STUN, true, 100);   // ignored, as the first stun lasts longer
    // The stun of 2000 must outlast 30 frames but not 45, so a frame has to take between about 45
    // and 66 of these time units. Either way, 30 frames are far longer than the ignored 100.
    stage.Frames(30);
    EXPECT_EQ(shown(), STATE_STUN);
    stage.Frames(15);
    EXPECT_EQ(shown(), STATE_BEGIN);
}

TEST(Buffs, EndOnceEveryReportIsWithdrawn) {
    BarsStage stage;
    stage.Hero(7);
    constexpr int slow = 107;
    HeroBuffDataMgr& buffs = HeroBuffDataMgr::Instance();
    // Both messages concern the same state, so they share one entry, which takes the longer time.
    stage.State(7, slow, MsgState::acition_add, 1000).State(7, slow, MsgState::acition_syn, 3000);
    ASSERT_TRUE(buffs.GetBuff(7));
    EXPECT_EQ(buffs.GetBuff(7)->listBuff.size(), 1u);
    EXPECT_EQ(buffs.GetBuff(7)->listBuff[0].TotalTime, 3000);
    stage.State(7, slow, MsgState::acition_add, 500);
    EXPECT_EQ(buffs.GetBuff(7)->listBuff[0].TotalTime, 3000) << "the longest";
    stage.State(7, slow, MsgState::acition_reset, 500);
    EXPECT_EQ(buffs.GetBuff(7)->listBuff[0].TotalTime, 3000) << "the longest, also when another is renewed";
    // Four messages came before, yet three withdrawals end the buff: the reset renews a report
    // instead of adding one.
    stage.State(7, slow, MsgState::acition_del).State(7, slow, MsgState::acition_del);
    EXPECT_TRUE(buffs.HasBuff(7, slow));
    stage.State(7, slow, MsgState::acition_del);
    // Without buffs, the hero has no list at all, rather than an empty one, so callers must check
    // for null.
    EXPECT_FALSE(buffs.GetBuff(7));
    // The number given to Desc is filled into the text.
    EXPECT_EQ(BuffDataMgr::Instance().GetStateItemData(slow)->Desc(30), "Walks 30% slower.");
    EXPECT_FALSE(BuffDataMgr::Instance().GetStateItemData(1));   // death has no description
}

// Icons disappear with their states, even if these end while the panel is hidden or the connection is lost.
TEST(Buffs, IconsDisappearOnDeathAndReconnect) {
    using Hide = void (*)(HudStage&);
    // The panel either stays open while the state ends, or is hidden and must catch up when it
    // opens again.
    const Hide ways[] = {[](HudStage&) {}, [](HudStage& stage) { stage.panels.HideUI("HeroBuffPanel"); }};
    for (const Hide hide : ways) {
        HudStage stage;
        stage.Hero(7);
        stage.battle.PlayerHeroID = 7;
        stage.Open("HeroBuffPanel");
        const auto shown = [&] { return stage.Find<GameUI::UIList>("playerBuffView").Count(); };
        // A minute outlasts the few frames of the test, so an icon can't vanish merely because its
        // time ran out.
        constexpr int slow = 107, minute = 60'000;
        stage.State(7, slow, MsgState::acition_add, minute).Frames(2);
        EXPECT_EQ(shown(), 1);
        hide(stage);
        stage.State(7, slow, MsgState::acition_del).Kill(7).Frames(2);
        stage.Open("HeroBuffPanel");
        EXPECT_EQ(shown(), 0);

        stage.State(7, slow, MsgState::acition_add, minute).Frames(2);
        EXPECT_EQ(shown(), 1);
        // No withdrawal is sent this time: the start of the reconnect must itself remove the icon.
        Raise(LevelEventDefine::ELE_BS_RECONNECT_BEGIN);
        stage.Frames(2);
        EXPECT_EQ(shown(), 0);
    }
}

// A buff's description closes when the buff ends, even while it is being touched.
TEST(Buffs, CloseTheirDescriptionWhenTheyEnd) {
    HudStage stage;
    stage.Hero(7);
    stage.battle.PlayerHeroID = 7;
    stage.Open("HeroBuffPanel");
    constexpr int slow = 107, minute = 60'000;
    const auto isDescribed = [&] { return stage.Find<GameUI::UIComponent>("descPanel").Visiable(); };
    stage.State(7, slow, MsgState::acition_add, minute).Frames(3);
    // The finger stays down until after the buff has ended, so lifting it can't be what closes the
    // description.
    stage.finger.Press(stage.Middle("buffButton"));
    stage.Frames(2);
    EXPECT_TRUE(isDescribed());
    stage.State(7, slow, MsgState::acition_del).Frames(3);
    stage.finger.Lift();
    // The buff returns before the check, to catch a description that was merely hidden along with
    // its button.
    stage.State(7, slow, MsgState::acition_add, minute).Frames(3);
    EXPECT_FALSE(isDescribed());
}
}   // namespace
