#include "lobby/prepare/prepare_module.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/prepare/items/hero_recom_equip.h"
#include "lobby/prepare/items/recom_equip_helper.h"
#include "lobby/prepare/lobby_prepare_war_panel.h"

void RegisterPrepare() {
    PanelClasses::Add<LobbyPrepareWarPanel>();
    UniverseClasses::AddData<HeroRecomEquipDataMgr>("HeroRecomEquipDataMgr");
    UniverseClasses::AddData<HeroRecomEquipHeroMgr>("HeroRecomEquipHeroMgr");
    UniverseClasses::AddBusiness<HeroRecomEquipBusiness>("HeroRecomEquipBusiness");
    UniverseClasses::AddBusiness<HeroRecomEquipHeroBusiness>("HeroRecomEquipHeroBusiness");
}
