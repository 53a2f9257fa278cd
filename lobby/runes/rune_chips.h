#pragma once
#include "base/notifier.h"
#include "core/app/universe_parts.h"
#include "protocol/messages/rune_types.h"

// Runes are bought and sold for two kinds of chips, kept in the bag. Great runes have their own.
enum class RuneChipType : int { CommonChip, EssenceChip };

constexpr RuneChipType ChipsFor(RuneType type) {
    return type == RuneType::Essence ? RuneChipType::EssenceChip : RuneChipType::CommonChip;
}

// Chips for `count` runes of a level, equal for both kinds. What the lobby pays is `buyChip` in the rune
// table.
constexpr int SetSellRuneChipNum(RuneChipType, int level, int count) {
    constexpr int chipsByLevel[] = {0, 1, 5, 25, 125, 375};
    return level > 0 && level < int(std::size(chipsByLevel)) ? chipsByLevel[level] * count : 0;
}

// The player's chips.
class RuneChipMgr : public TDataSingleton<RuneChipMgr> {
public:
    TSimpleNotifier<int> CommonChipNum, EssenceChipNum;

    TSimpleNotifier<int>& ChipCount(RuneChipType kind) {
        return kind == RuneChipType::EssenceChip ? EssenceChipNum : CommonChipNum;
    }

protected:
    void OnUnload() override {
        CommonChipNum.Clear();
        EssenceChipNum.Clear();
    }
};

// Counts the chips whenever the bag has changed.
class RuneChipBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void SetRuneChipNum();
};
