/*
 * Shows recommendations in three lists: props and voices, then heroes, skins and pets, then linked
 * pictures that a timer turns. Fill builds goods_ and persons_ from the managers; it runs on show,
 * on a wide set of events and as the callback of purchases. The rows share ShowMarks and
 * ShowPrices but buy in different ways: heroes and skins through Look, pets through their own box,
 * voices through a separate panel and other props through the message box. The timer lives from
 * OnShow to OnHide, and its users test it first.
 */
#include "lobby/shop/tabs/lobby_shop_panel_recommend.h"
#include "base/numbers.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/start/game_app.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/eye_skins.h"
#include "lobby/heropages/events.h"
#include "lobby/items/events.h"
#include "lobby/items/pets.h"
#include "lobby/role/events.h"
#include "lobby/shop/events.h"
#include "lobby/shop/price_views.h"
#include "lobby/shop/recharge_ui_data.h"
#include "lobby/shop/shop_business.h"
#include "lobby/shop/tabs/prop_goods.h"
#include "lobby/shop/voices/lobby_voice_packages_manager.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/messages/store.h"

using namespace GameUI;

// Whether the player owns it, or has bought as many as allowed.
static bool IsDone(const ShopItem& item) {
    switch (item.goodsType) {
    case GoodsType::EyeSkin: return EyeSkinDataMgr::Instance().HasEyeSkin(item.id);
    case GoodsType::VoicePackage: {
        const auto& packs = LobbyVoicePackagesManager::Instance().AllVoicePackages;
        const auto pack = packs.find(item.id);
        // A package missing from the map counts as not owned.
        return pack != packs.end() && pack->second.isOwn;
    }
    case GoodsType::HeadBox: return std::ranges::count(UserInfoManager::Instance().lsHeadBoxId, item.id) > 0;
    // A count of 0 means no quota: without the first test, 0 used would equal 0 and untouched
    // goods would be done. With count 5, goods are done at 5 used.
    default: return item.count != 0 && RechargeUIDataMgr::Instance().GetHasUsedCount(item) == item.count;
    }
}

void LobbyShopPanelRecommend::OnShow() {
    Fill();
    ShopItemManager::Instance().IsShowRedPoint = false;
    // The handle is kept so that touches can pause the turning and OnHide can remove the timer.
    timer_ = GameApp::AddTimer(3000, bind<&This::OnTimerTickCallBack>(this), true);
    advertisementPage->TouchDownEventDelegate.Add(whileShown.bind<&This::OnTouchDown>(this));
    advertisementPage->TouchUpEventDelegate.Add(whileShown.bind<&This::OnTouchUp>(this));
    // What the player owns, and the numbers bought, may arrive after the purchase's own response.
    Listen<&This::Fill>(LobbyEvent::LOBBY_REFRESH_RECOMMEND_DIALOG, LobbyEvent::UPDATE_HERO_UPSERT_VIEW,
                        LobbyEvent::UPDATE_SKIN_UPSERT_VIEW, LobbyEvent::SHOP_PET_Add,
                        LobbyEvent::SHOP_PET_UPDATE, LobbyEvent::REFRESH_HEAD_BOX_LIST,
                        LobbyEvent::LOBBY_BUY_EYE_SKIN, LobbyEvent::Lobby_UI_Sort_VoiceView,
                        LobbyEvent::SHOP_REFRESH_NEW_HAND_PROP, LobbyEvent::SHOP_REFRESH_OTHER_PROP,
                        LobbyEvent::SHOP_REFRESH_HOT_SELL_PROP, LobbyEvent::LOBBY_REFRESH_SHOP_PROP_VIEW,
                        LobbyEvent::LOBBY_REFRESH_SHOP_Nameplate_VIEW);
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::VoicePackage);
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::Hero);   // a skin may need its hero
    // HasPet asks PetManager for the player's pets, so their list is requested here.
    PetManager::QueryPetsList();
}

void LobbyShopPanelRecommend::OnHide() {
    // The exchange empties timer_ along with the removal, so a touch arriving later finds no timer
    // and does nothing.
    GameApp::RemoveTimer(std::exchange(timer_, {}));
    advertisementPage->SetCurrentPage(0);
}

