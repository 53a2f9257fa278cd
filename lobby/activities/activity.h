#pragma once
#include "base/clear.h"
#include "base/ordered_map.h"
#include "base/singleton.h"
#include "core/events/listen.h"
#include "lobby/activities/activity_data.h"
#include "lobby/items/reward_items.h"
#include <memory>
#include <vector>

using ActivityRecord = std::shared_ptr<const ActivityData>;

// An activity that the server runs. Each kind has a class, which knows whether it is open and what the server
// has reported about it.
class Activity : public Object {
public:
    explicit Activity(ActivityRecord data) : data_(std::move(data)) {}
    const ActivityData& Data() const { return *data_; }
    // Null if it is of another kind.
    template <class T> const T* Data() const { return dynamic_cast<const T*>(data_.get()); }

    bool IsLimitedTime = false;       // marked on its tab
    int StartTime = 0, EndTime = 0;   // first and last day, like 20261224
    std::vector<int> Week;            // only on these days, Monday 1 to Sunday 7; used by some kinds

    bool IsShowRedPoint() const { return isShowRedPoint_; }
    void SetIsShowRedPoint(bool value);

    virtual bool IsOpen() const { return false; }
    virtual void OnDetailData(const EventArg&) {}   // takes its entry of the server's list

protected:
    bool IsToday() const;   // within StartTime and EndTime

    template <auto Method, class... T, class... Bus> void Listen(EventWith<T, Bus>... events) {
        ListenTo<Method>(whileItRuns, this, events...);
    }

    Subscriptions whileItRuns;

private:
    const ActivityRecord data_;
    bool isShowRedPoint_ = false;
};

// All current activities by id, in the order of the table in activity_kinds.cpp.
class ActivityManager : public TDataSingleton<ActivityManager>, public IClear {
public:
    enum class NewBirdSignInState : int { Open, Close, RedPoint };   // state of that activity's button
    NewBirdSignInState newBirdSingState = NewBirdSignInState::Close;
    bool isPopShow = false;                  // the panel no longer opens by itself after the login
    std::vector<RewardItem> battleRewards;   // shown once the player is back in the lobby

    Activity* GetActivity(int id) const;   // null if there is none
    template <class T> T* GetActivity(int id) const { return dynamic_cast<T*>(GetActivity(id)); }
    void AddActivity(const Ref<Activity>& activity);   // ignored if its id is already known
    void RemoveActivity(int id) { activities_.erase(id); }
    void ClearActivities() { activities_.clear(); }

    bool IsOpenActivity(int id) const;
    std::vector<int> GetOpenActivities(EActivityFamily family) const;
    bool IsShowRedPoint(EActivityFamily family) const;
    bool SetActivityDayIndexRedPointState(int id) const;   // whether the activity's row has a red point
    void RefreshRedPointState();                           // recalculates the red point and raises an event
    void OnUpdate(float elapse);

    void Clear() override;

protected:
    void OnLoad() override { RefreshRedPointState(); }
    void OnUnload() override { Clear(); }

private:
    OrderedMap<int, Ref<Activity>> activities_;
};
