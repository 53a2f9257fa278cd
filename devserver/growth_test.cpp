/*
 * Plays through a beginner's evenings on a fake clock to check that prices and rewards stay in
 * balance, and that records, pushes and medals tell what was earned. The fixture sends JSON
 * requests through one lobby connection and hands made-up results straight to Settle, so no battle
 * is run. Play combines these helpers day by day and keeps a diary, which failing expectations
 * print; other tests call Fight by itself or look through the pushes. Victory depends on how many
 * battles came before, so adding or removing a Fight changes the numbers expected after it.
 */
#include "base/format.h"
#include "base/system_time.h"
#include "devserver/heroes.h"
#include "devserver/ladder.h"
#include "devserver/mail.h"
#include "devserver/records.h"
#include "devserver/teams.h"
#include "devserver/test_lobby.h"
#include "protocol/json.h"
#include "protocol/messages/activity_rewards.h"
#include "protocol/messages/battle_records.h"
#include "protocol/messages/battle_results.h"
#include "protocol/messages/battle_teams.h"
#include "protocol/messages/dice_board.h"
#include "protocol/messages/events.h"
#include "protocol/messages/item_use.h"
#include "protocol/messages/mail.h"
#include "protocol/messages/nameplates.h"
#include "protocol/messages/store.h"
#include "protocol/messages/tasks.h"
#include "protocol/messages/tournaments.h"

// A beginner who plays three matches each evening, wins every other one, and claims everything offered.
namespace {
using namespace DevServer;
using namespace AnswerCode;
namespace Id = GameMsg::ELobbyMsgProto;

struct GrowthTest : testing::Test {
    // Members are initialised in this order, and it matters: the connection needs the world, the
    // role is created in that world, and Heroes() counts with both world and role. The clock comes
    // before all of them.
    FakeTime time{1'790'000'000'000};
    World world{{.heartbeat = 0, .startAsBeginners = true}};
    Connection ann{world, Connection::Port::Lobby};
    // This also sets the connection's role, so that requests sent through ann act for the same
    // player that Has and Number ask about.
    const Role role = *(ann.role = LobbyServicesTest::Create(world, "Ann"));
    const int firstHeroes = Heroes();
    int battles = 0;
    std::string diary;   // the state after each evening, as a help for whoever changes prices or rewards

    int Ask(int id, const std::string& request) {
        return GameMsg::JsonBody(ann.Answer(id, request))["code"].GetInt();
    }

    int Has(GoodsKind kind, int id = 0) { return Owned(world, role, {kind, id}); }

    // The query must have a single parameter, which gets the role. The qualified name is needed
    // because this member hides the function that reads the number.
    int Number(const char* query) { return DevServer::Number(world.database.Query(query, role)); }

    void Fight(int mode = 200, unsigned seconds = 900, bool hasNoOpponent = false) {
        // The room isn't opened in world.rooms; it just carries the mode and Ann's seat to Settle.
        Room room;
        room.type = RoomType(mode);
        room.seats[0].player = role;
        GameMsg::MsgPvpBattleResult result;
        result.BattleTime = seconds;
        // Ann is in camp 1, so battles 0, 2 and 4 are victories and 1, 3 and 5 defeats. The
        // counter rises here, and the lines below see the new value.
        result.WinCamp = battles++ % 2 ? 2 : 1;
        auto& fighter = result.UserData.emplace_back();
        fighter.Psid = std::to_string(role);
        fighter.UserName = "Ann";
        // As battles has already risen, the heroes go 1002, 1003, 1004, 1001 and round again.
        fighter.HeroId = std::uint32_t(1001 + battles % 4);
        fighter.Camp = 1;
        fighter.BattleScore = result.WinCamp == 1 ? 90 : 60;
        fighter.KillNum = 4;
        fighter.DieNum = 4;
        fighter.AssistNum = 6;
        auto& other = result.UserData.emplace_back();
        other.Psid = other.UserName = "computer1";
        // Without an opponent, the computer player joins Ann's camp and the other camp stays
        // empty.
        other.Camp = hasNoOpponent ? 1 : 2;
        Settle(world, room, result);
    }

