#pragma once
#include "lobby/activities/activity.h"
#include <map>

namespace GameMsg {
struct QueryAllActivityResponse;
struct GetAllHerosAllSkinsActResponse;
}   // namespace GameMsg

// Creates activities from the server's list. A new kind needs a row in the table in activity_kinds.cpp.
class ActivityDataMgr : public TDataSingleton<ActivityDataMgr> {
public:
    // Replaces all known activities with the new list.
    void ActivityQueryResponse(GameMsg::QueryAllActivityResponse& answer);
    void CheckAllHeroAndSkin(GameMsg::GetAllHerosAllSkinsActResponse& answer);   // has a message of its own

    Ref<Activity> CreateActivity(int id, EActivityType type);   // null if the tables lack it
    // The template of the panel's page for a kind; null if it has none.
    static const char* ContentOf(EActivityType type);

protected:
    void OnUnload() override { data_.clear(); }

private:
    ActivityRecord GetActivityData(int id, EActivityType type);
    std::map<int, ActivityRecord> data_;
};
