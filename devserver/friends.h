#pragma once
#include "devserver/accounts.h"
#include "protocol/messages/player_states.h"

namespace DevServer {
struct World;

SummonerState StateOf(World& world, Role role);
bool CanBeAsked(World& world, Role role);         // online, and neither in a battle nor about to enter one
int BattleBegin(const World& world, Role role);   // seconds since 1970; 0: not in a battle
int LastLogout(World& world, Role role);          // seconds since 1970

// Writes the player's state into a message or record.
template <class M> void DescribeState(World& world, Role role, M& message) {
    message.State = decltype(message.State)(StateOf(world, role));
    message.Time = BattleBegin(world, role);
    message.LastLogout = LastLogout(world, role);
}

// Tell friends who has come or gone, and what a player looks like now.
void TellFriends(World& world);
void TellLooks(World& world, Role role);
}   // namespace DevServer
