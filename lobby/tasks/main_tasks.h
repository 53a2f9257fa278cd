#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "core/panels/windows/window_structs.h"
#include <map>

namespace GameMsg {
struct PushMainTaskUpsert;
struct TaskQueryAllMainTasksResponse;
}   // namespace GameMsg

// Where a task is done: rows in the table of jumps.
enum class GotoType : int {
    None,
    Match_ThreeWay5v5,
    Match_Melee = 3,
    HeroManual = 5,
    Match_Rank,
    Friend,
    Shop_Hero,
    WarPreparedness_Equip,
    Pet,
    Rune_Combine,
    Shop_Skin,
    Rune_Inlay_Fire = 21,
    Rune_Inlay_Wind,
    WarPreparedness_Talent_Smite = 41,
    WarPreparedness_Talent_Exhaust,
    WarPreparedness_Talent_Wild,
    WarPreparedness_Talent_Ghost,
    WarPreparedness_Talent_Dizzy,
    WarPreparedness_Talent_Popin,
    WarPreparedness_Talent_Ignite,
    WarPreparedness_Talent_Clean,
    WarPreparedness_Talent_Transfer
};

// The main tasks: for each account level, what it unlocks, its reward, and its tasks. Each of the three
// tables has a file for every level with an entry.
struct BaseMainTaskData {
    std::string title, description;   // keys, translated below
    int level = 0;
    std::string iconPath;
    GotoType goToType{};
    HAS_FIELDS;
    std::string Title() const;   // in the player's language
    std::string Description() const;
};

using UnlockDataItem = BaseMainTaskData;   // something that is unlocked

struct LevelRewardData : BaseMainTaskData {
    int goldReward = 0, moneyReward = 0;   // money is pebbles
    int propId = 0, propNum = 0;           // 0: no item
    int taskId = 0;
    HAS_FIELDS;
};

struct TaskRewardDataItem : LevelRewardData {
    int completeCount = 0;   // how often it has to be done
    HAS_FIELDS;
};

struct UnlockFunctionData {
    std::vector<UnlockDataItem> unlockList;
    HAS_FIELDS;
};

struct UnlockFunctionDataObject {
    UnlockFunctionData staticData;
    HAS_FIELDS;
};

struct LevelRewardDataObject {
    LevelRewardData staticData;
    HAS_FIELDS;
};

struct TaskRewardData {
    std::vector<TaskRewardDataItem> taskList;
    HAS_FIELDS;
};

struct TaskRewardDataObject {
    TaskRewardData staticData;
    HAS_FIELDS;
};

// These return null for a level without an entry.
struct UnlockFunctionDataMgr : RowFilesMgr<UnlockFunctionDataMgr, &UnlockFunctionDataObject::staticData>,
                               IReLoad {
    static constexpr const char* path =
        "Assets/EditorResources/configs/MainTask/UnlockFunction/unlock_{0}.asset";
    bool NeedLoad() const override { return true; }
    const UnlockFunctionData* GetUnlockInfoByLevel(int level);
};

struct LevelRewardDataMgr : RowFilesMgr<LevelRewardDataMgr, &LevelRewardDataObject::staticData>, IReLoad {
    static constexpr const char* path =
        "Assets/EditorResources/configs/MainTask/LevelReward/reward_{0}.asset";
    bool NeedLoad() const override { return true; }
    const LevelRewardData* GetLvRewardInfoByLevel(int level);
};

struct TaskRewardDataMgr : RowFilesMgr<TaskRewardDataMgr, &TaskRewardDataObject::staticData>, IReLoad {
    static constexpr const char* path = "Assets/EditorResources/configs/MainTask/TaskReward/task_{0}.asset";
    bool NeedLoad() const override { return true; }
    const TaskRewardData* GetTaskRewardInfoByLevel(int level);
};

enum class MainTaskItemType : int { Unlock = 1, Level, Task };
enum class MainTaskItemState : int { NotComplete = 1, CompleteNotGet, CompleteAndGet };
enum class MainTaskFromType : int { None, Hero, RuneMaster, Goto };   // why the screen was opened

// A row of the main tasks, with the player's progress.
struct MainTaskItemData {
    MainTaskItemType itemType{};
    TaskRewardDataItem task;   // for Unlock, only the base's fields are set
    MainTaskItemState itemState = MainTaskItemState::NotComplete;
    int completeCur = 0;
    std::vector<GameUI::GetItemData> Rewards() const;
};

class MainTaskItemDataMgr : public TDataSingleton<MainTaskItemDataMgr>, public IReLoad, public IClear {
public:
    using Rows = std::vector<MainTaskItemData>;
    bool NeedLoad() const override { return true; }

    const std::vector<int>& Levels() const { return levels_; }   // levels with entries, lowest first
    const Rows& GetItemDataByLevel(int level) const;
    bool HasProgress() const { return hasProgress_; }   // the lobby has sent the player's progress

    int NearestLevel(int level) const;          // the highest up to there, else the lowest; 0: none
    int GetTitleLvItemIndex(int level) const;   // index in Levels(); 0 also if not found
    int GetCompleteNotGetCount() const;         // number of waiting rewards
    int GetCompleteNotGet_MinLevel() const;     // the lowest level with a waiting reward; 0 if there is none
    static int SeekForParam(int param);         // the level that gives that hero's card; 0 if there is none

    void initTaskNetWorkData(const GameMsg::TaskQueryAllMainTasksResponse& answer);
    void initTaskNetWorkData(const GameMsg::PushMainTaskUpsert& push);
    void Claim(const MainTaskItemData& task);
    void TaskFinish();   // called when the lobby has granted the claimed reward

    // Decides what the screen shows first when it opens next.
    void SetMainTaskFromType(MainTaskFromType type, int param) { from_ = {type, param}; }
    int TakeFocusLevel(int playerLevel);

    std::vector<GameUI::GetItemData> recordLstGetItemData;   // rewards of the last claim

    void Clear() override;

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    template <class Record> void SetData(const Record& record);
    template <class Use> void ForEachReachable(const Use& use) const;
    std::vector<int> levels_;
    std::map<int, Rows> rows_;   // by level
    bool hasProgress_ = false;

    struct {
        MainTaskFromType type{};
        int param = 0;
    } from_;
};

// Opens the screen at the level where a hero can be obtained.
class MainTaskBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnSpecialFromShow_Hero(int hero);
};
