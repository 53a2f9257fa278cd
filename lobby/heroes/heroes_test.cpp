/*
 * Tests heroes, skins, mastery, lamps and the screens that show them, mostly by feeding lobby
 * messages as JSON and comparing what they set off. The stage records events as words, each
 * followed by a space, and a test compares that text with the one it expects. Managers are
 * singletons, so a test works on the same objects as the code under test, and the fixture loads
 * their tables before each test. The login data in Enter is shared by many tests, whose expected
 * orders and counts follow from its numbers. The last test stands apart: it writes updated tables
 * and reloads the game's data.
 */
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/ui_tables.h"
#include "core/ui/ui_tools.h"
#include "devserver/connection.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/activities/activity_kinds.h"
#include "lobby/common/top_bar.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/eye_skins.h"
#include "lobby/heroes/hero_info_panel_parameter.h"
#include "lobby/heroes/hero_recom_args.h"
#include "lobby/heroes/hero_sorting.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/mastery.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/lobby_module.h"
#include "lobby/login/message_stage.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/prepare/events.h"
#include "lobby/road_test.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/events.h"
#include "lobby/shop/gifts/give_mgr.h"
#include "lobby/shop/shop_items.h"
#include "lobby/shop/shop_tables.h"
#include "lobby/tasks/main_tasks.h"
#include "protocol/messages/events.h"
#include "protocol/messages/heroes.h"
#include <gtest/gtest.h>

namespace {
namespace Event = LobbyEvent;
constexpr int teamState = BattleTeamEvent::LOBBYBATTLETEAM_TEAM_MAINSTATE;

// The form is hero/battle type:selected page, then +index'name'number of items for each page. So
// 1001/1:-1+2''6 means hero 1001, type 1, page -1 selected, and an unnamed page 2 with six items.
std::string Describe(const HeroRecomHeroUpdateArgs& args) {
    std::string text = Format("{0}/{1}:{2}", args.heroId, int(args.battleType), args.selected);
    for (const auto& page : args.pages)
        text += Format("+{0}'{1}'{2}", page.pageIdx, page.name, page.equips.size());
    return text;
}

// Passed to the stage to turn event arguments into text. A failed update becomes ! and its code,
// as in !8, and a list puts a semicolon after each hero.
std::string DescribeArgument(const EventArg& argument) {
    if (const auto* const one = argument.As<HeroRecomHeroUpdateArgs>())
        return one->Code ? Format("!{0}", one->Code) : Describe(*one);
    std::string all;
    // An argument of neither type leaves the text empty.
    if (const auto* const list = argument.As<HeroRecomUpdateAllHeroArgs>())
        for (const auto& one : list->HeroDatas) all += Describe(one) + ';';
    return all;
}

// With heroes 1001 to 1006 of the client's own tables. Each has its default skin and another one.
class HeroesTest : public testing::Test, protected MessageStage {
protected:
    // The members below are initialised before this body runs, so datas is already filled when the
    // loop loads it, in its order: the hero and skin tables first, then the player's heroes and
    // masteries.
    HeroesTest() : MessageStage(DescribeArgument) {
        RegisterHeroes();
        RegisterShop();
        for (IGameData* const data : datas) data->Load();
        Listen({teamState});
        // Covers the whole range of numbers between the two events, so one added in between is
        // heard too. These events come from GameEventManager, which is why it is passed along.
        for (int event = LevelEventDefine::HERORECOMEQUIP_QUERYALL;
             event <= LevelEventDefine::HERORECOMEQUIP_PAGE_UPDATE; ++event)
            Listen(GameEventManager::Instance(), event);
    }

