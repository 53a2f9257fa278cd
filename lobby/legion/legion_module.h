#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}

// What happens when the lobby tells of legions.
std::span<const GameMsg::Receiver> LegionMessages();

// Legions: players who belong together.
void RegisterLegion();
