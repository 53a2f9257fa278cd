/*
 * Reads the dice board's tables from asset files on first use, keeps them, and turns their text
 * keys into the player's language. The FIELDS lists name the members of each kind of row. Lookups
 * by id return pointers into the kept tables, or null if there is no such row.
 */
#include "lobby/games/dice_tables.h"
#include "engine/text/localization.h"
#include <random>

FIELDS(RichBossActive, FIELD(id), FIELD(activeName), FIELD(activeDes), FIELD(diceNumLimit),
       FIELD(collectNumLimit))
FIELDS(RichBossActiveObj, FIELD(staticData), FIELD(language))
FIELDS(RichBossEvent, FIELD(id), FIELD(name), FIELD(type), FIELD(num), FIELD(multi), FIELD(description),
       FIELD(prop), FIELD(belong), FIELD(boxPath), FIELD(effectID), FIELD(effectType), FIELD(effectTime),
       FIELD(scale), FIELD(replaceProp), FIELD(replaceScale))
FIELDS(RichBossEventObj, FIELD(dataList))
FIELDS(RichBossTaskItem, FIELD(id), FIELD(name), FIELD(iconPath), FIELD(descripts), FIELD(function),
       FIELD(activeAward), FIELD(expAward), FIELD(condition))
FIELDS(RichBossTaskObj, FIELD(taskItem))

std::string RichBossActive::Name() const { return LocalTextOr(activeName); }
std::string RichBossActive::Des() const { return LocalTextOr(activeDes); }
std::string RichBossEvent::Name() const { return LocalTextOr(name); }
std::string RichBossEvent::Description() const { return LocalTextOr(description); }
std::string RichBossTaskItem::Name() const { return LocalTextOr(name); }
std::string RichBossTaskItem::Description() const { return LocalTextOr(descripts); }

const RichBossActiveObj& RichBossActiveData::Table() {
    if (table_) return *table_;
    const auto file = ResourcesMgr::Instance().GetRes<RichBossActiveObj>(
        "Assets/EditorResources/configs/RichBoss/Active/AllRichBossActive.asset");
    // A file that can't be read is kept as an empty table, so it isn't asked for again: GetActive
    // then finds nothing and GetRandomLanguage returns an empty text.
    return table_.emplace(file ? *file : RichBossActiveObj());
}

const RichBossActive* RichBossActiveData::GetActive(int id) {
    const auto& rows = Table().staticData;
    const auto found = std::ranges::find(rows, id, &RichBossActive::id);
    return found == rows.end() ? nullptr : &*found;
}

std::string RichBossActiveData::GetRandomLanguage() {
    // Seeded once, on the first call; later calls continue the same sequence.
    static std::minstd_rand random{std::random_device()()};
    const auto& lines = Table().language;
    // The check for an empty list must come first, since a remainder by 0 is undefined. With 3
    // lines, the random number 7 picks index 1.
    return lines.empty() ? "" : LocalTextOr(lines[random() % lines.size()]);
}

// No scene loads these tables, so they are read on first use.
const RichBossEvent* RichBossEventData::GetRichBossEvent(int id) {
    // An empty table counts as not loaded yet, so OnLoad is tried again on each call until there
    // are rows.
    if (All().empty()) OnLoad();
    return Get(id);
}

const std::vector<RichBossTaskItem>& RichBossTaskData::Tasks() {
    if (All().empty()) OnLoad();
    return All();
}
