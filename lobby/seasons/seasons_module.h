#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}

// What happens when messages about the ladder and its seasons come.
std::span<const GameMsg::Receiver> SeasonsMessages();

// The ladder and its seasons.
void RegisterSeasons();
