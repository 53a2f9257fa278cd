/*
 * Reads the battle server's content file and looks up its heroes, units, skills and talents in the
 * client's tables. Two lambdas hold the checks for one actor and one skill, and the loops below
 * feed them ids. Texts and tables are loaded first, because the checks compare translated names
 * and follow numbers between the tables.
 */
#include "base/files.h"
#include "battleserver/content.h"
#include "core/app/universe_parts.h"
#include "engine/text/localization.h"
#include "lobby/actors/actor_tables.h"
#include "lobby/actors/skill_tables.h"
#include <gtest/gtest.h>

namespace {
// The client's tables contain every actor that the battle server can send, with its name.
TEST(ActorTables, ContainAllActorsAndSkillsInBattles) {
    const Combat::Content content =
        Combat::Content::Read(*ReadFile(AssetFolder() + "/configs/Battle/world.json"));
    LoadTexts("en");
    for (IGameData* const data : std::initializer_list<IGameData*>{
             &DynamicCharacterDataMgr::Instance(), &CharacterSkinDataMgr::Instance(),
             &CharacterModelDataMgr::Instance(), &SkillDataMgr::Instance()})
        data->Load();

    // A name that still equals its text key counts as untranslated. Each skin must lead to a row
    // of its own and on to its default model.
    const auto check_actor = [](int role) {
        const DynamicCharacterData* const actor = DynamicCharacterDataMgr::Instance().GetData(role);
        ASSERT_TRUE(actor) << role;
        EXPECT_NE(actor->Name(), actor->name);
        for (const auto& skin : actor->SkinDataList) {
            ASSERT_TRUE(skin.skinData()) << skin.skinID;
            EXPECT_TRUE(skin.skinData()->DefaultModelData()) << skin.skinID;
        }
        EXPECT_TRUE(actor->DefaultSkinData());
    };
    // ASSERT leaves just this lambda, so a missing skill doesn't keep the next ones from being
    // checked.
    const auto check_skill = [](int id) {
        const SkillData* const skill = SkillDataMgr::Instance().GetSkillData(id);
        ASSERT_TRUE(skill) << id;
        EXPECT_NE(skill->SkillModel.Name(), skill->SkillModel.name);
        EXPECT_NE(skill->SkillModel.Description(), skill->SkillModel.description);
    };
    for (const Combat::Hero& hero : content.heroes) {
        check_actor(hero.id);
        // This call also loads the hero's skills; GetSkillData below searches loaded sets and
        // reads no file.
        ASSERT_TRUE(SkillDataMgr::Instance().GetSkillDataSet(hero.id)) << hero.id;
        // For a hero with id 12 this is skill 12001.
        check_skill(hero.id * 1000 + 1);
        for (const Combat::Skill& skill : hero.skills)
            for (int level = 1; level <= skill.levels; ++level) check_skill(skill.IdAt(level));
        const DynamicCharacterData& actor = *DynamicCharacterDataMgr::Instance().GetData(hero.id);
        if (actor.RoleType != EROLE_RIDER) continue;
        check_actor(actor.RiderRelateHeroID);
        check_actor(actor.RiderRelateVehicleID);
    }
    for (const Combat::UnitRow& unit : content.units) {
        check_actor(unit.id);
        // The two enums are compared as numbers, so their values must stay equal on both sides.
        EXPECT_EQ(int(DynamicCharacterDataMgr::Instance().GetData(unit.id)->RoleType), int(unit.type));
        if (unit.attack > 0) EXPECT_TRUE(SkillDataMgr::Instance().GetSkillDataSet(unit.id)) << unit.id;
    }
    for (const Combat::Talent& talent : content.talents) check_skill(talent.id);
    for (const int button :
         {SkillDefine::SKILL_KillBoss, SkillDefine::SKILL_LastHit, SkillDefine::SKILL_HitTower})
        check_skill(button);
}
}   // namespace
