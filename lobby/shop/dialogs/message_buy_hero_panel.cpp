/*
 * Fills the dialogs for buying a hero, a skin, a bundle of both, or a pet. OnShow takes the offer
 * and stops without one; then it goes through the currencies with ShowPrice, which also notes
 * those the player can't afford. For heroes and skins, ShowStyle adds the title and the price in
 * fragments, and ShowDiamonds finally replaces the plain diamond price.
 */
#include "lobby/shop/dialogs/message_buy_hero_panel.h"
#include "core/app/user_info_manager.h"
#include "lobby/shop/price_views.h"
#include "lobby/shop/shop_tables.h"

using namespace GameUI;

void MessageBuyHeroPanel::OnShow() {
    if (!TakeParameter(*this, parameter)) return;
    getWayText->SetText(
        parameter->StoreItem ? "" : ShopGetWayItemDataMgr::Instance().GetWayDes(parameter->GetWayId));
    // The balance is dereferenced without a test, so only currencies for which OwnedAmount has an
    // answer may be listed here.
    for (BuyTypeUIGroup* const group : {&groupDiamond, &groupCoin, &groupPebble})
        ShowPrice(*group, *OwnedAmount(group->type));
    ShowStyle();
    // Has to follow the loop above, which writes the plain diamond price that this one overwrites.
    ShowDiamonds();
    const auto& goods = parameter->ShopItemData;
    const bool limited = !parameter->StoreItem && goods && goods->IsGoodsHasTimeLimit();
    limitTimeImage->SetActive(limited);
    if (limited)
        limitTimeText->SetText(LocalText("Shop.GoodLimitDay", Format("\n{0}", goods->GetDayInterval())));
    nameText->SetText(parameter->Name);
    pictureImage->SetTextureAsync(parameter->PicPath);
}

void MessageBuyHeroPanel::ShowStyle() {
    const UserInfoManager& player = UserInfoManager::Instance();
    // Indexed by the style of the offer, so the rows must keep the order of the style values.
    const struct {
        const char *title, *fragment;
        int owned;
    } styles[] = {{"Shop.BuyHero", "103030", player.HeroPiece.Value()},
                  {"Shop.BuySkin", "103020", player.SkinPiece.Value()}};
    // Has to be tested before styles is indexed, because bundles have no row there.
    const bool isBundle = parameter->Style == BuyHeroParameter::HeroAndSkinStyle;
    tipBuyTotalText->SetActive(isBundle);
    if (isBundle) return ShowPrice(groupPatch, 0);
    const auto& [title, fragment, owned] = styles[parameter->Style];
    titleText->SetText(LocalText(title));
    (*groupPatch.iconImage)
        ->SetSprite(Format("Assets/RawResources/DynamicUI/ItemIcon/Prop/{0}.png", fragment));
    ShowPrice(groupPatch, owned);
}

// Shows the price in diamonds, which may be reduced or that of the discount shop.
void MessageBuyHeroPanel::ShowDiamonds() {
    // The panel is reused, so the marks of an earlier discount are hidden before any of the
    // returns below.
    discountImage->SetActive(false);
    diamondOrgPriceText->SetActive(false);
    if (!parameter->HasType(BuyType::Diamond)) return;
    // An offer of the discount shop goes first; the discount of the ordinary goods is then not
    // looked at.
    if (const auto& coupon = parameter->StoreItem)
        return ShowReducedPrice(DiscountLabel("Shop.Coupon", coupon->coupon), coupon->orgPrice,
                                coupon->discountPrice);
    const auto& goods = parameter->ShopItemData;
    if (!goods) return;
    if (goods->IsGoodDiscountTimeOK())
        return ShowReducedPrice(DiscountLabel("Shop.DiscountNum", goods->discount), goods->orgEMoney,
                                goods->nowEmoney);
    groupDiamond.priceText->SetText(std::to_string(goods->orgEMoney));
}

// Only changes what is displayed. Whether the button is gray was decided in ShowPrice, by the
// price from GetPrice.
void MessageBuyHeroPanel::ShowReducedPrice(const std::string& mark, int oldPrice, int newPrice) {
    discountImage->SetActive(true);
    discountText->SetText(mark);
    diamondOrgPriceText->SetActive(true);
    diamondOrgPriceText->SetText(LocalText("Shop.OrigionPriceFormat", oldPrice));
    groupDiamond.priceText->SetText(std::to_string(newPrice));
}

void MessageBuyPetPanel::OnShow() {
    if (!TakeParameter(*this, parameter)) return;
    for (BuyTypeUIGroup* const group : {&groupDiamond, &groupCoin, &groupPebble})
        ShowPrice(*group, *OwnedAmount(group->type));
    nameText->SetText(parameter->Name);
    pictureImage->SetSpriteAsync(parameter->PicPath);
    qualityBoxImage->SetSpriteAsync(parameter->QualityBox);
}
