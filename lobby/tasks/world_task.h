#pragma once
#include "base/date_time.h"
#include "base/notifier.h"
#include "core/app/universe_parts.h"
#include "lobby/heropages/panel_active_state.h"
#include "lobby/items/optional_reward.h"
#include "protocol/messages/task_states.h"
#include <optional>
#include <vector>

namespace GameMsg {
struct GetWorldTaskInfoResponse;
struct GetWorldTaskProcessResponse;
struct PushWorIdTaskUpsert;
struct RewardUserWorIdTaskResponse;
struct RewardWorIdTaskResponse;
}   // namespace GameMsg

// A task that all players of a server work on together. It has marks on the way, each with a reward for every
// player; those who have done their own part get one more when everything is done.
using UserTaskState = TaskState;   // of the player's own part

struct FullScaleTaskRewardData {
    GoodsTypeData goods;    // including their number
    bool special = false;   // highlighted
};

struct ProgressData {   // a mark on the way
    int id = 0;
    int progress = 0;   // progress needed for it
    bool isReceived = false;
    std::vector<GoodsTypeData> lsProgressReward;
};

struct UserTask {   // the player's own part
    int id = 0, num = 0;
    UserTaskState flag{};
};

struct FullScaleTaskData {
    int currNum = 0, targetNum = 0;   // common progress, and its goal
    std::string des;
    std::vector<FullScaleTaskRewardData> lsFullScaleTaskRewardData;   // for the player's own part
    std::vector<ProgressData> lsProgress;
    UserTask userTask;
    DateTime openTime, endTime;
    bool isShare = false;                // the player can share it
    ProgressData* GetProgress(int id);   // null if there is none
};

class FullScaleTaskMgr : public TDataSingleton<FullScaleTaskMgr>, public IClear {
public:
    TSimpleNotifierEnum<PanelActiveState> PanelState;
    TSimpleNotifierEnum<UserTaskState> UserTkState;

    FullScaleTaskData* GetFullScaleTask() { return task_ ? &*task_ : nullptr; }   // null if there is none
    void SetFullScaleTask(FullScaleTaskData task);
    bool GetRewardState() const { return UserTkState.Value() == UserTaskState::CompleteNotGet; }
    void TickState();   // updates the states by the clock and the task's data
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::optional<FullScaleTaskData> task_;
};

class FullScaleTaskBusiness final : public BaseSceneBusiness {
    using This = FullScaleTaskBusiness;
    void OnStart() override;
    void OnTask(const GameMsg::GetWorldTaskInfoResponse& answer);
    void OnRefreshProgress(const GameMsg::GetWorldTaskProcessResponse& answer);
    void OnTaskUpdate(const GameMsg::PushWorIdTaskUpsert& push);
    void OnBuyFullScaleCallBack(const GameMsg::RewardUserWorIdTaskResponse& answer);
    void OnBuyFullScaleTaskCallBack(const GameMsg::RewardWorIdTaskResponse& answer);
};
