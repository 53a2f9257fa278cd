/*
 * Recounts both kinds of chips from the whole lobby bag at each refresh event and publishes the
 * totals through RuneChipMgr.
 */
#include "lobby/runes/rune_chips.h"
#include "base/fatal_define.h"
#include "lobby/items/prop_manager.h"
#include "lobby/runes/events.h"
#include "protocol/messages/named_goods.h"

void RuneChipBusiness::OnStart() {
    Listen<&RuneChipBusiness::SetRuneChipNum>(LobbyEvent::LOBBY_REFRESH_RUNECHIP_NUM);
}

void RuneChipBusiness::SetRuneChipNum() {
    int chips = 0, essence = 0;
    for (const auto& slot : PropManager::Instance().PlayerLobbyBag().ListSlots()) {
        const PropItemData* const item = slot->PropItem->StaticData();
        if (!item) {
            // An item without table data is logged and skipped, so the rest still count.
            GameLogging::Fatal(FatalDefine::RuneChipBusinessNullException,
                               "Item {0}, in the bag, is missing from the item table", slot->PropItem->ID());
            continue;
        }
        // Slots add up: 20 and 5 give 25.
        if (item->id == GoodsId::RuneFragment) chips += slot->ItemCount;
        if (item->id == GoodsId::RuneEssence) essence += slot->ItemCount;
    }
    RuneChipMgr::Instance().CommonChipNum.SetValue(chips);
    RuneChipMgr::Instance().EssenceChipNum.SetValue(essence);
}