    // What the player owns at login.
    void Enter() {
        // An expireTime of 0 means owned for good, so 1001 and 1002 are permanent and 1003 is
        // temporary. The created values 5, 9 and 7 are chosen so that sorting by time alone would
        // put 1003 between the other two.
        ReactionTo(
            "HeroQueryHeroesResponse",
            R"({"code":0,"heroes":[{"id":1001,"expireTime":0,"created":5},{"id":1002,"expireTime":0,"created":9},
                {"id":1003,"expireTime":99,"created":7}]})");
        // Covers four cases: a default skin, a permanent one, one that expires, and 99999, which
        // by HeroOfSkin would belong to a hero 9999.
        ReactionTo("HeroQuerySkinsResponse",
                   R"({"code":0,"skins":[{"id":100100,"expireTime":0},{"id":100101,"expireTime":0},
                {"id":100201,"expireTime":99},{"id":99999,"expireTime":0}]})");
        // 1004 is free for the week and the day, 1005 for the day only, and 1006 for the day but
        // already used.
        ReactionTo(
            "HeroQueryLimitedFreeHeroListResponse",
            R"({"code":0,"weekFreeHeroes":[1004],"dayFreeHeroes":[1004,1005,1006],"usedDayFreeHeroes":[1006],
                "dayReqLevel":3})");
        // The temporary hero 1003 has by far the highest mastery, which shows where ownership
        // counts before mastery and where it doesn't.
        ReactionTo("HeroQueryExtensionsResponse",
                   R"({"code":0,"extensions":[{"heroId":1001,"mastery":100},{"heroId":1002,"mastery":300},
                {"heroId":1003,"mastery":5000}]})");
    }

    // Puts heroes 1001 to 1006 on sale after letting the caller alter each item. The reference
    // given to change is good only during that call, since the next emplace_back may move the
    // items.
    template <class Change> static void SellHeroes(const Change& change) {
        std::vector<ShopItem> goods;
        for (int id = 1001; id <= 1006; ++id) change(goods.emplace_back(ShopItem{.id = id}));
        ShopItemManager::Instance().SetShopItems(GoodsType::Hero, std::move(goods));
    }

    SummonerUserHeroManager& heroes = SummonerUserHeroManager::Instance();
    MasteryMgr& masteries = MasteryMgr::Instance();
    // The order matters to the constructor, which loads these from first to last.
    std::vector<IGameData*> datas{
        &HeroItemDataMgr::Instance(),     &SkinItemDataMgr::Instance(),      &heroes, &masteries,
        &HeroSortViewDataMgr::Instance(), &ShopGetWayItemDataMgr::Instance()};
};

// Checks the real tables against each other, so a hero added to one of them but forgotten in
// another fails here with its id.
TEST_F(HeroesTest, AreCompleteInTheTables) {
    const HeroItemDataMgr& table = HeroItemDataMgr::Instance();
    EXPECT_FALSE(HeroIDDataMgr::Instance().HeroIdData().empty());
    for (const IdData& hero : HeroIDDataMgr::Instance().HeroIdData()) {
        const HeroItemData* const row = table.GetHeroItemData(hero.heroId);
        ASSERT_TRUE(row) << hero.heroId;
        // Name() looks up the text for the key in name; getting the key itself back counts as a
        // missing text.
        EXPECT_NE(row->Name(), row->name);
        EXPECT_TRUE(SkinItemDataMgr::IsDefaultSkin(hero.defaultSkinId));
        for (const int id : hero.skinsId) {
            const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(id);
            ASSERT_TRUE(skin) << id;
            EXPECT_EQ(skin->heroID, hero.heroId);
            // For 100101 the division gives 10010 and then 1001, so the id itself must agree with
            // the heroID column.
            EXPECT_EQ(HeroOfSkin(id), hero.heroId);
            for (const std::string& picture :
                 {skin->skinCardPath, skin->skinSquareIconPath, row->jobIconPath})
                EXPECT_TRUE(ResourcesMgr::Instance().Exist(picture)) << picture;
        }
    }
    EXPECT_FALSE(SkinItemDataMgr::IsDefaultSkin(100101));
    EXPECT_FALSE(SkinItemDataMgr::IsDefaultSkin(0));
    // The values in MasteryData serve as ids here, and each needs its row.
    for (const int level : masteries.MasteryData())
        EXPECT_TRUE(MasteryItemDataMgr::Instance().GetMasteryItemById(level)) << level;
}

