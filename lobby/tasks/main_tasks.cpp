/*
 * Builds the list of main task entries for each player level and tracks their progress. OnLoad
 * joins three tables (unlocked functions, level rewards, tasks) into rows_, and server records
 * then fill in state and count by task id. Counting, finding the level to show and collecting all
 * read these rows. Claim sends a request, and TaskFinish, run for its answer, marks the entry as
 * collected and records the rewards. MainTaskBusiness opens the panel for a given hero, leaving
 * the source to be used up by TakeFocusLevel.
 */
#include "lobby/tasks/main_tasks.h"
#include "base/fatal_define.h"
#include "core/app/core_util.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "engine/text/localization.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/items/item_ids.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/items/reward_items.h"
#include "lobby/tasks/events.h"
#include "lobby/tasks/screens/lobby_task_panels.h"
#include "net/ask_lobby.h"
#include "platform/sdk/client_op_record_util.h"
#include "protocol/messages/task_states.h"
#include "protocol/messages/tasks.h"

using namespace GameUI;

FIELDS(BaseMainTaskData, FIELD(title), FIELD(level), FIELD(iconPath), FIELD(description), FIELD(goToType))
FIELDS_ON(LevelRewardData, BaseMainTaskData, FIELD(goldReward), FIELD(moneyReward), FIELD(propId),
          FIELD(propNum), FIELD(taskId))
FIELDS_ON(TaskRewardDataItem, LevelRewardData, FIELD(completeCount))
FIELDS(UnlockFunctionData, FIELD(unlockList))
FIELDS(UnlockFunctionDataObject, FIELD(staticData))
FIELDS(LevelRewardDataObject, FIELD(staticData))
FIELDS(TaskRewardData, FIELD(taskList))
FIELDS(TaskRewardDataObject, FIELD(staticData))

using State = MainTaskItemState;
static const ItemIDDataMgr& Ids() { return ItemIDDataMgr::Instance(); }
static int PlayerLevel() { return UserInfoManager::Instance().Level.Value(); }

std::string BaseMainTaskData::Title() const { return LocalTextOr(title); }
std::string BaseMainTaskData::Description() const { return LocalTextOr(description); }

template <class Mgr> static auto RowOf(Mgr& table, const std::vector<int>& levels, int level) {
    // The list of ids says which levels have a row, so Get is called only for those and other
    // levels give null.
    return std::ranges::count(levels, level) > 0 ? table.Get(level) : nullptr;
}

const UnlockFunctionData* UnlockFunctionDataMgr::GetUnlockInfoByLevel(int level) {
    return RowOf(*this, Ids().GetTaskUnlockIDItemData(), level);
}

const LevelRewardData* LevelRewardDataMgr::GetLvRewardInfoByLevel(int level) {
    return RowOf(*this, Ids().GetLevelRewardIDItemData(), level);
}

const TaskRewardData* TaskRewardDataMgr::GetTaskRewardInfoByLevel(int level) {
    return RowOf(*this, Ids().GetTaskRewardIDItemData(), level);
}

std::vector<GetItemData> MainTaskItemData::Rewards() const {
    using PropID = GetItemDataSpecialPropID;
    std::vector<GetItemData> items;
    // The first pair is written out because it gives the list its element type. Counts of zero are
    // dropped: with no pebbles, 100 gold, and a propNum of 3 but no propId, the result is the gold
    // alone.
    for (const auto& [item, count] : {std::pair(int(PropID::Pebble), task.moneyReward),
                                      {int(PropID::Gold), task.goldReward},
                                      {task.propId, task.propId > 0 ? task.propNum : 0}})
        if (count > 0) items.push_back({GetItemDataGoodsType::Prop, item, count, {}, {}});
    return items;
}

// ---- The entries

void MainTaskItemDataMgr::OnLoad() {
    // Emptying first keeps a second load from adding every level again. It also drops the player's
    // progress, which has to come from the server once more.
    OnUnload();
    for (int level = 1; level <= int(Ids().SummonUpgradeData().size()); ++level) {
        Rows rows;
        const auto add = [&](MainTaskItemType type) -> TaskRewardDataItem& {
            // The reference points into the vector and is valid only until the next row is added,
            // so each caller fills it at once.
            return rows.emplace_back(MainTaskItemData{type, {}}).task;
        };
        if (const auto* const opened = UnlockFunctionDataMgr::Instance().GetUnlockInfoByLevel(level))
            for (const UnlockDataItem& item : opened->unlockList)
                static_cast<BaseMainTaskData&>(add(MainTaskItemType::Unlock)) = item;
        if (const auto* const reward = LevelRewardDataMgr::Instance().GetLvRewardInfoByLevel(level)) {
            LevelRewardData& row = add(MainTaskItemType::Level);
            row = *reward;
            // A level reward has no place to jump to, whatever its table says.
            row.goToType = GotoType::None;
        }
        if (const auto* const tasks = TaskRewardDataMgr::Instance().GetTaskRewardInfoByLevel(level))
            for (const TaskRewardDataItem& task : tasks->taskList) add(MainTaskItemType::Task) = task;
        if (rows.empty()) continue;
        rows_[level] = std::move(rows);
        // Levels are added in rising order, and NearestLevel's binary search depends on that.
        levels_.push_back(level);
    }
}

