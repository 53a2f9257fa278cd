/*
 * Registers the table singletons with UniverseClasses and the hero skill view as a component, in
 * one function that takes no input and keeps no state of its own.
 */
#include "core/app/universe_classes.h"
#include "engine/template.h"
#include "lobby/actors/actor_tables.h"
#include "lobby/actors/lobby_skills.h"
#include "lobby/actors/skill_tables.h"
#include "lobby/actors/ui_hero_skill_view.h"
#include "lobby/lobby_module.h"

void RegisterActors() {
    UniverseClasses::Add<CharacterModelDataMgr, CharacterSkinDataMgr, DynamicCharacterDataMgr,
                         LoadingDynamicCharacterDataMgr, LoadingSkillDataMgr, LobbySkillDataMgr, SkillDataMgr,
                         TalentSkillsMgr>();
    RegisterComponents<GameUI::UIHeroSkillView>();
}