TEST_F(HeroesTest, FollowMessagesFromTheLobby) {
    // The rows run in order on the same managers, so each builds on those before it. A reaction
    // lists events as number=argument; !7 is a reported error, and an empty text means that
    // nothing was sent. In equipPageIds the position gives the battle type: [3,1] selects page 3
    // for type 1 and page 1 for type 2. Skin 100101 is ignored for hero 1002, as it belongs to
    // 1001. An equip list of [0] yields a page with no items.
    const struct {
        const char *message, *json;
        std::string reaction;
    } cases[] = {
        {"HeroQueryHeroesResponse", R"({"code":7})", "!7 "},
        {"HeroQueryHeroesResponse", R"({"code":0,"heroes":[]})",
         Words(Event::LOBBY_QUERY_HEROS_RESPONSE, teamState)},
        {"HeroQuerySkinsResponse", R"({"code":0,"skins":[]})", Words(Event::REFRESH_ALL_HERO_VIEW)},
        {"HeroQueryExtensionsResponse", R"({"code":0})", Words(Event::HERO_PROFICIENCY_UPDATE)},
        {"HeroQueryLimitedFreeHeroListResponse", R"({"code":0,"dayReqLevel":3})",
         Words(Event::REFRESH_ALL_HERO_VIEW)},
        {"PushWeekFreeHeroUpdate", "{}", Words(Event::REFRESH_ALL_HERO_VIEW)},
        {"HeroPutOnHeroSkinResponse", R"({"code":7})", "!7 "},
        {"HeroChangeSelectDataResponse", R"({"code":7})", ""},
        {"PushHeroUpsert", R"({"id":1002,"expireTime":0,"created":1})", Words("100257=1002", teamState)},
        {"PushSkinUpsert", R"({"id":100200,"expireTime":0})", "100258=100200 "},
        {"PushSkinUpsert", R"({"id":100201,"expireTime":0})", "100258=100201 "},
        {"PushHeroMasteryUpsert", R"({"heroId":1002,"mastery":40})", Words(Event::HERO_MASTERY_DATA)},
        {"PushHeroSelectDataUpdate", R"({"heroId":1002})", ""},
        {"PushHeroSelectDataUpdate", R"({"heroId":1002,"skinId":100201,"equipPageIds":[3,1]})",
         "136003=1002/1:3 136003=1002/2:1 100257=1002 "},
        {"PushHeroSelectDataUpdate", R"({"heroId":1002,"skinId":100101})", ""},
        {"PushskinDelete", R"({"id":100201})", Words("100257=1002", Event::DELETE_SKIN)},
        {"PushskinDelete", R"({"id":99999})", Words(Event::DELETE_SKIN)},
        {"PushHeroDelete", R"({"id":1002})", Words(Event::DELETE_HERO, "100257=1002", teamState)},
        {"PushHeroDelete", R"({"id":9})", Words(teamState)},

        {"HeroQuerySelectDataResponse", R"({"code":5})", ""},
        {"HeroQuerySelectDataResponse",
         R"({"code":0,"selectData":[{"heroId":1001,"skillPageId":0,"equipPageIds":[2]},{"heroId":1002,"skillPageId":0,
            "threeWayEquip":[{"pageName":"a","equip":[4,5]},{"pageName":"b","equip":[0]}]}]})",
         "136001=1001/1:2;1001/2:-1;1002/1:-1+0'a'2+1'b'0; "},
        {"ChangeHeroEquipIdResponse",
         R"({"code":0,"heroId":1001,"type":1,"pageIndex":2,"equip":[1,2,3,4,5,6]})",
         "136004=1001/1:-1+2''6 "},
        {"ChangeHeroEquipIdResponse", R"({"code":8})", "136004=!8 "},
        {"ChangeHeroEquipPageNameResponse", R"({"code":0,"heroId":1001,"pageName":"x"})",
         "136002=1001/2:-1+0'x'0 "},
    };
    // The message and its JSON are printed on failure, because several rows share a message name.
    for (const auto& [message, json, reaction] : cases)
        EXPECT_EQ(ReactionTo(message, json), reaction) << message << json;
    EXPECT_TRUE(heroes.IsAllHeroesRequested);
    // The skin set by PushHeroSelectDataUpdate still stands after all later rows, including the
    // ones that delete the skin and the hero.
    EXPECT_EQ(heroes.GetSummonerUserHeroByID(1002)->PutOnSkinId, 100201);
    EXPECT_EQ(masteries.Mastery(1002), 40);
}

TEST_F(HeroesTest, CanBeOwnedPermanentlyOrTemporarily) {
    // Nothing is owned before the login messages arrive.
    EXPECT_FALSE(heroes.HasSummonerHero(1001));
    Enter();
    EXPECT_TRUE(heroes.HasSummonerHero(1003));
    // The temporary hero 1003 passes HasSummonerHero but isn't counted here.
    EXPECT_EQ(heroes.OwnHeroCount(), 2);
    // Only 100101 counts: 100100 is a default skin, 100201 expires, and 99999 is taken for a
    // default skin, as the next line shows.
    EXPECT_EQ(heroes.OwnSkinCount(), 1);
    EXPECT_TRUE(heroes.IsDefaultSkinId(99999));
    EXPECT_TRUE(heroes.GetSummonerUserHeroByID(1002)->IsOwnThisSkin(100201));
    heroes.SetHeroPutOnSkin(1002, 100201);   // only on trial
    // IsOwnThisSkin is true for a skin that expires, yet it can't be put on this way, so the hero
    // wears the default one.
    EXPECT_EQ(heroes.GetSummonerUserHeroByID(1002)->PutOnSkinId, 100200);
    // Gives 1001 a skin other than its default, so that the last check of this test can see Clear
    // undo it.
    heroes.SetHeroPutOnSkin(1001, 100101);

    // Permanent heroes come first, the newest before the older: 1002 (created 9), then 1001 (5).
    // The temporary 1003 follows in spite of its 7, and then those not owned.
    heroes.SortSummonerHero();
    std::string order;
    // Heroes above 1006 are skipped, so further rows in the tables don't change the expected text.
    for (const SummonerUserHero& hero : heroes.AllSummonerHeroList)
        if (hero.HeroId <= 1006) order += std::to_string(hero.HeroId % 10);
    EXPECT_EQ(order, "213456");
    // The shop's list below is built from heroes on sale, so they have to be offered first.
    SellHeroes([](ShopItem&) {});
    order.clear();
    for (const HeroItemData* const hero : ShopItemManager::Instance().GetHeroItemData({}))
        order += std::to_string(hero->heroID % 10);
    EXPECT_EQ(order, "213465");   // in the hall, a free hero keeps its place after it was used

    heroes.Clear();   // another player logs in
    EXPECT_EQ(heroes.OwnHeroCount() + heroes.OwnSkinCount(), 0);
    // Clear removes what is owned but keeps an entry for each hero, so the pointer is still valid
    // and the skin is the default again.
    EXPECT_EQ(heroes.GetSummonerUserHeroByID(1001)->PutOnSkinId, 100100);
}

