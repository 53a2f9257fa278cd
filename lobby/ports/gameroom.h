#pragma once
#include "base/event_arg.h"
#include "core/app/port.h"
#include <functional>
#include <optional>
#include <string>

// TODO(gameroom): another set of rooms, which hears what happens to those of its own. It has none so far.
namespace Ports::GameRoom {
enum class RoomStates : int {
    Idle,
    Teaming,
    Matching,
    ConfirmMatch,
    SelectHeroSelect,
    SelectHeroReady,
    EnterBS,
    Invalid
};
struct Room {
    std::int64_t Id = 0;
    int Type = 0, PlayerSeatIndex = -1;
    RoomStates State{};
    std::string InvitePermissionsUid;   // who is to get the permission that was asked for
    std::function<void(int event, const EventArg& argument)> RaiseEvent;
};
PORT(RoomMgr, GetRoom, std::optional<Room>(std::int64_t id));
PORT(RoomMgr, CurRoom, std::optional<Room>());

struct RoomBeExitArgs {
    std::int64_t roomId;
    int code, type;
};
struct RoomBeKickOutArgs {
    std::int64_t roomId;
};
struct RoomMasterArgs {
    std::string masterUid;
};
struct RoomLockSeatArgs {
    int pos;
    bool open;
};
struct RoomSwapRespArgs {
    std::int64_t roomId;
    std::string reqRoomerUid, respRoomerUid;
    bool agree;
};
struct RoomLifeTimeArgs {
    int lifeTime;   // milliseconds
};
struct RoomInvitePermissionsArgs {
    std::string uid;
    bool open;
};
struct RoomConfirmMatchArgs {
    int pos;
    bool confirm;
};
}   // namespace Ports::GameRoom