    void TakeEvents() {
        Ask(Id::PerWeekSignIn, "{}");
        // Tries each day or id up to 31 instead of asking which are open, and ignores refusals.
        // RewardLimitedCombat counts from 0, so it gets 0 to 30.
        for (int i = 1; i <= 31; ++i) {
            Ask(Id::RewardLimitedLogin, Format(R"({{"day":{0}}})", i));
            Ask(Id::RewardNewBirdSignIn, Format(R"({{"day":{0}}})", i));
            Ask(Id::RewardMonthLogin, Format(R"({{"day":{0}}})", i));
            Ask(Id::RewardLastLogin, Format(R"({{"loginDay":{0}}})", i));
            Ask(Id::RewardLoopActivity, Format(R"({{"actId":{0}}})", i));
            Ask(Id::GetCompensationReward, Format(R"({{"actId":{0}}})", i));
            Ask(Id::RewardLimitedDateLogin, Format(R"({{"type":{0}}})", i));
            Ask(Id::RewardLimitedCombat, Format(R"({{"inx":{0}}})", i - 1));
            Ask(Id::RewardEasterEggTask, Format(R"({{"eggId":{0}}})", i));
        }
    }

    // Rewards from games, the training camp, letters and the key market.
    void TakeGames() {
        for (int i = 1; i <= 5; ++i) {
            Ask(Id::QueryRewardRichManTask, Format(R"({{"taskId":{0}}})", i));
            // A training that isn't won yet, or whose reward was claimed before, is answered with
            // NothingToDo, so it does no harm to ask every evening.
            Ask(Id::RewardTraining, Format(R"({{"trainingId":{0}}})", i));
            Ask(Id::QueryStartTurnNewBirdLuckyWheel, "{}");
        }
        // This loop and the next one end at the first answer other than Done, so they rely on the
        // server refusing once nothing is left to spend.
        while (Ask(Id::QueryRollRichMan, "{}") == Done) {
        }
        while (Ask(Id::LanternExchangeItem, R"({"actId":27,"exchangeId":3})") == Done) {
        }
        Ask(Id::LanternShare, "{}");
        Ask(Id::GetLanternShareReward, "{}");
        // Goes down from the highest id to 1 and ignores the answers, so it doesn't matter which
        // letters still hold something.
        for (int id = Number("SELECT max(id) FROM mails WHERE role = ?"); id > 0; --id)
            Ask(Id::EmailFetchAttachments, Format(R"({{"emailId":"{0}"}})", id));
        // Requests name a stack by the id of its row, not by its kind of item, so that is looked
        // up first. Then 1500 are asked for at a time until the server refuses.
        const int chest = Number("SELECT id FROM items WHERE role = ? AND item = 2");
        while (Ask(Id::ItemUse, Format(R"({{"itemId":{0},"param":"2","num":1500}})", chest)) == Done) {
        }
    }

    void TakeTasks() {
        for (int id = 31001; id <= 31008; ++id)
            Ask(Id::TaskRewardDailyTasks, Format(R"({{"taskId":{0}}})", id));
        for (int box = 1; box <= 5; ++box)
            Ask(Id::TaskRewardDailyActivity, Format(R"({{"level":{0}}})", box));
        // Main tasks lie in two ranges, 11001 to 11030 and 11101 to 11130.
        for (int i = 1; i <= 30; ++i) {
            for (const int first : {11000, 11100})
                Ask(Id::TaskRewardMainTasks, Format(R"({{"taskId":{0}}})", first + i));
            Ask(Id::TaskRewardNewBirdTasks, Format(R"({{"taskId":{0}}})", i));
        }
        // The ids go up in tens, which makes 401 of them with three steps each, claimed in rising
        // order.
        for (int id = 21000; id <= 25000; id += 10)
            for (int step = 1; step <= 3; ++step)
                Ask(Id::TaskRewardAchievement, Format(R"({{"achiId":{0},"level":{1}}})", id, step));
    }

    void OpenBags() {
        for (const int item : {int(BagOfGold), int(GiftBox), int(GoldCard), int(ExpCard)}) {
            // A stack is used up whole by one request, so its count is passed as num. Rows with a
            // count of 0 are skipped.
            Rows stack =
                world.database.Query("SELECT id, count FROM items WHERE role = ? AND item = ?", role, item);
            if (stack.Next() && stack.Number(1))
                Ask(Id::ItemUse,
                    Format(R"({{"itemId":{0},"param":"","num":{1}}})", stack.Number(0), stack.Number(1)));
        }
    }

