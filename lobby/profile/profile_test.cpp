/*
 * Tests the data behind the profiles without their screens: saved settings, battle statistics and
 * records, and the tables for levels, scores, praises and ranks. Most tests write small tables,
 * open the assets and compare what the managers return. Lobby answers are imitated by raising the
 * events that carry them, except that the paging test also uses a connection to see which requests
 * go out. The managers are singletons, so what a test stores in one is seen by its later steps.
 */
#include "core/app/universe.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/ui_event_manager.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/events.h"
#include "lobby/profile/np_score_tables.h"
#include "lobby/profile/observe_user_info.h"
#include "lobby/profile/observe_user_info_business.h"
#include "lobby/profile/rank_names.h"
#include "lobby/profile/society.h"
#include "lobby/role/events.h"
#include "lobby/role/settings.h"
#include "lobby/role/user_save_mgr.h"
#include "net/net_test.h"

namespace {
class ProfileTest : public App {
protected:
    // Builds a battle from pairs of uid and camp and keeps their order, which lets the merging
    // test see how players are rearranged.
    static Ref<BattleRecordsData> Battle(int startTime,
                                         const std::vector<std::pair<const char*, int>>& players) {
        const auto battle = make<BattleRecordsData>();
        battle->startTime = startTime;
        for (const auto& [uid, camp] : players) {
            auto& player = battle->records.emplace_back();
            player.uid = uid;
            player.camp = camp;
        }
        return battle;
    }
};

struct SavesTest : ProfileTest {
    // Receives the callbacks and notes each as a short text for Taken(): data "1|2" for type 120
    // becomes "120=1|2", and a successful write of type 121 becomes "121+".
    struct Caller : Object {
        void Read(int type, const std::string& data) { Say(Format("{0}={1}", type, data)); }
        void Written(int type, bool success) { Say(Format("{0}{1}", type, success ? "+" : "-")); }
    };

    // The uid comes before Load, as it begins the keys of the saved data, such as 7_120_data.
    SavesTest() {
        SummonerMgr::Instance().PlayerUid = "7";
        SummonerCreator::CreateSummoner("7");
        saves.Load();
    }

    void Read(int type) { saves.GetDataAsync(type, bind<&Caller::Read>(caller.get())); }

    void Write(int type, const char* data) {
        saves.SetDataAsync(type, data, bind<&Caller::Written>(caller.get()));
    }

    // Acts as the lobby's answer and returns what the callers were told because of it. An empty
    // text means that nobody was waiting.
    std::string Answer(EventWith<UserSettingArgs> event, UserSettingArgs answer) {
        Raise(event, answer);
        return Taken();
    }

