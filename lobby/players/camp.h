#pragma once

namespace MobaRoom {
// The side of a player in a room or battle.
enum class Camp : int { CampA, CampB, Referee };   // Referee: only watches
}   // namespace MobaRoom
