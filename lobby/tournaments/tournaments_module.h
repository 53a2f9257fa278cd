#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}

std::span<const GameMsg::Receiver> TournamentMessages();   // what happens when they come

// Tournaments of battle teams.
void RegisterTournaments();
