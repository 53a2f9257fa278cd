/*
 * Answers what players ask about ranked seasons and carries them from one season to the next.
 * Seasons() cuts the season table off at today, so its last element is the current season, to
 * which rewards, starting scores and new results refer. The ladder table holds scores by player
 * and season; a highest of 0 there marks a player who has a starting score but no counted battle
 * yet. Statistics are computed from the ranked battles by date. TakeReward and BeginSeason both
 * claim through RecordTaken, so that a reward isn't given twice.
 */
#include "base/format.h"
#include "base/game_logging.h"
#include "base/numbers.h"
#include "base/text.h"
#include "devserver/calendar.h"
#include "devserver/goods.h"
#include "devserver/heroes.h"
#include "devserver/ladder.h"
#include "devserver/mail.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "devserver/tables.h"
#include "protocol/messages/ladder.h"
#include "protocol/messages/role.h"
#include "protocol/messages/seasons.h"
#include "protocol/messages/server_config.h"

// The ladder: its seasons, and rewards for its levels.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;
constexpr int firstScore = 1000;

struct SeasonRow {
    int id = 0, m_RewardSkinId = 0;
    std::string startTime, endTime;
    HAS_FIELDS;
};
FIELDS(SeasonRow, COLUMN(id), COLUMN(m_RewardSkinId), COLUMN(startTime), COLUMN(endTime))

int ReadDay(const std::string& text) {
    // Dropping the dots turns "2027.01.01" into 20270101. Such numbers sort in calendar order, so
    // days can be compared as plain integers here and in SQL.
    if (const auto day = ParseNumber<int>(Replaced(text, ".", ""))) return *day;
    throw std::runtime_error("ladderseason.json has a day \"" + text + "\"");
}

// Includes future ones.
const Table<Season> allSeasons([] {
    std::vector<Season> seasons;
    for (const SeasonRow& row : ReadTable<SeasonRow>("configs/Item/LadderSeason/ladderseason.json",
                                                     "staticData.ladderSeasonDataList"))
        seasons.push_back({row.id, ReadDay(row.startTime), ReadDay(row.endTime), row.m_RewardSkinId});
    return seasons;
});

// The points that each of the ladder's levels needs.
const Table<int> levelScores("configs/Item/RankNameIcon/RankNameIcon_{0}.json", "staticData.minScore");

// The shared tail of queries about one player's ranked battles, with both end days included.
// Parameters are bound in the order role, begin, end, and the closing space lets callers append a
// condition, grouping or order.
const std::string ranked = " FROM ranked WHERE role = ?1 AND day BETWEEN ?2 AND ?3 ";

struct Reward {
    int rank = 0;
    Goods goods;   // without an id, the season's own skin or the ladder's hero
    HAS_FIELDS;
};
FIELDS(Reward, COLUMN(rank), COLUMN_AS("type", goods.kind), COLUMN_AS("id", goods.id),
       COLUMN_AS("count", goods.count))

const Table<Reward> rewards(prizeTable, "ladder");

// Walks through the battles in order and resets the running count on a defeat: win, win, defeat,
// win gives 1, 2, 0, 1 and so a best of 2. Without battles the result is 0.
int LongestStreak(World& world, Role role, int begin, int end) {
    int best = 0, streak = 0;
    for (Rows battle = world.database.Query("SELECT won" + ranked + "ORDER BY battle", role, begin, end);
         battle.Next();)
        best = std::max(best, streak = battle.Number(0) ? streak + 1 : 0);
    return best;
}

// Writes into the record of a season.
template <class Record>
void FillSeasonRecord(World& world, Role role, int season, int begin, int end, Record& record) {
    // An aggregate query without GROUP BY returns one row even when no battle matches, so Next()
    // needs no check. total() then yields 0 where sum() would yield NULL.
    Rows sums = world.database.Query("SELECT count(*), total(won)" + ranked, role, begin, end);
    sums.Next();
    sums.Into(record.TotalTimes, record.WinTimes);
    Rows highest =
        world.database.Query("SELECT highest FROM ladder WHERE role = ? AND season = ?", role, season);
    if (!highest.Next()) return;
    record.MaxLadderScore = int(highest.Number(0));
    record.MaxLadderLevel = Ladder::LevelOf(record.MaxLadderScore);
}

Code QuerySeasons(World& world, Connection& client, const UserQueryLadderSeasonsRequest&,
                  UserQueryLadderSeasonsResponse& answer) {
    for (const auto& [id, begin, end, skin] : Seasons()) {
        auto& season = answer.LadderSeasons.emplace_back();
        season.SeasonId = id;
        FillSeasonRecord(world, *client.role, id, begin, end, season);
    }
    return Done;
}

