#pragma once
#include "core/app/port.h"
#include "lobby/items/base_item_data.h"

// What the bag, its items and the pets ask of features that aren't built yet; see core/app/port.h. Whoever
// builds the feature calls it in place of the port, which then goes. Of heroes and runes they ask what the
// lobby's windows ask: lobby/windows/ports.h.
namespace ItemSources {
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }

struct LegionUIDataMgr {   // TODO(legions)
    PORT(LegionUIDataMgr, IsInLegion, bool());
};
struct ShopItemManager {                                 // TODO(stores)
    PORT(ShopItemManager, PetIds, std::vector<int>());   // that are sold, in their order
};
// TODO(runes)
struct SpareRune {   // in no page; as many as no page holds
    int id;
    const BaseItemData* data;
    int type, level, count;
};
struct RuneMgr {
    PORT(RuneMgr, SpareRunes, std::vector<SpareRune>());
};
#undef PORT
}   // namespace ItemSources