// Rebuilds the three lists from the managers' current data and takes no arguments, so it can serve
// as event handler and purchase callback alike.
void LobbyShopPanelRecommend::Fill() {
    const ShopItemManager& shop = ShopItemManager::Instance();
    const auto& packs = LobbyVoicePackagesManager::Instance().AllVoicePackages;
    goods_ = shop.GetRecommendItemByType(RecommendType::Prop);
    std::erase_if(goods_, [&](const ShopItem& item) {   // missing in a table or in the player's packs
        // Voices are drawn from a table of their own, so the item table isn't asked about them.
        return item.goodsType == GoodsType::VoicePackage
                   ? !packs.contains(item.id)
                   : !PropItemDataMgr::Instance().GetPropItemById(item.id);
    });
    // IsDone is the sort key and false sorts before true, so goods still on offer come first.
    // Being stable, the sort keeps the shop's order within both groups: A done, B open, C done, D
    // open becomes B, D, A, C.
    std::ranges::stable_sort(goods_, {}, IsDone);
    verticalList->Show(goods_);

    // Clearing destroys the old persons, so a reference to one of them no longer holds; the click
    // handlers therefore work on copies.
    persons_.clear();
    for (const ShopItem& item : shop.GetRecommendItemByType(RecommendType::HeroAndSkin))
        if (auto person = Person::Of(item)) persons_.push_back(std::move(*person));
    horizontalList->Show(persons_);

    pageList->Show(ShopAdvertiseItemManager::Instance().lsAdvertiseItem);
}

// ---- Linked pictures

// Turns forward to the last page and then back to the first, one page at a time.
void LobbyShopPanelRecommend::OnTimerTickCallBack() {
    // With three pages the sequence is 0, 1, 2, 1, 0; between the ends the last direction holds. A
    // single page counts as the last one, and std::max keeps it at 0 instead of -1.
    const int count = pageList->Count(), page = advertisementPage->CurrentPage();
    if (count == 0) return;
    if (page >= count - 1)
        showState_ = FinalToZero;
    else if (page == 0)
        showState_ = ZeroToFinal;
    advertisementPage->SetCurrentPage(std::max(page + (showState_ == ZeroToFinal ? 1 : -1), 0));
}

void LobbyShopPanelRecommend::OnTouchDown() {
    // Keeps the page from turning under the finger; OnTouchUp starts the timer again.
    if (timer_) timer_->Stop();
}

void LobbyShopPanelRecommend::OnTouchUp() {
    if (timer_) timer_->Restart();
}

void LobbyShopPanelRecommend::OpenURL(const std::string& url) {
    // Stops the turning while the player is on the web page. Nothing here resumes it: that is left
    // to OnTouchUp or the next OnShow.
    if (timer_) timer_->Stop();
    AnySDK::Instance().WebLoadUrl(AnySDK::WebViewStyle::NewPageWebView, AnySDK::WebUrlType::WebLink, url);
}

const AdvertiseItemData* LobbyShopPanelRecommend::LobbyAdvertisePageItemBusiness::Shown() const {
    // Can be null, so both callers test the result.
    return Entry(ShopAdvertiseItemManager::Instance().lsAdvertiseItem).get();
}

void LobbyShopPanelRecommend::LobbyAdvertisePageItemBusiness::OnRefresh() {
    // Without an image address the row keeps the picture it has.
    if (const AdvertiseItemData* const shown = Shown(); shown && !shown->ImgRes.empty())
        contentImage->SetSpriteAsync(shown->ImgRes, LoadType::Http);
}

void LobbyShopPanelRecommend::LobbyAdvertisePageItemBusiness::OnClick() {
    const AdvertiseItemData* const shown = Shown();
    if (!shown || shown->Uri.empty()) return GameLogging::Error("An advertisement has no link");
    // The link has two forms: a number is an in-game destination, so "205" leads to UISkip(205),
    // while text that doesn't parse as a number is opened as a web address.
    const auto linkId = ParseNumber<int>(shown->Uri);
    if (linkId)
        UIHelper::UISkip(*linkId);
    else
        panel.OpenURL(shown->Uri);
}

