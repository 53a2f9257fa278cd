/*
 * Makes the HUD drawer, the actors' bars, the data managers and businesses behind abnormal states
 * and buffs, and the buff panel known by type, so that a stage can create them afterwards.
 */
#include "battle/battle_module.h"
#include "battle/hud/battle_abnormal.h"
#include "battle/hud/character_ui_controller.h"
#include "battle/hud/hero_buff_panel.h"
#include "battle/hud/hud_drawer.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "engine/template.h"

using namespace GameUI;

void RegisterBarsOfActors();

void RegisterBattleHud() {
    RegisterComponents<HUDDrawer>();
    RegisterBarsOfActors();
    UniverseClasses::Add<CustomUIDataMgr, BattleAbnormalDataMgr, BuffDataMgr, HeroBuffDataMgr,
                         BattleAbnormalBusiness, HeroBuffBusiness>();
    PanelClasses::Add<HeroBuffPanel>();
}
