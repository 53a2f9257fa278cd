/*
 * Answers requests about past battles, recommended equipment and rewards, mainly by running SQL
 * and copying the rows into messages. Each handler receives the world, the client, the request and
 * the answer to fill, and returns a code; the table at the end registers them. Handlers used both
 * for a player's own data and for that of others are templates over the two message pairs. Nothing
 * is kept here between requests: the database holds the state, including the counts that limit
 * rewards and changes, and rewards are recorded there before they are given.
 */
#include "base/format.h"
#include "base/numbers.h"
#include "base/system_time.h"
#include "devserver/activities.h"
#include "devserver/goods.h"
#include "devserver/heroes.h"
#include "devserver/ladder.h"
#include "devserver/legions.h"
#include "devserver/player.h"
#include "devserver/room.h"
#include "devserver/service.h"
#include "devserver/tables.h"
#include "protocol/messages/ad_rewards.h"
#include "protocol/messages/battle_records.h"
#include "protocol/messages/hero_equipment.h"
#include "protocol/messages/map_types.h"
#include "protocol/messages/observe.h"
#include "protocol/messages/role.h"

// Battles, and what players earn in them. Players can't lose reputation on this server.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;
using namespace MobaRoom;

// ---- Past battles

// The player whose battles are requested: another one, if the request names them.
template <class Request> Role RequestedRole(const Connection& client, const Request& request) {
    // Whether the request has a Uid is decided at compile time. A Uid that isn't a number yields
    // role 0, not the client's own role.
    if constexpr (requires { request.Uid; }) return ParseNumber<Role>(*request.Uid).value_or(0);
    return *client.role;
}

// Battles of one kind, or all. Clients name a kind by one of its modes. Custom battles can be of two kinds.
std::string OfChosenKind() {
    // Builds an SQL condition on the requested type, ?2. Type 0 accepts all battles, a listed type
    // accepts each mode its predicate matches, and another type accepts just the mode with that
    // number. Since the CASE tests the request and not the battle, one battle can appear under two
    // kinds, such as a custom one with a single lane.
    std::string check = "CASE ?2 WHEN 0 THEN 1";
    // The first pair takes the address with &, so that its type is a function pointer; the other
    // pairs convert to that type.
    for (const auto& [kind, isOfKind] : {std::pair(RoomType::MatchRank, &IsRanked),
                                         {RoomType::MatchSingle, HasOneLane},
                                         {RoomType::Match1V1, IsDuel},
                                         {RoomType::Custom5V5, IsCustom}})
        check += Format(" WHEN {0} THEN mode IN ({1})", int(kind), JoinNumbers(NumbersOf(isOfKind)));
    // The space at the end separates the condition from the ORDER BY that may follow.
    return check + " ELSE mode = ?2 END ";
}

template <class Request, class Answer>
Code QueryRecords(World& world, Connection& client, const Request& request, Answer& answer) {
    const Role role = RequestedRole(client, request);
    constexpr int maxPerPage = 10;
    // Pages count from 1, which keeps the offset below from being negative, and the limit bounds
    // the size of an answer.
    if (request.PageId < 1 || request.PageNum < 1 || request.PageNum > maxPerPage) return Refused;
    // Both queries share one condition, so the total count agrees with the pages. The strings are
    // built once for each pair of message types.
    static const std::string fromClause = " FROM fought JOIN battles ON battle = id WHERE role = ?1 AND " +
                                          OfChosenKind(),
                             count = "SELECT count(*)" + fromClause,
                             page = "SELECT record, money, exp, points" + fromClause +
                                    "ORDER BY id DESC LIMIT ?3 OFFSET ?4";
    std::string battles;
    std::vector<std::array<int, 3>> earned;
    // Page 3 with 10 battles per page skips (3 - 1) * 10 = 20 rows. The product is computed in 64
    // bits, as a large page number would overflow an int.
    for (Rows battle = world.database.Query(page, role, request.GameType, request.PageNum,
                                            std::int64_t(request.PageId - 1) * request.PageNum);
         battle.Next();) {
        battles += (battles.empty() ? "" : ",") + battle.Text(0);
        // Kept in the order of the records, so that index i means the same battle in both lists
        // below.
        earned.push_back({int(battle.Number(1)), int(battle.Number(2)), int(battle.Number(3))});
    }
    // The stored records are JSON already, so they are joined with commas and parsed as one
    // answer. The remaining fields are set afterwards because this text carries placeholders such
    // as gameType 0.
    answer.Deserialize(R"({"code":0,"gameType":0,"battleRecords":[)" + battles + "]}");
    answer.PageId = request.PageId;
    answer.GameType = request.GameType;
    answer.RecordsNum = Number(world.database.Query(count, role, request.GameType));
    const std::string uid = std::to_string(role);
    // Writes the requested player's earnings into the row with their uid. Rows of the other
    // players in the battle stay as recorded.
    for (std::size_t i = 0; i < earned.size(); ++i)
        for (auto& row : answer.BattleRecords[i].Records)
            if (*row.Uid == uid)
                std::tie(row.TotalMoney, row.TotalExp, row.TotalLadderScore) = std::tuple_cat(earned[i]);
    return Done;
}

