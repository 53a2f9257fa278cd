/*
 * Adds the activities to the client in one call: a condition for behavior trees, the receivers of
 * their messages, three classes for the universe and the activity screens. The condition asks
 * ActivityManager, one of those classes, each time Holds checks a family.
 */
#include "lobby/activities/activities_module.h"
#include "core/app/universe_classes.h"
#include "core/behavior/tree_tasks.h"
#include "lobby/activities/activity_business.h"
#include "lobby/activities/activity_kinds.h"
#include "lobby/lobby_module.h"

namespace {
// A condition in guides: an activity of the given type is open. Notices always are.
struct ActiveLegalConditional : BaseNode {
    enum ActiveType { Daily, Novice, Notice };
    int activeType = Daily;
    HAS_FIELDS;

    bool Holds() override {
        // Besides Notice, a number outside the enum also holds.
        if (activeType != Daily && activeType != Novice) return true;
        const EActivityFamily family = activeType == Daily ? EActivityFamily::Daily : EActivityFamily::Novice;
        return !ActivityManager::Instance().GetOpenActivities(family).empty();
    }
};
FIELDS(ActiveLegalConditional, FIELD(activeType))
}   // namespace

void RegisterActivities() {
    TreeTasks::Add<ActiveLegalConditional>();
    GameMsg::Receivers::Add(ActivityReceivers());
    UniverseClasses::Add<ActivityManager, ActivityDataMgr, ActivityController>();
    RegisterActivityScreens();
}
