/*
 * Keeps the list of new players' tasks in step with the lobby. A full answer replaces the list, a
 * push overwrites only entries whose id is already in it, and a granted claim marks its task as
 * collected. A push that comes before the first full answer therefore changes nothing.
 */
#include "lobby/tasks/newbie_tasks.h"
#include "protocol/messages/tasks.h"

NewBirdTaskItem* NewBirdTaskDataMgr::GetTaskItem(int id) {
    const auto found = std::ranges::find(taskItems_, id, &NewBirdTaskItem::id);
    return found == taskItems_.end() ? nullptr : &*found;
}

const NewBirdTaskItem* NewBirdTaskDataMgr::GetTaskItemByNum(int num) const {
    const auto found = std::ranges::find(taskItems_, num, &NewBirdTaskItem::num);
    return found == taskItems_.end() ? nullptr : &*found;
}

void NewBirdTaskDataMgr::OnQueryResponse(const GameMsg::TaskQueryAllNewBirdTasksResponse& answer) {
    taskItems_.clear();
    for (const auto& task : answer.NewBirdTasks) taskItems_.push_back({task.Id, task.Num, task.Flag});
}

void NewBirdTaskDataMgr::OnTaskUpsert(const GameMsg::PushNewBirdTaskUpsert& push) {
    for (const auto& entry : push.NewBirdTasks)
        if (NewBirdTaskItem* const task = GetTaskItem(entry.Id)) *task = {entry.Id, entry.Num, entry.Flag};
}

void NewBirdTaskDataMgr::TaskFinish() {
    // Taking the id also resets it to 0, so the claim counts as finished even when its task is no
    // longer in the list.
    if (NewBirdTaskItem* const task = GetTaskItem(std::exchange(RewardTaskID, 0)))
        task->flag = ENewBirdTaskFlag::CompleteAndGet;
}

void NewBirdTaskDataMgr::Clear() {
    taskItems_.clear();
    RewardTaskID = 0;
    RewardItemData.clear();
}
