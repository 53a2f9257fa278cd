#pragma once
#include "devserver/accounts.h"

namespace DevServer {
struct World;

int StateOf(World& world, Role role);             // what he does, as messages number it
int BattleBegin(const World& world, Role role);   // in seconds since 1970; 0: he is in none

// Tells friends who has come and who has gone.
void TellFriends(World& world);
}   // namespace DevServer
