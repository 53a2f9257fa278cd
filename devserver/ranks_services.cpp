/*
 * Answers requests for rankings by querying the stored results anew each time. Most lists take one
 * path: QueryList() chooses SQL that yields a role, a score and one more number, Best() sorts the
 * rows and limits them to an area, Fill() numbers them, and Tell() copies the numbers into
 * whichever fields the message has. Nameplates join that path at Fill() with a query of their own.
 * A player's place in the ladder is found by counting rows in the same order, while the lists for
 * a hero are computed separately from ranked battles.
 */
#include "base/format.h"
#include "base/system_time.h"
#include "devserver/achievements.h"
#include "devserver/goods.h"
#include "devserver/ladder.h"
#include "devserver/nameplates.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "protocol/limits.h"
#include "protocol/messages/ladder.h"
#include "protocol/messages/rank_lists.h"
#include "protocol/messages/rank_types.h"

// Rankings of players, calculated from everything in the database.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;
namespace Id = ELobbyMsgProto;
using Area = RankAreaType;

// The queries for each list: the role, the value to sort by, and one more number.
std::string LadderQuery() {
    // Takes the last of Seasons() and leaves out players whose `highest` in it is still 0.
    return Format("SELECT role, score, 0 AS more FROM ladder WHERE season = {0} AND highest > 0",
                  Seasons().back().id);
}

// SQLite takes the bare column hero from the row that holds the maximum, so `more` is the hero
// with whom the player has those points.
constexpr const char* mastery = "SELECT role, max(points) AS score, hero AS more FROM mastery GROUP BY role";

// Counts the permanent goods of a kind per player. Both the total and the number gained in the
// last seven days, counted back from now, are queried; the period decides which of them is the
// score to sort by.
std::string Owned(GoodsKind kind, int period) {
    constexpr int week = 7 * 24 * 3600;
    const char* const columns[] = {"count(*) AS score, total(created >= {0}) AS more",
                                   "total(created >= {0}) AS score, count(*) AS more"};
    // The comparison serves as the index: 1 for the week, 0 for any other period.
    return "SELECT role, " + Format(columns[period == RankPeriod::Week], SystemTime::UtcSeconds() - week) +
           Format(" FROM owned WHERE kind = {0} AND expires = 0", int(kind)) +
           (kind == GoodsKind::Skin ? " AND id % 100" : "") +   // without default skins
           " GROUP BY role";
}

// The query compares the area's number with 1, so it depends on the enumeration's values.
// Otherwise the asker and their friends remain. Equal scores are ordered by role, which keeps the
// order fixed, so that ranks counted in separate queries agree.
Rows Best(World& world, const std::string& list, Area area, Role asker) {
    return world.database.Query("SELECT role, score, more FROM (" + list +
                                    ") JOIN people ON id = role WHERE ?1 = 1 OR role = ?2 OR "
                                    "role IN (SELECT friend FROM friends WHERE role = ?2) "
                                    "ORDER BY score DESC, role",
                                int(area), asker);
}

// The fields are tested at compile time, so one function serves entries of different messages, and
// a message without a field simply skips it.
template <class Entry> void Tell(Entry& entry, const Rows& row, int kind) {
    const int score = int(row.Number(1)), more = int(row.Number(2));
    if constexpr (requires { entry.Score; }) entry.Score = score;
    if constexpr (requires { entry.LadderLevel; }) Describe(Ladder{score, score}, entry);
    if constexpr (requires { entry.Mastery; }) {
        entry.Mastery = score;
        entry.HeroId = more;
    }
    if constexpr (requires { entry.Achievement; }) entry.Achievement = score;
    if constexpr (requires { entry.NpScore; }) entry.NpScore = score;
    // Undoes the swap made in Owned(). With 3 heroes gained this week out of 20, the week's list
    // brings score 3 and more 20, the other list score 20 and more 3; both end as week 3, total
    // 20.
    const int week = kind == RankPeriod::Week ? score : more, total = kind == RankPeriod::Week ? more : score;
    if constexpr (requires { entry.TotalUnlockHero; }) {
        entry.WeeklyUnlockHero = week;
        entry.TotalUnlockHero = total;
    }
    if constexpr (requires { entry.TotalUnlockSkin; }) {
        entry.WeeklyUnlockSkin = week;
        entry.TotalUnlockSkin = total;
    }
}

