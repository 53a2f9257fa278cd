/*
 * Fills and draws six shop lists, tied by index to a store, a radio key and a red point in kinds.
 * Choosing a list shows what ShopItemManager already holds and queries the store; the answer
 * arrives as an event and fills the list again. Fill puts the filtered goods into goods_, where
 * the rows look up their own entry. A shared refresh draws picture, name and marks, then ShowState
 * adds what is particular to the kind of goods. A buy click goes from the shared handler to Buy,
 * which starts the purchase from a message box's callback.
 */
#include "lobby/shop/tabs/lobby_shop_panel_prop.h"
#include "core/app/user_info_manager.h"
#include "core/ui/signal_colors.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/red_point_config_mgr.h"
#include "lobby/items/prop_manager.h"
#include "lobby/profile/events.h"
#include "lobby/profile/nameplate/custom_manager.h"
#include "lobby/role/events.h"
#include "lobby/shop/events.h"
#include "lobby/shop/recharge_ui_data.h"
#include "lobby/shop/shop_business.h"
#include "lobby/shop/tabs/prop_goods.h"
#include "protocol/messages/store.h"

using namespace GameUI;

namespace {
// In the order of listType.
constexpr struct {
    const char* key;   // of its radio button
    GoodsType store;
    RedPointConfigDefine point;
} kinds[] = {{"Prop", GoodsType::Prop, RedPointConfigDefine::Prop},
             {"HeadBox", GoodsType::HeadBox, RedPointConfigDefine::HeadBoxProp},
             {"Other", GoodsType::OtherProp, RedPointConfigDefine::OtherProp},
             {"NewHand", GoodsType::PropNewHand, RedPointConfigDefine::NewHandProp},
             {"HotSell", GoodsType::HotSell, RedPointConfigDefine::HotSellProp},
             {"NamePlate", GoodsType::Nameplate, RedPointConfigDefine::Natepate}};

// The same id can have separate counts in two stores, which is why nameplates add up two of them.
int Bought(GoodsType store, const ShopItem& item) {
    return RechargeUIDataMgr::Instance().BoughtCount(store, item.id);
}

// TimeLimit and Loop are left out: packs add them with tests of their own, while other items never
// sell out by them.
bool IsLimited(ShopBuyLimitType limit) {
    using enum ShopBuyLimitType;
    return limit == Perpetual || limit == EveryDay || limit == Weekly;
}
}   // namespace

void LobbyShopPanelProp::OnShow() {
    Listen<&This::OnQueryStoreData>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
    Listen<&This::OnOwned>(LobbyEvent::REFRESH_HEAD_BOX_LIST, LobbyEvent::LOBBY_REFRESH_SHOP_Nameplate_VIEW);
    Listen<&This::OnBought>(LobbyEvent::SHOP_REFRESH_NEW_HAND_PROP, LobbyEvent::SHOP_REFRESH_OTHER_PROP,
                            LobbyEvent::SHOP_REFRESH_HOT_SELL_PROP, LobbyEvent::LOBBY_REFRESH_SHOP_PROP_VIEW,
                            LobbyEvent::REFRESH_CUSTOM_REDPOS);   // the last one: a decoration was added
    // Before the first choice selectedList_ is -1, which would index outside kinds. Later shows
    // fill and query the remembered list again.
    if (selectedList_ >= 0) SelectList(selectedList_);
}

void LobbyShopPanelProp::OnClickTogglePropList(UIRadio& radio) {
    // The key decides, not the button's position: HotSell is the first button but entry 4 of
    // kinds, so it selects list 4. An unknown key yields the end and is ignored.
    const auto* const kind = std::ranges::find(kinds, std::string_view(radio.Key),
                                               [](const auto& k) { return std::string_view(k.key); });
    if (kind != std::end(kinds)) SelectList(int(kind - kinds));
}

void LobbyShopPanelProp::SelectList(int list) {
    selectedList_ = list;
    // Draws what is already held, so that the list needn't wait for the query; OnQueryStoreData
    // fills it again with the answer.
    Fill(list);
    ShopItemManager::Instance().QueryShopStoreItemsData(kinds[list].store);
    for (int i = 0; i < ListCount; ++i) panels[i]->SetActive(i == list);
    RedPointConfigMgr::Instance().RestRedPointConfig(RedPointConfigType::LobbyShop, kinds[list].point);
}

void LobbyShopPanelProp::OnQueryStoreData(GoodsType store) {
    // Answers for stores without a list here match nothing. A matching list is filled even if its
    // panel is hidden, as the player may have switched lists since the query.
    for (int i = 0; i < ListCount; ++i)
        if (kinds[i].store == store) Fill(i);
}

