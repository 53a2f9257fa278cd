/*
 * Gives out rewards that recur by day of the week or of the month. The two subclasses differ only
 * in the Round they pass, which picks their entries out of messages shared by several activities
 * and turns a time into a day. Detail data loads rewards and flags, pushes update the flags, and
 * both end in RefreshFlagState, which derives the state for one day.
 */
#include "lobby/activities/loop_activities.h"
#include "base/game_time.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/time_helper.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/activities/events.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/activity_pushes.h"

using namespace GameMsg;

WeekLoopActivity::WeekLoopActivity(ActivityRecord data)
    : LoopActivity(std::move(data), {EActivityType::WeekLoopActivity, 2, ActivityHelper::WeekDay,
                                     LobbyEvent::WEEKLOOP_REWARD_REFRESH}) {}

MonthLoopActivity::MonthLoopActivity(ActivityRecord data)
    : LoopActivity(std::move(data),
                   {EActivityType::MonthLoopActivity, 3, [](DateTime now) { return now.Day(); },
                    LobbyEvent::MONTHLOOP_REWARD_REFRESH}) {}

int LoopActivity::DayOf(std::int64_t seconds) const { return round_.day(TimeHelper::At(seconds)); }

template <class List> void LoopActivity::TakeFlags(const List& flags) {
    for (const auto& flag : flags) completeFlags_[flag.Type] = flag.Flag;
}

void LoopActivity::OnDetailData(const EventArg& detail) {
    const auto* const answer = detail.As<QueryAllActivityResponse::_LoopActivity>();
    // Cleared before the answer is checked, so an answer without activities leaves no old rewards
    // behind.
    completeFlags_.clear();
    rewards_.clear();
    if (!answer || !answer->HasActivity) return;
    for (const auto& activity : answer->Activity) {
        if (activity.ActId != int(round_.type) || activity.ActType != round_.kind) continue;
        StartTime = activity.StartTime;
        EndTime = activity.EndTime;
        for (const auto& day : activity.Rewards)
            rewards_.push_back({.key = day.Day, .rewardItemList = RewardItems(day.Reward)});
    }
    for (const auto& flags : answer->Flags)
        if (flags.ActId == int(round_.type)) TakeFlags(flags.CompleteFlags);
    // Needs both the rewards and the flags, so it comes last.
    RefreshFlagState(Clocks::Lobby().NowSeconds());
}

void LoopActivity::RefreshFlagState(std::int64_t seconds) {
    const int day = DayOf(seconds);
    const bool hasReward = std::ranges::find(rewards_, day, &ActRewardData::key) != rewards_.end();
    const auto flag = completeFlags_.find(day);
    // The server's flag wins. Without one, a day that has a reward can be taken. The key must
    // match the day exactly here, unlike in GetReward.
    flagState_ = flag != completeFlags_.end() ? flag->second
                 : hasReward                  ? FlagType::CanReceive
                                              : FlagType::NoReceive;
    SetIsShowRedPoint(flagState_ == FlagType::CanReceive);
}

void LoopActivity::OnPushLoopUpdate(const PushLoopRewardUpdate& push) {
    for (const auto& flags : push.Flags) {
        if (flags.ActId != int(round_.type)) continue;
        // A list that isn't empty replaces the old flags; an empty one keeps them, but the state
        // is still worked out for the push's time.
        if (!flags.CompleteFlags.empty()) completeFlags_.clear();
        TakeFlags(flags.CompleteFlags);
        RefreshFlagState(push.Time);
        Raise(round_.refresh, std::int64_t(push.Time));
    }
}

const std::vector<ActRewardItem>& LoopActivity::GetReward(std::int64_t seconds) const {
    static const std::vector<ActRewardItem> none;
    if (rewards_.empty()) return none;
    const int day = DayOf(seconds);
    // Expects ascending keys. With 1, 3 and 5, day 4 gets the reward of 5, and day 6 wraps round
    // to that of 1.
    const auto next = std::ranges::find_if(rewards_, [day](const ActRewardData& r) { return r.key >= day; });
    return (next == rewards_.end() ? rewards_.front() : *next).rewardItemList;
}