// The top hundred, or only the player who asks; with their rank, if the message has one.
template <class M>
void Fill(World& world, Role asker, const std::string& list, Area area, bool onlyMyself, int kind,
          M& answer) {
    int rank = 0;
    // The search for the asker goes on beyond the last ranked place, since they may stand
    // anywhere. If they aren't in the list, the answer stays empty.
    for (Rows row = Best(world, list, area, asker); row.Next() && (onlyMyself || rank < rankedPlaces);) {
        // Counted before anything is skipped: the asker's rank includes those ahead of them, and a
        // player who can't be found leaves a gap instead of moving the others up.
        ++rank;
        if (onlyMyself && row.Number(0) != asker) continue;
        const auto player = FindPlayer(world.database, row.Number(0));
        if (!player) continue;
        auto& entry = answer.Res.emplace_back();
        if constexpr (requires { entry.LookFace; }) Describe(*player, entry);
        if constexpr (requires { entry.RoleId; }) entry.RoleId = std::to_string(player->id);
        if constexpr (requires { entry.Level; }) entry.Level = player->level;
        if constexpr (requires { entry.Rank; }) entry.Rank = rank;
        Tell(entry, row, kind);
        if (onlyMyself) return;
    }
}

// The answer's entry type selects the query at compile time. The last branch has no test, so a
// type with none of the four fields gets the achievement points; another kind of list needs a
// branch before it, and its field in Tell().
template <class M, Area area>
Code QueryList(World& world, Connection& client, const RankListGetRankTop100Request& request, M& answer) {
    using Entry = typename M::_Res;
    std::string list;
    if constexpr (requires(Entry entry) { entry.LadderLevel; })
        list = LadderQuery();
    else if constexpr (requires(Entry entry) { entry.Mastery; })
        list = mastery;
    else if constexpr (requires(Entry entry) { entry.TotalUnlockHero; })
        list = Owned(GoodsKind::Hero, request.Kind);
    else if constexpr (requires(Entry entry) { entry.TotalUnlockSkin; })
        list = Owned(GoodsKind::Skin, request.Kind);
    else
        list = achievementPoints;
    if constexpr (requires { answer.Kind; }) answer.Kind = request.Kind;
    if constexpr (requires { answer.OnlyMyself; }) answer.OnlyMyself = request.OnlyMyself;
    Fill(world, *client.role, list, area, request.OnlyMyself, request.Kind, answer);
    return Done;
}

// These lists share one request type, so each registration names its message id.
template <class M> constexpr Service WorldRanks(int id) { return On<QueryList<M, Area::all>>(id); }
template <class M> constexpr Service FriendRanks(int id) { return On<QueryList<M, Area::friends>>(id); }

template <Area area, class Request, class M>
Code QueryNameplates(World& world, Connection& client, const Request& request, M& answer) {
    if (!request.IsOnlyMyself) {
        answer.HasRes = true;
        Fill(world, *client.role, NameplateScores(), area, false, 0, answer);
    }
    answer.HasSelfRes = true;
    // The asker's rank is counted separately, even if the full list was sent, because they may be
    // beyond its end. Each row up to and including their own adds 1.
    for (Rows row = Best(world, NameplateScores(), area, *client.role); row.Next();) {
        ++answer.SelfRes.Rank;
        if (row.Number(0) == *client.role) break;
    }
    return Done;
}

// ---- The player's own place in the ladder

int PlaceOf(World& world, Area area, Role asker, Role role) {   // from 1; 0: none
    // The asker decides whose friends are compared, the role whose place is wanted. Unlike in
    // Fill(), there is no limit on the places.
    int rank = 0;
    for (Rows row = Best(world, LadderQuery(), area, asker); row.Next();) {
        ++rank;
        if (row.Number(0) == role) return rank;
    }
    return 0;
}

Code QueryMyPlace(World& world, Connection& client, const RankListGetSelfLadderRankRequest& request,
                  RankListGetSelfLadderRankResponse& answer) {
    const Role role = *client.role;
    // Any type other than friends is treated as the whole world, though the answer repeats the
    // type as requested.
    const int rank = PlaceOf(world, request.Type == Area::friends ? Area::friends : Area::all, role, role);
    answer.Type = request.Type;
    auto& entry = answer.Res.emplace_back();
    Describe(LadderOf(world.database, role), entry);
    // Here a player without a place gets -1 instead of PlaceOf()'s 0.
    entry.Rank = rank ? rank : -1;
    entry.LadderStatusFlag = rank > 0;   // whether the player has played in this season
    entry.HasLadderStatusFlag = true;    // otherwise, 0 wouldn't be sent
    return Done;
}

Code QueryKing(World& world, Connection& client, const RankListGetKingRankRequest&,
               RankListGetKingRankResponse& answer) {
    // Counts from 0 in this message: the first player gets 0, and one without a place -1.
    answer.Res = PlaceOf(world, Area::all, *client.role, *client.role) - 1;
    return Done;
}

