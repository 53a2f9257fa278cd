/*
 * Gives behavior trees their combat tasks: conditions that compare the cast, its lasting state or
 * its targets with values set in the tree, and actions that change actor states, skills and skill
 * buttons. Conditions answer through Holds, which SkillNode::Update asks only if there is cast
 * data. Actions that override EachTarget run for the targets that SkillActorAction collected at
 * its start; the others override Do or Update and act once. Several actions change nothing
 * themselves but raise an event that carries the new values.
 */
#include "battle/actors/events.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/behavior/behavior_module.h"
#include "battle/behavior/events.h"
#include "battle/behavior/skill_node.h"
#include "battle/buttons/events.h"
#include "battle/control/events.h"
#include "battle/events/interface_args.h"
#include "battle/hud/events.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/terrain.h"
#include "core/behavior/tree_tasks.h"
#include "core/events/ui_event_manager.h"

namespace Event = LevelEventDefine;

// Tasks that check a cast or state, or change skills and states.
namespace {
// ---- Conditions

struct SkillStageConditionals : SkillNode {
    SkillStage stage = SK_IDLE;
    HAS_FIELDS;
    bool Holds() override { return context->stage == stage; }
};

// Both ends are included, so the ranges 0 to 49 and 50 to 99 split the casts without overlap. All
// checks of one cast read the same stored number, which keeps the branches of a tree consistent.
// If from is greater than to, the condition can't hold.
struct CheckSkillRandom : SkillNode {
    int from = 0, to = 0;
    HAS_FIELDS;
    bool Holds() override { return from <= context->skill_0_random && context->skill_0_random <= to; }
};

struct ActorStateConditionals : SkillNode {   // for the first target
    EACTORSTATE actorStateType = STATE_BEGIN;
    bool play = false;
    HAS_FIELDS;

    bool Holds() override {
        // A missing target fails the check for either value of play, so a failure with play =
        // false doesn't prove that the state is on.
        const DynamicCharacter* const target = Find(context->FirstTarget());
        return target && target->State.Is(actorStateType) == play;
    }
};

// The attribute stores a skill ID, which is resolved to the actor's skill before the types are
// compared. SetActorLastUsedSkill writes the same attribute. The check fails if the actor has left
// or the skill isn't found.
struct IsActorLastUsedSkill : SkillNode {
    SkillType type = SK_SKILL_1;
    HAS_FIELDS;

    bool Holds() override {
        const DynamicCharacter* const actor = Actor();
        if (!actor) return false;
        const auto last = ActorSkillHelper::GetSkill(*actor, actor->Value(HERO_USERATTRIB_LAST_HERO_SKILL));
        return last && last->Type == type;
    }
};

// Compares `exist` with whether the condition holds for all targets; without targets, it holds.
struct AllTargetsCondition : SkillActorAction {
    bool exist = false;
    HAS_FIELDS;

    bool Holds() override {
        // With exist = false this means "not all have it", not "none has it": if one of two
        // targets has the state, all_of is false and the task succeeds. Targets that are null
        // count as having it. An empty list makes all_of true, so the task then succeeds only with
        // exist = true.
        return exist ==
               std::ranges::all_of(targets, [this](const auto& actor) { return !actor || Has(*actor); });
    }

    virtual bool Has(const DynamicCharacter& actor) const = 0;
};

struct CheckStateExist : AllTargetsCondition {
    EACTORSTATE state = STATE_BEGIN;
    HAS_FIELDS;
    bool Has(const DynamicCharacter& actor) const override { return actor.State.Is(state); }
};

// Looks for one particular state by its ID, whereas CheckStateExist tests a kind of state on the
// actor.
struct CheckIDStateExist : AllTargetsCondition {
    int stateID = 0;
    HAS_FIELDS;

