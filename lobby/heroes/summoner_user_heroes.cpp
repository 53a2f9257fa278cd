/*
 * Holds the player's records of heroes and skins, and derives from them which heroes can be used
 * and why. The records are created from the rows of HeroIDDataMgr, which must be loaded by then,
 * and the lobby's data afterwards changes them in place. SummonerUserHero::State weighs ownership,
 * lending and free periods against each other, and both the choice of playable heroes and the
 * sorting build on its result. The list holds the records by value, so after SortSummonerHero a
 * pointer obtained earlier may point to another hero.
 */
#include "lobby/heroes/summoner_user_heroes.h"
#include "base/game_logging.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/mastery.h"
#include "lobby/rooms/room_mgr.h"
#include "native/battle/skin_ids.h"
#include "protocol/limits.h"
#include "protocol/messages/heroes.h"

namespace {
bool Contains(const std::vector<int>& ids, int id) { return std::ranges::find(ids, id) != ids.end(); }

// Keeps the order of the skins; the methods below differ just in the test that they pass.
template <class Fits> std::vector<int> SkinIds(const std::vector<SummonerHeroSkin>& skins, const Fits& fits) {
    std::vector<int> ids;
    for (const SummonerHeroSkin& skin : skins)
        if (fits(skin)) ids.push_back(skin.SkinId);
    return ids;
}
}   // namespace

// A higher rank sorts nearer the front. Heroes free for the week and lent ones share a rank, so
// mastery decides between them.
int RankOf(HeroSlotState state) {
    switch (state) {
    case HeroSlotState::Own_Really: return 5;
    case HeroSlotState::Own_Taste: return 4;
    case HeroSlotState::WeekFree:
    case HeroSlotState::IsAllHeroAndSkin: return 3;
    case HeroSlotState::DayFree: return 2;
    case HeroSlotState::DayFreeLock: return 1;
    default: return 0;
    }
}

HeroSlotState SummonerUserHero::State(bool isLent) const {
    // The first match wins. Ownership comes first, so a hero owned for a time that is also free
    // this week is Own_Taste. An ExpireTime of 0 means that it never expires.
    if (IsOwn) return ExpireTime == 0 ? HeroSlotState::Own_Really : HeroSlotState::Own_Taste;
    if (isLent) return HeroSlotState::IsAllHeroAndSkin;
    if (HeroPer == FreeType::WeekFree) return HeroSlotState::WeekFree;
    if (HeroPer != FreeType::DayFree) return HeroSlotState::None;
    // A day-free hero is locked once it is in the list of used ones, which SetFreeHeroData and
    // AddUsedDayFreeHero fill.
    const bool isUsed = SummonerUserHeroManager::Instance().IsUsedDayFreeHero(HeroId);
    return isUsed ? HeroSlotState::DayFreeLock : HeroSlotState::DayFree;
}

std::vector<int> SummonerUserHero::AllSkinId() const {
    return SkinIds(heroSkins, [](const SummonerHeroSkin&) { return true; });
}

std::vector<int> SummonerUserHero::OwnSkinId() const {
    return SkinIds(heroSkins, [](const SummonerHeroSkin& skin) { return skin.IsOwn; });
}

std::vector<int> SummonerUserHero::OwnSkinIdForever() const {
    return SkinIds(heroSkins, [](const SummonerHeroSkin& skin) { return skin.IsOwnedForever(); });
}

int SummonerUserHero::OwnSkinCountIgnoreDefault() const {
    return int(std::ranges::count_if(heroSkins, [&](const SummonerHeroSkin& skin) {
        // Skins held for a time don't count either.
        return skin.IsOwnedForever() && skin.SkinId != DefaultSkinId;
    }));
}

bool SummonerUserHero::IsOwnThisSkin(int id) const {
    const SummonerHeroSkin* const skin = GetHeroSkin(id);
    return skin && skin->IsOwn;
}

bool SummonerUserHero::IsOwnThisSkinForever(int id) const {
    const SummonerHeroSkin* const skin = GetHeroSkin(id);
    return skin && skin->IsOwnedForever();
}