void LobbyShopPanelProp::OnOwned() {
    // These two are fetched again, not just redrawn, so their order and content follow the
    // manager's current data.
    Fill(headBox);
    Fill(Nameplate);
}

void LobbyShopPanelProp::OnBought() {
    // Redraws without touching goods_, because the bought counts are looked up during ShowState.
    // One count can matter to two lists: a hot-sell purchase also counts towards a nameplate.
    for (const auto& list : lists) list->RefreshAll();
}

void LobbyShopPanelProp::Fill(int list) {
    // A reference to the panel's own vector: the rows read their entries from it, so it needs its
    // final content before Show.
    std::vector<ShopItem>& goods = goods_[list];
    goods = ShopItemManager::Instance().SortedItems(kinds[list].store);
    // The other three lists keep timed goods even when IsGoodsHasTimeLimit is false for them.
    const bool hidesExpired = list == propNewHand || list == HotSell || list == propOther;
    std::erase_if(goods, [&](const ShopItem& item) {
        const bool timed =
            item.limitType == ShopBuyLimitType::TimeLimit || item.limitType == ShopBuyLimitType::Loop;
        if (hidesExpired && timed && !item.IsGoodsHasTimeLimit()) return true;
        // Rows dereference the table entry without a null test, so goods unknown to the item table
        // must be dropped here.
        return !PropItemDataMgr::Instance().GetPropItemById(item.id);
    });
    lists[list]->Show(goods);
}

// ---- Common to all rows

const PropItemData& LobbyShopPanelProp::GoodsRow::ItemData() const {
    return *PropItemDataMgr::Instance().Get(Shown().id);
}

void LobbyShopPanelProp::GoodsRow::OnRefresh() {
    const ShopItem& item = Shown();
    const PropItemData& row = ItemData();
    // Must come before ShowState: packs and other items check whether the big image is active to
    // choose the matching ticket frame.
    PropGoods::ShowPicture(row, *itemImage, *itemImageBig);
    nameText->SetText(row.Name());
    GoodsMarks::ShowDiscount(*discountMark, *discountText, item);
    GoodsMarks::ShowLimitTime(*limitMark, *limitText, item);
    const bool hasGift = item.giveEmoney > 0;
    panelGiveAndBuyButton->SetActive(hasGift);
    panelBuyOneButton->SetActive(!hasGift);
    // Runs last so that a kind of goods can override the common state, as frames and nameplates do
    // with buyOnlyButton.
    ShowState(item, row);
}

// Handles both buttons, because the visible panel depends on the item's giveEmoney. Passing false
// restores them, which matters when a row is redrawn for other goods.
void LobbyShopPanelProp::GoodsRow::SetSoldOut(bool soldOut) {
    UITools::SetButtonGray(buyButton.get(), soldOut);
    UITools::SetButtonGray(buyOnlyButton.get(), soldOut);
}

void LobbyShopPanelProp::GoodsRow::OnClickBuyItem() {
    // A copy, because Shown refers into goods_ and a later Fill overwrites that vector.
    const ShopItem item = Shown();
    PropGoods::Browse(item.goodsType, item.id);
    Buy(item, ItemData());
}

void LobbyShopPanelProp::GoodsRow::OnGiveClick() { PropGoods::Give(kinds[list_].store, Shown().id); }

void LobbyShopPanelProp::PricedRow::ShowPrices(const ShopItem& item, std::span<const Vector3> places) {
    // Two frames are paired by index with their text and image, while the callers pass three
    // places; the choice among the places is left to PriceViewHandler.
    PriceFrame frames[2];
    for (std::size_t i = 0; i < std::size(frames); ++i)
        frames[i] = {.frame = frames_[i].get(), .text = texts[i].get(), .frameImg = images_[i].get()};
    PriceViewHandler::SetItemPrice(&item, frames, places, nullptr);
}

// ---- Items

LobbyShopPanelProp::LobbyShopPropItemBusiness::LobbyShopPropItemBusiness(This& panel)
    : PricedRow(panel, prop, {"SignImage", "discountText", "limitTimeImg", "limitTimeText"}, "frameImg{0}") {}

static constexpr Vector3 pricePlaces[] = {{-128, -92, 0}, {28, -92, 0}, {-50, -92, 0}};

void LobbyShopPanelProp::LobbyShopPropItemBusiness::ShowState(const ShopItem& item, const PropItemData&) {
    ShowPrices(item, pricePlaces);
    buyNumText->SetText(PropGoods::Quota(item, Bought(GoodsType::Prop, item)));
}

void LobbyShopPanelProp::LobbyShopPropItemBusiness::Buy(const ShopItem& item, const PropItemData& row) {
    // The callback may run after this method has returned, so it holds its own copy of the item.
    MessageBox::MessageBuyBox(row, &item, {.buyTypeFlg = GoodsMarks::BuyTypes(item)},
                              [item](int type, int count) { PropGoods::BuyNormal(item, type, count); });
}

