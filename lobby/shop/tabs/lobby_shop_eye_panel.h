#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/shop/price_views.h"
#include "lobby/shop/shop_items.h"

// The eye skins in the shop.
class LobbyShopEyePanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyShopEyePanel;

    class LobbyShopEyePanelItemBusiness final : public GameUI::UIListItemBusiness {
    public:
        explicit LobbyShopEyePanelItemBusiness(This& panel) : panel_(panel) {}
        void OnRefresh() override;

    private:
        const ShopItem& Shown() const { return *Entry(panel_.lsShopItem_); }
        void ShowPrices(const ShopItem& item);
        void OnBuy();
        void OnGive();

        Ctl<GameUI::UIImage> ItemImage{this, "ItemImage"}, Icon{this, "Icon"};
        Ctl<GameUI::UIComponent> Bg{this, "Bg"}, DiscountImage{this, "DiscountImage"},
            LimitTimeImg{this, "LimitTimeImg"}, NewGoods{this, "NewGoods"}, HasOwn{this, "HasOwn"};
        Ctl<GameUI::UIText> DiscountText{this, "DiscountText"}, LimitTimeText{this, "LimitTimeText"},
            NameText{this, "NameText"}, OriginalPrice{this, "OriginalPrice"}, Text{this, "Text"},
            buyTitleText{this, "buyTitleText"};
        // One of these is visible, for one price or for two.
        Ctl<GameUI::UIComponent> PricePanel{this, "PricePanel"}, PricePanel1{this, "PricePanel1"};
        Ctl<GameUI::UIText> Price{this, "Price"};
        Ctl<GameUI::UIImage> Image{this, "Image"};
        GameUI::CtlRow<GameUI::UIComponent> frames_{this, "Panel{0}", 2, 1};
        GameUI::CtlRow<GameUI::UIText> texts_{this, "Price{0}", 2, 1};
        GameUI::CtlRow<GameUI::UIImage> images_{this, "Image{0}", 2, 1};
        Ctl<GameUI::UIComponent> BtnPanelGiveAndBuy{this, "BtnPanelGiveAndBuy"}, BtnBuyOne{this, "BtnBuyOne"};
        Ctl<GameUI::UIButton> BuyBtn{this, "BuyBtn", GameUI::click<&LobbyShopEyePanelItemBusiness::OnBuy>},
            BtnBuy{this, "BtnBuy", GameUI::click<&LobbyShopEyePanelItemBusiness::OnBuy>},
            BtnGive{this, "BtnGive", GameUI::click<&LobbyShopEyePanelItemBusiness::OnGive>};
        This& panel_;
    };
    Ctl<GameUI::UIList> TabContent{this, "TabContent", GameUI::rows<LobbyShopEyePanelItemBusiness>};

    void OnShow() override;
    void Fill();
    std::vector<ShopItem> lsShopItem_;
};
