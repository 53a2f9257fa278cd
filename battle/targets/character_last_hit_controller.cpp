/*
 * On each update, offers its own soldier as the hero's last-hit target if the hero is close enough
 * and can kill it.
 */
#include "battle/targets/character_last_hit_controller.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/world/battle_data_manager.h"

void CharacterLastHitController::OnUpdate(float) {
    DynamicCharacter& soldier = Actor();
    const ActorRef hero = BattleDataManager::Instance().ActivePlayer.Value();
    if (!soldier.Alive.Value() || !hero || !hero->Alive.Value()) return;
    // A living target keeps the slot, so several soldiers in range don't replace each other on
    // every update.
    if (const ActorRef& target = hero->LastHitTarget.Value(); target && target->Alive.Value()) return;
    const Ref<HeroSkillModel> attack = ActorSkillHelper::GetSkill(soldier, SK_ATTACK, false);
    const CharacterModelData* const body = soldier.ModelData();
    if (!attack || !body) return;
    const float range = attack->LastHitRange() + body->Radius;
    // Distances are squared, and the added 0.5 narrows the range slightly: with a range of 6, the
    // squared distance must be below 35.5, not 36.
    if (DistanceSquare(soldier, *hero) + 0.5f < range * range && CanSeckill(*hero, soldier))
        hero->LastHitTarget.SetValue(&soldier);
}
