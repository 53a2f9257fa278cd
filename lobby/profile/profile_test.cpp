#include "core/app/app_fixture.h"
#include "core/app/ui_event_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/lobby.h"
#include "lobby/login/settings.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/observe_user_info.h"
#include "lobby/profile/user_save_mgr.h"

namespace {
class ProfileTest : public App {
protected:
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
    struct Caller : Object {
        void Read(int type, const std::string& data) { Say(Format("{0}={1}", type, data)); }
        void Written(int type, bool success) { Say(Format("{0}{1}", type, success ? "+" : "-")); }
    };
    SavesTest() {
        SummonerMgr::Instance().PlayerUid = "7";
        SummonerCreator::CreateSummoner("7");
        saves.Load();
    }
    void Read(int type) { saves.GetDataAsync(type, bind<&Caller::Read>(caller.get())); }
    void Write(int type, const char* data) {
        saves.SetDataAsync(type, data, bind<&Caller::Written>(caller.get()));
    }
    std::string Answer(int event, UserSettingArgs answer) {
        UIEventManager::Instance().RaiseUIEvent(event, EventArg::Record(answer));
        return Taken();
    }
    static constexpr int read = LobbyEvent::Lobby_UserSetting_Res,
                         written = LobbyEvent::Lobby_UserSetting_Req;
    UserSaveMgr& saves = UserSaveMgr::Instance();
    Ref<Caller> caller = make<Caller>();
};

TEST_F(SavesTest, AreReadOnceAndThenKnown) {
    PrefsDataManager::WriteData("7_120_data", "1|2");
    PrefsDataManager::WriteData("7_120_version", 3);
    Read(120);
    Read(120);
    EXPECT_EQ(Taken(), "");
    EXPECT_EQ(Answer(read, {.type = 120, .flag = UserSettingArgs::Kept}), "120=1|2 120=1|2 ");
    EXPECT_EQ(Answer(read, {.type = 120, .flag = UserSettingArgs::Kept}), "");
    Read(120);
    EXPECT_EQ(Taken(), "120=1|2 ");
    Answer(read, {.type = 120, .version = 4, .data = "1|2|3"});
    EXPECT_EQ(PrefsDataManager::ReadString("7_120_data"), "1|2|3");
    EXPECT_EQ(PrefsDataManager::ReadInt("7_120_version", 0), 4);
}

TEST_F(SavesTest, AreWhatTheLobbyHasTaken) {
    Write(121, "a");
    Write(121, "b");
    EXPECT_EQ(Answer(written, {.type = 121, .flag = UserSettingArgs::Saved}), "121+ ");
    EXPECT_EQ(Answer(written, {.type = 121, .flag = UserSettingArgs::Saved}), "");
    Write(121, "c");
    EXPECT_EQ(Answer(written, {.type = 121, .flag = UserSettingArgs::NotSaved}), "121- ");
    Read(121);
    EXPECT_EQ(Taken(), "121=b ");

    Write(122, "c");   // of which the lobby's own text isn't known
    Answer(written, {.type = 122, .flag = UserSettingArgs::NotSaved});
    Read(122);
    EXPECT_EQ(Taken(), "");
    EXPECT_EQ(Answer(read, {.type = 122, .version = 1, .data = "d"}), "122=d ");
    saves.Clear();   // another account
    Read(121);
    EXPECT_EQ(Taken(), "");
}

TEST_F(ProfileTest, StatisticsAreKeptByKindAndSeason) {
    BattleStatisticsManager& statistics = BattleStatisticsManager::Instance();
    const auto data = make<BattleStatisticsData>();
    data->firstThreeInfo = {{{3, 1}, 1001}, {{3, 2}, 1002}};
    enum { Valley = 2, Honor = 4 };
    EXPECT_TRUE(statistics.AddBattleStatisticsData(Valley, data, -1));
    EXPECT_TRUE(statistics.AddBattleStatisticsData(Valley, data, 12));
    EXPECT_TRUE(statistics.AddBattleStatisticsData(Honor, data, 12));
    EXPECT_FALSE(statistics.AddBattleStatisticsData(Honor, make<BattleStatisticsData>(), 13));
    EXPECT_EQ(statistics.GetBattleStatisticsData(Honor, 14), data);
    EXPECT_EQ(statistics.GetWinRate(Valley, 1001), 34);
    EXPECT_EQ(statistics.GetWinRate(Valley, 1003), 0);
}

TEST_F(ProfileTest, PagesOfBattlesBecomeOneBook) {
    ObserveUserInfoMgr& players = ObserveUserInfoMgr::Instance();
    BattleRecordBook page;
    EXPECT_FALSE(players.AddBattleRecordSetdata(page));
    players.curData = make<UserSundryData>();
    players.curData->baseData = make<UserBaseInfoData>();
    players.curData->baseData->uid = "me";

    page.pageId = 1;
    page.recordsNum = 12;
    page.recordsList = {Battle(10, {{"a", 1}, {"b", 2}, {"c", 1}, {"me", 2}}),
                        Battle(20, {{"a", 1}, {"b", 2}})};
    EXPECT_TRUE(players.AddBattleRecordSetdata(page));
    page.pageId = 2;
    page.recordsList = {Battle(10, {}), Battle(15, {})};
    EXPECT_FALSE(players.AddBattleRecordSetdata(page));
    const BattleRecordBook& book = *players.curData->battleRecordBook;
    std::string all;
    for (const auto& battle : book.recordsList) {
        all += std::to_string(battle->startTime);
        for (const auto& player : battle->records) all += player.uid;
        all += ' ';
    }
    EXPECT_EQ(all, "20ab 15 10bmeac ");
    EXPECT_EQ(book.lastPage(), 2);
    page.pageId = 1;
    EXPECT_TRUE(players.AddBattleRecordSetdata(page));
    EXPECT_EQ(players.curData->battleRecordBook->recordsList.size(), 2u);
}

TEST_F(ProfileTest, TablesOfLevelsAndPunishments) {
    assets.Write("configs/Item/LevelExp/LevelExp.json",
                 R"({"lsPlayerExpData": [{"level": 5, "exp": 1}, {"level": 5, "exp": 2}]})");
    assets.Write("configs/Item/SummonUpgrade/item_3.json", R"({"staticData": {"id": 3, "runeSlotId": 4}})");
    assets.Open();
    PlayerExpMgr::Instance().Load();
    EXPECT_EQ(PlayerExpMgr::Instance().Get(5)->exp, 2);
    EXPECT_EQ(SummonUpgradeDataMgr::Instance().Get(3)->runeSlotId, 4);
    EXPECT_EQ(SummonUpgradeDataMgr::Instance().Get(4), nullptr);
}
}   // namespace
