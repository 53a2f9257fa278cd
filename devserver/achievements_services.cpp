#include "base/system_time.h"
#include "devserver/achievements.h"
#include "devserver/goods.h"
#include "devserver/ladder.h"
#include "devserver/service.h"
#include "protocol/messages/lobby_msg_proto.h"
#include "protocol/messages/nameplates.h"
#include "protocol/messages/role.h"
#include "protocol/messages/tasks.h"

namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;
using Id = ELobbyMsgProto;

constexpr const char *battlesWon = "SELECT total(won) FROM fought WHERE role = ?",
                     *heroesWon = "SELECT count(DISTINCT hero) FROM fought WHERE role = ? AND won",
                     *ownSkins = "SELECT count(*) FROM owned WHERE role = ? AND kind = 8 AND id % 100 != 0",
                     *friends = "SELECT count(*) FROM friends WHERE role = ?",
                     *ladderScore = "SELECT max(highest) FROM ladder WHERE role = ?";

// As in the client's tables. Achievements about the ladder count its levels.
constexpr struct {
    int id, type;
    const char* progress;
    int steps[3];
} achievements[] = {{21000, 1, "SELECT level FROM roles WHERE id = ?", {5, 15, 30}},
                    {21010, 1, "SELECT count(*) FROM fought WHERE role = ?", {10, 100, 500}},
                    {22000, 2, "SELECT count(*) FROM owned WHERE role = ? AND kind = 5", {4, 8, 16}},
                    {22010, 2, ownSkins, {2, 6, 16}},
                    {22020, 2, "SELECT count(*) FROM items WHERE role = ? AND kind = 4", {10, 30, 60}},
                    {23000, 3, friends, {3, 10, 30}},
                    {24000, 4, ladderScore, {7, 17, 26}},
                    {24010, 4, battlesWon, {1, 50, 200}},
                    {24020, 4, "SELECT count(*) FROM fought WHERE role = ? AND atOnce > 2", {1, 10, 50}},
                    {25000, 5, heroesWon, {3, 8, 16}}};

constexpr struct {
    int points, pebbles;
} rewards[] = {{10, 5}, {20, 10}, {50, 30}};   // for each step
constexpr int types = 5;

int Progress(World& world, Role role, const char* query) {
    const int number = Number(world.database.Query(query, role));
    return query == ladderScore ? Ladder::LevelOf(number) : number;
}

using Achievement = std::remove_cvref_t<decltype(*achievements)>;

// The highest value ever reached: friends may leave, and runes may be sold.
int BestProgress(World& world, Role role, const Achievement& achievement) {
    world.database.Do("INSERT INTO achieved (role, achievement, best) VALUES (?, ?, ?) ON CONFLICT DO UPDATE "
                      "SET best = excluded.best WHERE excluded.best > best",
                      role, achievement.id, Progress(world, role, achievement.progress));
    return Number(world.database.Query("SELECT best FROM achieved WHERE role = ? AND achievement = ?", role,
                                       achievement.id));
}

template <class Record>
void Describe(World& world, Role role, const Achievement& achievement, Record& record) {
    const int progress = BestProgress(world, role, achievement);
    record.Id = achievement.id;
    record.Num = progress;
    record.Level = int(std::ranges::count_if(achievement.steps, [&](int step) { return progress >= step; }));
    for (Rows reward = world.database.Query(
             "SELECT level FROM achievementRewards WHERE role = ? AND achievement = ?", role, achievement.id);
         reward.Next();)
        record.Flag |= 1 << (reward.Number(0) - 1);
}

template <class List> void DescribeAll(World& world, Role role, List& list) {
    for (const auto& achievement : achievements) Describe(world, role, achievement, AddTo(list));
}

template <class Record> void DescribeScore(World& world, Role role, int type, Record& record) {
    Rows sum = world.database.Query(
        "SELECT total(points) FROM achievementRewards WHERE role = ? AND type = ?", role, type);
    sum.Next();
    record.Sort = type;
    record.Score = int(sum.Number(0));
}

Code QueryAll(World& world, Connection& client, const TaskQueryAllAchievmentsRequest&,
              TaskQueryAllAchievmentsResponse& answer) {
    DescribeAll(world, *client.role, answer.Achievements);
    for (int type = 1; type <= types; ++type)
        DescribeScore(world, *client.role, type, AddTo(answer.AchievementScores));
    return Done;
}

bool TakeReward(World& world, Role role, int id, int level) {
    const auto* const achievement = std::ranges::find(achievements, id, &Achievement::id);
    if (achievement == std::end(achievements) || level < 1 || level > int(std::size(rewards)) ||
        BestProgress(world, role, *achievement) < achievement->steps[level - 1])
        return false;
    const auto& reward = rewards[level - 1];
    if (!world.database.Do(
            "INSERT OR IGNORE INTO achievementRewards (role, achievement, level, type, points) "
            "VALUES (?, ?, ?, ?, ?)",
            role, id, level, achievement->type, reward.points))
        return false;
    Give(world, role, {GoodsKind::Pebbles, 0, reward.pebbles});
    PushAchievementUpsert push;
    push.Clear();
    Describe(world, role, *achievement, AddTo(push.Achievements));
    Push(world, role, Id::PushAchievementUpsert, push);
    PushAchievementScoreUpsert score;
    score.Clear();
    DescribeScore(world, role, achievement->type, score);
    Push(world, role, Id::PushAchievementScoreUpsert, score);
    return true;
}