Code QueryDetails(World& world, Connection& client, const UserQueryLadderSeasonDetailRequest& request,
                  UserQueryLadderSeasonDetailResponse& answer) {
    const std::span<const Season> seasons = Seasons();
    // Walks the seasons rather than the request, so the answer runs from newest to oldest, ignores
    // unknown ids and holds a season once even if it was asked for twice.
    for (auto row = seasons.rbegin(); row != seasons.rend(); ++row) {
        if (std::ranges::find(request.SeasonIds, row->id) == request.SeasonIds.end()) continue;
        auto& season = answer.BattleStatistics.emplace_back();
        season.SeasonId = row->id;
        FillSeasonRecord(world, *client.role, row->id, row->begin, row->end, season);
        season.StreakTimes = LongestStreak(world, *client.role, row->begin, row->end);
        for (Rows hero = world.database.Query("SELECT hero, count(*), total(won)" + ranked +
                                                  "GROUP BY hero ORDER BY 2 DESC LIMIT 3",
                                              *client.role, row->begin, row->end);
             hero.Next();) {
            auto& entry = season.FirstThreeInfo.emplace_back();
            hero.Into(entry.HeroId, entry.TotalTimes, entry.WinTimes);
        }
    }
    return Done;
}

// An id of 0 in the prize table stands for goods filled in here. The skin comes from the season
// passed in, which for rewards sent by mail is the ended one, not the current one.
Goods GoodsOf(const Reward& reward, const Season& season) {
    Goods goods = reward.goods;
    if (goods.id == 0 && goods.kind == GoodsKind::Skin) goods.id = season.skin;
    if (goods.id == 0 && goods.kind == GoodsKind::Hero) goods.id = LadderHero();
    return goods;
}

bool HasTaken(World& world, Role role, int season, int level) {
    return world.database
        .Query("SELECT 1 FROM ladderRewards WHERE role = ? AND season = ? AND level = ?", role, season, level)
        .Next();
}

// Relies on the table refusing a second row for the same player, season and level: the insert is
// then ignored and the number of changed rows is 0.
bool RecordTaken(World& world, Role role, int season, int level) {   // false: already claimed
    return world.database.Do("INSERT OR IGNORE INTO ladderRewards (role, season, level) VALUES (?, ?, ?)",
                             role, season, level) > 0;
}

template <class List> void ListTaken(World& world, Role role, List& levels) {
    for (const Reward& reward : *rewards)
        if (HasTaken(world, role, Seasons().back().id, reward.rank)) levels.push_back(reward.rank);
}

Code QueryRewards(World& world, Connection& client, const QueryLadderRewardInfoRequest&,
                  QueryLadderRewardInfoResponse& answer) {
    for (const Reward& reward : *rewards) {
        auto& row = answer.RewardInfo.emplace_back();
        row.LadderLev = reward.rank;
        row.Name = Format("Told.Ladder.{0}", reward.rank);
        row.Tips = reward.goods.kind == GoodsKind::Hero;
        const Goods goods = GoodsOf(reward, Seasons().back());
        const bool isTaken = HasTaken(world, *client.role, Seasons().back().id, reward.rank);
        // A claimed reward is described as itself. By then the player may own the skin, and
        // SubstituteFor would show what owners get in its place.
        Describe(isTaken ? goods : SubstituteFor(world, *client.role, goods), row.Items.emplace_back());
    }
    answer.ReachRankTimes = LadderOf(world.database, *client.role).highest > 0;
    ListTaken(world, *client.role, answer.LadderRewardFlag);
    return Done;
}

Code TakeReward(World& world, Connection& client, const GetLadderRewardRequest& request,
                GetLadderRewardResponse& answer) {
    const auto [score, highest] = LadderOf(world.database, *client.role);
    const int level = Ladder::LevelOf(highest);
    for (const Reward& reward : *rewards) {
        if (reward.rank != request.LadderLev) continue;
        // A starting score alone earns nothing: a player who begins at 1800 still has highest 0
        // and is told to play first, even where the score would be enough.
        if (!highest && Ladder::LevelOf(score) >= reward.rank) return NotRankedYet;
        // The order of the two tests matters. RecordTaken writes the claim, so it may run only
        // once the level is reached, and it has to succeed before anything is given.
        if (level < reward.rank || !RecordTaken(world, *client.role, Seasons().back().id, reward.rank))
            return NoLadderReward;
        Give(world, *client.role, GoodsOf(reward, Seasons().back()));
        ListTaken(world, *client.role, answer.LadderRewardFlag);
        return Done;
    }
    return Refused;
}

// ---- A new season

// Players of the last season start halfway between the first rank and their last one.
int StartingScore(int lastScore) { return firstScore + (lastScore - firstScore) / 2; }

