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

    class LobbyAdvertisePageItemBusiness final : public UIListItemBusiness {
    public:
        explicit LobbyAdvertisePageItemBusiness(This& panel) : panel_(panel) {}
        void OnRefresh() override;
        void OnClick() override;

    private:
        const AdvertiseItemData* Shown() const;
        Ctl<UIImage> ContentImg{this, "ContentImg"};
        This& panel_;
    };

    // The marks and prices that the rows of both lists have in common.
    class RecommendedRow : public UIListItemBusiness {
    protected:
        RecommendedRow(const char* orgPrice, const char* orText)
            : orgPriceText(this, orgPrice), textOR(this, orText) {}
        void ShowMarks(const ShopItem& item, bool hotFirst);
        void ShowPrices(const ShopItem& item, std::span<const Vector3> places, bool sayOr);

        Ctl<UIImage> SignImage{this, "SignImage"};
        Ctl<UIText> DiscountTitle{this, "DiscountTitle"};
        Ctl<UIComponent> limitTimeImg{this, "limitTimeImg"};
        Ctl<UIText> limitTimeText{this, "limitTimeText"}, orgPriceText, textOR;
        CtlRow<UIComponent> frames_{this, "Panel{0}", 2, 1};
        CtlRow<UIText> texts_{this, "Price{0}", 2, 1};
        CtlRow<UIImage> images_{this, "Image{0}", 2, 1};
    };

    // A hero, a skin or a pet.
    struct Person {
        ShopItem item;
        std::optional<Look> look;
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
        const Person& Shown() const { return *Entry(panel_.persons_); }
        std::string BuyTitle(const Person& shown) const;
        void OnBuyBtn();
        void OnOpenHeroInfoBtn();
        void BuyPet(const Person& shown);

        Ctl<UIRawImage> ItemImage{this, "ItemImage"};
        Ctl<UIText> NameText{this, "NameText"}, PetName{this, "PetName"}, buyTitle{this, "buyTitle"};
        Ctl<UIImage> TagImg{this, "TagImg"}, PetImage{this, "PetImage"}, PetBg{this, "PetBg"};
        Ctl<UIComponent> HeroSkinBg{this, "HeroSkinBg"};
        Ctl<UIButton> BuyButton{this, "BuyButton", click<&LobbyHorizontalItemBusiness::OnBuyBtn>},
            OpenHeroInfoBtn{this, "OpenHeroInfoBtn", click<&LobbyHorizontalItemBusiness::OnOpenHeroInfoBtn>};
        This& panel_;
    };

    class LobbyRecommendPropItemBusiness final : public RecommendedRow {
    public:
        explicit LobbyRecommendPropItemBusiness(This& panel)
            : RecommendedRow("orgPrice", "Text"), panel_(panel) {}
        void OnRefresh() override;

    private:
        const ShopItem& Shown() const { return *Entry(panel_.goods_); }
        void OnBuyBtn();

        Ctl<UIImage> ItemImage{this, "ItemImage"}, ItemBigImage{this, "ItemBigImage"};
        Ctl<UIText> NameText{this, "NameText"}, limitCount{this, "limitCount"}, Word{this, "Word"};
        Ctl<UIComponent> HasImage{this, "HasImage"};
        Ctl<UIButton> BuyBtn{this, "BuyBtn", click<&LobbyRecommendPropItemBusiness::OnBuyBtn>};
        This& panel_;
    };

    Ctl<UIPage> Page{this, "Page"};
    Ctl<UIList> PageContent{this, "PageContent", rows<LobbyAdvertisePageItemBusiness>},
        HorizontalList{this, "HorizontalList", rows<LobbyHorizontalItemBusiness>},
        VerticalList{this, "VerticalList", rows<LobbyRecommendPropItemBusiness>};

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
