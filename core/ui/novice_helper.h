#pragma once
#include "core/events/frame.h"
#include "core/events/ui_event_manager.h"

// What the beginners' guide may wait for.
enum class BehaviorEventDef : int {
    None = -1,
    ButtonEvent,
    TouchInArena,
    CursorEvent,
    TowerWarnEvent,
    TownPotralFaild,
    HP_LowEvent,
    MP_LowEvent,
    MouseEvent,
    ShowSingleSkill,
    CloseSingleSkill,
    CanceledSkill,
    RoomEvent,
    SkillGesture,
    Unknow1 = 1001,
    Unknow2,
    Unknow3,
    Unknow4,
    Unknow5,
    MatchSure
};
struct SetBehaviorEventArgs {   // of SceneBehavior_SetEvent
    BehaviorEventDef key = BehaviorEventDef::None;
    std::string value;
};

struct NoviceHelper {
    static void SetNoviceEvent(BehaviorEventDef key, const std::string& value) {
        SetBehaviorEventArgs args{key, value};
        UIEventManager::Instance().RaiseUIEvent(NormalEvent::SceneBehavior_SetEvent, EventArg::Record(args));
    }
};