Code QueryRecord(World& world, Connection&, const UserQueryBattleRecordByIdRequest& request,
                 UserQueryBattleRecordByIdResponse& answer) {
    Rows battle = world.database.Query("SELECT record FROM battles WHERE id = ?", *request.RecordId);
    // An unknown id gets the message's own error code, not Refused.
    if (!battle.Next()) return Code(UserQueryBattleRecordByIdResponse::paramError);
    // The answer is parsed around the stored JSON, so the type has to be set after this.
    answer.Deserialize(R"({"code":0,"type":0,"battleRecord":)" + battle.Text(0) + "}");
    answer.Type = request.Type;
    return Done;
}

// Battles on one kind of map, or on all, and of one season.
std::string ChosenBattles() {
    // Builds a CASE that maps a battle's mode to a type of map. The first match wins, so unlike in
    // OfChosenKind, a mode that fits two predicates counts for the earlier one.
    std::string kind = "CASE";
    for (const auto& [isOfKind, type] : {std::pair(&IsRanked, MapType::Valley),
                                         {HasOneLane, MapType::Honor},
                                         {IsDuel, MapType::SingleWay1V1},
                                         {IsFireMatch, MapType::FireMatch5V5}})
        kind += Format(" WHEN mode IN ({0}) THEN {1}", JoinNumbers(NumbersOf(isOfKind)), int(type));
    // The format string completes the CASE: modes without a match become Dispute. A battle is
    // chosen if the requested type ?2 is either AllPVP or the battle's own type, so AllPVP
    // includes every mode.
    return Format("WITH chosen AS (SELECT * FROM fought WHERE role = ?1 AND ?2 IN ({0}, {1} ELSE {2} END) "
                  "AND day BETWEEN ?3 AND ?4) ",
                  int(MapType::AllPVP), kind, int(MapType::Dispute));
}

