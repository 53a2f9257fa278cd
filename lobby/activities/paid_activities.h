#pragma once
#include "lobby/activities/activity.h"

namespace GameMsg {
struct PushFundUpdate;
struct PushPayRebateUpdate;
struct PushMonthlyCardRewardsUpdate;
}   // namespace GameMsg

// The player pays once, while his level is low enough, and gets pebbles every day for a time.
class GrowthFundActivity final : public Activity {
public:
    using Activity::Activity;
    int Price = 0;
    int RewardDiamond = 0;   // diamonds that come at once
    int Days = 0, DayProfit = 0, LeftDays = 0;
    int MaxLevel = 0;
    bool IsBuy = false, IsReceived = false;   // today's

    bool IsOpen() const override;
    void OnDetailData(const EventArg& told) override;
    void OnPushFundUpdate(const GameMsg::PushFundUpdate& push);

private:
    template <class M> void RefreshData(const M& told);
    bool isOpen_ = false;
};

// A card from the shop that brings pebbles every day for a month.
class MonthlyCardRewardsActivity final : public Activity {
public:
    static constexpr int MonthlyCardUISkip = 1941;   // to where it is sold

    explicit MonthlyCardRewardsActivity(ActivityRecord data);
    int Reward = 0;   // by which the server knows it
    int TotalDays = 0, remainDays = 0, Flag = 0;
    int Num = 0;                                    // how many a day
    bool IsReceived() const { return Flag == 1; }   // today's
    bool IsBuy() const { return TotalDays > 0 && (remainDays != 0 || Flag != 0); }

    bool IsOpen() const override { return true; }
    void OnDetailData(const EventArg& told) override;
    void OnPushMonthlyCardRewardsUpdate(const GameMsg::PushMonthlyCardRewardsUpdate& push);

private:
    template <class Card> void Take(const Card& card);
    void RefreshRedPointState() { SetIsShowRedPoint(!IsReceived() && remainDays > 0); }
};

// Who buys diamonds gets some back, once for each price.
class PayRebateActivity final : public Activity {
public:
    using Activity::Activity;
    bool IsPayRebate(float rechargeMoney) const;   // that price's is used up

    bool IsOpen() const override { return IsToday(); }
    void OnDetailData(const EventArg& told) override;
    void OnPushPayRebateUpdate(const GameMsg::PushPayRebateUpdate& push);

private:
    std::vector<int> rebateFlags_;   // prices that are used up, in hundredths
};
