#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}

// The receivers of rankings.
std::span<const GameMsg::Receiver> RankMessages();
