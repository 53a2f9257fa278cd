/*
 * Suggests runes for a chosen hero, buys them, and lists rune pages of other players. Selecting a
 * hero row stores its id in RuneShareMgr and raises an event for the current tab; the matching
 * content panel then shows its sets or asks the lobby for pages. Content panels also read the
 * stored id when they start, which covers a hero chosen before they were listening. A click on a
 * suggested rune builds an offer whose BuyAction ends in BuyRecommended, and the purchase's action
 * raises the event that redraws the owned counts.
 */
#include "lobby/runeshop/rune_recommend.h"
#include "base/numbers.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/runes/events.h"
#include "lobby/runes/rune_helper.h"
#include "lobby/runeshop/events.h"
#include "lobby/shop/events.h"
#include "net/ask_lobby.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/limits.h"
#include "protocol/messages/observe.h"
#include "protocol/messages/runes.h"

using namespace GameUI;
using Tab = PanelRuneRecommendTabType;

static RuneShareMgr& State() { return RuneShareMgr::Instance(); }

// ---- The heroes

void LobbyRuneRecommendTabPanel::OnShow() {
    // Subscribed before the query below, so that an answer can't arrive unheard.
    Listen<&This::OnGoods>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
    // Must come before ShowAll, because Fill reads this toggle to decide whether heroes the player
    // doesn't own are left out.
    haveToggle->Set(true, false);
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::Hero);
    // Fills the list at once from the data at hand; OnGoods fills it again when the hero store has
    // answered.
    ShowAll(false);
}

void LobbyRuneRecommendTabPanel::OnHide() {
    // Fill picks the first hero by itself only for an id below 1, so clearing both ids lets the
    // next opening start from the first hero on either tab.
    State().runeRuneRecommendHeroId = State().runeRuneGreatShareHeroId = 0;
}

void LobbyRuneRecommendTabPanel::OnGoods(GoodsType store) {
    // Other stores' queries can finish while this panel is open, such as the rune query of
    // LobbyRuneRecommendPanel, and they don't change the heroes.
    if (store == GoodsType::Hero) Fill();
}

// Returns a reference, so callers can assign through it as well as read. Which id it refers to
// depends on OpenPanelType, so that has to be right before the call.
int& LobbyRuneRecommendTabPanel::LastShownHero() {
    return State().OpenPanelType == Tab::RuneRuneGreatShare ? State().runeRuneGreatShareHeroId
                                                            : State().runeRuneRecommendHeroId;
}

void LobbyRuneRecommendTabPanel::OnTab(UIRadio& tab) {
    if (tab.Key != "RuneRecommend" && tab.Key != "GreatShare") return;
    // Set before Fill, which restores the hero of the new tab and, by selecting it, raises that
    // tab's event.
    State().OpenPanelType = tab.Key == "RuneRecommend" ? Tab::RuneRecommend : Tab::RuneRuneGreatShare;
    Fill();
}

void LobbyRuneRecommendTabPanel::OnRole(UIRadio& radio) {
    // The role narrows the list only while all heroes are shown; the short row ignores it.
    ParseField(shapeOf<Role>, radio.Key, &role_);
    Fill();
}

void LobbyRuneRecommendTabPanel::ShowAll(bool all) {
    all_ = all;
    fullHeroPanel->SetActive(all);
    runeHeroListPanel->SetActive(!all);
    expandButton->SetActive(!all);
    Fill();
}

// Rebuilds heroes_ for the visible list and restores the tab's last hero if it is still there. If
// a filter has removed that hero, nothing is selected and the stored id stays, so the hero is
// selected again once the filter lets it back in.
void LobbyRuneRecommendTabPanel::Fill() {
    heroes_ = ShopItemManager::Instance().GetHeroItemData(all_ ? role_ : Role{});
    if (haveToggle->isOn())
        std::erase_if(heroes_, [](const HeroItemData* hero) {
            // A hero without a user record counts as not owned.
            const auto* const owned =
                SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(hero->heroID);
            return !owned || !owned->IsOwn;
        });
    UIList& list = all_ ? *fullHeroList : *heroList;
    // The old selection refers to a position in the previous heroes_, so it is dropped before the
    // new rows appear.
    list.UnSelect();
    list.Show(heroes_);
    const auto chosen = std::ranges::find(heroes_, LastShownHero(), &HeroItemData::heroID);
    if (chosen != heroes_.end()) return list.SelectAtIndex(int(chosen - heroes_.begin()));
    // The first hero is a default for the short row when none has been chosen yet. The full view
    // makes no choice for the player.
    if (!all_ && !heroes_.empty() && LastShownHero() < 1) list.SelectAtIndex(0);
}

