#pragma once
#include "base/update.h"
#include "core/app/module_open_data.h"
#include "lobby/activities/activity.h"

namespace GameMsg {
struct PushLimitedLoginUpdate;
struct PushNewBirdSignInUpdate;
struct PushLimitedDateLoginUpdate;
}   // namespace GameMsg

// A package for each day on which the player comes.
class LoginDaysActivity : public Activity {
public:
    using Activity::Activity;
    int LoginNum = 0;           // on so many days he has come
    std::string ReceivedFlag;   // a character for each day; "1": he has taken its package

    bool IsReceived(int day) const;   // from 1
    bool CanReceive(int day) const { return day <= LoginNum && !IsReceived(day); }
    virtual const std::vector<ActRewardData>& Packages() const = 0;   // of day 1, 2 …
    void RefreshRedPointState();

protected:
    template <class M> void Take(const M& told);
};

// Rewards for each day on which the player logs in, between two days.
class LimitedLoginActivity final : public LoginDaysActivity {
public:
    explicit LimitedLoginActivity(ActivityRecord data);
    const std::vector<ActRewardData>& Packages() const override;
    bool IsOpen() const override { return IsToday(); }
    void OnDetailData(const EventArg& told) override;
    void OnPushLimitedLoginUpdate(const GameMsg::PushLimitedLoginUpdate& push);
};

// Rewards for a player's first days. It runs on these, and for as long as something of them is left to take.
// The lobby's main screen has a button for it.
class NewBirdSignInActivity final : public LoginDaysActivity {
public:
    using LoginDaysActivity::LoginDaysActivity;
    const std::vector<ActRewardData>& Packages() const override;
    bool IsOpen() const override;
    void OnDetailData(const EventArg& told) override;
    void OnPushNewBirdSignInUpdate(const GameMsg::PushNewBirdSignInUpdate& push);

    int GetEnableIndex() const;          // the day to look at first, from 0
    int GetReceiveEnableIndex() const;   // the first that can be taken, from 0; -1: none
    void SetNewBirdSignInBtnState() const;

private:
    int days_ = 0;
};

// Lunch and dinner: a reward in each of some periods of the day.
class LimitedDateLoginActivity final : public Activity, public IUpdate {
public:
    enum class ERewardType : int { None, Lunch, Dinner };
    enum ERewardFlag : int { None, Lunch, Dinner, Finish };   // what he has taken today

    using Activity::Activity;
    int RewardFlag = None;
    std::vector<DayPartTime> DayParts;    // their flags are ERewardTypes
    std::vector<ActRewardData> Rewards;   // one for each of them

    // The one that lasts, else the next one of today, else the last; null: there is none.
    const DayPartTime* GetCurrentDayPartTime(int* index = nullptr) const;
    static bool IsInDayPartTime(const DayPartTime& part);
    bool IsRewardReceived(ERewardType type) const;
    void RefreshRedPointState();   // and looks again when a period begins or ends

    bool IsOpen() const override;
    void OnDetailData(const EventArg& told) override;
    void OnPushLimitedDateLoginUpdate(const GameMsg::PushLimitedDateLoginUpdate& push);
    void OnUpdate(float elapse) override;

private:
    void ParseDateParam(const std::string& days);
    EModuleLimitType limitType_{};
    std::int64_t targetTime_ = 0;   // when to look again, in seconds; 0: never
    float passedTime_ = 0;
};

// The way to the week's sign-in, which is always open: see lobby/signin/.
class PerWeekSignInActivity final : public Activity {
public:
    using Activity::Activity;
    bool IsOpen() const override { return true; }
    void OnDetailData(const EventArg&) override;

private:
    void RefreshRedPointState();
};