SummonerHeroSkin* SummonerUserHero::GetHeroSkin(int id) {
    const auto skin = std::ranges::find(heroSkins, id, &SummonerHeroSkin::SkinId);
    return skin == heroSkins.end() ? nullptr : &*skin;
}

bool SummonerUserHero::AddHeroSkin(int id) {
    if (GetHeroSkin(id)) return false;
    // The entry starts out as not owned. Adding it can move the others, so pointers from
    // GetHeroSkin must not be kept across this call.
    heroSkins.push_back({id});
    return true;
}

void SummonerUserHero::InitHeroSkin(const std::vector<int>& ids) {
    for (const int id : ids) AddHeroSkin(id);
}

void SummonerUserHero::AddOwnSkin(int id, int expireTime) {
    // Makes sure that there is an entry, so the pointer below can't be null. For a skin already
    // listed it changes nothing.
    AddHeroSkin(id);
    SummonerHeroSkin& skin = *GetHeroSkin(id);
    skin.IsOwn = true;
    skin.ExpireTime = expireTime;
}

bool SummonerUserHero::RemoveOwnSkin(int id) {
    SummonerHeroSkin* const skin = GetHeroSkin(id);
    // Resets the entry but leaves it in the list, which also holds skins that the player doesn't
    // own. The result tells whether the hero has such a skin.
    if (skin) *skin = {id};
    return skin;
}

void SummonerUserHero::Dispose() {
    // Removes what belongs to the account. The hero's id, its default skin and the list of its
    // skins remain, so the record can be used again.
    for (SummonerHeroSkin& skin : heroSkins) skin = {skin.SkinId};
    HeroPer = FreeType::None;
    IsNew = IsOwn = IsAllHero = false;
    ExpireTime = 0;
    GetTime = 0;
    PutOnSkinId = DefaultSkinId;
}

// Keeps HeroIDDataMgr loaded as well, so that both are read again together.
void SummonerUserHeroManager::OnLoad() {
    // Comes first, as both calls below read its rows.
    HeroIDDataMgr::Instance().Load();
    Clear();
    CreateAllUserHero();
}

void SummonerUserHeroManager::OnUnload() {
    // Has to run before the unloading, since Clear reads the rows of HeroIDDataMgr.
    Clear();
    HeroIDDataMgr::Instance().Unload();
}

void SummonerUserHeroManager::CreateAllUserHero() {
    // Also drops the records that HeroFor added for heroes without a row.
    AllSummonerHeroList.clear();
    for (const IdData& row : HeroIDDataMgr::Instance().HeroIdData()) {
        SummonerUserHero& hero = AllSummonerHeroList.emplace_back(row.heroId);
        hero.IsNew = row.isNew;
        hero.InitHeroSkin(row.skinsId);
        hero.DefaultSkinId = hero.PutOnSkinId = row.defaultSkinId;
    }
}

void SummonerUserHeroManager::Clear() {
    // The records are reset, not removed, so pointers to them stay valid. Dispose sets IsNew to
    // false, which is why the rows are gone through afterwards.
    for (SummonerUserHero& hero : AllSummonerHeroList) hero.Dispose();
    for (const IdData& row : HeroIDDataMgr::Instance().HeroIdData())   // new again for the next account
        if (SummonerUserHero* const hero = GetSummonerUserHeroByID(row.heroId)) hero->IsNew = row.isNew;
    WeekFreeHero.clear();
    DayFreeHero.clear();
    DayReqLevel = 0;
    IsAllHeroesRequested = false;
}

SummonerUserHero* SummonerUserHeroManager::GetSummonerUserHeroByID(int heroId) {
    const auto hero = std::ranges::find(AllSummonerHeroList, heroId, &SummonerUserHero::HeroId);
    return hero == AllSummonerHeroList.end() ? nullptr : &*hero;
}

SummonerUserHero* SummonerUserHeroManager::GetSummonerUserHeroBySkinID(int skinId) {
    // Lower ids belong to no hero, so HeroOfSkin isn't asked about them.
    return skinId < firstSkinId ? nullptr : GetSummonerUserHeroByID(HeroOfSkin(skinId));
}

SummonerUserHero& SummonerUserHeroManager::HeroFor(int heroId) {
    SummonerUserHero* const hero = GetSummonerUserHeroByID(heroId);
    // A hero that the lobby knows but the table doesn't gets a bare record without skins, so that
    // its ownership or free period isn't lost.
    return hero ? *hero : AllSummonerHeroList.emplace_back(heroId);
}

