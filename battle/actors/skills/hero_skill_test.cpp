/*
 * Tests the skill models of a hero on a test stage, partly by calling them directly and partly by
 * raising the events that the game's own listeners handle. Each test gets a new fixture, in which
 * the hero has the id 7 and `first` is the model of its first skill, not yet learned. A frame
 * lasts 50 ms, so Frames(60) lets 3 s pass, and the expected times follow from that.
 */
#include "base/test_listener.h"
#include "battle/actors/events.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/battle_stage.h"
#include "battle/buttons/events.h"
#include "battle/control/events.h"
#include "core/settings/setting_mgr.h"
#include <gmock/gmock.h>

namespace {
namespace Event = LevelEventDefine;
using GameMsg::MsgUserSkill;
using testing::ElementsAre;

struct Skills : testing::Test, BattleStage {
    // The comma expression creates the hero before looking it up. `first` has to be declared after
    // `hero`, since its initializer searches that hero's skills.
    DynamicCharacter& hero = (Hero(7), (*this)[7]);
    Ref<HeroSkillModel> first = ActorSkillHelper::GetSkill(hero, SK_SKILL_1, false);
    static int Of(int skill) { return SkillOf(StageHero, skill); }

    // For an upgrade, `data` carries the id of the new level.
    void Told(MsgUserSkill::ActionType action, int id, int level, int data = 0) {
        UserSkillArgs args{.userID = 7, .action = action};
        args.skillInfo.push_back({});
        args.skillInfo.back().IdSkill = std::uint32_t(id);
        args.skillInfo.back().Skilllev = std::uint32_t(level);
        args.skillInfo.back().Data = std::uint32_t(data);
        RaiseActorEvent(7, Event::ELE_USER_SKILL, args);
    }

