#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/shop/price_views.h"
#include "lobby/shop/shop_items.h"

namespace GameUI {
// The eye skins in the shop.
class LobbyShopEyePanel final : public UIPanelBusinessBase {
    using This = LobbyShopEyePanel;

    class LobbyShopEyePanelItemBusiness final : public UIListItemBusiness {
    public:
        explicit LobbyShopEyePanelItemBusiness(This& panel) : panel_(panel) {}
        void OnRefresh() override;

    private:
        const ShopItem& Shown() const { return *Entry(panel_.items_); }
        void ShowPrices(const ShopItem& item);
        void OnBuy();
        void OnGive();

        Ctl<UIImage> ItemImage{this, "ItemImage"}, Icon{this, "Icon"};
        Ctl<UIComponent> Bg{this, "Bg"}, DiscountImage{this, "DiscountImage"},
            LimitTimeImg{this, "LimitTimeImg"}, NewGoods{this, "NewGoods"}, HasOwn{this, "HasOwn"};
        Ctl<UIText> DiscountText{this, "DiscountText"}, LimitTimeText{this, "LimitTimeText"},
            NameText{this, "NameText"}, OriginalPrice{this, "OriginalPrice"}, Text{this, "Text"},
            buyTitleText{this, "buyTitleText"};
        // One of these is visible, for one price or for two.
        Ctl<UIComponent> PricePanel{this, "PricePanel"}, PricePanel1{this, "PricePanel1"};
        Ctl<UIText> Price{this, "Price"};
        Ctl<UIImage> Image{this, "Image"};
        CtlRow<UIComponent> frames_{this, "Panel{0}", 2, 1};
        CtlRow<UIText> texts_{this, "Price{0}", 2, 1};
        CtlRow<UIImage> images_{this, "Image{0}", 2, 1};
        Ctl<UIComponent> BtnPanelGiveAndBuy{this, "BtnPanelGiveAndBuy"}, BtnBuyOne{this, "BtnBuyOne"};
        Ctl<UIButton> BuyBtn{this, "BuyBtn", click<&LobbyShopEyePanelItemBusiness::OnBuy>},
            BtnBuy{this, "BtnBuy", click<&LobbyShopEyePanelItemBusiness::OnBuy>},
            BtnGive{this, "BtnGive", click<&LobbyShopEyePanelItemBusiness::OnGive>};
        This& panel_;
    };
    Ctl<UIList> TabContent{this, "TabContent", rows<LobbyShopEyePanelItemBusiness>};

    void OnShow() override;
    void Fill();
    std::vector<ShopItem> items_;
};
}   // namespace GameUI