// Runs the login queries against the development server, so that the JSON it writes and the JSON
// the client reads are checked together.
TEST_F(HeroesTest, AreLoadedFromTheDevServer) {
    namespace Id = GameMsg::ELobbyMsgProto;
    DevServer::World server{{}};
    DevServer::Connection player{server, DevServer::Connection::Port::Lobby};
    server.accounts.Register("Ann", "secret");
    // The connection gets its role directly instead of going through a login.
    player.role = server.accounts.RoleOf("Ann");
    // There is no WHERE clause, so every role in the database gets this name.
    server.database.Do("UPDATE roles SET name = 'Ann'");
    // The skin is chosen on the server before the client asks for anything, so it can reach the
    // client only through the answers below.
    player.Answer(Id::HeroPutOnHeroSkin, R"({"heroId":1002,"skinId":100201})");
    // Heroes and skins are answered before the select data, so the client already knows what is
    // owned when the chosen skin arrives.
    for (const auto& [id, answer] :
         {std::pair(Id::HeroQueryHeroes, "HeroQueryHeroesResponse"),
          {Id::HeroQuerySkins, "HeroQuerySkinsResponse"},
          {Id::HeroQueryExtensions, "HeroQueryExtensionsResponse"},
          {Id::HeroQuerySelectData, "HeroQuerySelectDataResponse"},
          {Id::HeroQueryLimitedFreeHeroList, "HeroQueryLimitedFreeHeroListResponse"}})
        ReactionTo(answer, player.Answer(id, "{}"));
    EXPECT_EQ(heroes.OwnHeroCount(), 4);
    EXPECT_EQ(heroes.OwnSkinCount(), 4);
    EXPECT_EQ(heroes.GetSummonerUserHeroByID(1002)->PutOnSkinId, 100201);
    // The list has an entry for each hero of the table, whether owned or not.
    EXPECT_EQ(heroes.AllSummonerHeroList.size(), HeroIDDataMgr::Instance().HeroIdData().size());
}

TEST_F(HeroesTest, CanBeChosenOncePerSide) {
    Enter();
    using Ids = std::vector<int>;
    // 0 and 9 are no heroes and have to be dropped from the result, while the order of the others
    // is kept.
    const Ids all{0, 9, 1001, 1002, 1003, 1004, 1005, 1006};
    EXPECT_EQ(heroes.GetCanUseHeroId(all), (Ids{1001, 1002, 1003, 1004}));
    // With a VIP level 1005, free for the day, becomes usable too. 1006 stays out because its free
    // use is spent.
    UserInfoManager::Instance().vipLevel.SetValue(1);
    EXPECT_EQ(heroes.GetCanUseHeroId(all), (Ids{1001, 1002, 1003, 1004, 1005}));

    const auto room = make<MobaRoom::Room>();
    room->RoomInfo = make<MobaRoom::RoomInfo>(MobaRoom::RoomType::Match5V5);
    room->RoomInfo->Id = 1;
    MobaRoom::RoomMgr::Instance().AddRoom(room);
    MobaRoom::RoomMgr::Instance().SetCurRoom(1);
    // Has to match the uid put on seat 6, since the player's side is found from it.
    SummonerMgr::Instance().PlayerUid = "me";
    // Seat 2 is on the other side, and seats 6 and 7 share one. So the mate's 1002 is taken, while
    // 1001 stays available although the foe has it.
    for (const auto& [pos, uid, hero] : {std::tuple(2, "foe", 1001), {6, "me", 0}, {7, "mate", 1002}}) {
        SummonerCreator::CreateSummoner(uid)->SummonerInfo->HeroIDNotifier.SetValue(hero);
        room->RoomInfo->SeatAt(pos)->SetSummonerUid(uid);
    }
    EXPECT_EQ(heroes.GetCanUseHeroId(all), (Ids{1001, 1003, 1004, 1005}));

    // Replaces the weekly list: 1004 drops out, and 1006 becomes usable even though its free day
    // was used. 1234 is in no table and must not create an entry.
    ReactionTo("PushWeekFreeHeroUpdate", R"({"weekFreeHeroes":[1006,1234]})");
    // Spends the free use of 1005, which therefore leaves the result below.
    ReactionTo("PushDayFreeHeroUsedAdd", R"({"id":1005})");
    EXPECT_EQ(heroes.GetCanUseHeroId(all), (Ids{1001, 1003, 1006}));
    EXPECT_FALSE(heroes.GetSummonerUserHeroByID(1234));
}

