/*
 * Keeps the player's mastery points by hero and finds the level that they reach. MasteryMgr takes
 * the points from the lobby's answer and later pushes, and reads the ids of the levels when they
 * are first needed. MasteryItemDataMgr searches these ids, and the id found also names the file
 * with the level's icon and number.
 */
#include "lobby/heroes/mastery.h"
#include "core/events/ui_event_manager.h"
#include "engine/text/localization.h"
#include "lobby/heroes/events.h"
#include "protocol/messages/heroes.h"

FIELDS(MasteryManifest::ItemMastery, FIELD(masteryItemId))
FIELDS(MasteryManifest, FIELD(masteryData))
FIELDS(MasteryItemData, FIELD(level), FIELD(name), FIELD(exp), FIELD(iconPath), FIELD(loadingIconPath),
       FIELD(masteryLevel), FIELD(nextLevelExp))
FIELDS(MasteryItemDataObject, FIELD(masteryData))

std::string MasteryItemData::Name() const { return LocalTextOr(name); }

const MasteryNetWorkData* MasteryMgr::GetMasteryData(int heroId) const {
    const auto found = masteries_.find(heroId);
    return found == masteries_.end() ? nullptr : &found->second;
}

int MasteryMgr::Mastery(int heroId) const {
    const MasteryNetWorkData* const data = GetMasteryData(heroId);
    return data ? data->mastery : 0;
}

const MasteryNetWorkData* MasteryMgr::GetTopMasteryHero() const {
    const MasteryNetWorkData* top = nullptr;
    // Of heroes with equal points, the first in the map's order wins.
    for (const auto& [heroId, data] : masteries_)
        if (!top || data.mastery > top->mastery) top = &data;
    return top;
}

void MasteryMgr::InitMasteryData(const GameMsg::HeroQueryExtensionsResponse& answer) {
    // Heroes missing from the answer keep their entries, and no event is raised, unlike in
    // UpdateMasteryData.
    for (const auto& hero : answer.Extensions) masteries_[hero.HeroId] = {hero.HeroId, hero.Mastery};
}

void MasteryMgr::UpdateMasteryData(const GameMsg::PushHeroMasteryUpsert& push) {
    masteries_[push.HeroId] = {push.HeroId, push.Mastery};
    Raise(LobbyEvent::HERO_MASTERY_DATA);
}

const std::vector<int>& MasteryMgr::MasteryData() {
    static const std::vector<int> none;
    // A failed load isn't remembered, so the next call tries again. Clear keeps the list, as it
    // doesn't depend on the account.
    if (!itemMastery_)
        if (auto file = ResourcesMgr::Instance().GetRes<MasteryManifest>(path))
            itemMastery_ = std::move(file->masteryData.masteryItemId);
    return itemMastery_ ? *itemMastery_ : none;
}

const MasteryItemData* MasteryItemDataMgr::GetMasteryItemByValue(int value) {
    const std::vector<int>& levels = MasteryMgr::Instance().MasteryData();
    // GetItemID gives 0 below the first level, which the maximum raises to that level's id.
    return levels.empty() ? nullptr : Get(std::max(GetItemID(value), levels.front()));
}

int MasteryItemDataMgr::GetItemID(int heroMastery) {
    const std::vector<int>& levels = MasteryMgr::Instance().MasteryData();
    // Needs ascending ids. With levels 100, 300 and 600, 299 points give 100, 300 give 300, and 99
    // give 0.
    const auto above = std::ranges::upper_bound(levels, heroMastery);
    return above == levels.begin() ? 0 : above[-1];
}
