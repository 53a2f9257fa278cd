/*
 * Tracks the activities tied to payments: the growth fund, the monthly card and the rebates on
 * recharges. Detail data sets their terms, and pushes then change only the progress, such as days
 * left or rebates used, before raising an event for the screens. A push for the growth fund also
 * reaches the monthly card, which listens for that event to refresh its own red point.
 */
#include "lobby/activities/paid_activities.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "lobby/activities/events.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/activity_pushes.h"
#include <cmath>

using namespace GameMsg;
using Answer = QueryAllActivityResponse;

template <class M> void GrowthFundActivity::RefreshData(const M& message) {
    EndTime = message.EndTime;
    LeftDays = message.RemainDay;
    // An end time of 0 means not bought. The fund is then open whatever LeftDays says, and Flag is
    // ignored; once bought, it stays open only while days remain.
    IsBuy = EndTime != 0;
    IsReceived = IsBuy && message.Flag == 1;
    isOpen_ = !IsBuy || LeftDays > 0;
    SetIsShowRedPoint(IsBuy && !IsReceived && LeftDays > 0);
}

void GrowthFundActivity::OnDetailData(const EventArg& detail) {
    const auto* const answer = detail.As<Answer::_GrowthFund>();
    if (!answer) return;
    Price = answer->Pay / 100;
    Days = answer->Continueday;
    RewardDiamond = answer->Rebate;
    DayProfit = answer->CMoney;
    MaxLevel = answer->MaxLevel;
    RefreshData(*answer);
}

void GrowthFundActivity::OnPushFundUpdate(const PushFundUpdate& push) {
    RefreshData(push);
    Raise(LobbyEvent::GROWTH_FUND_REFRESH);
}

bool GrowthFundActivity::IsOpen() const {
    // The level limit, which includes MaxLevel itself, applies only to those who haven't bought;
    // buyers keep access when they outgrow it.
    return isOpen_ && (IsBuy || UserInfoManager::Instance().Level.Value() <= MaxLevel);
}

MonthlyCardRewardsActivity::MonthlyCardRewardsActivity(ActivityRecord data) : Activity(std::move(data)) {
    Listen<&MonthlyCardRewardsActivity::RefreshRedPointState>(LobbyEvent::GROWTH_FUND_REFRESH);
}

template <class Card> void MonthlyCardRewardsActivity::CopyFrom(const Card& card) {
    Reward = card.Reward;
    TotalDays = card.TotalDays;
    remainDays = card.RemainDays;
    Flag = card.Flag;
}

void MonthlyCardRewardsActivity::OnDetailData(const EventArg& detail) {
    const auto* const answer = detail.As<Answer::_MonthlyCardRewards>();
    if (!answer) return;
    // There is one set of fields, so with several cards the last one stays.
    for (const auto& card : answer->Detail) {
        CopyFrom(card);
        // Kept out of CopyFrom, which pushes use too: a push leaves Num as it was.
        for (const auto& item : card.Items) Num = item.Num;
    }
    RefreshRedPointState();
}

void MonthlyCardRewardsActivity::OnPushMonthlyCardRewardsUpdate(const PushMonthlyCardRewardsUpdate& push) {
    if (!push.HasMonthlyCardRewards) return;
    for (const auto& card : push.MonthlyCardRewards) CopyFrom(card);
    RefreshRedPointState();
    Raise(LobbyEvent::MONTHLYCARDREWARDS_REFRESH);
}

bool PayRebateActivity::IsPayRebate(float rechargeMoney) const {
    // The flags hold prices times 100: 6.5 is looked up as 650. Rounding, not truncating, keeps a
    // float slightly below the whole number from missing its entry.
    return std::ranges::find(rebateFlags_, int(std::lround(rechargeMoney * 100))) != rebateFlags_.end();
}

bool PayRebateActivity::IsOffered(float price) {
    const auto* const rebate =
        ActivityManager::Instance().GetActivity<PayRebateActivity>(int(EActivityType::PayRebate));
    // A price found among the flags is no longer offered.
    return rebate && rebate->IsOpen() && !rebate->IsPayRebate(price);
}

void PayRebateActivity::OnDetailData(const EventArg& detail) {
    const auto* const answer = detail.As<Answer::_PayRebate>();
    if (!answer) return;
    StartTime = answer->StartTime;
    EndTime = answer->EndTime;
    rebateFlags_.assign(answer->RebateFlags.begin(), answer->RebateFlags.end());
}

void PayRebateActivity::OnPushPayRebateUpdate(const PushPayRebateUpdate& push) {
    // Replaces the whole list instead of adding to it; the dates stay as they were.
    rebateFlags_.assign(push.RebateFlags.begin(), push.RebateFlags.end());
    Raise(LobbyEvent::PAY_REBATE_REFRESH);
}
