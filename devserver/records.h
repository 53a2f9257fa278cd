#pragma once
#include "devserver/rooms.h"

namespace GameMsg {
struct MsgPvpBattleResult;
}
namespace DevServer {

// A battle is over: it is written down, and its players get what they have earned, once. Those who are in the
// lobby hear of it.
void Settle(World& world, const Room& room, const GameMsg::MsgPvpBattleResult& result);

// A new player has won the guide's battle on his own device: it counts among those that he has fought.
void CountVictoryOnDevice(World& world, Role role);
}   // namespace DevServer
