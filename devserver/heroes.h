#pragma once
#include "battleserver/world.h"

namespace DevServer {
// What battles are about: heroes with their roles, names for players of the computer.
const Combat::World& BattleWorld();
const std::vector<int>& AllHeroes();   // their ids
bool IsHero(int id);
}   // namespace DevServer
