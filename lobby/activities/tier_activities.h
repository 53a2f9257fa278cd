#pragma once
#include "lobby/activities/activity.h"

namespace GameMsg {
struct PushLimitedCombatUpdate;
struct PushLimitedExchangeUpdate;
struct PushPayRewardUpdate;
struct PushCostRewardUpdate;
}   // namespace GameMsg

// A reward, and what is wanted of the player for it.
struct RewardTier {
    ActRewardData rewardDataList;   // its key is the tier's place
    int taskId = 0;                 // of tasks
    int target = 0;                 // so many kills, so much money
    int hadGet = 0;                 // that far he is
    int flag = 0;                   // see TierFlags
    std::vector<int> GameType;      // battles that count
    int skipId = 0;                 // the way there, a row of the table of jumps
    std::string name;
};

struct TierFlags {   // as the server numbers them
    int NoDone = 0, CanReward = 1, Rewarded = 2;
};

// Rewards for reaching one thing after the other.
class TierActivity : public Activity {
public:
    std::vector<RewardTier> RewardList;   // in the server's order

    bool IsReceived(int index) const { return GetRewardFlag(index) == flags_.Rewarded; }
    bool CanReward(int index) const { return GetRewardFlag(index) == flags_.CanReward; }
    int GetRewardFlag(int index) const;
    virtual void RefreshRedPointState() { SetIsShowRedPoint(SomeCanReward()); }

protected:
    explicit TierActivity(ActivityRecord data, const TierFlags& flags = {})
        : Activity(std::move(data)), flags_(flags) {}
    bool SomeCanReward() const;
    void AddTier(RewardTier tier);
    template <class List> void TakeFlags(const List& told);   // by task and target
    const TierFlags flags_;
};

// Kills in some kinds of battles.
class LimitedCombatActivity final : public TierActivity {
public:
    explicit LimitedCombatActivity(ActivityRecord data) : TierActivity(std::move(data)) {
        IsLimitedTime = true;
    }
    std::vector<DayPartTime> DayPartList;
    static std::string GetModeType(const std::vector<int>& modes);   // each with a / behind it

    bool IsOpen() const override { return IsToday(); }
    void OnDetailData(const EventArg& told) override;
    void OnPushLimitedCombatUpdate(const GameMsg::PushLimitedCombatUpdate& push);
};

// Tasks that bring what LimitedExchangeActivity takes. There are three lists of them.
class LimitedExchangeTaskActivity final : public TierActivity {
public:
    explicit LimitedExchangeTaskActivity(ActivityRecord data);
    int ReqType = 0;                                               // the item that they bring
    int ExchangeItemCount() const { return exchangeItemCount_; }   // how many of it he has
    static std::string GetModeType(const std::vector<int>& modes);

    bool IsOpen() const override { return IsToday(); }
    void OnDetailData(const EventArg& told) override;
    void OnPushLimitedExchangeTaskUpdate(const GameMsg::PushLimitedExchangeUpdate& push);

private:
    void OnExchangeItemRefresh();
    int exchangeItemCount_ = 0;
};

// Rewards for what the player pays.
class PayRewardActivity final : public TierActivity {
public:
    explicit PayRewardActivity(ActivityRecord data)
        : TierActivity(std::move(data), {.NoDone = 3, .CanReward = 0, .Rewarded = 1}) {
        IsLimitedTime = true;
    }
    int TotalPay = 0;
    void See();   // the player has looked at it: it has no red point for being new any more

    bool IsOpen() const override { return IsToday(); }
    void RefreshRedPointState() override;
    void OnDetailData(const EventArg& told) override;
    void OnPushPayRewardUpdate(const GameMsg::PushPayRewardUpdate& push);

private:
    std::string SeenKey() const;
};

// Rewards for what he spends of one currency.
class CostRewardActivity final : public TierActivity {
public:
    explicit CostRewardActivity(ActivityRecord data) : TierActivity(std::move(data)) {}
    int MoneyCost() const { return moneyCost_; }   // so far
    int TaskType() const { return taskType_; }     // the currency's item; 0: none that is known
    int GetTaskType() const;                       // as the server numbers it
    void See();

    bool IsOpen() const override { return IsToday(); }
    void RefreshRedPointState() override;
    void OnDetailData(const EventArg& told) override;
    void OnPushCostRewardUpdate(const GameMsg::PushCostRewardUpdate& push);

private:
    std::string SeenKey() const;
    int moneyCost_ = 0, taskType_ = 0;
};
