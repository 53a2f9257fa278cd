#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}

// Handlers for messages about the ladder and its seasons.
std::span<const GameMsg::Receiver> SeasonsMessages();
