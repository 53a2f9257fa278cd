#pragma once
#include "battleserver/world.h"

namespace DevServer {
// The data of battles: heroes with their roles, and names for computer players.
const Combat::World& BattleWorld();
const std::vector<int>& AllHeroes();   // their ids
bool IsHero(int id);
}   // namespace DevServer
