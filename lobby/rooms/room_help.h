#pragma once
#include "lobby/rooms/room_args.h"

namespace GameMsg {
struct EnterRoomResponse;
}

namespace MobaRoom {
// Makes the data of a room from what the lobby says of it.
struct RoomHelp {
    static RoomStates GetRoomState(int stateId);   // of the server's own number
    // A room without its members, who sit down when there is a room.
    static Ref<RoomInfo> CreateRoomInfo(const GameMsg::EnterRoomResponse& msg);
    // The record for the same players in another room: it gets an id and a life time of its own.
    static Ref<RoomInfo> CreateRoomInfo(const RoomInfo& srcInfo);
    static Ref<RoomInfo> CreateRoomInfo(const RoomInfoArgs& args);   // a row of the list of rooms
};
}   // namespace MobaRoom
