#pragma once
#include "devserver/accounts.h"

namespace DevServer {
struct World;

int StateOf(World& world, Role role);   // what he does, as messages number it

// Tells friends who has come and who has gone.
void TellFriends(World& world);
}   // namespace DevServer
