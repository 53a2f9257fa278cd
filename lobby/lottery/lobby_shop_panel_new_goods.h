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

// The shop's new goods: one hero and one skin, to be bought or won on a wheel of prizes; and all heroes and
// skins that are sold for fragments.
class LobbyShopPanelNewGoods final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyShopPanelNewGoods;

    struct Kind;        // hero or skin
    struct Featured {   // what differs between the hero's tab and the skin's
        Featured(This* panel, const Kind& kind);
        void SetActive(bool active);
        const Kind& kind;
        Ctl<GameUI::UIButton> buy, one, five;   // `five`: five turns at once
        Ctl<GameUI::UIText> left, onePrice, fivePrice;
        Ctl<GameUI::UIComponent> priceType;
        std::optional<Look> look;
    };
    struct LobbyHeroChipUIlistBusiness final : GameUI::UIListItemBusiness {   // sold for fragments
        explicit LobbyHeroChipUIlistBusiness(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnClickBuyButton();
        void SendBuyHeroSkinData();
        This& panel;
        Ctl<GameUI::UIRawImage> ItemImage{this, "ItemImage"};
        Ctl<GameUI::UIText> NameText{this, "NameText"}, OwnText{this, "OwnText"}, WayText{this, "WayText"},
            PriceText{this, "Text"}, buyTitleText{this, "BuyTitleText"};
        Ctl<GameUI::UIImage> ChipTypeImage{this, "Image"}, tagImage{this, "TagImg"};
        Ctl<GameUI::UIComponent> priceComponent{this, "Price"};
        Ctl<GameUI::UIButton> BuyButton{this, "BuyButton",
                                        GameUI::click<&LobbyHeroChipUIlistBusiness::SendBuyHeroSkinData>},
            OpenInfoBtn{this, "OpenInfoBtn", GameUI::click<&LobbyHeroChipUIlistBusiness::OnClickBuyButton>};
    };

    Ctl<GameUI::UIRadioGroup> TypeToggle{this, "TypeToggle",
                                         GameUI::keys("NewHero", "NewSkin", "HeroChip", "SkinChip"),
                                         GameUI::click<&This::OnToggleNewGoods>};
    Ctl<GameUI::UIComponent> NewHeroSkinPanel{this, "NewHeroSkinPanel"}, HeroListView{this, "GoodsView"},
        SkinListView{this, "SkinView"};
    Ctl<GameUI::UIList> mHeroChipList{this, "mList", GameUI::rows<LobbyHeroChipUIlistBusiness>},
        mSkinChipList{this, "SkinContent", GameUI::rows<LobbyHeroChipUIlistBusiness>};
    static const Kind Hero, Skin;
    Featured hero_{this, Hero}, skin_{this, Skin};
    Ctl<GameUI::UIButton> PriceHeroBtn{this, "PriceHeroBtn", GameUI::click<&This::OnBuyHero>};
    Ctl<GameUI::UIComponent> PriceFramePanel{this, "PriceFrame"}, PriceHeroPanel{this, "PriceHeroPanel"},
        Price1{this, "Price1"}, Price3{this, "Price3"}, OrText{this, "OrText"};
    Ctl<GameUI::UIText> BuyCoinTxt{this, "BuyCoinTxt"}, DiamondTxt{this, "DiamondTxt"},
        chipText{this, "ChipTxt"};
    // The four prizes, in the wheel's order.
    struct Prize {
        Ctl<GameUI::UIImage> icon;
        Ctl<GameUI::UIText> name;
    } prizes_[4] = {{{this, "HeroImage"}, {this, "HeroNameText"}},
                    {{this, "HeroChipImage"}, {this, "HeroChipText"}},
                    {{this, "SkinChipImage"}, {this, "SkinChipImageText"}},
                    {{this, "SkinImage"}, {this, "SkinImageText"}}};
    Ctl<GameUI::UIComponent> BgImage{this, "BgImage"}, heroPicture{this, "HeroPicture"};
    Ctl<GameUI::UIHeroSkillView> heroSkillView{this, "heroSkillView"};

    void OnInit(GameUI::UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnEnd() override { whileStarted_.Clear(); }
    void OnToggleNewGoods(GameUI::UIRadio& radio);
    void GetQueryShopStoreItemData() const;
    void OnQueryStoreData(GoodsType store);
    void ShowGoods(Featured& featured);
    void RefreshSign();
    void ShowChips();
    void OnOwnershipChanged();
    void OnRefreshChipNumber();
    void OnBuy();
    void OnBuyHero();   // the hero of the skin on display
    void ShowSkillDesc(const ArenaSelectDescArgs& skill);
    void HideSkillDesc() { heroSkillView->Hide(); }

    Featured* Shown() {   // null on the tabs for fragments
        return CurTabType == NewMallType::Hero ? &hero_ : CurTabType == NewMallType::Skin ? &skin_ : nullptr;
    }
    LobbyNewGuy* Wheel() const { return BgImage->Owner().Get<LobbyNewGuy>(); }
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

    NewMallType CurTabType = NewMallType::Hero;
    std::vector<Look> lsShopClipItem;   // what is sold for fragments on this tab
    const Ref<GameUI::ArenaHeroView> view_ = make<GameUI::ArenaHeroView>(
        GameUI::ArenaHeroView::Names{"HeroPicture", "OccuImage", "talentSkillImage"});
    bool waits_ = false;      // from a draw until the wheel has shown all prizes
    int spinning_ = -1;       // the prize that the wheel turns to; -1: none
    float newShopAngle = 0;   // the angle to turn to
    Subscriptions whileStarted_;
};
