#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "lobby/items/base_item_data.h"
#include <map>

enum class BattleItemType : int { Attack, Magic, Defense, Assist, Move, Other, Consume, Recommend = 100 };

// An item that heroes buy during a battle.
struct BattleItemData : BaseItemData {
    BattleItemType type{};
    int level = 0;                        // 1: basic; higher ones are built from those below
    int maxStack = 0;                     // in one place of the bag; up to 1: it doesn't stack
    bool showLevel = false;               // of the state that it keeps up
    std::vector<int> parents, children;   // which items it is a part of, and which are its parts
    std::string damagePath;               // its picture where the player sees what killed him
    int uniRecommond = 0;                 // above 0: of the items in this group one is suggested
    std::string tips;                     // a key: in a few words what it does
    HAS_FIELDS;

    // When the item can be bought again after a purchase, by the battle's clock.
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

// What an item is built from: a column for each level up to its own, which holds it alone. To the left of a
// column stand the parts of what is in it, each once.
struct PageItem {
    std::vector<std::vector<int>> columns;
    HAS_FIELDS;
};

class BattleItemDataMgr
    : public TableMgr<BattleItemDataMgr, &BattleItemDataObject::staticData, &BattleItemData::id>,
      public IReLoad {
public:
    static constexpr const char *path = "Assets/EditorResources/configs/Item/BattleShop/battle_items.asset",
                                *missing = "There is no table of the battle's items: {0}";
    bool NeedLoad() const override { return true; }

    const BattleItemData*
    GetBattleItemData(int itemID) const;       // null, with a line in the log: there is none
    const PageItem* GetPageItemById(int id);   // null, with a line in the log: there is none

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    std::map<int, PageItem> cachePageItems_;
};

// What the battle's shop suggests, at its present price. Nothing equals no suggestion.
struct EquipItemData {
    const BattleItemData* data = nullptr;
    int buyPrice = 0;
    bool operator==(const EquipItemData& other) const {
        return data && other.data && data->id == other.data->id && buyPrice == other.buyPrice;
    }
};