void LobbyRuneRecommendTabPanel::HeroRow::OnRefresh() {
    const auto hero = Entry(panel.heroes_);
    if (!hero) return;
    headImage->SetSpriteAsync(hero->squareHeadPath);
    nameText->SetText(hero->Name());
    const auto* const owned = SummonerUserHeroManager::Instance().GetSummonerUserHeroByID(hero->heroID);
    lockImage->SetActive(owned && !owned->IsOwn);
}

void LobbyRuneRecommendTabPanel::HeroRow::OnSelected(bool selected) {
    // Comes before the early return so that a row losing the selection also loses its background.
    selectBg->SetActive(selected);
    const auto hero = Entry(panel.heroes_);
    if (!selected || !hero) return;
    // Stored before the event, so a content panel that starts later still finds the hero.
    LastShownHero() = hero->heroID;
    Raise(State().OpenPanelType == Tab::RuneRuneGreatShare ? LobbyEvent::LOBBY_SELECT_RUNE_GREAT_SHARE_HERO
                                                           : LobbyEvent::RUNE_RECOMMEND_SET_DATA,
          LastShownHero());
}

// ---- Recommended runes

void LobbyRuneRecommendPanel::OnStart() {
    ListenTo<&This::OnHero>(listening_, this, LobbyEvent::RUNE_RECOMMEND_SET_DATA);
    ListenTo<&This::OnBought>(listening_, this, LobbyEvent::RUNE_REFRESH_RUNE_RECOMMEND_HAVE_NUMBER);
    // Zero means that no hero has been chosen; the event will bring one later.
    if (State().runeRuneRecommendHeroId) OnHero(State().runeRuneRecommendHeroId);
}

void LobbyRuneRecommendPanel::OnShow() {
    // Offer and BuyRecommended look up the runes' shop items, which come from this store.
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::Rune);
}

void LobbyRuneRecommendPanel::OnHero(int heroId) {
    // A hero without recommendations leaves the sets on screen unchanged.
    const auto* const data = RuneRecommendItemDataMgr::Instance().GetRuneRecommendItemData(heroId);
    if (!data) return;
    data_ = data;
    const auto sets = data->Sets();
    // One index serves the sets, their labels and their radios, so there must be no more sets than
    // the five controls. A set with an empty name has its radio hidden.
    for (std::size_t i = 0; i < sets.size(); ++i) {
        fixedText[i]->SetText(LocalTextOr(sets[i].name));
        fixed[i]->SetActive(!sets[i].name.empty());
    }
    fixedGroup->SetSelectedRadio(*fixed[0]);
    // Called directly so that the runes change for a new hero even if the first radio was already
    // selected.
    ShowSet(0);
}

void LobbyRuneRecommendPanel::OnSet(UIRadio& radio) {
    // The radio's position in the row is the set's index, so it is found by address and needs no
    // key.
    for (std::size_t i = 0; i < fixed.size(); ++i)
        if (fixed[i].get() == &radio) ShowSet(i);
}

void LobbyRuneRecommendPanel::ShowSet(std::size_t set) {
    if (!data_) return;
    const auto [name, runes] = data_->Sets()[set];
    recommendedTitleText->SetText(
        LocalText("RuneRecommendDesHint", LocalTextOr(data_->heroName), LocalTextOr(name)));
    // Copied into the member before the list is shown, because rows look up their rune id there
    // whenever they refresh.
    runes_ = runes;
    recommendedList->Show(runes_);
}

const RuneItemData* LobbyRuneRecommendPanel::Row::Shown() const {
    return RuneItemDataMgr::Instance().GetRuneItemData(*Entry(panel.runes_));
}

// Copies of runes with the same kind and attribute, of one level or of all.
static int OwnedCount(const RuneItemData& data, int level) {
    // Level 0 stands for all levels. With 3 copies at level 1 and 2 at level 4, level 0 gives 5
    // and level 4 gives 2. Runes without Data are skipped.
    int count = 0;
    for (const auto& [id, rune] : RuneMgr::Instance().DicRune)
        if (rune->Data && rune->Data->runeType == data.runeType &&
            rune->Data->runeMainAttribute.attributeType == data.runeMainAttribute.attributeType &&
            (level == 0 || rune->Data->level == level))
            count += rune->StackNum;
    return count;
}

