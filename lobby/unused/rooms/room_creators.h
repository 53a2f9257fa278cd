#pragma once
#include "lobby/unused/rooms/room.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

namespace GameMsg {
struct EnterRoomResponse;
}

namespace GameRoom {
// Creates rooms with the features of their type, and adds them to RoomMgr. The caller then enables the room.
struct RoomCreatorFactory {
    static Ref<Room> CreateRoom(const Ref<RoomInfo>& roomInfo);   // null if there are no rooms of that type
};

struct RoomHelp {
    static RoomStates GetRoomState(int stateId);   // from the server's number
    static RoomType GetRoomType(int roomType, int maxNum);
    // The room's players are seated later.
    static Ref<RoomInfo> CreateRoomInfo(const GameMsg::EnterRoomResponse& answer);
};
}   // namespace GameRoom
