/*
 * Registers the battle's scene business, tree tasks and AI actor classes in one call, which has to
 * come before a tree that names these tasks is started.
 */
#include "battle/behavior/behavior_module.h"
#include "battle/battle_module.h"
#include "battle/behavior/ai_actor.h"
#include "battle/behavior/behavior_scene_business.h"
#include "battle/behavior/skill_node.h"
#include "core/app/universe_classes.h"
#include "core/behavior/tree_tasks.h"

void RegisterBattleBehavior() {
    UniverseClasses::Add<BehaviorSceneBusiness>();
    TreeTasks::Add<IdleNode, WaitTime>();
    RegisterBattleInterfaceTasks();
    RegisterActorTasks();
    RegisterSkillTasks();
    RegisterTweenTasks();
    RegisterEffectTasks();
    UniverseClasses::Add<AICharacterDataMgr, AIActorDirector, AIActorBusiness>();
}
