/*
 * Fills one cell of the row: its entry is an item id, whose table row gives the icon and the tip's
 * texts.
 */
#include "lobby/items/lobby_simple_equip_item_business.h"
#include "lobby/items/battle_item_data.h"

using namespace GameUI;

void LobbySimpleEquipItemBusiness::OnRefresh() {
    const auto id = Entry(equips_);
    const BattleItemData* const item = id ? BattleItemDataMgr::Instance().GetBattleItemData(*id) : nullptr;
    if (!item) return;
    iconImage->SetSprite(item->iconPath);
    tips->SetText(item->Name(), item->Description());
}