// Starts from the last season the player took part in, which may lie further back than the
// previous one. The current season's row is left out, so the answer doesn't move with new results.
Code QueryStart(World& world, Connection& client, const QueryPrimaryLadderRequest&,
                QueryPrimaryLadderResponse& answer) {
    answer.SeasonId = Seasons().back().id;
    Rows last = world.database.Query(
        "SELECT score FROM ladder WHERE role = ? AND season < ? ORDER BY season DESC LIMIT 1", *client.role,
        answer.SeasonId);
    // A last score of 2600 gives 1000 + 1600 / 2 = 1800, and one of 900 gives 1000 - 100 / 2 =
    // 950.
    if (last.Next()) answer.PrimaryLadderScore = StartingScore(int(last.Number(0)));
    answer.PrimaryLadderLevel = Ladder::LevelOf(answer.PrimaryLadderScore);
    return Done;
}

Code QueryLast(World& world, Connection& client, const QueryLastSeasonHonorRequest&,
               QueryLastSeasonHonorResponse& answer) {
    if (Seasons().size() < 2) return Done;
    const Season& last = Seasons()[Seasons().size() - 2];
    auto& season = answer.SeasonInfo;
    FillSeasonRecord(world, *client.role, last.id, last.begin, last.end, season);
    if (!season.TotalTimes) return Done;
    answer.LastSeasonId = last.id;
    answer.HasSeasonInfo = answer.HasBattleAna = answer.HasOftenUseHero = true;
    season.MaxStreakTimes = LongestStreak(world, *client.role, last.begin, last.end);
    const auto query = [&](const char* columns, const char* order = "") {
        return world.database.Query(std::string("SELECT ") + columns + ranked + order, *client.role,
                                    last.begin, last.end);
    };
    // Comparisons yield 0 or 1 in SQLite, so their total counts battles. The mask 32 needs the > 0
    // for that, as it would otherwise add 32 per battle; & binds more tightly than > in SQLite,
    // unlike in C++.
    Rows sums = query("total(kills), total(assists), total(honor & 1), total(honor & 32 > 0), "
                      "total(serial > 6), total(atOnce > 4), total(atOnce = 4), total(atOnce = 3), "
                      "total(towers), total(soldiers), total(creatures), total(smallBosses), total(bosses), "
                      "total(damage), total(hurt)");
    sums.Next();
    auto& totals = answer.BattleAna;
    // The pointers follow the order of the columns above, and i walks along with them. A column
    // that is added or moved has to change in both lists.
    for (int i = 0; std::int32_t* const number :
                    {&totals.TotalKill, &totals.TotalAssists, &totals.Mvp, &totals.MvpOfFailSide,
                     &totals.Legendary, &totals.PentaKill, &totals.QuadraKill, &totals.TripleKill,
                     &totals.DestroyTower, &totals.KillSoldiers, &totals.WildMonster, &totals.LittleDragon,
                     &totals.BigDragon, &totals.TotalDamage, &totals.BeHurtAmount})
        *number = Saturate<std::int32_t>(sums.Number(i++));
    totals.OftenUseSkinId = Number(query("skin", "AND skin GROUP BY skin ORDER BY count(*) DESC LIMIT 1"));
    for (Rows hero = query("hero, count(*)", "GROUP BY hero ORDER BY 2 DESC LIMIT 3"); hero.Next();) {
        auto& entry = answer.OftenUseHero.emplace_back();
        hero.Into(entry.HeroId, entry.TotalTimes);
    }
    // Joining on both battle and won pairs players who had the same result in the same battle, and
    // so were on the same side. Opponents share the battle but not the result.
    Rows partner = world.database.Query(
        "SELECT other.role, count(*) FROM ranked own JOIN ranked other USING (battle, won) "
        "WHERE own.role = ?1 AND other.role <> ?1 AND own.day BETWEEN ?2 AND ?3 "
        "GROUP BY other.role ORDER BY 2 DESC LIMIT 1",
        *client.role, last.begin, last.end);
    if (!partner.Next()) return Done;
    const auto player = FindPlayer(world.database, partner.Number(0));
    if (!player) return Done;
    answer.HasBestPartner = true;
    auto& best = answer.BestPartner;
    best.FriendId = std::to_string(player->id);
    best.Name = player->name;
    best.PlayTimes = int(partner.Number(1));
    best.Sex = player->sex;
    best.Headgear = player->headgear;
    best.VipLev = player->vipLevel;
    best.Auth = player->auth;
    return Done;
}

void TellLadder(World& world, Role role, const Ladder& ladder) {
    PushRoleUpdate push;
    Describe(ladder, push);
    push.HasLadderScore = push.HasLadderLevel = push.HasLadderStatusFlag = push.HasMaxLadderScore =
        push.HasMaxLadderLevel = true;
    Push(world, role, push);
}

constexpr Service services[] = {
    On<QuerySeasons>(), On<QueryDetails>(), On<QueryRewards>(),
    On<TakeReward>(),   On<QueryStart>(),   On<QueryLast>(),
};
}   // namespace

