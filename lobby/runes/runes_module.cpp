#include "lobby/runes/runes_module.h"
#include "core/app/universe_classes.h"
#include "lobby/runes/rune_pages.h"

void RegisterRunes() {
    // TODO(runes): RuneItemDataMgr and RunePageItemDataMgr, too, once their tables are there.
    UniverseClasses::AddData<RuneMgr>("RuneMgr");
    UniverseClasses::AddData<RunePageMgr>("RunePageMgr");
    UniverseClasses::AddData<RuneSkillDataMgr>("RuneSkillDataMgr");
}
