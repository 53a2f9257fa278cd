#pragma once
#include "lobby/players/summoner_mgr.h"

// The local player's choices for the next battle. Empty until the lobby has sent the player's data.
inline SummonerInfo& OwnChoice() {
    static const Ref<SummonerInfo> emptyInfo = make<SummonerInfo>();
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    return *(player ? player->SummonerInfo : emptyInfo);
}
