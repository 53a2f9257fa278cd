#pragma once
#include "core/events/behavior.h"
#include "core/events/ui_event_manager.h"
#include "core/ui/events.h"

struct SetBehaviorEventArgs {   // argument of SceneBehavior_SetEvent
    BehaviorEventDef key = BehaviorEventDef::None;
    std::string value;
};

struct SetBehaviorDataArgs {   // argument of SceneBehavior_SetData
    BehaviorDataDicDef key = BehaviorDataDicDef::None;
    int value = -1;
};

// For controls: reports what the guide for new players may wait for.
struct NoviceHelper {
    static void SetNoviceEvent(BehaviorEventDef key, const std::string& value) {
        SetBehaviorEventArgs args{key, value};
        Raise(NormalEvent::SceneBehavior_SetEvent, args);
    }
};
