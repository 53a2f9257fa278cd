#include "base/format.h"
#include "devserver/goods.h"
#include "devserver/ladder.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "net/messages/ladder.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/role.h"
#include "net/messages/seasons.h"

// The ladder: its seasons, and what is given for its levels.
namespace DevServer {
namespace {
using namespace GameMsg;
using Id = ELobbyMsgProto;

constexpr struct {
    int id, begin, end;
} seasons[] = {{1, 20260101, 20260228},
               {2, 20260301, 20260531},
               {3, 20260601, 20260831},
               {Season::id, Season::begin, Season::end}};
constexpr const char* ranked = " FROM ranked WHERE role = ?1 AND day BETWEEN ?2 AND ?3 ";

constexpr struct {
    int level;
    Goods goods;
    bool great;
} rewards[] = {{2, {GoodsKind::Item, GoldCard, 1}, false},
               {7, {GoodsKind::Item, PetStone, 5}, false},
               {12, {GoodsKind::Item, HeroChip, 5}, false},
               {17, {GoodsKind::Item, SkinChip, 10}, false},
               {22, {GoodsKind::Hero, ladderHero, 1}, true}};

int Streak(World& world, Role role, int begin, int end) {
    int best = 0, now = 0;
    for (Rows battle = world.database.Query((std::string("SELECT won") + ranked + "ORDER BY battle").c_str(),
                                            role, begin, end);
         battle.Next();)
        best = std::max(best, now = battle.Number(0) ? now + 1 : 0);
    return best;
}
// Into the record of a season.
template <class Record> void Count(World& world, Role role, int season, int begin, int end, Record& record) {
    Rows sums =
        world.database.Query((std::string("SELECT count(*), total(won)") + ranked).c_str(), role, begin, end);
    sums.Next();
    record.TotalTimes = int(sums.Number(0));
    record.WinTimes = int(sums.Number(1));
    Rows highest =
        world.database.Query("SELECT highest FROM ladder WHERE role = ? AND season = ?", role, season);
    if (!highest.Next()) return;
    record.MaxLadderScore = int(highest.Number(0));
    record.MaxLadderLevel = Ladder::LevelOf(record.MaxLadderScore);
}
int QuerySeasons(World& world, Connection& client, const UserQueryLadderSeasonsRequest&,
                 UserQueryLadderSeasonsResponse& answer) {
    for (const auto& [id, begin, end] : seasons) {
        auto& season = AddTo(answer.LadderSeasons);
        season.SeasonId = id;
        Count(world, *client.role, id, begin, end, season);
    }
    return Done;
}
int QueryDetails(World& world, Connection& client, const UserQueryLadderSeasonDetailRequest& request,
                 UserQueryLadderSeasonDetailResponse& answer) {
    for (auto row = std::rbegin(seasons); row != std::rend(seasons); ++row) {
        if (std::ranges::find(request.SeasonIds, row->id) == request.SeasonIds.end()) continue;
        auto& season = AddTo(answer.BattleStatistics);
        season.SeasonId = row->id;
        Count(world, *client.role, row->id, row->begin, row->end, season);
        season.StreakTimes = Streak(world, *client.role, row->begin, row->end);
        for (Rows hero = world.database.Query((std::string("SELECT hero, count(*), total(won)") + ranked +
                                               "GROUP BY hero ORDER BY 2 DESC LIMIT 3")
                                                  .c_str(),
                                              *client.role, row->begin, row->end);
             hero.Next();) {
            auto& often = AddTo(season.FirstThreeInfo);
            often.HeroId = int(hero.Number(0));
            often.TotalTimes = int(hero.Number(1));
            often.WinTimes = int(hero.Number(2));
        }
    }
    return Done;
}

template <class List> void ListTaken(World& world, Role role, List& levels) {
    for (Rows row = world.database.Query("SELECT level FROM ladderRewards WHERE role = ?", role); row.Next();)
        levels.push_back(int(row.Number(0)));
}
int QueryRewards(World& world, Connection& client, const QueryLadderRewardInfoRequest&,
                 QueryLadderRewardInfoResponse& answer) {
    for (const auto& reward : rewards) {
        auto& row = AddTo(answer.RewardInfo);
        row.LadderLev = reward.level;
        row.Name = Format("Told.Ladder.{0}", reward.level);
        row.Tips = reward.great;
        Describe(reward.goods, AddTo(row.Items));
    }
    answer.ReachRankTimes = LadderOf(world.database, *client.role).highest > 0;
    ListTaken(world, *client.role, answer.LadderRewardFlag);
    return Done;
}
int TakeReward(World& world, Connection& client, const GetLadderRewardRequest& request,
               GetLadderRewardResponse& answer) {
    constexpr int notYet = 8721;
    const int level = Ladder::LevelOf(LadderOf(world.database, *client.role).highest);
    for (const auto& reward : rewards) {
        if (reward.level != request.LadderLev) continue;
        if (level < reward.level ||
            !world.database.Do("INSERT OR IGNORE INTO ladderRewards (role, level) VALUES (?, ?)",
                               *client.role, reward.level))
            return notYet;
        Give(world, *client.role, reward.goods);
        ListTaken(world, *client.role, answer.LadderRewardFlag);
        return Done;
    }
    return Refused;
}

// ---- A new season

int QueryStart(World& world, Connection& client, const QueryPrimaryLadderRequest&,
               QueryPrimaryLadderResponse& answer) {
    const Ladder ladder = LadderOf(world.database, *client.role);
    answer.SeasonId = Season::id;
    answer.PrimaryLadderScore = ladder.score;
    answer.PrimaryLadderLevel = Ladder::LevelOf(ladder.score);
    return Done;
}
int QueryLast(World& world, Connection& client, const QueryLastSeasonHonorRequest&,
              QueryLastSeasonHonorResponse& answer) {
    const auto& last = seasons[std::size(seasons) - 2];
    auto& season = answer.SeasonInfo;
    Count(world, *client.role, last.id, last.begin, last.end, season);
    if (!season.TotalTimes) return Done;
    answer.LastSeasonId = last.id;
    answer.HasSeasonInfo = answer.HasBattleAna = answer.HasOftenUseHero = true;
    season.MaxStreakTimes = Streak(world, *client.role, last.begin, last.end);
    Rows sums =
        world.database.Query((std::string("SELECT total(kills), total(assists), total(honor & 1), "
                                          "total(honor & 32 > 0), total(serial > 6), total(atOnce > 4), "
                                          "total(atOnce = 4), total(atOnce = 3)") +
                              ranked)
                                 .c_str(),
                             *client.role, last.begin, last.end);
    sums.Next();
    auto& all = answer.BattleAna;
    for (int i = 0;
         std::int32_t* const number : {&all.TotalKill, &all.TotalAssists, &all.Mvp, &all.MvpOfFailSide,
                                       &all.Legendary, &all.PentaKill, &all.QuadraKill, &all.TripleKill})
        *number = int(sums.Number(i++));
    for (Rows hero = world.database.Query(
             (std::string("SELECT hero, count(*)") + ranked + "GROUP BY hero ORDER BY 2 DESC LIMIT 3")
                 .c_str(),
             *client.role, last.begin, last.end);
         hero.Next();) {
        auto& often = AddTo(answer.OftenUseHero);
        often.HeroId = int(hero.Number(0));
        often.TotalTimes = int(hero.Number(1));
    }
    return Done;
}

constexpr Service services[] = {
    On<QuerySeasons>(Id::UserQueryLadderSeasons), On<QueryDetails>(Id::QueryLadderSeasonDetail),
    On<QueryRewards>(Id::QueryLadderRewardInfo),  On<TakeReward>(Id::GetLadderReward),
    On<QueryStart>(Id::QueryPrimaryLadder),       On<QueryLast>(Id::QueryLastSeasonHonor),
};
}   // namespace

std::pair<int, int> DaysOf(int season) {
    for (const auto& [id, begin, end] : seasons)
        if (id == season) return {begin, end};
    return {0, 99'999'999};
}
std::span<const Service> LadderServices() { return services; }

int Ladder::LevelOf(int score) {
    constexpr int first = 1000, step = 50, king = 2300, greatKing = 2450;
    if (score < first) return score > 0;
    return score >= greatKing ? 27 : score >= king ? 26 : std::min(25, 2 + (score - first) / step);
}
Ladder LadderOf(Database& database, Role role) {
    Rows row =
        database.Query("SELECT score, highest FROM ladder WHERE role = ? AND season = ?", role, Season::id);
    return row.Next() ? Ladder{int(row.Number(0)), int(row.Number(1))} : Ladder();
}
int CountRanked(World& world, Role role, bool won) {
    constexpr int first = 1000, gain = 30, loss = 15;
    const Ladder before = LadderOf(world.database, role);
    const int score = before.score ? before.score : first;
    Ladder now{std::max(1, score + (won ? gain : -loss)), 0};
    now.highest = std::max(now.score, before.highest);
    world.database.Do("INSERT OR REPLACE INTO ladder (role, season, score, highest) VALUES (?, ?, ?, ?)",
                      role, Season::id, now.score, now.highest);
    PushRoleUpdate news;
    news.Clear();
    Describe(now, news);
    news.HasLadderScore = news.HasLadderLevel = news.HasLadderStatusFlag = news.HasMaxLadderScore =
        news.HasMaxLadderLevel = true;
    Push(world, role, Id::PushRoleUpdate, news);
    return now.score - score;
}
}   // namespace DevServer