// ---- Common to all rows

void LobbyShopPanelRecommend::RecommendedRow::ShowMarks(const ShopItem& item, bool hotFirst) {
    // At most one sign shows, in the order discount, new, hot. hotFirst swaps the last two when
    // both apply: an item that is new and hot reads Hot with it and New without it.
    const bool isNew = item.Is(ShopState::NewShop);
    const std::string sign = item.discount > 0 ? DiscountLabel("Shop.Coupon", item.discount)
                             : isNew && !(hotFirst && item.isHot) ? LocalText("Shop.New")
                             : item.isHot                         ? LocalText("Shop.Hot")
                                                                  : "";
    signImage->SetActive(!sign.empty());
    discountTitleText->SetText(sign);
    GoodsMarks::ShowLimitTime(*limitTimeImage, *limitTimeText, item);
}

void LobbyShopPanelRecommend::RecommendedRow::ShowPrices(const ShopItem& item,
                                                         std::span<const Vector3> places, bool sayOr) {
    // There are two frames, so one or two currencies can be shown. With none, with three or with a
    // getWay other than 0, an error is logged and the prices stay hidden.
    const int types = GoodsMarks::BuyTypes(item), count = std::popcount(unsigned(types));
    const bool isForSale = count >= 1 && count <= 2 && item.getWay == 0;
    if (!isForSale)
        GameLogging::Error("Can't show the price of a recommendation: it is sold for {0} currencies", count);
    orText->SetActive(isForSale && sayOr && count == 2);
    PriceFrame frames[2];
    // Everything is hidden first because the row may still show its previous goods, and
    // SetItemPrice isn't called for goods that aren't for sale.
    for (std::size_t i = 0; i < std::size(frames); ++i) {
        frames[i] = {.frame = frames_[i].get(),
                     .text = texts[i].get(),
                     .frameImg = images[i].get(),
                     .priceBeforeDiscountText = orgPriceText.get()};
        frames[i].frame->SetActive(false);
    }
    orgPriceText->SetActive(false);
    if (isForSale) PriceViewHandler::SetItemPrice(&item, frames, places, nullptr);
    // Decided after SetItemPrice, which was given the same label through the frames, so the
    // outcome here is final. There is one label for the former price, hence the limit to a single
    // currency.
    const bool reduced = isForSale && count == 1 && item.IsGoodDiscountTimeOK();
    orgPriceText->SetActive(reduced);
    if (reduced) orgPriceText->SetText(LocalText("Shop.OrigionPriceFormat", GoodsMarks::OriginalPrice(item)));
}

// ---- Heroes, skins and pets

std::optional<LobbyShopPanelRecommend::Person> LobbyShopPanelRecommend::Person::Of(const ShopItem& item) {
    // A result has either a look or a pet, and the rows rely on this when they dereference look
    // for whatever isn't a pet. Goods without the matching data give an empty result and are left
    // out by Fill.
    Person person{.item = item};
    if (item.goodsType != GoodsType::Pet) {
        person.look = Look::Of(item);
        return person.look ? std::optional(person) : std::nullopt;
    }
    person.pet = PetItemDataMgr::Instance().Get(item.id);
    if (person.pet) return person;
    GameLogging::Error("Pet {0}, sold in the shop, is missing from the pet table", item.id);
    return {};
}

bool LobbyShopPanelRecommend::Person::HasPet() const {
    // Requires that pet is set. A record alone isn't enough for ownership: its state must be
    // Gotten.
    const Ref<Pet> owned = PetManager::Instance().GetPetById(pet->id);
    return owned && owned->petGetState() == PetGetState::Gotten;
}

std::string LobbyShopPanelRecommend::LobbyHorizontalItemBusiness::BuyTitle(const Person& shown) const {
    // A skin without its hero offers the hero first. The tests run in the same order as in
    // OnBuyBtn, so the title matches what a click does.
    if (shown.look && shown.look->skin && !shown.look->HasHero()) return LocalText("Shop.TipBuyThisHero");
    return LocalText((shown.look ? shown.look->Has() : shown.HasPet()) ? "Shop.GetWay0" : "Shop.Buy");
}

