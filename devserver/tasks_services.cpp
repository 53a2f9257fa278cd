/*
 * Answers requests about daily tasks, level tasks, new players' tasks and the monthly tasks that
 * everyone shares. Progress is not stored here: queries count it anew from what the database holds
 * about battles, items, friends and so on. The only state written here is tasksTaken, with a row
 * for each claim under role, day and task. A claim checks progress, records itself with TakeOnce,
 * gives the goods and then pushes the new state to the player. The task tables are read once,
 * through TableValue, and the describing functions combine them with the counts for both answers
 * and pushes.
 */
#include "base/date_time.h"
#include "devserver/activities.h"
#include "devserver/goods.h"
#include "devserver/ladder.h"
#include "devserver/progress.h"
#include "devserver/service.h"
#include "devserver/tasks.h"
#include "protocol/messages/events.h"
#include "protocol/messages/task_states.h"
#include "protocol/messages/tasks.h"

namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;
using enum TaskState;

// Progress binds the role to ?1 and today to ?2 in each of these queries. One that does not depend
// on the day still has to use ?2, so it says "AND ?2", which is true for any day but 0.
constexpr const char* present = "SELECT 1 FROM roles WHERE id = ?1 AND ?2";
constexpr const char* ladderScore = "SELECT max(highest) FROM ladder WHERE role = ?1 AND ?2";
constexpr const char* battlesToday = "SELECT count(*) FROM fought WHERE role = ?1 AND day = ?2";
constexpr const char* battlesWon = "SELECT total(won) FROM fought WHERE role = ?1 AND ?2";

// Needs a task with a query; callers check MainTask::progress for null first.
int Progress(World& world, Role role, const Task& task) {
    const int number = Number(world.database.Query(task.progress, role, Today()));
    // Compares the pointers, not the text, so a task gets a ladder level instead of a raw score
    // only if its entry uses the constant ladderScore itself. Its target is then a level too.
    return task.progress == ladderScore ? Ladder::LevelOf(number) : number;
}

int LevelOf(World& world, Role role) {
    return Number(world.database.Query("SELECT level FROM roles WHERE id = ?", role));
}

// Daily tasks can be claimed once a day, those for all players together once a month, and all others only
// once: these are stored with day 0.
bool IsTaken(World& world, Role role, int day, int task) {
    return world.database
        .Query("SELECT 1 FROM tasksTaken WHERE role = ? AND day = ? AND task = ?", role, day, task)
        .Next();
}

// Checks and records a claim in one statement: a row that is already there is ignored, no row
// changes, and the result is false. This relies on role, day and task being unique together. As
// success marks the reward as claimed, call it last, after all other conditions, and give the
// goods only if it returns true.
bool TakeOnce(World& world, Role role, int day, int task) {
    return world.database.Do("INSERT OR IGNORE INTO tasksTaken (role, day, task) VALUES (?, ?, ?)", role, day,
                             task) > 0;
}

// State is a parameter because new players' tasks have their own enum for the flag.
template <class Record, class State> void Write(Record& record, int id, int progress, State state) {
    record.Id = id;
    record.Num = progress;
    record.Flag = state;
}

// ---- Daily tasks

struct DailyTask : Task {
    // The points add up to the day's activity once the task is claimed; exp is given directly by
    // TakeDaily.
    int points = 0, exp = 0;
    HAS_FIELDS;
};
FIELDS(DailyTask, COLUMN(id), COLUMN_AS("condition", target), COLUMN_AS("activeAward", points),
       COLUMN_AS("expAward", exp))

const Table<DailyTask> dailyTasks([] {
    // WithQueries throws if a file in this folder has an id that is not listed here, or a target
    // below 1. A new task file therefore needs an entry here, while an entry without a file does
    // nothing.
    return WithQueries(
        ReadTable<DailyTask>("configs/Item/Task/item_{0}.json"),
        {{31001, present},
         {31002, battlesToday},
         {31003, battlesToday},
         {31004, "SELECT total(won) FROM fought WHERE role = ?1 AND day = ?2"},
         {31005, "SELECT total(assists) FROM fought WHERE role = ?1 AND day = ?2"},
         {31006, "SELECT total(kills) FROM fought WHERE role = ?1 AND day = ?2"},
         {31007, "SELECT count(DISTINCT hero) FROM fought WHERE role = ?1 AND day = ?2"},
         {31008, "SELECT count(*) FROM tasksTaken WHERE role = ?1 AND day = ?2 AND task = 0"}});
});
// Shares the day's rows in tasksTaken with the boxes, 1 to 5, and the daily tasks, from 31001, so
// these numbers must stay apart. The query of task 31008 has this 0 written out, and must change
// with it.
constexpr int shared = 0;   // in the table of claimed rewards: the player has shared something

