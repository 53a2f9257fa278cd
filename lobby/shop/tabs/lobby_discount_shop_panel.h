/*
 * Ties the controls of the coupon shop to their handlers and holds the state that they share. Fill
 * writes offers_ and each Row reads its own entry from it, so the rows hold no goods themselves.
 * timer_ marks the wait between the reply to a draw and the display of the coupon.
 */
#pragma once
#include "base/timer.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/shop/discounts.h"
#include "lobby/shop/tabs/look.h"

namespace GameUI {
// The discount shop: the player draws a coupon, and then uses it to buy heroes and skins.
class LobbyDiscountShopPanel final : public UIPanelBusinessBase {
    using This = LobbyDiscountShopPanel;

    // Joins the goods from the activity, with the coupon that Fill sets on them, to the look that
    // gives names, pictures and ownership.
    struct Offer {
        DiscountStoreItem item;
        Look look;
    };

    class Row final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;

    private:
        // The reference points into offers_ and lasts only until the next Fill. The entry is
        // dereferenced unchecked, so the row must have one.
        const Offer& Shown() const { return *Entry(panel.offers_); }
        void OnBuy();

        Ctl<UIRawImage> itemImage{this, "ItemImage"};
        Ctl<UIText> nameText{this, "NameText"}, discountTitleText{this, "DiscountTitle"},
            text4{this, "Text4"}, orgPriceText4{this, "OrgPriceText4"}, buyTitleText{this, "BuyTitle"};
        Ctl<UIComponent> priceComponent{this, "PriceComponent"};
        Ctl<UIImage> tagImage{this, "TagImg"};
        Ctl<UIButton> buyButton{this, "BuyButton", click<&Row::OnBuy>},
            openHeroInfoButton{this, "OpenHeroInfoBtn", click<&Row::OnBuy>};
    };

    // Only one of these dialogs is visible.
    Ctl<UIComponent> selectDiscountDialog{this, "SelectDiscountDialog"},
        shareDiscountDialog{this, "ShareDiscountDialog"}, discountStoreDialog{this, "DiscountStoreDialog"};
    // Two of these names differ only in the case of their first letter, so the spelling has to be
    // kept exactly.
    Ctl<UIButton> closeButton{this, "CloseBtn", click<&This::BackUI>},
        closeStoreButton{this, "closeBtn", click<&This::BackUI>},
        leaveButton{this, "leaveBtn", click<&This::BackUI>},
        sureButton{this, "sureBtn", click<&This::AskForGoods>},
        shareButton{this, "shareBtn", click<&This::OnShare>};
    // Five cards numbered from 1, so discountItem_1 to discountItem_5.
    CtlRow<UIButton> cards{this, "discountItem_{0}", 5, 1};
    Ctl<UIText> timeText{this, "timeText"}, timeText1{this, "timeText1"}, countText{this, "count"};
    // The coupon's value.
    Ctl<UIText> couponText{this, "couponText"}, couponText1{this, "couponText1"};
    Ctl<UIFxImage> getCouponEffect{this, "GetConponFx"}, showCouponEffect{this, "ShowConponFx"};
    Ctl<UIList> itemList{this, "itemList", rows<Row>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void Fill();
    void AskForGoods();
    void OnDraw();
    void OnCoupon();
    void ShowCoupon();
    void OnShare();
    void OnActivity();

    std::vector<Offer> offers_;
    // Also serves as a flag: OnActivity does nothing more while it is set, so whoever ends the
    // timer must empty it.
    Ref<ITimer> timer_;   // until the drawn coupon appears
};
}   // namespace GameUI
