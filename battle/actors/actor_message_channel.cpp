/*
 * Takes battle messages addressed by actor id, from OnStart to OnEnd, and raises them on the actor
 * that the director finds. A message for an id without an actor is dropped.
 */
#include "battle/actors/actor_message_channel.h"
#include "battle/actors/events.h"
#include "battle/effects/events.h"
#include "core/app/universe.h"
#include "core/events/ui_event_manager.h"

void ActorMessageChannel::OnStart() {
    director_ = Context()->FindTool<DynamicCharacterDirector>();
    ActorMsgChannelEventManager::Instance().AddEventListener(this);
}

void ActorMessageChannel::OnEnd() { ActorMsgChannelEventManager::Instance().RemoveEventListener(this); }

void ActorMessageChannel::ChannelEventHandler(int eventID, int actorID, const EventArg& args) {
    // Life changes before the event is raised, so the actor's listeners already see the new value.
    if (eventID == LevelEventDefine::ELE_SKILL_DAMAGE)
        if (const auto* const damage = args.As<SkillDamageArgs>()) TakeDamage(*damage);
    if (const Ref<DynamicCharacter> actor = director_->GetDynamicCharacter(actorID))
        actor->RaiseEvent(eventID, args);
}

void ActorMessageChannel::TakeDamage(const SkillDamageArgs& args) {
    const DynamicCharacter* const attacker = director_->GetDynamicCharacter(args.actor);
    for (SkillDamageArgs::TargetInfo target : args.targetList) {
        DynamicCharacter* const victim = director_->GetDynamicCharacter(target.id);
        if (!victim || target.life == SkillDamageArgs::onlyShown) continue;
        // Without a life of its own, the hit subtracts its power from the current life: 500 with
        // power 120 gives 380. Otherwise the life in the message replaces the current one.
        const int life = target.life == SkillDamageArgs::unordered
                             ? victim->Value(HERO_CURR_HP) - target.power
                             : target.life;
        victim->DynamicData.ModifyCurrentValue(HERO_CURR_HP, life);
        if (victim->IsPlayerHero() && attacker && attacker->Is(EROLE_HEROS) && target.power > 0)
            Raise(BattleEvent::BATTLE_PLAYER_DAMAGED, EventArg::Record(target));
    }
}
