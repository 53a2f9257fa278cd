/*
 * Fills in a ranked player from what SummonerMgr knows about a uid, and recognizes the local
 * player.
 */
#include "lobby/ranks/ranked_player.h"
#include "lobby/players/summoner_mgr.h"

bool RankedPlayer::IsMe() const { return uid == SummonerMgr::Instance().PlayerUid; }

void RankedPlayer::TakeKnownPlayer(const std::string& player) {
    uid = player;
    const Ref<Summoner> summoner = SummonerMgr::Instance().GetSummoner(player);
    // The uid is kept even so; look and level stay unchanged.
    if (!summoner) return;
    SetLook(summoner->SummonerInfo->Look());
    level = summoner->SummonerInfo->Level;
}

void RankedPlayer::TakeOwnData() { TakeKnownPlayer(SummonerMgr::Instance().PlayerUid); }
