#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/shop/price_views.h"
#include "lobby/shop/tabs/look.h"

namespace GameUI {
// The heroes or skins in the shop, of one role or of all.
class LobbyShopLooksPanel : public UIPanelBusinessBase {
protected:
    LobbyShopLooksPanel(GoodsType store, EventWith<Maybe<int>> changed) : store_(store), changed_(changed) {}
    virtual std::vector<int> Ids(GameData::HeroOccupationType role) const = 0;   // in display order
    void Fill();

    Ctl<UIRadioGroup> TypeToggle{this, "TypeToggle",
                                 keys("All", "Soldier", "Tank", "Assassin", "Magic", "Shooter", "Assist"),
                                 click<&LobbyShopLooksPanel::OnRole>};
    std::vector<Look> looks_;

    void OnShow() override;

private:
    virtual UIList& Content() = 0;
    void OnRole(UIRadio& role);
    void OnGoods(GoodsType store);

    const GoodsType store_;
    const EventWith<Maybe<int>> changed_;   // the event raised when the player has gained one
    GameData::HeroOccupationType curToggleType_{};
};

class LobbyShopPanelHero final : public LobbyShopLooksPanel {
public:
    LobbyShopPanelHero();

private:
    class LobbyShopPanelHeroItemBusiness final : public UIListItemBusiness {
    public:
        explicit LobbyShopPanelHeroItemBusiness(LobbyShopPanelHero& panel) : panel_(panel) {}
        void OnRefresh() override;

    private:
        const Look& Shown() const { return *Entry(panel_.looks_); }
        void ShowPrices(const ShopItem& item, bool fill);
        void OnBuy();
        void OnInfo() { Shown().OpenInfo(); }

        Ctl<UIRawImage> ItemImage{this, "ItemImage"};
        Ctl<UIText> NameText{this, "NameText"}, OwnText{this, "OwnText"}, WayText{this, "WayText"};
        Ctl<UIImage> Sign{this, "Sign"}, TagImg{this, "TagImg"};
        Ctl<UIComponent> SignDiscount{this, "SignDiscount"}, TimeLimit{this, "TimeLimit"};
        Ctl<UIText> SignDiscountText{this, "SignDiscountText"}, TimeLimitText{this, "TimeLimitText"};
        Ctl<UIButton> BuyButton{this, "BuyButton", click<&LobbyShopPanelHeroItemBusiness::OnBuy>},
            GetHeroInfoBtn{this, "GetHeroInfoBtn", click<&LobbyShopPanelHeroItemBusiness::OnInfo>};
        Ctl<UIComponent> PriceComponent{this, "PriceComponent"}, BuyTitle{this, "BuyTitle"};
        // The prices, normal or reduced.
        Ctl<UIComponent> PriceNormal{this, "PriceNormal"}, Price{this, "Price"};
        CtlRow<UIComponent> normalFrames_{this, "NormalPrice{0}", 2, 1}, frames_{this, "Price{0}", 2, 1};
        CtlRow<UIText> normalTexts_{this, "NormalText{0}", 2, 1}, texts_{this, "Text{0}", 2, 1};
        CtlRow<UIImage> normalImages_{this, "NormalImage{0}", 2, 1}, images_{this, "Image{0}", 2, 1};
        Ctl<UIText> OriginPriceText2{this, "OriginPriceText2"};
        LobbyShopPanelHero& panel_;
    };
    Ctl<UIList> content_{this, "Content", rows<LobbyShopPanelHeroItemBusiness>};

    UIList& Content() override { return *content_; }
    std::vector<int> Ids(GameData::HeroOccupationType role) const override;
    void OnShow() override;
    void OnHide() override;
};

class LobbyShopPanelSkin final : public LobbyShopLooksPanel {
public:
    LobbyShopPanelSkin();

private:
    class LobbyShopPanelSkinItemBusiness final : public UIListItemBusiness {
    public:
        explicit LobbyShopPanelSkinItemBusiness(LobbyShopPanelSkin& panel) : panel_(panel) {}
        void OnRefresh() override;

    private:
        const Look& Shown() const { return *Entry(panel_.looks_); }
        void ShowPrice(const ShopItem& item);
        void OnBuy();
        void OnInfo() { Shown().OpenInfo(); }

        Ctl<UIRawImage> ItemImage{this, "ItemImage"};
        Ctl<UIText> NameText{this, "NameText"}, OwnText{this, "OwnText"}, WayText{this, "WayText"},
            TipBuyText{this, "TipBuyText"};
        Ctl<UIImage> SignImage{this, "SignImage"}, TagImg{this, "TagImg"};
        Ctl<UIComponent> DiscountTag{this, "DiscountTag"}, timeLimit{this, "timeLimit"};
        Ctl<UIText> DiscountTitle{this, "DiscountTitle"}, Text{this, "Text"};
        Ctl<UIButton> BuyButton{this, "BuyButton", click<&LobbyShopPanelSkinItemBusiness::OnBuy>},
            OpenHeroInfoBtn{this, "OpenHeroInfoBtn", click<&LobbyShopPanelSkinItemBusiness::OnInfo>};
        Ctl<UIComponent> PriceComponent{this, "PriceComponent"}, BuyTitle{this, "BuyTitle"};
        Ctl<UIComponent> Price4{this, "Price4"}, Price1{this, "Price1"};   // reduced; normal
        Ctl<UIText> Text4{this, "Text4"}, OrgPriceText4{this, "OrgPriceText4"}, Text1{this, "Text1"};
        LobbyShopPanelSkin& panel_;
    };
    Ctl<UIList> content_{this, "Content", rows<LobbyShopPanelSkinItemBusiness>};

    UIList& Content() override { return *content_; }
    std::vector<int> Ids(GameData::HeroOccupationType role) const override;
    void OnShow() override;
};
}   // namespace GameUI
