#pragma once
#include "base/date_time.h"
#include "base/notifier.h"
#include "core/app/universe_parts.h"
#include "lobby/exhibition/panel_active_state.h"
#include "lobby/items/optional_reward.h"
#include <optional>
#include <vector>

namespace GameMsg {
struct GetWorldTaskInfoResponse;
struct GetWorldTaskProcessResponse;
struct PushWorIdTaskUpsert;
struct RewardUserWorIdTaskResponse;
struct RewardWorIdTaskResponse;
}   // namespace GameMsg

// The task that all players of a server do together. On the way there are marks, each with a reward for every
// player; whoever has done his own part gets one more when all is done.
enum class UserTaskState : int { NotComplete, CompleteNotGet, CompleteAndGet = 3 };
struct FullScaleTaskRewardData {
    GoodsTypeData goods;    // with how many
    bool special = false;   // it is marked
};
struct ProgressData {   // a mark
    int id = 0;
    int progress = 0;   // that it takes
    bool taken = false;
    std::vector<GoodsTypeData> lsProgressReward;
};
struct UserTask {   // his own part
    int id = 0, num = 0;
    int flag = 0;   // a UserTaskState
};
struct FullScaleTaskData {
    int currNum = 0, targetNum = 0;   // what all have done, and have to do
    std::string des;
    std::vector<FullScaleTaskRewardData> lsFullScaleTaskRewardData;   // for his own part
    std::vector<ProgressData> lsProgress;
    UserTask userTask;
    DateTime openTime, endTime;
    bool isShare = false;                // he can tell others
    ProgressData* GetProgress(int id);   // null: there is no such mark
};

class FullScaleTaskMgr : public TDataSingleton<FullScaleTaskMgr>, public IClear {
public:
    TSimpleNotifierEnum<PanelActiveState> PanelState;
    TSimpleNotifierEnum<UserTaskState> UserTkState;

    FullScaleTaskData* GetFullScaleTask() { return task_ ? &*task_ : nullptr; }   // null: there is none
    void SetFullScaleTask(FullScaleTaskData task);
    bool GetRewardState() const { return UserTkState.Value() == UserTaskState::CompleteNotGet; }
    void TickState();   // follows the clock, and what has changed in the task
    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::optional<FullScaleTaskData> task_;
};

class FullScaleTaskBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void QueryFullScaleTaskItemData(const GameMsg::GetWorldTaskInfoResponse& answer);
    void OnRefreshProgress(const GameMsg::GetWorldTaskProcessResponse& answer);
    void PushWorIdTaskUpdate(const GameMsg::PushWorIdTaskUpsert& push);
    void OnBuyFullScaleCallBack(const GameMsg::RewardUserWorIdTaskResponse& answer);
    void OnBuyFullScaleTaskCallBack(const GameMsg::RewardWorIdTaskResponse& answer);
};
