/*
 * Pairs a list of eye skins with the rows that draw it. The panel owns items_, and the rows reach
 * it through their panel reference, so a refill has to replace the items and show the list again
 * together, as Fill does.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/shop/price_views.h"
#include "lobby/shop/shop_items.h"

namespace GameUI {
// The eye skins in the shop.
class LobbyShopEyePanel final : public UIPanelBusinessBase {
    using This = LobbyShopEyePanel;

    class LobbyShopEyePanelItemBusiness final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;

    private:
        // Refers into items_, which Fill replaces; anything that outlives the call needs a copy,
        // as in OnBuy.
        const ShopItem& Shown() const { return *Entry(panel.items_); }
        void ShowPrices(const ShopItem& item);
        void OnBuy();
        void OnGive();

        Ctl<UIImage> itemImage{this, "ItemImage"}, icon{this, "Icon"};
        Ctl<UIComponent> bg{this, "Bg"}, discountImage{this, "DiscountImage"},
            limitTimeImage{this, "LimitTimeImg"}, newGoods{this, "NewGoods"}, hasOwn{this, "HasOwn"};
        Ctl<UIText> discountText{this, "DiscountText"}, limitTimeText{this, "LimitTimeText"},
            nameText{this, "NameText"}, originalPriceText{this, "OriginalPrice"}, text{this, "Text"},
            buyTitleText{this, "buyTitleText"};
        // One of these is visible, for one price or for two.
        Ctl<UIComponent> pricePanel{this, "PricePanel"}, pricePanel1{this, "PricePanel1"};
        Ctl<UIText> priceText{this, "Price"};
        Ctl<UIImage> image{this, "Image"};
        // Entries with the same index form one price: index 0 joins Panel1, Price1 and Image1.
        // They serve goods sold for two currencies, while the controls without a number serve a
        // single price.
        CtlRow<UIComponent> frames{this, "Panel{0}", 2, 1};
        CtlRow<UIText> texts{this, "Price{0}", 2, 1};
        CtlRow<UIImage> images{this, "Image{0}", 2, 1};
        Ctl<UIComponent> panelGiveAndBuyButton{this, "BtnPanelGiveAndBuy"}, buyOneButton{this, "BtnBuyOne"};
        // Both buy buttons run OnBuy and turn gray together, as giveEmoney decides which of them
        // the player sees.
        Ctl<UIButton> buyOnlyButton{this, "BuyBtn", click<&LobbyShopEyePanelItemBusiness::OnBuy>},
            buyButton{this, "BtnBuy", click<&LobbyShopEyePanelItemBusiness::OnBuy>},
            giveButton{this, "BtnGive", click<&LobbyShopEyePanelItemBusiness::OnGive>};
    };

    Ctl<UIList> tabList{this, "TabContent", rows<LobbyShopEyePanelItemBusiness>};

    void OnShow() override;
    void Fill();
    // Kept as a member because the rows read it again at each refresh.
    std::vector<ShopItem> items_;
};
}   // namespace GameUI