// The boxes that points open.
struct Box {
    int points = 0;
    HAS_FIELDS;
};
FIELDS(Box, COLUMN_AS("activity", points))

const Table<Box> boxes("configs/Item/RewardBox/RewardBox.json", "boxItemData");
// In the order of the boxes in the table, which only tells how many points each one needs. TakeBox
// uses the same index for both, so the table needs at least as many rows as there are entries
// here; at() throws otherwise.
constexpr Goods boxContents[] = {{GoodsKind::Gold, 0, 500},
                                 {GoodsKind::Item, GoldCard, 1},
                                 {GoodsKind::Pebbles, 0, 30},
                                 {GoodsKind::Item, GiftBox, 1},
                                 {GoodsKind::Diamonds, 0, 20}};

template <class Record> void Describe(World& world, Role role, const Task& task, Record& record) {
    // Capped at the target, so 5 battles for a target of 3 are shown as 3, and anything below the
    // target means that the task is not complete.
    const int progress = std::min(Progress(world, role, task), task.target);
    Write(record, task.id, progress,
          progress < task.target                   ? NotComplete
          : IsTaken(world, role, Today(), task.id) ? CompleteAndGet
                                                   : CompleteNotGet);
}

// Only claimed tasks count, not those that are merely complete. The sum starts again at 0 each
// day, because the claims are looked up under today's date.
int Activity(World& world, Role role) {
    int sum = 0;
    for (const DailyTask& task : *dailyTasks)
        if (IsTaken(world, role, Today(), task.id)) sum += task.points;
    return sum;
}

int TakenBoxes(World& world, Role role) {
    int flag = 0;
    // Box 1 is bit 0: if boxes 1 and 3 are claimed, the flag is 1 + 4 = 5.
    for (int box = 1; box <= int(std::size(boxContents)); ++box)
        flag |= IsTaken(world, role, Today(), box) << (box - 1);
    return flag;
}

void TellActivity(World& world, Role role) {
    PushDailyActivityUpdate push;
    push.ActivityExp = Activity(world, role);
    push.ActivityFlag = TakenBoxes(world, role);
    push.HasActivityExp = push.HasActivityFlag = true;
    PushNews(world, role, push);
}

Code QueryDaily(World& world, Connection& client, const TaskQueryAllDailyTasksRequest&,
                TaskQueryAllDailyTasksResponse& answer) {
    answer.ActivityExp = Activity(world, *client.role);
    answer.ActivityFlag = TakenBoxes(world, *client.role);
    for (const DailyTask& task : *dailyTasks)
        Describe(world, *client.role, task, answer.DailyTasks.emplace_back());
    return Done;
}

Code TakeDaily(World& world, Connection& client, const TaskRewardDailyTaskRequest& request,
               TaskRewardDailyTaskResponse&) {
    const Role role = *client.role;
    const auto task = std::ranges::find(*dailyTasks, request.TaskId, &DailyTask::id);
    // The order matters: an unknown id must be caught before the task is used, and TakeOnce must
    // come last, or an incomplete task would be recorded as claimed.
    if (task == dailyTasks->end() || Progress(world, role, *task) < task->target ||
        !TakeOnce(world, role, Today(), task->id))
        return NothingToDo;
    Give(world, role, {GoodsKind::Exp, 0, task->exp});
    // After TakeOnce, so that the activity in the push already includes this task's points.
    TellTasks(world, role);
    return Done;
}

Code TakeBox(World& world, Connection& client, const TaskRewardDailyActivityRequest& request,
             TaskRewardDailyActivityResponse& answer) {
    const Role role = *client.role;
    const int box = request.Level;
    // The range is checked before box - 1 is used as an index. Opening a box does not use up
    // points: the day's sum only has to reach what the box needs.
    if (box < 1 || box > int(std::size(boxContents)) || Activity(world, role) < boxes->at(box - 1).points ||
        !TakeOnce(world, role, Today(), box))
        return NothingToDo;
    Give(world, role, boxContents[box - 1]);
    DevServer::Describe(boxContents[box - 1], answer.Rewards.emplace_back());
    // A box changes only the activity flag, so the task lists are not sent again.
    TellActivity(world, role);
    return Done;
}

// Sharing again on the same day is also answered with Done, but changes nothing.
Code Share(World& world, Connection& client, const TaskCompleteActionRequest&, TaskCompleteActionResponse&) {
    CountShared(world, *client.role);
    return Done;
}

