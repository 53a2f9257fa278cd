/*
 * Holds the state of one limited-time activity, shown either as eggs or as wizards' cards.
 * DefineConfigMgr::IsOpenEasterEgg picks the face: it decides which pair of accessors returns the
 * shared ActiveState and RedPoint notifiers, and which tables are checked. SetActiveData replaces
 * the subjects and dates from a server answer, and OnBindTaskUpsert then changes single subjects
 * in place. TickState derives ActiveState from the dates, so it has to run again when the day
 * changes.
 */
#include "lobby/signin/task_bound.h"
#include "base/game_logging.h"
#include "core/assets/resources_mgr.h"
#include "core/settings/define_config_mgr.h"
#include "lobby/activities/activity_dates.h"
#include "protocol/messages/events.h"

FIELDS(EasterEggData, FIELD(id), FIELD(name), FIELD(normalStateIcon), FIELD(openStateIcon), FIELD(tagImgIcon),
       FIELD(openEffect), FIELD(brokenTime), FIELD(openEffectContinueTime))
FIELDS(BestWizardActiveData, FIELD(id), FIELD(activeName), FIELD(icon), FIELD(brokenIcon), FIELD(msgIcon),
       FIELD(rotation), FIELD(gotAlertEffect), FIELD(gotAnimateEffect), FIELD(animateDeltaTime))
FIELDS(BoundTaskData, FIELD(id), FIELD(max), FIELD(des), FIELD(skip))
FIELDS(BoundRewardData, FIELD(level), FIELD(reward), FIELD_AS("rewardId", reward), FIELD(rewardType),
       FIELD(scale), FIELD(des), FIELD(experience))
FIELDS(EasterEggSerializeData, FIELD(eggDatas), FIELD(taskDatas), FIELD(rewardDatas))
FIELDS(BestWizardSerializeData, FIELD(bestWizardActives), FIELD(bestWizardBindTasks),
       FIELD(bestWizardBindRewards))

template <class Table> static const Table& LoadOnce(std::optional<Table>& table, const char* path) {
    // A table that fails to load is stored as an empty one, so it isn't tried again and its rows
    // simply look missing. Clear leaves both tables loaded, since they don't depend on the player.
    if (!table) table = ResourcesMgr::Instance().GetRes<Table>(path).value_or(Table());
    return *table;
}

const EasterEggSerializeData& TaskBindActiveDataMgr::Eggs() {
    return LoadOnce(eggs_, "Assets/EditorResources/configs/EasterEggActive/EasterEggSerializedData.asset");
}

const BestWizardSerializeData& TaskBindActiveDataMgr::Wizards() {
    return LoadOnce(wizards_,
                    "Assets/EditorResources/configs/BestWizardActive/BestWizardSerializeData.asset");
}

TSimpleNotifier<int>* TaskBindActiveDataMgr::EasterEggActiveState() {
    return DefineConfigMgr::IsOpenEasterEgg ? &ActiveState : nullptr;
}

TSimpleNotifier<int>* TaskBindActiveDataMgr::BestWizardActiveState() {
    return DefineConfigMgr::IsOpenEasterEgg ? nullptr : &ActiveState;
}

TSimpleNotifier<bool>* TaskBindActiveDataMgr::EasterEggRedPoint() {
    return DefineConfigMgr::IsOpenEasterEgg ? &RedPoint : nullptr;
}

TSimpleNotifier<bool>* TaskBindActiveDataMgr::BestWizardRedPoint() {
    return DefineConfigMgr::IsOpenEasterEgg ? nullptr : &RedPoint;
}

int TaskBindActiveDataMgr::NextSubject() const {
    // The order of the two states matters: with states Active, CanGot in the list, the result is
    // 1, not 0, because the whole list is searched for CanGot first.
    for (const auto state : {EActiveSubjectState::CanGot, EActiveSubjectState::Active})
        if (const auto next = std::ranges::find(subjects_, state, &TaskActiveSubject::state);
            next != subjects_.end())
            return int(next - subjects_.begin());
    return -1;
}

// The server may have some that this edition doesn't know.
void TaskBindActiveDataMgr::CheckTables(const TaskActiveSubject& subject) {
    const bool usesEggs = DefineConfigMgr::IsOpenEasterEgg;
    // A missing row is only logged. The subject stays in the list, so code that looks up its row
    // must expect null.
    if (usesEggs ? !FindRow(Eggs().eggDatas, subject.id) : !FindRow(Wizards().bestWizardActives, subject.id))
        GameLogging::Error("{1} is missing from the table of {0}", usesEggs ? "eggs" : "wizards", subject.id);
    if (!FindRow(usesEggs ? Eggs().taskDatas : Wizards().bestWizardBindTasks, subject.taskID))
        GameLogging::Error("Task {1} is missing from the {0} task table", usesEggs ? "egg" : "wizard",
                           subject.taskID);
}

void TaskBindActiveDataMgr::SetActiveData(const GameMsg::QueryEasterEggInfoResponse& answer) {
    subjects_.clear();
    isDataOk_ = answer.HasEasterEgg;
    bool hasReward = false;
    if (isDataOk_) {
        startDate = answer.EasterEgg.StartTime;
        endDate = answer.EasterEgg.EndTime;
        for (const auto& task : answer.EasterEgg.Tasks) {
            const TaskActiveSubject subject{task.EggId, task.EggFlag, task.TaskId, task.Num, task.Target};
            hasReward |= subject.state == EActiveSubjectState::CanGot;
            // If an id comes twice, the first entry is kept.
            if (!FindRow(subjects_, subject.id)) subjects_.push_back(subject);
            CheckTables(subject);
        }
    }
    // TickState never leaves OutOfDate by itself, so a new answer has to put the state back to
    // Close first, or a later activity would never open.
    if (!isDataOk_ || ActiveState.Value() == OutOfDate) ActiveState.SetValue(Close);
    TickState();
    RedPoint.SetValue(hasReward);
}

void TaskBindActiveDataMgr::OnBindTaskUpsert(const GameMsg::PushEasterEggTaskUpsert& push) {
    bool hasReward = false;
    for (const auto& task : push.EasterEggTasks) {
        const auto subject = std::ranges::find(subjects_, task.EggId, &TaskActiveSubject::id);
        // A push can't add subjects; ids that weren't in the last full answer are skipped.
        if (subject == subjects_.end()) continue;
        subject->state = task.EggFlag;
        hasReward |= subject->state == EActiveSubjectState::CanGot;
        // The count belongs to one task, so it is taken only when the push speaks of the subject's
        // own task. The state is taken in either case.
        if (subject->taskID == task.TaskId) subject->num = task.Num;
    }
    if (!push.EasterEggTasks.empty()) RedPoint.SetValue(hasReward);
}

void TaskBindActiveDataMgr::Clear() {
    isDataOk_ = false;
    subjects_.clear();
    ActiveState.SetValue(Close);
    RedPoint.SetValue(false);
}

void TaskBindActiveDataMgr::TickState() {
    if (!isDataOk_ || ActiveState.Value() == OutOfDate) return;
    const int today = ActivityHelper::Today();
    // Dates written as year, month and day compare correctly as plain numbers, and the last day is
    // included. From 20261224 to 20261226, the 23rd gives Close, the 26th Open and the 27th
    // OutOfDate.
    ActiveState.SetValue(today < startDate ? Close : today <= endDate ? Open : OutOfDate);
}
