#pragma once
#include "lobby/items/battle_item_data.h"
#include <optional>
#include <span>

namespace GameUI {
class UIList;
class UIShopLineDrawer;
}   // namespace GameUI

// The battle's shop: a page for each type of item, with basic items in the first column, and what is built
// from them to the right.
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
    static constexpr const char* path = "Assets/EditorResources/configs/Map/Item/BattleScene5V5.asset";
};

// Not used yet.
struct BattleShopDefines {
    enum class ItemBelongType : int { None, ShopItem, BagItem };
};

// Positions in the shop. The first three columns are those of a page; the consumables are in the next one.
struct BattleShopPanelHelper {
    static constexpr int columns = 3;

    struct Position {
        BattleItemType type{};
        int column = 0, row = 0;
    };

    // Null if there is no such page. The page of recommended items is built where they are recommended.
    static const PageItem* GetPageItemByItemType(BattleItemType type);
    static int GetItemTypeIdByPosition(const PageItem* page, int column, int row);   // 0 if it is empty
    // Null if it is empty.
    static const BattleItemData* GetItemDataByPosition(const PageItem* page, int column, int row);
    static std::optional<Position> FindPositionByTypeId(int itemId);
};

// Draws lines from an item to its parts and to what is built from it, as far as they are on the page.
struct BattleShopLineDrawerHelper {
    using Lists = std::span<GameUI::UIList* const>;   // one for each column; their rows have an imgMask
    static void DrawLineStart(GameUI::UIShopLineDrawer& drawer, int column, int row, Lists lists,
                              const PageItem* page);
    static void ClearLine(GameUI::UIShopLineDrawer& drawer);
};
