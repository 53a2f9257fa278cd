/*
 * Keeps the lasting states of actors up to date and turns their changes into events that start
 * behavior trees. SkillActionMgr receives state messages and hands them to SkillActionDataMgr,
 * which finds or creates the SkillActionState in one of three maps and calls the method for the
 * message's action. The state then chooses a tree and raises ELE_ACTOR_REACTABLE on its carrier.
 * Death takes a branch of its own, where the record stands for the actor's life, and afterwards
 * the actor itself is told that it died or revived.
 */
#include "battle/actors/skills/skill_action_mgr.h"
#include "base/game_time.h"
#include "battle/actors/events.h"
#include "battle/actors/models/role_skin.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/actors/skills/skill_behaviour_data.h"
#include "battle/control/events.h"
#include "battle/effects/events.h"
#include "battle/hud/events.h"
#include "core/app/universe.h"
#include "core/events/game_event_manager.h"

namespace Event = LevelEventDefine;
using GameMsg::MsgState;

static bool IsDeath(int state) { return state == SkillActionDefine::ACTION_DEATH; }

// While the state runs, the time since Begin is added to the reported Interval: with 2000
// reported, the result is 2500 half a second later. After Stop it is Duration.
int SkillActionState::IntervalTime() const {
    return isDone_ ? TargetInfo.Duration : TargetInfo.Interval + Clocks::Battle().Pass(startTime_);
}

// The values go in by position, so their order must match the fields of SkillActionInfo; a swapped
// pair of ints would still compile. actorID becomes the creator and targetID the carrier.
void SkillActionState::Set(const ActorStateArgs& args) {
    TargetInfo = {args.stateID,  args.actorID, args.targetID, args.timeleft, args.interval,
                  args.duration, args.nParam,  args.power,    args.position, args.rotation};
}

void SkillActionState::Begin(SkillStage stage) {
    startTime_ = Clocks::Battle().Now();
    isDone_ = false;
    StartStateReactable(stage);
}

void SkillActionState::Stop() {
    isDone_ = true;
    StartStateReactable(SK_DEL);
}

void SkillActionState::ActionStateValue(int power) {
    TargetInfo.power = power;
    StartStateReactable(SK_VALUE);
}

// Raises nothing if the carrier is gone or the state has no tree. The event is raised on the
// carrier, while its ActorID names the creator.
void SkillActionState::StartStateReactable(SkillStage stage) {
    DynamicCharacter* const carrier = DynamicCharacterDirector::Find(TargetInfo.ActorID);
    if (!carrier) return;
    ActorReactableArgs args{.ActorID = TargetInfo.CreatorID, .path = BehaviorPath(*carrier)};
    if (args.path.empty()) return;
    const auto data = make<SkillBehaviourData>();
    data->actor = data->fromActor = TargetInfo.CreatorID;
    data->id = TargetInfo.SkillActionID;
    data->stage = stage;
    data->pos = TargetInfo.Pos;
    data->rotation = TargetInfo.rotation;
    data->targetList = {{.id = carrier->InstanceID()}};
    data->skillAction = this;
    args.data = data;
    args.blackBoard = blackBoard_;
    GameEventManager::Instance().RaiseEvent(Event::ELE_ACTOR_REACTABLE, carrier, args);
}

// The creator's skin may have its own tree for the state. An actor's life uses the tree of its revival skill.
std::string SkillActionState::BehaviorPath(const DynamicCharacter& carrier) const {
    const int state = TargetInfo.SkillActionID;
    if (IsDeath(state)) {
        const auto skill = ActorSkillHelper::GetSkill(carrier, SkillDefine::SKILL_ALIVE);
        return skill ? skill->GetBehaviorPath(SkillDefine::SKILL_ALIVE) : "";
    }
    const DynamicCharacter* const creator = carrier.director()->GetDynamicCharacter(TargetInfo.CreatorID);
    if (!creator) GameLogging::Warn("Caster {0} of state {1} not found", TargetInfo.CreatorID, state);
    const SkillReactable* const found = SkillSkinReactableMgr::Instance().GetSkillReactable(
        creator ? creator->StaticData().RoleID : 0, state,
        creator && creator->CurSkin ? creator->CurSkin->RelativeSkinID() : 0);
    return found ? found->ExternalBehaviorTreePath : "";
}

// Searches only the server's states, so simulated ones and lives are not found. Of several matches
// the lowest InstanceID wins.
const SkillActionInfo* SkillActionDataMgr::GetState(int stateId, int actorId) const {
    for (const auto& [id, action] : server_)
        if (const SkillActionInfo& info = action->TargetInfo;
            info.SkillActionID == stateId && info.ActorID == actorId)
            return &info;
    return nullptr;
}

