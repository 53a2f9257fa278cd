#pragma once
#include "devserver/rooms.h"

namespace GameMsg {
struct MsgPvpBattleResult;
}
namespace DevServer {

// Stores a finished battle, and gives its players their rewards, only once. Players in the lobby are told.
void Settle(World& world, const Room& room, const GameMsg::MsgPvpBattleResult& result);

// Counts a new player's victory in the guide's battle, which ran on the player's own device.
void CountVictoryOnDevice(World& world, Role role);
bool HasWonToday(World& world, Role role);
}   // namespace DevServer
