#pragma once
#include "lobby/activities/activity.h"

namespace GameMsg {
struct PushFundUpdate;
struct PushPayRebateUpdate;
struct PushMonthlyCardRewardsUpdate;
}   // namespace GameMsg

// The player pays once, while their level is low enough, and gets pebbles every day for a while.
class GrowthFundActivity final : public Activity {
public:
    using Activity::Activity;
    int Price = 0;
    int RewardDiamond = 0;   // diamonds granted immediately
    int Days = 0, DayProfit = 0, LeftDays = 0;
    int MaxLevel = 0;
    bool IsBuy = false, IsReceived = false;   // IsReceived: today's pebbles

    bool IsOpen() const override;
    void OnDetailData(const EventArg& detail) override;
    void OnPushFundUpdate(const GameMsg::PushFundUpdate& push);

private:
    template <class M> void RefreshData(const M& message);
    bool isOpen_ = false;
};

// A card from the shop that grants pebbles every day for a month.
class MonthlyCardRewardsActivity final : public Activity {
public:
    static constexpr int MonthlyCardUISkip = 1941;   // leads to where it is sold

    explicit MonthlyCardRewardsActivity(ActivityRecord data);
    int Reward = 0;   // the server's id for it
    int TotalDays = 0, remainDays = 0, Flag = 0;
    int Num = 0;                                    // pebbles per day
    bool IsReceived() const { return Flag == 1; }   // today's pebbles
    bool IsBuy() const { return TotalDays > 0 && (remainDays != 0 || Flag != 0); }

    bool IsOpen() const override { return true; }
    void OnDetailData(const EventArg& detail) override;
    void OnPushMonthlyCardRewardsUpdate(const GameMsg::PushMonthlyCardRewardsUpdate& push);

private:
    template <class Card> void CopyFrom(const Card& card);
    void RefreshRedPointState() { SetIsShowRedPoint(!IsReceived() && remainDays > 0); }
};

// Gives some diamonds back to players who buy them, once for each price.
class PayRebateActivity final : public Activity {
public:
    using Activity::Activity;
    bool IsPayRebate(float rechargeMoney) const;   // whether the rebate for that price is used up
    static bool IsOffered(float price);            // it is open, and that price's rebate is unused

    bool IsOpen() const override { return IsToday(); }
    void OnDetailData(const EventArg& detail) override;
    void OnPushPayRebateUpdate(const GameMsg::PushPayRebateUpdate& push);

private:
    std::vector<int> rebateFlags_;   // prices whose rebate is used up, in hundredths
};