template <class Request, class Answer>
Code QueryStatistics(World& world, Connection& client, const Request& request, Answer& answer) {
    const std::pair<int, int> days = DaysOf(request.SeasonId);
    // Puts the same selection and parameters before each query, so that the totals, the heroes and
    // the latest battles all describe the same set.
    const auto query = [&](const char* select) {
        return world.database.Query(ChosenBattles() + select, RequestedRole(client, request),
                                    int(request.SType), days.first, days.second);
    };
    auto& statistics = answer.BattleStatistics;
    statistics.SType = decltype(statistics.SType)(request.SType);
    // In SQLite, total() gives 0 for no rows where sum() gives NULL. A battle with atOnce 5 counts
    // as a PentaKill alone, not also as a triple or quadra kill. The column honor is a set of
    // bits: 5 is 1 + 4 and adds to Mvp and BestAssists. Unlike in C++, & binds tighter than >
    // here, so no parentheses are needed.
    Rows sums =
        query("SELECT count(*), total(won), total(kills), total(deaths), total(assists), total(atOnce = 3), "
              "total(atOnce = 4), total(atOnce > 4), total(serial > 6), total(honor & 1), "
              "total(honor & 2 > 0), total(honor & 4 > 0), total(honor & 8 > 0), total(honor & 16 > 0), "
              "total(honor & 32 > 0), total(honor & 64 > 0), avg(score) FROM chosen");
    // An aggregate without GROUP BY yields exactly one row, even if no battle was chosen.
    sums.Next();
    // The fields must stay in the order of the selected columns, as they are matched by position.
    sums.Into(statistics.TotalTimes, statistics.WinTimes, statistics.TotalKill, statistics.TotalDead,
              statistics.TotalAssists, statistics.TripleKill, statistics.QuadraKill, statistics.PentaKill,
              statistics.Legendary, statistics.Mvp, statistics.MurderMachine, statistics.BestAssists,
              statistics.Destructor, statistics.RichestPeople, statistics.MvpOfFailSide, statistics.IronMan,
              statistics.Score);
    // One row for each hero played, the most played first: ORDER BY 2 refers to the count of
    // battles.
    for (Rows hero =
             query("SELECT hero, count(*), total(won), (SELECT points FROM mastery WHERE "
                   "mastery.role = ?1 AND mastery.hero = chosen.hero), (SELECT skin FROM heroSkins WHERE "
                   "heroSkins.role = ?1 AND heroSkins.hero = chosen.hero) FROM chosen "
                   "GROUP BY hero ORDER BY 2 DESC");
         hero.Next();) {
        auto& best = statistics.FirstThreeInfo.emplace_back();
        hero.Into(best.HeroId, best.TotalTimes, best.WinTimes, best.Mastery, best.SkinId);
        // A player without a stored skin for this hero is shown with the default one.
        if (!best.SkinId) best.SkinId = DefaultSkin(best.HeroId);
    }
    // The inner query takes the 20 latest battles before the outer one adds them up; a LIMIT
    // outside would apply to the single row of sums. With fewer battles, TotalTimes is below 20.
    Rows last = query("SELECT total(kills), total(deaths), total(assists), count(*), total(won) FROM "
                      "(SELECT * FROM chosen ORDER BY battle DESC LIMIT 20)");
    last.Next();
    auto& kda = statistics.KDA20;
    last.Into(kda.Kill, kda.Dead, kda.Assists, kda.TotalTimes, kda.WinTimes);
    return Done;
}

Code QueryRole(World& world, Connection& client, const UserGetRoleDetailRequest&,
               UserGetRoleDetailResponse& answer) {
    // Without a legion, the title keeps its default value.
    if (const auto member = MembershipOf(world.database, *client.role)) answer.LegionTitle = member->title;
    return Done;
}

const TableValue<int> reputationSkin(prizeTable, "reputationSkin");

// A skin for players who keep their reputation for the first three days.
Code QueryReputationAward(World& world, Connection& client, const GetReputationAwardInfoRequest&,
                          GetReputationAwardInfoResponse& answer) {
    constexpr int day = 24 * 60 * 60;
    const int skin = *reputationSkin;
    const int createdAt =
        Number(world.database.Query("SELECT createTime FROM roles WHERE id = ?", *client.role));
    answer.TargetReputation = 100;
    answer.SerialDay = 3 * day;
    answer.RestDayTip = day;
    answer.AwardSkin = skin;
    // As reputation can't be lost, the time it has been kept is the age of the role.
    answer.KeepSecs = int(SystemTime::UtcSeconds()) - createdAt;
    constexpr int awardActivityId = 2010;   // the reward is recorded among those of activities
    // SerialDay is in seconds, 3 * 86,400 = 259,200, so a role two days old (172,800) gets just
    // the information. So does one that has had the skin.
    if (answer.KeepSecs < answer.SerialDay || TimesTaken(world, *client.role, awardActivityId, skin))
        return Done;
    // Recorded first, so that the next query finds it and doesn't give the skin again.
    RecordTaken(world, *client.role, awardActivityId, skin, 0, 1);
    Give(world, *client.role, {GoodsKind::Skin, skin});
    return Done;
}

// ---- Equipment that players recommend for their heroes

constexpr int maxChanges = 3;   // per player and hero

