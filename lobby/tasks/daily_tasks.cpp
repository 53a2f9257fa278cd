/*
 * Keeps the player's daily tasks and activity points, and works out which rewards are waiting.
 * Server messages enter through four public methods: a full answer or a reset replaces everything,
 * an upsert merges single tasks, and an activity update touches only points and boxes. Changes to
 * tasks end in SortTaskId, which rebuilds the display order and the list of waiting rewards from
 * dicDailyTasks. Screens learn of changes through the events raised afterwards.
 */
#include "lobby/tasks/daily_tasks.h"
#include "base/fatal_define.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/common/events.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/items/item_ids.h"
#include "lobby/items/reward_items.h"
#include "lobby/tasks/events.h"
#include "protocol/messages/tasks.h"

FIELDS(TaskItemData, FIELD(id), FIELD(name), FIELD(iconPath), FIELD(descripts), FIELD(function),
       FIELD(activeAward), FIELD(expAward), FIELD(condition))
FIELDS(TaskItemDataObject, FIELD(staticData))
FIELDS(RewardBoxItemData, FIELD(name), FIELD(iconPath), FIELD(describe), FIELD(activity), FIELD(reward))
FIELDS(RewardBoxItemDataObject, FIELD(boxItemData))

namespace Event = LobbyEvent;

std::string TaskItemData::Name() const { return LocalTextOr(name); }
std::string TaskItemData::Description() const { return LocalTextOr(descripts); }
std::string RewardBoxItemData::Name() const { return LocalTextOr(name); }
std::string RewardBoxItemData::Describe() const { return LocalTextOr(describe); }

const std::vector<RewardBoxItemData>& RewardBoxItemDataMgr::GetRewardBoxItemData() {
    // An empty table is reported as fatal and then loaded on the spot, so a caller that still gets
    // here may yet receive rows.
    if (All().empty()) {
        GameLogging::Fatal(FatalDefine::RewardBoxItemDataMgrNullException,
                           "The daily task box table isn't loaded");
        OnLoad();
    }
    return All();
}

const RewardBoxItemData* RewardBoxItemDataMgr::GetRewardBoxData(int index) {
    // The index is a position in the table, and WaitingRewardCount uses the same number for the
    // box's flag. The order of the rows therefore has to match the order of the server's bits.
    const auto& rows = GetRewardBoxItemData();
    return index >= 0 && index < int(rows.size()) ? &rows[index] : nullptr;
}

const TaskData* TaskDataMgr::Find(int id) const {
    const auto found = dicDailyTasks.find(id);
    return found == dicDailyTasks.end() ? nullptr : &found->second;
}

int TaskDataMgr::WaitingRewardCount() const {
    int waiting = int(TaskItemNumber.size());
    for (std::size_t i = 0; i < boxCount; ++i)
        if (const auto* const box = RewardBoxItemDataMgr::Instance().GetRewardBoxData(int(i)))
            waiting += activityExp >= box->activity && !lsActivityFlag[i];
    // A box counts when its points are reached and it isn't collected. With 60 points, boxes at
    // 20, 40 and 80, and the first one collected, only the second adds 1.
    return waiting;
}

void TaskDataMgr::Clear() {
    activityExp = 0;
    lsActivityFlag = {};
    dicDailyTasks.clear();
    TaskItemId.clear();
    TaskItemNumber.clear();
}

template <class List> void TaskDataMgr::TakeTasks(const List& tasks) {
    // Existing entries are overwritten and others stay, which is what an upsert needs; Replace
    // empties the map first.
    for (const auto& task : tasks) dicDailyTasks[task.Id] = {task.Id, task.Num, task.Flag};
    SortTaskId();
}

template <class M> void TaskDataMgr::Replace(const M& message) {
    dicDailyTasks.clear();
    // Points and boxes are set before TakeTasks, because that ends by raising LOBBY_RED_STATE and
    // WaitingRewardCount depends on them.
    activityExp = message.ActivityExp;
    ConvertDailyActivity(message.ActivityFlag);
    TakeTasks(message.DailyTasks);
}