    // Answers to writes come by the event whose name ends in Req.
    static constexpr auto read = LobbyEvent::Lobby_UserSetting_Res,
                          written = LobbyEvent::Lobby_UserSetting_Req;
    UserSaveMgr& saves = UserSaveMgr::Instance();
    // The callbacks are bound to the bare pointer, so this reference keeps their target alive
    // during the test.
    Ref<Caller> caller = make<Caller>();
};

TEST_F(SavesTest, AreReadOnceAndThenCached) {
    // A copy on the device, at version 3, from before the reads.
    PrefsDataManager::WriteData("7_120_data", "1|2");
    PrefsDataManager::WriteData("7_120_version", 3);
    Read(120);
    Read(120);
    // A copy on the device isn't enough: both callers wait until the lobby has spoken.
    EXPECT_EQ(Taken(), "");
    // Kept means that the device's copy still holds, so the answer carries no data. Each of the
    // two waiting callers is told once, and the same answer again finds nobody.
    EXPECT_EQ(Answer(read, {.type = 120, .flag = UserSettingArgs::Kept}), "120=1|2 120=1|2 ");
    EXPECT_EQ(Answer(read, {.type = 120, .flag = UserSettingArgs::Kept}), "");
    Read(120);
    EXPECT_EQ(Taken(), "120=1|2 ");
    // A newer version replaces both the data and the version on the device, even though no caller
    // is waiting for it.
    Answer(read, {.type = 120, .version = 4, .data = "1|2|3"});
    EXPECT_EQ(PrefsDataManager::ReadString("7_120_data"), "1|2|3");
    EXPECT_EQ(PrefsDataManager::ReadInt("7_120_version", 0), 4);
}

TEST_F(SavesTest, KeepOnlyWhatTheLobbyAccepted) {
    // The second write is made before the first is answered. One answer settles both, with a
    // single report, and the later value "b" is kept, as the read below shows.
    Write(121, "a");
    Write(121, "b");
    EXPECT_EQ(Answer(written, {.type = 121, .flag = UserSettingArgs::Saved}), "121+ ");
    EXPECT_EQ(Answer(written, {.type = 121, .flag = UserSettingArgs::Saved}), "");
    Write(121, "c");
    EXPECT_EQ(Answer(written, {.type = 121, .flag = UserSettingArgs::NotSaved}), "121- ");
    // The refused "c" is forgotten and the last accepted value is served from the cache.
    Read(121);
    EXPECT_EQ(Taken(), "121=b ");

    Write(122, "c");   // the lobby's copy isn't known
    Answer(written, {.type = 122, .flag = UserSettingArgs::NotSaved});
    // With neither an accepted value nor the lobby's copy there is nothing to fall back on, so
    // this read waits for the lobby.
    Read(122);
    EXPECT_EQ(Taken(), "");
    EXPECT_EQ(Answer(read, {.type = 122, .version = 1, .data = "d"}), "122=d ");
    saves.Clear();   // another account
    // Type 121 was cached as "b" until Clear; now the read has to wait again instead of giving one
    // account the data of another.
    Read(121);
    EXPECT_EQ(Taken(), "");
}

TEST_F(ProfileTest, StatisticsAreKeptByKindAndSeason) {
    BattleStatisticsManager& statistics = BattleStatisticsManager::Instance();
    const auto data = make<BattleStatisticsData>();
    // For 1001 the pair {3, 1} leads to a rate of 34 below: one in three is 33.3 percent, rounded
    // up.
    data->firstThreeInfo = {{{3, 1}, 1001}, {{3, 2}, 1002}};
    using enum MapType;
    EXPECT_TRUE(statistics.AddBattleStatisticsData(Valley, data, -1));
    EXPECT_TRUE(statistics.AddBattleStatisticsData(Valley, data, 12));
    EXPECT_TRUE(statistics.AddBattleStatisticsData(Honor, data, 12));
    // Empty statistics are refused, so season 13 gets no entry.
    EXPECT_FALSE(statistics.AddBattleStatisticsData(Honor, make<BattleStatisticsData>(), 13));
    // Season 14 was never added, and the manager answers with the data stored for season 12
    // instead of null.
    EXPECT_EQ(statistics.GetBattleStatisticsData(Honor, 14), data);
    EXPECT_EQ(statistics.GetWinRate(Valley, 1001), 34);
    // An id that isn't among the data has a rate of 0.
    EXPECT_EQ(statistics.GetWinRate(Valley, 1003), 0);
}

TEST_F(ProfileTest, PagesOfBattleRecordsAreMerged) {
    ObserveUserInfoMgr& players = ObserveUserInfoMgr::Instance();
    BattleRecordBook page;
    // Refused, as there is no viewed player yet to whom the page could belong.
    EXPECT_FALSE(players.AddBattleRecordSetdata(page));
    players.curData = make<UserSundryData>();
    players.curData->baseData = make<UserBaseInfoData>();
    players.curData->baseData->uid = "me";

    page.pageId = 1;
    page.recordsNum = 12;
    // The viewed player "me" is in camp 2 in the first battle and absent from the second, which
    // covers both ways of ordering the players.
    page.recordsList = {Battle(10, {{"a", 1}, {"b", 2}, {"c", 1}, {"me", 2}}),
                        Battle(20, {{"a", 1}, {"b", 2}})};
    EXPECT_TRUE(players.AddBattleRecordSetdata(page));
    page.pageId = 2;
    // The battle starting at 10 comes a second time, now without players. It must be neither
    // doubled nor emptied.
    page.recordsList = {Battle(10, {}), Battle(15, {})};
    EXPECT_FALSE(players.AddBattleRecordSetdata(page));
    const BattleRecordBook& book = *players.curData->battleRecordBook;
    std::string all;
    for (const auto& battle : book.recordsList) {
        all += std::to_string(battle->startTime);
        for (const auto& player : battle->records) all += player.uid;
        all += ' ';
    }
    // Latest battle first. In battle 10 the viewed player's camp leads, so a, b, c, me becomes b,
    // me, a, c, with the order inside a camp kept. Battle 20 doesn't include "me" and stays as it
    // was.
    EXPECT_EQ(all, "20ab 15 10bmeac ");
    EXPECT_EQ(book.lastPage(), 2);
    page.pageId = 1;
    // The first page starts the book afresh, so two battles remain instead of the three merged
    // before. The result is true for a first page and false for a later one.
    EXPECT_TRUE(players.AddBattleRecordSetdata(page));
    EXPECT_EQ(players.curData->battleRecordBook->recordsList.size(), 2u);
}

struct RecordPagesThreads : Net {};

TEST_F(RecordPagesThreads, AreFetchedAtTheEndOfTheList) {
    ASSERT_TRUE(ConnectLobby());
    struct Universe : BaseUniverse {
        Universe() { Initialize(); }
    };
    const auto universe = make<Universe>();
    universe->BusinessSet().AddBusiness<ObserveUserInfoBusiness>();
    universe->Start();
    const auto bob = make<UserBaseInfoData>();
    bob->uid = "bob";
    const auto page = make<BattleRecordBook>();
    // With 25 records page 3 is the last, which ends the requests below.
    page->recordsNum = 25;
    const auto atTheEnd = [] { Raise(LobbyEvent::LOBBY_ObserveUser_EndDragRefresh); };
    // Sends the same object each time with another number, so the business must not count on a
    // page staying unchanged.
    const auto receivePage = [&](int number) {
        page->pageId = number;
        Raise(LobbyEvent::LOBBY_ObserveBattleRecordBookResponse, page);
    };
    // No player is being viewed yet, so reaching the end must request nothing.
    atTheEnd();
    Raise(LobbyEvent::LOBBY_ObserveShowUserInfoPanel, bob);
    EXPECT_EQ(ObserveUserInfoMgr::Instance().UID(), "bob");
    atTheEnd();   // the first page arrives by itself
    receivePage(1);
    atTheEnd();   // requests a page
    // Ignored, as the request for page 2 is still unanswered.
    atTheEnd();
    // Lets the wait for the response run out, after which page 2 may be requested again.
    for (int i = 0; i < 2; ++i) TimerManagerBase::StaticUpdate(10);
    atTheEnd();   // again, as there was no response
    receivePage(2);
    atTheEnd();
    receivePage(3);
    atTheEnd();   // that was the last one
    std::string pages;
    // Waits for the three expected requests; the comparison then covers whatever has arrived, so a
    // surplus request among them would show.
    Until([&] { return peer.Requests().size() >= 3; });
    // Ten characters hold the name, the quote, the colon, one digit and the comma. This works for
    // page numbers below 10 that are followed by another field.
    for (const std::string& request : peer.Requests()) pages += request.substr(request.find("pageId"), 10);
    EXPECT_EQ(pages, "pageId\":2,pageId\":2,pageId\":3,");
    universe->Dispose();
}

TEST_F(ProfileTest, LevelTablesAreLoaded) {
    assets.Write("configs/Item/LevelExp/LevelExp.json",
                 R"({"lsPlayerExpData": [{"level": 5, "exp": 1}, {"level": 5, "exp": 2}]})");
    assets.Write("configs/Item/SummonUpgrade/item_3.json", R"({"staticData": {"id": 3, "runeSlotId": 4}})");
    assets.Open();
    PlayerExpMgr::Instance().Load();
    // Level 5 is listed twice and the later row wins, as lastRowWins asks.
    EXPECT_EQ(PlayerExpMgr::Instance().Get(5)->exp, 2);
    // No Load is needed here: each row has its own file, found by its id. An id without a file
    // gives null.
    EXPECT_EQ(SummonUpgradeDataMgr::Instance().Get(3)->runeSlotId, 4);
    EXPECT_EQ(SummonUpgradeDataMgr::Instance().Get(4), nullptr);
}

struct SocietyTest : ProfileTest {
    SocietyTest() {
        SocietyMgr::Instance().PlayerId = SummonerMgr::Instance().PlayerUid = "7";
        SummonerCreator::CreateSummoner("7")->SummonerInfo->Level = 12;
    }

