/*
 * Tests how the player's hero finds targets and how portraits select them. The fixture puts hero 7
 * at x = 50, and most tests place others along the x axis, so a distance in meters is the
 * difference in x. Find() raises the same kind of search event for each search type and returns
 * the id of the result. The last two tests run the portrait business as well, one of them with the
 * real panel and a tap.
 */
#include "base/test_listener.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/battle_module.h"
#include "battle/battle_stage.h"
#include "battle/control/events.h"
#include "battle/input/events.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/targets/events.h"
#include "battle/targets/locked_head_panel.h"
#include "core/settings/setting_mgr.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;
namespace Event = LevelEventDefine;
using Slot = TargetSearchArgs;

struct Targets : testing::Test, BattleStage {
    Targets() {
        RegisterBattleInput();
        RegisterBattleTargets();
        // In this mode the portraits stay empty; the portrait tests switch to TargetLockHead
        // themselves.
        settings.TargetLockMode.SetValue(ETargetLockType::TargetLock);
        settings.TargetSearchType.SetValue(SearchType::Nearest);
        Data<BattleLockedHeadDataMgrNew>();
        Hero(7, {50, 0, 50});
        for (const SkillType type : {SK_ATTACK, SK_SKILL_3}) {
            const Ref<HeroSkillModel> skill = ActorSkillHelper::GetSkill(stage[7], type, false);
            skill->Level.SetValue(1);
            skill->Active.SetValue(true);
        }
    }

    // The target chosen for the hero's attack or another skill; 0: none.
    int Find(SearchType type, Slot::SearchTargetType slot = Slot::PreSelect, int skill = 150) {
        // Clears the result of an earlier search. CurrentTarget is left as it is, so searches for
        // that slot start with the target found before, which the tests for walking and switching
        // build on.
        stage[7].PreSelectTarget = nullptr;
        // The point at x = 60 is 10 meters from the hero. It decides the search by position in
        // TowersAreFound.
        TargetSearchArgs args{slot, type, SkillOf(StageHero, skill), {60, 0, 50}};
        stage[7].RaiseEvent(Event::ELE_ACTOR_ENEMY_SEARCH, args);
        const ActorRef found =
            slot == Slot::PreSelect ? stage[7].PreSelectTarget : stage[7].CurrentTarget.Value();
        return found ? found->InstanceID() : 0;
    }

    void Life(int id, int life) { stage[id].DynamicData.ModifyCurrentValue(HERO_CURR_HP, life); }

    // Default member initializers run before the constructor's body, so the body can already use
    // both references.
    BattleStage& stage = *this;
    SettingConfig& settings = SettingMgr::Instance().CurrentSetting();
};

TEST_F(Targets, AreChosenByKindThenByDistanceOrLife) {
    // The attack has a range of 4 meters; targets within 7 meters come first, then those within 9.
    Soldier(8, {52, 0, 50}).Soldier(9, {54, 0, 50}).Add(10, StageMonster, {51, 0, 50}, TeamB);
    // The monster is nearer, at 1 meter against 2, but soldiers come before monsters.
    EXPECT_EQ(Find(SearchType::Nearest), 8);
    Life(9, 200);
    EXPECT_EQ(Find(SearchType::BloodFirst), 9);
    EXPECT_EQ(Find(SearchType::LastHitSolider), 9);
    // At 8.5 meters the hero is outside the first 7 meters, so the soldier at 2 meters wins. At 6
    // meters the hero wins, though the soldier is still nearer.
    Hero(11, {58.5f, 0, 50}, TeamB);
    EXPECT_EQ(Find(SearchType::Nearest), 8);
    Move(11, {56, 0, 50});
    EXPECT_EQ(Find(SearchType::Nearest), 11);
    // With the hero and the soldiers dead, the monster is the last one left to choose.
    Kill(11).Kill(8).Kill(9).Frames();
    EXPECT_EQ(Find(SearchType::Nearest), 10);
    Kill(10).Frames();
    EXPECT_EQ(Find(SearchType::Nearest), 0);
}

