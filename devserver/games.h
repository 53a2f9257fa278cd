#pragma once

namespace DevServer {
struct World;

// Gives prizes to the best shooters of a finished month, and clears their list.
void RewardShooters(World& world);
}   // namespace DevServer
