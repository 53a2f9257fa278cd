#include "lobby/prepare/lobby_rank_list_select_hero_panel.h"
#include "core/events/lobby.h"
#include "lobby/heroes/hero_tables.h"

using namespace GameUI;
using This = LobbyRankListSelectHeroPanel;
using GameData::HeroOccupationType;

namespace {
using enum HeroOccupationType;
constexpr std::pair<const char*, HeroOccupationType> roles[] = {
    {"Owner", All},         {"All", All},     {"Tank", Tank},       {"Soldier", Soldier},
    {"Assassin", Assassin}, {"Magic", Magic}, {"Shooter", Shooter}, {"Assist", Assist}};
}   // namespace

void This::OnInit(UIPanel&) {
    if (radioGroup->Count() > 0) radioGroup->Radios()[0]->SetActive(false);
}
void This::OnShow() {
    selectedHeroId_ = GetIntentValue<int>("SelectedHeroId");
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(selectedHeroId_);
    const auto role = hero ? std::ranges::find(roles, hero->occupationType,
                                               &std::pair<const char*, HeroOccupationType>::second)
                           : std::end(roles);
    role == std::end(roles) ? radioGroup->SelectRadio(1) : radioGroup->SelectRadio(role->first);
    if (UIRadio* const chosen = radioGroup->SelectedRadio()) OnRadioSelected(*chosen);
}
void This::OnRadioSelected(UIRadio& radio) {
    const auto role = std::ranges::find(roles, radio.Key, &std::pair<const char*, HeroOccupationType>::first);
    if (role == std::end(roles)) return;
    heroes_.clear();
    for (const HeroItemData& hero : HeroItemDataMgr::Instance().All())
        if (role->second == All || hero.occupationType == role->second) heroes_.push_back(hero.heroID);
    heroList->SetCount(int(heroes_.size()));
    heroList->RefreshAll();
    const auto shown = std::ranges::find(heroes_, selectedHeroId_);
    shown == heroes_.end() ? heroList->UnScelect() : heroList->SelectAtIndex(int(shown - heroes_.begin()));
}
void This::RankListSelectHeroListItemBusiness::OnRefresh() {
    const HeroItemData* const hero =
        HeroItemDataMgr::Instance().GetHeroItemData(panel.heroes_.at(std::size_t(Index())));
    if (!hero) return;
    head->SetSpriteAsync(hero->squareHeadPath);
    heroName->SetText(hero->Name());
}
void This::RankListSelectHeroListItemBusiness::OnSelected(bool selected) {
    selectedImg->SetActive(selected);
    if (!selected || Index() >= int(panel.heroes_.size())) return;
    const int hero = panel.heroes_[std::size_t(Index())];
    if (hero == panel.selectedHeroId_) return;
    panel.CloseUI();
    Raise(LobbyEvent::Lobby_HeroRecom_SelectHero, hero);
}
