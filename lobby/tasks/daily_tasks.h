#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include <array>
#include <map>

namespace GameMsg {
struct PushDailyActivityUpdate;
struct PushDailyTaskReset;
struct PushDailyTaskUpsert;
struct TaskQueryAllDailyTasksResponse;
struct TaskRewardDailyActivityResponse;
}   // namespace GameMsg

// What players can do each day, and what it brings.
struct TaskItemData {
    int id = 0;
    std::string name, descripts;   // keys; see below
    std::string iconPath;
    int function = 0;   // the jump to where it is done; 0: there is none
    int activeAward = 0, expAward = 0;
    int condition = 0;   // so often
    HAS_FIELDS;
    std::string Name() const;   // in the player's language
    std::string Description() const;
};
struct TaskItemDataObject {
    TaskItemData staticData;
    HAS_FIELDS;
};
struct TaskItemDataMgr : RowFilesMgr<TaskItemDataMgr, &TaskItemDataObject::staticData> {
    static constexpr const char *path = "Assets/EditorResources/configs/Item/Task/item_{0}.asset",
                                *missing = "";
    const TaskItemData* GetTaskItemData(int id) { return Get(id); }   // null: there is none
};

// The five boxes that activity opens.
struct RewardBoxItemData {
    std::string name, describe;   // keys; see below
    std::string iconPath;
    int activity = 0;   // opens it
    int reward = 0;     // the server's number of what is in it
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
    static constexpr const char *path = "Assets/EditorResources/configs/Item/RewardBox/RewardBox.asset",
                                *missing = "There are no boxes for the daily tasks {0}";
    const std::vector<RewardBoxItemData>& GetRewardBoxItemData();
    const RewardBoxItemData* GetRewardBoxData(int index);   // null: there is none
};

// How far the player is with a task.
struct TaskData {
    enum TaskState { NotComplete, CompleteNotGet, CompleteAndGet = 3 };
    int id = 0, num = 0, flag = NotComplete;
};

class TaskDataMgr : public TDataSingleton<TaskDataMgr>, public IClear {
public:
    static constexpr std::size_t boxes = 5;

    int activityExp = 0;                        // of this day
    std::array<bool, boxes> lsActivityFlag{};   // which boxes he has taken
    std::map<int, TaskData> dicDailyTasks;      // by their ids
    std::vector<int> TaskItemId;                // as they are shown
    std::vector<int> TaskItemNumber;            // those whose reward waits
    int Waiting() const;                        // rewards: of these, and boxes
    const TaskData* Find(int id) const;         // null: the lobby has told nothing of it

    void ConvertDailyTaskData(const GameMsg::TaskQueryAllDailyTasksResponse& answer);
    void UpsertDailyTaskData(const GameMsg::PushDailyTaskUpsert& push);
    void ResetDailyTaskData(const GameMsg::PushDailyTaskReset& push);
    void UpdateDailyActivity(const GameMsg::PushDailyActivityUpdate& push);

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    template <class M> void Replace(const M& told);
    template <class List> void Take(const List& tasks);
    void ConvertDailyActivity(int activityFlag);
    void SortTaskId();
};

// Shows what a claim has brought.
class TaskDayBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void ShowTaskResultsHint();
    void UpdateResults(const GameMsg::TaskRewardDailyActivityResponse& answer);
};
