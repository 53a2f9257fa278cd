/*
 * Tests how actors are created, shown, swapped and removed on a battle stage, and how states and
 * one-hit kills are worked out. The tests add actors by number, let frames pass where a result
 * depends on updates, and then look at the actors through the stage. Fog and grass are simulated
 * with a visibility override that is shared by the whole program, so the tests that set it also
 * clear it.
 */
#include "battle/actors/creators.h"
#include "battle/actors/models/role_skin.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/battle_stage.h"
#include "battle/view/fow_module.h"
#include "core/settings/setting_mgr.h"
#include <gmock/gmock.h>

namespace {
using testing::ElementsAre;

// The fixture is itself the stage; `stage` only allows stage[id] in the tests. Each test gets a
// new one.
struct Actors : testing::Test, BattleStage {
    BattleStage& stage = *this;
};

TEST_F(Actors, WaitForThePlayersHero) {
    Soldier(8, {3, 0, 1});
    // The soldier is held back until hero 7 exists, and then appears at the place it was given.
    EXPECT_FALSE(Has(8));
    Hero(7).Hero(9, {5, 0, 0}, TeamB);
    ASSERT_TRUE(Has(8));
    DynamicCharacter &hero = stage[7], &soldier = stage[8];
    EXPECT_TRUE(hero.IsPlayerHero() && hero.IsActivePlayerHero() && hero.IsAlly());
    EXPECT_EQ(hero.ActorName.Value(), "Player 7");
    EXPECT_EQ(hero.Owner->hero.Value().get(), &hero);
    EXPECT_EQ(hero.Value(HERO_CURR_ATTACK_RANGE), 400);
    EXPECT_FALSE(soldier.IsAlly());
    EXPECT_EQ(soldier.Position(), Vector3(3, 0, 1));
    EXPECT_EQ(soldier.Value(HERO_CURR_HP), 1000);
    EXPECT_EQ(GetDummyPosition(soldier, Dummy_head_0), Vector3(3, 2, 1));
    EXPECT_EQ(battle.EnemyTeam(), TeamB);
}

TEST_F(Actors, HaveTheControllersOfTheirKind) {
    Hero(1).Add(2, StageSoldier).Add(3, StageTower).Add(4, StageTower, {}, TeamB).Add(5, StageMonster);
    Add(6, StageBoss).Add(7, StageWoodHero, {}, TeamB);
    std::vector<std::size_t> counts;
    for (int id = 1; id <= 7; ++id) counts.push_back(ActorCreators::Controllers(stage[id]).size());
    // The two towers differ by BuildingSoundController, which only the allied one gets. The boss
    // has BigBossSoundController beyond the monster's 9, and the wooden hero has two more than the
    // 18 of a hero.
    EXPECT_THAT(counts, ElementsAre(18, 9, 10, 9, 9, 10, 20));
}

TEST_F(Actors, LeaveNothingBehind) {
    Hero(7).Soldier(8).Add(9, StagePet, {}, TeamA, 7);
    const ActorRef soldier = &stage[8];
    // Held so that the identity of the skin can be compared after its first owner has gone.
    const Ref<RoleSkin> skin = soldier->CurSkin;
    ChangeCurrentTarget(stage[7], soldier);
    EXPECT_TRUE(soldier->Selected.Value());
    EXPECT_TRUE(stage[7].HasChild(9));
    EXPECT_EQ(GetPet(stage[7]), &stage[9]);

    director->ForEach(EROLE_SOLIDER | EROLE_PETS,
                      [&](DynamicCharacter& actor) { director->RemoveDynamicCharacter(actor); });
    EXPECT_FALSE(soldier);
    EXPECT_FALSE(stage[7].CurrentTarget.Value());   // references to a removed actor are empty
    EXPECT_FALSE(stage[7].HasChild(9));
    Soldier(10);
    EXPECT_EQ(stage[10].CurSkin, skin);   // reused instead of loaded again
    EXPECT_EQ(stage[10].Value(HERO_STATICS_DEAD_NUM), 0);
}

TEST_F(Actors, RidersHaveThreeForms) {
    Hero(1).Add(5, StageRider, {2, 0, 0});
    // The rider's other two forms have numbers made up by the client, which the director finds
    // from the form and the actor.
    const int onFoot = director->LocalInstanceID(EROLE_HERO, stage[5]),
              mount = director->LocalInstanceID(EROLE_VEHICLE, stage[5]);
    EXPECT_TRUE(BattleDataManager::IsForgeryInstanceID(onFoot) &&
                BattleDataManager::IsForgeryInstanceID(mount));
    EXPECT_EQ(stage[5].RiderParentID, 5);   // starts on foot
    EXPECT_EQ(stage[mount].Position(), Vector3(2, 0, 0));
    DynamicCharacter &hero = stage[5], &rider = stage[onFoot];
    // The C++ references stay with their objects while the numbers change places: 5 now leads to
    // `rider`, and `hero` has the number that `rider` had.
    director->SwapInstanceID(rider, hero);
    EXPECT_EQ(&stage[5], &rider);
    EXPECT_EQ(hero.InstanceID(), onFoot);
}

TEST_F(Actors, ChangeVisibilityOnlyWhileAlive) {
    // The override captures nothing, so what it answers is kept in statics that the test changes
    // between frames.
    static int cause = 0;
    static bool isSeen = true;
    FOWModuleDataMgr::VisibilityOverride = [](int, int& why) {
        why = cause;
        return isSeen;
    };
    Hero(7).Soldier(8).Frames();
    EXPECT_TRUE(stage[8].Visiable.Value());
    cause = IN_GRASS;
    isSeen = false;
    Frames();
    EXPECT_FALSE(stage[8].Visiable.Value());
    // The grass that hides the soldier also puts the player's hero in ambush and makes it
    // transparent, though the hero isn't dead or removed.
    EXPECT_EQ(stage[7].AmbientState.Value(), Hero_AmbientState::Ambush);
    EXPECT_TRUE(stage[7].ShaderFlags() & ShaderFlag_Alpha);
    // Killed while hidden, so that the later return to visible can show the difference between the
    // living hero and the dead soldier.
    Kill(8);
    EXPECT_FALSE(CanSelect(stage[8]));
    cause = 0;
    isSeen = true;
    Frames();
    EXPECT_TRUE(stage[7].Visiable.Value());
    EXPECT_FALSE(stage[8].Visiable.Value());   // a dead soldier keeps its last visibility
    EXPECT_FALSE(stage[7].ShaderFlags() & ShaderFlag_Alpha);
    FOWModuleDataMgr::VisibilityOverride = nullptr;
}

TEST_F(Actors, KeepAStateUntilAllItsHoldersReleaseIt) {
    struct Ear : Object, IStateEvent {
        void OnStateChange(int, bool isOn, bool) override { said += isOn ? "on " : "off "; }
        std::string said;
    };
    const auto ear = make<Ear>();
    ActorStates states;
    states.AddListener(STATE_STUN, ear.get());
    // Holder 5 sets the state twice but counts once: its single release leaves only 7, whose
    // release ends the state.
    for (const int holder : {5, 5, 7}) states.Set(STATE_STUN, true, holder);
    states.Set(STATE_STUN, false, 5);
    EXPECT_TRUE(states.Is(STATE_STUN) && states.IsAbnormal());
    states.Set(STATE_STUN, false, 7);
    // The first "off" is the current state, reported on registration. After that only real changes
    // are reported: the first holder and the last release.
    EXPECT_EQ(ear->said, "off on off ");
    EXPECT_FALSE(states.IsAbnormal());
    // STATE_END is no state itself, so setting it has no effect.
    states.Set(STATE_END, true, 1);
    EXPECT_FALSE(states.Is(STATE_END));
}

// The console's setting alone isn't enough.
TEST_F(Actors, ShowThroughFogOnlyIfTheServerAllowsIt) {
    // The assignment stores the cause, and the negation makes the result false as long as IN_FOG
    // isn't zero.
    FOWModuleDataMgr::VisibilityOverride = [](int, int& why) { return !(why = IN_FOG); };
    Hero(7).Hero(9, {5, 0, 0}, TeamB);
    auto& all = SettingMgr::Instance().PMSetting().MapHack;
    for (const bool chosen : {false, true})
        for (const bool granted : {true, false}) {
            all.SetValue(chosen);
            battle.GrantsFavours = granted;
            Frames(2);
            EXPECT_EQ(stage[9].Visiable.Value(), chosen && granted);
        }
    FOWModuleDataMgr::VisibilityOverride = nullptr;
}

TEST_F(Actors, PredictOneHitKills) {
    Hero(7).Soldier(8).Add(9, StageTower, {}, TeamB);
    // Life that can be removed with one attack.
    const auto needs = [&](int target, int armour, int through) {
        stage[7].DynamicData.ModifyCurrentValue(HERO_CURR_ARMOR_PENETRATION, through);
        stage[target].DynamicData.ModifyCurrentValue(HERO_CURR_ARMOR, armour);
        int life = 1;
        do stage[target].DynamicData.ModifyCurrentValue(HERO_CURR_HP, ++life);
        while (CanSeckill(stage[7], stage[target]));
        return life - 1;
    };
    EXPECT_EQ(needs(8, 0, 0), 60);
    EXPECT_EQ(needs(8, 50, 0), 40);
    // The numbers fit 60 * 100 / (100 + armor): armor 50 gives 40. Penetration acts as a
    // percentage, so 60 leaves 20 of the 50 armor, and 60 * 100 / 120 is 50.
    EXPECT_EQ(needs(8, 50, 60), 50);
    EXPECT_EQ(needs(8, 0, 30), 60);   // no armor to penetrate
    EXPECT_EQ(needs(9, 0, 0), 30);
}
}   // namespace
