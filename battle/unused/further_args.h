/*
 * Groups the arguments of battle events into plain structs without methods. Their fields have
 * defaults, so a sender sets only what differs.
 */
#pragma once
#include "base/vector.h"
#include "net/connect_status.h"
#include "protocol/messages/battle_kinds.h"
#include <string>

// Declared only by name to keep their headers out; code that uses the objects behind the Refs must
// include the full definitions.
class SceneObject;
class SkillActionState;
// The underlying type must match the enum's definition. Because it is given here, RemoteType can
// be stored by value below.
enum class RemoteType : std::int32_t;

// Not used yet: arguments of battle events that only plug-ins raise.

struct DirEventArgs {
    float x = 0, z = 0;
};

struct GamePauseArgs {
    bool Pause = false;
};

struct JoystickMoveArgs {
    float angle = 0;   // degrees
    int joystickNum = -1;
};

struct PetStatusArgs {
    PetStatus status = PetStatus::None;
};

struct RTSProcessMsgArgs {
    std::string data;
};

struct StopSceneBehaviorArgs {
    bool all = false, allRoot = false, allSub = false;
    std::string basePath, treePath;
};

struct RoleModelDoneArgs {
    enum class EModelType : int { Actor, Fx, Ai };
    std::int64_t Id = 0;
    EModelType Type = EModelType::Actor;
};

struct SocketEventArgs {
    RemoteType Type{};
    SocketErrorType Error = SocketErrorType::None;
};

struct SkillActionArgs {   // SKILLACTION_RECYCLE_DATA
    Ref<SkillActionState> skillAction;
};

struct PlayUIEffectArgs {
    int effectId = 0;   // row in the effect table
    Ref<SceneObject> parent;
    bool isFront = true;
};
