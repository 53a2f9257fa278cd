#pragma once
#include "net/messages/device_rooms.h"

namespace MobaRoom {
// The current room for a battle that runs on this device, with what the lobby has told of its members. None:
// there is no current room. A member whom the lobby has left out can't be sent.
Ref<GameMsg::MatchRoomEnterRequset> CreateMatchRoomEnterRequest(const GameMsg::LocalBSInfoRecv& players);
}   // namespace MobaRoom
