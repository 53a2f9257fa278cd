/*
 * Keeps the current activities by id and answers which are open and whether a red point is due. A
 * change travels upwards as events: an activity reports its own red point, and
 * RefreshRedPointState then combines those of the daily and novice families into one. An activity
 * that is not open counts for neither list nor combined point, even if its own point is set.
 */
#include "lobby/activities/activity.h"
#include "base/update.h"
#include "core/events/ui_event_manager.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/activities/events.h"
#include "lobby/common/red_point_mgr.h"

// Stores the value before raising the event, because listeners recalculate from it. Setting the
// same value again raises nothing.
void Activity::SetIsShowRedPoint(bool value) {
    if (std::exchange(isShowRedPoint_, value) != value) Raise(LobbyEvent::ACTIVITY_RED_POINT_CHANGE, this);
}

// Dates written as year, month, day compare correctly as plain numbers, and both ends count: an
// activity from 20260921 to 20260921 runs for one day.
bool Activity::IsToday() const {
    const int today = ActivityHelper::Today();
    return StartTime <= today && today <= EndTime;
}

Activity* ActivityManager::GetActivity(int id) const {
    const auto found = activities_.find(id);
    return found == activities_.end() ? nullptr : found->second.get();
}

void ActivityManager::AddActivity(const Ref<Activity>& activity) {
    if (!activity || activities_.contains(activity->Data().id)) return;
    for (const RedPointType type : {RedPointType::ActivityRed, RedPointType::ActivityDay,
                                    RedPointType::ActivityNewReward, RedPointType::ActivityNotice})
        RedPointMgr::Instance().SetInitSourceRedData(type, RedPointInitStateSource::BusinessServer);
    activities_[activity->Data().id] = activity;
}

bool ActivityManager::IsOpenActivity(int id) const {
    const Activity* const activity = GetActivity(id);
    return activity && activity->IsOpen();
}

static bool Belongs(const Activity& activity, EActivityFamily family) {
    return family == EActivityFamily::All || activity.Data().family == family;
}

std::vector<int> ActivityManager::GetOpenActivities(EActivityFamily family) const {
    std::vector<int> open;
    for (const auto& [id, activity] : activities_)
        if (Belongs(*activity, family) && activity->IsOpen()) open.push_back(id);
    return open;
}

bool ActivityManager::IsShowRedPoint(EActivityFamily family) const {
    return std::ranges::any_of(activities_, [family](const auto& entry) {
        const Activity& activity = *entry.second;
        return Belongs(activity, family) && activity.IsOpen() && activity.IsShowRedPoint();
    });
}

// Changes nothing, despite its name. False for an unknown id.
bool ActivityManager::SetActivityDayIndexRedPointState(int id) const {
    const Activity* const activity = GetActivity(id);
    return activity && activity->IsShowRedPoint();
}

// Raises the event even if the result is the same as before. Red points of other families, such as
// notices, have no effect on it.
void ActivityManager::RefreshRedPointState() {
    const bool lit = IsShowRedPoint(EActivityFamily::Daily) || IsShowRedPoint(EActivityFamily::Novice);
    Raise(LobbyEvent::ACTIVITY_MGR_RED_POINT_CHANGE, lit);
}

void ActivityManager::OnUpdate(float elapse) {
    for (const auto& [id, activity] : activities_)
        if (auto* const updatable = dynamic_cast<IUpdate*>(activity.get()); updatable && activity->IsOpen())
            updatable->OnUpdate(elapse);
}

// The activities go first, so that the refresh finds none and reports the red point as off.
void ActivityManager::Clear() {
    ClearActivities();
    RefreshRedPointState();
    isPopShow = false;
    battleRewards.clear();
}
