/*
 * Tests the lessons by playing small behaviour trees against a staged battle. The fixture
 * registers the tree tasks, then sets up a guide, a hero (7) and two soldiers (8 and 9). Play
 * wraps a line of tree text in a sequence and tells whether it ran to its end, which turns a
 * condition's answer into a bool. The other tests raise events or tap buttons, let some frames
 * pass and then read the models and panels.
 */
#include "base/log.h"
#include "base/test_listener.h"
#include "battle/battle_module.h"
#include "battle/battle_stage.h"
#include "battle/buttons/skill_button_manager.h"
#include "battle/control/events.h"
#include "battle/effects/events.h"
#include "battle/events/skill_args.h"
#include "battle/lessons/battle_training_panel.h"
#include "battle/lessons/events.h"
#include "battle/lessons/victory_requirement.h"
#include "battle/world/battle_time_mgr.h"
#include "core/behavior/behavior_module.h"
#include "core/behavior/events.h"
#include "core/behavior/novice_args.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/events/ui_event_manager.h"
#include "lobby/lobby_module.h"
#include "lobby/rooms/room_mgr.h"
#include <fstream>
#include <gmock/gmock.h>

namespace {
namespace Event = LevelEventDefine;
using testing::ElementsAre;

struct LessonsTest : testing::Test, BattleStage {
    LessonsTest() {
        // Registration comes before any tree is played, since trees name their conditions and
        // tasks as text.
        RegisterBehavior();
        RegisterBattleBehavior();
        RegisterLessons();
        RegisterGuideLobbyTasks();
        Data<BattleTrainingDataMgr>().Data<BattleTimeMgr>();
        guide = &Scene().ToolSet().Add<NoviceBehaviorPlayer>();
        Scene().ToolSet().Add<FXActorDirector>();
        Scene().ToolSet().Add<SkillButtonManager>();
        Business<BattleTrainingBusiness>();
        // 7, 8 and 9 are instance ids. The trees name actors by another id: both soldiers share
        // 12, and the hero has 11.
        Hero(7).Soldier(8, {3, 0, 0}).Soldier(9, {20, 0, 0});
    }

    // Plays a tree as the guide does; returns true if it has finished.
    bool Play(const std::string& text) {
        // Static, so it goes on counting across tests. Each tree gets a file name of its own and a
        // RoomNum that no earlier tree can have left behind.
        static int count = 0;
        const std::string name = "lesson" + std::to_string(++count);
        // SetData stands last in the sequence, so it runs only once text has succeeded. The fifth
        // tree, for instance, sets RoomNum to 5 only if it gets that far.
        AddFile(name + ".tree",
                "Sequence { " + text + "  SetData key=RoomNum iValue=" + std::to_string(count) + " }");
        // Throws instead of returning false, or a tree that never ran would pass for a condition
        // that doesn't hold.
        if (!guide->StartBehavior("Assets/EditorResources/" + name + ".asset"))
            throw std::invalid_argument(text);
        // Read right after the start, so a tree that is still waiting counts as unfinished.
        return guide->GetData(BehaviorDataDicDef::RoomNum) == count;
    }

