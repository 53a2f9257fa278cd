#pragma once

namespace MobaRoom {
// On which side of a room or battle a player is.
enum class Camp : int { CampA, CampB, Referee };   // who only watches
}   // namespace MobaRoom
