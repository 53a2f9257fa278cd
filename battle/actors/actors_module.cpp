/*
 * Registers the classes that battle actors need, from the character director and message channel
 * to the skill data managers, with the universe's class list, and the state behaviours along with
 * them.
 */
#include "battle/actors/actor_message_channel.h"
#include "battle/actors/models/common_model_mgr.h"
#include "battle/actors/models/state_behaviours.h"
#include "battle/actors/scene_dynamic_character.h"
#include "battle/actors/skills/skill_action_mgr.h"
#include "battle/actors/skills/skill_reactables.h"
#include "battle/battle_module.h"
#include "core/app/universe_classes.h"

void RegisterBattleActors() {
    UniverseClasses::Add<DynamicCharacterDirector, ActorMessageChannel, SceneDynamicCharacter, SkillActionMgr,
                         AnimatorMgr, CommonModelMgr>();
    RegisterStateBehaviours();
    UniverseClasses::Add<SkillActionDataMgr, SkillSkinReactableMgr>();
}