void SkillActionDataMgr::OnState(const ActorStateArgs& args) {
    if (IsDeath(args.stateID))
        OnDeathState(args);
    else
        OnSkillState(args);
}

void SkillActionDataMgr::OnSkillState(const ActorStateArgs& args) {
    States& states = args.simulate ? simulated_ : server_;
    const auto known = states.find(args.InstanceID);
    Ref<SkillActionState> state = known == states.end() ? nullptr : known->second;
    const auto create = [&] {
        state = states[args.InstanceID] = make<SkillActionState>();
        state->InstanceID = args.InstanceID;
        state->Set(args);
    };
    switch (args.action) {
    case MsgState::acition_add:   // adding an existing state resets it
    case MsgState::acition_reset:
    case MsgState::acition_syn:
        if (!state) {
            create();
            return state->Start();
        }
        // The object stays, and with it the blackboard: two adds for one InstanceID give SK_ADD,
        // then SK_RESET with what the first tree has stored.
        state->Set(args);
        return state->Reset();
    case MsgState::acition_del:
        if (!state) return;
        // Erased first, so that GetState no longer finds it while the SK_DEL event runs; the local
        // reference keeps the object alive until then.
        states.erase(known);
        state->Set(args);
        return state->Stop();
    case MsgState::acition_on:
    case MsgState::acition_off:
        if (state) state->ActionStateSwitch(args.action == MsgState::acition_on);
        return;
    case MsgState::acition_value:
        if (!state) create();
        return state->ActionStateValue(args.power);
    default: return;
    }
}

// What is shown is the actor's life: it starts when the death state ends, and ends with the next death.
void SkillActionDataMgr::OnDeathState(const ActorStateArgs& args) {
    Ref<SkillActionState>& life = lifeStates_[args.targetID];
    if (!life) {
        life = make<SkillActionState>();
        life->InstanceID = args.targetID;
    }
    life->Set(args);
    switch (args.action) {
    // The temporary Ref holds the life during the event, since life is just a reference into the
    // map and would dangle if a listener cleared the map.
    case MsgState::acition_del: return Ref(life)->Start();
    case MsgState::acition_add:
    case MsgState::acition_reset:
    case MsgState::acition_syn: {
        // Copied before the erase, which destroys the map entry that life refers to. An actor
        // without a recorded life gets one above, so its first death raises SK_DEL as well.
        const Ref<SkillActionState> ended = life;
        lifeStates_.erase(args.targetID);
        return ended->Stop();
    }
    case MsgState::acition_on:
    case MsgState::acition_off: return Ref(life)->ActionStateSwitch(args.action == MsgState::acition_on);
    case MsgState::acition_value: return Ref(life)->ActionStateValue(args.power);
    default: return;
    }
}

void SkillActionDataMgr::Clear() {
    // Each map is emptied before its states are stopped, so events raised by Stop can't change the
    // map being walked, and GetState no longer finds the server's states.
    for (States* const states : {&server_, &lifeStates_, &simulated_})
        for (const auto& [id, state] : std::exchange(*states, {})) state->Stop();
}

void SkillActionMgr::OnStart() {
    director_ = Context()->FindTool<DynamicCharacterDirector>();
    ListenTo<&SkillActionMgr::OnActorState>(listening_, this, Event::ELE_ACTOR_STATE);
    ListenTo<&SkillActionMgr::OnActorClearData>(listening_, this, Event::ELE_BS_RECONNECT_BEGIN);
}

void SkillActionMgr::OnActorState(const ActorStateArgs& args) {
    SkillActionDataMgr::Instance().OnState(args);
    if (IsDeath(args.stateID)) OnDeathSkillMastery(args);
}

void SkillActionMgr::OnDeathSkillMastery(const ActorStateArgs& args) {
    const Ref<DynamicCharacter> actor = director_->GetDynamicCharacter(args.targetID);
    if (!actor) return;
    DeadEventArgs dead{args.targetID, args.timeleft};
    const EventArg argument = EventArg::Record(dead);
    // A reset or syn of the death state raises ELE_ACTOR_DEATH again. An add for actor 7 with
    // timeleft 5000 sends {7, 5000}; on, off and value send nothing.
    switch (args.action) {
    case MsgState::acition_add:
    case MsgState::acition_reset:
    case MsgState::acition_syn: return actor->RaiseEvent(Event::ELE_ACTOR_DEATH, argument);
    case MsgState::acition_del: return actor->RaiseEvent(Event::ELE_ACTOR_ALIVE, argument);
    default: return;
    }
}
