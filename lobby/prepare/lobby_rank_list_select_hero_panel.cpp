/*
 * Lists the heroes of one role and reports a new choice. OnShow picks the radio for the current
 * hero's role, and OnRadioSelected fills heroes_ and marks that hero if it is listed. Selecting
 * another row closes the panel and raises the event.
 */
#include "lobby/prepare/lobby_rank_list_select_hero_panel.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/prepare/events.h"
#include "lobby/prepare/panel_values.h"

using namespace GameUI;
using GameData::HeroOccupationType;

void LobbyRankListSelectHeroPanel::OnInit(UIPanel&) {
    if (radioGroup->Count() > 0) radioGroup->Radios()[0]->SetActive(false);
}

void LobbyRankListSelectHeroPanel::OnShow() {
    selectedHeroId_ = GetIntentValue(selectedHeroId);
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(selectedHeroId_);
    // The role's name in text serves as the radio's key. An unknown hero gets radio 1, Owner.
    if (hero)
        radioGroup->SelectRadio(PrintField(shapeOf<HeroOccupationType>, &hero->occupationType));
    else
        radioGroup->SelectRadio(1);
    // Called directly, so that filling the list doesn't depend on SelectRadio causing a click.
    if (UIRadio* const radio = radioGroup->SelectedRadio()) OnRadioSelected(*radio);
}

void LobbyRankListSelectHeroPanel::OnRadioSelected(UIRadio& radio) {
    HeroOccupationType role{};
    // Owner names no role, so it skips the parsing. Other unknown keys leave the list as it is.
    if (radio.Key != "Owner" && !ParseField(shapeOf<HeroOccupationType>, radio.Key, &role)) return;
    heroes_.clear();
    for (const HeroItemData& hero : HeroItemDataMgr::Instance().All())
        if (role == HeroOccupationType::All || hero.occupationType == role) heroes_.push_back(hero.heroID);
    heroList->Show(heroes_);
    const auto shown = std::ranges::find(heroes_, selectedHeroId_);
    if (shown == heroes_.end())
        heroList->UnSelect();
    else
        heroList->SelectAtIndex(int(shown - heroes_.begin()));
}

void LobbyRankListSelectHeroPanel::RankListSelectHeroListItemBusiness::OnRefresh() {
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(*Entry(panel.heroes_));
    if (!hero) return;
    head->SetSpriteAsync(hero->squareHeadPath);
    heroNameText->SetText(hero->Name());
}

void LobbyRankListSelectHeroPanel::RankListSelectHeroListItemBusiness::OnSelected(bool selected) {
    selectedImage->SetActive(selected);
    const auto shown = Entry(panel.heroes_);
    // SelectAtIndex in OnRadioSelected may lead here too; without the last check, merely marking
    // the current hero could close the panel.
    if (!selected || !shown || *shown == panel.selectedHeroId_) return;
    // Copied first, so the event doesn't depend on heroes_ after the panel closes.
    const int hero = *shown;
    panel.CloseUI();
    Raise(LobbyEvent::Lobby_HeroRecom_SelectHero, hero);
}
