#pragma once
#include "lobby/items/battle_item_data.h"
#include <optional>
#include <span>

namespace GameUI {
class UIList;
class UIShopLineDrawer;
}   // namespace GameUI

// What the battle's shop sells, on a page for each type of item: basic ones in the first column, and to the
// right of them what is made of them.
struct BattleMapItemData {
    BattleItemType type{};
    PageItem page;
    HAS_FIELDS;
};
struct BattleMapItemDataObject {
    std::vector<BattleMapItemData> staticData;
    HAS_FIELDS;
};
struct BattleMapItemDataMgr
    : TableMgr<BattleMapItemDataMgr, &BattleMapItemDataObject::staticData, &BattleMapItemData::type> {
    static constexpr const char *path = "Assets/EditorResources/configs/Map/Item/BattleScene5V5.asset",
                                *missing = "There is no table of what the battle's shop sells: {0}";
};

struct BattleShopDefines {
    enum class ItemBelongType : int { None, ShopItem, BagItem };
};

// Places in the shop. The first three columns are those of a page; the next has the consumables beside it.
struct BattleShopPanelHelper {
    static constexpr int columns = 3;
    struct Position {
        BattleItemType type{};
        int column = 0, row = 0;
    };
    // Null: there is no such page. That of the recommended items is made by whoever recommends.
    static const PageItem* GetPageItemByItemType(BattleItemType type);
    static int GetItemTypeIdByPosition(const PageItem* page, int column, int row);   // 0: there is nothing
    static const BattleItemData* GetItemDataByPosition(const PageItem* page, int column,
                                                       int row);   // or null
    static std::optional<Position> FindPositionByTypeId(int itemId);
};

// Joins an item with its parts and with what is made of it, as far as they stand on the page.
struct BattleShopLineDrawerHelper {
    using Lists = std::span<GameUI::UIList* const>;   // one for each column; their rows have an imgMask
    static void DrawLineStart(GameUI::UIShopLineDrawer& drawer, int column, int row, Lists lists,
                              const PageItem* page);
    static void ClearLine(GameUI::UIShopLineDrawer& drawer);
};