// ---- Tasks for each level: reaching it, and others that become available there

struct MainTask : Task {   // without a query if only the level counts
    // The level is needed for both kinds of task. The target, item and item count may be missing
    // in the file, and are 0 then.
    int level = 0, gold = 0, pebbles = 0, item = 0, itemCount = 0;
    HAS_FIELDS;
};
FIELDS(MainTask, COLUMN_AS("taskId", id), COLUMN(level), FIELD_AS("completeCount", target),
       COLUMN_AS("goldReward", gold), COLUMN_AS("moneyReward", pebbles), FIELD_AS("propId", item),
       FIELD_AS("propNum", itemCount))

const Table<MainTask> mainTasks([] {
    const std::map<int, const char*> queries{
        {11101, "SELECT count(*) FROM fought WHERE role = ?1 AND ?2"},
        {11102, battlesWon},
        {11103, "SELECT total(count) FROM items WHERE role = ?1 AND ?2 AND kind = 4"},
        {11104, "SELECT count(*) FROM owned WHERE role = ?1 AND ?2 AND kind = 5"},
        {11105, "SELECT count(*) FROM friends WHERE role = ?1 AND ?2"},
        {11106, battlesWon},
        {11107, "SELECT total(kills) FROM fought WHERE role = ?1 AND ?2"},
        {11121, ladderScore},
        {11109, "SELECT count(DISTINCT hero) FROM fought WHERE role = ?1 AND ?2 AND won"},
        {11110, "SELECT count(*) FROM fought WHERE role = ?1 AND ?2"}};
    // These tasks do not go through WithQueries, so their progress stays null. That is what marks
    // them as tasks for reaching a level, here and in HasLevelTask.
    auto tasks = ReadTable<MainTask>("configs/MainTask/LevelReward/reward_{0}.json");
    // Each of these files holds a list of tasks, hence the vector of vectors, which is flattened
    // behind the level rewards. Unlike those, each task here must have a query and a target of at
    // least 1.
    for (const auto& ofLevel :
         ReadTable<std::vector<MainTask>>("configs/MainTask/TaskReward/task_{0}.json", "staticData.taskList"))
        std::ranges::copy(WithQueries(ofLevel, queries), std::back_inserter(tasks));
    return tasks;
});

template <class List> void DescribeMain(World& world, Role role, List& list) {
    const int level = LevelOf(world, role);
    for (const MainTask& task : *mainTasks) {
        // Without a query, the number shown is the player's level. With one, both the count and
        // the level must suffice: at level 4, 5 battles for a target of 3 in a task of level 6 are
        // shown as 3, but not complete.
        const int progress = task.progress ? std::min(Progress(world, role, task), task.target) : level;
        Write(list.emplace_back(), task.id, progress,
              progress < task.target || level < task.level ? NotComplete
              : IsTaken(world, role, 0, task.id)           ? CompleteAndGet
                                                           : CompleteNotGet);
    }
}

Code QueryMain(World& world, Connection& client, const TaskQueryAllMainTasksRequest&,
               TaskQueryAllMainTasksResponse& answer) {
    DescribeMain(world, *client.role, answer.MainTasks);
    return Done;
}

Code TakeMain(World& world, Connection& client, const TaskRewardMainTaskRequest& request,
              TaskRewardMainTaskResponse&) {
    const Role role = *client.role;
    const auto task = std::ranges::find(*mainTasks, request.TaskId, &MainTask::id);
    // Checks again what DescribeMain tells the client, as the request itself proves nothing. The
    // day is 0, so the claim holds forever.
    if (task == mainTasks->end() || LevelOf(world, role) < task->level ||
        (task->progress && Progress(world, role, *task) < task->target) ||
        !TakeOnce(world, role, 0, task->id))
        return NothingToDo;
    Give(world, role, {GoodsKind::Gold, 0, task->gold});
    Give(world, role, {GoodsKind::Pebbles, 0, task->pebbles});
    // Also called for a task whose file names no item, with item 0 and count 0.
    Give(world, role, {GoodsKind::Item, task->item, task->itemCount});
    TellTasks(world, role);
    return Done;
}

// ---- Tasks for new players

constexpr int newbieTaskBase = 12000;   // plus the level: the id of its task

// The key of each row is the level that earns its gifts.
const Table<ActivityReward> newbieGifts("configs/activity/Activity_5_5.json", "data.rewardDataList");

