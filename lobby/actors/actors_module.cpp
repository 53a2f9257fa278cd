#include "lobby/actors/actors_module.h"
#include "core/app/universe_classes.h"
#include "engine/template.h"
#include "lobby/actors/actor_tables.h"
#include "lobby/actors/lobby_skills.h"
#include "lobby/actors/skill_tables.h"
#include "lobby/actors/ui_hero_skill_view.h"

void RegisterActors() {
    UniverseClasses::AddData<CharactorModelDataMgr>("CharactorModelDataMgr");
    UniverseClasses::AddData<CharactorSkinDataMgr>("CharactorSkinDataMgr");
    UniverseClasses::AddData<DynamicCharactorDataMgr>("DynamicCharactorDataMgr");
    UniverseClasses::AddData<LoadingDynamicCharactorDataMgr>("LoadingDynamicCharactorDataMgr");
    UniverseClasses::AddData<LoadingSkillDataMgr>("LoadingSkillDataMgr");
    UniverseClasses::AddData<LobbySkillDataMgr>("LobbySkillDataMgr");
    UniverseClasses::AddData<SkillDataMgr>("SkillDataMgr");
    UniverseClasses::AddData<TalentSkillsMgr>("TalentSkillsMgr");
    RegisterComponent<GameUI::UIHeroSkillView>("UIHeroSkillView");
}
