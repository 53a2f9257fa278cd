/*
 * Measures players' progress towards achievements and medals with one SQL query per task, and
 * hands out what they have earned. Two tables read from configuration files pair each task's
 * target with its query; Progress runs the query, and the describing functions turn the result
 * into protocol records. Achievements go by the best value ever reached and pay out when the
 * player asks, while medals go by the current value and are given by the server itself. The
 * achievementRewards and medals tables record what was given, and inserting there first is what
 * prevents giving it twice.
 */
#include "base/numbers.h"
#include "base/system_time.h"
#include "devserver/achievements.h"
#include "devserver/goods.h"
#include "devserver/ladder.h"
#include "devserver/service.h"
#include "devserver/tasks.h"
#include "protocol/limits.h"
#include "protocol/messages/nameplates.h"
#include "protocol/messages/role.h"
#include "protocol/messages/tasks.h"

namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;

constexpr const char* battlesWon = "SELECT total(won) FROM fought WHERE role = ?";
constexpr const char* heroesWon = "SELECT count(DISTINCT hero) FROM fought WHERE role = ? AND won";
// Ids that are multiples of 100 don't count: 10100 is left out, 10103 is counted.
constexpr const char* ownSkins = "SELECT count(*) FROM owned WHERE role = ? AND kind = 8 AND id % 100 != 0";
constexpr const char* friends = "SELECT count(*) FROM friends WHERE role = ?";
constexpr const char* ladderScore = "SELECT max(highest) FROM ladder WHERE role = ?";

// A step of an achievement, which has the achievement's id.
struct Step : Task {
    // The inherited target isn't read from the file; it is calculated from complete once the table
    // is loaded.
    int level = 0, type = 0, points = 0, pebbles = 0;
    std::string complete;   // the target: a number or, on the ladder, a rank
    HAS_FIELDS;
};
FIELDS(Step, COLUMN(id), COLUMN(level), COLUMN(type), COLUMN_AS("achievementRewardNum", points),
       COLUMN_AS("diamond", pebbles), COLUMN(complete))

// Reads a number or, for a rank like by:5, its level on the ladder: silver V is the fifth below level 12.
int ReadTarget(const std::string& text) {
    // Each number is one above the rank's highest level, so that the ranks join without a gap:
    // by:1 is 12 - 1 = 11, and hj:5 is 17 - 5 = 12.
    constexpr std::pair<std::string_view, int> ranks[] = {{"by:", 12}, {"hj:", 17}, {"bj:", 22},
                                                          {"zs:", 26}, {"wz:", 27}, {"yv:", 28}};
    // A rank without a readable number gives end - end = 0, just as unreadable plain text gives 0
    // below.
    for (const auto& [rank, end] : ranks)
        if (text.starts_with(rank)) return end - ParseNumber<int>(text.substr(rank.size())).value_or(end);
    return ParseNumber<int>(text).value_or(0);
}

const Table<Step> steps([] {
    auto all = ReadTable<Step>("configs/Item/Achievement/item_{0}.json", "achieveData");
    for (Step& step : all) step.target = ReadTarget(step.complete);
    // The queries are assigned by achievement id, so all steps of an achievement share one query
    // and differ only in their targets.
    return WithQueries(all, {{21000, "SELECT level FROM roles WHERE id = ?"},
                             {21010, "SELECT count(*) FROM fought WHERE role = ?"},
                             {22000, "SELECT count(*) FROM owned WHERE role = ? AND kind = 5"},
                             {22010, ownSkins},
                             {22020, "SELECT count(*) FROM items WHERE role = ? AND kind = 4"},
                             {23000, friends},
                             {24000, ladderScore},
                             {24010, battlesWon},
                             {24020, "SELECT count(*) FROM fought WHERE role = ? AND atOnce > 2"},
                             {25000, heroesWon}});
});
// Types are numbered from 1 to this; QueryAll reports a score for each of them.
constexpr int types = 5;

int Progress(World& world, Role role, const Task& task) {
    const int number = Number(world.database.Query(task.progress, role));
    // The ladder query yields a score, but ReadTarget expresses ranks as levels, so the score has
    // to be converted before the two can be compared.
    return task.progress == ladderScore ? Ladder::LevelOf(number) : number;
}

// The highest value ever reached: friends may leave, and runes may be sold.
int BestProgress(World& world, Role role, const Step& step) {
    // The row is created at the first look and afterwards only ever raised: with 12 friends and
    // later 9, best stays 12. Even describing an achievement therefore writes to the database, and
    // a peak counts only if something looked while it lasted.
    world.database.Do("INSERT INTO achieved (role, achievement, best) VALUES (?, ?, ?) ON CONFLICT DO UPDATE "
                      "SET best = excluded.best WHERE excluded.best > best",
                      role, step.id, Progress(world, role, step));
    return Number(
        world.database.Query("SELECT best FROM achieved WHERE role = ? AND achievement = ?", role, step.id));
}

