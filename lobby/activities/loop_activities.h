#pragma once
#include "base/date_time.h"
#include "lobby/activities/activity.h"
#include "protocol/messages/task_states.h"
#include <map>

namespace GameMsg {
struct PushLoopRewardUpdate;
}

// Recurring rewards: one for each day of the week, or of the month.
class LoopActivity : public Activity {
public:
    using FlagType = LoopFlagType;
    FlagType FlagState() const { return flagState_; }   // today's

    // The rewards for the day of that time, or for the next day that has any.
    const std::vector<ActRewardItem>& GetReward(std::int64_t seconds) const;

    bool IsOpen() const override { return IsToday(); }
    void OnDetailData(const EventArg& detail) override;
    void OnPushLoopUpdate(const GameMsg::PushLoopRewardUpdate& push);

protected:
    struct Round {
        EActivityType type;
        int kind;                          // the server's number for it
        int (*day)(DateTime now);          // day of the week, or of the month
        EventWith<std::int64_t> refresh;   // raised after a change, with the server's time
    };

    LoopActivity(ActivityRecord data, const Round& round) : Activity(std::move(data)), round_(round) {}

private:
    int DayOf(std::int64_t seconds) const;
    template <class List> void TakeFlags(const List& flags);
    void RefreshFlagState(std::int64_t seconds);
    const Round round_;
    FlagType flagState_ = FlagType::NoReceive;
    std::vector<ActRewardData> rewards_;      // their keys are days
    std::map<int, FlagType> completeFlags_;   // by day
};

class WeekLoopActivity final : public LoopActivity {
public:
    explicit WeekLoopActivity(ActivityRecord data);
};

class MonthLoopActivity final : public LoopActivity {
public:
    explicit MonthLoopActivity(ActivityRecord data);
};