void LobbyRuneRecommendPanel::Row::OnRefresh() {
    const RuneItemData* const rune = Shown();
    if (!rune) return;
    nameText->SetText(rune->Name());
    descText->SetText(rune->MainDescription());
    iconImage->SetSpriteAsync(rune->iconPath);
    // Copies of any level count towards the target, which is 7 for Essence and 8 for other kinds.
    // Seven copies therefore reach the first text for an Essence rune but not for another kind.
    const int owned = OwnedCount(*rune, 0), holeCount = rune->runeType == RuneType::Essence ? 7 : 8;
    haveText->SetText(
        LocalText(owned >= holeCount ? "RuneRecommendDesHavaHint" : "RuneRecommendHaveOldHint", owned));
}

// ---- Buying a rune

static const ShopItem* ShopItemOf(const RuneItemData& rune) {
    return ShopItemManager::Instance().GetTypeShopItemById(GoodsType::Rune, rune.id);
}

// Sends a purchase by one of two routes, the shop's own event or a quick-buy request; the same
// action goes with both.
static void BuyRecommended(int id, int buyType, int count) {
    const RuneItemData* const rune = RuneItemDataMgr::Instance().GetRuneItemData(id);
    // Coins are refused separately, in line with Offer, which lists diamonds, pebbles and chips.
    if (!rune || ToServer(buyType) == BuyServerType::None || buyType == BuyType::Coin) return;
    const ShopItem* const shopItem = ShopItemOf(*rune);
    Purchase purchase{.id = id, .num = count, .buyType = ToServer(buyType)};
    // Everything is captured by value because the action can run after this function has returned.
    // If the shop has no such item, a stand-alone one with just the id takes its place.
    purchase.action = [id, buyType, count, item = shopItem ? *shopItem : ShopItem{.id = id}] {
        LobbyPanelManager::ShowGetItemHint({{GetItemDataGoodsType::Rune, id, count, {}, {}}});
        Raise(LobbyEvent::RUNE_REFRESH_RUNE_RECOMMEND_HAVE_NUMBER);
        if (buyType == BuyType::Diamond)
            AnySDK::Instance().OnShopItemBuy(item, count, BuyServerType::Diamond);
    };
    // A level 1 rune of a kind other than Essence, bought with diamonds, goes through the shop.
    // The same rune at level 2, or paid for with chips, uses the request below.
    if (buyType == BuyType::Diamond && shopItem && rune->level == 1 && rune->runeType != RuneType::Essence)
        return Raise(LobbyEvent::SHOP_BUY_RUNE_STORE_RUNE, purchase);
    GameMsg::RuneQuicklyBuyRuneRequest request;
    // Despite its name, this field takes the rune's id and not its kind.
    request.RuneType = id;
    request.Num = count;
    request.BuyType = int(purchase.buyType);
    ShopBusiness::Buy(request, purchase.action);
}

static BuyItemParameter Offer(const RuneItemData& rune, int owned) {
    const bool isGreat = rune.runeType == RuneType::Essence;
    constexpr int minChipOnlyLevel = 4;   // for great runes
    // The currencies are flags joined into one mask. An Essence rune of level 3 can be bought with
    // diamonds or chips, one of level 4 with chips alone; other kinds allow all three currencies
    // at any level.
    const int currencies = !isGreat ? BuyType::Diamond | BuyType::Pebble | BuyType::RuneChip
                           : rune.level < minChipOnlyLevel ? BuyType::Diamond | BuyType::RuneChip
                                                           : int(BuyType::RuneChip);
    BuyItemParameter offer;
    offer.Init(rune, ShopItemOf(rune), currencies, PreferentialType::NewHand);
    // These fields are set after Init so that they have the last word over what it fills in.
    offer.Desc = rune.MainDescription();
    offer.Level = rune.level;
    offer.HaveRuneNum = owned;
    offer.runeChipType = ChipsFor(rune.runeType);
    offer.type = PreferentialType::Rune;
    // Captures the id instead of the reference, which may be gone by the time the player buys;
    // BuyRecommended looks the record up again.
    offer.BuyAction = [id = rune.id](int buyType, int count) { BuyRecommended(id, buyType, count); };
    return offer;
}

void LobbyRuneRecommendPanel::Row::OnClick() {
    if (const RuneItemData* const rune = Shown())
        MessageBox::MessageRuneRecommendBox(Offer(*rune, OwnedCount(*rune, rune->level)));
}