Code TakeOne(World& world, Connection& client, const TaskRewardAchievementRequest& request,
             TaskRewardAchievementResponse&) {
    return TakeReward(world, *client.role, request.AchiId, request.Level) ? Done : NothingToDo;
}

Code TakeAll(World& world, Connection& client, const AchievementsRewardRequest& request,
             AchievementsRewardResponse&) {
    bool anyTaken = false;
    for (const auto& achievement : request.Achievements)
        anyTaken |= TakeReward(world, *client.role, achievement.AchiId, achievement.Level);
    return anyTaken ? Done : NothingToDo;
}

Code QueryRank(World& world, Connection& client, const TaskGetAchievementRankInFriendsRequest&,
               TaskGetAchievementRankInFriendsResponse& answer) {
    Rows count = world.database.Query(
        "WITH points AS (SELECT id, (SELECT total(points) FROM achievementRewards WHERE role = id) AS score "
        "FROM roles) SELECT count(*) FROM points WHERE id IN (SELECT friend FROM friends WHERE role = ?1) "
        "AND "
        "score > (SELECT score FROM points WHERE id = ?1)",
        *client.role);
    count.Next();
    answer.Rank = int(count.Number(0)) + 1;
    return Done;
}

// ---- Medals

constexpr struct {
    int id;
    const char* progress;
    int neededCount;
} medals[] = {{1001, "SELECT total(won) FROM fought WHERE role = ? AND deaths = 0", 10},
              {1002, battlesWon, 50},
              {1003, friends, 10},
              {1004, heroesWon, 16},
              {1005, "SELECT count(*) FROM praises WHERE target = ?", 30},
              {1006, "SELECT count(*) FROM ladder WHERE role = ? AND highest >= 1750", 1}};

template <class List> void DescribeTasks(World& world, Role role, List& tasks) {
    for (const auto& medal : medals) {
        constexpr int taskIdFactor = 10;   // each medal has one task, whose id is ten times the medal's
        auto& task = AddTo(tasks);
        task.Id = medal.id * taskIdFactor;
        task.Num = std::min(Progress(world, role, medal.progress), medal.neededCount);
        if constexpr (requires { task.HasNum; }) task.HasNum = true;
    }
}

Code ChangeMedals(World& world, Connection& client, const ChangeMedalRequest& request, ChangeMedalResponse&) {
    constexpr std::size_t maxMedals = 3;
    const Role role = *client.role;
    for (const int id : request.Medal)
        if (!world.database.Query("SELECT 1 FROM medals WHERE role = ? AND medal = ?", role, id).Next())
            return Refused;
    if (request.Medal.size() > maxMedals) return Refused;
    world.database.Do("UPDATE medals SET place = 0 WHERE role = ?", role);
    for (int place = 1; const int id : request.Medal)
        world.database.Do("UPDATE medals SET place = ? WHERE role = ? AND medal = ?", place++, role, id);
    PushRoleUpdate push;
    push.Clear();
    push.HasMedal = true;
    push.Medal = request.Medal;
    Push(world, role, Id::PushRoleUpdate, push);
    return Done;
}

constexpr Service services[] = {
    On<QueryAll>(Id::TaskQueryAllAchievements), On<TakeOne>(Id::TaskRewardAchievement),
    On<TakeAll>(Id::TaskRewardAchievements),    On<QueryRank>(Id::GetAchievementRankInFriends),
    On<ChangeMedals>(Id::NamePlateChangeMedal),
};
}   // namespace

std::span<const Service> AchievementsServices() { return services; }

void TellAchievements(World& world, Role role) {
    const Connection* const client = world.Find(role);
    if (!client) return;   // the client requests them when it connects
    PushAchievementUpsert push;
    push.Clear();
    DescribeAll(world, role, push.Achievements);
    PushNews(world, role, Id::PushAchievementUpsert, push);
    PushMedalTaskUpsert tasks;
    tasks.Clear();
    DescribeTasks(world, role, tasks.MedalTasks);
    PushNews(world, role, Id::pushMedalTaskUpdate, tasks);
    if (client->hasRequestedMedals) GiveMedals(world, role);
}

void GiveMedals(World& world, Role role) {
    for (const auto& medal : medals) {
        if (Progress(world, role, medal.progress) < medal.neededCount) continue;
        PushMedalAdd push;
        push.Id = medal.id;
        push.Time = int(SystemTime::Utc() / 1000);
        if (world.database.Do("INSERT OR IGNORE INTO medals (role, medal, time) VALUES (?, ?, ?)", role,
                              push.Id, push.Time))
            Push(world, role, Id::pushMedalAdd, push);
    }
}

std::vector<int> ShownMedals(World& world, Role role) {
    std::vector<int> shown;
    for (Rows row =
             world.database.Query("SELECT medal FROM medals WHERE role = ? AND place ORDER BY place", role);
         row.Next();)
        shown.push_back(int(row.Number(0)));
    return shown;
}

void DescribeMedals(World& world, Role role, QueryNameplateDetailResponse& answer) {
    for (Rows row = world.database.Query("SELECT medal, time FROM medals WHERE role = ?", role);
         row.Next();) {
        auto& medal = AddTo(answer.Medals);
        row.Into(medal.Id, medal.Time);
    }
    DescribeTasks(world, role, answer.MedalTasks);
}
}   // namespace DevServer