void MainTaskItemDataMgr::OnUnload() {
    Clear();
    rows_.clear();
    levels_.clear();
}

void MainTaskItemDataMgr::Clear() {
    // Only progress is reset here. The rows come from the tables and stay until OnUnload.
    for (auto& [level, rows] : rows_)
        for (MainTaskItemData& row : rows) {
            row.itemState = State::NotComplete;
            row.completeCur = 0;
        }
    hasProgress_ = false;
    recordLstGetItemData.clear();
    from_ = {};
}

const MainTaskItemDataMgr::Rows& MainTaskItemDataMgr::GetItemDataByLevel(int level) const {
    // One shared empty list, so that a reference can be returned for levels without entries too.
    static const Rows none;
    const auto found = rows_.find(level);
    return found == rows_.end() ? none : found->second;
}

int MainTaskItemDataMgr::NearestLevel(int level) const {
    if (levels_.empty()) return 0;
    const auto above = std::ranges::upper_bound(levels_, level);
    // The highest level with entries that isn't above the given one, or the first if all are
    // above. With levels 2, 5 and 8, level 6 gives 5 and level 1 gives 2.
    return above == levels_.begin() ? levels_.front() : above[-1];
}

int MainTaskItemDataMgr::GetTitleLvItemIndex(int level) const {
    const auto found = std::ranges::find(levels_, level);
    // A level without entries also gives 0, the same as the first one.
    return found == levels_.end() ? 0 : int(found - levels_.begin());
}

template <class Use> void MainTaskItemDataMgr::ForEachReachable(const Use& use) const {
    for (const auto& [level, rows] : rows_)
        if (level <= PlayerLevel())
            for (const MainTaskItemData& row : rows)
                if (row.itemState == State::CompleteNotGet) use(level);
}

int MainTaskItemDataMgr::GetCompleteNotGetCount() const {
    if (rows_.empty()) GameLogging::Fatal(FatalDefine::UnKonwError, "The main task table is empty");
    int count = 0;
    ForEachReachable([&](int) { ++count; });
    return count;
}

int MainTaskItemDataMgr::GetCompleteNotGet_MinLevel() const {
    int minLevel = 0;
    // Keeps the first level visited, which is the lowest only while rows_ is walked in rising
    // order. Zero can mean "none yet" because levels start at 1.
    ForEachReachable([&](int level) { minLevel = minLevel ? minLevel : level; });
    return minLevel;
}

int MainTaskItemDataMgr::SeekForParam(int param) {
    const auto brings = [&](const LevelRewardData& row) {
        // A propId of 0 means no item, so it isn't looked up.
        const PropItemData* const prop = row.propId ? PropItemDataMgr::Instance().Get(row.propId) : nullptr;
        return prop && prop->intParam == param;
    };
    // Level rewards are searched before task rewards, so they win when both bring the item. The
    // result is the level written in the row itself, and 0 if nothing brings it.
    for (const int level : Ids().GetLevelRewardIDItemData())
        if (const auto* const reward = LevelRewardDataMgr::Instance().GetLvRewardInfoByLevel(level);
            reward && brings(*reward))
            return reward->level;
    for (const int level : Ids().GetTaskRewardIDItemData())
        if (const auto* const tasks = TaskRewardDataMgr::Instance().GetTaskRewardInfoByLevel(level))
            for (const TaskRewardDataItem& task : tasks->taskList)
                if (brings(task)) return task.level;
    return 0;
}

int MainTaskItemDataMgr::TakeFocusLevel(int playerLevel) {
    // Reading the source also resets it, so it steers one opening and the next one falls back to
    // None.
    const auto [type, param] = std::exchange(from_, {});
    const int nearest = NearestLevel(playerLevel), waiting = GetCompleteNotGet_MinLevel();
    switch (type) {
    // Goes to the lowest level with a reward waiting if that is below the player's own: with
    // nearest 10 and waiting 4 it is 4. Without one, waiting is 0 and must not win the minimum.
    case MainTaskFromType::None: return waiting < 1 ? nearest : std::min(nearest, waiting);
    case MainTaskFromType::Hero: return SeekForParam(param);
    case MainTaskFromType::RuneMaster:
    case MainTaskFromType::Goto: return param;
    }
    return nearest;
}