    void Cool(float seconds) {
        RaiseActorEvent(7, Event::ELE_ACTOR_SKILL_CD, ActorSkillCDArgs{7, 0, {{Of(210), seconds}}});
    }
};

TEST_F(Skills, AreLearnedAndUpgraded) {
    EXPECT_TRUE(ActorSkillHelper::GetSkill(hero, SK_ATTACK, true)->CanUse());
    EXPECT_FALSE(first->CanUse());
    Told(MsgUserSkill::Add_Skill, Of(210), 1);
    EXPECT_TRUE(first->CanUse());
    EXPECT_EQ(first->Level.Value(), 1);
    Told(MsgUserSkill::Upgrade_Skill, Of(210), 2, Of(211));
    EXPECT_EQ(first->LevelModel->ID, Of(211));
    // The current level is 211, but the ids of the other levels still lead to the same model.
    EXPECT_EQ(ActorSkillHelper::GetSkill(hero, Of(212)), first);   // found by any of its ids
    EXPECT_EQ(ActorSkillHelper::GetRootSkillID(hero, Of(211)), Of(210));
    Told(MsgUserSkill::Delete_Skill, Of(210), 0);
    EXPECT_FALSE(first->Active.Value());
    EXPECT_EQ(first->SkillID.Value(), Of(210));
}

TEST_F(Skills, CoolDown) {
    Cool(8);
    EXPECT_EQ(first->CD.Value(), 8);
    EXPECT_EQ(first->State.Value(), SkillState::FINISH);
    Frames(60);
    EXPECT_FLOAT_EQ(first->CD.Value(), 5);
    // MaxCDTime stays 8 and the start moves to 5 s ago, so one frame later 2.95 s are left, which
    // the following 59 frames use up.
    Cool(3);   // the server shortens the cooldown
    Frames();
    EXPECT_EQ(first->MaxCDTime, 8);
    EXPECT_FLOAT_EQ(first->CD.Value(), 2.95f);
    Frames(59);
    EXPECT_TRUE(first->Ready() && first->CoolDone());
    Cool(8);
    SettingMgr::Instance().CurrentSetting().SkillCD.SetValue(false);   // for practice
    EXPECT_TRUE(first->Ready() && first->CoolDone());
    // The settings are shared and outlive this test, so the cooldown has to be switched on again.
    SettingMgr::Instance().CurrentSetting().SkillCD.SetValue(true);
}

// With 100 ms left after two frames, the CP phase lasts 200 ms. Seven frames, or 350 ms, end the
// CBS phase; as the cooldown of 8 s is still running, the state is then FINISH and not IDLE.
TEST_F(Skills, GoThroughTheirPhases) {
    first->StartCP();
    Frames(2);
    EXPECT_EQ(first->CPTime.Value(), 100);
    Cool(8);   // only shown after the cast
    EXPECT_EQ(first->State.Value(), SkillState::CP);
    first->StartCBS();
    Frames(7);
    EXPECT_EQ(first->State.Value(), SkillState::FINISH);
    first->StartCP();
    ActorSkillHelper::ResetActorSkillState(hero);
    EXPECT_TRUE(first->Ready());
}

TEST_F(Skills, AreBlockedByStatesManaAndTheServer) {
    // The state is taken back after the test, so the checks that follow start without it.
    const auto with = [&](EACTORSTATE state, auto test) {
        hero.State.Set(state, true, 1);
        const bool holds = test();
        hero.State.Set(state, false, 1);
        return holds;
    };
    EXPECT_TRUE(with(STATE_STUN, [&] { return first->IsDisable(); }));
    EXPECT_TRUE(with(STATE_SILENCE, [&] { return first->IsSilence(); }));
    // The skill doesn't move the hero.
    EXPECT_FALSE(with(STATE_IMPRISONMENT, [&] { return first->IsImprisonment(); }));
    EXPECT_FALSE(first->IsDisable());
    EXPECT_TRUE(first->ManaEnough());
    hero.DynamicData.ModifyCurrentValue(HERO_CURR_MP, 49);
    EXPECT_FALSE(first->ManaEnough());

    // With useAble false, the listed types stay usable and the hero's first skill is blocked.
    ActorSkillButtonArgs only{.useAble = false, .listUseableSkill = std::vector{SK_ATTACK}};
    RaiseActorEvent(7, Event::ELE_ACTOR_SKILL_CAN_USE, only);
    EXPECT_TRUE(ActorSkillHelper::GetSkill(hero, SK_ATTACK, true)->Useable.Value());
    EXPECT_FALSE(first->Useable.Value());
}

TEST_F(Skills, ItemSkillsOccupySlots) {
    std::vector<int> said;
    const TestListener onItemSkill = [&](const ActorSkillArgs& args) {
        // One number holds both values: 111 is event type 1 for button type 11.
        said.push_back(args.type * 100 + args.buttonType);
    };
    hero.AddEventListener(Event::ELE_ACTOR_ITEMSKILL, onItemSkill);
    const int item = SkillOf(StageSoldier, 150);   // any skill that the hero doesn't have
    SkillDataMgr::Instance().GetSkillDataSet(StageSoldier);
    // Slot 0 is taken, so the new skill gets slot 1.
    hero.ItemSkills[0] = 1;
    ActorSkillHelper::AddItemSkill(hero, item, 5001, 3);
    ActorSkillHelper::UpdateItemSkill(hero, item, 5002, 2);
    EXPECT_EQ(ActorSkillHelper::GetSkill(hero, item)->ItemID, 5002);
    ActorSkillHelper::RemoveItemSkill(hero, item);
    EXPECT_THAT(said, ElementsAre(111, 211, 311));
    EXPECT_THAT(hero.ItemSkills, ElementsAre(1, 0, 0, 0, 0, 0));
}

TEST_F(Skills, CountTheirCharges) {
    std::vector<int> levels;
    const TestListener onState = [&](const SkillStateInfo* state) {
        levels.push_back(state ? state->TierLevel : -1);
    };
    first->skillTierStateHandler.AddListener(onState);
    RaiseActorEvent(7, Event::ELE_ACTOR_SKILL_TIERLEVEL, SkillTierArgs{Of(211), 2, 8000, 3000});
    RaiseActorEvent(7, Event::ELE_ACTOR_SKILL_TIERLEVEL,
                    SkillTierArgs{Of(210), 1, -1, -1});   // a lower level
    RaiseActorEvent(7, Event::ELE_ACTOR_SKILL_TIERLEVEL, SkillTierArgs{Of(211), 0, 0, 0});
    // The listener gets null when it is added, hence -1. The state of the higher level 211 takes
    // precedence over that of 210, so the second event repeats 2; once 211 has no charges, the 1
    // of 210 appears.
    EXPECT_THAT(levels, ElementsAre(-1, 2, 2, 1));
}
}   // namespace