std::pair<int, int> DaysOf(int season) {
    for (const auto& [id, begin, end, skin] : Seasons())
        if (id == season) return {begin, end};
    // An unknown season gets a range that contains every eight-digit day, so nothing is filtered
    // out.
    return {0, 99'999'999};
}

std::span<const Season> Seasons() {
    // Ends the span before the first season that begins after today: on 20261231, one beginning on
    // 20270101 is still left out. Taking the later of today and the first begin keeps the span
    // from being empty before the first season, so callers can use back(). The table has to be
    // sorted by begin.
    const auto next = std::ranges::upper_bound(*allSeasons, std::max(Today(), allSeasons->front().begin), {},
                                               &Season::begin);
    return {allSeasons->begin(), next};
}

// The only setting requested by clients that can change while they are connected.
void TellSeason(World& world, Role role) {
    QueryServerConfigResponse push;
    push.HasSeasonInfo = true;
    push.SeasonInfo.SeasonId = Seasons().back().id;
    push.SeasonInfo.BeginTime = Seasons().back().begin;
    PushNews(world, role, push);
}

// Players get by mail what they have reached but not claimed.
void BeginSeason(World& world) {
    const Season& newSeason = Seasons().back();
    struct Last {
        Role role;
        int season, score, highest;
    };
    // Collects the players before changing anything, because the loop below inserts into the table
    // that this query reads.
    std::vector<Last> players;
    // SQLite takes score and highest from the row that holds max(season), so they belong to the
    // player's latest season. HAVING skips those who already have a row in the new one, so another
    // run doesn't start them twice. Season ids have to grow with time.
    for (Rows row = world.database.Query("SELECT role, max(season), score, highest FROM ladder GROUP BY role "
                                         "HAVING max(season) < ?",
                                         newSeason.id);
         row.Next();)
        players.push_back({row.Number(0), int(row.Number(1)), int(row.Number(2)), int(row.Number(3))});
    for (const auto& [role, season, score, highest] : players) {
        const int start = StartingScore(score);
        world.database.Do("INSERT INTO ladder (role, season, score, highest) VALUES (?, ?, ?, 0)", role,
                          newSeason.id, start);
        TellLadder(world, role, {start, 0});
        const auto endedSeason = std::ranges::find(Seasons(), season, &Season::id);
        if (endedSeason == Seasons().end()) continue;
        Mail mail{.title = "Told.Mail.Season", .content = "Told.Mail.Season.Text"};
        // Claims are recorded under the ended season, which keeps them apart from those of the new
        // one, where the same levels can be claimed again.
        for (const Reward& reward : *rewards)
            if (Ladder::LevelOf(highest) >= reward.rank && RecordTaken(world, role, season, reward.rank))
                mail.goods.push_back(GoodsOf(reward, *endedSeason));
        if (!mail.goods.empty()) SendMail(world, role, mail);
    }
    // Warns when the last listed season begins, while another can still be added. Without one,
    // Seasons() keeps ending with this season even after its last day.
    if (newSeason.id == allSeasons->back().id)
        GameLogging::Error("No ranked season follows the one ending on {0}: add it to ladderseason.json",
                           newSeason.end);
}

std::span<const Service> LadderServices() { return services; }

// The level is the number of thresholds at or below the score: with thresholds 10, 20 and 30,
// scores 20 and 29 both give 2. A score of 0 means unranked and gives 0 whatever the table holds.
// The thresholds have to ascend.
int Ladder::LevelOf(int score) {
    return score > 0 ? int(std::ranges::upper_bound(*levelScores, score) - levelScores->begin()) : 0;
}

Ladder LadderOf(Database& database, Role role) {
    Rows row = database.Query("SELECT score, highest FROM ladder WHERE role = ? AND season = ?", role,
                              Seasons().back().id);
    return row.Next() ? Ladder{int(row.Number(0)), int(row.Number(1))} : Ladder();
}

int CountRanked(World& world, Role role, bool won) {
    const Ladder before = LadderOf(world.database, role);
    const int score = before.score ? before.score : firstScore;
    // Defeats cost more on higher levels, so that all players find their place.
    const int gain = 30, loss = std::max(5, 15 + (score - firstScore) / 50);
    // The score stays at 1 or more, because 0 counts as unranked and would restart the player at
    // 1000.
    Ladder now{std::max(1, score + (won ? gain : -loss)), 0};
    // Best() brings in the starting score of a player who hasn't fought yet: after a first defeat
    // from 1800 the score is 1769, but highest is 1800.
    now.highest = std::max(now.score, before.Best());
    world.database.Do("INSERT OR REPLACE INTO ladder (role, season, score, highest) VALUES (?, ?, ?, ?)",
                      role, Seasons().back().id, now.score, now.highest);
    TellLadder(world, role, now);
    return now.score - score;
}
}   // namespace DevServer
