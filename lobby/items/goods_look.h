#pragma once
#include "core/panels/windows/window_structs.h"
#include "protocol/messages/goods.h"
#include <optional>
#include <string>

struct PropItemData;

// What players see of a reward, or of anything that is sold.
struct GoodsLook {
    GameUI::GetItemDataGoodsType kind{};   // the table that has it
    int id = 0;                            // in that table; for currencies, the item that stands for them
    std::string name, description, icon;
    float scale = 1;   // of the icon
    // The icon's row in GetSizeDataMgr, for windows that show rewards in a size of their own.
    int sizeKey = 0;
    std::string card;   // the tall picture of a hero or skin; empty for everything else
    int runeLevel = 0;
    const PropItemData* item = nullptr;   // null for everything that isn't an item

    std::string Level() const { return runeLevel ? std::to_string(runeLevel) : ""; }
    bool IsFace() const { return !card.empty(); }   // a hero or a skin
};

// The only place that knows all kinds: screens place what it returns. None, with a line in the log, if the
// tables don't have it. The id of a currency doesn't matter.
std::optional<GoodsLook> LookOf(ShopItemType kind, int id);
std::optional<GoodsLook> LookOf(GameUI::GetItemDataGoodsType kind, int id);