Code QueryPlace(World& world, Connection&, const RankListGetLadderRankByRoleIdRequest& request,
                RankListGetLadderRankByRoleIdResponse& answer) {
    // Counts from 1, with 0 for a player without a place. An id that isn't found leaves the result
    // at its default and still succeeds.
    if (const auto player = FindPlayer(world.database, *request.RoleId))
        answer.Res = PlaceOf(world, Area::all, player->id, player->id);
    return Done;
}

// ---- The best players of a hero: those who win with it most often

template <bool onlyMyself, class Request, class M>
Code QueryHero(World& world, Connection& client, const Request& request, M& answer) {
    answer.HeroId = request.HeroId;
    answer.SeasonId = request.SeasonId;
    // Both days belong to the season, as BETWEEN includes its ends.
    const auto [begin, end] = DaysOf(request.SeasonId);
    // Players without a victory are left out. With equal victories, the one who needed fewer
    // battles comes first: 10 won of 12 stands before 10 of 20.
    for (Rows row = world.database.Query(
             "SELECT role, total(won), count(*) FROM ranked WHERE hero = ? AND day BETWEEN ? AND ? "
             "GROUP BY role HAVING total(won) ORDER BY 2 DESC, 3, role",
             request.HeroId, begin, end);
         row.Next() && (onlyMyself || int(answer.Res.size()) < rankedPlaces);) {
        if (onlyMyself && row.Number(0) != *client.role) continue;
        const auto player = FindPlayer(world.database, row.Number(0));
        if (!player) continue;
        auto& entry = answer.Res.emplace_back();
        Describe(*player, entry);
        entry.WinTimes = int(row.Number(1));
        // A group has at least one row, so this never divides by zero. 7 victories in 10 battles
        // give a rate of 0.7 and a score of 70.
        entry.WinRate = float(row.Number(1)) / float(row.Number(2));
        entry.Score = entry.WinTimes * 10;
    }
    return Done;
}

// The world lists are registered under two sets of ids, whose answers have different types but
// come from the same queries.
constexpr Service services[] = {
    FriendRanks<RankListGetFriendAchievementRankTop100Response>(Id::RankListGetFriendAchievementRankTop100),
    FriendRanks<RankListGetFriendLadderRankTop100Response>(Id::RankListGetFriendLadderRankTop100),
    FriendRanks<RankListGetFriendMasteryRankTop100Response>(Id::RankListGetFriendMasteryRankTop100),
    FriendRanks<RankListGetFriendUnlockHeroRankTop100Response>(Id::RankListGetFriendUnlockHeroRankTop100),
    FriendRanks<RankListGetFriendUnlockSkinRankTop100Response>(Id::RankListGetFriendUnlockSkinRankTop100),
    WorldRanks<RankListGetAchievementRankTop100Response>(Id::RankListGetWorldAchievementRankTop100),
    WorldRanks<RankListGetLadderRankTop100Response>(Id::RankListGetWorldLadderRankTop100),
    WorldRanks<RankListGetMasteryRankTop100Response>(Id::RankListGetWorldMasteryRankTop100),
    WorldRanks<RankListGetUnlockHeroRankTop100Response>(Id::RankListGetWorldUnlockHeroRankTop100),
    WorldRanks<RankListGetUnlockSkinRankTop100Response>(Id::RankListGetWorldUnlockSkinRankTop100),
    WorldRanks<RankListGetSelfWorldAchievementRankTop100Response>(Id::GetWorldAchievementRankTop100),
    WorldRanks<RankListGetSelfWorldLadderRankTop100Response>(Id::GetWorldLadderRankTop100),
    WorldRanks<RankListGetSelfWorldMasteryRankTop100Response>(Id::GetWorldMasteryRankTop100),
    WorldRanks<RankListGetSelfUnlockHeroRankTop100Response>(Id::GetWorldUnlockHeroRankTop100),
    WorldRanks<RankListGetSelfUnlockSkinRankTop100Response>(Id::GetWorldUnlockSkinRankTop100),
    On<QueryNameplates<Area::all, RankListGetWorldNpScoreRankTop100Request,
                       RankListGetWorldNpScoreRankTop100Response>>(),
    On<QueryNameplates<Area::friends, RankListGetFriendNpScoreRankTop100Request,
                       RankListGetFriendNpScoreRankTop100Response>>(),
    On<QueryMyPlace>(),
    On<QueryPlace>(),
    On<QueryKing>(),
    On<QueryHero<false, RankListGetWorldHeroSuperiorityRankTop100Request,
                 RankListGetWorldHeroSuperiorityRankTop100Response>>(),
    On<QueryHero<true, RankListGetHeroSuperiorityRankSelfRequest,
                 RankListGetHeroSuperiorityRankSelfResponse>>(),
};
}   // namespace

std::span<const Service> RanksServices() { return services; }
}   // namespace DevServer
