#include "base/date_time.h"
#include "devserver/activities.h"
#include "devserver/goods.h"
#include "devserver/ladder.h"
#include "devserver/progress.h"
#include "devserver/service.h"
#include "devserver/tasks.h"
#include "protocol/messages/events.h"
#include "protocol/messages/lobby_msg_proto.h"
#include "protocol/messages/tasks.h"

namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;
using Id = ELobbyMsgProto;
enum State { Open, Claimable, Taken = 3 };

constexpr const char *present = "SELECT 1 FROM roles WHERE id = ?1 AND ?2",
                     *ladderScore = "SELECT max(highest) FROM ladder WHERE role = ?1 AND ?2",
                     *battlesToday = "SELECT count(*) FROM fought WHERE role = ?1 AND day = ?2",
                     *battlesWon = "SELECT total(won) FROM fought WHERE role = ?1 AND ?2";

// As in the client's tables: what is counted, for the role (and the day), and the target.
struct Task {
    int id;
    const char* progress;
    int target, activity, exp;
};

constexpr Task daily[] = {
    {31001, present, 1, 10, 100},
    {31002, battlesToday, 1, 25, 300},
    {31003, battlesToday, 3, 40, 600},
    {31004, "SELECT total(won) FROM fought WHERE role = ?1 AND day = ?2", 1, 35, 500},
    {31005, "SELECT total(assists) FROM fought WHERE role = ?1 AND day = ?2", 10, 25, 300},
    {31006, "SELECT total(kills) FROM fought WHERE role = ?1 AND day = ?2", 5, 25, 300},
    {31007, "SELECT count(DISTINCT hero) FROM fought WHERE role = ?1 AND day = ?2", 2, 25, 300},
    {31008, "SELECT count(*) FROM tasksTaken WHERE role = ?1 AND day = ?2 AND task = 0", 1, 10, 100},
};
constexpr int shared = 0;   // in the table of claimed rewards: the player has shared something

constexpr struct {
    int activity;
    Goods goods;
} boxes[] = {{30, {GoodsKind::Gold, 0, 500}},
             {60, {GoodsKind::Item, GoldCard, 1}},
             {90, {GoodsKind::Pebbles, 0, 30}},
             {120, {GoodsKind::Item, GiftBox, 1}},
             {150, {GoodsKind::Diamonds, 0, 20}}};

constexpr struct {
    Task task;
    int level, gold, pebbles;
} mainTasks[] = {
    {{11101, "SELECT count(*) FROM fought WHERE role = ?1 AND ?2", 1, 0, 0}, 1, 200, 0},
    {{11102, battlesWon, 1, 0, 0}, 2, 300, 0},
    {{11103, "SELECT total(count) FROM items WHERE role = ?1 AND ?2 AND kind = 4", 6, 0, 0}, 3, 0, 10},
    {{11104, "SELECT count(*) FROM owned WHERE role = ?1 AND ?2 AND kind = 5", 5, 0, 0}, 4, 500, 0},
    {{11105, "SELECT count(*) FROM friends WHERE role = ?1 AND ?2", 1, 0, 0}, 5, 0, 10},
    {{11106, battlesWon, 5, 0, 0}, 6, 600, 0},
    {{11107, "SELECT total(kills) FROM fought WHERE role = ?1 AND ?2", 30, 0, 0}, 7, 700, 0},
    {{11121, ladderScore, 7, 0, 0}, 8, 0, 30},
    {{11109, "SELECT count(DISTINCT hero) FROM fought WHERE role = ?1 AND ?2 AND won", 3, 0, 0}, 9, 900, 0},
    {{11110, "SELECT count(*) FROM fought WHERE role = ?1 AND ?2", 50, 0, 0}, 10, 1000, 50},
};
constexpr int levelTaskBase = 11000, levelTaskCount = lastLevelTask;   // plus the level: the id of its task

