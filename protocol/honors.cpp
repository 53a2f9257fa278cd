#include "protocol/honors.h"
#include "protocol/messages/battle_results.h"
#include <algorithm>

std::array<std::pair<std::uint32_t, EHONORTYPE>, 9> GameMsg::BestPlayers(const MsgPvpBattleResult& result) {
    return {{{result.MvpUser, EHONOR_MVP},
             {result.LoseMvpUser, EHONOR_YINGLING},
             {result.KillMaxUser, EHONOR_PODI},
             {result.AssistMaxUser, EHONOR_PIANJIANG},
             {result.DetroyBuildMaxUser, EHONOR_POYING},
             {result.MoneyMaxUser, EHONOR_FUHAO},
             {result.BeHurtMaxUser, EHONOR_XISHENG},
             {result.KillMonsterMaxUser, EHONOR_KILLMINION},
             {result.DpsMaxUser, EHONOR_DAMAGE}}};
}

EHONORTYPE GameMsg::HonorForMultiKill(int kills) {
    constexpr EHONORTYPE honors[] = {EHONOR_NONE, EHONOR_TRIPLEKILL, EHONOR_QUADRAKILL, EHONOR_PENTAKILL};
    return honors[std::clamp(kills, 2, 5) - 2];
}