// Describes the achievement that the step belongs to.
template <class Record> void Describe(World& world, Role role, const Step& step, Record& record) {
    const int progress = BestProgress(world, role, step);
    record.Id = step.id;
    record.Num = progress;
    // Counts the steps whose target is reached, whether or not their rewards were taken. With
    // targets 1, 10 and 50 and a progress of 12, the level is 2.
    record.Level = int(std::ranges::count_if(
        *steps, [&](const Step& each) { return each.id == step.id && progress >= each.target; }));
    // Sets one bit per reward taken, with level 1 in the lowest bit: levels 1 and 3 give 1 + 4 =
    // 5. Bits are only added, so the record has to start with an empty Flag.
    for (Rows reward = world.database.Query(
             "SELECT level FROM achievementRewards WHERE role = ? AND achievement = ?", role, step.id);
         reward.Next();)
        record.Flag |= 1 << (reward.Number(0) - 1);
}

template <class List> void DescribeAll(World& world, Role role, List& list) {
    // Level 1 stands for the whole achievement here, so that it is listed once and not once per
    // step. An achievement without a step of level 1 wouldn't appear.
    for (const Step& step : *steps)
        if (step.level == 1) Describe(world, role, step, list.emplace_back());
}

// Sums the points that were stored when rewards were taken. A step that is reached but not claimed
// adds nothing, and total() makes it 0 if there are no rows.
template <class Record> void DescribeScore(World& world, Role role, int type, Record& record) {
    record.Sort = type;
    record.Score = Number(world.database.Query(
        "SELECT total(points) FROM achievementRewards WHERE role = ? AND type = ?", role, type));
}

Code QueryAll(World& world, Connection& client, const TaskQueryAllAchievmentsRequest&,
              TaskQueryAllAchievmentsResponse& answer) {
    DescribeAll(world, *client.role, answer.Achievements);
    for (int type = 1; type <= types; ++type)
        DescribeScore(world, *client.role, type, answer.AchievementScores.emplace_back());
    return Done;
}

bool TakeReward(World& world, Role role, int id, int level) {
    const auto step =
        std::ranges::find_if(*steps, [=](const Step& each) { return each.id == id && each.level == level; });
    // The order matters: the step must exist before its target is read, and the insert comes last
    // because it already records the reward. If the row exists, the insert changes nothing and the
    // request is refused, so a repeated request can't pay twice.
    if (step == steps->end() || BestProgress(world, role, *step) < step->target ||
        !world.database.Do(
            "INSERT OR IGNORE INTO achievementRewards (role, achievement, level, type, points) "
            "VALUES (?, ?, ?, ?, ?)",
            role, id, level, step->type, step->points))
        return false;
    Give(world, role, {GoodsKind::Pebbles, 0, step->pebbles});
    // Both messages are built after the insert, so they already contain the new bit in Flag and
    // the new points.
    PushAchievementUpsert push;
    Describe(world, role, *step, push.Achievements.emplace_back());
    Push(world, role, push);
    PushAchievementScoreUpsert score;
    DescribeScore(world, role, step->type, score);
    Push(world, role, score);
    return true;
}

Code TakeOne(World& world, Connection& client, const TaskRewardAchievementRequest& request,
             TaskRewardAchievementResponse&) {
    return TakeReward(world, *client.role, request.AchiId, request.Level) ? Done : NothingToDo;
}

Code TakeAll(World& world, Connection& client, const AchievementsRewardRequest& request,
             AchievementsRewardResponse&) {
    bool anyTaken = false;
    // Unlike ||, the operator |= evaluates its right side even after a success, so every entry is
    // tried. One that can't be taken doesn't stop the others.
    for (const auto& achievement : request.Achievements)
        anyTaken |= TakeReward(world, *client.role, achievement.AchiId, achievement.Level);
    return anyTaken ? Done : NothingToDo;
}

Code QueryRank(World& world, Connection& client, const TaskGetAchievementRankInFriendsRequest&,
               TaskGetAchievementRankInFriendsResponse& answer) {
    // Only friends with strictly more points count, so equals share a rank: with scores 50, 40 and
    // 40, both players with 40 are second. Someone without friends is first. ?1 is used twice but
    // bound once.
    constexpr const char* countBetterFriends =
        "WITH points AS (SELECT id, (SELECT total(points) FROM achievementRewards WHERE role = id) AS score "
        "FROM roles) SELECT count(*) FROM points WHERE id IN (SELECT friend FROM friends WHERE role = ?1) "
        "AND score > (SELECT score FROM points WHERE id = ?1)";
    answer.Rank = 1 + Number(world.database.Query(countBetterFriends, *client.role));
    return Done;
}

// ---- Medals

struct MedalTask : Task {
    // The medal that the task earns. It has its own id, apart from the task's.
    int medal = 0;
    HAS_FIELDS;
};