void TaskDataMgr::ConvertDailyTaskData(const GameMsg::TaskQueryAllDailyTasksResponse& answer) {
    for (const RedPointType type : {RedPointType::TaskRed, RedPointType::TaskDayPoint})
        RedPointMgr::Instance().SetInitSourceRedData(type, RedPointInitStateSource::BusinessServer);
    Replace(answer);
    Raise(Event::LOBBY_CREATE_TASKDAY_SERVER);
}

void TaskDataMgr::UpsertDailyTaskData(const GameMsg::PushDailyTaskUpsert& push) {
    TakeTasks(push.DailyTasks);
    Raise(Event::REFRESH_DAILY_TASK);
}

void TaskDataMgr::ResetDailyTaskData(const GameMsg::PushDailyTaskReset& push) {
    Replace(push);
    Raise(Event::REFRESH_DAILY_TASK);
}

void TaskDataMgr::UpdateDailyActivity(const GameMsg::PushDailyActivityUpdate& push) {
    // The push may carry just one of the two values; the other keeps what it had.
    if (push.HasActivityExp) activityExp = push.ActivityExp;
    if (push.HasActivityFlag) ConvertDailyActivity(push.ActivityFlag);
    Raise(Event::REFRESH_DAILY_ACTIVITY);
    // Raised here because this path doesn't go through SortTaskId, and a new point total can make
    // a box ready.
    Raise(Event::LOBBY_RED_STATE);
}

void TaskDataMgr::ConvertDailyActivity(int activityFlag) {
    // Bit 0 is the first box: a flag of 5, binary 101, marks boxes 0 and 2 as collected. Higher
    // bits than boxCount are ignored.
    for (std::size_t box = 0; box < boxCount; ++box) lsActivityFlag[box] = activityFlag >> box & 1;
}

// Tasks with a waiting reward come first, those already collected last.
void TaskDataMgr::SortTaskId() {
    const std::vector<int>& ids = ItemIDDataMgr::Instance().TaskData();
    // Without ids both lists stay as they were and no red point event is raised.
    if (ids.empty()) return GameLogging::Error("There are no daily tasks");
    std::vector<int> waiting, open, done;
    // The ids come from the table, not from the server. A task the server hasn't mentioned is
    // shown as not complete, and one missing from the table is stored but never listed.
    for (const int id : ids) {
        const TaskData* const task = Find(id);
        const TaskState state = task ? task->flag : TaskState::NotComplete;
        if (state == TaskState::NotComplete) open.push_back(id);
        if (state == TaskState::CompleteNotGet) waiting.push_back(id);
        // Inserting at the front reverses this group: collected tasks 3, 5 and 8 are listed as 8,
        // 5, 3. The other two groups keep the table's order.
        if (state == TaskState::CompleteAndGet) done.insert(done.begin(), id);
    }
    TaskItemId = waiting;
    TaskItemId.insert(TaskItemId.end(), open.begin(), open.end());
    TaskItemId.insert(TaskItemId.end(), done.begin(), done.end());
    // Moved only now, since TaskItemId was built from a copy of it above.
    TaskItemNumber = std::move(waiting);
    Raise(Event::LOBBY_RED_STATE);
}

void TaskDayBusiness::OnStart() {
    Listen<&TaskDayBusiness::ShowTaskResultsHint>(Event::SHOW_DAILY_REWARD);
    Listen<&TaskDayBusiness::OnReward>(Event::GET_BOXITEM_REWARD);
}

void TaskDayBusiness::ShowTaskResultsHint() { GameUI::Window::Hint("Tip.GetSuccess"); }

void TaskDayBusiness::OnReward(const GameMsg::TaskRewardDailyActivityResponse& answer) {
    // The items come from the server's answer, not from the box table, so the window shows what
    // was really given.
    GameUI::Window::GetItemHint({.title = LocalText("WindowGetItem.Title.SussesGet"),
                                 .itemData = ItemHelper::CreateItems(answer.Rewards)});
}