void LobbyShopPanelRecommend::LobbyHorizontalItemBusiness::OnRefresh() {
    const Person& shown = Shown();
    const bool isPet = shown.pet;
    // Both groups are switched on each refresh, as a row may change between a pet and a hero.
    for (UIComponent* const part :
         std::initializer_list<UIComponent*>{heroSkinBg.get(), nameText.get(), itemImage.get()})
        part->SetActive(!isPet);
    for (UIComponent* const part :
         std::initializer_list<UIComponent*>{petBg.get(), petNameText.get(), petImage.get()})
        part->SetActive(isPet);
    // ShowTag is called for skins alone, so without this line a hero or pet could keep the tag of
    // a skin shown earlier.
    tagImage->SetActive(false);
    if (isPet) {
        petBg->SetSpriteAsync(shown.pet->FramePath());
        petImage->SetSpriteAsync(shown.pet->cardPath);
        petNameText->SetText(shown.pet->Name());
    } else {
        const Look& look = *shown.look;
        itemImage->SetTextureAsync(look.skin ? look.skin->skinCardPath : look.hero->heroCardPath);
        nameText->SetText(look.skin ? look.skin->Name() : look.hero->Name());
        if (look.skin)
            look.ShowTag(*tagImage, Item()->UiRect().Size(),
                         SkinItemTagPosRatiodataMgr::LobbyShopPanelRecommend, false);
    }
    buyTitleText->SetText(BuyTitle(shown));

    // The three entries of alone are equal, so a single price lands at 13 whichever place is
    // picked.
    static constexpr Vector3 places[] = {{50, -5.4f, 0}, {-20, -5.4f, 0}, {-20, -5.4f, 0}},
                             alone[] = {{13, -5.4f, 0}, {13, -5.4f, 0}, {13, -5.4f, 0}};
    const bool hasSinglePrice = std::popcount(unsigned(GoodsMarks::BuyTypes(shown.item))) == 1;
    // A reduced price keeps the normal places even on its own: one currency with discount 20 uses
    // places, with discount 0 it uses alone.
    ShowPrices(shown.item, hasSinglePrice && shown.item.discount == 0 ? alone : places, false);
    ShowMarks(shown.item, false);
}

void LobbyShopPanelRecommend::LobbyHorizontalItemBusiness::OnBuyBtn() {
    const Person shown = Shown();
    if (shown.pet) return BuyPet(shown);
    const Look& look = *shown.look;
    // Bound to the panel's Fill, so that the titles and marks are redrawn when the purchase
    // answers.
    const Answer<> again = bind<&This::Fill>(&panel_);
    // Getting a skin can take two purchases: the first is for the hero, and once that is owned the
    // same button buys the skin.
    if (look.skin && !look.HasHero()) return look.BuyHero(again);
    if (look.Has()) return Window::Hint(look.skin ? "Has_Skin" : "Has_Hero");
    if (look.skin)
        look.BuySkin(again);
    else
        look.BuyHero(again);
}

void LobbyShopPanelRecommend::LobbyHorizontalItemBusiness::OnOpenHeroInfoBtn() {
    const Person shown = Shown();
    // For a pet this button leads to the purchase too; OpenInfo belongs to Look, which a pet
    // lacks.
    if (shown.pet)
        BuyPet(shown);
    else
        shown.look->OpenInfo();
}

void LobbyShopPanelRecommend::LobbyHorizontalItemBusiness::BuyPet(const Person& shown) {
    // The refresh doesn't disable the button of an owned pet, so the purchase is refused here with
    // a hint.
    if (shown.HasPet()) return Window::Hint("Has.Pet");
    MessageBox::BuyPet(
        LobbyBuyHelper::CreateBuyPetCommon(shown.item, *shown.pet, Answer<>(bind<&This::Fill>(&panel_))));
}

// ---- Items and voices

