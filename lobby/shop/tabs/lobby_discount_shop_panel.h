#pragma once
#include "base/timer.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/shop/discounts.h"
#include "lobby/shop/tabs/look.h"

// The discount shop: the player draws a coupon, and then uses it to buy heroes and skins.
class LobbyDiscountShopPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyDiscountShopPanel;
    using UIButton = GameUI::UIButton;

    struct Offer {
        DiscountStoreItem item;
        Look look;
    };
    class Row final : public GameUI::UIListItemBusiness {
    public:
        explicit Row(This& panel) : panel_(panel) {}
        void OnRefresh() override;

    private:
        const Offer& Shown() const { return *Entry(panel_.lsStore_); }
        void OnBuy();

        Ctl<GameUI::UIRawImage> ItemImage{this, "ItemImage"};
        Ctl<GameUI::UIText> NameText{this, "NameText"}, DiscountTitle{this, "DiscountTitle"},
            Text4{this, "Text4"}, OrgPriceText4{this, "OrgPriceText4"}, BuyTitle{this, "BuyTitle"};
        Ctl<GameUI::UIComponent> PriceComponent{this, "PriceComponent"};
        Ctl<GameUI::UIImage> TagImg{this, "TagImg"};
        Ctl<UIButton> BuyButton{this, "BuyButton", GameUI::click<&Row::OnBuy>},
            OpenHeroInfoBtn{this, "OpenHeroInfoBtn", GameUI::click<&Row::OnBuy>};
        This& panel_;
    };

    // Only one of these dialogs is visible.
    Ctl<GameUI::UIComponent> SelectDiscountDialog{this, "SelectDiscountDialog"},
        ShareDiscountDialog{this, "ShareDiscountDialog"}, DiscountStoreDialog{this, "DiscountStoreDialog"};
    Ctl<UIButton> CloseBtn{this, "CloseBtn", GameUI::click<&This::BackUI>},
        closeBtn{this, "closeBtn", GameUI::click<&This::BackUI>},
        leaveBtn{this, "leaveBtn", GameUI::click<&This::BackUI>},
        sureBtn{this, "sureBtn", GameUI::click<&This::AskForGoods>},
        shareBtn{this, "shareBtn", GameUI::click<&This::OnShare>};
    GameUI::CtlRow<UIButton> cards_{this, "discountItem_{0}", 5, 1};
    Ctl<GameUI::UIText> timeText{this, "timeText"}, timeText1{this, "timeText1"}, count{this, "count"};
    // The coupon's value.
    Ctl<GameUI::UIText> couponText{this, "couponText"}, couponText1{this, "couponText1"};
    Ctl<GameUI::UIFxImage> GetConponFx{this, "GetConponFx"}, ShowConponFx{this, "ShowConponFx"};
    Ctl<GameUI::UIList> itemList{this, "itemList", GameUI::rows<Row>};

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void Fill();
    void AskForGoods();
    void OnDraw(UIButton&);
    void OnCoupon();
    void ShowCoupon();
    void OnShare();
    void OnActivity();

    std::vector<Offer> lsStore_;
    Ref<ITimer> timer_;   // until the drawn coupon appears
};
