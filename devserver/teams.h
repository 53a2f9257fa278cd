#pragma once
#include "devserver/accounts.h"

namespace DevServer {
struct World;

// Tells a player's battle team what he does now, as his friends are told.
void TellTeam(World& world, Role role, int state);
}   // namespace DevServer
