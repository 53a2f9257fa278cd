#include "lobby/items/lobby_simple_equip_item_business.h"
#include "lobby/items/battle_item_data.h"

void LobbySimpleEquipItemBusiness::OnRefresh() {
    const auto index = std::size_t(Index());
    const BattleItemData* const item =
        index < equips_.size() ? BattleItemDataMgr::Instance().GetBattleItemData(equips_[index]) : nullptr;
    if (!item) return;
    imgIco->SetSprite(item->iconPath);
    uiTips->SetText(item->Name(), item->Description());
}
