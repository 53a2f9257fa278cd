#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include "core/panels/windows/window_structs.h"
#include "protocol/messages/task_states.h"
#include <vector>

namespace GameMsg {
struct PushNewBirdTaskUpsert;
struct TaskQueryAllNewBirdTasksResponse;
}   // namespace GameMsg

struct NewBirdTaskItem {
    int id = 0;
    int num = 0;   // identifies the task for new players' gifts
    ENewBirdTaskFlag flag{};
};

// The tasks of new players on their first levels. Their gifts are an activity in the lobby, which claims
// them: it sets RewardTaskID to the task's id, and RewardItemData to the rewards to show afterwards.
class NewBirdTaskDataMgr : public TDataSingleton<NewBirdTaskDataMgr>, public IClear {
public:
    int RewardTaskID = 0;   // 0: none is being claimed
    std::vector<GameUI::GetItemData> RewardItemData;

    int TaskItemCount() const { return int(taskItems_.size()); }
    NewBirdTaskItem* GetTaskItem(int id);   // null if there is none
    const NewBirdTaskItem* GetTaskItemByNum(int num) const;

    void OnQueryResponse(const GameMsg::TaskQueryAllNewBirdTasksResponse& answer);
    void OnTaskUpsert(const GameMsg::PushNewBirdTaskUpsert& push);
    void TaskFinish();
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::vector<NewBirdTaskItem> taskItems_;
};
