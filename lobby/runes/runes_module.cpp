#include "lobby/runes/runes_module.h"
#include "core/app/universe_classes.h"
#include "lobby/runes/rune_pages.h"

void RegisterRunes() {
    UniverseClasses::AddData<RuneItemDataMgr>("RuneItemDataMgr");
    UniverseClasses::AddData<RuneMgr>("RuneMgr");
    UniverseClasses::AddData<RunePageItemDataMgr>("RunePageItemDataMgr");
    UniverseClasses::AddData<RunePageMgr>("RunePageMgr");
    UniverseClasses::AddData<RuneSkillDataMgr>("RuneSkillDataMgr");
}