    // Initialised before the constructor's body runs, so the profile is created before PlayerId is
    // set. Level() and Name() must therefore find the player's own data when they are called, not
    // when the profile is made.
    SocietyInfo& own = *SocietyHelp::CreateSociety("7");
};

TEST_F(SocietyTest, ThePlayersOwnProfileIsStoredOnce) {
    EXPECT_EQ(own.Level(), 12);
    // Writes through to the summoner's data, so the player's own name has one home. Other players'
    // profiles keep their names themselves.
    own.Name() = "Ann";
    EXPECT_EQ(SummonerMgr::Instance().Player()->SummonerInfo->Name, "Ann");
    const Ref<SocietyInfo> other = SocietyHelp::CreateSociety("8");
    other->Name() = "Bob";
    EXPECT_EQ(SocietyHelp::CreateSociety("8")->Name(), "Bob");
    EXPECT_EQ(own.Name(), "Ann");

    SocietyMgr& all = SocietyMgr::Instance();
    // An empty uid still gives the caller a usable profile, but the manager doesn't keep it.
    EXPECT_TRUE(SocietyHelp::CreateSociety(""));
    EXPECT_FALSE(all.GetSociety(""));
    EXPECT_FALSE(all.IsFocus("8"));
    // The player's own profile is marked as well, to show that it is left out of the list and of
    // IsFocus.
    own.VoiceActor.Focus = other->VoiceActor.Focus = true;
    EXPECT_EQ(all.FocusList(), std::vector{other});
    EXPECT_TRUE(all.IsFocus("8"));
    EXPECT_FALSE(all.IsFocus("7"));

    own.VoiceActor.Photos = {"a", "b", "a"};
    // Removes just the first match: a, b, a becomes b, a. Deleting the unknown "c" changes
    // nothing.
    own.VoiceActor.DeletePhoto("a");
    own.VoiceActor.DeletePhoto("c");
    EXPECT_EQ(own.VoiceActor.Photos, (std::vector<std::string>{"b", "a"}));
}

TEST_F(SocietyTest, ScoreRewardsWaitToBeClaimed) {
    // Writes one row to its file. For NpScoreReward, 1 and a score of 300, item_1.json holds
    // {"m_NpScoreRewardData": {"id": 1, "score": 300}}; doubled braces in the format give single
    // ones.
    const auto row = [&](const char* table, int id, const char* fields) {
        assets.Write(Format("configs/Item/{0}/item_{1}.json", table, id),
                     Format(R"({{"m_{0}Data": {{"id": {1}, {2}}}}})", table, id, fields));
    };
    row("NpScoreReward", 1, R"("score": 300)");
    row("NpScoreReward", 2, R"("score": 100)");
    row("NpScoreReward", 3, R"("score": 1500)");
    assets.Write("configs/Item/NpScoreReward/NpScoreRewardIDData.json",
                 R"({"m_NpScoreRewardIDData": {"ids": [1, 2, 3]}})");
    row("NpScoreIcon", 0, R"("score": 0, "iconPath": "a", "overTake": 100)");
    row("NpScoreIcon", 1, R"("score": 100, "iconPath": "b", "overTake": 0)");
    assets.Write("configs/Item/NpScoreIcon/NpScoreIconIDData.json",
                 R"({"m_NpScoreIconIDData": {"ids": [0, 1]}})");
    assets.Open();

    using Rewards = NpScoreRewardDataMgr;
    // At 500 points the reward for 1500 is left out of the list; one point more brings it in.
    EXPECT_EQ(Rewards::Instance().GetListForNowScore(500).size(), 2u);
    EXPECT_EQ(Rewards::Instance().GetListForNowScore(501).size(), 3u);
    EXPECT_FALSE(SocietyHelp::HasScoreRewardNewRed());
    own.Nameplate.Score.SetValue(300);
    EXPECT_FALSE(SocietyHelp::HasScoreRewardNewRed());   // the lobby hasn't sent what was claimed
    // The character at id - 1 belongs to a reward: here reward 1 has '0' and gets state 1, while 2
    // and 3 have '1' and get state 2. The fourth character has no reward. The list is ordered by
    // score, 100, 300, 1500, hence the ids 2, 1, 3.
    own.Nameplate.Reward = SocietyHelp::GetRewardStateInNet("0111");
    std::string states;
    for (const NpRewardData& reward : *own.Nameplate.Reward)
        states += Format("{0}:{1} ", reward.Id, int(reward.State));
    EXPECT_EQ(states, "2:2 1:1 3:2 ");
    EXPECT_TRUE(SocietyHelp::HasScoreRewardNewRed());
    // Rewards 1 and 2 are now claimed. Reward 3 has no character, but it needs 1500 points and she
    // has 300, so there is nothing to announce.
    own.Nameplate.Reward = SocietyHelp::GetRewardStateInNet("11");
    EXPECT_FALSE(SocietyHelp::HasScoreRewardNewRed());

    NpScoreIconDataMgr& tiers = NpScoreIconDataMgr::Instance();
    // A tier begins exactly at its score: 99 is still tier 0 and 100 is tier 1. The last tier has
    // no upper end, and a score below the first gives -1.
    const std::pair<int, int> tierOf[] = {{-1, -1}, {0, 0}, {99, 0}, {100, 1}, {5000, 1}};
    for (const auto& [score, tier] : tierOf) EXPECT_EQ(tiers.GetIdByScore(score), tier) << score;
    EXPECT_EQ(tiers.GetIconPathByScore(120), "b");
    // Bounds are checked instead of exact values. With false, the table's 100 may give at most
    // 99.99 and its 0 at least 0.01.
    EXPECT_GE(tiers.GetOverTakeByScore(0, true), 95);
    EXPECT_LE(tiers.GetOverTakeByScore(0, false), 99.99f);
    EXPECT_GE(tiers.GetOverTakeByScore(100, false), 0.01f);
}

TEST_F(ProfileTest, TitlesForPraises) {
    ClickGoodLevelDataMgr& levels = ClickGoodLevelDataMgr::Instance();
    // Asked before the table is loaded: the answer is "not reached", without a failure.
    EXPECT_FALSE(levels.GetClickGoodLevelDataByNum(3).reached);
    assets.Write(
        "configs/Item/ClickGoodLevel/items.json",
        R"({"m_ClickGoodLevelDataInfo": [{"id": 1, "clickGoodTime": 5}, {"id": 2, "clickGoodTime": 50},
                                                  {"id": 3, "clickGoodTime": 10}]})");
    assets.Open();
    levels.Load();
    // Below the first threshold the first row is returned as not reached. At 50 praises rows 2 and
    // 3 are both reached, and the later row 3 wins although its threshold is lower.
    const std::tuple<int, int, bool> cases[] = {{4, 1, false}, {5, 1, true}, {10, 3, true}, {50, 3, true}};
    for (const auto& [praises, id, reached] : cases) {
        const auto level = levels.GetClickGoodLevelDataByNum(praises);
        EXPECT_EQ(level.data.id, id) << praises;
        EXPECT_EQ(level.reached, reached) << praises;
    }
}

