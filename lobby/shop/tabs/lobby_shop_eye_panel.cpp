/*
 * Lists the eye skins in the shop and lets the player buy or give them. OnShow asks for the
 * player's eye skins and for the store's goods but doesn't fill the list itself; the events for a
 * finished query and for a purchase run Fill. Fill filters the goods into items_, and each row
 * reads its entry there to draw prices, marks and buttons. A purchase goes through a message box,
 * which gets the currencies on sale and a callback that sends the order.
 */
#include "lobby/shop/tabs/lobby_shop_eye_panel.h"
#include "core/ui/signal_colors.h"
#include "core/ui/ui_tools.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/eye_skins.h"
#include "lobby/shop/events.h"
#include "lobby/shop/price_views.h"
#include "lobby/shop/shop_business.h"
#include "lobby/shop/tabs/look.h"
#include "lobby/shop/tabs/prop_goods.h"
#include "net/ask_lobby.h"
#include "protocol/messages/looks.h"
#include "protocol/messages/store.h"

using namespace GameUI;

void LobbyShopEyePanel::OnShow() {
    Listen<&This::Fill>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
    Listen<&This::Fill>(LobbyEvent::LOBBY_BUY_EYE_SKIN);
    TellLobby(GameMsg::EyeQuerySkinRequest());
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::EyeSkin);
}

void LobbyShopEyePanel::Fill() {
    items_ = ShopItemManager::Instance().SortedItems(GoodsType::EyeSkin);
    std::erase_if(items_, [](const ShopItem& item) {
        // Goods of the TimeLimit kind stay only while IsGoodsHasTimeLimit holds; other kinds skip
        // this test.
        if (item.limitType == ShopBuyLimitType::TimeLimit && !item.IsGoodsHasTimeLimit()) return true;
        // OnRefresh and OnBuy dereference the table row unchecked, so an item without one must not
        // reach the list.
        return !PropItemDataMgr::Instance().GetPropItemById(item.id);
    });
    tabList->Show(items_);
}

void LobbyShopEyePanel::LobbyShopEyePanelItemBusiness::OnRefresh() {
    const ShopItem& item = Shown();
    const PropItemData& row = *PropItemDataMgr::Instance().Get(item.id);
    // The background appears only when ShowPicture returns false.
    bg->SetActive(!PropGoods::ShowPicture(row, *icon, *itemImage));
    nameText->SetText(row.Name());
    const bool owned = EyeSkinDataMgr::Instance().HasEyeSkin(item.id);
    hasOwn->SetActive(owned);
    discountImage->SetActive(item.discount > 0);
    discountText->SetText(item.discount > 0 ? DiscountLabel("Shop.DiscountNum", item.discount) : "");
    newGoods->SetActive(item.Is(ShopState::NewShop));
    ShowPrices(item);
    GoodsMarks::ShowLimitTime(*limitTimeImage, *limitTimeText, item);
    // Goods with a giveEmoney above 0 get the panel for giving and buying, the others the single
    // buy button.
    panelGiveAndBuyButton->SetActive(item.giveEmoney > 0);
    buyOneButton->SetActive(item.giveEmoney <= 0);
    for (UIButton* const buy : {buyButton.get(), buyOnlyButton.get()}) UITools::SetButtonGray(buy, owned);
    buyTitleText->SetText(LocalText(owned ? "Shop.GetWay0" : "Shop.Buy"));
    // The colour is set in both cases, or a row that once showed an owned item would keep
    // wellColor.
    buyTitleText->SetColor(owned ? wellColor : Color());
}

// BuyTypes is a bit mask with one bit per currency, so its bit count picks the layout: a mask of 5
// has two bits and shows pricePanel1. With no bit, more than two, or a getWay other than 0, both
// panels are hidden and the text names the way to get the item.
void LobbyShopEyePanel::LobbyShopEyePanelItemBusiness::ShowPrices(const ShopItem& item) {
    // The places for several prices lie 110 apart in x; those for a single price are all the same.
    static constexpr Vector3 several[] = {{158, -18, 0}, {268, -18, 0}, {378, -18, 0}},
                             single[] = {{-9, -55, 0}, {-9, -55, 0}, {-9, -55, 0}};
    const int types = GoodsMarks::BuyTypes(item), count = std::popcount(unsigned(types));
    const bool isForSale = count >= 1 && count <= 2 && item.getWay == 0;
    pricePanel->SetActive(isForSale && count == 1);
    pricePanel1->SetActive(isForSale && count == 2);
    text->SetText(isForSale ? LocalText("Shop.Buy") : item.GetWayName());
    originalPriceText->SetActive(isForSale && count == 1 && item.discount > 0);
    originalPriceText->SetText(std::to_string(GoodsMarks::OriginalPrice(item)));
    if (!isForSale) return;
    const PriceFrame one[] = {{.frame = pricePanel.get(), .text = priceText.get(), .frameImg = image.get()}};
    PriceFrame two[2];
    for (std::size_t i = 0; i < std::size(two); ++i)
        two[i] = {.frame = frames[i].get(), .text = texts[i].get(), .frameImg = images[i].get()};
    if (count == 1)
        PriceViewHandler::SetItemPrice(&item, one, single, nullptr);
    else
        PriceViewHandler::SetItemPrice(&item, two, several, nullptr);
}

void LobbyShopEyePanel::LobbyShopEyePanelItemBusiness::OnBuy() {
    const ShopItem item = Shown();
    // A tap does nothing if the item is owned or isn't obtained by buying.
    if (EyeSkinDataMgr::Instance().HasEyeSkin(item.id) || item.getWay != 0) return;
    // The callback holds its own copy of the item, because Fill can replace items_ before the
    // player confirms. ToServer turns the chosen currency flag into the server's type.
    const auto buy = [item](int type, int count) {
        const BuyServerType currency = ToServer(type);
        ShopBusiness::Buy(GameMsg::ELobbyMsgProto::StoreBuyEyeSkinItem,
                          {.id = item.id,
                           .num = count,
                           .buyType = currency,
                           .storeType = GoodsType::EyeSkin,
                           .action = [=] { PropGoods::Had(item, count, currency); }});
    };
    MessageBox::MessageBuyBox(
        *PropItemDataMgr::Instance().Get(item.id), &item,
        {.buyTypeFlg = GoodsMarks::BuyTypes(item), .panelStyle = BuyItemParameter::Panel::StyleNoneInput},
        buy);
}

void LobbyShopEyePanel::LobbyShopEyePanelItemBusiness::OnGive() {
    PropGoods::Give(GoodsType::EyeSkin, Shown().id);
}
