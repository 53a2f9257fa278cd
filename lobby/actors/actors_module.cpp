#include "lobby/actors/actors_module.h"
#include "core/app/universe_classes.h"
#include "lobby/actors/actor_tables.h"
#include "lobby/actors/skill_tables.h"

void RegisterActors() {
    UniverseClasses::AddData<CharactorModelDataMgr>("CharactorModelDataMgr");
    UniverseClasses::AddData<CharactorSkinDataMgr>("CharactorSkinDataMgr");
    UniverseClasses::AddData<DynamicCharactorDataMgr>("DynamicCharactorDataMgr");
    UniverseClasses::AddData<LoadingDynamicCharactorDataMgr>("LoadingDynamicCharactorDataMgr");
    UniverseClasses::AddData<SkillDataMgr>("SkillDataMgr");
}
