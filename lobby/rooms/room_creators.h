#pragma once
#include "lobby/rooms/room.h"

namespace MobaRoom {
// Creates the rooms, each with the controllers for its type, and adds them to RoomMgr. The caller enables a
// room when the player enters it.
struct RoomCreatorFactory {
    static Ref<Room> CreateRoom(const Ref<RoomInfo>& roomInfo);   // null if there are no rooms of that type
};
}   // namespace MobaRoom
