#pragma once
#include "protocol/messages/honors.h"
#include <array>
#include <utility>

namespace GameMsg {
struct MsgPvpBattleResult;

// Who was the best at what in a battle, by the ids that players had there.
std::array<std::pair<std::uint32_t, EHONORTYPE>, 9> BestPlayers(const MsgPvpBattleResult& result);
EHONORTYPE HonorForMultiKill(int kills);   // EHONOR_NONE for less than three
}   // namespace GameMsg