TEST_F(HeroesTest, HaveLevelsOfMastery) {
    MasteryItemDataMgr& levels = MasteryItemDataMgr::Instance();
    // The ids equal the experience at which each level starts, in rising order, so they can be
    // used as limits below.
    const auto& ids = masteries.MasteryData();
    // Null as long as no mastery has arrived.
    EXPECT_FALSE(masteries.GetTopMasteryHero());
    // A value belongs to the last level it reaches: one point below the third limit is still the
    // second level, and the limit itself is the third. Values beyond either end give the last or
    // the first level.
    EXPECT_EQ(levels.GetMasteryItemByValue(ids[2] - 1)->exp, ids[1]);
    EXPECT_EQ(levels.GetMasteryItemByValue(ids[2])->exp, ids[2]);
    EXPECT_EQ(levels.GetMasteryItemByValue(1 << 30)->exp, ids.back());
    EXPECT_EQ(levels.GetMasteryItemByValue(-1)->exp, ids[0]);
    // Unlike the search by value, this doesn't fall back to the first level.
    EXPECT_EQ(levels.GetItemID(-1), 0);
    Enter();
    // 1003 leads with 5000 although it is only temporary.
    EXPECT_EQ(masteries.GetTopMasteryHero()->heroId, 1003);
}

// The head of the list in brackets, then the first six heroes, each as the last digit of its id.
std::string Grid(const std::vector<HeroSortViewData>& cells) {
    // A hero beyond 1006 is left out, so the text doesn't depend on the size of the tables. A free
    // cell of the head has id 0 and becomes [0].
    std::string grid;
    for (const HeroSortViewData& cell : cells)
        if (std::abs(cell.heroId) <= 1006)
            grid += cell.type == HeroSortViewData::ViewCellType::HERO_CELL
                        ? std::to_string(cell.heroId % 10)
                        : Format("[{0}]", cell.heroId % 10);
    return grid;
}

