/*
 * Runs the discount shop around one coupon, which DiscountActivityManager holds together with the
 * goods, the use counts and the dates. Tapping a card requests a draw; the reply hides the value
 * behind a question mark until a timer fires, and ShowCoupon then writes it. Goods are requested
 * separately, and Fill copies them with the coupon into offers_, from which the rows draw
 * themselves. A tap in a row ends in a hint or in a message box that receives the offer. A coupon
 * of 0 counts as not drawn throughout.
 */
#include "lobby/shop/tabs/lobby_discount_shop_panel.h"
#include "core/panels/windows/window.h"
#include "core/start/game_app.h"
#include "core/ui/ui_tools.h"
#include "lobby/share/share_data.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"
#include "lobby/shop/events.h"
#include "lobby/shop/price_views.h"
#include "net/ask_lobby.h"
#include "protocol/messages/events.h"

using namespace GameUI;

static DiscountActivityManager& Discounts() { return DiscountActivityManager::Instance(); }

// Each card gets the same handler, and OnDraw sends a request without a card number, so the choice
// of card doesn't affect the request.
void LobbyDiscountShopPanel::OnInit(UIPanel&) {
    for (const auto& card : cards) card->onClick.Add(bind<&This::OnDraw>(this));
}

void LobbyDiscountShopPanel::OnShow() {
    Listen<&This::OnCoupon>(LobbyEvent::LOBBY_RESPONSE_COUPON);
    Listen<&This::Fill>(LobbyEvent::LOBBY_BUY_SUCCESS);
    Listen<&This::OnActivity>(LobbyEvent::LOBBY_REFRESH_DISCOUNT_BTN);
    // OnBuy looks up the hero's shop item even when the offer is a skin, so the hero store has to
    // be queried here.
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::Hero);
    Discounts().SetRedPoint();
    if (Discounts().Coupon) ShowCoupon();
    Fill();
    // Fill has already run with an empty list here, so the goods appear only at a later Fill.
    if (Discounts().Coupon && Discounts().GetAllStoreItem.empty()) AskForGoods();
}

// Without this the timer could call ShowCoupon on a hidden panel. The exchange also empties
// timer_, which OnActivity reads as a flag.
void LobbyDiscountShopPanel::OnHide() { GameApp::RemoveTimer(std::exchange(timer_, {})); }

void LobbyDiscountShopPanel::OnActivity() {
    if (!Discounts().CheckActivityState()) return BackUI();
    // Going on during the wait would show the value early, because ShowCoupon ends the timer, and
    // Fill would replace the share dialog with the store.
    if (!Discounts().Coupon || timer_) return;   // the animation is still running
    ShowCoupon();
    Fill();
    if (Discounts().GetAllStoreItem.empty()) AskForGoods();
}

// Rebuilds the whole view from the manager's state, so it can run after any event. The coupon
// alone picks the dialog: 0 shows the cards, any other value shows the store, and the share dialog
// is closed either way.
void LobbyDiscountShopPanel::Fill() {
    constexpr int choiceEffectId = 1263;
    const bool hasCoupon = Discounts().Coupon != 0;
    selectDiscountDialog->SetActive(!hasCoupon);
    if (hasCoupon)
        getCouponEffect->Stop();
    else
        getCouponEffect->Play(choiceEffectId, true);
    shareDiscountDialog->SetActive(false);
    discountStoreDialog->SetActive(hasCoupon);
    offers_.clear();
    // The item is taken by value, so setting the coupon changes only this copy and not the
    // manager's list.
    for (DiscountStoreItem item : Discounts().GetAllStoreItem) {
        item.coupon = Discounts().Coupon;
        const ShopItem goods{.id = item.id,
                             .goodsType =
                                 item.type == DiscountStoreItem::Hero ? GoodsType::Hero : GoodsType::Skin};
        // An item without a look is left out, so offers_ can be shorter than the manager's list
        // and its indexes needn't match.
        if (auto look = Look::Of(goods, 0, false)) offers_.push_back({item, std::move(*look)});
    }
    itemList->Show(offers_);
    countText->SetText(
        LocalText("Shop_Limit_Num", Discounts().CurCouponUseCount, Discounts().CouponUseTotal));
    const DateTime &first = Discounts().StarDataTime(), &last = Discounts().EndDataTime();
    const std::string time = LocalText("Discount_Shop_Time", first.Year(), first.Month(), first.Day(),
                                       last.Year(), last.Month(), last.Day());
    timeText->SetText(time);
    timeText1->SetText(time);
}

void LobbyDiscountShopPanel::AskForGoods() { AskLobbyInTurn(GameMsg::QueryDiscountShopItemRequest()); }

// ---- The coupon

void LobbyDiscountShopPanel::OnDraw() { AskLobbyInTurn(GameMsg::QueryShopDiscountRequest()); }