    bool Has(const DynamicCharacter& actor) const override {
        return SkillActionDataMgr::Instance().GetState(stateID, actor.InstanceID());
    }
};

// Without a lasting state this fails for both values of isTimeOver, so the two settings are
// opposites only in trees that show a state.
struct CheckStateTimeLeft : SkillActorAction {
    bool isTimeOver = false;
    HAS_FIELDS;
    bool Holds() override { return State() && (State()->TargetInfo.Timeleft == 0) == isTimeOver; }
};

// Compares the parameter of the lasting state, not a value of the actor; it fails if there is no
// such state.
struct CheckActorData : SkillActorAction {
    int equalInt = 0;
    HAS_FIELDS;
    bool Holds() override { return State() && State()->TargetInfo.nParam == equalInt; }
};

// ---- States

// Holder of a state that a tree sets: the lasting state that plays the tree, or 0 for the client. Two stuns
// on the same actor thus have different holders.
int Holder(const SkillActionState* state) { return state ? state->InstanceID : 0; }

struct SetActorState : SkillActorAction {
    bool play = true;
    EACTORSTATE actorStateType = STATE_BEGIN;
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        actor.State.Set(actorStateType, play, Holder(State()));
        // The two range markers themselves are excluded. The three other states are named one by
        // one because they must raise the event regardless of that range.
        const bool raisesEvent =
            (actorStateType > STATE_ABNORMAL_START && actorStateType < STATE_ABNORMAL_END) ||
            actorStateType == STATE_SILENCE || actorStateType == STATE_BLIND ||
            actorStateType == STATE_IMPRISONMENT;
        // The state has been set by now. Only the event is dropped without a lasting state, as
        // there are no times to report.
        if (!raisesEvent || !State()) return;
        const int left = State()->TargetInfo.Timeleft;
        // With 2000 left and an interval of 500, the event carries a total of 2000 and 1500 left.
        // isOn is read back from the actor instead of taken from play, since another holder may
        // still keep the state on.
        ActorAbnormalArgs args{.totalTime = left,
                               .leftTime = left - State()->IntervalTime(),
                               .isOn = actor.State.Is(actorStateType),
                               .actorStateType = actorStateType,
                               .instanceID = actor.InstanceID()};
        GameEventManager::Instance().RaiseEvent(Event::ELE_ACTOR_UPDATE_ABNORMAL, &actor, args);
    }
};

struct CreateSkillState : SkillActorAction {   // as if the server had sent it
    GameMsg::MsgState::Actiontype stage{};
    int stageID = 0;
    HAS_FIELDS;

    // The state is placed where the cast points, not where the target stands. If a map is loaded,
    // the terrain gives the height; otherwise the height of the cast is kept. The event is raised
    // under the target's ID, and simulate marks the state as made by the client.
    void EachTarget(DynamicCharacter& actor) override {
        const Vector3& place = context->pos;
        const TerrainDataMgr& ground = TerrainDataMgr::Instance();
        ActorStateArgs args{
            .InstanceID = BattleStateHelper::CreateStateInstanceId(stageID, actor.InstanceID()),
            .action = stage,
            .actorID = context->actor,
            .targetID = self ? context->actor : actor.InstanceID(),
            .stateID = stageID,
            .position = {place.x, ground.HasMap() ? ground.GetHeight(place.x, place.z) : place.y, place.z},
            .rotation = context->rotation,
            .simulate = true};
        GameEventManager::Instance().RaiseEvent(Event::ELE_ACTOR_STATE, args.targetID, args);
    }
};

// Derives from BaseNode and reads no cast data, so it also works in trees without a cast. If
// isPlayer is set, instanceID is ignored.
struct SetActorBuffCD : BaseNode {
    bool isPlayer = false;
    int instanceID = 0, buffID = 0;
    HAS_FIELDS;

    void Do() override {
        RefreshBuffCDArgs args{isPlayer ? BattleDataManager::Instance().PlayerHeroID : instanceID, buffID};
        Raise(BattleEvent::Battle_RefreshBuff_EnterCD, args);
    }
};

// ---- Skills

struct ActorLearnCommonSkill : SkillActorAction {
    int skillID = 0;
    bool learn = true;
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        if (learn)
            ActorSkillHelper::AddSkill(actor, skillID, true);
        else
            ActorSkillHelper::RemoveSkill(actor, skillID);
    }
};

struct ChangeSkill : SkillActorAction {
    SkillButtonAction action = SkillButtonAction::ChangeSkillByType;
    int id = 0;
    SkillType type = SK_SKILL_1;
    int section = 0;
    float time = 0, fadeOutTime = 0;
    int oldSkillID = 0;   // 0: the skill being cast
    HAS_FIELDS;

    // The event is raised on each target, while actorID names the caster. A tree can leave
    // oldSkillID at 0 to replace whichever skill started it, without knowing its ID.
    void EachTarget(DynamicCharacter& actor) override {
        ActorSkillButtonArgs args{.action = action,
                                  .type = type,
                                  .actorID = context->actor,
                                  .oldSkillID = oldSkillID ? oldSkillID : context->id,
                                  .newSkillID = id,
                                  .section = section,
                                  .time = time,
                                  .fadeOutTime = fadeOutTime};
        GameEventManager::Instance().RaiseEvent(Event::ELE_ACTOR_SKILL_EVENT, &actor, args);
    }
};

