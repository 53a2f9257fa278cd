/*
 * Fills three hero selection screens, a list, a grid and a draw, and handles clicks on their
 * cells. Each screen takes its heroes from its delegate: a SELECT_HERO_CHANGE event reaches
 * OnHeroes, which calls OnHeroesChanged only if the event comes from that delegate. The panel then
 * sets the row count, and each cell looks up its own entry by index. A click goes back to the
 * delegate as a selection or, for a locked hero, as a tip to buy it. ShowHeroesIn has to run in
 * OnInit, before a list is filled.
 */
#include "lobby/select/lobby_arena_select_hero_panels.h"
#include "core/app/user_info_manager.h"
#include "core/ui/ui_tools.h"
#include "engine/text/localization.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/items/prop_manager.h"
#include "lobby/select/events.h"
#include "lobby/shop/shop_items.h"

namespace GameUI {
// ---- A cell

void LobbyArenaSelectHeroItemBusiness::OnRefresh() {
    const auto slot = Entry(data_.delegate->lstHero());
    if (!slot) return;
    const bool isRandom = slot->state == HeroSlotState::RandomHero;
    // Stays null for the random slot and for an id that isn't in the table; the head, name and
    // plate are hidden in both cases.
    const HeroItemData* const hero =
        isRandom ? nullptr : HeroItemDataMgr::Instance().GetHeroItemData(slot->heroId);
    random->SetActive(isRandom);
    preSelect->SetActive(slot->preSelect);
    for (UIComponent* const control :
         {static_cast<UIComponent*>(head.get()), static_cast<UIComponent*>(nameText.get()),
          static_cast<UIComponent*>(namePlate.get())})
        control->SetActive(hero);
    if (hero) {
        head->SetSpriteAsync(hero->squareHeadPath);
        nameText->SetText(hero->Name());
    }
    const bool isOwn = slot->heroId == data_.delegate->playerHero();
    selectedImage->SetActive(isOwn && !isRandom);
    UITools::SetGray(*head, slot->selected && !isOwn);   // a teammate has it
    ShowSign(slot->state);
}

void LobbyArenaSelectHeroItemBusiness::ShowSign(HeroSlotState state) {
    using enum HeroSlotState;
    constexpr std::pair<HeroSlotState, int> signs[] = {
        {WeekFree, 0}, {DayFree, 1}, {Own_Taste, 3}, {IsAllHeroAndSkin, 4}};
    // A state without an entry in the table finds the end and hides the sign; Own_Taste finds
    // sprite 3.
    const auto sign = std::ranges::find(signs, state, &std::pair<HeroSlotState, int>::first);
    perSign->SetActive(sign != std::end(signs));
    const auto* const sprites = (*data_.signs)->Owner().Get<UISpriteSet>();
    if (sign != std::end(signs) && sprites) perSign->SetUISpriteSetIndex(*sprites, sign->second);
    // OnClick tests the same two conditions, so a cell without a lock can be chosen and one with a
    // lock leads to TipBuyHero. Change both together.
    lock->SetActive(IsLocked(state) && !PropManager::Instance().HasAllHeroCard);
}

void LobbyArenaSelectHeroItemBusiness::OnClick() {
    if (!data_.delegate) return;
    const auto& heroes = data_.delegate->lstHero();
    const auto shown = Entry(heroes);
    if (!shown) return GameLogging::Error("There is no hero at index {0} of {1}", Index(), heroes.size());
    const HeroSlotViewInfo slot = *shown;
    if (!IsLocked(slot.state) || PropManager::Instance().HasAllHeroCard)
        data_.delegate->SelectHeroByIndex(Index());
    else
        data_.delegate->TipBuyHero(slot.heroId);
}

// ---- Common base

void ArenaSelectHeroPanel::OnShow() {
    // Has to come before Show, which raises the first event; otherwise the list would stay
    // unfilled until the next change.
    Listen<&ArenaSelectHeroPanel::OnHeroes>(LobbyEvent::SELECT_HERO_CHANGE);
    data_.delegate.Show(*this);   // raises the first OnHeroes
}

void ArenaSelectHeroPanel::OnHeroes(const ISelectHeroDelegate& changed) {
    if (&changed == Delegate()) OnHeroesChanged();
}

void ArenaSelectHeroPanel::Fill(UIList& list, int maxRows) {
    list.SetCount(std::min(int(Delegate()->lstHero().size()), maxRows));
}

void ArenaSelectHeroPanel::ShowHeroesIn(UIList& list, const Ctl<UIComponent>& signs) {
    data_.signs = &signs;
    // The cells keep a reference to data_, and signs points to a member of the derived panel, so
    // the cells mustn't outlive the panel.
    list.CreateBusinessHandler = [this] { return make<LobbyArenaSelectHeroItemBusiness>(data_); };
}

// ---- The list

void LobbyArenaSelectHeroPanel::OnInit(UIPanel&) { ShowHeroesIn(*heroList, sprites); }

void LobbyArenaSelectHeroPanel::OnShow() {
    ArenaSelectHeroPanel::OnShow();
    // Needed to offer heroes that the player doesn't own.
    for (const GoodsType store : {GoodsType::Hero, GoodsType::Skin})
        ShopItemManager::Instance().QueryShopStoreItemsData(store);
}

void LobbyArenaSelectHeroPanel::OnHeroesChanged() {
    headingText->SetText(LocalText(Delegate()->HeadingKey()));
    Fill(*heroList);
}

// ---- The grid

void LobbyArenaSelectFullHeroPanel::OnInit(UIPanel&) {
    ShowHeroesIn(*heroList, sprites);
    view->SetActive(false);
}

void LobbyArenaSelectFullHeroPanel::OnShow() {
    Listen<&LobbyArenaSelectFullHeroPanel::OnChatShow>(LobbyEvent::SELECTHERO_CHAT_ONSHOW);
    Listen<&LobbyArenaSelectFullHeroPanel::OnChatHide>(LobbyEvent::SELECTHERO_CHAT_ONHIDE);
    OnChatHide();   // the chat may have closed while this wasn't listening, when the last hero was confirmed
    ArenaSelectHeroPanel::OnShow();
    // Reports the role that is already selected, since no click will do it for a newly shown
    // delegate.
    if (UIRadio* const role = heroToggleGroup->SelectedRadio()) OnRole(*role);
}

void LobbyArenaSelectFullHeroPanel::OnHeroesChanged() {
    // A closed grid skips the change; OnExpand fills it from the delegate's current heroes.
    if (view->Active()) Fill(*heroList);
}

void LobbyArenaSelectFullHeroPanel::OnExpand() {
    Core()->UI().Show("LobbyArenaSelectFullHeroPanel");   // brings the panel to the front
    view->SetActive(true);
    openButton->SetActive(false);
    Fill(*heroList);
}

void LobbyArenaSelectFullHeroPanel::OnRetract() {
    view->SetActive(false);
    openButton->SetActive(true);
}

// The grid would cover the chat.
void LobbyArenaSelectFullHeroPanel::OnChatShow() {
    // The grid stays closed after the chat goes; OnChatHide only brings the open button back.
    view->SetActive(false);
    openButton->SetActive(false);
}

void LobbyArenaSelectFullHeroPanel::OnRole(UIRadio& role) {
    const std::vector<std::string>& pages = heroToggleGroup.Keys();
    const auto page = std::ranges::find(pages, role.Key);
    // The page is the key's position: All is 0, Tank is 1. An unknown key falls back to 0.
    Raise(LobbyEvent::SELECT_HERO_FULL_PAGECHANGE, page == pages.end() ? 0 : int(page - pages.begin()));
}

// ---- The draw

void LobbyArenaSelectSingleWayHeroPanel::OnInit(UIPanel&) { ShowHeroesIn(*heroList, sprites); }

void LobbyArenaSelectSingleWayHeroPanel::OnShow() {
    Listen<&LobbyArenaSelectSingleWayHeroPanel::OnRollCount>(LobbyEvent::SELECT_HERO_RANDOMCOUNT_CHANGE);
    ArenaSelectHeroPanel::OnShow();
}

void LobbyArenaSelectSingleWayHeroPanel::OnHeroesChanged() {
    constexpr const char* unknown = "Assets/EditorResources/StaticImage/UI/Unknown2.png";
    Fill(*heroList, offeredCount);
    // The count can stay at 2 while the heroes change, so the rows are redrawn explicitly.
    heroList->RefreshAll();
    const auto& heroes = Delegate()->lstHero();
    // The first two entries fill the list and index 2 is the drawn hero. With only two entries the
    // id is 0, which shows the unknown image and no name, without an error.
    const int drawnHeroId = int(heroes.size()) > offeredCount ? heroes[offeredCount].heroId : 0;
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(drawnHeroId);
    if (drawnHeroId != 0 && !hero)
        GameLogging::Error("Drawn hero {0} is missing from the hero table", drawnHeroId);
    randomHeroImage->SetSpriteAsync(hero ? hero->squareHeadPath : unknown);
    randomHeroNameText->SetText(hero ? hero->Name() : "");
    randomHeroPlate->SetActive(hero);
    randomHeroSelectImage->SetActive(drawnHeroId != 0 && drawnHeroId == Delegate()->playerHero());
    ShowPrice();
}

void LobbyArenaSelectSingleWayHeroPanel::OnRollCount(const ISelectHeroDelegate& changed) {
    if (&changed == Delegate()) ShowPrice();
}

void LobbyArenaSelectSingleWayHeroPanel::ShowPrice() {
    // Needs a delegate that really is an ISelectSingleWayHeroDelegate, because SingleWayDelegate
    // casts without a check.
    const int price = SingleWayDelegate().randomMoney();
    rollMoneyText->SetText(std::to_string(price));
    // Having exactly the price is enough: with 50 for a price of 50 the button isn't grey.
    UITools::SetButtonGray(rollButton.get(), UserInfoManager::Instance().EMoney.Value() < price);
}
}   // namespace GameUI