// ---- Frames and nameplates

LobbyShopPanelProp::LobbyShopHeadBoxItemBusiness::LobbyShopHeadBoxItemBusiness(This& panel, listType list)
    : PricedRow(panel, list, {"discountImg", "discountText", "limitTimeImg", "limitTimeText"}, "Image{0}") {}

void LobbyShopPanelProp::LobbyShopHeadBoxItemBusiness::ShowState(const ShopItem& item, const PropItemData&) {
    // A nameplate counts as owned when the purchases from both stores add up to its count: with
    // count 1, 0 from Nameplate and 1 from HotSell are enough. Without the test for a positive
    // count, 0 + 0 == 0 would mark one with count 0 as owned. Frames are looked up in the player's
    // own list.
    const bool owned =
        list_ == Nameplate
            ? item.count > 0 &&
                  Bought(GoodsType::Nameplate, item) + Bought(GoodsType::HotSell, item) == item.count
            : std::ranges::count(UserInfoManager::Instance().lsHeadBoxId, item.id) > 0;
    haveText->SetActive(owned);
    soldOut->SetActive(owned);
    SetSoldOut(owned);
    // Title and color are set for both outcomes, since a redrawn row may have shown goods in the
    // other state.
    buyTitleText->SetText(LocalText(owned ? "Shop.GetWay0" : "Shop.Buy"));
    buyTitleText->SetColor(owned ? wellColor : Color());
    buyOnlyButton->SetActive(!owned);
    ShowPrices(item, pricePlaces);
}

void LobbyShopPanelProp::LobbyShopHeadBoxItemBusiness::Buy(const ShopItem& item, const PropItemData& row) {
    // The two kinds share the box but not the purchase: nameplates take the normal route, while
    // frames go through PropManager, and a type that maps to None sends nothing.
    const auto buy = [item](int type, int count) {
        if (item.goodsType == GoodsType::Nameplate) return PropGoods::BuyNormal(item, type, count);
        if (ToServer(type) != BuyServerType::None) PropManager::BuyHeadBox(item, ToServer(type), count);
    };
    MessageBox::MessageBuyBox(row, &item,
                              {.buyTypeFlg = GoodsMarks::BuyTypes(item),
                               .panelStyle = BuyItemParameter::Panel::StyleNoneInput,
                               .type = PreferentialType::Nameplate},
                              buy);
}

// ---- Packs

LobbyShopPanelProp::LobbyShopPropNewHandBusiness::LobbyShopPropNewHandBusiness(This& panel, listType list)
    : GoodsRow(panel, list, {"SignImage", "DiscountText", "LimitTimeImg", "LimitTimeText"}) {}

void LobbyShopPanelProp::LobbyShopPropNewHandBusiness::ShowState(const ShopItem& item,
                                                                 const PropItemData& row) {
    // The base refresh has just chosen the picture, so the active big image tells its size. A
    // ticket gets the frame of that size; for other goods both frames are off.
    const bool isTicket = PropGoods::IsTicket(row), isLarge = itemImageBig->Active();
    iconRectImage->SetActive(isTicket && !isLarge);
    iconRectBigImage->SetActive(isTicket && isLarge);

    // The store comes from the item because two lists share these rows.
    const int boughtCount = Bought(item.goodsType, item);
    // A TimeLimit pack with count 0 has no quota. Without that test, 0 bought would equal count 0
    // and show the pack as sold out.
    const bool hasLimit = IsLimited(item.limitType) || item.limitType == ShopBuyLimitType::Loop ||
                          (item.limitType == ShopBuyLimitType::TimeLimit && item.count != 0);
    // Decorations are only sold once.
    const bool owned = std::ranges::count(CustomServerManager::Instance().lsCustomNpDecorates, item.id) > 0,
               soldOut = !owned && hasLimit && item.count == boughtCount;
    // At most one of the two marks shows, as soldOut requires that the pack isn't owned; either
    // one grays the buttons.
    hasOwn->SetActive(owned);
    soldOutMark->SetActive(soldOut);
    SetSoldOut(owned || soldOut);
    buyNumText->SetActive(item.count > 0);
    buyNumText->SetText(PropGoods::Quota(
        item, boughtCount, item.limitType == ShopBuyLimitType::TimeLimit && item.limitTime != "0"));

    const bool hasOnePrice =
        item.orgMoney == 0 || item.orgEMoney == 0;   // there is no room beside two prices
    originalText->SetActive(hasOnePrice && item.IsGoodDiscountTimeOK());
    // The sum picks the nonzero price: 0 + 300 gives 300. With 200 and 30 it would be a
    // meaningless 230, but then hasOnePrice is false and the label stays hidden.
    originalText->SetText(LocalText("Shop.OrigionPriceFormat", item.orgMoney + item.orgEMoney));
    goingPriceText->SetText(std::to_string(item.nowEmoney));
    // The three currencies are shown independently of each other, and a price of 0 hides its
    // frame.
    const auto price = [](UIComponent& frame, UIText& text, int now) {
        frame.SetActive(now > 0);
        text.SetText(std::to_string(now));
    };
    price(*priceCoin, *priceCoinText, item.nowMoney);
    price(*priceDiamond, *priceDiamondText, item.nowEmoney);
    price(*pricePebble, *pricePebbleText, item.nowCmoney);
}

