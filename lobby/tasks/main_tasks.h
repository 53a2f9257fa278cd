#pragma once
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "core/panels/windows/window_structs.h"
#include <map>

namespace GameMsg {
struct PushMainTaskUpsert;
struct TaskQueryAllMainTasksResponse;
}   // namespace GameMsg

// Where a task is done: rows of the table of jumps.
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

// The programme for the player's way up: what each account level opens, what it brings, and what is to be
// done there. Three tables have a file for each level that has something.
struct BaseMainTaskData {
    std::string title, description;   // keys; see below
    int level = 0;
    std::string iconPath;
    GotoType goToType{};
    HAS_FIELDS;
    std::string Title() const;   // in the player's language
    std::string Description() const;
};
using UnlockDataItem = BaseMainTaskData;   // something that opens
struct LevelRewardData : BaseMainTaskData {
    int goldReward = 0, moneyReward = 0;   // money is pebbles
    int propId = 0, propNum = 0;           // 0: no item
    int taskId = 0;
    HAS_FIELDS;
};
struct TaskRewardDataItem : LevelRewardData {
    int completeCount = 0;   // so often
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
// Null: that level has nothing.
struct UnlockFunctionDataMgr : RowFilesMgr<UnlockFunctionDataMgr, &UnlockFunctionDataObject::staticData>,
                               IReLoad {
    static constexpr const char *path =
                                    "Assets/EditorResources/configs/MainTask/UnlockFunction/unlock_{0}.asset",
                                *missing = "";
    bool NeedLoad() const override { return true; }
    const UnlockFunctionData* GetUnlockInfoByLevel(int level);
};
struct LevelRewardDataMgr : RowFilesMgr<LevelRewardDataMgr, &LevelRewardDataObject::staticData>, IReLoad {
    static constexpr const char *path =
                                    "Assets/EditorResources/configs/MainTask/LevelReward/reward_{0}.asset",
                                *missing = "";
    bool NeedLoad() const override { return true; }
    const LevelRewardData* GetLvRewardInfoByLevel(int level);
};
struct TaskRewardDataMgr : RowFilesMgr<TaskRewardDataMgr, &TaskRewardDataObject::staticData>, IReLoad {
    static constexpr const char *path = "Assets/EditorResources/configs/MainTask/TaskReward/task_{0}.asset",
                                *missing = "";
    bool NeedLoad() const override { return true; }
    const TaskRewardData* GetTaskRewardInfoByLevel(int level);
};

enum class MainTaskItemType : int { Unlock = 1, Level, Task };
enum class MainTaskItemState : int { NotComplete = 1, CompleteNotGet, CompleteAndGet };
enum class MainTaskFromType : int { None, Hero, RuneMaster, Goto };   // why the screen opens

// A line of the programme, with how far the player is.
struct MainTaskItemData {
    MainTaskItemType itemType{};
    TaskRewardDataItem task;   // of what opens only the first fields
    MainTaskItemState itemState = MainTaskItemState::NotComplete;
    int completeCur = 0;
    std::vector<GameUI::GetItemData> Rewards() const;
};

class MainTaskItemDataMgr : public TDataSingleton<MainTaskItemDataMgr>, public IReLoad, public IClear {
public:
    using Rows = std::vector<MainTaskItemData>;
    bool NeedLoad() const override { return true; }

    const std::vector<int>& Levels() const { return levels_; }   // that have something, the lowest first
    const Rows& GetItemDataByLevel(int level) const;
    bool IsTold() const { return told_; }   // the lobby has said how far he is

    int GetSimilarLevel(int level) const;   // the highest one up to there, or the first; 0: there are none
    int GetTitleLvItemIndex(int level) const;   // its place in the list; 0 also for others
    int GetCompleteNotGetCount() const;         // rewards that wait for the player
    int GetCompleteNotGet_MinLevel() const;     // where the first of them is; 0: there are none
    static int SeekForParam(int param);         // where he gets the card of that hero; 0: nowhere

    void initTaskNetWorkData(const GameMsg::TaskQueryAllMainTasksResponse& answer);
    void initTaskNetWorkData(const GameMsg::PushMainTaskUpsert& push);
    void Claim(const MainTaskItemData& task);
    void TaskFinish();   // the lobby has given what was claimed

    // What the next showing of the screen begins with.
    void SetMainTaskFromType(MainTaskFromType type, int param) { from_ = {type, param}; }
    int TakeFocusLevel(int playerLevel);

    std::vector<GameUI::GetItemData> recordLstGetItemData;   // of the last claim

    void Clear() override;

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    template <class Record> void SetData(const Record& told);
    template <class Use> void ForEachReachable(const Use& use) const;
    std::vector<int> levels_;
    std::map<int, Rows> rows_;   // by their levels
    bool told_ = false;
    struct {
        MainTaskFromType type{};
        int param = 0;
    } from_;
};

// Opens the screen where it tells how to get a hero.
class MainTaskBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnSpecialFromShow_Hero(int hero);
};