TEST_F(Targets, OnlyHeroesAreKeptWhileWalking) {
    Soldier(8, {52, 0, 50}).Soldier(9, {53, 0, 50});
    EXPECT_EQ(Find(SearchType::Smart, Slot::CurrentTarget), 8);
    Move(8, {90, 0, 50});
    // While the player stands still, the soldier remains the target even at 40 meters.
    EXPECT_EQ(Find(SearchType::Smart, Slot::CurrentTarget), 8);
    MoveJoystick::Instance().IsMoving = true;
    Frames();
    EXPECT_EQ(GetCurrentEnemyId(stage[7]), 0);   // the hero walks away from it
    EXPECT_EQ(Find(SearchType::Smart, Slot::CurrentTarget), 9);
    MoveJoystick::Instance().OnMove({1, 0}, 0);
    Frames();
    EXPECT_EQ(GetCurrentEnemyId(stage[7]), 0);   // only heroes are kept as targets while walking
    Hero(11, {54, 0, 50}, TeamB);
    // The enemy hero at 4 meters is chosen over the soldier at 3, and then survives the walking
    // that cleared the soldier.
    EXPECT_EQ(Find(SearchType::Smart, Slot::CurrentTarget), 11);
    MoveJoystick::Instance().OnMove({1, 0}, 0);
    Frames();
    EXPECT_EQ(GetCurrentEnemyId(stage[7]), 11);
    Kill(11).Frames();
    EXPECT_EQ(GetCurrentEnemyId(stage[7]), 0);
}

TEST_F(Targets, SkillsPreferTargetsWithinReach) {
    settings.TargetSearchType.SetValue(SearchType::BloodFirst);
    const auto find = [&](int skill) { return Find(SearchType::Smart, Slot::PreSelect, skill); };
    Soldier(8, {51, 0, 50}).Hero(11, {55.5f, 0, 50}, TeamB);   // both skills have a range of 4 meters
    // The hero is 5.5 meters away, beyond the skill's range, but is still preferred to the soldier
    // at 1 meter.
    EXPECT_EQ(find(230), 11);
    Hero(12, {53, 0, 50}, TeamB);
    Life(11, 10);
    // Hero 12 at 3 meters is within reach, which counts more than the lower life of hero 11.
    EXPECT_EQ(find(230), 12);
    EXPECT_EQ(find(150), 11);   // out of reach, but heroes follow the target of an attack
    ChangeCurrentTarget(stage[7], &stage[11]);
    EXPECT_EQ(find(230), 11);   // selected by the player
}

TEST_F(Targets, AButtonSwitchesBetweenHeroes) {
    Hero(11, {52, 0, 50}, TeamB).Hero(12, {53, 0, 50}, TeamB);
    const auto press = [&] { return Find(SearchType::SwitchHero, Slot::CurrentTarget); };
    // The nearest hero comes first, at 2 meters against 3. The presses after it alternate between
    // the two.
    EXPECT_EQ(press(), 11);
    EXPECT_EQ(press(), 12);
    EXPECT_EQ(press(), 11);
    EXPECT_EQ(press(), 12);
    for (const float seconds : {5.f, 0.f}) stage[7].Core->Timer().Update(seconds);
    EXPECT_EQ(press(), 11);
}

TEST_F(Targets, TowersAreFound) {
    bool isNear = false;
    const TestListener onTower = [&](bool near) { isNear = near; };
    UIEventManager::Instance().AddEventListener(UILogicEventDefine::UILogicEvent_Battle_CloserTower, onTower);
    Add(20, StageTower, {56, 0, 50}, TeamB).Add(21, StageTower, {61, 0, 50}, TeamA);
    stage[21].SetScreenVisible(false);   // off screen: the player points at it on the large minimap
    EXPECT_EQ(Find(SearchType::HitTower), 20);
    EXPECT_TRUE(isNear);
    // Measured from the point at x = 60, tower 21 is 1 meter away and tower 20 is 4. The hero's
    // own tower can be found this way too.
    EXPECT_EQ(Find(SearchType::PositionNearest), 21);
    Kill(20);
    // No frame has passed since the tower died, so the search itself has to skip it and report
    // that no tower is near.
    EXPECT_EQ(Find(SearchType::HitTower), 0);
    EXPECT_FALSE(isNear);
}