// Opens the share dialog with the value still hidden. Fill isn't called here or by the timer, so
// the dialog stays open after the value appears, until something else fills the panel.
void LobbyDiscountShopPanel::OnCoupon() {
    constexpr int drawEffectId = 1264;
    selectDiscountDialog->SetActive(false);
    discountStoreDialog->SetActive(false);
    shareDiscountDialog->SetActive(true);
    couponText->SetText("?");
    showCouponEffect->Play(drawEffectId, true);
    // If a second reply comes during the wait, the first timer must go, or both would fire.
    GameApp::RemoveTimer(timer_);
    timer_ = GameApp::AddTimer(1000, bind<&This::ShowCoupon>(this));
}

// Called by the timer, but also directly by OnShow and OnActivity when a coupon exists. Clearing
// timer_ at the end lets OnActivity work again.
void LobbyDiscountShopPanel::ShowCoupon() {
    const std::string label = DiscountLabel("Shop.Coupon", Discounts().Coupon);
    couponText->SetText(label);
    couponText1->SetText(label);
    showCouponEffect->Stop();
    GameApp::RemoveTimer(std::exchange(timer_, {}));
}

void LobbyDiscountShopPanel::OnShare() {
    const Ref<ShareCouponData> data = make<ShareCouponData>();
    data->coupon = Discounts().Coupon;
    ShareManage::Open(ShareType::CouponShare, data);
}

// ---- The offers

static bool IsUsedUp() { return Discounts().CurCouponUseCount >= Discounts().CouponUseTotal; }

// The button title takes the first case that fits: no uses left, then owned, then a skin without
// its hero, then a plain purchase. With 3 of 3 uses spent, even an owned item shows the limit
// text.
void LobbyDiscountShopPanel::Row::OnRefresh() {
    const auto& [item, look] = Shown();
    const bool owned = look.Has();
    buyTitleText->SetText(LocalText(IsUsedUp()                     ? "Shop.LimitCountNo"
                                    : owned                        ? "Shop.GetWay0"
                                    : look.skin && !look.HasHero() ? "Shop.TipBuyThisHero"
                                                                   : "Shop.Buy"));
    UITools::SetButtonGray(buyButton.get(), owned);
    buyButton->SetInteractable(true);   // a tap says why not
    discountTitleText->SetText(DiscountLabel("Shop.Coupon", Discounts().Coupon));
    itemImage->SetTextureAsync(look.skin ? look.skin->skinCardPath : look.hero->heroCardPath);
    nameText->SetText(look.skin ? look.SkinAndHero() : look.hero->Name());
    // ShowTag runs only for skins, so a tag from an earlier refresh would otherwise stay on a
    // hero.
    tagImage->SetActive(false);
    if (look.skin)
        look.ShowTag(*tagImage, Item()->UiRect().Size(), SkinItemTagPosRatiodataMgr::LobbyDiscountShopPanel,
                     false);
    priceComponent->SetActive(!owned);
    text4->SetText(std::to_string(item.discountPrice));
    orgPriceText4->SetText(LocalText("Shop.OrigionPriceFormat", item.orgPrice));
}

void LobbyDiscountShopPanel::Row::OnBuy() {
    if (IsUsedUp()) return Window::Hint("Discount.HasNoCount");
    // This is a copy because Fill clears offers_, for example after a purchase, and a reference
    // into it would then dangle.
    const Offer offer = Shown();
    const Look& look = offer.look;
    if (look.Has()) return Window::Hint(look.skin ? "Has_Skin" : "Has_Hero");
    const ShopItem* const shopItem =
        ShopItemManager::Instance().GetTypeShopItemById(GoodsType::Hero, look.hero->heroID);
    if (!shopItem)
        return GameLogging::Error("Can't show the price of {0}: its hero isn't in the shop", offer.item.id);
    if (!look.skin)
        return MessageBox::BuyHero(
            LobbyBuyHelper::CreateBuyHeroCommon(*shopItem, *look.hero, false, {}, offer.item));
    if (look.HasHero())
        return MessageBox::BuyHero(
            LobbyBuyHelper::CreateBuySkinCommon(*shopItem, *look.skin, false, {}, offer.item));
    // The player needs the hero first, which may also be on offer.
    const auto hero =
        std::ranges::find(panel.offers_, look.hero->heroID, [](const Offer& other) { return other.item.id; });
    // If the hero is on offer too, its own offer goes into the box; otherwise nullopt does. When
    // CheckHeroIsSell returns false, the tap opens nothing.
    if (LobbyBuyHelper::CheckHeroIsSell(shopItem))
        MessageBox::BuyHero(LobbyBuyHelper::CreateBuyHeroCommon(
            *shopItem, *look.hero, false, {},
            hero == panel.offers_.end() ? std::nullopt : std::optional(hero->item)));
}
