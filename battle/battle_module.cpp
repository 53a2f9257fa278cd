/*
 * Sets up the client's side of battles: RegisterBattle first connects the port through which other
 * modules read the role of the player's hero, then registers two classes itself and leaves the
 * rest to the folders' own functions.
 */
#include "battle/battle_module.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/models/animation_scripts.h"
#include "core/models/shader_mgr.h"

// Connects the ports that other modules use to access the battle.
static void ConnectFrame() {
    // Looks the hero up at each call rather than when connecting, so the answer follows a change
    // of ActivePlayer; without a hero it is 0.
    Ports::BattleDataManager::ActivePlayerRoleId = [] {
        const ActorRef& hero = ::BattleDataManager::Instance().ActivePlayer.Value();
        return hero ? hero->StaticData().RoleID : 0;
    };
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
