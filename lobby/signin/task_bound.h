#pragma once
#include "base/clear.h"
#include "base/notifier.h"
#include "base/singleton.h"
#include "core/assets/table_mgr.h"
#include "protocol/messages/task_states.h"
#include <string>
#include <vector>

namespace GameMsg {
struct PushEasterEggTaskUpsert;
struct QueryEasterEggInfoResponse;
}   // namespace GameMsg

// An egg or a wizard's card. It can be opened once its task is done.
struct TaskActiveSubject {
    int id = 0;
    EActiveSubjectState state{};
    int taskID = 0, num = 0, target = 0;
};

// Rows of the tables of eggs and of wizards' cards. Texts are keys for eggs, and plain text for wizards.
struct EasterEggData {
    int id = 0;
    std::string name, normalStateIcon, openStateIcon;
    std::string tagImgIcon;   // empty for an ordinary egg
    int openEffect = 0;
    float brokenTime = 0, openEffectContinueTime = 0;   // seconds until it breaks, until its reward appears
    HAS_FIELDS;
};

struct BestWizardActiveData {
    int id = 0;
    std::string activeName, icon, brokenIcon, msgIcon;
    float rotation = 0;   // of the text, in degrees
    int gotAlertEffect = 0, gotAnimateEffect = 0;
    float animateDeltaTime = 0;   // seconds until its reward appears
    HAS_FIELDS;
};

struct BoundTaskData {
    int id = 0, max = 0;
    std::string des;
    int skip = 0;   // where to do it: a row in the table of jumps
    HAS_FIELDS;
};

struct BoundRewardData {   // a possible reward
    enum { None, Prop, Rune };
    int level = 0;
    int reward = 0;   // an item or a rune
    int rewardType = None;
    float scale = 1;
    std::string des;
    int experience = 0;   // 1: on trial
    HAS_FIELDS;
};

struct EasterEggSerializeData {
    std::vector<EasterEggData> eggDatas;
    std::vector<BoundTaskData> taskDatas;
    std::vector<BoundRewardData> rewardDatas;
    HAS_FIELDS;
};

struct BestWizardSerializeData {
    std::vector<BestWizardActiveData> bestWizardActives;
    std::vector<BoundTaskData> bestWizardBindTasks;
    std::vector<BoundRewardData> bestWizardBindRewards;
    HAS_FIELDS;
};

// The egg hunt, or the wizards' cards: the server runs one of them for some days, and a switch of this
// edition says which.
class TaskBindActiveDataMgr : public TDataSingleton<TaskBindActiveDataMgr>, public IClear {
public:
    enum State { Close = 1, Open, OutOfDate };
    TSimpleNotifier<int> ActiveState{Close};
    TSimpleNotifier<bool> RedPoint;   // something can be opened
    // The same two by their feature; null for the one that this edition doesn't have.
    TSimpleNotifier<int>* EasterEggActiveState();
    TSimpleNotifier<int>* BestWizardActiveState();
    TSimpleNotifier<bool>* EasterEggRedPoint();
    TSimpleNotifier<bool>* BestWizardRedPoint();
    int startDate = 0, endDate = 0;   // as 20261224

    const std::vector<TaskActiveSubject>& Subjects() const { return subjects_; }
    int NextSubject() const;   // the first to open, else the first with an active task; -1: none
    const EasterEggSerializeData& Eggs();
    const BestWizardSerializeData& Wizards();

    void SetActiveData(const GameMsg::QueryEasterEggInfoResponse& answer);
    void OnBindTaskUpsert(const GameMsg::PushEasterEggTaskUpsert& push);
    void TickState();
    void Clear() override;

private:
    void CheckTables(const TaskActiveSubject& subject);
    std::vector<TaskActiveSubject> subjects_;
    bool isDataOk_ = false;
    std::optional<EasterEggSerializeData> eggs_;
    std::optional<BestWizardSerializeData> wizards_;
};

// The row with that id; null if there is none.
template <class Row> const Row* FindRow(const std::vector<Row>& rows, int id) {
    const auto row = std::ranges::find(rows, id, &Row::id);
    return row == rows.end() ? nullptr : &*row;
}