// Temporarily limits the actor to these skills, or disables them.
struct SkillCanUse : SkillActorAction {
    bool play = false, Useable = false;
    std::vector<SkillType> ListUseableSkill;
    std::vector<int> ListSkillByID;
    int otherHitButton = 0;   // buttons that select other targets; negative: hidden, positive: shown
    HAS_FIELDS;

    void EachTarget(DynamicCharacter& actor) override {
        // With play = false the limit is lifted: useAble is true whatever Useable says, and both
        // lists stay empty. With play = true, Useable tells how the lists are meant, and they are
        // sent along.
        ActorSkillButtonArgs args{.action = SkillButtonAction::SkillCanUse, .useAble = !play || Useable};
        if (play) {
            args.listUseableSkill = ListUseableSkill;
            args.listSkillByID = ListSkillByID;
        }
        RaiseChannelEvent(actor.InstanceID(), Event::ELE_ACTOR_SKILL_CAN_USE, args);
        // The state is held under the same holder when it is set and when it is cleared, so the
        // end of one limit doesn't end that of another lasting state.
        actor.State.Set(STATE_UNUSABLE, play, Holder(State()));
        // At -1 the state is turned on, and AuxiliarySkillButtonBusiness hides its buttons; at 1
        // it is turned off again. At 0 the state isn't touched.
        if (otherHitButton) actor.State.Set(STATE_OTHERHITBUTTON, otherHitButton < 0, Holder(State()));
    }
};

struct SetActorCD : SkillActorAction {
    int skillID = 0;
    HAS_FIELDS;

    // Overrides Do rather than EachTarget, so the caster gets one event, however many targets
    // there are. The time left is converted from milliseconds to seconds as a float: 4500 becomes
    // 4.5, where an integer division would give 4.
    void Do() override {
        if (State())
            RaiseChannelEvent(
                context->actor, Event::ELE_ACTOR_SKILL_CD,
                ActorSkillCDArgs{.actorID = context->actor,
                                 .SkillInfo = {{skillID, float(State()->TargetInfo.Timeleft) / 1000}}});
    }
};

struct RefreshSkillAbsorbValue : SkillActorAction {
    int SkillID = 0;
    HAS_FIELDS;

    // The absorb value travels in the field named time; listeners to this event must not read it
    // as a duration.
    void EachTarget(DynamicCharacter& actor) override {
        if (State())
            RaiseChannelEvent(
                actor.InstanceID(), Event::ELE_ACTOR_SKILL_ABSORBVALUE,
                ActorSkillButtonArgs{.oldSkillID = SkillID, .time = float(State()->TargetInfo.power)});
    }
};

struct RefreshSkillTierLevel : SkillActorAction {   // sends only the selected values
    bool TierLevel = false, TierTime = false, TotalCDTime = false;
    HAS_FIELDS;

    // A value that isn't selected is sent as -1, so listeners can tell it from a real 0. With only
    // TierLevel set and a parameter of 2, the event carries 2, -1 and -1. Note that TotalCDTime
    // selects the duration and TierTime the time left.
    void EachTarget(DynamicCharacter& actor) override {
        if (!State()) return;
        const auto skill = ActorSkillHelper::GetSkill(actor, context->id);
        if (!skill)
            return GameLogging::Error("Can't update the charges of skill {1}: role {0} doesn't have it",
                                      actor.StaticData().RoleID, context->id);
        const SkillActionInfo& info = State()->TargetInfo;
        RaiseChannelEvent(actor.InstanceID(), Event::ELE_ACTOR_SKILL_TIERLEVEL,
                          SkillTierArgs{.SkillID = skill->GetSkillLevelID(context->id),
                                        .TierLevel = TierLevel ? info.nParam : -1,
                                        .TierDurationTime = TotalCDTime ? info.Duration : -1,
                                        .TierTimeleft = TierTime ? info.Timeleft : -1});
    }
};

struct SetActorLastUsedSkill : SkillActorAction {
    SkillType type = SK_SKILL_1;
    HAS_FIELDS;

    // Stores the ID of the actor's skill of this type for IsActorLastUsedSkill. If the actor has
    // no such skill, the earlier value stays.
    void EachTarget(DynamicCharacter& actor) override {
        if (const auto skill = ActorSkillHelper::GetSkill(actor, type, false))
            actor.DynamicData.ModifyCurrentValue(HERO_USERATTRIB_LAST_HERO_SKILL, skill->SkillID.Value());
    }
};

struct SetSkillActive : SkillActorAction {   // for the skill being cast
    bool active = false;
    HAS_FIELDS;

