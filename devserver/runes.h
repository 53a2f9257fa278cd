#pragma once
#include "battleserver/unit.h"
#include "devserver/accounts.h"

// Players' runes, and what they bring in battles.
namespace GameMsg {
struct StoreQueryStoreDetailResponse;
}
namespace DevServer {
struct World;

Combat::Runes RunesOf(World& world, Role role, int page);   // none if the player doesn't have that page
std::string RunePageName(World& world, Role role, int page);
int ChipsFor(int rune);   // fragments that pay for a rune
void DescribeRuneDraws(World& world, Role role, GameMsg::StoreQueryStoreDetailResponse& answer);
}   // namespace DevServer
