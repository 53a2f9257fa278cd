#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}

std::span<const GameMsg::Receiver> TournamentMessages();   // handlers for the messages