TEST_F(HeroesTest, AreSortedAsThePlayerLikes) {
    using Occupation = HeroSortViewDataMgr::Occupation;
    Enter();
    HeroSortViewDataMgr& sorting = HeroSortViewDataMgr::Instance();
    const auto grid = [&](PreWarSortType sort, Occupation role = Occupation::All) {
        return Grid(sorting.GetHeroSortViewDataList(role, sort));
    };
    // Among the permanent heroes 1002 has 300 and 1001 has 100. 1003 comes after them in each of
    // these four orders, in spite of its 5000, because it is temporary.
    EXPECT_EQ(grid(PreWarSortType::PROFICIENCY_HIGH), "213456");
    EXPECT_EQ(grid(PreWarSortType::PROFICIENCY_LOW), "123456");
    EXPECT_EQ(grid(PreWarSortType::TIME_LATER), "213456");
    EXPECT_EQ(grid(PreWarSortType::TIME_EARLIER), "123456");
    EXPECT_FALSE(sorting.IsCanDrag());
    // An activity lends the player a hero in this kind of room.
    GameMsg::GetAllHerosAllSkinsActResponse answer;
    // Starting and ending today keeps the activity running whatever the date of the test run.
    answer.ActInfo.StartTime = answer.ActInfo.EndTime = ActivityHelper::Today();
    answer.ActInfo.Times.push_back({0, 235959});
    answer.ActInfo.Heros = {1006};
    // The activity holds only for this type of room, so a room of the same type is made current
    // below.
    answer.ActInfo.GameType = {int(MobaRoom::RoomType::Match5V5)};
    ActivityDataMgr::Instance().CheckAllHeroAndSkin(answer);
    const auto room = make<MobaRoom::Room>();
    room->RoomInfo = make<MobaRoom::RoomInfo>(MobaRoom::RoomType::Match5V5);
    MobaRoom::RoomMgr::Instance().AddRoom(room);
    MobaRoom::RoomMgr::Instance().SetLastIndexToCurRoom();
    // The lent hero 1006 moves ahead of the free ones, 1004 and 1005.
    EXPECT_EQ(grid(PreWarSortType::TIME_EARLIER), "123645");
    // Index 4 here is the fourth hero of the grid above, because this list starts with a cell for
    // a random hero.
    EXPECT_EQ(sorting.GetHeroPreDataList(PreWarSortType::TIME_EARLIER)[4].state,
              HeroSlotState::IsAllHeroAndSkin);
    // With this getWay a hero is shown only if the player has it or an activity lends it, so the
    // merely free 1004 and 1005 disappear.
    SellHeroes([](ShopItem& hero) { hero.getWay = 2; });
    EXPECT_EQ(grid(PreWarSortType::TIME_EARLIER), "1236");
    // Removing the offers and the room brings back all six heroes and ends the loan for the checks
    // that follow.
    ShopItemManager::Instance().Clear();
    MobaRoom::RoomMgr::Instance().Clear();
    // Discards the events recorded so far, so that each drop below is compared with its own words
    // only.
    TakeWords();

    // The head of the grid has three cells: 0 is a free one, and a hero is stored as its negative
    // id.
    sorting.ServerHeroIdList = {0, -1004, 0};
    sorting.IsNew = true;
    // 1004 is shown in the head and therefore no longer among the rest.
    EXPECT_EQ(grid(PreWarSortType::TIME_LATER), "[0][4][0]21356");
    // The role filters the rest of the list but not the head, where 1004 stays.
    EXPECT_EQ(grid(PreWarSortType::TIME_LATER, Occupation::Tank), "[0][4][0]3");
    const auto slots = sorting.GetHeroPreDataList(PreWarSortType::TIME_LATER);
    // Stops here if the list is too short, as cells up to index 6 are read below.
    ASSERT_GE(slots.size(), 7u);
    EXPECT_EQ(slots[0].state, HeroSlotState::RandomHero);
    EXPECT_TRUE(slots[1].preSelect && slots[1].heroId == 1004);
    // Free head cells are left out of this list, so it reads random, 1004, 1002, 1001, 1003, 1005,
    // 1006, and index 6 is the hero whose free day was used.
    EXPECT_EQ(slots[6].state, HeroSlotState::DayFreeLock);
    EXPECT_EQ(sorting.GetCustomHeroes(), std::vector{-1004});

    // Each row starts from the grid the previous one left. Both numbers are indexes into the whole
    // grid, head included, and no target means a drop outside the cells. The words tell what the
    // callback got: + for done, - for refused, and none if it wasn't called, as for the index 99.
    // In the fifth row index 4 is 1003; it replaces 1004, which goes back to the list. Two cells
    // of the head swap contents. Dragging a free cell out counts as done but changes nothing.
    const struct {
        int dragged;
        std::optional<int> target;
        const char *events, *grid;
    } drops[] = {
        {3, 4, "- ", "[0][4][0]21356"},   // a hero onto another one
        {3, {}, "- ", "[0][4][0]21356"},  {3, 99, "", "[0][4][0]21356"},
        {3, 0, "+ ", "[2][4][0]1356"},   // onto a free cell
        {4, 1, "+ ", "[2][3][0]1456"},   // onto a cell with another hero
        {1, 2, "+ ", "[2][0][3]1456"},    {2, 0, "+ ", "[3][0][2]1456"},
        {0, 4, "+ ", "[0][0][2]13456"},   // out of the head
        {2, {}, "+ ", "[0][0][0]213456"}, {0, 4, "+ ", "[0][0][0]213456"},
    };
    for (const auto& [dragged, target, events, after] : drops) {
        sorting.SwapSortPos(dragged, target, Occupation::All, PreWarSortType::TIME_LATER,
                            [](bool done) { AddWord(done ? "+" : "-"); });
        EXPECT_EQ(TakeWords(), events) << after;
        EXPECT_EQ(grid(PreWarSortType::TIME_LATER), after);
    }
    // Emptying the cells doesn't remove them.
    EXPECT_EQ(sorting.ServerHeroIdList, (std::vector{0, 0, 0}));

    // The result tells whether the head is full: the calls that make four to seven cells return
    // false, the one that makes the eighth returns true. A further call returns true again and
    // adds nothing.
    for (int cells = 4; cells <= 8; ++cells) EXPECT_EQ(sorting.AddPreHero(), cells == 8);
    EXPECT_TRUE(sorting.AddPreHero());
    EXPECT_EQ(grid(PreWarSortType::TIME_LATER), "[0][0][0][0][0][0][0][0]213456");
    EXPECT_FALSE(sorting.RemovePreHero(0));
}

