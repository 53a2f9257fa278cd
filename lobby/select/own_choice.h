#pragma once
#include "lobby/players/summoner_mgr.h"

// What the local player has chosen for the next battle. Nothing before the lobby has told who he is.
inline SummonerInfo& OwnChoice() {
    static const Ref<SummonerInfo> nothing = make<SummonerInfo>();
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    return *(player ? player->SummonerInfo : nothing);
}
