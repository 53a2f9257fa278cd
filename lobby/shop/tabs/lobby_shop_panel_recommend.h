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

// The shop's recommendations: linked pictures, which change by themselves; heroes, skins and pets; and items.
class LobbyShopPanelRecommend final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyShopPanelRecommend;

    class LobbyAdvertisePageItemBusiness final : public GameUI::UIListItemBusiness {
    public:
        explicit LobbyAdvertisePageItemBusiness(This& panel) : panel_(panel) {}
        void OnRefresh() override;
        void OnClick() override;

    private:
        const AdvertiseItemData* Shown() const;
        Ctl<GameUI::UIImage> ContentImg{this, "ContentImg"};
        This& panel_;
    };

    // The marks and prices that the rows of both lists have in common.
    class RecommendedRow : public GameUI::UIListItemBusiness {
    protected:
        RecommendedRow(const char* orgPrice, const char* orText)
            : orgPriceText(this, orgPrice), textOR(this, orText) {}
        void ShowMarks(const ShopItem& item, bool hotFirst);
        void ShowPrices(const ShopItem& item, std::span<const Vector3> places, bool sayOr);

        Ctl<GameUI::UIImage> SignImage{this, "SignImage"};
        Ctl<GameUI::UIText> DiscountTitle{this, "DiscountTitle"};
        Ctl<GameUI::UIComponent> limitTimeImg{this, "limitTimeImg"};
        Ctl<GameUI::UIText> limitTimeText{this, "limitTimeText"}, orgPriceText, textOR;
        GameUI::CtlRow<GameUI::UIComponent> frames_{this, "Panel{0}", 2, 1};
        GameUI::CtlRow<GameUI::UIText> texts_{this, "Price{0}", 2, 1};
        GameUI::CtlRow<GameUI::UIImage> images_{this, "Image{0}", 2, 1};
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
        const Person& Shown() const { return *Entry(panel_.lsVerticalItem_); }
        std::string BuyTitle(const Person& shown) const;
        void OnBuyBtn();
        void OnOpenHeroInfoBtn();
        void BuyPet(const Person& shown);

        Ctl<GameUI::UIRawImage> ItemImage{this, "ItemImage"};
        Ctl<GameUI::UIText> NameText{this, "NameText"}, PetName{this, "PetName"}, buyTitle{this, "buyTitle"};
        Ctl<GameUI::UIImage> TagImg{this, "TagImg"}, PetImage{this, "PetImage"}, PetBg{this, "PetBg"};
        Ctl<GameUI::UIComponent> HeroSkinBg{this, "HeroSkinBg"};
        Ctl<GameUI::UIButton> BuyButton{this, "BuyButton",
                                        GameUI::click<&LobbyHorizontalItemBusiness::OnBuyBtn>},
            OpenHeroInfoBtn{this, "OpenHeroInfoBtn",
                            GameUI::click<&LobbyHorizontalItemBusiness::OnOpenHeroInfoBtn>};
        This& panel_;
    };

    class LobbyRecommendPropItemBusiness final : public RecommendedRow {
    public:
        explicit LobbyRecommendPropItemBusiness(This& panel)
            : RecommendedRow("orgPrice", "Text"), panel_(panel) {}
        void OnRefresh() override;

    private:
        const ShopItem& Shown() const { return *Entry(panel_.lsPropItem_); }
        void OnBuyBtn();

        Ctl<GameUI::UIImage> ItemImage{this, "ItemImage"}, ItemBigImage{this, "ItemBigImage"};
        Ctl<GameUI::UIText> NameText{this, "NameText"}, limitCount{this, "limitCount"}, Word{this, "Word"};
        Ctl<GameUI::UIComponent> HasImage{this, "HasImage"};
        Ctl<GameUI::UIButton> BuyBtn{this, "BuyBtn",
                                     GameUI::click<&LobbyRecommendPropItemBusiness::OnBuyBtn>};
        This& panel_;
    };

    Ctl<GameUI::UIPage> Page{this, "Page"};
    Ctl<GameUI::UIList> PageContent{this, "PageContent", GameUI::rows<LobbyAdvertisePageItemBusiness>},
        HorizontalList{this, "HorizontalList", GameUI::rows<LobbyHorizontalItemBusiness>},
        VerticalList{this, "VerticalList", GameUI::rows<LobbyRecommendPropItemBusiness>};

    void OnShow() override;
    void OnHide() override;
    void Fill();
    void OnTimerTickCallBack();
    void OnTouchDown(const Gesture&);
    void OnTouchUp(const Gesture&);
    void OpenURL(const std::string& url);

    std::vector<Person> lsVerticalItem_;
    std::vector<ShopItem> lsPropItem_;
    Ref<ITimer> timer_;
    enum ShowState { ZeroToFinal, FinalToZero } showState_ = ZeroToFinal;
};
