/*
 * Declares a panel with six parallel lists and the row classes that draw them. A row keeps a
 * reference to the panel and its list index, which together lead it to its goods in goods_.
 * GoodsRow holds the common controls and click handlers and leaves ShowState and Buy to the
 * derived rows; PricedRow adds up to two prices. The panel's handlers refill goods_ or redraw the
 * lists when a query result, a purchase or a change in ownership is announced.
 */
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
    // The values index panels, lists and goods_ here and kinds in the source, so a change of order
    // affects them all. ListCount must stay last, as it gives the size of the arrays.
    enum listType { prop, headBox, propOther, propNewHand, HotSell, Nameplate, ListCount };

private:
    using This = LobbyShopPanelProp;

    // Common to the rows of all lists.
    class GoodsRow : public UIListItemBusiness {
    protected:
        // Names of child controls that differ between row layouts, such as SignImage and
        // discountImg. The struct holds bare pointers; its callers pass string literals.
        struct Names {
            const char *discountMark, *discountText, *limitMark, *limitText;
        };

        GoodsRow(This& panel, listType list, const Names& names)
            : discountMark(this, names.discountMark),
              discountText(this, names.discountText),
              limitMark(this, names.limitMark),
              limitText(this, names.limitText),
              panel_(panel),
              list_(list) {}

        // Entry is dereferenced without a null test, so call this only while the row stands for an
        // entry. The reference doesn't outlast the next Fill of this list.
        const ShopItem& Shown() const { return *Entry(panel_.goods_[list_]); }
        const PropItemData& ItemData() const;
        void OnRefresh() override;
        // Called at the end of OnRefresh. An override has to set its controls for both outcomes,
        // since the row can be drawn again with other goods.
        virtual void ShowState(const ShopItem& item, const PropItemData& row) = 0;
        // The item passed in is a local of the click handler, so a callback that runs later has to
        // capture its own copy.
        virtual void Buy(const ShopItem& item, const PropItemData& row) = 0;
        void SetSoldOut(bool soldOut);   // grays the buttons that buy it

        Ctl<UIImage> itemImage{this, "ItemImage"}, itemImageBig{this, "ItemImageBig"};
        Ctl<UIText> nameText{this, "NameText"};
        Ctl<UIComponent> discountMark;
        Ctl<UIText> discountText;
        Ctl<UIComponent> limitMark;
        Ctl<UIText> limitText;
        // One of the two is active at a time, depending on the item's giveEmoney.
        Ctl<UIComponent> panelGiveAndBuyButton{this, "BtnPanelGiveAndBuy"},
            panelBuyOneButton{this, "BtnBuyOne"};
        Ctl<UIButton> buyOnlyButton{this, "BuyBtn", click<&GoodsRow::OnClickBuyItem>},
            buyButton{this, "BtnBuy", click<&GoodsRow::OnClickBuyItem>},
            giveButton{this, "BtnGive", click<&GoodsRow::OnGiveClick>};
        This& panel_;
        const listType list_;

    private:
        void OnClickBuyItem();
        void OnGiveClick();
    };

    class PricedRow : public GoodsRow {   // shows its prices side by side
    protected:
        // The pattern for the images is a parameter because the layouts disagree: frameImg{0} for
        // the items, Image{0} for the other priced rows.
        PricedRow(This& panel, listType list, const Names& names, const char* images)
            : GoodsRow(panel, list, names), images_(this, images, 2, 1) {}

        void ShowPrices(const ShopItem& item, std::span<const Vector3> places);
        CtlRow<UIComponent> frames_{this, "Price{0}", 2, 1};
        CtlRow<UIText> texts{this, "Text{0}", 2, 1};
        CtlRow<UIImage> images_;
    };

    class LobbyShopPropItemBusiness final : public PricedRow {
    public:
        explicit LobbyShopPropItemBusiness(This& panel);

    private:
        void ShowState(const ShopItem& item, const PropItemData& row) override;
        void Buy(const ShopItem& item, const PropItemData& row) override;
        Ctl<UIText> buyNumText{this, "TxtBuyNum"};
    };

    class LobbyShopHeadBoxItemBusiness : public PricedRow {   // a frame or a nameplate, owned or not
    protected:
        // Protected because ForList derives from this class and fixes the list.
        LobbyShopHeadBoxItemBusiness(This& panel, listType list);

    private:
        void ShowState(const ShopItem& item, const PropItemData& row) override;
        void Buy(const ShopItem& item, const PropItemData& row) override;
        // Both follow the same owned flag; these rows have no separate sold-out state.
        Ctl<UIComponent> haveText{this, "HaveText"}, soldOut{this, "SoldOut"};
        Ctl<UIText> buyTitleText{this, "buyTitleText"};
    };

    class LobbyShopPropNewHandBusiness : public GoodsRow {   // a pack
    protected:
        LobbyShopPropNewHandBusiness(This& panel, listType list);

    private:
        void ShowState(const ShopItem& item, const PropItemData& row) override;
        void Buy(const ShopItem& item, const PropItemData& row) override;
        Ctl<UIText> buyNumText{this, "TxtBuyNum"}, originalText{this, "OriginalText"},
            goingPriceText{this, "GoingPriceText"};
        Ctl<UIComponent> soldOutMark{this, "SoldOut"}, hasOwn{this, "HasOwn"},
            iconRectImage{this, "ImgIconRect"}, iconRectBigImage{this, "ImgIconRectBig"};
        // A frame for each of three currencies, where PricedRow has two frames in total.
        Ctl<UIComponent> priceCoin{this, "PriceCoin"}, priceDiamond{this, "PriceDiamond"},
            pricePebble{this, "PricePebble"};
        Ctl<UIText> priceCoinText{this, "TxtPriceCoin"}, priceDiamondText{this, "TxtPriceDiamond"},
            pricePebbleText{this, "TxtPricePebble"};
    };

    class LobbyShopPropOtherItemBusiness final : public PricedRow {
    public:
        explicit LobbyShopPropOtherItemBusiness(This& panel);

    private:
        void ShowState(const ShopItem& item, const PropItemData& row) override;
        void Buy(const ShopItem& item, const PropItemData& row) override;
        Ctl<UIText> buyNumText{this, "TxtBuyNum"}, originalText{this, "OriginalText"},
            goingPriceText{this, "GoingPriceText"}, orText{this, "Text"};
        // Buy reads the active state of soldOutMark and hasOwn, so these two also carry the row's
        // state.
        Ctl<UIComponent> soldOutMark{this, "SoldOut"}, hasOwn{this, "HasOwn"},
            iconRectImage{this, "ImgIconRect"}, iconRectBigImage{this, "ImgIconRectBig"};
    };

    // Makes the list index part of the type, so that the constructor takes just the panel, as it
    // does for rows of a single list.
    template <class Row, listType List> struct ForList final : Row {   // for rows that two lists share
        explicit ForList(This& panel) : Row(panel, List) {}
    };

    Ctl<UIComponent> panels[ListCount] = {{this, "PropPanel"},    {this, "HeadBoxPanel"},
                                          {this, "OtherPanel"},   {this, "NewHandPanel"},
                                          {this, "HotSellPanel"}, {this, "NameplatePanel"}};
    // In the order of listType, as panels is. A row gets its list index from its type, so a row
    // type in the wrong slot would read another list's goods.
    Ctl<UIList> lists[ListCount] = {
        {this, "PropContent", rows<LobbyShopPropItemBusiness>},
        {this, "HeadBoxContent", rows<ForList<LobbyShopHeadBoxItemBusiness, headBox>>},
        {this, "OtherContent", rows<LobbyShopPropOtherItemBusiness>},
        {this, "NewHandContent", rows<ForList<LobbyShopPropNewHandBusiness, propNewHand>>},
        {this, "HotSellContent", rows<ForList<LobbyShopPropNewHandBusiness, HotSell>>},
        {this, "NameplateContent", rows<ForList<LobbyShopHeadBoxItemBusiness, Nameplate>>}};
    // The order of the keys is free, since a click is matched by key text against kinds.
    Ctl<UIRadioGroup> typeToggle{this, "TypeToggle",
                                 keys("HotSell", "NewHand", "Prop", "HeadBox", "NamePlate", "Other"),
                                 click<&This::OnClickTogglePropList>};

    void OnShow() override;
    void OnClickTogglePropList(UIRadio& radio);
    void SelectList(int list);
    void OnQueryStoreData(GoodsType store);
    void OnOwned();    // the player's frames or nameplates have changed
    void OnBought();   // the number of limited goods bought has changed
    void Fill(int list);

    // The filtered goods, read by the rows through their position. Change them through Fill, which
    // shows the list again afterwards.
    std::vector<ShopItem> goods_[ListCount];
    // Stays -1 until a list is chosen and isn't reset on hiding, so the next show returns to the
    // same list.
    int selectedList_ = -1;
};
}   // namespace GameUI
