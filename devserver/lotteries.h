/*
 * Declares the function that describes a player's lotteries in the entry response.
 */
#pragma once
#include "devserver/accounts.h"
#include "protocol/messages/entry.h"

namespace DevServer {
struct World;

void DescribeLotteries(World& world, Role role, GameMsg::EnterEnterResponse::_RoleInfo& info);   // draws left
}   // namespace DevServer
