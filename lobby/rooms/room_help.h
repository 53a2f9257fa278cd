#pragma once
#include "lobby/rooms/room_args.h"

namespace GameMsg {
struct EnterRoomResponse;
}

namespace MobaRoom {
// Creates a room's data from what the lobby sends.
struct RoomHelp {
    static RoomStates GetRoomState(RoomStatus status);
    // Without the members, who are seated once the room exists.
    static Ref<RoomInfo> CreateRoomInfo(const GameMsg::EnterRoomResponse& answer);
    // A copy for the same players in another room. The caller sets its id and lifetime.
    static Ref<RoomInfo> CreateRoomInfo(const RoomInfo& srcInfo);
    static Ref<RoomInfo> CreateRoomInfo(const RoomInfoArgs& args);   // a row in the list of rooms
};
}   // namespace MobaRoom