void LobbyShopPanelRecommend::LobbyRecommendPropItemBusiness::OnRefresh() {
    const ShopItem& item = Shown();
    // IsDone judges the three excluded kinds by ownership and not by count, so they read as had
    // rather than sold out and show no quota.
    const bool limited = item.count > 0 && item.goodsType != GoodsType::VoicePackage &&
                         item.goodsType != GoodsType::EyeSkin && item.goodsType != GoodsType::HeadBox;
    if (item.goodsType == GoodsType::VoicePackage) {
        const VoiceItemData* const voice = VoiceItemDataMgr::Instance().GetVoiceItemData(item.id);
        itemImage->SetActive(false);
        // A voice missing from its table leaves the picture hidden and the name empty.
        itemBigImage->SetActive(voice);
        nameText->SetText(voice ? voice->Name() : "");
        if (voice) itemBigImage->SetSpriteAsync(voice->bigPath);
    } else if (const PropItemData* const row = PropItemDataMgr::Instance().GetPropItemById(item.id)) {
        nameText->SetText(row->Name());
        PropGoods::ShowPicture(*row, *itemImage, *itemBigImage);
    }
    hasImage->SetActive(IsDone(item));
    wordText->SetText(LocalText(limited ? "UI.Shop.SoldOut" : "UI.Shop.Had"));
    limitCountText->SetActive(limited);
    if (limited)
        limitCountText->SetText(
            PropGoods::Quota(item, RechargeUIDataMgr::Instance().GetHasUsedCount(item),
                             item.limitType == ShopBuyLimitType::TimeLimit && item.limitTime != "0"));
    static constexpr Vector3 places[] = {{-88, -95, 0}, {10, -95, 0}, {-45, -95, 0}};
    ShowPrices(item, places, true);
    ShowMarks(item, true);
}

void LobbyShopPanelRecommend::LobbyRecommendPropItemBusiness::OnBuyBtn() {
    // A copy, because goods_ may be refilled while the callbacks below still need the item.
    const ShopItem item = Shown();
    if (item.goodsType == GoodsType::VoicePackage) {
        LobbyVoicePackagesManager& packs = LobbyVoicePackagesManager::Instance();
        if (IsDone(item)) return Window::Hint("Shop.Has.Voice");
        // The panel is opened by name without arguments, so the chosen package is stored in the
        // manager first.
        packs.curSetVoicePackage = item.id;
        return UIHelper::ShowPanel("LobbyShopBuyVoicePanel");
    }
    const PropItemData* const row = PropItemDataMgr::Instance().GetPropItemById(item.id);
    if (!row) return;
    PropGoods::OpenPack(*row);
    using enum GoodsType;
    // Kinds not named here fall back to Prop, for example EyeSkin.
    const PreferentialType quota = item.goodsType == PropNewHand ? PreferentialType::NewHand
                                   : item.goodsType == HeadBox   ? PreferentialType::HeadBox
                                   : item.goodsType == OtherProp ? PreferentialType::Other
                                   : item.goodsType == HotSell   ? PreferentialType::HotSell
                                   : item.goodsType == Rune      ? PreferentialType::Rune
                                                                 : PreferentialType::Prop;
    const bool canBuySeveral = item.goodsType == OtherProp || item.goodsType == Prop;
    // Outlives this method, so the item and the refresh callback are held by value; onBought
    // copies them again together with count.
    const auto buy = [item, again = Answer<>(bind<&This::Fill>(&panel_))](int type, int count) {
        const auto onBought = [=] {
            LobbyPanelManager::ShowGetItemHint({{GetItemDataGoodsType::Prop, item.id, count}});
            again();
        };
        // Recommendations have a message of their own, while storeType still names the store that
        // the goods belong to.
        ShopBusiness::Buy(GameMsg::ELobbyMsgProto::StoreQueryBuyRecommendStoreItem,
                          {.id = item.id,
                           .num = count,
                           .buyType = ToServer(type),
                           .storeType = item.goodsType,
                           .action = onBought});
    };
    MessageBox::MessageBuyBox(*row, &item,
                              {.buyTypeFlg = GoodsMarks::BuyTypes(item),
                               .panelStyle = canBuySeveral ? BuyItemParameter::Panel::StyleNormal
                                                           : BuyItemParameter::Panel::StyleNoneInput,
                               .newHandType = PropGoods::PackOf(*row),
                               .type = quota},
                              buy);
}
