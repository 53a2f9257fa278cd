/*
 * Registers the tree players and the tasks; it must run before trees are created, which looks
 * tasks up by name.
 */
#include "core/behavior/behavior_module.h"
#include "core/app/universe_classes.h"
#include "core/behavior/newbie_text.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/behavior/tree_tasks.h"

void RegisterBehavior() {
    UniverseClasses::Add<NewbieTextDataMgr, BehaviorPlayer, NoviceBehaviorPlayer>();
    RegisterFlowNodes();
    RegisterInterfaceTasks();
    RegisterGuideTasks();
}
