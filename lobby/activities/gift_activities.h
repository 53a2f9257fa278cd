#pragma once
#include "lobby/activities/activity.h"

namespace GameMsg {
struct PushCompensationUpdate;
}

// Battles grant more gold and experience at certain times.
class LimitedIncomeActivity final : public Activity {
public:
    explicit LimitedIncomeActivity(ActivityRecord data) : Activity(std::move(data)) { IsLimitedTime = true; }
    std::vector<DayPartTime> DayParts;
    bool IsOpen() const override;
    void OnDetailData(const EventArg& detail) override;
};

// Redeems gift codes.
class CDKeyActivity final : public Activity {
public:
    using Activity::Activity;
    bool IsOpen() const override { return true; }
};

// A gift from the server to everybody, to make up for something that went wrong.
class CompensationRewardActivity final : public Activity {
public:
    explicit CompensationRewardActivity(ActivityRecord data) : Activity(std::move(data)) { SetFlag(0); }
    std::vector<ActRewardItem> Rewards;
    bool IsReceived() const { return flag_ == received; }

    bool IsOpen() const override { return !IsReceived() && IsToday(); }

    template <class Entry> void OnDetailInfo(const Entry& info, int flag) {
        StartTime = info.StartTime;
        EndTime = info.EndTime;
        Rewards = RewardItems(info.Reward);
        SetFlag(flag);
    }

    void OnPushCompensationUpdate(const GameMsg::PushCompensationUpdate& push);

private:
    static constexpr int received = 1;

    void SetFlag(int flag) {
        flag_ = flag;
        SetIsShowRedPoint(!IsReceived());
    }

    int flag_ = 0;
};

// Gifts for a player's first levels. Each is a task whose number is the level.
class NoviceGiftActivity final : public Activity {
public:
    using Activity::Activity;
    bool IsOpen() const override { return isOpen_; }
    void OnDetailData(const EventArg&) override { UpdateData(); }
    void OnNoviceGiftUpdate();   // called when the player's level or a task has changed

    const std::vector<ActRewardData>& Gifts() const;
    bool IsReceived(int index) const;
    bool HasGiftFor(int level) const;   // whether there is a gift to take at that level
    static bool IsOffered(int level);   // the same; false if the activity isn't open
    void SendRewardNoviceGift(int key) const;

private:
    void UpdateData();
    std::vector<bool> received_;
    bool isOpen_ = false;
};
