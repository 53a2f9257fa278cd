#include "battle/actors/actors_module.h"
#include "battle/actors/charactor_director.h"
#include "battle/actors/skills/skill_reactables.h"
#include "core/app/universe_classes.h"

void RegisterBattleActors() {
    UniverseClasses::AddTool<DynamicCharactorDirector>("DynamicCharactorDirector");
    UniverseClasses::AddData<SkillSkinReactableMgr>("SkillSkinReactableMgr");
}
