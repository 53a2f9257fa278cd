#pragma once
#include "lobby/activities/activity.h"
#include <map>

namespace GameMsg {
struct QueryAllActivityResponse;
struct GetAllHerosAllSkinsActResponse;
}   // namespace GameMsg

// Makes activities of what the server says runs. A new kind is a row of the table in activity_kinds.cpp.
class ActivityDataMgr : public TDataSingleton<ActivityDataMgr> {
public:
    // The new list in place of all that is known.
    void ActivityQueryResponse(GameMsg::QueryAllActivityResponse& answer);
    void CheckAllHeroAndSkin(GameMsg::GetAllHerosAllSkinsActResponse& answer);   // it comes by itself

    Ref<Activity> CreateActivity(int id, EActivityType type);   // none: the tables don't have it
    // The template of what the panel shows of a kind; null: nothing.
    static const char* ContentOf(EActivityType type);

protected:
    void OnUnload() override { data_.clear(); }

private:
    ActivityRecord GetActivityData(int id, EActivityType type);
    std::map<int, ActivityRecord> data_;
};
