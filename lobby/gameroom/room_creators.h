#pragma once
#include "lobby/gameroom/room.h"

namespace GameMsg {
struct EnterRoomResponse;
}

namespace GameRoom {
// Makes the rooms, each with what its type can do, and puts them into RoomMgr. Whoever enters one then
// enables it.
struct RoomCreatorFactory {
    static Ref<Room> CreateRoom(const Ref<RoomInfo>& roomInfo);   // none: there are no rooms of that type
};
struct RoomHelp {
    static RoomStates GetRoomState(int stateId);   // of the server's own numbers
    static RoomType GetRoomType(int roomType, int maxNum);
    static Ref<RoomInfo>
    CreateRoomInfo(const GameMsg::EnterRoomResponse& msg);   // its players sit down later
};
}   // namespace GameRoom
