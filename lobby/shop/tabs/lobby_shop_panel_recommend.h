/*
 * Declares the panel for the shop's recommendations, with one row class for each of its three
 * lists. The rows for looks and pets and the rows for items share RecommendedRow, which holds the
 * controls for marks and prices. These two kinds of rows keep no goods of their own: Shown() finds
 * the row's entry in the panel's persons_ or goods_ at each call. Both vectors therefore have to
 * be filled, and match the lists, before a row is refreshed or clicked.
 */
#pragma once
#include "base/timer.h"
#include "core/panels/panel.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_page.h"
#include "lobby/items/pet_item_data.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/shop/price_views.h"
#include "lobby/shop/shop_tables.h"
#include "lobby/shop/tabs/look.h"

namespace GameUI {
// The shop's recommendations: linked pictures, which change by themselves; heroes, skins and pets; and items.
class LobbyShopPanelRecommend final : public UIPanelBusinessBase {
    using This = LobbyShopPanelRecommend;

    // Reaches the panel through PanelRow, whose constructors it inherits, while the other two row
    // classes store a reference to the panel themselves.
    class LobbyAdvertisePageItemBusiness final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnClick() override;

    private:
        // Returns a pointer, where the other rows' Shown() return references, so callers have to
        // allow for null.
        const AdvertiseItemData* Shown() const;
        Ctl<UIImage> contentImage{this, "ContentImg"};
    };

    // The marks and prices that the rows of both lists have in common.
    class RecommendedRow : public UIListItemBusiness {
    protected:
        // These two controls have different names in the two kinds of rows, so each kind passes
        // its own: OrgPriceText4 and text for looks and pets, orgPrice and Text for items. The
        // controls below have the same names in both.
        RecommendedRow(const char* orgPrice, const char* orText)
            : orgPriceText(this, orgPrice), orText(this, orText) {}

        void ShowMarks(const ShopItem& item, bool hotFirst);
        void ShowPrices(const ShopItem& item, std::span<const Vector3> places, bool sayOr);

        Ctl<UIImage> signImage{this, "SignImage"};
        Ctl<UIText> discountTitleText{this, "DiscountTitle"};
        Ctl<UIComponent> limitTimeImage{this, "limitTimeImg"};
        Ctl<UIText> limitTimeText{this, "limitTimeText"}, orgPriceText, orText;
        CtlRow<UIComponent> frames_{this, "Panel{0}", 2, 1};
        CtlRow<UIText> texts{this, "Price{0}", 2, 1};
        CtlRow<UIImage> images{this, "Image{0}", 2, 1};
    };

    // A hero, a skin or a pet.
    struct Person {
        ShopItem item;
        std::optional<Look> look;
        // The data isn't owned here: copying a Person copies just this address, so the data has to
        // outlive persons_.
        const PetItemData* pet = nullptr;   // set if it isn't a look
        static std::optional<Person> Of(const ShopItem& item);
        bool HasPet() const;
    };

    class LobbyHorizontalItemBusiness final : public RecommendedRow {
    public:
        explicit LobbyHorizontalItemBusiness(This& panel)
            : RecommendedRow("OrgPriceText4", "text"), panel_(panel) {}

        void OnRefresh() override;

    private:
        // Entry's result is dereferenced without a check, so call this only while the row has an
        // entry in persons_. The reference becomes invalid when that vector is refilled.
        const Person& Shown() const { return *Entry(panel_.persons_); }
        std::string BuyTitle(const Person& shown) const;
        void OnBuyBtn();
        void OnOpenHeroInfoBtn();
        void BuyPet(const Person& shown);

        Ctl<UIRawImage> itemImage{this, "ItemImage"};
        Ctl<UIText> nameText{this, "NameText"}, petNameText{this, "PetName"}, buyTitleText{this, "buyTitle"};
        Ctl<UIImage> tagImage{this, "TagImg"}, petImage{this, "PetImage"}, petBg{this, "PetBg"};
        Ctl<UIComponent> heroSkinBg{this, "HeroSkinBg"};
        Ctl<UIButton> buyButton{this, "BuyButton", click<&LobbyHorizontalItemBusiness::OnBuyBtn>},
            openHeroInfoButton{this, "OpenHeroInfoBtn",
                               click<&LobbyHorizontalItemBusiness::OnOpenHeroInfoBtn>};
        This& panel_;
    };

    class LobbyRecommendPropItemBusiness final : public RecommendedRow {
    public:
        explicit LobbyRecommendPropItemBusiness(This& panel)
            : RecommendedRow("orgPrice", "Text"), panel_(panel) {}

        void OnRefresh() override;

    private:
        // The same condition holds here for goods_: the row needs an entry, and the reference
        // doesn't survive a refill.
        const ShopItem& Shown() const { return *Entry(panel_.goods_); }
        void OnBuyBtn();

        Ctl<UIImage> itemImage{this, "ItemImage"}, itemBigImage{this, "ItemBigImage"};
        Ctl<UIText> nameText{this, "NameText"}, limitCountText{this, "limitCount"}, wordText{this, "Word"};
        Ctl<UIComponent> hasImage{this, "HasImage"};
        Ctl<UIButton> buyButton{this, "BuyBtn", click<&LobbyRecommendPropItemBusiness::OnBuyBtn>};
        This& panel_;
    };

    Ctl<UIPage> advertisementPage{this, "Page"};
    Ctl<UIList> pageList{this, "PageContent", rows<LobbyAdvertisePageItemBusiness>},
        horizontalList{this, "HorizontalList", rows<LobbyHorizontalItemBusiness>},
        verticalList{this, "VerticalList", rows<LobbyRecommendPropItemBusiness>};

    void OnShow() override;
    void OnHide() override;
    void Fill();
    void OnTimerTickCallBack();
    void OnTouchDown();
    void OnTouchUp();
    void OpenURL(const std::string& url);

    std::vector<Person> persons_;
    std::vector<ShopItem> goods_;
    Ref<ITimer> timer_;
    enum ShowState { ZeroToFinal, FinalToZero } showState_ = ZeroToFinal;
};
}   // namespace GameUI
