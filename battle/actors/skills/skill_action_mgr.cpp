#include "battle/actors/skills/skill_action_mgr.h"
#include "core/app/universe.h"
#include "core/events/game_event_manager.h"
#include "core/events/level.h"
#include "lobby/actors/skill_define.h"

using Id = LevelEventDefine;
using GameMsg::MsgState;

const SkillActionInfo* SkillActionDataMgr::GetState(int stateId, int actorId) const {
    for (const auto& [id, action] : actions_)
        if (action.SkillActionID == stateId && action.ActorID == actorId) return &action;
    return nullptr;
}
void SkillActionDataMgr::Apply(const ActorStateArgs& args) {
    if (args.simulate) return;
    if (args.action == MsgState::acition_del) {
        actions_.erase(args.InstanceID);
    } else if (args.action == MsgState::acition_value && actions_.contains(args.InstanceID)) {
        actions_[args.InstanceID].power = args.power;
    } else if (args.action != MsgState::acition_on && args.action != MsgState::acition_off) {
        actions_[args.InstanceID] = {args.stateID,  args.actorID, args.targetID, args.timeleft, args.interval,
                                     args.duration, args.nParam,  args.power,    args.position, args.rotation};
    }
}

void SkillActionMgr::OnStart() {
    director_ = Context()->FindTool<DynamicCharactorDirector>();
    GameEventManager& events = GameEventManager::Instance();
    events.AddEventListener(Id::ELE_ACTOR_STATE, listening_.bind<&SkillActionMgr::_OnActorState>(this));
    events.AddEventListener(Id::ELE_BS_RECONNECT_BEGIN, listening_.bind<&SkillActionMgr::_OnActorClearData>(this));
}
void SkillActionMgr::_OnActorState(const ActorStateArgs& args) {
    if (args.stateID == SkillActionDefine::ACTION_DEATH)
        _OnDeathSkillMastery(args);
    else
        SkillActionDataMgr::Instance().Apply(args);
}
// Death is a state: it begins with the death, and its end is the return.
void SkillActionMgr::_OnDeathSkillMastery(const ActorStateArgs& args) {
    const Ref<DynamicCharactor> actor = director_->GetDynamicCharactor(args.targetID);
    if (!actor) return;
    DeadEventArgs dead{args.targetID, args.timeleft};
    const EventArg argument = EventArg::Record(dead);
    switch (args.action) {
    case MsgState::acition_add:
    case MsgState::acition_reset:
    case MsgState::acition_syn: return actor->RaiseEvent(Id::ELE_ACTOR_DEATH, argument);
    case MsgState::acition_del: return actor->RaiseEvent(Id::ELE_ACTOR_ALIVE, argument);
    default: return;
    }
}