    void BuyHeroes() {
        constexpr int gold = 1;
        // The order decides which heroes get the gold first. A refusal doesn't end the loop, so a
        // cheaper hero further on can still be bought the same evening.
        for (const int hero : {1005, 1010, 1015, 1006, 1011, 1007, 1012, 1008, 1013, 1009, 1014})
            Ask(Id::StoreBuyHeroStoreHero, Format(R"({{"heroId":{0},"buyType":{1}}})", hero, gold));
    }

    int Heroes() { return Teams::HeroCountOf(world, role); }

    void Play(int evenings, bool takesEvents) {
        while (evenings-- > 0) {
            world.Update();
            if (takesEvents) TakeEvents();
            // Comes before the battles and tasks, so bags gained from those wait until the next
            // evening.
            OpenBags();
            for (int i = 0; i < 3; ++i) Fight();
            TakeTasks();
            if (takesEvents) TakeGames();
            // With three battles an evening, battles / 3 is the number of the day: 1 after the
            // first evening. This needs Play to be the one caller of Fight in a test that reads
            // the diary.
            diary += Format("\nday {0}: level {1}, gold {2}, diamonds {3}, pebbles {4}", battles / 3,
                            Number("SELECT level FROM roles WHERE id = ?"), Has(GoodsKind::Gold),
                            Has(GoodsKind::Diamonds), Has(GoodsKind::Pebbles));
            // The amounts above are noted before this spends gold, while the heroes are counted
            // after it.
            BuyHeroes();
            // Asked every evening; the diary mentions the team on the evening that the request
            // succeeds.
            if (Ask(Id::CreateBattleTeam, R"({"name":"Night Owls","nameAbbr":"OWL","medal":3})") == Done)
                diary += ", a team";
            diary += Format(", heroes {0}", Heroes());
            time.Pass(24 * 60 * 60 * 1000);
        }
    }
};

TEST_F(GrowthTest, AWeekEarnsAHeroAndTwoAPlaceInTheCup) {
    Play(7, false);
    EXPECT_GT(Heroes(), firstHeroes) << diary;
    Play(7, false);
    // Team 1 is the first one formed in this world, so signing up works only if Play managed to
    // create it on one of the 14 evenings.
    EXPECT_EQ(Ask(Id::SignCompetition, R"({"battleTeamId":"1","cpId":1,"flag":1})"), Done) << diary;
}

TEST_F(GrowthTest, EagerPlayersStillHaveGoalsAfterTwoWeeks) {
    Play(1, true);
    // No battle here wins a training, so they are set as won. TakeGames can then claim all five
    // rewards from the second evening on, while the first evening is judged without them.
    world.database.Do("UPDATE roles SET training = 5");
    EXPECT_LE(Heroes(), firstHeroes + 2) << diary;
    Play(13, true);
    constexpr int heroCount = 16;
    EXPECT_LT(Heroes(), heroCount) << diary;
}

TEST_F(GrowthTest, GivingUpPaysNoBetterThanPlaying) {
    Fight();   // so that the day's first victory, which earns more, doesn't count
    const auto earned = [&](unsigned seconds, bool hasNoOpponent = false) {
        const int before = Has(GoodsKind::Gold);
        Fight(200, seconds, hasNoOpponent);
        return Has(GoodsKind::Gold) - before;
    };
    // The battle before this was won, so these start with a defeat and alternate. 900 seconds pay
    // 132 for a defeat and 264 for a victory; 300 seconds pay half of each. A victory after 300
    // seconds thus earns no more than a defeat after 900.
    for (const auto& [seconds, gold] : {std::pair(900u, 132), {900u, 264}, {300u, 66}, {300u, 132}})
        EXPECT_EQ(earned(seconds), gold) << seconds;
    EXPECT_EQ(earned(900, true), 0);
    // Six battles have been settled by now; the one without an opponent isn't recorded.
    EXPECT_EQ(Number("SELECT count(*) FROM fought WHERE role = ?"), 5);
    const auto mastered = [&](unsigned seconds) {
        const char* const all = "SELECT sum(points) FROM mastery WHERE role = ?";
        const int before = Number(all);
        Fight(200, seconds);
        return Number(all) - before;
    };
    // The seventh battle is a victory, yet 30 seconds bring just 9 points. The eighth is a defeat
    // and gets its full 60 after 300 seconds.
    EXPECT_EQ(mastered(30), 9);
    EXPECT_EQ(mastered(300), 60) << "all that a defeat brings";
}

// Entries of ranked battles say how many points they brought, also in modes with bans.
TEST_F(GrowthTest, RankedBattleRecordsIncludeTheirPoints) {
    // These are won, lost and won. Asking for type 900 leaves out mode 200 but includes 1000,
    // newest first: 30 for the victory in mode 1000, then -15 for the defeat in mode 900.
    for (const int mode : {200, 900, 1000}) Fight(mode);
    GameMsg::UserQueryBattleRecordBookRequest request;
    request.PageId = 1;
    request.PageNum = 10;
    request.GameType = 900;
    const auto answer = LobbyServicesTest::Ask(ann, request);
    ASSERT_EQ(answer.BattleRecords.size(), 2u);
    EXPECT_EQ(answer.BattleRecords[0].Records[0].TotalLadderScore, 30);
    EXPECT_EQ(answer.BattleRecords[1].Records[0].TotalLadderScore, -15);
}

TEST_F(GrowthTest, BattleResultsIncludeTheLegionsReward) {
    Fight();
    EXPECT_EQ(LobbyServicesTest::Pushed(ann).find(R"("legion")"), std::string::npos);
    world.database.Do(
        "INSERT INTO legions (name, medal, manifesto, formed, until) VALUES ('Owls', 1, '', 1, 0)");
    world.database.Do(
        "INSERT INTO legionMembers (role, legion, title, joined, weekNumber) VALUES (?, 1, 1, 0, 0)", role);
    // The second battle is a defeat, so this also shows that the legion gets its 30 without a
    // victory.
    Fight();
    EXPECT_NE(LobbyServicesTest::Pushed(ann).find(R"("rewarded":0,"reward":30)"), std::string::npos);
}

// Clients mark medals as new that arrive after they have requested the existing ones.
TEST_F(GrowthTest, AMedalEarnedWhileAwayIsNew) {
    for (int i = 0; i < 100; ++i) Fight();
    world.Update();
    LobbyServicesTest::Pushed(ann);
    const auto medals = [&] {
        return LobbyServicesTest::Ask(ann, GameMsg::QueryNameplateDetailRequest()).Medals;
    };
    // The battles are over, but no medal is there yet. This first request is what lets the next
    // Update hand out medal 1002.
    EXPECT_TRUE(medals().empty());
    world.Update();
    EXPECT_NE(LobbyServicesTest::Pushed(ann).find(R"("id":1002)"), std::string::npos);
    EXPECT_FALSE(medals().empty());
}

// Players who lost their connection for a while request little when they return; players who log in request
// everything.
TEST_F(GrowthTest, ReconnectingPlayersAreSentWhatsNew) {
    // Each call is a new connection that enters with the token, waits for one Update and searches
    // the pushes for the given part.
    const auto hears = [&](const std::string& token, const char* part = R"("dailyTasks")") {
        Connection client(world, Connection::Port::Lobby);
        EXPECT_EQ(LobbyServicesTest::Ask(client, EntryRequest(role, token, true)).Code, Done);
        world.Update();
        const std::string pushes = LobbyServicesTest::Pushed(client);
        world.lastHeardAt[role] = SystemTime::Steady();   // confirms that the player has received it
        return pushes.find(part) != std::string::npos;
    };
    const std::string token = world.accounts.IssueToken(role);
    // The first entry with a token counts as a login, where nothing is pushed as the client will
    // ask; the second with the same token counts as a return. The last check of this test uses a
    // fresh token and is a login again.
    EXPECT_FALSE(hears(token));
    EXPECT_TRUE(hears(token));
    Give(world, role, {GoodsKind::Hero, LadderHero()});
    SendMail(world, role, {.title = "A prize"});
    for (const char* const part : {R"({"id":1016,)", "A prize"}) EXPECT_TRUE(hears(token, part)) << part;
    const char* const limits = R"({"runeMoneyDayNum":0)";
    EXPECT_FALSE(hears(token, limits));   // already known
    time.Pass(24 * 60 * 60 * 1000);
    // The same token has to work a day later, or the entry would be a login instead of a return.
    world.accounts.ExtendToken(role);
    EXPECT_TRUE(hears(token, limits));
    EXPECT_FALSE(hears(token, limits));
    EXPECT_FALSE(hears(world.accounts.IssueToken(role)));
}
}   // namespace
