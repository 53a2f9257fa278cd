/*
 * Fills the hero and skin tabs of the shop from one shared base. The base queries its store,
 * listens for arriving goods and for gains, and turns the ids of the chosen role into looks_. The
 * derived panels supply the ids, the list and the rows. Each row shows an item as owned, for sale
 * or available in another way, and a tap opens either the info page or a purchase.
 */
#include "lobby/shop/tabs/lobby_shop_looks_panels.h"
#include "core/sound/wwise_state.h"
#include "lobby/heroes/events.h"
#include "lobby/heropages/events.h"
#include "lobby/select/events.h"
#include "lobby/shop/buy_parameters.h"
#include "lobby/shop/events.h"
#include "lobby/shop/shop_tables.h"

using namespace GameUI;
using Role = GameData::HeroOccupationType;

void LobbyShopLooksPanel::OnShow() {
    Listen<&LobbyShopLooksPanel::OnGoods>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
    // One handler serves both events, so a newly gained hero or skin is redrawn as owned.
    Listen<&LobbyShopLooksPanel::Fill>(gainEvent_, LobbyEvent::REFRESH_ALL_HERO_VIEW);
    // When the query returns false, filling is left to OnGoods, which runs when the query has
    // finished.
    if (!ShopItemManager::Instance().QueryShopStoreItemsData(store_)) return;
    Fill();   // empty until the goods arrive
}

void LobbyShopLooksPanel::OnRole(UIRadio& role) {
    // The key of the radio button is parsed as a Role, so the keys of typeToggle must match the
    // names in that enum's shape.
    ParseField(shapeOf<Role>, role.Key, &curToggleType_);
    Fill();
}

void LobbyShopLooksPanel::OnGoods(GoodsType store) {
    // The event is raised for other stores too: the skin panel also queries heroes, for example,
    // and needn't refill for them.
    if (store == store_) Fill();
}

// Keeps the order that Ids gives. An id is skipped if the store has no item for it, if it is
// LimitedGoods, or if no look can be made, so the rows can rely on a complete look.
void LobbyShopLooksPanel::Fill() {
    const ShopItemManager& shop = ShopItemManager::Instance();
    looks_.clear();
    for (const int id : Ids(curToggleType_))
        if (const ShopItem* const item = shop.GetTypeShopItemById(store_, id);
            item && item->getWay != ShopItem::LimitedGoods)
            if (auto look = Look::Of(*item)) looks_.push_back(std::move(*look));
    Content().Show(looks_);
}

// ---- Heroes

LobbyShopPanelHero::LobbyShopPanelHero()
    : LobbyShopLooksPanel(GoodsType::Hero, LobbyEvent::UPDATE_HERO_UPSERT_VIEW) {}

// The sound state is changed before the base fills the list, and OnHide sets it back to Menu_Def.
void LobbyShopPanelHero::OnShow() {
    WwiseStateDataMgr::Instance().PlayerState.SetValue(WwisePlayerStateEnum::Menu_Hero);
    LobbyShopLooksPanel::OnShow();
}

void LobbyShopPanelHero::OnHide() {
    WwiseStateDataMgr::Instance().PlayerState.SetValue(WwisePlayerStateEnum::Menu_Def);
}

std::vector<int> LobbyShopPanelHero::Ids(Role role) const {
    ShopItemManager& shop = ShopItemManager::Instance();
    // CurHeroOccupationId takes no argument and depends on this field, so the role must be stored
    // before the call.
    shop.curHeroOccu = role;
    return shop.CurHeroOccupationId();
}

// Exactly one of three things shows: the owned text, the price with the buy title, or the way to
// get the hero. For sale means both the Sell state and a getWay of 0.
void LobbyShopPanelHero::LobbyShopPanelHeroItemBusiness::OnRefresh() {
    const Look& look = Shown();
    const bool owned = look.HasHero(), isForSale = look.item.Is(ShopState::Sell) && look.item.getWay == 0,
               isNew = look.item.Is(ShopState::NewShop);
    itemImage->RecycleTexture();
    itemImage->SetTextureAsync(look.hero->heroCardPath);
    nameText->SetText(look.hero->Name());
    sign->SetActive(isNew);

    ownText->SetActive(owned);
    ownText->SetText(LocalText("Shop.GetWay0"));
    wayText->SetActive(!owned && !isForSale);
    wayText->SetText(ShopGetWayItemDataMgr::Instance().GetWayDes(look.item.getWay));
    priceComponent->SetActive(!owned && isForSale);
    buyTitle->SetActive(!owned && isForSale);
    // Called even for heroes that aren't for sale; the flag then stops it before it writes any
    // prices.
    ShowPrices(look.item, !owned && isForSale);

    // A new hero shows the new sign instead of the discount.
    GoodsMarks::ShowDiscount(*signDiscount, *signDiscountText, look.item,
                             !isNew && !owned && look.item.getWay == 0);
    GoodsMarks::ShowLimitTime(*timeLimit, *timeLimitText, look.item, !owned);
    look.ShowTag(*tagImage, Item()->UiRect().Size(), SkinItemTagPosRatiodataMgr::LobbyShopPanelHero,
                 !owned && look.item.getWay == 0);
}

