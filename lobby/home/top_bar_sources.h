#pragma once
#include "base/notifier.h"
#include "core/app/port.h"
#include <optional>
#include <string>

// TODO: what the lobby's bar shows of features that aren't built yet; see core/app/port.h. Each is named as
// the feature names it. Whoever builds the feature calls it in place of the port, which then goes.
namespace TopBarSources {
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }
using Number = TSimpleNotifier<int>;

// TODO(lobby/shop)
struct RechargeItemDataMgr {
    PORT(RechargeItemDataMgr, HasVIPReward, bool());
};
// TODO(lobby/legion)
struct LegionUIDataMgr {
    PORT(LegionUIDataMgr, Lmoney, Number*());   // of the player's own membership; none without a legion
};
// TODO(lobby/runes)
struct RuneChipMgr {
    PORT(RuneChipMgr, CommonChipNum, Number*());
    PORT(RuneChipMgr, EssenceChipNum, Number*());
};
#undef PORT
}   // namespace TopBarSources