Code QueryEquipment(World& world, Connection& client, const UserQueryHeroSuperiorityEquipRequest& request,
                    UserQueryHeroSuperiorityEquipResponse& answer) {
    answer.HeroId = request.HeroId;
    answer.LimitTimes = maxChanges;
    // Includes players who haven't recommended anything yet, as only players in the list can do so.
    Rows lists = world.database.Query(
        "SELECT role, items, times, count(battle), total(won) FROM "
        "(SELECT role, hero FROM ranked WHERE hero = ?1 AND won UNION SELECT role, hero FROM equipment "
        "WHERE hero = ?1) LEFT JOIN equipment USING (role, hero) LEFT JOIN ranked USING (role, hero) "
        "GROUP BY role ORDER BY 5 DESC, 4 LIMIT 50",
        request.HeroId);
    // The rows come with the most wins first and, among equals, the fewest battles first: 10 wins
    // of 12 precede 10 of 20.
    while (lists.Next()) {
        const Role role = lists.Number(0);
        // Read before the lookup below, which may skip the row.
        if (role == *client.role) answer.EditEquipTimes = int(lists.Number(2));
        const auto player = FindPlayer(world.database, role);
        if (!player) continue;
        auto& entry = answer.Res.emplace_back();
        Describe(*player, entry);
        entry.Equips = ParseNumbers(lists.Text(1));
        entry.WinTimes = int(lists.Number(4));
        // count(battle) ignores the NULLs of the left join, so it is 0 for a player without ranked
        // battles; the check avoids a division by zero.
        if (const auto battles = lists.Number(3)) entry.WinRate = float(entry.WinTimes) / float(battles);
    }
    return Done;
}

Code SetEquipment(World& world, Connection& client, const UserSetHeroSuperiorityEquipRequest& request,
                  UserSetHeroSuperiorityEquipResponse&) {
    constexpr std::size_t maxItems = 10;
    if (request.Equips.size() > maxItems || !IsHero(request.HeroId)) return Refused;
    // One statement both stores the list and enforces the limit. The first call inserts times = 1,
    // the next two raise it to 2 and 3, and a fourth fails the condition times < 3, changes no row
    // and is refused.
    return world.database.Do(
               "INSERT INTO equipment (role, hero, items, times) VALUES (?, ?, ?, 1) ON CONFLICT "
               "DO UPDATE SET items = excluded.items, times = times + 1 WHERE times < ?",
               *client.role, request.HeroId, JoinNumbers(request.Equips), maxChanges)
               ? Done
               : Refused;
}

// ---- Rewards for advertisements

constexpr int advertisementsPerDay = 5;

// Rows are kept by day, so the count starts afresh each day without a reset.
int WatchedToday(World& world, const Connection& client) {
    return Number(world.database.Query("SELECT times FROM adRewards WHERE role = ? AND day = ?", *client.role,
                                       Today()));
}

Code QueryAdvertisements(World& world, Connection& client, const GetAdRewardDataRequest&,
                         GetAdRewardDataResponse& answer) {
    answer.Times = WatchedToday(world, client);
    // The offer is shown as running for the whole year; the limit per day is checked when a reward
    // is claimed.
    answer.Start = YearBegin();
    answer.End = YearEnd();
    return Done;
}

Code RewardAdvertisement(World& world, Connection& client, const GetAdRewardRequest&,
                         GetAdRewardResponse& answer) {
    constexpr Goods gold{GoodsKind::Gold, 0, 100};
    // With 4 watched the request passes and the count becomes 5; the next one is refused.
    if (WatchedToday(world, client) >= advertisementsPerDay) return Refused;
    world.database.Do("INSERT INTO adRewards (role, day, times) VALUES (?, ?, 1) ON CONFLICT DO UPDATE SET "
                      "times = times + 1",
                      *client.role, Today());
    // Read again, so that the answer includes the advertisement just counted.
    answer.Times = WatchedToday(world, client);
    Describe(gold, answer.RewardArr.emplace_back());
    Give(world, *client.role, gold);
    return Done;
}

// The templates appear twice, once for the player's own request and once for the one that observes
// somebody. A new handler has to be added here to be reachable through BattlesServices.
constexpr Service services[] = {
    On<QueryRecords<UserQueryBattleRecordBookRequest, UserQueryBattleRecordBookResponse>>(),
    On<QueryRecords<ObserveBattleRecordBookRequest, ObserveBattleRecordBookResponse>>(),
    On<QueryRecord>(),
    On<QueryStatistics<UserQueryBattleStatisticsRequest, UserQueryBattleStatisticsResponse>>(),
    On<QueryStatistics<ObserveBattleStatisticsRequest, ObserveBattleStatisticsResponse>>(),
    Nothing<QueryRedInfoResponse>(),
    Nothing<QueryReputationRecordResponse>(),
    On<QueryReputationAward>(),
    On<QueryRole>(),

    On<QueryEquipment>(),
    On<SetEquipment>(),

    On<QueryAdvertisements>(),
    On<RewardAdvertisement>(),
};
}   // namespace

// The array has static storage, so the span stays valid for the whole run.
std::span<const Service> BattlesServices() { return services; }
}   // namespace DevServer
