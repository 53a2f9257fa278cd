/*
 * Creates, fills and resets the entries that PartnerBusiness sorts. The two Describe methods fill
 * separate fields of one entry, so either can run without the other.
 */
#include "lobby/friends/partners_mgr.h"
#include "base/game_time.h"
#include "lobby/profile/society.h"

// A start in the past gives a negative Left in milliseconds: 4500 ago, a wait of 10 leaves 10 - 4
// = 6. Zero or less means the wait is over.
int PartnersMgr::FocusPerson::CoolDown(int seconds, std::int64_t start) {
    return seconds + Clocks::Client().Left(start) / 1000;
}

// The reference is to the entry, not its slot in the list, so later additions don't invalidate it.
PartnerData& PartnersMgr::CreateHelper(PartnerList& list, const std::string& uid) {
    const auto found = std::ranges::find(list, uid, [](const auto& partner) { return partner->Uid; });
    if (found != list.end()) return **found;
    PartnerData& added = *list.emplace_back(make<PartnerData>());
    added.Uid = uid;
    return added;
}

void PartnersMgr::Describe(const Summoner& player, PartnerData& partner) {
    const SummonerInfo& info = *player.SummonerInfo;
    partner.SetLook(info.Look());
    partner.Level = info.Level;
    partner.LadderLevel = info.LadderLevel;
    partner.LadderMaxLevel = info.MaxLadderLevel;
    partner.LadderStatusFlag = info.LadderStatusFlag;
    partner.Follow = info.Follow;
    partner.State = player.SummonerState;
    partner.SummonerInfo = player.SummonerInfo;
    partner.IsFriend = player.IsFriend;
}

void PartnersMgr::Describe(const SocietyInfo& society, PartnerData& partner) {
    partner.auth = society.Type;
    partner.sex = society.Nameplate.Sex;
    partner.VoiceLength = society.VoiceActor.Voice.Length;
    partner.VoicePath = society.VoiceActor.Voice.Path;
    partner.Focus = society.VoiceActor.Focus;
    partner.FocusCount = society.VoiceActor.FocusCount;
}

void PartnersMgr::OnUnload() {
    GameFriend.Clear();
    // Resets the start times as well, which ends running waits.
    FocusPerson = {};
    FocusRankList.clear();
    WorldRankList.clear();
    PlayerRankData = make<FocusVaRankData>();
}