TEST_F(HeroesTest, UseLampsThePlayerOwns) {
    // Leaves only the receivers that RegisterLogin adds, so the lamp messages are shown to work
    // without those of the heroes.
    GameMsg::Receivers::Clear();
    RegisterLogin();
    EyeSkinDataMgr& eyes = EyeSkinDataMgr::Instance();
    const std::string bought = Words(Event::LOBBY_BUY_EYE_SKIN);
    const int now = 1'700'000'000;
    // The clock takes milliseconds. The cast comes before the product because 1,700,000,000 * 1000
    // doesn't fit into an int.
    Clocks::Lobby().Calibration(std::int64_t(now) * 1000);
    // The event for a new lamp comes three times, once for the free lamp and once for each of the
    // two others. Doubled braces are literal ones in Format.
    EXPECT_EQ(ReactionTo("EyeQuerySkinResponse",
                         Format(R"({{"code":0,"freeEyeSkin":[1],"eyeSkins":[{{"id":2,"expireTime":{0}}},)"
                                R"({{"id":3,"expireTime":{1}}}],"eyeSkinUsing":2}})",
                                now, now + 100)),
              bought + bought + bought + "100276 ");
    EXPECT_TRUE(eyes.IsFreeEyeSkin(1) && eyes.HasEyeSkin(1) && eyes.IsUsing(2));
    // A lamp that expires at this very second is already gone, yet lamp 2 still counts as the one
    // in use.
    EXPECT_EQ(eyes.Get_GetTypeStateById(2), EyeSkinGetType::NotGet);
    EXPECT_EQ(eyes.Get_GetTypeStateById(3), EyeSkinGetType::Tasting);
    EXPECT_EQ(ReactionTo("PushEyeSkinAdd", R"({"id":4,"expireTime":1})"), bought);
    EXPECT_EQ(eyes.Get_GetTypeStateById(4), EyeSkinGetType::NotGet);
    // An added lamp is put to use at once, even this one, whose time is long over.
    EXPECT_TRUE(eyes.IsUsing(4));
}

TEST_F(HeroesTest, HaveTagsOnTheirPictures) {
    auto& places = SkinItemTagPosRatiodataMgr::Instance();
    Show("UIPanel Card\n    UIImage Tag");
    auto& tag = Find<GameUI::UIImage>("Tag");
    // The skin is built by hand, so the test controls its tag and doesn't depend on a row of the
    // skin table.
    SkinItemData skin{.heroID = 1001,
                      .id = 100101,
                      .skinTab = 1,
                      .tagImg = "Assets/EditorResources/ui/heroes/tag.png",
                      .enviroment = {7, 8},
                      .skinTabPosType = {1}};
    EXPECT_TRUE(places.SetTargetImgPos(tag, &skin, {200, 100}, 7));
    EXPECT_EQ(tag.UiRect().PositionUi(), (Vector2{0, -4}));
    EXPECT_FALSE(places.SetTargetImgPos(tag, &skin, {400, 400}, 8));   // the table lacks it
    // 9 isn't among the values in enviroment. After either failure the tag stays visible where it
    // was, so a caller has to look at the result.
    EXPECT_FALSE(places.SetTargetImgPos(tag, &skin, {400, 400}, 9));
    EXPECT_TRUE(tag.Active());
    EXPECT_EQ(tag.UiRect().PositionUi(), (Vector2{0, -4}));
    // A skinTab of 0 means no tag, and only this case hides the image.
    skin.skinTab = 0;
    EXPECT_FALSE(places.SetTargetImgPos(tag, &skin, {400, 400}, 7));
    EXPECT_FALSE(tag.Active());
}

TEST_F(HeroesTest, AreListedInTheHeroHall) {
    using namespace GameUI;
    RegisterTopBar();
    // Only 1005 gets a way of being obtained other than buying, whose text its card shows while it
    // isn't owned.
    SellHeroes([](ShopItem& hero) { hero.getWay = hero.id == 1005 ? 3 : 0; });
    Enter();
    heroes.SetHeroPutOnSkin(1001, 100101);
    Open("LobbyHeroHallPanel");
    // The list has to exist before it is looked up, so the test waits for it.
    Await("lstHero");
    const auto& list = Find<UIList>("lstHero");
    // Each call finds the item and its controls again, so the text reflects the current state of
    // the list.
    const auto card = [&](int index) {   // name, picture, sign, how to get the hero, number
        const ComponentDictionary& controls = list.GetListItemAtIndex(index)->DicComponent();
        const auto text = [&](const char* name) {
            auto* const control = UITools::FindUI<UIText>(name, controls);
            // A hidden text gives -, while a visible but empty one gives nothing. That is why
            // Ilmari's line has two spaces before its last dash.
            return control->Active() ? control->text() : "-";
        };
        const auto* const picture = UITools::FindUI<UIRawImage>("imgCard", controls);
        const auto* const sign = UITools::FindUI<UIImage>("imgSign", controls);
        return Format("{0} {1}{2} {3} {4}", text("txtName"),
                      picture->material() == UITools::Gray() ? "grey" : "", sign->Active() ? "signed" : "",
                      text("txtGeyway"), text("txtMaster"));
    };
    ASSERT_EQ(list.Count(), 6);
    // The cards follow the hall's order 213465: index 0 is 1002, 2 is 1003, 3 is 1004 and 5 is
    // 1005.
    EXPECT_EQ(card(0), "Wrenna  - -");
    // The sign marks heroes that are usable but not owned for good: this one is temporary, the
    // next is free this week.
    EXPECT_EQ(card(2), "Odda signed - 1");
    EXPECT_EQ(card(3), "Ilmari signed  -");
    EXPECT_EQ(card(5), "Sable grey From rank rewards -");
    ReactionTo("PushHeroUpsert", R"({"id":1005,"expireTime":0,"created":1})");
    // Lets the panel draw the change before the card is read again. The card keeps index 5, as the
    // list isn't sorted anew by the purchase.
    Frames();
    EXPECT_EQ(card(5), "Sable  - -");
    Tap("Tank");
    EXPECT_EQ(list.Count(), 1);
    EXPECT_EQ(card(0), "Odda signed - 1");
}