// Chooses between two complete sets of controls by whether the discount is running now, then hands
// two frames to the price handler.
void LobbyShopPanelHero::LobbyShopPanelHeroItemBusiness::ShowPrices(const ShopItem& item, bool fill) {
    // The reduced prices sit 3 lower, at -101 instead of -98, with the same x values.
    static constexpr Vector3 normalPlaces[] = {{-95, -98, 0}, {52, -98, 0}, {-50, -98, 0}},
                             reducedPlaces[] = {{-95, -101, 0}, {52, -101, 0}, {-50, -101, 0}};
    const bool reduced = item.IsGoodDiscountTimeOK();
    priceNormal->SetActive(!reduced);
    price->SetActive(reduced);
    if (!fill) return;
    const auto& frames = reduced ? frames_ : normalFrames;
    const auto& texts = reduced ? texts_ : normalTexts;
    const auto& images = reduced ? images_ : normalImages;
    PriceFrame places[2];
    for (std::size_t i = 0; i < std::size(places); ++i)
        places[i] = {.frame = frames[i].get(), .text = texts[i].get(), .frameImg = images[i].get()};
    // Only the second frame has a control for the price before the discount, and only in the
    // reduced set.
    if (reduced) places[1].priceBeforeDiscountText = originPriceText2.get();
    PriceViewHandler::SetItemPrice(&item, places, reduced ? reducedPlaces : normalPlaces, nullptr);
}

void LobbyShopPanelHero::LobbyShopPanelHeroItemBusiness::OnBuy() {
    // Copied because a purchase can trigger Fill, which clears looks_.
    const Look look = Shown();
    if (look.HasHero() || look.item.getWay != 0) return look.OpenInfo();
    look.BuyHero();
}

// ---- Skins

LobbyShopPanelSkin::LobbyShopPanelSkin()
    : LobbyShopLooksPanel(GoodsType::Skin, LobbyEvent::UPDATE_SKIN_UPSERT_VIEW) {}

void LobbyShopPanelSkin::OnShow() {
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::Hero);   // a skin may need its hero
    LobbyShopLooksPanel::OnShow();
}

std::vector<int> LobbyShopPanelSkin::Ids(Role role) const {
    ShopItemManager& shop = ShopItemManager::Instance();
    // Skins have their own role field, so filtering them leaves the role chosen for heroes alone.
    shop.curSkinOccu = role;
    return shop.CurSkinOccupationId();
}

void LobbyShopPanelSkin::LobbyShopPanelSkinItemBusiness::OnRefresh() {
    const Look& look = Shown();
    // Unlike in the hero row, isForSale already excludes owned items, so the lines below needn't
    // test that again.
    const bool owned = look.Has(), hasHero = look.HasHero(), isForSale = !owned && look.item.getWay == 0,
               isNew = look.item.Is(ShopState::NewShop);
    itemImage->RecycleTexture();
    itemImage->SetTextureAsync(look.skin->skinCardPath);
    nameText->SetText(look.SkinAndHero());
    // Without the hero, a new skin loses its sign while it is on trial.
    signImage->SetActive(isNew && (hasHero || !look.OnTrial()));
    ShowPrice(look.item);

    ownText->SetActive(owned);
    ownText->SetText(LocalText("Shop.GetWay0"));
    wayText->SetActive(!owned);
    wayText->SetText(ShopGetWayItemDataMgr::Instance().GetWayDes(look.item.getWay));
    tipBuyText->SetActive(isForSale && !hasHero);
    tipBuyText->SetText(LocalText("Shop.TipBuyThisHero"));
    priceComponent->SetActive(isForSale);
    // Without the hero, tipBuyText takes the place of the buy title, and OnBuy then offers the
    // hero.
    buyTitle->SetActive(isForSale && hasHero);

    GoodsMarks::ShowDiscount(*discountTag, *discountTitleText, look.item, isForSale && !isNew);
    GoodsMarks::ShowLimitTime(*timeLimit, *text, look.item, !owned);
    look.ShowTag(*tagImage, Item()->UiRect().Size(), SkinItemTagPosRatiodataMgr::LobbyShopPanelSkin,
                 isForSale);
}

void LobbyShopPanelSkin::LobbyShopPanelSkinItemBusiness::ShowPrice(const ShopItem& item) {   // in diamonds
    if (std::popcount(unsigned(GoodsMarks::BuyTypes(item))) == 3)
        GameLogging::Error("{0} is sold for three currencies; showing only two", item.id);
    // A reduction needs both a lower price and a running discount. With nowEmoney 60 and orgEMoney
    // 80 in that time, price4 shows 60 beside the original 80; with equal prices, price1 shows.
    const bool reduced = item.nowEmoney < item.orgEMoney && item.IsGoodDiscountTimeOK();
    price4->SetActive(reduced);
    price1->SetActive(!reduced);
    text4->SetText(std::to_string(item.nowEmoney));
    text1->SetText(std::to_string(item.nowEmoney));
    orgPriceText4->SetText(LocalText("Shop.OrigionPriceFormat", item.orgEMoney));
}

// Owned skins and those with another way to get them open the info page. Otherwise the player buys
// the skin, or first the hero if it is missing, which takes a second tap for the skin afterwards.
void LobbyShopPanelSkin::LobbyShopPanelSkinItemBusiness::OnBuy() {
    const Look look = Shown();
    if (look.Has() || look.item.getWay != 0) return look.OpenInfo();
    if (look.HasHero())
        look.BuySkin();
    else
        look.BuyHero();
}
