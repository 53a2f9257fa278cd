#pragma once
#include "base/notifier.h"
#include "core/app/port.h"
#include <vector>

struct BaseItemData;

// TODO(runes): asked of them, see core/app/port.h.
namespace Ports {
struct SpareRune {   // in no page; as many as no page holds
    int id;
    const BaseItemData* data;
    int type, level, count;
};
PORT(RuneMgr, SpareRunes, std::vector<SpareRune>());

namespace RunePageHelper {   // of the current page
enum RuneType { ItConcerns, SoulIndia, Printing, Essence };
}
PORT(RunePageHelper, CheckRedDot, bool());
PORT(RunePageHelper, GetRuneTypeRedPointState, bool(RuneType));
PORT(RunePageHelper, CheckRunePageHaveRuneCanUpgrade, bool(RuneType));
PORT(RuneShareMgr, ClearOpenPanel, void());   // IsRuneShareOpenPanel: a rune page isn't shared any more

PORT(RuneUpgradeDataMgr, upgradeCommonChipNum, TSimpleNotifier<int>*());
PORT(RuneUpgradeDataMgr, upgradeEssenceChipNum, TSimpleNotifier<int>*());
PORT(RuneChipMgr, CommonChipNum, TSimpleNotifier<int>*());
PORT(RuneChipMgr, EssenceChipNum, TSimpleNotifier<int>*());

namespace RuneMasterUIDataMgr {
enum { GoldOne = 1, PebbleOne = 5 };
}
PORT(RuneMasterUIDataMgr, GetRedPointState, bool());
PORT(RuneMasterUIDataMgr, GetRuneMaterRedPointState, bool(int kind));
PORT(RuneMasterUIDataMgr, CheckRedImage, void());
}   // namespace Ports
