#include "battle/battle_module.h"
#include "battle/actors/actors_module.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/universe_classes.h"

// One line for each folder; what the frame of the client and the lobby ask of the battle is connected here.
void RegisterBattle() {
    UniverseClasses::AddData<BattleDataManager>("BattleDataManager");
    RegisterBattleActors();
}