template <class List> void DescribeNewbie(World& world, Role role, List& list) {
    using enum ENewBirdTaskFlag;
    for (const auto& [level, gifts] : *newbieGifts) {
        // Level 5 has the id 12005, for example. The base keeps these ids apart from the level
        // tasks, which are also claimed under day 0.
        const int id = newbieTaskBase + level;
        Write(list.emplace_back(), id, level,
              IsTaken(world, role, 0, id)     ? CompleteAndGet
              : LevelOf(world, role) >= level ? CompleteNotGet
                                              : NotComplete);
    }
}

Code QueryNewbie(World& world, Connection& client, const TaskQueryAllNewBirdTasksRequest&,
                 TaskQueryAllNewBirdTasksResponse& answer) {
    DescribeNewbie(world, *client.role, answer.NewBirdTasks);
    return Done;
}

Code TakeNewbie(World& world, Connection& client, const TaskRewardNewBirdTaskRequest& request,
                TaskRewardNewBirdTaskResponse&) {
    const Role role = *client.role;
    // TaskId is compared with the level here, while the claim is stored under the base plus the
    // level, where DescribeNewbie looks for it.
    const auto reward = std::ranges::find(*newbieGifts, request.TaskId, &ActivityReward::key);
    if (reward == newbieGifts->end() || LevelOf(world, role) < reward->key ||
        !TakeOnce(world, role, 0, newbieTaskBase + reward->key))
        return NothingToDo;
    for (const Goods& gift : reward->gifts) Give(world, role, gift);
    TellNewbieTasks(world, role);
    return Done;
}

// ---- Tasks for all players together, new each month. They start with some progress, and each battle counts
// for a thousand.

constexpr int initialProgress = 62'000, progressPerBattle = 1000, target = 100'000, ownTaskId = 13000;

// A step of the shared progress, and what each player can claim once it is reached.
struct Mark {
    int id, target;
    Goods goods;
};

const Table<Mark> marks([] {   // evenly spread
    const auto steps = ReadTable<Goods>(prizeTable, "together.steps");
    std::vector<Mark> all;
    for (const Goods& goods : steps) {
        const int number = int(all.size()) + 1;
        // Multiplies before dividing, so the last mark is exactly the target. Three steps would
        // give 33333, 66666 and 100000, with the ids 13001 to 13003; 13000 itself is the player's
        // own task.
        all.push_back({ownTaskId + number, target * number / int(steps.size()), goods});
    }
    return all;
});
const Table<Goods> ownReward(prizeTable, "together.taskReward");

int SharedProgress(World& world) {
    // A day is a number whose last two digits are the day of the month, so dividing it by 100
    // gives the month.
    Rows battleCount = world.database.Query("SELECT count(*) FROM fought WHERE day / 100 = ?", ThisMonth());
    // Ten battles make 72,000, and 38 reach the target; further ones change nothing.
    return std::min(initialProgress + progressPerBattle * Number(std::move(battleCount)), target);
}

// One battle in the month is enough. The flag does not depend on the shared progress, which
// TakeOwn checks separately.
template <class Record> void DescribeOwn(World& world, Role role, Record& record) {
    const int battleCount = Number(world.database.Query(
        "SELECT count(*) FROM fought WHERE role = ? AND day / 100 = ?", role, ThisMonth()));
    Write(record, ownTaskId, battleCount,
          IsTaken(world, role, ThisMonth(), ownTaskId) ? CompleteAndGet
          : battleCount > 0                            ? CompleteNotGet
                                                       : NotComplete);
}

Code QueryWorld(World& world, Connection& client, const GetWorldTaskInfoRequest&,
                GetWorldTaskInfoResponse& answer) {
    using std::chrono::days;
    const auto startOf = [](DateTime month) { return month.Date() - days(month.Day() - 1); };
    // Day 32 counted from the start of this month is in the next one, whatever the month's length:
    // 17 days after January 15 is February 1, and after February 15 it is March 4 or 3. startOf
    // then goes back to the first.
    const DateTime today = LobbyNow(), next = startOf(today + days(32 - today.Day()));
    constexpr const char* pattern = "yyyyMMdd'_'HHmmss";
    auto& task = answer.Res;
    task.OpenTime = startOf(today).ToString(pattern);
    task.EndTime = (next - std::chrono::seconds(1)).ToString(pattern);   // players only see the day
    task.CurrNum = SharedProgress(world);
    task.TargetNum = target;
    task.Desc = "Told.Together";
    task.Share = 1;
    for (const Goods& goods : *ownReward) {
        auto& reward = task.Reward.emplace_back();
        DevServer::Describe(goods, reward);
        reward.SpecialReward = reward.HasSpecialReward = goods.kind == GoodsKind::Hero;
    }
    for (const Mark& mark : *marks) {
        auto& entry = task.WorldTasks.emplace_back();
        entry.Id = mark.id;
        entry.Target = mark.target;
        // Only tells whether the mark is claimed; whether it is reached follows from Target and
        // CurrNum.
        entry.Flag = IsTaken(world, *client.role, ThisMonth(), mark.id);
        DevServer::Describe(mark.goods, entry.Reward.emplace_back());
    }
    DescribeOwn(world, *client.role, task.UserTask);
    return Done;
}