    // Changes the caster's skill once. The targets serve only as a condition: with self = false
    // and nobody hit, the skill stays as it is.
    void Do() override {
        const DynamicCharacter* const actor = Actor();
        const auto skill = actor ? ActorSkillHelper::GetSkill(*actor, context->id) : nullptr;
        if (skill && !targets.empty()) skill->Active.SetValue(active);
    }
};

struct SetSkillState : SkillNode {   // for the skill being cast
    SkillState state = SkillState::IDLE;
    HAS_FIELDS;

    // Replaces the check in SkillNode, so a missing cast, actor or skill still counts as success
    // and doesn't stop a sequence. Only the missing skill is logged.
    TaskStatus Update() override {
        const DynamicCharacter* const actor = context ? Actor() : nullptr;
        if (!actor) return TaskStatus::Success;
        if (const auto skill = ActorSkillHelper::GetSkill(*actor, context->id))
            Go(*skill);
        else
            GameLogging::Error("Role {0} has no skill {1}", actor->StaticData().RoleID, context->id);
        return TaskStatus::Success;
    }

    // FINISH leads to StartCD; the other states have a method of their own name. Here a state
    // without a case would silently do nothing.
    void Go(HeroSkillModel& skill) const {
        switch (state) {
        case SkillState::IDLE: return skill.StartIDLE();
        case SkillState::CP: return skill.StartCP();
        case SkillState::CBS: return skill.StartCBS();
        case SkillState::FINISH: return skill.StartCD();
        }
    }
};

// Types whose base has fields of its own, such as self, name that base with FIELDS_ON. The others,
// directly on SkillNode or BaseNode, use FIELDS.
FIELDS(SkillStageConditionals, FIELD(stage))
FIELDS(CheckSkillRandom, FIELD(from), FIELD(to))
FIELDS(ActorStateConditionals, FIELD(actorStateType), FIELD(play))
FIELDS(IsActorLastUsedSkill, FIELD(type))
FIELDS_ON(AllTargetsCondition, SkillActorAction, FIELD(exist))
FIELDS_ON(CheckStateExist, AllTargetsCondition, FIELD(state))
FIELDS_ON(CheckIDStateExist, AllTargetsCondition, FIELD(stateID))
FIELDS_ON(CheckStateTimeLeft, SkillActorAction, FIELD(isTimeOver))
FIELDS_ON(CheckActorData, SkillActorAction, FIELD(equalInt))
FIELDS_ON(SetActorState, SkillActorAction, FIELD(play), FIELD(actorStateType))
FIELDS_ON(CreateSkillState, SkillActorAction, FIELD(stage), FIELD(stageID))
FIELDS(SetActorBuffCD, FIELD(isPlayer), FIELD(instanceID), FIELD(buffID))
FIELDS_ON(ActorLearnCommonSkill, SkillActorAction, FIELD(skillID), FIELD(learn))
FIELDS_ON(ChangeSkill, SkillActorAction, FIELD(action), FIELD(id), FIELD(type), FIELD(section), FIELD(time),
          FIELD(fadeOutTime), FIELD(oldSkillID))
FIELDS_ON(SkillCanUse, SkillActorAction, FIELD(play), FIELD(Useable), FIELD(ListUseableSkill),
          FIELD(ListSkillByID), FIELD(otherHitButton))
FIELDS_ON(SetActorCD, SkillActorAction, FIELD(skillID))
FIELDS_ON(RefreshSkillAbsorbValue, SkillActorAction, FIELD(SkillID))
FIELDS_ON(RefreshSkillTierLevel, SkillActorAction, FIELD(TierLevel), FIELD(TierTime), FIELD(TotalCDTime))
FIELDS_ON(SetActorLastUsedSkill, SkillActorAction, FIELD(type))
FIELDS_ON(SetSkillActive, SkillActorAction, FIELD(active))
FIELDS(SetSkillState, FIELD(state))
}   // namespace

// The task types are local to this unit, so a new one must be added here before trees can use it.
// AllTargetsCondition is left out because it is abstract.
void RegisterSkillTasks() {
    TreeTasks::Add<SkillStageConditionals, CheckSkillRandom, ActorStateConditionals, IsActorLastUsedSkill,
                   CheckStateExist, CheckIDStateExist, CheckStateTimeLeft, CheckActorData>();
    TreeTasks::Add<SetActorState, CreateSkillState, SetActorBuffCD, ActorLearnCommonSkill, ChangeSkill,
                   SkillCanUse, SetActorCD, RefreshSkillAbsorbValue, RefreshSkillTierLevel,
                   SetActorLastUsedSkill, SetSkillActive, SetSkillState>();
}