void LobbyShopPanelProp::LobbyShopPropNewHandBusiness::Buy(const ShopItem& item, const PropItemData& row) {
    PropGoods::OpenPack(row);
    const int types = GoodsMarks::BuyTypes(item);   // at most two
    // Common is replaced by the pair Coin and Diamond; other combinations go through unchanged.
    // The list decides between the HotSell and NewHand types, because this row class serves both.
    MessageBox::MessageBuyBox(
        row, &item,
        {.buyTypeFlg = types == BuyType::Common ? BuyType::Coin | BuyType::Diamond : types,
         .panelStyle = BuyItemParameter::Panel::StyleNoneInput,
         .newHandType = PropGoods::PackOf(row),
         .type = list_ == HotSell ? PreferentialType::HotSell : PreferentialType::NewHand},
        [item](int type, int count) { PropGoods::BuyNormal(item, type, count); });
}

// ---- Other items

LobbyShopPanelProp::LobbyShopPropOtherItemBusiness::LobbyShopPropOtherItemBusiness(This& panel)
    : PricedRow(panel, propOther, {"SignImage", "DiscountText", "limitTimeImg", "limitTimeText"},
                "Image{0}") {}

void LobbyShopPanelProp::LobbyShopPropOtherItemBusiness::ShowState(const ShopItem& item,
                                                                   const PropItemData& row) {
    static constexpr Vector3 places[] = {{-110, -90, 0}, {37.5f, -90, 0}, {-50, -90, 0}};
    const bool isTicket = PropGoods::IsTicket(row), isLarge = itemImageBig->Active();
    iconRectImage->SetActive(isTicket && !isLarge);
    iconRectBigImage->SetActive(isTicket && isLarge);
    ShowPrices(item, places);
    // Counts the currencies as set bits and a chip price as one more: two currencies give 2 + 0,
    // one currency and chips 1 + 1, and both show the word. One currency alone gives 1 and hides
    // it.
    orText->SetActive(std::popcount(unsigned(GoodsMarks::BuyTypes(item))) + (item.nowChip >= 1) >= 2);
    originalText->SetActive(item.IsGoodDiscountTimeOK());
    originalText->SetText(LocalText("Shop.OrigionPriceFormat", item.orgEMoney));
    goingPriceText->SetText(std::to_string(item.nowEmoney));

    const int boughtCount = Bought(GoodsType::OtherProp, item);
    // Holding an item counts as owning it only if its limit is Perpetual; goods with a daily or
    // weekly limit can be held and still be bought again.
    const bool owned = item.limitType == ShopBuyLimitType::Perpetual && ShopItemManager::FindHas(item.id);
    const bool soldOut = !owned && IsLimited(item.limitType) && item.count == boughtCount;
    hasOwn->SetActive(owned);
    soldOutMark->SetActive(soldOut);
    SetSoldOut(soldOut);
    buyNumText->SetText(PropGoods::Quota(item, boughtCount));
}

void LobbyShopPanelProp::LobbyShopPropOtherItemBusiness::Buy(const ShopItem& item, const PropItemData& row) {
    // The marks set by the last ShowState serve as the row's state. ShowState doesn't gray the
    // buttons of an owned item, so this test is what stops its purchase.
    if (hasOwn->Active() || soldOutMark->Active()) return;
    const auto buy = [item](int type, int count) {
        const BuyServerType currency = ToServer(type);
        // Uses a message of its own instead of BuyNormal. The follow-up is passed along as the
        // action and holds copies of item, count and currency.
        ShopBusiness::Buy(GameMsg::ELobbyMsgProto::StoreBuyPreferentialStoreItem,
                          {.id = item.id,
                           .num = count,
                           .buyType = currency,
                           .storeType = GoodsType::OtherProp,
                           .action = [=] { PropGoods::Had(item, count, currency); }});
    };
    // The mask drops flags other than coins and diamonds, so the box is offered at most these two.
    MessageBox::MessageBuyBox(
        row, &item, {.buyTypeFlg = GoodsMarks::BuyTypes(item) & (BuyType::Coin | BuyType::Diamond)}, buy);
}
