#pragma once
#include "protocol/messages/device_rooms.h"

namespace MobaRoom {
// The request that enters the current room into a battle on this device, with what the lobby has reported
// about its members. Null without a current room. It can't be sent if the lobby has left a member out.
Ref<GameMsg::MatchRoomEnterRequset> CreateMatchRoomEnterRequest(const GameMsg::LocalBSInfoRecv& players);
}   // namespace MobaRoom
