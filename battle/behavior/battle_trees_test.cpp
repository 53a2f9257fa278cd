/*
 * Plays battle behavior trees on a small stage and checks what they do to actors. Some tests map
 * skill or state ids to the tree Note, raise battle events and compare the entries that this task
 * adds to the shared list seen; Seen() hands the list over and empties it, so a check covers what
 * happened since the last call. Others build a tree from text with Play, whose closing Note tells
 * whether the tasks before it held, and then look at the actors, their models or the tree.
 */
#include "base/test_listener.h"
#include "battle/actors/events.h"
#include "battle/actors/models/common_model_mgr.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/battle_module.h"
#include "battle/battle_stage.h"
#include "battle/behavior/behavior_scene_business.h"
#include "battle/behavior/skill_node.h"
#include "battle/control/events.h"
#include "battle/effects/events.h"
#include "battle/hud/events.h"
#include "core/behavior/behavior_module.h"
#include "core/behavior/tree_tasks.h"
#include <gmock/gmock.h>

namespace {
namespace Event = LevelEventDefine;
using GameMsg::MsgState;
using testing::ElementsAre;

std::vector<std::string> seen;

struct Note : SkillNode {   // records what its tree is played for
    bool Holds() override {
        // A cast of skill 11210 in stage 100 at actor 8 is noted as "11210: 100 at 8"; the entries
        // for death and revival, which have no target, end in 0.
        seen.push_back(Format("{0}: {1} at {2}", context->id, int(context->stage), context->FirstTarget()));
        return true;
    }
};

struct BattleTrees : testing::Test, BattleStage {
    BattleTrees() {
        RegisterBehavior();
        RegisterBattleBehavior();
        TreeTasks::Add<Note>();
        // The player has to be in the scene before the business starts, because
        // BehaviorSceneBusiness::OnStart looks it up once and keeps it.
        player = &Scene().ToolSet().Add<BehaviorPlayer>();
        Business<BehaviorSceneBusiness>();
        seen.clear();
    }

    // Assigns these ids to the tree "Note", which plays the task of that name.
    static void Show(std::vector<int> ids) {
        SkillSkinReactable common{.ActorID = SkillSkinReactableMgr::commonRoleID};
        common.reactableData.listSkillReactable = {
            {1, {{std::move(ids), "Assets/EditorResources/Note.asset"}}}};
        SkillSkinReactableMgr::Instance().AddSkillSkinReactable(0, 0, common);
    }

    static std::vector<std::string> Seen() { return std::exchange(seen, {}); }

    void Cast(int actor, int skill, SkillStage stage, std::vector<int> targets = {}) {
        SkillMasterArgs args{.actor = actor, .id = skill, .stage = stage, .fromActor = actor};
        for (const int id : targets) args.targetList.push_back({.id = id});
        RaiseActorEvent(actor, Event::ELE_SKILL_MASTER, args);
    }

    // Reports an action of hero 7 for this state on soldier 8. The instance id stays 5, so
    // repeated calls speak of the same instance, and value fills both nParam and power.
    void Lasting(int state, MsgState::Actiontype action, int value = 0) {
        ActorStateArgs args{.InstanceID = 5,
                            .action = action,
                            .actorID = 7,
                            .targetID = 8,
                            .stateID = state,
                            .nParam = value,
                            .power = value,
                            .timeleft = 2000,
                            .duration = 3000};
        GameEventManager::Instance().RaiseEvent(Event::ELE_ACTOR_STATE, 8, args);
    }

    // Plays a tree for hero 7 with soldier 8 as its target; returns false if it has failed.
    bool Play(const std::string& text, const Ref<SkillActionState>& state = nullptr) {
        static int count = 0;
        const std::string name = "battle" + std::to_string(++count);
        // Note comes last in the sequence, so it runs once the tasks before it have held.
        AddFile(name + ".tree", "Sequence { " + text + "  Note }");
        const auto data = make<SkillBehaviourData>();
        data->actor = 7;
        data->id = SkillOf(StageHero, 210);
        data->pos = {3, 0, 0};
        data->targetList = {{.id = 8}};
        data->skillAction = state;
        Seen();
        tree = player->StartBehavior("Assets/EditorResources/" + name + ".asset", 7, data);
        // Getting no tree at all throws, to keep it apart from a tree that ran and failed.
        if (!tree) throw std::invalid_argument(text);
        // A tree that is still busy, such as a tween, hasn't reached Note yet and gives false here
        // too, which is why the calls that start a tween ignore the result.
        return !Seen().empty();
    }

    static Ref<SkillActionState> State(int nParam) {
        const auto state = make<SkillActionState>();
        state->TargetInfo = {
            .SkillActionID = 900, .ActorID = 8, .Timeleft = 4000, .Duration = 4000, .nParam = nParam};
        return state;
    }