TEST_F(HeroesTest, CanBeBrowsedOneByOne) {
    HeroInfoPanelParameter shown;
    // With empty lists there is no index to give.
    EXPECT_EQ(shown.FindIndexByCurrent(), -1);
    // 1002 is listed twice, and the first place wins.
    shown.allHeroes = {1001, 1002, 1003, 1002};
    shown.currHeroId = 1002;
    EXPECT_EQ(shown.FindIndexByCurrent(), 1);
    // Once skins are listed, the current skin decides rather than the current hero.
    shown.allSkins = {100101, 100201, 100300, 100202};
    shown.currSkinId = 100202;
    EXPECT_EQ(shown.FindIndexByCurrent(), 3);
    shown.currSkinId = 100209;
    // 100209 isn't listed. The result 1 is the place of 100201, the first skin of the same hero,
    // and also that of 1002 in allHeroes.
    EXPECT_EQ(shown.FindIndexByCurrent(), 1);
}

TEST_F(HeroesTest, GiftsToFriendsNameTheRecipients) {
    std::vector<MaybeText> uids;
    // Uid and name are the same text here, so the uids below can be read as names.
    for (const char* const name : {"Ann", "Bob", "Cid", "Dan"}) {
        SummonerMgr::Instance().FriendList.push_back(SummonerCreator::CreateSummoner(name));
        SummonerMgr::Instance().FriendList.back()->SummonerInfo->Name = name;
        uids.emplace_back(name);
    }
    SkinItemDataMgr::WindowsGiveFriendsHintData(GoodsType::Hero, 1003, uids);
    const std::string closes = std::to_string(int(Event::CLOSE_LOBBYGIVEPANEL)) + ' ';
    // At most three names are spelled out, and the number in brackets covers all four recipients.
    // The event that closes the panel follows the message.
    EXPECT_EQ(TakeWords(), "You gave Odda to Ann, Bob, Cid and others (4 friends). " + closes);
    uids.resize(2);
    // A uid that isn't among the friends is left out of the message and doesn't count as one of
    // the others.
    uids.emplace_back("nobody");
    SkinItemDataMgr::WindowsGiveFriendsHintData(GoodsType::Hero, 1003, uids);
    EXPECT_EQ(TakeWords(), "You gave Odda to Ann, Bob. " + closes);
}

// An update arrives when the client has already read its tables and built data from them.
struct UpdateThreadsTest : RoadTest {};

TEST_F(UpdateThreadsTest, ANewHeroIsAvailableImmediately) {
    // The same numbers are written out in the JSON below, so both places must be changed together.
    constexpr int hero = 1099, reward = 777;
    const auto bring = [](const std::string& path, const std::string& text) {
        // Writes into the folder for updates, where the reload looks for newer tables; the files
        // shipped with the client stay as they are.
        FileManager::Instance().WriteFile(FileManager::Instance().GetIFSUpdatePath("configs/" + path), text);
    };
    bring(
        "Item/Hero/HeroIDData.json",
        R"({"staticData": {"heroData": [{"heroId": 1099, "defaultSkinId": 109900, "skinsId": [109900]}]}})");
    bring("MainTask/TaskReward/task_3.json",
          R"({"staticData": {"taskList": [{"level": 3, "moneyReward": 777, "taskId": 11103}]}})");
    bring("UISkip/uiskip.json", R"({"datas": [{"SkipId": 1, "Behavior": "1"}]})");
    GameApp::Instance().ReLoadGameData();
    // The updated table replaces the old one as a whole, so only the new hero is left, with no
    // rows merged.
    EXPECT_EQ(HeroItemDataMgr::Instance().GetAllHeroId(), std::vector{hero});
    // The player's heroes are rebuilt as well, so the new one has an entry without a new login.
    EXPECT_TRUE(SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(hero));
    EXPECT_EQ(MainTaskItemDataMgr::Instance().GetItemDataByLevel(3).back().task.moneyReward, reward);
    EXPECT_EQ(UISkipDataManager::Instance().All().size(), 1u);
}
}   // namespace
