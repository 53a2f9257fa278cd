#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "lobby/items/base_item_data.h"
#include <map>

enum class BattleItemType : int { Attack, Magic, Defense, Assist, Move, Other, Consume, Recommend = 100 };

// An item that heroes buy during a battle.
struct BattleItemData : BaseItemData {
    BattleItemType type{};
    int level = 0;                        // 1: basic; higher ones are built from lower ones
    int maxStack = 0;                     // items per slot of the bag; 0 or 1: it doesn't stack
    bool showLevel = false;               // shows the level of the item's state
    std::vector<int> parents, children;   // the items built from it; the parts it is built from
    std::string damagePath;               // its picture in the details of the player's death
    int uniRecommond = 0;                 // only one item of a group is recommended; 0: no group
    std::string tips;                     // text key of a short description
    HAS_FIELDS;

    // The cooldown after a purchase, by the battle's clock.
    mutable int BuyCD = 0;
    mutable std::int64_t BuyCDStartTime = 0;
    mutable bool IsInCD = false;

    std::string Tips() const;
    bool IsChild(const BattleItemData& parent) const;
};

struct BattleItemDataObject {
    std::vector<BattleItemData> staticData;
    HAS_FIELDS;
};

// What an item is built from: one column for each level up to its own, the last with the item alone. Each
// column has the parts of the items in the next one, without duplicates.
struct PageItem {
    std::vector<std::vector<int>> columns;
    HAS_FIELDS;
};

class BattleItemDataMgr
    : public TableMgr<BattleItemDataMgr, &BattleItemDataObject::staticData, &BattleItemData::id>,
      public IReLoad {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/BattleShop/battle_items.asset";
    bool NeedLoad() const override { return true; }

    const BattleItemData* GetBattleItemData(int itemID) const { return Need(itemID); }
    const PageItem* GetPageItemById(int id);   // null if unknown, which is logged

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    std::map<int, PageItem> cachePageItems_;
};

// An item that the battle's shop recommends, at its current price. Without an item, it is never equal.
struct EquipItemData {
    const BattleItemData* data = nullptr;
    int buyPrice = 0;

    bool operator==(const EquipItemData& other) const {
        return data && other.data && data->id == other.data->id && buyPrice == other.buyPrice;
    }
};