bool SummonerUserHeroManager::HasSummonerHero(int heroId) {
    const SummonerUserHero* const hero = GetSummonerUserHeroByID(heroId);
    return hero && hero->IsOwn;
}

bool SummonerUserHeroManager::IsDefaultSkinId(int skinId) {
    const SummonerUserHero* const hero = GetSummonerUserHeroBySkinID(skinId);
    // A skin of an unknown hero counts as a default one.
    return !hero || hero->DefaultSkinId == skinId;
}

int SummonerUserHeroManager::OwnHeroCount() {
    int count = 0;
    // Goes through the table's rows, not the records, so heroes that HeroFor added aren't counted.
    // Heroes held for a time aren't either.
    for (const IdData& row : HeroIDDataMgr::Instance().HeroIdData())
        if (const SummonerUserHero* const hero = GetSummonerUserHeroByID(row.heroId))
            count += hero->IsOwnedForever();
    return count;
}

int SummonerUserHeroManager::OwnSkinCount() {
    int count = 0;
    // Also counts skins of heroes that the player doesn't own.
    for (const IdData& row : HeroIDDataMgr::Instance().HeroIdData())
        if (const SummonerUserHero* const hero = GetSummonerUserHeroByID(row.heroId))
            count += hero->OwnSkinCountIgnoreDefault();
    return count;
}

void SummonerUserHeroManager::AddOwnHero(int heroId, int expireTime, std::int64_t getTime) {
    // Creates the record if need be. No event is raised here, unlike in RemoveOwnHero, so views
    // must be told by other means.
    SummonerUserHero& hero = HeroFor(heroId);
    hero.IsOwn = true;
    hero.ExpireTime = expireTime;
    hero.GetTime = getTime;
}

void SummonerUserHeroManager::RemoveOwnHero(int heroId) {
    SummonerUserHero* const hero = GetSummonerUserHeroByID(heroId);
    if (!hero) return;
    // HeroPer stays, so a hero that is free this week is still usable and its state becomes
    // WeekFree.
    hero->IsOwn = hero->IsAllHero = false;
    hero->ExpireTime = 0;
    // Raised after the record has changed, because listeners such as the hero cards read it again.
    Raise(LobbyEvent::DELETE_HERO);
    Raise(LobbyEvent::UPDATE_HERO_UPSERT_VIEW, heroId);
}

void SummonerUserHeroManager::AddOwnSkin(int skinId, int expireTime) {
    // A skin whose hero has no record is ignored; no record is created for it.
    if (SummonerUserHero* const hero = GetSummonerUserHeroBySkinID(skinId))
        hero->AddOwnSkin(skinId, expireTime);
}

void SummonerUserHeroManager::RemoveOwnSkin(int skinId) {
    SummonerUserHero* const hero = GetSummonerUserHeroBySkinID(skinId);
    if (!hero) return;
    hero->RemoveOwnSkin(skinId);
    Raise(LobbyEvent::UPDATE_HERO_UPSERT_VIEW, hero->HeroId);
}

void SummonerUserHeroManager::SetHeroPutOnSkin(int heroId, int skinId) {
    SummonerUserHero* const hero = GetSummonerUserHeroByID(heroId);
    if (!hero) return;
    const SummonerHeroSkin* const skin = hero->GetHeroSkin(skinId);
    if (!skin) return GameLogging::Error("Hero {1} has no skin {0}", skinId, heroId);
    // A skin that isn't owned for good is passed over without an error, and the hero keeps the one
    // it wears.
    if (!skin->IsOwnedForever()) return;
    hero->PutOnSkinId = skinId;
    Raise(LobbyEvent::UPDATE_HERO_UPSERT_VIEW, heroId);
}

