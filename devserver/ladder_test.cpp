/*
 * Checks the ladder by moving the test's clock across the turn of the year and comparing database,
 * pushes and answers with what the rules yield. The first three tests prepare ladder rows or
 * settled battles in the old season, cross into the next with GoTo, and look at starting scores,
 * mailed rewards, last season's statistics or the pages that show a rank. The last one examines
 * the season table itself. Dates and expected numbers rest on the season, prize and rank tables,
 * so changes there can break these tests.
 */
#include "base/format.h"
#include "devserver/calendar.h"
#include "devserver/goods.h"
#include "devserver/heroes.h"
#include "devserver/ladder.h"
#include "devserver/records.h"
#include "devserver/test_lobby.h"
#include "protocol/messages/battle_results.h"
#include "protocol/messages/battle_teams.h"
#include "protocol/messages/friends.h"
#include "protocol/messages/ladder.h"
#include "protocol/messages/legion_members.h"
#include "protocol/messages/mail.h"
#include "protocol/messages/observe.h"
#include "protocol/messages/rank_lists.h"
#include "protocol/messages/role.h"
#include "protocol/messages/seasons.h"

// The ladder over the year.
namespace {
using namespace DevServer;
using namespace GameMsg;
using namespace AnswerCode;
namespace Id = GameMsg::ELobbyMsgProto;

struct LadderTest : LobbyServicesTest {
    const Role player = *ann.role;
    int Owns(GoodsKind kind, int id) { return Owned(world, player, {kind, id}); }

