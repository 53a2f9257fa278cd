#pragma once
#include "devserver/accounts.h"

namespace DevServer {
struct World;

int StateOf(World& world, Role role);             // what he does, as messages number it
bool CanBeAsked(World& world, Role role);         // he is there, and neither fights nor is about to
int BattleBegin(const World& world, Role role);   // in seconds since 1970; 0: he is in none
int LastLogout(World& world, Role role);          // in seconds since 1970

// Writes that into a message, or into a record of one: whatever of it that has.
template <class M> void DescribeState(World& world, Role role, M& message) {
    message.State = decltype(message.State)(StateOf(world, role));
    message.Time = BattleBegin(world, role);
    message.LastLogout = LastLogout(world, role);
}

// Tells friends who has come and who has gone; and what a player looks like now.
void TellFriends(World& world);
void TellLooks(World& world, Role role);
}   // namespace DevServer
