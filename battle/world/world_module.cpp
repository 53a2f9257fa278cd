/*
 * Registers the battle's record and view classes with the universe and its components with the
 * engine, where SolidShape goes by the name Shape.
 */
#include "battle/battle_module.h"
#include "battle/world/battle_ground.h"
#include "battle/world/battle_view_business.h"
#include "core/app/universe_classes.h"
#include "engine/render/renderer.h"
#include "engine/render/shape.h"
#include "engine/template.h"

void RegisterBattleWorld() {
    UniverseClasses::Add<BattleRecordDataMgr, BattleRecordBusiness, BattleViewBusiness>();
    RegisterComponents<BattleGround, Light>();
    RegisterComponent<SolidShape>("Shape");
}
