#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/shop/price_views.h"
#include "lobby/shop/tabs/look.h"

namespace GameUI {
// The shop's items, portrait frames, nameplates and packs, in six lists.
class LobbyShopPanelProp final : public UIPanelBusinessBase {
public:
    enum listType { prop, headBox, propOther, propNewHand, HotSell, Nameplate, Lists };

private:
    using This = LobbyShopPanelProp;

    // Common to the rows of all lists.
    class GoodsRow : public UIListItemBusiness {
    protected:
        struct Names {
            const char *discountMark, *discountText, *limitMark, *limitText;
        };
        GoodsRow(This& panel, listType list, const Names& names)
            : discountMark_(this, names.discountMark),
              discountText_(this, names.discountText),
              limitMark_(this, names.limitMark),
              limitText_(this, names.limitText),
              panel_(panel),
              list_(list) {}
        const ShopItem& Shown() const { return *Entry(panel_.goods_[list_]); }
        const PropItemData& Row() const;
        void OnRefresh() override;
        virtual void ShowState(const ShopItem& item, const PropItemData& row) = 0;
        virtual void Buy(const ShopItem& item, const PropItemData& row) = 0;
        void SetSoldOut(bool soldOut);   // grays the buttons that buy it

        Ctl<UIImage> ItemImage{this, "ItemImage"}, ItemImageBig{this, "ItemImageBig"};
        Ctl<UIText> NameText{this, "NameText"};
        Ctl<UIComponent> discountMark_;
        Ctl<UIText> discountText_;
        Ctl<UIComponent> limitMark_;
        Ctl<UIText> limitText_;
        Ctl<UIComponent> BtnPanelGiveAndBuy{this, "BtnPanelGiveAndBuy"}, BtnPanelBuyOne{this, "BtnBuyOne"};
        Ctl<UIButton> BuyBtn{this, "BuyBtn", click<&GoodsRow::OnClickBuyItem>},
            BtnBuy{this, "BtnBuy", click<&GoodsRow::OnClickBuyItem>},
            BtnGive{this, "BtnGive", click<&GoodsRow::OnGiveClick>};
        This& panel_;
        const listType list_;

    private:
        void OnClickBuyItem();
        void OnGiveClick();
    };
    class PricedRow : public GoodsRow {   // shows its prices side by side
    protected:
        PricedRow(This& panel, listType list, const Names& names, const char* images)
            : GoodsRow(panel, list, names), images_(this, images, 2, 1) {}
        void ShowPrices(const ShopItem& item, std::span<const Vector3> places);
        CtlRow<UIComponent> frames_{this, "Price{0}", 2, 1};
        CtlRow<UIText> texts_{this, "Text{0}", 2, 1};
        CtlRow<UIImage> images_;
    };

    class LobbyShopPropItemBusiness final : public PricedRow {
    public:
        explicit LobbyShopPropItemBusiness(This& panel);

    private:
        void ShowState(const ShopItem& item, const PropItemData& row) override;
        void Buy(const ShopItem& item, const PropItemData& row) override;
        Ctl<UIText> TxtBuyNum{this, "TxtBuyNum"};
    };
    class LobbyShopHeadBoxItemBusiness : public PricedRow {   // a frame or a nameplate, owned or not
    protected:
        LobbyShopHeadBoxItemBusiness(This& panel, listType list);

    private:
        void ShowState(const ShopItem& item, const PropItemData& row) override;
        void Buy(const ShopItem& item, const PropItemData& row) override;
        Ctl<UIComponent> HaveText{this, "HaveText"}, SoldOut{this, "SoldOut"};
        Ctl<UIText> buyTitleText{this, "buyTitleText"};
    };
    class LobbyShopPropNewHandBusiness : public GoodsRow {   // a pack
    protected:
        LobbyShopPropNewHandBusiness(This& panel, listType list);

    private:
        void ShowState(const ShopItem& item, const PropItemData& row) override;
        void Buy(const ShopItem& item, const PropItemData& row) override;
        Ctl<UIText> TxtBuyNum{this, "TxtBuyNum"}, OriginalText{this, "OriginalText"},
            GoingPriceText{this, "GoingPriceText"};
        Ctl<UIComponent> SoldOut{this, "SoldOut"}, HasOwn{this, "HasOwn"}, ImgIconRect{this, "ImgIconRect"},
            ImgIconRectBig{this, "ImgIconRectBig"};
        Ctl<UIComponent> PriceCoin{this, "PriceCoin"}, PriceDiamond{this, "PriceDiamond"},
            PricePebble{this, "PricePebble"};
        Ctl<UIText> TxtPriceCoin{this, "TxtPriceCoin"}, TxtPriceDiamond{this, "TxtPriceDiamond"},
            TxtPricePebble{this, "TxtPricePebble"};
    };
    class LobbyShopPropOtherItemBusiness final : public PricedRow {
    public:
        explicit LobbyShopPropOtherItemBusiness(This& panel);

    private:
        void ShowState(const ShopItem& item, const PropItemData& row) override;
        void Buy(const ShopItem& item, const PropItemData& row) override;
        Ctl<UIText> TxtBuyNum{this, "TxtBuyNum"}, OriginalText{this, "OriginalText"},
            GoingPriceText{this, "GoingPriceText"}, orText{this, "Text"};
        Ctl<UIComponent> SoldOut{this, "SoldOut"}, HasOwn{this, "HasOwn"}, ImgIconRect{this, "ImgIconRect"},
            ImgIconRectBig{this, "ImgIconRectBig"};
    };
    template <class Row, listType List> struct In final : Row {   // for rows that two lists share
        explicit In(This& panel) : Row(panel, List) {}
    };

    Ctl<UIComponent> panels_[Lists] = {{this, "PropPanel"},    {this, "HeadBoxPanel"},
                                       {this, "OtherPanel"},   {this, "NewHandPanel"},
                                       {this, "HotSellPanel"}, {this, "NameplatePanel"}};
    Ctl<UIList> lists_[Lists] = {
        {this, "PropContent", rows<LobbyShopPropItemBusiness>},
        {this, "HeadBoxContent", rows<In<LobbyShopHeadBoxItemBusiness, headBox>>},
        {this, "OtherContent", rows<LobbyShopPropOtherItemBusiness>},
        {this, "NewHandContent", rows<In<LobbyShopPropNewHandBusiness, propNewHand>>},
        {this, "HotSellContent", rows<In<LobbyShopPropNewHandBusiness, HotSell>>},
        {this, "NameplateContent", rows<In<LobbyShopHeadBoxItemBusiness, Nameplate>>}};
    Ctl<UIRadioGroup> TypeToggle{this, "TypeToggle",
                                 keys("HotSell", "NewHand", "Prop", "HeadBox", "NamePlate", "Other"),
                                 click<&This::OnClickTogglePropList>};

    void OnShow() override;
    void OnClickTogglePropList(UIRadio& radio);
    void Choose(int list);
    void OnQueryStoreData(GoodsType store);
    void OnOwned();    // the player's frames or nameplates have changed
    void OnBought();   // the number of limited goods bought has changed
    void Fill(int list);

    std::vector<ShopItem> goods_[Lists];
    int chosen_ = -1;
};
}   // namespace GameUI
