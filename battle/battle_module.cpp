#include "battle/battle_module.h"
#include "battle/actors/actors_module.h"
#include "battle/behavior/behavior_module.h"
#include "battle/buttons/buttons_module.h"
#include "battle/control/control_module.h"
#include "battle/effects/effects_module.h"
#include "battle/hud/character_ui_controller.h"
#include "battle/input/input_module.h"
#include "battle/items/items_module.h"
#include "battle/lessons/lessons_module.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/offline/local_server_mgr.h"
#include "battle/panels/panels_module.h"
#include "battle/panels/team/team_module.h"
#include "battle/records/records_module.h"
#include "battle/results/results_module.h"
#include "battle/scene/loading_business.h"
#include "battle/targets/targets_module.h"
#include "battle/unused/unused_module.h"
#include "battle/view/battle_camera_business.h"
#include "battle/watching/watching_module.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/battle_ground.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/models/animation_scripts.h"
#include "core/models/shader_mgr.h"

// Connects the ports that other modules use to access the battle.
static void ConnectFrame() {
    static const auto active = []() -> const ActorRef& {
        return ::BattleDataManager::Instance().ActivePlayer.Value();
    };
    Ports::BattleDataManager::ActivePlayerRoleId = [] {
        return active() ? active()->StaticData().RoleID : 0;
    };
    Ports::BattleDataManager::IsActivePlayerDead = [] { return active() && !active()->Alive.Value(); };
}

// One line per folder.
void RegisterBattle() {
    ConnectFrame();
    RegisterModels();
    UniverseClasses::Add<ShaderMgr>();
    UniverseClasses::Add<BattleDataManager>();
    RegisterBattleWorld();
    RegisterBattleActors();
    RegisterBattleControl();
    RegisterBattleEffects();
    RegisterBattleBehavior();
    RegisterBattleView();
    RegisterBattleInput();
    RegisterBattleButtons();
    RegisterBattleTargets();
    RegisterBattleHud();
    RegisterBattleMinimap();
    RegisterBattleItems();
    RegisterBattlePanels();
    RegisterBattleTeam();
    RegisterBattleScene();
    RegisterBattleResults();
    RegisterLessons();
    RegisterBattleRecords();
    RegisterWatching();
    RegisterOffline();
    RegisterUnusedBattle();
}
