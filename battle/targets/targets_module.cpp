/*
 * Adds the target selection's classes to three registries: controllers for actors, the portraits'
 * shared data with the business that fills it, and the panels that show heads. Other battle code
 * needs just this one function.
 */
#include "battle/actors/creators.h"
#include "battle/battle_module.h"
#include "battle/targets/battle_head_panel.h"
#include "battle/targets/character_last_hit_controller.h"
#include "battle/targets/hero_target_select_controller.h"
#include "battle/targets/locked_head_panel.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"

using namespace GameUI;

void RegisterBattleTargets() {
    ActorCreators::Add<CharacterLastHitController, HeroTargetSelectController>();
    UniverseClasses::Add<BattleLockedHeadDataMgrNew, BattleLockedHeadBusinessNew>();
    PanelClasses::Add<BattleHeadPanelMultiple, BattleLockedHeroPanelNew>();
}
