#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "protocol/messages/task_states.h"
#include <array>
#include <map>

namespace GameMsg {
struct PushDailyActivityUpdate;
struct PushDailyTaskReset;
struct PushDailyTaskUpsert;
struct TaskQueryAllDailyTasksResponse;
struct TaskRewardDailyActivityResponse;
}   // namespace GameMsg

// A daily task and its reward.
struct TaskItemData {
    int id = 0;
    std::string name, descripts;   // keys, translated below
    std::string iconPath;
    int function = 0;   // a jump to where it is done; 0: none
    int activeAward = 0, expAward = 0;
    int condition = 0;   // how often it has to be done
    HAS_FIELDS;
    std::string Name() const;   // in the player's language
    std::string Description() const;
};

struct TaskItemDataObject {
    TaskItemData staticData;
    HAS_FIELDS;
};

struct TaskItemDataMgr : RowFilesMgr<TaskItemDataMgr, &TaskItemDataObject::staticData> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/Task/item_{0}.asset";
    const TaskItemData* GetTaskItemData(int id) { return Get(id); }   // null if there is none
};

// The five boxes that activity points open.
struct RewardBoxItemData {
    std::string name, describe;   // keys, translated below
    std::string iconPath;
    int activity = 0;   // points needed
    int reward = 0;     // the server's id for its contents
    HAS_FIELDS;
    std::string Name() const;   // in the player's language
    std::string Describe() const;
};

struct RewardBoxItemDataObject {
    std::vector<RewardBoxItemData> boxItemData;
    HAS_FIELDS;
};

struct RewardBoxItemDataMgr
    : TableMgr<RewardBoxItemDataMgr, &RewardBoxItemDataObject::boxItemData, &RewardBoxItemData::activity> {
    static constexpr const char* path = "Assets/EditorResources/configs/Item/RewardBox/RewardBox.asset";
    const std::vector<RewardBoxItemData>& GetRewardBoxItemData();
    const RewardBoxItemData* GetRewardBoxData(int index);   // null if there is none
};

// The player's progress in a task.
struct TaskData {
    int id = 0, num = 0;
    TaskState flag{};
};

class TaskDataMgr : public TDataSingleton<TaskDataMgr>, public IClear {
public:
    static constexpr std::size_t boxCount = 5;

    int activityExp = 0;                           // today's points
    std::array<bool, boxCount> lsActivityFlag{};   // the boxes already collected
    std::map<int, TaskData> dicDailyTasks;         // by id
    std::vector<int> TaskItemId;                   // in display order
    std::vector<int> TaskItemNumber;               // ids of tasks with a waiting reward
    int WaitingRewardCount() const;                // including boxes
    const TaskData* Find(int id) const;            // null if the lobby hasn't sent anything about it

    void ConvertDailyTaskData(const GameMsg::TaskQueryAllDailyTasksResponse& answer);
    void UpsertDailyTaskData(const GameMsg::PushDailyTaskUpsert& push);
    void ResetDailyTaskData(const GameMsg::PushDailyTaskReset& push);
    void UpdateDailyActivity(const GameMsg::PushDailyActivityUpdate& push);

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    template <class M> void Replace(const M& message);
    template <class List> void TakeTasks(const List& tasks);
    void ConvertDailyActivity(int activityFlag);
    void SortTaskId();
};

// Shows the rewards after they are collected.
class TaskDayBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void ShowTaskResultsHint();
    void OnReward(const GameMsg::TaskRewardDailyActivityResponse& answer);
};
