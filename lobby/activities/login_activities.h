#pragma once
#include "base/update.h"
#include "core/app/module_open_data.h"
#include "lobby/activities/activity.h"

namespace GameMsg {
struct PushLimitedLoginUpdate;
struct PushNewBirdSignInUpdate;
struct PushLimitedDateLoginUpdate;
}   // namespace GameMsg

// A package for each day on which the player logs in.
class LoginDaysActivity : public Activity {
public:
    using Activity::Activity;
    int LoginNum = 0;           // number of days on which the player has logged in
    std::string ReceivedFlag;   // one character for each day; '1': its package was taken

    bool IsReceived(int day) const;   // days count from 1
    bool CanReceive(int day) const { return day <= LoginNum && !IsReceived(day); }
    virtual const std::vector<ActRewardData>& Packages() const = 0;   // for day 1, 2 …
    void RefreshRedPointState();

protected:
    template <class M> void CopyFrom(const M& message);
};

// Rewards for each day on which the player logs in, within a range of dates.
class LimitedLoginActivity final : public LoginDaysActivity {
public:
    explicit LimitedLoginActivity(ActivityRecord data);
    const std::vector<ActRewardData>& Packages() const override;
    bool IsOpen() const override { return IsToday(); }
    void OnDetailData(const EventArg& detail) override;
    void OnPushLimitedLoginUpdate(const GameMsg::PushLimitedLoginUpdate& push);
};

// Rewards for a player's first days. It stays open after them while there are rewards left to take. The
// lobby's main screen has a button for it.
class NewBirdSignInActivity final : public LoginDaysActivity {
public:
    using LoginDaysActivity::LoginDaysActivity;
    const std::vector<ActRewardData>& Packages() const override;
    bool IsOpen() const override;
    void OnDetailData(const EventArg& detail) override;
    void OnPushNewBirdSignInUpdate(const GameMsg::PushNewBirdSignInUpdate& push);

    int GetEnableIndex() const;          // index of the day to show first
    int GetReceiveEnableIndex() const;   // index of the first day whose package can be taken; -1: none
    void SetNewBirdSignInBtnState() const;

private:
    int days_ = 0;
};

// Lunch and dinner: a reward in each of certain periods of the day.
class LimitedDateLoginActivity final : public Activity, public IUpdate {
public:
    enum class ERewardType : int { None, Lunch, Dinner };
    enum ERewardFlag : int { None, Lunch, Dinner, Finish };   // what was taken today

    using Activity::Activity;
    int RewardFlag = None;
    std::vector<DayPartTime> DayParts;    // their flags are ERewardTypes
    std::vector<ActRewardData> Rewards;   // one for each period

    // The current period, otherwise the next one today, otherwise the last. Null if there are no periods.
    const DayPartTime* GetCurrentDayPartTime(int* index = nullptr) const;
    static bool IsInDayPartTime(const DayPartTime& part);
    bool IsRewardReceived(ERewardType type) const;
    void RefreshRedPointState();   // also schedules the next check, for when a period begins or ends

    bool IsOpen() const override;
    void OnDetailData(const EventArg& detail) override;
    void OnPushLimitedDateLoginUpdate(const GameMsg::PushLimitedDateLoginUpdate& push);
    void OnUpdate(float elapse) override;

private:
    void ParseDateParam(const std::string& days);
    EModuleLimitType limitType_{};
    std::int64_t nextCheckAt_ = 0;   // seconds since 1970; 0: never
    float passedTime_ = 0;
};

// Leads to the weekly sign-in, which is always open: see lobby/signin/.
class PerWeekSignInActivity final : public Activity {
public:
    using Activity::Activity;
    bool IsOpen() const override { return true; }
    void OnDetailData(const EventArg&) override;

private:
    void RefreshRedPointState();
};
