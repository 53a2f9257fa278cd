/*
 * Holds the state of one draft: a pool of heroes and a list of bans for each camp, and the current
 * step with its time. Bans and picks meet in the heroes' states, which are set in both pools at
 * once. The items are shared, so Clear resets them as well as dropping them from the lists.
 */
#include "lobby/select/draft/lobby_bp_data_manager.h"
#include "base/game_logging.h"
#include "base/game_time.h"
#include "lobby/rooms/room_mgr.h"

using enum LobbyBPDefine::BPHeroItemState;
using MobaRoom::Camp;

// After 5 of 25 seconds this is 20. It isn't limited at 0, so it turns negative when the next step
// is late.
int LobbyBPDataInfo::LeftTime() const { return Time - Clocks::Client().Pass(StartTime) / 1000; }

void LobbyBPHeroItemData::Clear() {
    HeroID = 0;
    State.Clear();
}

void LobbyBPBanHeroItemData::Clear() {
    HeroID.SetValue(0);
    IsConfirm.SetValue(false);
}

void LobbyBPDataManager::Clear() {
    BPDataInfo.Clear();
    // The list is emptied before its items are cleared, so a listener that looks into the pool
    // meanwhile finds no half-cleared heroes.
    for (Pool* const pool : {&LstBlueHeroPool, &LstRedHeroPool})
        for (const auto& hero : std::exchange(*pool, {})) hero->Clear();
    for (Bans* const bans : {&LstBlueBanHeroes, &LstRedBanHeroes})
        for (const auto& slot : std::exchange(*bans, {})) slot->Clear();
}

void LobbyBPDataManager::OnUnload() {
    Clear();
    BPDataInfo.RemoveAllListener();
}

// ---- Heroes to pick

Ref<LobbyBPHeroItemData> LobbyBPDataManager::GetBPHeroItemData(int heroId, Camp camp) {
    const Pool& pool = GetListBPHeroItemData(camp);
    const auto hero = std::ranges::find_if(pool, [=](const auto& each) { return each->HeroID == heroId; });
    return hero == pool.end() ? nullptr : *hero;
}

void LobbyBPDataManager::CreateBPHeroItem(const Ref<LobbyBPHeroItemData>& item, Camp camp) {
    if (GetBPHeroItemData(item->HeroID, camp))
        return GameLogging::Error("{0} already has hero {1} in its pool",
                                  camp == Camp::CampA ? "CampA" : "CampB", item->HeroID);
    GetListBPHeroItemData(camp).push_back(item);
}

// A ban or pick blocks the hero for both camps, so both pools are changed. 0 stands for no hero,
// and a pool without this hero is skipped.
void LobbyBPDataManager::SetHeroItemState(int heroId, LobbyBPDefine::BPHeroItemState state) {
    if (heroId == 0) return;
    for (const Camp camp : {Camp::CampA, Camp::CampB})
        if (const auto hero = GetBPHeroItemData(heroId, camp)) hero->State.SetValue(state);
}

void LobbyBPDataManager::UpdateHeroItemState(int heroId) {
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    const bool isPicked =
        room && std::ranges::any_of(room->RoomInfo->Summoners(), [=](const Ref<Summoner>& player) {
            return !player->IsReferee() && player->SummonerInfo->HeroId() == heroId;
        });
    // A pick outranks a ban, and a proposed ban counts like a confirmed one.
    SetHeroItemState(heroId, isPicked ? Selected : IsBanHero(heroId) ? Banned : Free);
}

// ---- Bans

Ref<LobbyBPBanHeroItemData> LobbyBPDataManager::GetBanHeroItemByIndex(int index, Camp camp) {
    const Bans& bans = BansOf(camp);
    return index >= 0 && index < int(bans.size()) ? bans[index] : nullptr;
}

int LobbyBPDataManager::GetBanHeroCount(Camp camp) const {
    return int(camp == Camp::CampA   ? LstBlueBanHeroes.size()
               : camp == Camp::CampB ? LstRedBanHeroes.size()
                                     : 0);
}

Ref<LobbyBPBanHeroItemData> LobbyBPDataManager::UnconfirmedBan(Camp camp) {
    // Slots with hero 0 are passed over, so an empty ban isn't taken for an open proposal.
    for (const auto& slot : BansOf(camp))
        if (!slot->IsConfirm.Value() && slot->HeroID.Value() != 0) return slot;
    return nullptr;
}

bool LobbyBPDataManager::HasBanHero(const Bans& bans, int heroId) {
    return std::ranges::any_of(bans, [=](const auto& slot) { return slot->HeroID.Value() == heroId; });
}

bool LobbyBPDataManager::IsBanHero(int heroId) const {
    return HasBanHero(LstBlueBanHeroes, heroId) || HasBanHero(LstRedBanHeroes, heroId);
}

Ref<LobbyBPBanHeroItemData> LobbyBPDataManager::AddBanHero(int heroId, Camp camp, bool confirmed) {
    Bans& bans = BansOf(camp);
    // Only real heroes are checked for duplicates; slots with hero 0 may occur more than once.
    if (heroId != 0 && HasBanHero(bans, heroId)) return nullptr;
    const auto slot = make<LobbyBPBanHeroItemData>(heroId);
    bans.push_back(slot);
    slot->IsConfirm.SetValue(confirmed);
    SetHeroItemState(heroId, Banned);
    return slot;
}

void LobbyBPDataManager::SetBanHeroItemData(LobbyBPBanHeroItemData& slot, int heroId, bool confirmed) {
    // The old hero is freed first. When 1002 is merely confirmed, old and new are the same, and
    // the reverse order would leave it Free.
    SetHeroItemState(slot.HeroID.Value(), Free);
    slot.HeroID.SetValue(heroId);
    slot.IsConfirm.SetValue(confirmed);
    SetHeroItemState(heroId, Banned);
}

void LobbyBPDataManager::SetBanHero(int heroId, Camp camp, int index, bool confirmed) {
    // An index past the end adds a slot at the end, not at that index: with one slot, index 2
    // creates slot 1.
    const auto slot = GetBanHeroItemByIndex(index, camp);
    if (!slot)
        AddBanHero(heroId, camp, confirmed);
    else if (heroId == 0 || slot->HeroID.Value() != heroId)
        SetBanHeroItemData(*slot, heroId, confirmed);
}
