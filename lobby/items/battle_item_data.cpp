/*
 * Loads the battle items, reports duplicate ids and works out on demand what an item is built
 * from, keeping each result until the table is unloaded.
 */
#include "lobby/items/battle_item_data.h"
#include "engine/text/localization.h"

FIELDS_ON(BattleItemData, BaseItemData, FIELD(type), FIELD(level), FIELD(maxStack), FIELD(showLevel),
          FIELD(parents), FIELD(children), FIELD(damagePath), FIELD(uniRecommond), FIELD(tips))
FIELDS(BattleItemDataObject, FIELD(staticData))
FIELDS(PageItem, FIELD(columns))

static bool Has(const std::vector<int>& ids, int id) { return std::ranges::find(ids, id) != ids.end(); }

std::string BattleItemData::Tips() const { return LocalTextOr(tips); }
bool BattleItemData::IsChild(const BattleItemData& parent) const { return Has(parent.children, id); }

void BattleItemDataMgr::OnLoad() {
    TableMgr::OnLoad();
    for (const BattleItemData& item : All())
        if (Get(item.id) != &item)
            GameLogging::Error("Item {0} appears twice in the battle item table; using the first", item.id);
}

void BattleItemDataMgr::OnUnload() {
    TableMgr::OnUnload();
    cachePageItems_.clear();
}

const PageItem* BattleItemDataMgr::GetPageItemById(int id) {
    if (const auto found = cachePageItems_.find(id); found != cachePageItems_.end()) return &found->second;
    const BattleItemData* const item = Need(id);
    // Below level 1 there would be no column for back() to fill.
    if (!item || item->level < 1) return nullptr;
    PageItem page;
    page.columns.resize(item->level);
    page.columns.back() = {id};
    // Goes from the item back to its parts. If 30 of level 3 needs 20 and 21, and both need 10,
    // the columns become {10}, {20, 21}, {30}.
    for (std::size_t column = page.columns.size() - 1; column > 0; --column)
        for (const int builtId : page.columns[column])
            if (const BattleItemData* const built = Get(builtId))
                for (const int part : built->children)
                    if (!Has(page.columns[column - 1], part)) page.columns[column - 1].push_back(part);
    // Map entries don't move, so the pointer holds until OnUnload.
    return &cachePageItems_.emplace(id, std::move(page)).first->second;
}
