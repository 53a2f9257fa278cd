/*
 * Works out the countdowns of a player's record, and takes over or resets what was chosen in a
 * room. Updates and resets set the values of existing notifiers instead of replacing them, so
 * their listeners stay attached; only SummonerBPInfo::Dispose removes listeners.
 */
#include "lobby/players/summoner_info.h"
#include "base/game_time.h"
#include "lobby/profile/society.h"

namespace {
// The seconds left of a pause; negative after its end.
int CoolDown(int seconds, std::int64_t start) { return seconds + Clocks::Client().Left(start) / 1000; }
}   // namespace

// The time left since the start is negative, and the division drops the fraction: after 14999 ms
// this gives 15 - 14 = 1, after 15000 ms 0.
int SummonerInfo::RefloatCD() const { return CoolDown(15, StartRefloatTime); }
int SummonerInfo::RefloatWaitCD() const { return CoolDown(10, StartWaitRefloatTime); }

PlayerLook SummonerInfo::Look() const {
    const Ref<SocietyInfo> society = SocietyMgr::Instance().GetSociety(Uid);
    return {.name = Name,
            .vipLevel = VipLevel,
            .headgear = Headgear,
            .sex = society ? society->Nameplate.Sex : SexType(),
            .auth = society ? society->Type : SocietyType(),
            .lookFace = LookFace,
            .headFrame = HeadBox};
}

void SummonerInfo::SetSummonerInfo(const SummonerInfo& info) {
    // This copies just the room's part of the record, including the reference to the Rolls. The
    // notifiers lie outside that part and follow one by one.
    RoomMemberInfo::operator=(info);
    HeroIDNotifier.SetValue(info.HeroId());
    HeroSkinIDNotifier.SetValue(info.SkinId());
    RunePageNotifier.SetValue(info.RunePageId());
}

// The right to invite stays when the team returns from a match; another room sets it anew.
void SummonerInfo::Clear() {
    HeroIDNotifier.SetValue(0);
    HeroSkinIDNotifier.SetValue(0);
    RunePageNotifier.SetValue(0);
    PetId = GeniusSkillId = 0;
    CpTitle = {};
    CurWay = {};
    // If the Rolls are shared since SetSummonerInfo, this empties them for the other record too.
    RollHeroes().clear();
    RolledCount().SetValue(0);
    CanSwapHeroList.clear();
}

// After 3999 ms this is 3 - 3 = 0, which IsBanCD still counts as waiting; after 4000 ms it is -1.
int SummonerBPInfo::CurBanTime() const { return CoolDown(BanCD, BanStartTime); }
int SummonerBPInfo::CurPickTime() const { return CoolDown(PickCD, PickStartTime); }

void SummonerBPInfo::SetSummonerBPInfo(const SummonerBPInfo* info) {
    if (!info) return;
    SelectPickHero.SetValue(info->SelectPickHero.Value());
    OftenUseHeroes = info->OftenUseHeroes;
    BanStartTime = info->BanStartTime;
    PickStartTime = info->PickStartTime;
}

void SummonerBPInfo::Clear() {
    ExChangeData.Clear();
    OwnSkins.clear();
    for (auto* const hero : {&SelectPickHero, &SelectBanHero, &WantBankHero, &WantPickHero, &WantWinRate})
        hero->SetValue(0);
    PlayerStep.SetValue({});
    IsChangeHero = false;
    BanStartTime = PickStartTime = 0;
}

void SummonerBPInfo::Dispose() {
    for (auto* const hero : {&SelectPickHero, &SelectBanHero, &WantBankHero, &WantPickHero, &WantWinRate})
        hero->RemoveAllListener();
    PlayerStep.RemoveAllListener();
    IsChangeHero = false;
    OftenUseHeroes.clear();
}
