/*
 * Tests the equipment pages from the table to the lobby's updates. The fixture writes a small
 * table to a test folder, loads the manager from it and adds HeroRecomEquipBusiness to the scene,
 * so that raised events go through the real handlers. One test follows the pages of a listed hero
 * through updates and a reset, the other covers a hero that the table lacks and the pages of great
 * players.
 */
#include "base/log.h"
#include "core/events/game_event_manager.h"
#include "core/panels/panel_stage.h"
#include "lobby/heroes/events.h"
#include "lobby/prepare/events.h"
#include "lobby/prepare/items/hero_recom_equip.h"
#include "lobby/prepare/items/recom_equip_helper.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include "native/packages/test_folder.h"
#include "protocol/messages/hero_equipment.h"
#include <gtest/gtest.h>

namespace {
using Battle = EHeroRecomEquipBattleType;

struct RecomEquip : testing::Test, GameUI::PanelStage {
    RecomEquip() {
        files.Write("own/configs/EquipRecommend/herorecomequip_normal5v5.json", R"({"AllHeroEquips": [
            {"heroId": 1001, "recommes": [{"name": "A", "desc": "Strong", "equips": [1, 2, 3, 4, 5, 6]},
                                          {"name": "B", "desc": "Fast", "equips": [6, 5, 4, 3, 2, 1]}]}]})");
        // The folder has to be mounted before the load below, which reads the table from it.
        IFS_Init(AssetFolder(), FileManager::GetIFSWorkPath(), files / "own");
        static_cast<IGameData&>(data).Load();
        SceneUniverseMgr::Instance().FocusScene()->BusinessSet().AddBusiness<HeroRecomEquipBusiness>();
    }

    ~RecomEquip() { IFS_Uninit(); }

    template <class Args> void Tell(int event, Args args) {
        GameEventManager::Instance().RaiseEvent(event, {}, EventArg::Record(args));
    }

    // Members are destroyed after the destructor's body, so the folder still exists when
    // IFS_Uninit runs.
    const TestFolder files{"own"};
    HeroRecomEquipDataMgr& data = HeroRecomEquipDataMgr::Instance();
};

TEST_F(RecomEquip, TheLobbyUpdatesThePages) {
    namespace Event = LevelEventDefine;
    HeroRecomEquipData& hero = data.GetHeroRecomEquipData(Battle::Normal5V5, 1001);
    EXPECT_FALSE(hero.HasCustom());
    EXPECT_EQ(hero.GetCustomPage(1)->Name, LocalText("RecommendEquip.EquipPage") + "2");

    Tell(Event::HERORECOMEQUIP_PAGE_UPDATE,
         HeroRecomHeroUpdateArgs{.heroId = 1001, .pages = {{.pageIdx = 0, .equips = {6, 5, 4, 3, 2, 1}}}});
    EXPECT_EQ(hero.GetCustomPage(0)->Desc, "Fast");   // from the default page with the same equipment
    EXPECT_TRUE(hero.HasCustom());
    // One item after six: the other slots must become 0, and as no default page matches, the
    // description is emptied.
    Tell(Event::HERORECOMEQUIP_PAGE_UPDATE,
         HeroRecomHeroUpdateArgs{.heroId = 1001, .pages = {{.pageIdx = 0, .equips = {9}}}});
    EXPECT_EQ(hero.GetCustomPage(0)->Desc, "");
    EXPECT_EQ(hero.GetCustomPage(0)->Equips, (std::array{9, 0, 0, 0, 0, 0}));
    // Neither event may change a page: the first has no pages to read, and the second names page 7
    // of a hero with two.
    Tell(Event::HERORECOMEQUIP_PAGE_UPDATE, HeroRecomHeroUpdateArgs{.Code = 1});
    Tell(Event::HERORECOMEQUIP_PAGE_UPDATE,
         HeroRecomHeroUpdateArgs{.heroId = 1001, .pages = {{.pageIdx = 7}}});

    HeroRecomUpdateAllHeroArgs all;
    // The first update has a name but no items, the second only an index, so page 1 must keep its
    // items.
    all.HeroDatas.push_back({.heroId = 1001, .selected = 1, .pages = {{.name = "Mine"}, {.pageIdx = 1}}});
    Tell(Event::HERORECOMEQUIP_QUERYALL, std::move(all));
    EXPECT_EQ(hero.SelectedIdx, 1);
    EXPECT_EQ(hero.GetCustomPage(0)->Name, "Mine");
    EXPECT_EQ(hero.GetCustomPage(1)->Equips[0], 6);

    // This destroys the entry that `hero` refers to, so the hero is looked up again.
    data.Clear();   // another account
    const HeroRecomEquipData& others = data.GetHeroRecomEquipData(Battle::Normal5V5, 1001);
    EXPECT_FALSE(others.HasCustom() || others.SelectedIdx);
}

TEST_F(RecomEquip, AHeroWithoutPagesGetsTheDefaultOnes) {
    const LogCapture log;
    for (int times = 2; times > 0; --times)
        EXPECT_EQ(data.GetHeroRecomEquipData(Battle::Normal5V5, 1099).Customs.size(), 2);
    EXPECT_EQ(log.Lines().size(), 1);
    GameMsg::UserQueryHeroSuperiorityEquipResponse answer;
    answer.HeroId = 1099;
    answer.LimitTimes = 3;
    // This player has a win rate but no items, so the page takes those of the first default page,
    // which start with 1.
    answer.Res.emplace_back().WinRate = 0.5f;
    data.SetLsGodPlayerEquip(answer);
    const HeroRecomPageData& page = data.GetLsGodPlayerEquip(1099).at(0);
    EXPECT_EQ(page.Equips[0], 1);   // hasn't set any equipment
    EXPECT_NE(page.Desc.find("50.00"), std::string::npos);
    // Three changes are allowed and none is used. For hero 1001 there was no answer, so 0 - 0
    // leaves none.
    EXPECT_TRUE(data.GetLsGodPlayerEquipEditState(1099));
    EXPECT_FALSE(data.GetLsGodPlayerEquipEditState(1001));
}
}   // namespace
