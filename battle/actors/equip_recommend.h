#pragma once
#include "lobby/items/battle_item_data.h"

// What of what an item is made.
struct DynamicCharacterEquipRecommend {
    // Whether the one is a part of the other; with bRecursion also of a part of it.
    static bool IsChildOf(const BattleItemData* child, const BattleItemData* parent, bool bRecursion) {
        if (!child || !parent) return false;
        for (const int part : parent->children)
            if (part == child->id ||
                (bRecursion && IsChildOf(child, BattleItemDataMgr::Instance().Get(part), true)))
                return true;
        return false;
    }
    // What it becomes in the end, by the first possibility each time; 0: it is that already.
    static int GetFirstTopParent(const BattleItemData* equip) {
        int top = 0;
        while (equip && !equip->parents.empty()) {
            top = equip->parents[0];
            equip = BattleItemDataMgr::Instance().Get(top);
        }
        return top;
    }
};