Code QueryTogether(World& world, Connection&, const GetWorldTaskProcessRequest&,
                   GetWorldTaskProcessResponse& answer) {
    answer.CurrNum = SharedProgress(world);
    return Done;
}

// Needs no battle of the player's own, only enough shared progress. A mark that is unknown, not
// reached or already claimed this month ends in NothingToDo.
Code TakeMark(World& world, Connection& client, const RewardWorIdTaskRequest& request,
              RewardWorIdTaskResponse& answer) {
    for (const Mark& mark : *marks)
        if (mark.id == request.NodeId && mark.target <= SharedProgress(world) &&
            TakeOnce(world, *client.role, ThisMonth(), mark.id)) {
            Give(world, *client.role, mark.goods);
            DevServer::Describe(mark.goods, answer.Reward.emplace_back());
            TellWorldTask(world, *client.role);
            return Done;
        }
    return NothingToDo;
}

Code TakeOwn(World& world, Connection& client, const RewardUserWorIdTaskRequest&,
             RewardUserWorIdTaskResponse& answer) {
    // Filled only to reuse the decision in DescribeOwn: CompleteNotGet rules out both a month
    // without battles and an earlier claim.
    GetWorldTaskInfoResponse::_UserTask task{};
    DescribeOwn(world, *client.role, task);
    if (task.Flag != CompleteNotGet || SharedProgress(world) < target ||
        !TakeOnce(world, *client.role, ThisMonth(), ownTaskId))
        return NothingToDo;
    for (const Goods& goods : *ownReward)
        DevServer::Describe(Give(world, *client.role, goods), answer.Reward.emplace_back());
    TellWorldTask(world, *client.role);
    return Done;
}

// A new request handler has to be added here to be part of what TasksServices returns.
constexpr Service services[] = {
    On<QueryDaily>(), On<TakeDaily>(),     On<TakeBox>(),     On<Share>(),
    On<QueryMain>(),  On<TakeMain>(),      On<QueryNewbie>(), On<TakeNewbie>(),
    On<QueryWorld>(), On<QueryTogether>(), On<TakeMark>(),    On<TakeOwn>(),
};
}   // namespace

std::span<const Service> TasksServices() { return services; }

bool HasLevelTask(int level) {
    // Tasks with a query also have a level, but only become available there, so they do not count.
    return std::ranges::any_of(*mainTasks,
                               [=](const MainTask& task) { return !task.progress && task.level == level; });
}

void CountShared(World& world, Role role) {
    // Only the first time in a day changes anything, so only then is there something to push.
    if (TakeOnce(world, role, Today(), shared)) TellTasks(world, role);
}

// Sends the flags of the marks and the player's own task, without the shared progress.
void TellWorldTask(World& world, Role role) {
    PushWorIdTaskUpsert push;
    push.HasUserTask = true;
    DescribeOwn(world, role, push.UserTask);
    for (const Mark& mark : *marks) {
        auto& entry = push.WorldTasks.emplace_back();
        entry.Id = mark.id;
        entry.Flag = IsTaken(world, role, ThisMonth(), mark.id);
    }
    PushNews(world, role, push);
}

void TellNewbieTasks(World& world, Role role) {
    PushNewBirdTaskUpsert push;
    DescribeNewbie(world, role, push.NewBirdTasks);
    PushNews(world, role, push);
}

// Sends full lists, not just what changed, in three pushes: daily tasks, activity and level tasks.
// Call it after the change is in the database, since all of it is counted anew.
void TellTasks(World& world, Role role) {
    PushDailyTaskUpsert dailyPush;
    for (const DailyTask& task : *dailyTasks)
        Describe(world, role, task, dailyPush.DailyTasks.emplace_back());
    PushNews(world, role, dailyPush);
    TellActivity(world, role);
    PushMainTaskUpsert mainPush;
    DescribeMain(world, role, mainPush.MainTasks);
    PushNews(world, role, mainPush);
}
}   // namespace DevServer
