/*
 * Shares the loading and role filter of two shop tabs and leaves their rows to the derived
 * classes. Fill asks the virtual Ids which goods to show, builds looks_ from them and passes them
 * to the list that Content returns. The rows of both derived panels read looks_ through their
 * panel reference. Role buttons, arriving goods and gains all end in the same Fill.
 */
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
    // The store and the event have to belong together: goods of one kind with the event for
    // gaining that kind. Both stay fixed for the life of the panel.
    LobbyShopLooksPanel(GoodsType store, EventWith<Maybe<int>> changed)
        : store_(store), gainEvent_(changed) {}

    // Although const, both overrides write the role into ShopItemManager, so a call changes shared
    // state.
    virtual std::vector<int> Ids(GameData::HeroOccupationType role) const = 0;   // in display order
    void Fill();

    // OnRole parses these keys into curToggleType_, so a renamed key must still name a role.
    Ctl<UIRadioGroup> typeToggle{this, "TypeToggle",
                                 keys("All", "Soldier", "Tank", "Assassin", "Magic", "Shooter", "Assist"),
                                 click<&LobbyShopLooksPanel::OnRole>};
    // Protected so that the rows of the derived panels can read it. Each Fill clears it and
    // thereby ends the references that the rows' Shown returned.
    std::vector<Look> looks_;

    // An override must call this one, or the panel neither listens for goods nor queries its
    // store.
    void OnShow() override;

private:
    // The list lives in the derived class because its row type differs there. It isn't built yet
    // while the base constructor runs, so Content must not be called from there.
    virtual UIList& Content() = 0;
    void OnRole(UIRadio& role);
    void OnGoods(GoodsType store);

    const GoodsType store_;
    const EventWith<Maybe<int>> gainEvent_;   // raised when the player has gained one
    // Starts at the enum's zero value. OnShow doesn't reset it, so the last chosen role still
    // applies when the panel is shown again.
    GameData::HeroOccupationType curToggleType_{};
};

class LobbyShopPanelHero final : public LobbyShopLooksPanel {
public:
    LobbyShopPanelHero();

private:
    class LobbyShopPanelHeroItemBusiness final : public PanelRow<LobbyShopPanelHero> {
    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;

    private:
        // Valid only until the next Fill, which is why OnBuy takes a copy.
        const Look& Shown() const { return *Entry(panel.looks_); }
        // With fill false it only switches between the normal and the reduced panel and leaves the
        // texts alone.
        void ShowPrices(const ShopItem& item, bool fill);
        void OnBuy();
        void OnInfo() { Shown().OpenInfo(); }

        Ctl<UIRawImage> itemImage{this, "ItemImage"};
        Ctl<UIText> nameText{this, "NameText"}, ownText{this, "OwnText"}, wayText{this, "WayText"};
        Ctl<UIImage> sign{this, "Sign"}, tagImage{this, "TagImg"};
        Ctl<UIComponent> signDiscount{this, "SignDiscount"}, timeLimit{this, "TimeLimit"};
        Ctl<UIText> signDiscountText{this, "SignDiscountText"}, timeLimitText{this, "TimeLimitText"};
        Ctl<UIButton> buyButton{this, "BuyButton", click<&LobbyShopPanelHeroItemBusiness::OnBuy>},
            getHeroInfoButton{this, "GetHeroInfoBtn", click<&LobbyShopPanelHeroItemBusiness::OnInfo>};
        Ctl<UIComponent> priceComponent{this, "PriceComponent"}, buyTitle{this, "BuyTitle"};
        // The prices, normal or reduced.
        Ctl<UIComponent> priceNormal{this, "PriceNormal"}, price{this, "Price"};
        // The same index in frames, texts and images makes up one price, at most two per hero.
        // ShowPrices uses either the normal set or the reduced one, never a mix.
        CtlRow<UIComponent> normalFrames{this, "NormalPrice{0}", 2, 1}, frames_{this, "Price{0}", 2, 1};
        CtlRow<UIText> normalTexts{this, "NormalText{0}", 2, 1}, texts_{this, "Text{0}", 2, 1};
        CtlRow<UIImage> normalImages{this, "NormalImage{0}", 2, 1}, images_{this, "Image{0}", 2, 1};
        Ctl<UIText> originPriceText2{this, "OriginPriceText2"};
    };

    Ctl<UIList> contentList{this, "Content", rows<LobbyShopPanelHeroItemBusiness>};

    UIList& Content() override { return *contentList; }
    std::vector<int> Ids(GameData::HeroOccupationType role) const override;
    void OnShow() override;
    void OnHide() override;
};

class LobbyShopPanelSkin final : public LobbyShopLooksPanel {
public:
    LobbyShopPanelSkin();

private:
    // Shows one price, in diamonds, and so needs no rows of frames like those for heroes.
    class LobbyShopPanelSkinItemBusiness final : public PanelRow<LobbyShopPanelSkin> {
    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;

    private:
        const Look& Shown() const { return *Entry(panel.looks_); }
        void ShowPrice(const ShopItem& item);
        void OnBuy();
        void OnInfo() { Shown().OpenInfo(); }

        Ctl<UIRawImage> itemImage{this, "ItemImage"};
        Ctl<UIText> nameText{this, "NameText"}, ownText{this, "OwnText"}, wayText{this, "WayText"},
            tipBuyText{this, "TipBuyText"};
        Ctl<UIImage> signImage{this, "SignImage"}, tagImage{this, "TagImg"};
        Ctl<UIComponent> discountTag{this, "DiscountTag"}, timeLimit{this, "timeLimit"};
        Ctl<UIText> discountTitleText{this, "DiscountTitle"}, text{this, "Text"};
        Ctl<UIButton> buyButton{this, "BuyButton", click<&LobbyShopPanelSkinItemBusiness::OnBuy>},
            openHeroInfoButton{this, "OpenHeroInfoBtn", click<&LobbyShopPanelSkinItemBusiness::OnInfo>};
        Ctl<UIComponent> priceComponent{this, "PriceComponent"}, buyTitle{this, "BuyTitle"};
        Ctl<UIComponent> price4{this, "Price4"}, price1{this, "Price1"};   // reduced; normal
        // ShowPrice writes the current price to both text4 and text1, since only one of their
        // panels is visible, and the original price to orgPriceText4.
        Ctl<UIText> text4{this, "Text4"}, orgPriceText4{this, "OrgPriceText4"}, text1{this, "Text1"};
    };

    Ctl<UIList> contentList{this, "Content", rows<LobbyShopPanelSkinItemBusiness>};

    UIList& Content() override { return *contentList; }
    std::vector<int> Ids(GameData::HeroOccupationType role) const override;
    void OnShow() override;
};
}   // namespace GameUI