    // Passes whole days until the calendar reaches the given one, then updates the world once.
    // Days are numbers such as 20261231, which compare in calendar order; a target in the past
    // moves no time but still updates.
    void GoTo(int day) {
        while (Today() < day) time.Pass(24 * 60 * 60 * 1000);
        world.Update();
    }
};

// Players who are online at New Year are told that another season begins, and at which rank they start.
// Rewards they haven't claimed arrive by mail, and those of the next season can be claimed again.
TEST_F(LadderTest, ASeasonEndsAndTheNextBegins) {
    GoTo(20261231);
    const Season endedSeason = Seasons().back();
    EXPECT_EQ(endedSeason.end, 20261231);
    world.database.Do("INSERT INTO ladder (role, season, score, highest) VALUES (?, ?, 2600, 2640)", player,
                      endedSeason.id);
    const auto take = [&](int level) {
        GetLadderRewardRequest request;
        request.LadderLev = level;
        return Ask(ann, request).Code;
    };
    // One reward is claimed before the season ends, so it must be missing from the letters.
    EXPECT_EQ(take(2), Done);
    // With the skins gone, the check further down can't succeed through one that Ann owned before
    // the letters came.
    world.database.Do("DELETE FROM owned WHERE kind = ?", int(GoodsKind::Skin));
    // Takes what was pushed so far, so that the search below sees the news of the new season.
    Pushed(ann);

    GoTo(20270101);
    const Season newSeason = Seasons().back();
    EXPECT_EQ(newSeason.begin, 20270101);
    // 2600 lies 1600 above the first score, and half of that is kept: 1000 + 800.
    EXPECT_EQ(LadderOf(world.database, player).score, 1800);
    const std::string pushes = Pushed(ann);
    for (const char* const part : {R"("ladderScore":1800)", R"("beginTime":20270101)", "Told.Mail.Season"})
        EXPECT_NE(pushes.find(part), pushes.npos) << part << '\n' << pushes;

    Rows letter = world.database.Query("SELECT id, (SELECT count(*) FROM mailGoods WHERE mail = mails.id) "
                                       "FROM mails WHERE title = 'Told.Mail.Season' ORDER BY id");
    // Four rewards are left after the claim above, so they fill one letter and begin a second.
    for (const int goods : {3, 1}) {   // a letter has room for three
        ASSERT_TRUE(letter.Next());
        EXPECT_EQ(letter.Number(1), goods);
        ann.Answer(Id::EmailFetchAttachments, Format(R"({{"emailId":"{0}"}})", letter.Number(0)));
    }
    EXPECT_TRUE(Owns(GoodsKind::Skin, endedSeason.skin));
    EXPECT_TRUE(Owns(GoodsKind::Hero, LadderHero()));

    // The starting score of 1800 would reach level 12, but highest is still 0. One win raises it
    // to 1830; the reward can then be claimed, but not a second time.
    EXPECT_NE(take(12), Done);   // Ann hasn't played yet
    CountRanked(world, player, true);
    EXPECT_EQ(take(12), Done);
    EXPECT_TRUE(Owns(GoodsKind::Skin, newSeason.skin));
    EXPECT_NE(take(12), Done);
}

// What the pages about the last season say about Ann and the players who fought beside her.
TEST_F(LadderTest, TheLastSeasonIsReportedCorrectly) {
    GoTo(20261230);
    // Ann and Bob fight side by side in the first battle and against each other in the second. Ann
    // wins both, as camp 1 is the winner.
    for (const bool areTogether : {true, false}) {
        Room room;
        room.type = MobaRoom::RoomType::MatchRank;
        GameMsg::MsgPvpBattleResult result;
        result.BattleTime = 900;
        result.WinCamp = 1;
        for (const Role role : {player, *bob.role}) {
            // The size before emplace_back is the index of the fighter about to be added, so seats
            // and results line up.
            room.seats[result.UserData.size()].player = role;
            auto& fighter = result.UserData.emplace_back();
            fighter.Psid = fighter.UserName = std::to_string(role);
            fighter.Camp = role == player || areTogether ? 1 : 2;
            fighter.HeroId = 1001;
            fighter.DestroyTower = 2;
            fighter.KillSoldiers = 30;
            fighter.KillWildmonster = 8;
            fighter.LittleDragon = 3;
            fighter.BigDragon = 1;
            fighter.DamageAmount = 50000;
            fighter.BeHurtAmount = 20000;
        }
        auto& other = result.UserData.emplace_back();
        other.Psid = other.UserName = "computer1";
        other.Camp = 2;
        Settle(world, room, result);
    }
    GoTo(20270101);
    const auto season = Ask(ann, QueryLastSeasonHonorRequest());
    const auto& battles = season.BattleAna;
    // Ann has the same figures in both battles, so the totals are twice the values above: 2 * 2
    // towers, 2 * 30 soldiers. Bob's figures must not be added in.
    EXPECT_EQ(battles.DestroyTower, 4);
    EXPECT_EQ(battles.KillSoldiers, 60);
    EXPECT_EQ(battles.WildMonster, 16);
    EXPECT_EQ(battles.LittleDragon, 6);
    EXPECT_EQ(battles.BigDragon, 2);
    EXPECT_EQ(battles.TotalDamage, 100'000);
    EXPECT_EQ(battles.BeHurtAmount, 40'000);
    EXPECT_EQ(battles.OftenUseSkinId, DefaultSkin(1001));
    EXPECT_EQ(season.BestPartner.FriendId, std::to_string(*bob.role));
    // The second battle doesn't count towards the partner, because Bob was an opponent in it.
    EXPECT_EQ(season.BestPartner.PlayTimes, 1);
}

// What Bob is told about himself, and what Ann sees wherever his rank is shown.
TEST_F(LadderTest, ANewSeasonIsConsistentOnEveryPage) {
    GoTo(20261231);
    const Role other = *bob.role;
    const int endedSeason = Seasons().back().id;
    world.database.Do("INSERT INTO ladder (role, season, score, highest) VALUES (?, ?, 2600, 2640)", other,
                      endedSeason);
    // Owning the season's skin beforehand is what turns the mailed reward into fragments.
    Give(world, other, {GoodsKind::Skin, Seasons().back().skin});
    world.database.Do("INSERT INTO friends (role, friend) VALUES (?, ?)", player, other);
    world.database.Do(
        "INSERT INTO legions (name, medal, manifesto, formed, until) VALUES ('O', 1, '', 1, 0)");
    world.database.Do("INSERT INTO teams (name, short, medal) VALUES ('Owls', 'O', 1)");
    // These rows refer to legion 1 and team 1, so the inserts above have to be the first into
    // their tables.
    for (const Role member : {player, other}) {
        world.database.Do("INSERT INTO legionMembers (role, legion, title, joined, weekNumber) "
                          "VALUES (?, 1, 1, 0, 0)",
                          member);
        world.database.Do("INSERT INTO teamMembers (role, team, title, time) VALUES (?, 1, 1, 0)", member);
    }
    GoTo(20270101);
    const std::string pushes = Pushed(bob), uid = std::to_string(other);
    // The stored highest is 0 at this point. The starting score of 1800 takes its place and gives
    // level 18.
    EXPECT_NE(pushes.find(R"("maxLadderLevel":18)"), pushes.npos) << pushes;
    // The friend may be offline.
    EXPECT_NE(Pushed(ann).find(Format("{0}{{", int(Id::FriendQueryAll))), std::string::npos);
    for (const auto& [id, request] : {std::pair(Id::FriendQueryAll, std::string("{}")),
                                      {Id::LegionQueryLegionMembers, std::string(R"({"legionId":"1"})")},
                                      {Id::QueryMyBattleTeamMember, std::string("{}")},
                                      {Id::ObserveUserInfoByUid, Format(R"({{"uid":"{0}"}})", uid)}}) {
        const std::string answer = ann.Answer(id, request);
        for (const char* const part : {R"("ladderLevel":18)", R"("ladderStatusFlag":1)"})
            EXPECT_NE(answer.find(part), answer.npos) << part << answer;
    }
    // A skin that the player already has arrives as fragments, which the letter shows.
    const std::string letters = bob.Answer(Id::EmailQueryEmails, "{}"),
                      chips = Format(R"("data":{0},"num":{1})", int(SkinFragment),
                                     FragmentsFor(GoodsKind::Skin).count);
    EXPECT_NE(letters.find(chips), letters.npos) << letters;

    // The main screen says that Bob has played no ranked match yet.
    EXPECT_NE(bob.Answer(Id::GetSelfLadderRank, R"({"type":1})").find(R"("ladderStatusFlag":0)"),
              std::string::npos);

    CountRanked(world, other, false);   // no new rank: the starting rank counts as the highest
    // The defeat costs 15 + 800 / 50 = 31, which leaves 1769 and one level less.
    EXPECT_EQ(Ladder::LevelOf(LadderOf(world.database, other).score), 17);
    EXPECT_EQ(LadderOf(world.database, other).highest, 1800);
    // Computed from the ended season's 2600, so the defeat doesn't change it.
    EXPECT_EQ(Ask(bob, QueryPrimaryLadderRequest()).PrimaryLadderScore, 1800);
}

// When the table ends, the next season has to be added to it.
TEST_F(LadderTest, SeasonsFollowEachOtherWithoutOverlap) {
    GoTo(20271231);
    const std::span<const Season> seasons = Seasons();
    for (std::size_t i = 1; i < seasons.size(); ++i) {
        EXPECT_LT(seasons[i - 1].end, seasons[i].begin);
        // Neighbouring days across New Year differ by 20270101 - 20261231 = 8870. A gap of a whole
        // year or more would add at least 10,000.
        EXPECT_LT(seasons[i].begin - seasons[i - 1].end, 10'000);
    }
    EXPECT_GE(seasons.back().end, Today());
    GoTo(20280105);
    EXPECT_EQ(Seasons().back().id, seasons.back().id);   // the last season continues until then
}
}   // namespace