TEST_F(ProfileTest, RanksOfInactivePlayersAreHidden) {
    assets.Write("configs/Item/RankNameIcon/RankNameIcon_5.json",
                 R"({"staticData": {"id": 5, "iconPath": "five", "rankName": "Five"}})");
    assets.Write("configs/Item/RankData/RankConfig.json",
                 R"({"rankConfig": {"lstParams": ["abc", " 15 ", "2.5", ""]}})");
    assets.Open();
    UserRankNameIconDataMgr& ranks = UserRankNameIconDataMgr::Instance();
    // The second argument decides whether the rank is shown: 1 and 3 show it, 2 hides both name
    // and icon. The icon for descriptions doesn't take that argument and is always the rank's own.
    EXPECT_EQ(ranks.GetRankName(5, 1), "Five");
    EXPECT_EQ(ranks.GetRankIconPath(5, 3), "five");
    EXPECT_NE(ranks.GetRankName(5, 2), "Five");
    EXPECT_EQ(ranks.GetRankIconPath(5, 2), "Assets/EditorResources/StaticImage/UI/weijihuo.png");
    EXPECT_EQ(ranks.GetRankIconPathForDesc(5), "five");
    // A rank without a file gives an empty path.
    EXPECT_EQ(ranks.GetRankIconPath(6, 0), "");

    const RankConfig& rules = *ranks.GetRankConfig();
    // Spaces around "15" are ignored. "2.5" is no whole number and gives 0 as an int instead of 2.
    // Text, an empty entry and a position outside the list, such as -1 or 13, give 0 both ways.
    const std::tuple<int, int, float> cases[] = {{-1, 0, 0},  {0, 0, 0}, {1, 15, 15},
                                                 {2, 0, 2.5}, {3, 0, 0}, {13, 0, 0}};
    for (const auto& [type, whole, real] : cases) {
        EXPECT_EQ(rules.GetIntParam(ERankConfigType(type)), whole) << type;
        EXPECT_EQ(rules.GetFloatParam(ERankConfigType(type)), real) << type;
    }
}
}   // namespace
