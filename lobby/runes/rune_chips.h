#pragma once
#include "base/notifier.h"
#include "core/app/universe_parts.h"
#include "lobby/runes/rune_types.h"

// What runes cost and bring: two kinds of chips, which lie in the bag. Great runes have chips of their own.
enum class RuneChipType : int { CommonChip, EssenceChip };
constexpr RuneChipType ChipsFor(RuneType type) {
    return type == RuneType::Essence ? RuneChipType::EssenceChip : RuneChipType::CommonChip;
}

// What so many runes of a level bring, in chips of either kind; the tables say the same, as `buyChip`.
constexpr int SetSellRuneChipNum(RuneChipType, int level, int count) {
    constexpr int chips[] = {0, 1, 5, 25, 125, 375};
    return level > 0 && level < int(std::size(chips)) ? chips[level] * count : 0;
}

// How many chips the player has.
class RuneChipMgr : public TDataSingleton<RuneChipMgr> {
public:
    static constexpr int common = 104080, essence = 104090;   // the items
    TSimpleNotifier<int> CommonChipNum, EssenceChipNum;
    TSimpleNotifier<int>& Of(RuneChipType kind) {
        return kind == RuneChipType::EssenceChip ? EssenceChipNum : CommonChipNum;
    }

protected:
    void OnUnload() override {
        CommonChipNum.Clear();
        EssenceChipNum.Clear();
    }
};

// Counts them whenever the bag has changed.
class RuneChipBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void SetRuneChipNum();
};
