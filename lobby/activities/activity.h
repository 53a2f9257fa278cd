#pragma once
#include "base/clear.h"
#include "base/event_arg.h"
#include "base/ordered_map.h"
#include "base/singleton.h"
#include "base/subscriptions.h"
#include "lobby/activities/activity_data.h"
#include "lobby/items/reward_items.h"
#include <memory>
#include <vector>

using ActivityRecord = std::shared_ptr<const ActivityData>;

// An activity that the server runs. Each kind has a class, which knows whether it is open, and what the
// server has told of it.
class Activity : public Object {
public:
    explicit Activity(ActivityRecord data) : data_(std::move(data)) {}
    const ActivityData& Data() const { return *data_; }
    template <class T> const T* Data() const {   // null: it is of another kind
        return dynamic_cast<const T*>(data_.get());
    }

    bool IsLimitedTime = false;       // its tab says so
    int StartTime = 0, EndTime = 0;   // its first and last day: 20261224
    std::vector<int> Week;            // on these days only, Monday 1 to Sunday 7; of some kinds

    bool IsShowRedPoint() const { return isShowRedPoint_; }
    void SetIsShowRedPoint(bool value);

    virtual bool IsOpen() const { return false; }
    virtual void OnDetailData(const EventArg&) {}   // its record of the server's list

protected:
    bool IsToday() const;                                                      // one of its days
    void Listen(int event, const Callback<void(const EventArg&)>& listener);   // of UIEventManager
    Subscriptions whileItRuns;

private:
    const ActivityRecord data_;
    bool isShowRedPoint_ = false;
};

// All activities that the server has told of, by their ids, in its order.
class ActivityManager : public TDataSingleton<ActivityManager>, public IClear {
public:
    enum class NewBirdSignInState : int { Open, Close, RedPoint };   // of the button of that activity
    NewBirdSignInState newBirdSingState = NewBirdSignInState::Close;
    bool isPopShow = false;                  // what opens after the login has had its turn
    std::vector<RewardItem> battleRewards;   // of which the player hears when he is back in the lobby

    Activity* GetActivity(int id) const;   // null: there is none
    template <class T> T* GetActivity(int id) const { return dynamic_cast<T*>(GetActivity(id)); }
    void AddActivity(const Ref<Activity>& activity);   // the first of an id stays
    void RemoveActivity(int id) { activities_.erase(id); }
    void ClearActivities() { activities_.clear(); }

    bool IsOpenActivity(int id) const;
    std::vector<int> GetOpenActivities(EActivityFamily family) const;
    bool IsShowRedPoint(EActivityFamily family) const;
    bool SetActivityDayIndexRedPointState(int id) const;   // the red point of a row
    void RefreshRedPointState();                           // works it out, and tells everybody
    void OnUpdate(float elapse);

    void Clear() override;

protected:
    void OnLoad() override { RefreshRedPointState(); }
    void OnUnload() override { Clear(); }

private:
    OrderedMap<int, Ref<Activity>> activities_;
};