int Progress(World& world, Role role, const Task& task) {
    const int number = Number(world.database.Query(task.progress, role, Today()));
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

bool TakeOnce(World& world, Role role, int day, int task) {
    return world.database.Do("INSERT OR IGNORE INTO tasksTaken (role, day, task) VALUES (?, ?, ?)", role, day,
                             task) > 0;
}

template <class Record> void Write(Record& record, int id, int progress, int state) {
    record.Id = id;
    record.Num = progress;
    record.Flag = state;
}

// ---- Daily tasks

template <class Record> void Describe(World& world, Role role, const Task& task, Record& record) {
    const int progress = std::min(Progress(world, role, task), task.target);
    Write(record, task.id, progress,
          progress < task.target                   ? Open
          : IsTaken(world, role, Today(), task.id) ? Taken
                                                   : Claimable);
}

int Activity(World& world, Role role) {
    int sum = 0;
    for (const Task& task : daily)
        if (IsTaken(world, role, Today(), task.id)) sum += task.activity;
    return sum;
}

int TakenBoxes(World& world, Role role) {
    int flag = 0;
    for (int box = 1; box <= int(std::size(boxes)); ++box)
        flag |= IsTaken(world, role, Today(), box) << (box - 1);
    return flag;
}

void TellActivity(World& world, Role role) {
    PushDailyActivityUpdate push;
    push.ActivityExp = Activity(world, role);
    push.ActivityFlag = TakenBoxes(world, role);
    push.HasActivityExp = push.HasActivityFlag = true;
    PushNews(world, role, Id::PushDailyActivityUpdate, push);
}

Code QueryDaily(World& world, Connection& client, const TaskQueryAllDailyTasksRequest&,
                TaskQueryAllDailyTasksResponse& answer) {
    answer.ActivityExp = Activity(world, *client.role);
    answer.ActivityFlag = TakenBoxes(world, *client.role);
    for (const Task& task : daily) Describe(world, *client.role, task, AddTo(answer.DailyTasks));
    return Done;
}

Code TakeDaily(World& world, Connection& client, const TaskRewardDailyTaskRequest& request,
               TaskRewardDailyTaskResponse&) {
    const Role role = *client.role;
    const auto* const task = std::ranges::find(daily, request.TaskId, &Task::id);
    if (task == std::end(daily) || Progress(world, role, *task) < task->target ||
        !TakeOnce(world, role, Today(), task->id))
        return NothingToDo;
    Give(world, role, {GoodsKind::Exp, 0, task->exp});
    TellTasks(world, role);
    return Done;
}

Code TakeBox(World& world, Connection& client, const TaskRewardDailyActivityRequest& request,
             TaskRewardDailyActivityResponse& answer) {
    const Role role = *client.role;
    const int box = request.Level;
    if (box < 1 || box > int(std::size(boxes)) || Activity(world, role) < boxes[box - 1].activity ||
        !TakeOnce(world, role, Today(), box))
        return NothingToDo;
    Give(world, role, boxes[box - 1].goods);
    DevServer::Describe(boxes[box - 1].goods, AddTo(answer.Rewards));
    TellActivity(world, role);
    return Done;
}

Code Share(World& world, Connection& client, const TaskCompleteActionRequest&, TaskCompleteActionResponse&) {
    CountShared(world, *client.role);
    return Done;
}

// ---- Tasks for each level

template <class List> void DescribeMain(World& world, Role role, List& list) {
    const int level = LevelOf(world, role);
    for (int i = 1; i <= levelTaskCount; ++i) {
        const int id = levelTaskBase + i;
        Write(AddTo(list), id, level, level < i ? Open : IsTaken(world, role, 0, id) ? Taken : Claimable);
    }
    for (const auto& [task, neededLevel, gold, pebbles] : mainTasks) {
        const int progress = std::min(Progress(world, role, task), task.target);
        Write(AddTo(list), task.id, progress,
              progress < task.target || level < neededLevel ? Open
              : IsTaken(world, role, 0, task.id)            ? Taken
                                                            : Claimable);
    }
}

Code QueryMain(World& world, Connection& client, const TaskQueryAllMainTasksRequest&,
               TaskQueryAllMainTasksResponse& answer) {
    DescribeMain(world, *client.role, answer.MainTasks);
    return Done;
}

// Rewards for levels, besides gold and pebbles.
constexpr struct {
    int level;
    Goods goods;
} levelGoods[] = {{2, {GoodsKind::Item, GoldCard, 1}},
                  {4, {GoodsKind::Item, GiftBox, 1}},
                  {6, {GoodsKind::Item, PetStone, 10}},
                  {8, {GoodsKind::Item, BagOfGold, 2}},
                  {10, {GoodsKind::Item, Chest, 1}}};

Code TakeMain(World& world, Connection& client, const TaskRewardMainTaskRequest& request,
              TaskRewardMainTaskResponse&) {
    const Role role = *client.role;
    const int id = request.TaskId, level = LevelOf(world, role);
    TaskQueryAllMainTasksResponse tasks;
    tasks.Clear();
    DescribeMain(world, role, tasks.MainTasks);
    if (std::ranges::none_of(tasks.MainTasks,
                             [&](const auto& task) { return task.Id == id && task.Flag == Claimable; }) ||
        !TakeOnce(world, role, 0, id))
        return NothingToDo;
    if (const int reachedLevel = id - levelTaskBase; reachedLevel <= std::min(levelTaskCount, level)) {
        Give(world, role, {GoodsKind::Gold, 0, 100 * reachedLevel});
        Give(world, role, {GoodsKind::Pebbles, 0, 5 * (reachedLevel / 2)});
        for (const auto& [rewardLevel, goods] : levelGoods)
            if (rewardLevel == reachedLevel) Give(world, role, goods);
    }
    for (const auto& [task, neededLevel, gold, pebbles] : mainTasks)
        if (task.id == id) {
            Give(world, role, {GoodsKind::Gold, 0, gold});
            Give(world, role, {GoodsKind::Pebbles, 0, pebbles});
        }
    TellTasks(world, role);
    return Done;
}

// ---- Tasks for new players

constexpr int newbieTaskBase = 12000;   // plus the level: the id of its task

template <class List> void DescribeNewbie(World& world, Role role, List& list) {
    enum { NotComplete = 1, CompleteNotGet, CompleteAndGet };
    for (const auto& [level, goods] : newbieGifts) {
        const int id = newbieTaskBase + level;
        Write(AddTo(list), id, level,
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
    const auto* const gift = std::ranges::find(newbieGifts, request.TaskId, &NewbieGift::level);
    if (gift == std::end(newbieGifts) || LevelOf(world, role) < gift->level ||
        !TakeOnce(world, role, 0, newbieTaskBase + gift->level))
        return NothingToDo;
    Give(world, role, gift->goods);
    TellNewbieTasks(world, role);
    return Done;
}

// ---- Tasks for all players together, new each month. They start with some progress, and each battle counts
// for a thousand.

constexpr int initialProgress = 62'000, progressPerBattle = 1000, target = 100'000, ownTaskId = 13000;

constexpr struct {
    int id, target;
    Goods goods;
} marks[] = {{13001, 20'000, {GoodsKind::Gold, 0, 300}},
             {13002, 40'000, {GoodsKind::Item, GoldCard, 1}},
             {13003, 60'000, {GoodsKind::Pebbles, 0, 20}},
             {13004, 80'000, {GoodsKind::Item, GiftBox, 1}},
             {13005, 100'000, {GoodsKind::Diamonds, 0, 20}}};
constexpr Goods ownReward[] = {
    {GoodsKind::Hero, 1012}, {GoodsKind::Item, HeroChip, 20}, {GoodsKind::Gold, 0, 1000}};

int SharedProgress(World& world) {
    Rows battleCount = world.database.Query("SELECT count(*) FROM fought WHERE day / 100 = ?", ThisMonth());
    return std::min(initialProgress + progressPerBattle * Number(std::move(battleCount)), target);
}

template <class Record> void DescribeOwn(World& world, Role role, Record& record) {
    const int battleCount = Number(world.database.Query(
        "SELECT count(*) FROM fought WHERE role = ? AND day / 100 = ?", role, ThisMonth()));
    Write(record, ownTaskId, battleCount,
          IsTaken(world, role, ThisMonth(), ownTaskId) ? Taken
          : battleCount > 0                            ? Claimable
                                                       : Open);
}

Code QueryWorld(World& world, Connection& client, const GetWorldTaskInfoRequest&,
                GetWorldTaskInfoResponse& answer) {
    using std::chrono::days;
    const auto startOf = [](DateTime month) { return month.Date() - days(month.Day() - 1); };
    const DateTime today = LobbyNow(), next = startOf(today + days(32 - today.Day()));
    constexpr const char* pattern = "yyyyMMdd'_'HHmmss";
    auto& task = answer.Res;
    task.OpenTime = startOf(today).ToString(pattern);
    task.EndTime = (next - std::chrono::seconds(1)).ToString(pattern);   // players only see the day
    task.CurrNum = SharedProgress(world);
    task.TargetNum = target;
    task.Desc = "Told.Together";
    task.Share = 1;
    for (const Goods& goods : ownReward) {
        auto& reward = AddTo(task.Reward);
        DevServer::Describe(goods, reward);
        reward.SpecialReward = reward.HasSpecialReward = goods.kind == GoodsKind::Hero;
    }
    for (const auto& mark : marks) {
        auto& entry = AddTo(task.WorldTasks);
        entry.Id = mark.id;
        entry.Target = mark.target;
        entry.Flag = IsTaken(world, *client.role, ThisMonth(), mark.id);
        DevServer::Describe(mark.goods, AddTo(entry.Reward));
    }
    DescribeOwn(world, *client.role, task.UserTask);
    return Done;
}

Code QueryTogether(World& world, Connection&, const GetWorldTaskProcessRequest&,
                   GetWorldTaskProcessResponse& answer) {
    answer.CurrNum = SharedProgress(world);
    return Done;
}

Code TakeMark(World& world, Connection& client, const RewardWorIdTaskRequest& request,
              RewardWorIdTaskResponse& answer) {
    for (const auto& mark : marks)
        if (mark.id == request.NodeId && mark.target <= SharedProgress(world) &&
            TakeOnce(world, *client.role, ThisMonth(), mark.id)) {
            Give(world, *client.role, mark.goods);
            DevServer::Describe(mark.goods, AddTo(answer.Reward));
            TellWorldTask(world, *client.role);
            return Done;
        }
    return NothingToDo;
}

Code TakeOwn(World& world, Connection& client, const RewardUserWorIdTaskRequest&,
             RewardUserWorIdTaskResponse& answer) {
    GetWorldTaskInfoResponse::_UserTask task{};
    DescribeOwn(world, *client.role, task);
    if (task.Flag != Claimable || SharedProgress(world) < target ||
        !TakeOnce(world, *client.role, ThisMonth(), ownTaskId))
        return NothingToDo;
    for (const Goods& goods : ownReward)
        DevServer::Describe(Give(world, *client.role, goods), AddTo(answer.Reward));
    TellWorldTask(world, *client.role);
    return Done;
}

constexpr Service services[] = {
    On<QueryDaily>(Id::TaskQueryAllDailyTasks),
    On<TakeDaily>(Id::TaskRewardDailyTasks),
    On<TakeBox>(Id::TaskRewardDailyActivity),
    On<Share>(Id::TaskCompleteAction),
    On<QueryMain>(Id::TaskQueryAllMainTasks),
    On<TakeMain>(Id::TaskRewardMainTasks),
    On<QueryNewbie>(Id::TaskQueryAllNewBirdTasks),
    On<TakeNewbie>(Id::TaskRewardNewBirdTasks),
    On<QueryWorld>(Id::GetWorIdTaskInfo),
    On<QueryTogether>(Id::GetWorIdTaskProcess),
    On<TakeMark>(Id::RewardWorIdTask),
    On<TakeOwn>(Id::RewardUserWorIdTask),
};
}   // namespace

std::span<const Service> TasksServices() { return services; }

void CountShared(World& world, Role role) {
    if (TakeOnce(world, role, Today(), shared)) TellTasks(world, role);
}

void TellWorldTask(World& world, Role role) {
    PushWorIdTaskUpsert push;
    push.Clear();
    push.HasUserTask = true;
    DescribeOwn(world, role, push.UserTask);
    for (const auto& mark : marks) {
        auto& entry = AddTo(push.WorldTasks);
        entry.Id = mark.id;
        entry.Flag = IsTaken(world, role, ThisMonth(), mark.id);
    }
    PushNews(world, role, Id::PushWorIdTaskUpdate, push);
}

void TellNewbieTasks(World& world, Role role) {
    PushNewBirdTaskUpsert push;
    push.Clear();
    DescribeNewbie(world, role, push.NewBirdTasks);
    PushNews(world, role, Id::PushNewBirdTaskUpsert, push);
}

void TellTasks(World& world, Role role) {
    PushDailyTaskUpsert dailyPush;
    dailyPush.Clear();
    for (const Task& task : daily) Describe(world, role, task, AddTo(dailyPush.DailyTasks));
    PushNews(world, role, Id::PushDailyTaskUpsert, dailyPush);
    TellActivity(world, role);
    PushMainTaskUpsert mainPush;
    mainPush.Clear();
    DescribeMain(world, role, mainPush.MainTasks);
    PushNews(world, role, Id::PushMainTaskUpsert, mainPush);
}
}   // namespace DevServer
