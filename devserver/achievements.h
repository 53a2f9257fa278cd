#pragma once
#include "devserver/accounts.h"

// What players have reached, by all that the database knows of them.
namespace GameMsg {
struct QueryNameplateDetailResponse;
}
namespace DevServer {
struct World;

void GiveMedals(World& world, Role role);                // those that he has just earned
std::vector<int> ShownMedals(World& world, Role role);   // on his nameplate
void DescribeMedals(World& world, Role role, GameMsg::QueryNameplateDetailResponse& answer);

// The points that everybody has for achievements: role, score.
inline constexpr const char* achievementPoints =
    "SELECT role, sum(points) AS score, 0 AS more FROM achievementRewards GROUP BY role";
}   // namespace DevServer
