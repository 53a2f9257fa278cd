#include "lobby/ranks/ranked_player.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/society.h"

bool RankedPlayer::IsMe() const { return uid == SummonerMgr::Instance().PlayerUid; }

void RankedPlayer::ShowHead(int head) {
    if (const UserHeadData* const data = UserHeadDataMgr::Instance().GetUserHeadData(head))
        headPath = data->headPath;
}

void RankedPlayer::TakeKnownPlayer(const std::string& player) {
    uid = player;
    const Ref<Summoner> summoner = SummonerMgr::Instance().GetSummoner(player);
    if (!summoner) return;
    const SummonerInfo& info = *summoner->SummonerInfo;
    name = info.Name;
    level = info.Level;
    vipLev = info.VipLevel;
    headgear = info.Headgear;
    headBox = info.HeadBox;
    ShowHead(info.LookFace);
    if (const Ref<SocietyInfo> society = SocietyMgr::Instance().GetSociety(player)) {
        sex = society->Nameplate.Sex;
        auth = society->Type == SocietyType::VoiceActor ? int(society->Type) : 0;
    }
}

void RankedPlayer::TakeOwnData() { TakeKnownPlayer(SummonerMgr::Instance().PlayerUid); }
