#include "lobby/activities/activities_module.h"
#include "core/app/universe_classes.h"
#include "lobby/activities/activity.h"

void RegisterActivities() { UniverseClasses::AddData<ActivityManager>("ActivityManager"); }