// ---- The player's progress

template <class Record> void MainTaskItemDataMgr::SetData(const Record& record) {
    const State state = record.Flag == TaskState::CompleteNotGet   ? State::CompleteNotGet
                        : record.Flag == TaskState::CompleteAndGet ? State::CompleteAndGet
                                                                   : State::NotComplete;
    // Set even if no row has this id: it says that the server has sent records, not that one
    // matched.
    hasProgress_ = true;
    for (auto& [level, rows] : rows_)
        for (MainTaskItemData& row : rows)
            if (row.itemType != MainTaskItemType::Unlock && row.task.taskId == record.Id) {
                row.itemState = state;
                row.completeCur = record.Num;
            }
}

void MainTaskItemDataMgr::initTaskNetWorkData(const GameMsg::TaskQueryAllMainTasksResponse& answer) {
    // Tasks missing from the answer count as not complete, so old states are removed before the
    // records are applied. An empty answer leaves hasProgress_ false.
    for (auto& [level, rows] : rows_)
        for (MainTaskItemData& row : rows) row.itemState = State::NotComplete;
    hasProgress_ = false;
    for (const auto& task : answer.MainTasks) SetData(task);
    // The red point's source is set only after the records are in, so a count made from here on
    // sees the new states.
    RedPointMgr::Instance().SetInitSourceRedData(RedPointType::MainTasksRedPoint,
                                                 RedPointInitStateSource::BusinessServer);
    Raise(LobbyEvent::LOBBY_CREATE_MAIN_TASK_SERVER);
}

void MainTaskItemDataMgr::initTaskNetWorkData(const GameMsg::PushMainTaskUpsert& push) {
    // Entries that the push doesn't name keep their state.
    for (const auto& task : push.MainTasks) SetData(task);
}

void MainTaskItemDataMgr::Claim(const MainTaskItemData& task) {
    AskLobbyInTurn<&GameMsg::TaskRewardMainTaskRequest::TaskId>(task.task.taskId);
}

void MainTaskItemDataMgr::TaskFinish() {
    using Records = ClientOpRecordUtil;
    using PropID = GetItemDataSpecialPropID;
    constexpr unsigned mainTaskReason = 205;
    // The id is taken from the request being answered, the one sent by Claim; 0 stands for none.
    const int claimedId = AnsweredRequest<&GameMsg::TaskRewardMainTaskRequest::TaskId>(0);
    // Emptied first, so that an answer matching no entry doesn't leave the previous rewards
    // behind.
    recordLstGetItemData.clear();
    for (auto& [level, rows] : rows_)
        for (MainTaskItemData& row : rows)
            if (claimedId && row.task.taskId == claimedId) {
                row.itemState = State::CompleteAndGet;
                recordLstGetItemData = row.Rewards();
            }
    Records& records = Records::Instance();
    const auto level = unsigned(PlayerLevel()), id = unsigned(claimedId);
    records.RecordTaskOrActive(level, id, Records::TaskTypeEnum::MainTask);
    for (const GetItemData& item : recordLstGetItemData) {
        const auto count = unsigned(item.number);
        records.RecordTaskOrActiveAward(int(level), id, unsigned(item.getItemId), count,
                                        Records::TaskTypeEnum::MainTask);
        // Gold and pebbles are recorded twice on purpose: above as part of the task's award, here
        // as currency produced.
        if (item.getItemId == PropID::Gold)
            records.RecordCurrencyProduce(count, Records::Currency::GoldCoin, mainTaskReason);
        if (item.getItemId == PropID::Pebble)
            records.RecordCurrencyProduce(count, Records::Currency::Crystal, mainTaskReason);
    }
}

void MainTaskBusiness::OnStart() {
    Listen<&MainTaskBusiness::OnSpecialFromShow_Hero>(LobbyEvent::LOBBY_MAIN_LINE_BY_ID);
}

void MainTaskBusiness::OnSpecialFromShow_Hero(int hero) {
    // Set before the panel is shown, so the hero is already known when TakeFocusLevel picks the
    // level.
    MainTaskItemDataMgr::Instance().SetMainTaskFromType(MainTaskFromType::Hero, hero);
    Core().UI().Show("LobbyTaskPanel", {taskPageIndex = 2});
}