void SummonerUserHeroManager::SetFreeHeroData(const GameMsg::HeroQueryLimitedFreeHeroListResponse& answer) {
    // Must come before the new lists are applied, or heroes that are no longer in them would stay
    // free.
    for (SummonerUserHero& hero : AllSummonerHeroList)   // what was free yesterday
        if (hero.HeroPer == FreeType::DayFree || hero.HeroPer == FreeType::WeekFree)
            hero.HeroPer = FreeType::None;
    DayFreeHero = answer.DayFreeHeroes;
    for (const int id : DayFreeHero) SetFreeHeroPermission(id, FreeType::DayFree);
    WeekFreeHero = answer.WeekFreeHeroes;
    // Runs after the day's heroes, so a hero in both lists ends up as WeekFree and isn't subject
    // to the limits of day-free ones.
    for (const int id : WeekFreeHero) SetFreeHeroPermission(id, FreeType::WeekFree);
    UsedDayFreeHero = answer.UsedDayFreeHeroes;
    DayReqLevel = answer.DayReqLevel;
}

void SummonerUserHeroManager::SetFreeHeroPermission(int heroId, FreeType permission) {
    HeroFor(heroId).HeroPer = permission;
}

void SummonerUserHeroManager::UpdateWeekFreeHeroData(const GameMsg::PushWeekFreeHeroUpdate& push) {
    WeekFreeHero = push.WeekFreeHeroes;
    // Takes back just the week's permission, so day-free heroes outside the new list keep theirs.
    // A hero without a record isn't added.
    for (SummonerUserHero& hero : AllSummonerHeroList)
        if (Contains(WeekFreeHero, hero.HeroId))
            hero.HeroPer = FreeType::WeekFree;
        else if (hero.HeroPer == FreeType::WeekFree)
            hero.HeroPer = FreeType::None;
}

bool SummonerUserHeroManager::IsUsedDayFreeHero(int heroId) const {
    return Contains(UsedDayFreeHero, heroId);
}

void SummonerUserHeroManager::AddUsedDayFreeHero(int heroId) {
    // Keeps the list free of duplicates, however often the same hero is reported.
    if (!IsUsedDayFreeHero(heroId)) UsedDayFreeHero.push_back(heroId);
}

bool SummonerUserHeroManager::IsSameCampUsed(int heroId) {
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    if (!room || !room->RoomInfo) return false;
    // Seats are numbered through both camps. If a camp had 5 seats, a player on seat 7 would get
    // first = 5 and the loop would check seats 5 to 9.
    const int first = room->RoomInfo->PlayerSeatIndex() < seatsPerCamp ? 0 : seatsPerCamp;
    for (int index = first; index < first + seatsPerCamp; ++index) {
        const MobaRoom::SeatInfo* const seat = room->RoomInfo->SeatAt(index);
        // Seats can be missing or empty; both are skipped.
        const Ref<Summoner> player = seat ? seat->Summoner() : nullptr;
        if (player && player->SummonerInfo->HeroId() == heroId) return true;
    }
    return false;
}

bool SummonerUserHeroManager::MayPlay(int heroId) {
    // Id 0 stands for no hero and is turned down without a search.
    const SummonerUserHero* const hero = heroId != 0 ? GetSummonerUserHeroByID(heroId) : nullptr;
    if (!hero) return false;
    const HeroSlotState state = hero->State();
    const bool isVip = UserInfoManager::Instance().vipLevel.Value() >= 1;
    // Day-free heroes need a VIP level of at least 1; the other states that aren't locked have no
    // such condition.
    return !IsLocked(state) && (state != HeroSlotState::DayFree || isVip);
}

std::vector<int> SummonerUserHeroManager::GetCanUseHeroId(const std::vector<int>& allIds) {
    std::vector<int> usable;
    for (const int id : allIds)
        if (MayPlay(id) && !IsSameCampUsed(id)) usable.push_back(id);
    return usable;
}

void SummonerUserHeroManager::SortSummonerHero() {
    const auto rank = [](const SummonerUserHero& hero) {
        // The factor puts the rank before mastery as long as points stay below 1,000,000:
        // Own_Really with 2,500 points gives 5,002,500, ahead of Own_Taste with 90,000 points and
        // 4,090,000. On a tie the higher hero id comes first.
        return std::pair(RankOf(hero.State()) * 1'000'000 + MasteryMgr::Instance().Mastery(hero.HeroId),
                         hero.HeroId);
    };
    std::ranges::stable_sort(AllSummonerHeroList, std::greater(), rank);
}