void MessageRuneRecommBuyPanel::OnShow() {
    MessageBuyItemPanel::OnShow();
    // Set before the radio is selected, because OnLevel works out the other levels' ids from it.
    firstLevelId_ = parameter ? parameter->PropId : 0;
    radioGroup->SelectRadio("1");
}

void MessageRuneRecommBuyPanel::OnLevel(UIRadio& radio) {
    // A key that isn't a number counts as level 1. Ids of successive levels lie runeLevelIdStep
    // apart, so level 1 adds nothing and level 3 adds two steps. If the resulting id has no rune,
    // the current offer stays.
    const int level = ParseNumber<int>(radio.Key).value_or(1);
    const auto* const rune =
        RuneItemDataMgr::Instance().GetRuneItemData(firstLevelId_ + runeLevelIdStep * (level - 1));
    if (rune) ShowOffer(Offer(*rune, OwnedCount(*rune, level)));
}

// ---- Pages of successful players

void LobbyRuneGreatSharePanel::OnStart() {
    using This = LobbyRuneGreatSharePanel;
    ListenTo<&This::RequestRunePages>(listening_, this, LobbyEvent::LOBBY_SELECT_RUNE_GREAT_SHARE_HERO);
    ListenTo<&This::Refresh>(listening_, this, LobbyEvent::LOBBY_ONREFRESH_GREAT_VIEW_SHARE);
    if (State().runeRuneGreatShareHeroId) RequestRunePages(State().runeRuneGreatShareHeroId);
}

void LobbyRuneGreatSharePanel::RequestRunePages(int heroId) {
    // This only asks; the rows change when the refresh event arrives and runs Refresh.
    AskLobbyInTurn<&GameMsg::RuneQueryHeroSupriorityTopRunePageRequest::HeroId>(heroId);
}

void LobbyRuneGreatSharePanel::Refresh() {
    const auto& pages = RuneGreatShareMgr::Instance().pages;
    recommendedList->Show(pages);
    searchTipPanel->SetActive(pages.empty());
    // Without this, a new hero's pages would open at the place where the last list was left.
    scrollView->ScrollToTop();
}

const RuneGreatShareData* LobbyRuneGreatSharePanel::Row::Shown() const {
    // Looked up on each call instead of being kept, since the pages change with the chosen hero.
    return Entry(RuneGreatShareMgr::Instance().pages).get();
}

void LobbyRuneGreatSharePanel::Row::OnRefresh() {
    const RuneGreatShareData* const page = Shown();
    if (!page) return;
    // The check avoids a division by zero for a page without games, and 100.0 keeps the fraction:
    // 3 wins in 4 games give 75.
    const double odds = page->totalTimes ? 100.0 * page->winTimes / page->totalTimes : 0;
    winsText->SetText(LocalText("Lobby_RuneGreatShareWinsHint", page->winTimes));
    oddsText->SetText(LocalText("Lobby_RuneGreatShareOddsHint", Format("{0:F0}", odds)));
    runeLevelCountText->SetText(LocalText("Lobby_RuneGreatShareRuneLevelHint", page->totalLevel));
    nameBar->SetPlayer(*page);
    runePageAttrList->Show(page->pageAttrs);
    constexpr int medals = 3;
    // Ranks 1 to 3 show a medal, using pictures 0 to 2; other ranks show their number instead.
    const bool hasMedal = page->rank >= 1 && page->rank <= medals;
    iconImage->SetActive(hasMedal);
    if (const auto* const pictures = iconImage->Owner().Get<UISpriteSet>(); hasMedal && pictures)
        iconImage->SetUISpriteSetIndex(*pictures, page->rank - 1);
    rankText->SetActive(!hasMedal);
    rankText->SetText(std::to_string(page->rank));
}

void LobbyRuneGreatSharePanel::Row::AttrRow::OnRefresh() {
    // Two lookups: the outer row's index finds the page, then this row's own index finds the
    // attribute within it.
    const RuneGreatShareData* const page = row.Shown();
    const auto sum = page ? Entry(page->pageAttrs) : nullptr;
    if (!sum) return;
    nameText->SetText(sum->RuneAttrName());
    valueText->SetText(sum->RuneAttrValue());
}

void LobbyRuneGreatSharePanel::Row::OnView() {
    if (const RuneGreatShareData* const page = Shown())
        RuneShareBusiness::AskForPage(page->roleId, page->runePageId);
}
