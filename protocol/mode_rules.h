#pragma once
#include "protocol/messages/room_types.h"
#include <vector>

// What client and servers must know about each mode, from the table in mode_rules.cpp. What players see of a
// mode is in lobby/rooms/modes.cpp.
namespace MobaRoom {
int MapOf(RoomType type);         // a MapId; 0 for trainings, as each lesson has its own
bool IsDuel(RoomType type);       // one against one; all others are five against five
bool HasOneLane(RoomType type);   // five against five on one lane
bool IsFireMatch(RoomType type);
bool IsRanked(RoomType type);
bool HasDraft(RoomType type);   // heroes are banned, and chosen in turns
bool IsAgainstComputer(RoomType type);
bool IsCustom(RoomType type);       // a player opens the room, and both sides gather in it
bool IsTournament(RoomType type);   // battle teams play
bool IsCup(RoomType type);          // the tournament opens the room, and the teams bring substitutes

std::vector<int> NumbersOf(bool (*kind)(RoomType));   // of all such modes: NumbersOf(IsRanked)

// Battle records know a mode by this number.
constexpr int RecordKindOf(RoomType type) { return int(type) / 100; }
constexpr RoomType ModeOfRecord(int kind) { return RoomType(kind * 100); }
}   // namespace MobaRoom
