#pragma once
#include "lobby/rooms/room.h"

namespace MobaRoom {
// Makes the rooms, each with what its type can do, and puts them into RoomMgr. Whoever enters one then
// enables it.
struct RoomCreatorFactory {
    static Ref<Room> CreateRoom(const Ref<RoomInfo>& roomInfo);   // none: there are no rooms of that type
};
}   // namespace MobaRoom