    BattleStage& stage = *this;
    BehaviorPlayer* player = nullptr;
    Ref<BehaviorTreeRole> tree;
};

TEST_F(BattleTrees, ShowCastsAndHits) {
    const int attack = SkillOf(StageHero, 150), skill = SkillOf(StageHero, 210);
    Show({attack, skill, SkillDefine::SKILL_DEATH, SkillDefine::SKILL_ALIVE});
    Hero(7).Soldier(8, {3, 0, 0});
    Seen();
    Cast(7, skill, SK_CP, {8});
    Cast(7, skill + 50, SK_CP);   // the hero has no such skill
    Cast(7, attack, SK_CBS, {8});
    RaiseActorEvent(7, Event::ELE_SKILL_DAMAGE,
                    SkillDamageArgs{7, attack, {{8, 30, 970, DamageType_Normal}}});
    EXPECT_THAT(Seen(), ElementsAre("11210: 100 at 8", "11150: 250 at 8", "11150: 1000 at 8"));

    stage[8].SetScreenVisible(false);
    Cast(8, SkillOf(StageSoldier, 150), SK_CP, {7});
    EXPECT_THAT(Seen(), ElementsAre());
    Kill(7);
    Revive(7);
    // Death and revival play the trees of ids 1 and 2, in that order, and report 0 for want of a
    // target.
    EXPECT_THAT(Seen(), ElementsAre("1: 100 at 0", "2: 100 at 0"));
}

TEST_F(BattleTrees, AttacksGoThroughTheirAnimations) {
    Hero(7).Soldier(8, {3, 0, 0});
    const auto attack = ActorSkillHelper::GetSkill(stage[7], SK_ATTACK, false);
    std::vector<int> numbers;
    for (int i = 0; i < 8; ++i) {
        SkillMasterArgs args{.actor = 7, .id = attack->RootID, .stage = SK_CP, .skill_0_random = i == 3};
        RaiseActorEvent(7, Event::ELE_SKILL_MASTER, args);
        numbers.push_back(attack->SkillRandomNum);
    }
    // Six numbers take turns: 16, 80, 48, 64, 32, 96, then 16 again. The fourth cast, the one with
    // skill_0_random, gets 200 and doesn't use up a turn, so the fifth goes on with 64.
    EXPECT_THAT(numbers, ElementsAre(16, 80, 48, 200, 64, 32, 96, 16));
}

TEST_F(BattleTrees, ShowLastingStates) {
    Show({900});
    Hero(7).Soldier(8, {3, 0, 0});
    SkillActionDataMgr& states = SkillActionDataMgr::Instance();
    Lasting(900, MsgState::acition_add, 1);
    Lasting(900, MsgState::acition_add, 2);   // starts again
    Lasting(900, MsgState::acition_off);
    Lasting(900, MsgState::acition_value, 9);
    // The second add brings 950 instead of 900, since the state is already there; switching it off
    // brings 1200 and a new value 1350.
    EXPECT_THAT(Seen(), ElementsAre("900: 900 at 8", "900: 950 at 8", "900: 1200 at 8", "900: 1350 at 8"));
    ASSERT_TRUE(states.GetState(900, 8));
    EXPECT_EQ(states.GetState(900, 8)->power, 9);

    Lasting(900, MsgState::acition_del);
    Lasting(900, MsgState::acition_del);
    EXPECT_FALSE(states.GetState(900, 8));
    Lasting(900, MsgState::acition_syn);
    // The second delete finds no state and adds no entry, while the sync after it starts the state
    // anew with 900. That one is still running when the reconnect begins, which shows its end.
    EXPECT_THAT(Seen(), ElementsAre("900: 1100 at 8", "900: 900 at 8"));
    Raise(Event::ELE_BS_RECONNECT_BEGIN);
    EXPECT_THAT(Seen(), ElementsAre("900: 1100 at 8"));
}

TEST_F(BattleTrees, EvaluateConditions) {
    Hero(7).Soldier(8, {3, 0, 0});
    stage[8].State.Set(STATE_STUN, true, 1);
    struct Case {
        const char* question;
        bool holds;
    };
    for (const Case& c : {
             // Play leaves the stage and the random number of its data at their defaults, which
             // SK_IDLE and the range from 0 to 0 match. The stun is on soldier 8 alone, so the
             // same question holds with self=false and fails with self=true.
             Case{"SkillStageConditionals stage=SK_IDLE", true},
             {"SkillStageConditionals stage=SK_CP", false},
             {"CheckSkillRandom from=0 to=0", true},
             {"CheckSkillRandom from=1 to=9", false},
             {"ActorStateConditionals actorStateType=STATE_STUN play=true", true},
             {"CheckStateExist self=false state=STATE_STUN exist=true", true},
             {"CheckStateExist self=true state=STATE_STUN exist=true", false},
             {"CheckIDStateExist self=false stateID=900 exist=false", true},
             {"CheckStateTimeLeft isTimeOver=false", false},   // there is no state
             {"CheckActorData equalInt=0", false},
             {"SetActorLastUsedSkill type=SK_SKILL_2  IsActorLastUsedSkill type=SK_SKILL_2", true},
         })
        EXPECT_EQ(Play(c.question), c.holds) << c.question;
    // With a state at hand both tasks can answer: it has 4000 left, and its nParam of 3 equals
    // equalInt.
    EXPECT_TRUE(Play("CheckStateTimeLeft isTimeOver=false  CheckActorData equalInt=3", State(3)));
}

TEST_F(BattleTrees, ChangeActorsStatesAndAppearance) {
    Hero(7).Soldier(8, {3, 0, 0});
    const auto skill = ActorSkillHelper::GetSkill(stage[7], SkillOf(StageHero, 210));
    std::vector<std::string> heard;
    const TestListener onMotion = [&](const ActorStateAnimatorArgs& args) {
        heard.push_back(Format("{0} {1} {2}", args.paramName, args.paramInteger, args.paramFloat));
    };
    stage[7].AddEventListener(Event::ELE_ACTOR_SKILL_MOTION_INFO, onMotion);

    stage[7].SetFRotation(90);   // towards the soldier
    EXPECT_TRUE(
        Play("SetActorState actorStateType=STATE_GOLD  SetSkillState state=CP  SetSkillActive active=true  "
             "ActorAnimation paramName=power action=SetInteger FromAtorData=HERO_CURR_LEVEL  "
             "ActorAnimation paramName=far action=SetFloat FromDistance=true  CheckMoveDIR paramName=from  "
             "ActorDisappear type=1,4  SetActorScale scale=2,9,9  PauseAnimation"));
    EXPECT_TRUE(stage[7].State.Is(STATE_GOLD));
    EXPECT_EQ(skill->State.Value(), SkillState::CP);
    EXPECT_TRUE(skill->Active.Value());
    EXPECT_THAT(heard, ElementsAre("power 51 0", "far 0 3", "from 1 0"));
    // The types are bits: 1 and 4 combine to 5, and taking 1 back further down leaves 4.
    EXPECT_EQ(stage[7].Disappear.Value(), 5u);
    EXPECT_EQ(stage[7].Scale(), 2);

    stage[8].State.Set(STATE_INVISIBLE, true, 1);
    EXPECT_TRUE(Play("ActorDisappear disappear=false type=1  SetActorTransparent self=false"));
    EXPECT_EQ(stage[7].Disappear.Value(), 4u);
    EXPECT_FALSE(stage[8].Visiable.Value());

    EXPECT_TRUE(Play("CreateSkillState self=false stage=2 stageID=900  ActorDelete self=false"));
    EXPECT_FALSE(Has(8));
}

TEST_F(BattleTrees, SwapActorModels) {
    Data<CommonModelMgr>();
    Hero(7).Soldier(8, {3, 0, 0});
    CommonModelMgr::Instance().AddRoleModel(
        CharacterModelDataMgr::Instance().GetActorModelDataObject(StageMonster), 1);
    // Kept to prove that the swap merely hides the soldier's own model and that play=false brings
    // back this very object, not a new one.
    const RoleModelBase* const own = stage[8].RoleModel();
    EXPECT_TRUE(Play("ActorChangeModelByID self=false id=" + std::to_string(StageMonster)));
    EXPECT_EQ(stage[8].ModelData()->ModelID, StageMonster);
    EXPECT_FALSE(own->engineObject()->ActiveInHierarchy());
    EXPECT_TRUE(stage[8].graphic()->ActiveInHierarchy());
    EXPECT_EQ(stage[8].graphic()->WorldPosition(), Vector3(3, 0, 0));
    EXPECT_TRUE(Play("ActorChangeModelByID self=false play=false"));
    EXPECT_EQ(stage[8].RoleModel(), own);
    EXPECT_TRUE(own->engineObject()->ActiveInHierarchy());
}

TEST_F(BattleTrees, LaunchBodiesIntoTheAirAndFadeThem) {
    Hero(7).Soldier(8, {3, 0, 0});
    Play("PlayTweenOnlyY self=false");
    Frames(5);   // a quarter of a second
    EXPECT_GT(stage[8].RoleModel()->Position().y, 4);
    // The jump moves the model alone; the actor's position in the battle stays on the ground.
    EXPECT_EQ(stage[8].Position().y, 0);
    // Eleven frames, or 0.55 seconds, have passed after this: the body is down again and the tree
    // has ended.
    Frames(6);
    EXPECT_EQ(stage[8].RoleModel()->Position().y, 0);
    EXPECT_FALSE(tree->Player);
    EXPECT_FALSE(Play("PlayTween self=false EnemyMask=2"));   // soldiers aren't lifted

    // This value steers the running tree: at 1 the hero fades during the 60 frames, or 3 seconds;
    // at 2 full alpha is back within 5 frames; at 0 the tree ends.
    stage[7].DynamicData.ModifyCurrentValue(HERO_SOON_INVISIBLE, 1);
    Play("PlayGraduallyHiding ySpace=0,0;1,1 PauseTimer=500", State(0));
    Frames(60);
    EXPECT_LT(stage[7].Alpha(), 0.7f);
    stage[7].DynamicData.ModifyCurrentValue(HERO_SOON_INVISIBLE, 2);
    Frames(5);
    EXPECT_EQ(stage[7].Alpha(), 1);
    stage[7].DynamicData.ModifyCurrentValue(HERO_SOON_INVISIBLE, 0);
    Frames(2);
    EXPECT_FALSE(tree->Player);
}
}   // namespace
