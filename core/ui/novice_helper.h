#pragma once
#include "core/events/behavior.h"
#include "core/events/ui_event_manager.h"
#include "core/ui/events.h"

struct SetBehaviorEventArgs {   // of SceneBehavior_SetEvent
    BehaviorEventDef key = BehaviorEventDef::None;
    std::string value;
};
struct SetBehaviorDataArgs {   // of SceneBehavior_SetData
    BehaviorDataDicDef key = BehaviorDataDicDef::None;
    int value = -1;
};

// For controls: what the beginners' guide may wait for.
struct NoviceHelper {
    static void SetNoviceEvent(BehaviorEventDef key, const std::string& value) {
        SetBehaviorEventArgs args{key, value};
        Raise(NormalEvent::SceneBehavior_SetEvent, EventArg::Record(args));
    }
};
