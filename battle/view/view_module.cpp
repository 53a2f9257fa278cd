/*
 * Makes the battle view's components, data managers, businesses and renderer controllers known to
 * the registries from which they are created by type or name. The view tests call it in their
 * fixture, before they load templates or add actors.
 */
#include "battle/actors/creators.h"
#include "battle/battle_module.h"
#include "battle/view/battle_camera.h"
#include "battle/view/battle_camera_business.h"
#include "battle/view/cluster_render_manager.h"
#include "battle/view/dynamic_check_quality_module.h"
#include "battle/view/foliage_manager.h"
#include "battle/view/fow_drawer.h"
#include "battle/view/fow_module.h"
#include "battle/view/map_default_marks.h"
#include "battle/view/mesh_combine_helper.h"
#include "battle/view/renderer_controllers.h"
#include "battle/view/water_manager.h"
#include "core/app/universe_classes.h"
#include "engine/template.h"

void RegisterBattleView() {
    RegisterComponents<BattleCamera, Camera, FOWDrawer, ClusterRenderManager, MeshCombineHelper, WaterManager,
                       FoliageManager>();
    UniverseClasses::Add<MapDefaultMarksDataMgr, FOWModule>();
    // BuildingRendererController isn't registered itself, just the two classes derived from it,
    // which differ in how they treat visibility.
    ActorCreators::Add<CharacterRendererController, HeroRendererController, SoldierRendererController,
                       CharacterHomeRendererController, CharacterTowerRendererController>();
    UniverseClasses::Add<BattleCameraDataMgr, BattleCameraBusiness, BattleCameraMinimapMgr,
                         DynamicCheckQualityModule>();
}
