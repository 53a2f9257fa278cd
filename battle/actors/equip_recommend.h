#pragma once
#include "lobby/items/battle_item_data.h"

// The crafting tree of items.
struct DynamicCharacterEquipRecommend {
    // True if `child` is a part of `parent`; with bRecursion also a part of a part.
    static bool IsChildOf(const BattleItemData* child, const BattleItemData* parent, bool bRecursion) {
        if (!child || !parent) return false;
        for (const int part : parent->children)
            if (part == child->id ||
                (bRecursion && IsChildOf(child, BattleItemDataMgr::Instance().Get(part), true)))
                return true;
        return false;
    }

    // The final item that it can be built into, always following the first option; 0 if it is final already.
    static int GetFirstTopParent(const BattleItemData* equip) {
        int top = 0;
        while (equip && !equip->parents.empty()) {
            top = equip->parents[0];
            equip = BattleItemDataMgr::Instance().Get(top);
        }
        return top;
    }
};
