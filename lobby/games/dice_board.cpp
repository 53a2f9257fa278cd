/*
 * Keeps the client's copy of a dice board game and answers questions about its dates, places,
 * tasks and dice. SetDynamicData replaces the whole board and opens the activity; the later pushes
 * then change single parts of it, and SetRollRoundData records the outcome of a throw. Tasks the
 * lobby hasn't reported are treated as not started.
 */
#include "lobby/games/dice_board.h"
#include "engine/text/localization.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/items/prop_manager.h"

namespace {
template <class Record> Record& Known(GameMsg::Records<Record>& records, int id) {   // or adds a new one
    for (Record& record : records)
        if (record.Id == id) return record;
    Record& added = records.emplace_back();
    // Clears the new entry, so that it holds nothing but its id whatever the container left in the
    // slot.
    added = {};
    added.Id = id;
    return added;
}
}   // namespace

bool RichBossDataMgr::IsActiveOpen() const {
    const int today = ActivityHelper::Today();
    // Both the first and the last day count. Before the first SetDynamicData the answer is false.
    return activeOpen_ && board_.StartTime <= today && today <= board_.EndTime;
}

std::string RichBossDataMgr::GetActiveDateFormat() const {
    // Keeps the last two digits: for a date ending in 0307, dividing by 100 first gives 03, the
    // month, and the plain value gives 07, the day.
    const auto twoDigits = [](int number) { return Format("{0:D2}", number % 100); };
    // The year of the end date comes last, after its month and day, and the text's placeholders
    // depend on this order.
    return LocalText("RichBossDateFormat", board_.StartTime / 10000, twoDigits(board_.StartTime / 100),
                     twoDigits(board_.StartTime), twoDigits(board_.EndTime / 100), twoDigits(board_.EndTime),
                     board_.EndTime / 10000);
}

int RichBossDataMgr::HaveCollectNum() const {
    return PropManager::Instance().GetPropCountByItemId(board_.ExchangeStore.ReqType);
}

const RichBossEvent* RichBossDataMgr::EventAt(int place) const {
    // A place off the board gives null instead of reading past the grids.
    return place >= 0 && place < PlaceCount()
               ? RichBossEventData::Instance().GetRichBossEvent(board_.Grids[place].Id)
               : nullptr;
}

const RichBossEvent* RichBossDataMgr::GetDefaultEvent() {
    return RichBossEventData::Instance().GetRichBossEvent(RichBossEvent::start);
}

RichBossDataMgr::Task RichBossDataMgr::GetTaskState(int id) const {
    const auto found = std::ranges::find(board_.Tasks, id, &Task::Id);
    if (found != board_.Tasks.end()) return *found;
    Task task{};
    task.Id = id;
    return task;
}

std::vector<const RichBossTaskItem*> RichBossDataMgr::ClientTaskItem() const {
    std::vector<const RichBossTaskItem*> tasks;
    for (const RichBossTaskItem& task : RichBossTaskData::Instance().Tasks()) tasks.push_back(&task);
    std::ranges::stable_sort(tasks, {}, [&](const RichBossTaskItem* task) {
        const int flag = GetTaskState(task->id).Flag;
        // Ready rewards come first, then open tasks, then collected ones. The collected flag is
        // tested first, so a task with both flags goes last.
        return flag & TaskFlag::beGot ? 2 : flag & TaskFlag::beFinish ? 0 : 1;
    });
    return tasks;
}

bool RichBossDataMgr::IsHaveTaskCanGot() const {
    return std::ranges::any_of(board_.Tasks, [](const Task& task) {
        return task.Flag & TaskFlag::beFinish && !(task.Flag & TaskFlag::beGot);
    });
}

void RichBossDataMgr::SetDynamicData(const RichMan& board) {
    board_ = board;
    activeOpen_ = true;
    // Can only clear the flag: a later board at position 0 doesn't make it a first play again.
    isFirstPlay &= board.Pos == 0;
}

void RichBossDataMgr::UpdateDice(const GameMsg::PushRichManDiceUpdate& push) {
    // Fields absent from the message keep their old values.
    if (push.HasDiceNum) {
        board_.DiceNum = push.DiceNum;
        diceNum_.reset();   // the number left after a throw is older
    }
    if (push.HasDiceDayBuyNum) board_.DiceDayBuyNum = push.DiceDayBuyNum;
}

// Merges by id: known tasks get the new count and flags, unknown ones are added, and those not
// mentioned stay.
static void Take(const auto& tasks, auto& known) {
    for (const auto& entry : tasks) {
        auto& task = Known(known, entry.Id);
        task.Num = entry.Num;
        task.Flag = entry.Flag;
    }
}

void RichBossDataMgr::UpdateRichBossTask(const GameMsg::PushRichManTaskUpsert& push) {
    Take(push.RichManTasks, board_.Tasks);
}

void RichBossDataMgr::UpdateCollectItem(const GameMsg::PushRichManItemUpdte& push) {
    Known(board_.Items, push.Id).Num = push.Num;
    board_.HasItems = true;
}

void RichBossDataMgr::ResetDay(const GameMsg::PushRichManDailyReset& push) {
    board_.DiceDayBuyNum = push.DiceDayBuyNum;
    // Clearing must come before the merge, or tasks missing from the new day's list would survive.
    if (push.HasTasks) board_.Tasks.clear();
    Take(push.Tasks, board_.Tasks);
}

void RichBossDataMgr::SetRollRoundData(const Roll& roll) {
    isFirstPlay = false;
    board_.MultiEffect = roll.MultiEffect;
    board_.Pos = roll.EndPos;
    // Kept apart from board_.DiceNum, and dropped by UpdateDice when a newer count arrives. On 0
    // the earlier number stays.
    if (roll.DiceNum != 0) diceNum_ = roll.DiceNum;   // 0 may mean that it wasn't set
    gridReward_ = roll.GridReward;
    finishReward_ = roll.FinishReward;
}