TEST_F(Targets, AWeakSoldierIsOfferedForTheLastHit) {
    Soldier(8, {52, 0, 50});
    Frames();
    EXPECT_FALSE(stage[7].LastHitTarget.Value());
    Life(8, 20);
    // The offer is made while the battle updates, not when the life changes, so a frame must pass
    // before the check.
    Frames();
    EXPECT_EQ(stage[7].LastHitTarget.Value(), &stage[8]);
}

TEST_F(Targets, CanBeSelectedByPortrait) {
    Business<BattleLockedHeadBusinessNew>();
    Hero(11, {52, 0, 50}, TeamB).Hero(12, {90, 0, 50}, TeamB).Hero(13, {53, 0, 50}, TeamB);
    PanelStage::Open("BattleHeadPanel");
    auto& panel = PanelStage::Open<BattleLockedHeroPanelNew>("BattleLockedHeroPanel");
    const auto shown = [&](const char* name) {
        return panel.Proxy()->Owner().Find(name)->Get<UIComponent>()->Visiable();
    };
    Frames(2);
    EXPECT_FALSE(shown("Hero_0"));
    settings.TargetLockMode.SetValue(ETargetLockType::TargetLockHead);
    Frames(2);
    // Hero 12 is 40 meters away, beyond the 22 for portraits. It is hidden but keeps the second
    // place, so hero 13 has the third.
    EXPECT_TRUE(shown("Hero_0") && !shown("Hero_1") && shown("Hero_2"));

    const Ref<HeroSkillModel> attack = ActorSkillHelper::GetSkill(stage[7], SK_ATTACK, false);
    // OnTap() looks up the attack's input and does nothing without one, so the test has to create
    // it.
    const Ref<SkillInput> input = SkillInputMgr::Instance().CreateSkillInput(*attack);
    input->SetContext(attack.get());
    const SceneObject* const head = panel.Proxy()->Owner().Find("Hero_2");
    // The average of two opposite corners is the center of the touch area, which is where the
    // finger taps.
    const auto corners =
        dynamic_cast<RectObject&>(*const_cast<SceneObject*>(head)->Find("uiGeature")).WorldCorners();
    finger.Tap(UIRoot::Instance().Camera()->WorldToScreen((corners[0] + corners[2]) / 2).XY());
    Frames(2);
    EXPECT_EQ(GetCurrentEnemyId(stage[7]), 13);
    EXPECT_TRUE(BattleLockedHeadDataMgrNew::Instance().ListData[2].Selected);
    if (const char* const folder = std::getenv("SHOW")) Draw(std::string(folder) + "/heads.png");
    // The player stands still, so the selection lasts 1000 ms; these frames outlast it.
    Frames(21);
    EXPECT_FALSE(BattleLockedHeadDataMgrNew::Instance().ListData[2].Selected);
}

TEST_F(Targets, KeepTheirPortraitWhenTheyMount) {
    Business<BattleLockedHeadBusinessNew>();
    settings.TargetLockMode.SetValue(ETargetLockType::TargetLockHead);
    Add(11, StageRider, {52, 0, 50}, TeamB).Hero(12, {53, 0, 50}, TeamB).Frames(2);
    const auto& heads = BattleLockedHeadDataMgrNew::Instance().ListData;
    const auto heroes = [&] {
        std::vector<int> ids;
        for (const LockedHeadData& head : heads)
            if (head.hero) ids.push_back(head.hero->InstanceID());
        return ids;
    };
    EXPECT_EQ(heroes(), (std::vector{11, 12}));
    stage[11].RaiseEvent(Event::ELE_RIDE_SYSTEM_MOUNT);
    Frames(2);
    EXPECT_EQ(heroes(), (std::vector{11, 12}));
    // FindHeroes() compares addresses and resets the place if they differ, so mounting must keep
    // the same object and not just the same id.
    EXPECT_EQ(heads[0].hero.get(), &stage[11]);
}
}   // namespace