    BattleStage& stage = *this;
    NoviceBehaviorPlayer* guide = nullptr;
};

TEST_F(LessonsTest, ConditionsReadTheBattlesState) {
    // 240 is chosen to fit the questions below: it is under 241, under a quarter of the hero's
    // limit, and has to match 960.5 / 4 = 240.125 despite the fraction.
    stage[7].DynamicData.ModifyCurrentValue(HERO_CURR_HP, 240);
    Kill(9);
    // The living soldier stands 3 units away, so arena=3 holds and 2.9 doesn't: the limit itself
    // still counts as near. The position with y=9 is accepted only while height is ignored, which
    // is the default.
    for (const auto& [question, holds] :
         {std::pair{"IsPlayerAttribute type=HERO_CURR_HP compare=Less value=241", true},
          {"IsPlayerAttributeVariety type=HERO_CURR_HP compare=Less left_var=HERO_CURR_HP_LIMIT "
           "calculate=Div "
           "right_const=4",
           true},
          {"IsPlayerAttributeVariety type=HERO_CURR_HP left_const=960.5 calculate=Div right_const=4", true},
          {"IsActorAttributeVariety actorId=12 type=HERO_CURR_HP left_const=1000", true},
          {"IsActorCount OrActroId=12 value=1", true},   // the other one is dead
          {"IsActorCount type=2 compare=Greater value=1", false},
          {"IsSkillLevel skill=SK_SKILL_1 value=0", true},
          {"IsPlayerNearActor targetId=12 arena=3", true},
          {"IsPlayerNearActor targetId=12 arena=2.9", false},
          {"IsPlayerPosition position=0,9,1", true},
          {"IsPlayerPosition position=0,9,1 ignoreY=false", false},
          {"IsMoveJoystickState state=Idle", true},
          {"IsMoveJoystickState state=Activity", false},
          {"IsGameTime compare=Less time=1", true},
          {"IsBattleData key=AllyKill iValue=0", true},
          {"IsWarnTower", false}})
        EXPECT_EQ(Play(question), holds) << question;
}

TEST_F(LessonsTest, TheAdviceToGoHomeEndsWhenTheHeroFalls) {
    std::ifstream file("assets/configs/GuideBehaviour/LowLife.tree");
    const std::string advice(std::istreambuf_iterator<char>(file), {});
    guide->SetData(BehaviorDataDicDef::BattleLoadFinish, 1);
    std::string said;
    const TestListener onNotice = [&](const NoviceNoticeInfoArges& notice) { said = notice.text; };
    UIEventManager::Instance().AddEventListener(NoviceEvent::NOVICE_NOTICE_INFO, onNotice);
    // The result is ignored because this tree keeps running; the frames in isShownWith drive it
    // on.
    Play(advice);
    const auto isShownWith = [&](int life) {
        stage[7].DynamicData.ModifyCurrentValue(HERO_CURR_HP, life);
        // Gives the tree time to notice the new life and the panel time to follow.
        Frames(2);
        return panels.IsShow("NoviceNoticePanel");
    };
    EXPECT_FALSE(isShownWith(900));
    EXPECT_TRUE(isShownWith(100));
    EXPECT_EQ(said, "Lesson.LowLife");
    EXPECT_FALSE(isShownWith(0));

    // On one lane, the key that brings heroes home does nothing.
    const auto room = make<MobaRoom::Room>();
    room->RoomInfo = make<MobaRoom::RoomInfo>(MobaRoom::RoomType::MatchSingle);
    room->RoomInfo->Id = 3;
    MobaRoom::RoomMgr::Instance().AddRoom(room);
    MobaRoom::RoomMgr::Instance().SetCurRoom(3);
    // Starts the advice afresh with the one-lane room as the current one. At this point said still
    // holds the earlier text, so the check below passes only if a new notice arrives.
    Play(advice);
    EXPECT_TRUE(isShownWith(100));
    EXPECT_EQ(said, "Lesson.LowLifeOneLane");
    // The room manager is a singleton that outlives this test, and a room left in it could change
    // the advice given in later ones.
    MobaRoom::RoomMgr::Instance().Clear();
}

TEST_F(LessonsTest, WaypointsLeadToATargetUntilItDies) {
    const LogCapture log;
    EXPECT_FALSE(Play("IsPlayerNearCurWayPoint"));
    EXPECT_FALSE(Play("SetCurrentWayPoint actorId=99"));
    EXPECT_EQ(log.Lines().back(), "Can't show the way to role 99: actor not found");
    // With 8 dead, the task has to pass over it and choose 9, which is 20 units away and so not
    // near.
    Kill(8);
    EXPECT_TRUE(Play("SetCurrentWayPoint actorId=12"));   // the first living one
    EXPECT_FALSE(Play("IsPlayerNearCurWayPoint"));
    Kill(9);
    // The hero hasn't moved. The condition holds because the target is dead, so a lesson that
    // waits for the hero to arrive can't get stuck.
    EXPECT_TRUE(Play("IsPlayerNearCurWayPoint"));
    // Without an actorId there is no target any more, and the answer is no again, as at the start.
    EXPECT_TRUE(Play("SetCurrentWayPoint"));
    EXPECT_FALSE(Play("IsPlayerNearCurWayPoint"));
}

TEST_F(LessonsTest, MarkAndHoldActors) {
    EXPECT_TRUE(Play("SetEnemyGestureType actorId=12 gestureType=EGT_Up"));
    // Both soldiers answer to 12; the mark is expected on 8, the first of them.
    EXPECT_EQ(stage[8].GestureType.Value(), EGT_Up);
    EXPECT_FALSE(Play("SetEnemyGestureType actorId=11 gestureType=EGT_Up"));   // the player's own hero
    EXPECT_TRUE(Play("SetGuideCursor cursor=4 type=Room"));
    EXPECT_EQ(guide->GetData(BehaviorDataDicDef::GuideCursor), 4);
    EXPECT_TRUE(Play("DisableAllActor"));
    EXPECT_FALSE(director->Enable());
}

TEST_F(LessonsTest, MeasureTheDamageToAWoodenHero) {
    Add(20, StageWoodHero, {0, 0, 5}, TeamB);
    stage[20].SetScreenVisible(true);
    std::vector<std::string> motions;
    const TestListener onMotion = [&](const ActorStateAnimatorArgs& args) {
        motions.push_back(args.paramName + ' ' + std::to_string(args.paramInteger));
    };
    stage[20].AddEventListener(Event::ELE_ACTOR_SKILL_MOTION_INFO, onMotion);
    const auto hit = [&](int power, DamageType type) {
        RaiseActorEvent(20, Event::ELE_ACTOR_DAMAGE,
                        ActorDamageArgs{.attacker = 7, .defender = 20, .power = power, .type = type});
    };
    Frames(1);
    hit(100, DamageType_Normal);
    EXPECT_THAT(motions, ElementsAre("SK_SKILL_3_0_0_SK_CP 0", "skill03state 0"));   // from behind
    Frames(24);                                                                      // 1.2 seconds
    hit(50, DamageType_Magic);
    hit(25, DamageType_RealDamage);
    // Healing comes as negative power and must change none of the sums below.
    hit(-40, DamageType_SkillRestoreHealth);
    // The sums reach the model in the controller's OnUpdate, not at the hit itself, so a frame has
    // to pass.
    Frames(1);
    const BattleTrainingModel& model = *BattleTrainingDataMgr::Instance().Get();
    // 100 + 50 + 25 = 175. The hits span 1.2 seconds, cut to 1, so the average is 175 / 1.
    EXPECT_THAT((std::vector{model.total.Value(), model.physics.Value(), model.magic.Value(),
                             model.real.Value(), model.time.Value(), model.average.Value()}),
                ElementsAre(175, 100, 50, 25, 1, 175));
    EXPECT_TRUE(panels.IsShow("BattleHeroBeHurtPanel"));
    // At 50 ms a frame this is 5.2 seconds, just past the five without a hit that end a count.
    Frames(104);
    EXPECT_FALSE(panels.IsShow("BattleHeroBeHurtPanel"));
    hit(10, DamageType_Normal);
    Frames(1);
    // 10 and not 185, as the hit after the pause begins a new count.
    EXPECT_EQ(model.total.Value(), 10);
}

TEST_F(LessonsTest, GiveThePlayerAMenu) {
    Hero(30, {0, 0, 9}, TeamB);   // the opponent
    std::vector<std::string> wishes;
    const TestListener onWish = [&](const BattleTrainingArgs& args) {
        wishes.push_back(Format("{0} {1} {2}", int(args.action), args.actorID, args.btn));
    };
    UIEventManager::Instance().AddEventListener(BattleEvent::BATTLE_TRAINING_ACTION, onWish);
    stage.Open("BattleTrainingPanel");
    const auto tap = [&](std::string_view view, std::string_view button) {
        // Corners 0 and 2 lie opposite each other, so half their sum is the centre of the button.
        const auto corners = dynamic_cast<RectObject&>(*Object(view).Find(button)).WorldCorners();
        finger.Tap(UIRoot::Instance().Camera()->WorldToScreen((corners[0] + corners[2]) / 2).XY());
        PanelStage::Frames(3);
    };
    tap("SimpleAllyOptionsView", "AddGold");
    tap("SimpleRivalOptionsView", "UpLevel");
    tap("SimpleAllyOptionsView", "CD");
    // Opens the full menu, whose views the next taps need. It sends no wish itself, so six taps
    // give five wishes.
    tap("MainPanel", "MoreMenu");
    tap("RivalOptionsView", "ResetHP");
    tap("CommonOptionsView", "Soldiers");
    EXPECT_THAT(wishes, ElementsAre("10 7 False", "17 30 False", "4 7 True", "7 30 False", "16 7 False"));
}

TEST_F(LessonsTest, ShowTheVictoryConditions) {
    Data<BattleVictoryRequirementDataMgr>();
    auto& hints = BattleVictoryRequirementDataMgr::Instance().TSN_List;
    for (const char* title :
         {"VictoryRequirement.Tiile1", "VictoryRequirement.Tiile2", "VictoryRequirement.Tiile3"})
        hints.Add(make<VictoryRequirementData>(title, "VictoryRequirement.Content1"));
    // The hints are already there, so the panel has to pick up the list as it stands and not just
    // later changes.
    Open("BattleVictoryRequirementPanel");
    auto& list = *panels.FindUI("BattleVictoryRequirementPanel")
                      ->View()
                      ->Owner()
                      .Find("uiList")
                      ->Get<GameUI::UIList>();
    EXPECT_EQ(list.Count(), 3);
    // Removing the middle hint moves the third one to index 1.
    hints.Remove(hints.Get(1));
    EXPECT_EQ(list.Count(), 2);
    EXPECT_EQ(hints.Get(1)->title, "VictoryRequirement.Tiile3");
}
}   // namespace
