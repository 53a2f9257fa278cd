#pragma once
#include <span>

namespace GameMsg {
struct Receiver;
}

// What happens when lists of the best players come.
std::span<const GameMsg::Receiver> RankMessages();

// Who is the best in what.
void RegisterRanks();
