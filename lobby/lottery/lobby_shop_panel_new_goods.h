#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/actors/ui_hero_skill_view.h"
#include "lobby/lottery/lobby_new_guy.h"
#include "lobby/lottery/new_goods.h"
#include "lobby/select/arena_hero_view.h"
#include "lobby/shop/tabs/look.h"

struct ArenaSelectDescArgs;

namespace GameUI {
// The shop's new goods: one hero and one skin, to be bought or won on a wheel of prizes; and all heroes and
// skins that are sold for fragments.
class LobbyShopPanelNewGoods final : public UIPanelBusinessBase {
    using This = LobbyShopPanelNewGoods;

    struct Kind;   // hero or skin

    struct Featured {   // what differs between the hero's tab and the skin's
        Featured(This* panel, const Kind& kind);
        void SetActive(bool active);
        const Kind& kind;
        Ctl<UIButton> buyButton, oneButton, fiveButton;   // `fiveButton`: five turns at once
        Ctl<UIText> leftText, onePriceText, fivePriceText;
        Ctl<UIComponent> priceType;
        std::optional<Look> look;
    };

    struct LobbyHeroChipUIlistBusiness final : PanelRow<This> {   // sold for fragments
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnClickBuyButton();
        void SendBuyHeroSkinData();
        Ctl<UIRawImage> itemImage{this, "ItemImage"};
        Ctl<UIText> nameText{this, "NameText"}, ownText{this, "OwnText"}, wayText{this, "WayText"},
            priceText{this, "Text"}, buyTitleText{this, "BuyTitleText"};
        Ctl<UIImage> chipTypeImage{this, "Image"}, tagImage{this, "TagImg"};
        Ctl<UIComponent> priceComponent{this, "Price"};
        Ctl<UIButton> buyButton{this, "BuyButton", click<&LobbyHeroChipUIlistBusiness::SendBuyHeroSkinData>},
            openInfoButton{this, "OpenInfoBtn", click<&LobbyHeroChipUIlistBusiness::OnClickBuyButton>};
    };

    Ctl<UIRadioGroup> typeToggle{this, "TypeToggle", keys("NewHero", "NewSkin", "HeroChip", "SkinChip"),
                                 click<&This::OnToggleNewGoods>};
    Ctl<UIComponent> newHeroSkinPanel{this, "NewHeroSkinPanel"}, heroListView{this, "GoodsView"},
        skinListView{this, "SkinView"};
    Ctl<UIList> heroChipList{this, "mList", rows<LobbyHeroChipUIlistBusiness>},
        skinChipList{this, "SkinContent", rows<LobbyHeroChipUIlistBusiness>};
    static const Kind Hero, Skin;
    Featured hero_{this, Hero}, skin_{this, Skin};
    Ctl<UIButton> priceHeroButton{this, "PriceHeroBtn", click<&This::OnBuyHero>};
    Ctl<UIComponent> priceFramePanel{this, "PriceFrame"}, priceHeroPanel{this, "PriceHeroPanel"},
        price1{this, "Price1"}, price3{this, "Price3"}, orText{this, "OrText"};
    Ctl<UIText> buyCoinText{this, "BuyCoinTxt"}, diamondText{this, "DiamondTxt"}, chipText{this, "ChipTxt"};

    // The four prizes, in the wheel's order.
    struct Prize {
        Ctl<UIImage> icon;
        Ctl<UIText> nameText;
    } prizes_[4] = {{{this, "HeroImage"}, {this, "HeroNameText"}},
                    {{this, "HeroChipImage"}, {this, "HeroChipText"}},
                    {{this, "SkinChipImage"}, {this, "SkinChipImageText"}},
                    {{this, "SkinImage"}, {this, "SkinImageText"}}};
    Ctl<UIComponent> bgImage{this, "BgImage"}, heroPicture{this, "HeroPicture"};
    Ctl<UIHeroSkillView> heroSkillView{this, "heroSkillView"};

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnEnd() override { whileStarted_.Clear(); }
    void OnToggleNewGoods(UIRadio& radio);
    void QueryGoods() const;
    void OnQueryStoreData(GoodsType store);
    void ShowGoods(Featured& featured);
    void RefreshSign();
    void ShowChips();
    void OnOwnershipChanged();
    void OnRefreshChipNumber();
    void OnBuy();
    void OnBuyHero();   // the hero of the skin on display
    void OnSkill(const ArenaSelectDescArgs& skill);
    void HideSkillDesc() { heroSkillView->Hide(); }

    Featured* ShownFeatured() {   // null on the tabs for fragments
        return tab_ == NewMallType::Hero ? &hero_ : tab_ == NewMallType::Skin ? &skin_ : nullptr;
    }

    LobbyNewGuy* Wheel() const { return bgImage->Owner().Get<LobbyNewGuy>(); }
    int DrawsLeft(const Featured& featured) const;
    void ShowRotaryOldView();
    void RefreshDraws();
    void OnOne() { SendNewStoreLottery(LotteryNumber::ONE); }
    void OnFive() { SendNewStoreLottery(LotteryNumber::FIVE); }
    void SendNewStoreLottery(LotteryNumber number);
    void ShowRotaryAward();
    void Spin();
    float AngleOf(const NewRewardRotaryData& reward) const;
    void RotateEnd();
    void FinishDraw();
    void CloseUIRotateEnd();
    void Release();

    NewMallType tab_ = NewMallType::Hero;
    std::vector<Look> looks_;   // what is sold for fragments on this tab
    const Ref<ArenaHeroView> view_ =
        make<ArenaHeroView>(ArenaHeroView::Names{"HeroPicture", "OccuImage", "talentSkillImage"});
    bool isDrawing_ = false;   // from a draw until the wheel has shown all prizes
    int targetPrize_ = -1;     // -1: none
    float angle_ = 0;          // the angle to turn to
    Subscriptions whileStarted_;
};
}   // namespace GameUI
