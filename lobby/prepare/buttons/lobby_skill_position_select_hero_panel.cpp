/*
 * Lists heroes for one page of the button layouts and reports each tap as an event. The selected
 * page arrives by event after the panel is shown; it starts a query for the shop's heroes, whose
 * completion fills the list. Nothing is stored here: SkillPositionBusiness collects the taps and
 * saves them when OnConfirm raises its event.
 */
#include "lobby/prepare/buttons/lobby_skill_position_select_hero_panel.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/prepare/buttons/button_layouts.h"
#include "lobby/prepare/buttons/events.h"
#include "lobby/shop/events.h"
#include "lobby/shop/shop_items.h"

namespace GameUI {

void LobbySkillPositionSelectHeroPanel::OnShow() {
    Listen<&This::OnSelectPage>(LobbyEvent::LOBBYSKILLPOSITION_CURSELECTPAGE);
    Listen<&This::OnGoods>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
}

void LobbySkillPositionSelectHeroPanel::OnSelectPage(int page) {
    curSelectPage_ = page;
    // Taps that weren't confirmed are dropped, as SkillPositionBusiness also reloads its lists on
    // this event.
    ticked_.clear();
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::Hero);
}

void LobbySkillPositionSelectHeroPanel::OnGoods(GoodsType type) {
    if (type == GoodsType::Hero) Fill();
}

void LobbySkillPositionSelectHeroPanel::Fill() {
    auto role = GameData::HeroOccupationType::All;
    // Without a selected radio button, the role stays All.
    if (const UIRadio* const radio = radioGroup->SelectedRadio())
        ParseField(shapeOf<GameData::HeroOccupationType>, radio->Key, &role);
    curHeroList_ = ShopItemManager::Instance().GetHeroItemData(role);
    if (ownBox->isOn())
        std::erase_if(curHeroList_, [](const HeroItemData* hero) {
            const auto* const userHero =
                SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(hero->heroID);
            return !userHero || !userHero->IsOwn;
        });
    heroList->Show(curHeroList_);
}

void LobbySkillPositionSelectHeroPanel::OnConfirm() {
    Raise(LobbyEvent::LOBBYSKILLPOSITION_CONFIRMBTN);
    CloseUI();
}

void LobbySkillPositionSelectHeroPanel::SkillPositionSelectHeroIndex::OnRefresh() {
    const auto hero = Entry(panel.curHeroList_);
    if (!hero) return;
    heroNameText->SetText(hero->Name());
    headImage->SetSpriteAsync(hero->squareHeadPath);
    const int bind = SkillPositionDataMgr::Instance().GetBindPage(hero->heroID),
              mode = SkillPositionHelper::ModeOf(bind);
    // A tap overrides the stored binding, which doesn't change before the player confirms. A hero
    // never tapped is ticked if it is bound to the selected page.
    const auto tapped = panel.ticked_.find(hero->heroID);
    isSelect = tapped != panel.ticked_.end()
                   ? tapped->second
                   : bind == SkillPositionHelper::GetSkillPosPage(panel.curSelectPage_);
    // Modes start at 1 and page indexes at 0, so mode 2 shows the name of page 1. Mode 0 shows
    // none.
    posText->SetText(mode ? SkillDiyHelper::PageName(mode - 1) : "");
    checkmark->SetActive(isSelect);
    posBgImage->SetActive(mode != 0);
}

void LobbySkillPositionSelectHeroPanel::SkillPositionSelectHeroIndex::OnClick() {
    const int hero = Entry(panel.curHeroList_)->heroID;
    // Kept in the panel by hero id, so the tick survives when a filter fills the list again.
    panel.ticked_[hero] = isSelect = !isSelect;
    checkmark->SetActive(isSelect);
    Raise(isSelect ? LobbyEvent::LOBBYSKILLPOSITION_SELECTHEROID
                   : LobbyEvent::LOBBYSKILLPOSITION_CANCELHEROID,
          hero);
}
}   // namespace GameUI
