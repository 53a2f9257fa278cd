/*
 * Makes the minimap's classes known to the engine's registries.
 */
#include "battle/battle_module.h"
#include "battle/minimap/battle_minimap_business.h"
#include "battle/minimap/image_show_cd_helper.h"
#include "battle/minimap/map_marks.h"
#include "battle/minimap/minimap_control_panel.h"
#include "battle/minimap/minimap_drawer.h"
#include "battle/minimap/minimap_panel.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "engine/template.h"

using namespace GameUI;

// Components, data and business classes, and panels each go to their own registry. The tests call
// this before they create the minimap's data or open its panels, and a new class belongs in the
// matching list.
void RegisterBattleMinimap() {
    RegisterComponents<MinimapDrawer, ImageShowCDHelper>();
    UniverseClasses::Add<BattleMinimapDataMgr, MapMarkDataMgr, BattleMinimapBusiness, MapMarkManager>();
    PanelClasses::Add<MinimapPanel, BattleMinimapControlPanel>();
}
