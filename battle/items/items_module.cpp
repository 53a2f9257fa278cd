/*
 * Puts the battle's item managers and businesses into one registry and its shop and pet panels
 * into another; the test fixture calls this before it loads those managers, starts the businesses
 * or opens a panel.
 */
#include "battle/actors/items/battle_equip.h"
#include "battle/battle_module.h"
#include "battle/items/battle_change_recom_equip_panel.h"
#include "battle/items/battle_equip_business.h"
#include "battle/items/battle_pet_panel.h"
#include "battle/items/battle_shop_button_panel.h"
#include "battle/items/battle_shop_panel.h"
#include "battle/items/scene_item_business.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"

using namespace GameUI;

void RegisterBattleItems() {
    UniverseClasses::Add<BattleItemMgr, BattlePlayerBagManager, BattleEquipManager, BattleShopButtonDataMgr,
                         SceneItemBusiness, BattleEquipBusiness, BattleShopButtonBusiness>();
    PanelClasses::Add<BattleChangeRecomEquipPanel, BattleChangeRecomEquipPanel_1, BattlePetPanel,
                      BattleShopButtonPanel, BattleShopPanel>();
}
