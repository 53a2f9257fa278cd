#pragma once
#include "lobby/activities/activity.h"
#include "protocol/messages/task_states.h"

namespace GameMsg {
struct PushLimitedCombatUpdate;
struct PushLimitedExchangeUpdate;
struct PushPayRewardUpdate;
struct PushCostRewardUpdate;
}   // namespace GameMsg

// A reward, and what the player has to do for it.
struct RewardTier {
    ActRewardData rewardDataList;   // its key is the tier's index
    int taskId = 0;                 // only for tasks
    int target = 0;                 // how many kills, how much money
    int hadGet = 0;                 // progress toward the target
    int flag = 0;                   // see TierFlags
    std::vector<int> GameType;      // modes whose battles count
    int skipId = 0;                 // where to do it, a row of the table of jumps
    std::string name;
};

struct TierFlags {   // the numbers that the states of a reward have in messages
    int NoDone = int(RewardFlagType::NoDone), CanReward = int(RewardFlagType::CanReward),
        Rewarded = int(RewardFlagType::Rewarded);
};

// Rewards for reaching one target after another.
class TierActivity : public Activity {
public:
    std::vector<RewardTier> RewardList;   // in the server's order

    bool IsReceived(int index) const { return GetRewardFlag(index) == flags_.Rewarded; }
    bool CanReward(int index) const { return GetRewardFlag(index) == flags_.CanReward; }
    int GetRewardFlag(int index) const;
    virtual void RefreshRedPointState() { SetIsShowRedPoint(HasWaitingReward()); }

protected:
    explicit TierActivity(ActivityRecord data, const TierFlags& flags = {})
        : Activity(std::move(data)), flags_(flags) {}

    bool HasWaitingReward() const;
    void AddTier(RewardTier tier);
    template <class List> void TakeFlags(const List& flags);   // matched by task and target
    const TierFlags flags_;
};

// Rewards for kills in certain kinds of battles.
class LimitedCombatActivity final : public TierActivity {
public:
    explicit LimitedCombatActivity(ActivityRecord data) : TierActivity(std::move(data)) {
        IsLimitedTime = true;
    }

    std::vector<DayPartTime> DayPartList;
    static std::string GetModeType(const std::vector<int>& modes);   // names of the modes, each followed by /

    bool IsOpen() const override { return IsToday(); }
    void OnDetailData(const EventArg& detail) override;
    void OnPushLimitedCombatUpdate(const GameMsg::PushLimitedCombatUpdate& push);
};

// Tasks that grant the currency of LimitedExchangeActivity. There are three lists of them.
class LimitedExchangeTaskActivity final : public TierActivity {
public:
    explicit LimitedExchangeTaskActivity(ActivityRecord data);
    int ReqType = 0;                                               // the item that they grant
    int ExchangeItemCount() const { return exchangeItemCount_; }   // how many of it the player has
    static std::string GetModeType(const std::vector<int>& modes);

    bool IsOpen() const override { return IsToday(); }
    void OnDetailData(const EventArg& detail) override;
    void OnPushLimitedExchangeTaskUpdate(const GameMsg::PushLimitedExchangeUpdate& push);

private:
    void OnExchangeItemRefresh();
    int exchangeItemCount_ = 0;
};

// Rewards for how much the player has paid.
class PayRewardActivity final : public TierActivity {
public:
    explicit PayRewardActivity(ActivityRecord data)
        : TierActivity(std::move(data), {.NoDone = int(PayFlagType::NoDone),
                                         .CanReward = int(PayFlagType::CanReward),
                                         .Rewarded = int(PayFlagType::Rewarded)}) {
        IsLimitedTime = true;
    }

    int TotalPay = 0;
    void See();   // called when the player looks at the page: turns off the red point for a new activity

    bool IsOpen() const override { return IsToday(); }
    void RefreshRedPointState() override;
    void OnDetailData(const EventArg& detail) override;
    void OnPushPayRewardUpdate(const GameMsg::PushPayRewardUpdate& push);

private:
    std::string SeenKey() const;
};

// Rewards for spending one currency.
class CostRewardActivity final : public TierActivity {
public:
    explicit CostRewardActivity(ActivityRecord data) : TierActivity(std::move(data)) {}
    int MoneyCost() const { return moneyCost_; }   // so far
    int TaskType() const { return taskType_; }     // the currency's item; 0: unknown
    int GetTaskType() const;                       // the server's number for the currency
    void See();

    bool IsOpen() const override { return IsToday(); }
    void RefreshRedPointState() override;
    void OnDetailData(const EventArg& detail) override;
    void OnPushCostRewardUpdate(const GameMsg::PushCostRewardUpdate& push);

private:
    std::string SeenKey() const;
    int moneyCost_ = 0, taskType_ = 0;
};
