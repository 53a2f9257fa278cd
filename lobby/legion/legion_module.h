#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}

// What happens when the lobby tells of legions.
std::span<const GameMsg::Receiver> LegionMessages();

// Legions: players who belong together.
void RegisterLegion();
constexpr int legionLevel = 8;   // from which on they are open
void OpenLegion();               // their screen, or a word about that level