// One entry of the manifest. The grouping is dropped when loading, as the code below needs just a
// flat list of tasks.
struct Medal {
    std::vector<MedalTask> tasks;
    HAS_FIELDS;
};
FIELDS(MedalTask, COLUMN_AS("taskID", id), COLUMN_AS("targetMedal", medal), COLUMN_AS("totalNum", target))
FIELDS(Medal, COLUMN_AS("taskData", tasks))

const Table<MedalTask> medalTasks([] {
    std::vector<MedalTask> tasks;
    for (const Medal& medal : ReadTable<Medal>("configs/Item/np_medal/MedalTaskManifest.json", "medalToTask"))
        std::ranges::copy(medal.tasks, std::back_inserter(tasks));
    // Unlike achievements, these are measured afresh each time without keeping the best value.
    // Progress may fall again, but a medal already given stays in the medals table.
    return WithQueries(tasks, {{10010, "SELECT total(won) FROM fought WHERE role = ? AND deaths = 0"},
                               {10020, battlesWon},
                               {10030, friends},
                               {10040, heroesWon},
                               {10050, "SELECT count(*) FROM praises WHERE target = ?"},
                               {10060, "SELECT count(*) FROM ladder WHERE role = ? AND highest >= 1750"}});
});

template <class List> void DescribeTasks(World& world, Role role, List& list) {
    for (const MedalTask& task : *medalTasks) {
        auto& entry = list.emplace_back();
        entry.Id = task.id;
        // Capped, so that 130 of 100 is shown as 100.
        entry.Num = std::min(Progress(world, role, task), task.target);
        // Only some of the record types that use this template have the flag; for the others this
        // line isn't compiled.
        if constexpr (requires { entry.HasNum; }) entry.HasNum = true;
    }
}

// All checks come before the first update, so a refused request leaves the shown medals as they
// were. An empty list is accepted and hides all of them.
Code ChangeMedals(World& world, Connection& client, const ChangeMedalRequest& request, ChangeMedalResponse&) {
    const Role role = *client.role;
    for (const int id : request.Medal)
        if (!world.database.Query("SELECT 1 FROM medals WHERE role = ? AND medal = ?", role, id).Next())
            return Refused;
    if (request.Medal.size() > maxMedals) return Refused;
    // Place 0 means not shown. Everything is cleared first, so medals missing from the request
    // disappear; the rest are numbered from 1 in the order of the request.
    world.database.Do("UPDATE medals SET place = 0 WHERE role = ?", role);
    for (int place = 1; const int id : request.Medal)
        world.database.Do("UPDATE medals SET place = ? WHERE role = ? AND medal = ?", place++, role, id);
    PushRoleUpdate push;
    push.HasMedal = true;
    push.Medal = request.Medal;
    Push(world, role, push);
    return Done;
}

constexpr Service services[] = {
    On<QueryAll>(), On<TakeOne>(), On<TakeAll>(), On<QueryRank>(), On<ChangeMedals>(),
};
}   // namespace

std::span<const Service> AchievementsServices() { return services; }

void TellAchievements(World& world, Role role) {
    const Connection* const client = world.Find(role);
    if (!client) return;   // the client requests them when it connects
    PushAchievementUpsert push;
    DescribeAll(world, role, push.Achievements);
    PushNews(world, role, push);
    PushMedalTaskUpsert tasks;
    DescribeTasks(world, role, tasks.MedalTasks);
    PushNews(world, role, tasks);
    // Until the client has asked for its medals, none are given from here.
    if (client->hasRequestedMedals) GiveMedals(world, role);
}

// May be called as often as needed: the insert changes nothing for a medal the player already has,
// so its first date is kept and no second message is sent.
void GiveMedals(World& world, Role role) {
    for (const MedalTask& task : *medalTasks) {
        if (Progress(world, role, task) < task.target) continue;
        PushMedalAdd push;
        push.Id = task.medal;
        push.Time = int(SystemTime::UtcSeconds());
        if (world.database.Do("INSERT OR IGNORE INTO medals (role, medal, time) VALUES (?, ?, ?)", role,
                              push.Id, push.Time))
            Push(world, role, push);
    }
}

std::vector<int> ShownMedals(World& world, Role role) {
    std::vector<int> shown;
    // The bare place in the condition leaves out rows with place 0, which ChangeMedals uses for
    // hidden medals.
    for (Rows row =
             world.database.Query("SELECT medal FROM medals WHERE role = ? AND place ORDER BY place", role);
         row.Next();)
        shown.push_back(int(row.Number(0)));
    return shown;
}

void DescribeMedals(World& world, Role role, QueryNameplateDetailResponse& answer) {
    // Lists all medals the player owns, hidden ones included, in no particular order.
    for (Rows row = world.database.Query("SELECT medal, time FROM medals WHERE role = ?", role);
         row.Next();) {
        auto& medal = answer.Medals.emplace_back();
        row.Into(medal.Id, medal.Time);
    }
    DescribeTasks(world, role, answer.MedalTasks);
}
}   // namespace DevServer
