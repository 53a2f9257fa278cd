#pragma once
#include "devserver/rooms.h"

namespace GameMsg {
struct MsgPvpBattleResult;
}
namespace DevServer {

// A battle is over: it is written down, and its players get what they have earned, once. Those who are in the
// lobby hear of it.
void Settle(World& world, const Room& room, const GameMsg::MsgPvpBattleResult& result);
}   // namespace DevServer
