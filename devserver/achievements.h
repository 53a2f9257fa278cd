#pragma once
#include "devserver/accounts.h"

// Players' achievements, calculated from everything the database knows about them.
namespace GameMsg {
struct QueryNameplateDetailResponse;
}
namespace DevServer {
struct World;

void GiveMedals(World& world, Role role);                // the ones that the player has just earned
std::vector<int> ShownMedals(World& world, Role role);   // on the player's nameplate
void DescribeMedals(World& world, Role role, GameMsg::QueryNameplateDetailResponse& answer);

// The achievement points of all players: role, score.
inline constexpr const char* achievementPoints =
    "SELECT role, sum(points) AS score, 0 AS more FROM achievementRewards GROUP BY role";
}   // namespace DevServer
