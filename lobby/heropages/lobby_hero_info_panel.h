/*
 * Keeps the controls and the state of the hero screen in one class, with nested types for the skin
 * cards and the attribute rows. Both nested types read the panel's members, so a list has to be
 * stored before its view is filled: skins_ before the cards, special_ before the rows. parameter_
 * and heroIdIndex_ say which hero is browsed, skinItemData_ which skin is centred, and shopItem_
 * whose price is shown. These change at different moments while the player turns to another hero,
 * so code that combines them must check that they belong together.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/effects/ui_exhibition_image.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_3d_scroll_view.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/touch/ui_gesture.h"
#include "core/ui/touch/ui_long_press_button.h"
#include "lobby/actors/ui_hero_skill_view.h"
#include "lobby/heroes/hero_info_panel_parameter.h"
#include "lobby/shop/price_views.h"
#include "lobby/shop/shop_items.h"

class SummonerUserHero;

namespace GameUI {
// Everything about a hero: picture, skins, skills, the player's mastery, and the price of the hero or a skin.
// The player can browse the heroes or skins that the screen was opened with.
class LobbyHeroInfoPanel final : public UIPanelBusinessBase {
    using This = LobbyHeroInfoPanel;

    // A skin's card. The one in the middle is selected.
    struct LobbyHeroSkinIndex final : UI3DItemBusiness {
        explicit LobbyHeroSkinIndex(This& panel) : panel(panel) {}
        void OnRefresh(Object*) override;

        // What a card says below its skin. An empty text with canPutOn set means that the button
        // takes the place of the text.
        struct Tip {
            std::string text;
            bool canPutOn = false;
        };

        // An empty optional is reported as an error, whereas a Tip with an empty text is a normal
        // result.
        std::optional<Tip> TipOf(const SkinItemData& skin, const SummonerUserHero& hero) const;
        void OnClickPutOnSkin();
        This& panel;
        // Set by OnRefresh and kept for the click on the button, which comes later. It is 0 until
        // the first refresh.
        int skinId = 0;
        Ctl<UIText> skinNameText{this, "SkinNameText"}, classicsHeadText{this, "HeadText"},
            classicsNameText{this, "NameText"}, tipText{this, "TipText"};
        Ctl<UIComponent> classicsName{this, "ClassicsName"}, tagContent{this, "TagContent"};
        Ctl<UIRawImage> skinImage{this, "SkinImage"};
        Ctl<UIImage> tagImage{this, "TagImg"};
        Ctl<UIButton> putOnButton{this, "PutOnButton", click<&LobbyHeroSkinIndex::OnClickPutOnSkin>};
    };

    struct SkinSpecialAttrListBusiness final : PanelRow<This> {   // what is special about a skin
        using PanelRow::PanelRow;
        void OnRefresh() override;
        Ctl<UIImage> headImage{this, "HeadImg"};
        Ctl<UIText> descriptionText{this, "DesText"};
    };

    // The hero.
    Ctl<UIComponent> leftPanel{this, "comLeftPanel"}, rightPanel{this, "comRightPanel"};
    // heroDescText gets the hero's name in white, not a description. The two position texts are
    // moved to its right according to its width, and the first of them repeats the text of
    // posNameText.
    Ctl<UIText> posNameText{this, "txtPosName"}, heroNameText{this, "txtNameHero"},
        heroDescText{this, "txtHeroDes"}, fixedPosText1{this, "comFixPos1"},
        fixedPosText2{this, "comFixPos2"}, wayText{this, "WayText"};
    Ctl<UIImage> occuImage{this, "imgOccu"}, wayImage{this, "WayImage"};
    // The four attributes contain an element named "Star", whose fill shows the value. messageBase
    // and messageSpecial take turns, depending on whether the skin has special attributes.
    Ctl<UIComponent> defenseAttri{this, "defenseAttri"}, atkAttri{this, "atkAttri"},
        magicAttri{this, "magicAttri"}, diffAttri{this, "diffAttri"}, messageBase{this, "MsgBase"},
        messageSpecial{this, "MsgSpecial"};
    Ctl<UIText> skilledValueText{this, "txtMastryValue"}, skilledNameText{this, "txtMastryName"},
        skilledLevelText{this, "txtMastryLevel"};
    Ctl<UIImage> skilledImage{this, "imgMastryIco"};
    Ctl<UIButton> preButton{this, "btnPre", click<&This::OnTurn<-1>>},
        nextButton{this, "btnNext", click<&This::OnTurn<1>>},
        openStoryButton{this, "btnOpenStory", click<&This::OnClickOpenStoryPanel>},
        equipButton{this, "EquipButton", click<&This::OnClickEquipPanel>},
        backButton{this, "btnBack", click<&This::OnClickBackButton>},
        campWillButton{this, "BtnCampWill", click<&This::OnBtnCampWillClick>};
    // Skills; the last one is the hero's passive skill.
    static constexpr int skills = 4;
    CtlRow<UIImage> skillImages{this, "imgSkill{0}", skills, 1};
    // One entry more than the images and buttons: skillNames[4] belongs to the passive skill,
    // whose image and button are separate controls.
    CtlRow<UIText> skillNames{this, "SkillName{0}", skills + 1, 1};
    CtlRow<UILongPressButton> skillButtons{this, "btnSkill{0}", skills, 1};
    Ctl<UIImage> talentSkillImage{this, "talentSkillImage"};
    Ctl<UILongPressButton> talentSkillButton{this, "talentSkillBtn"};
    Ctl<UIComponent> skillDescPanel{this, "comSkillDes"};
    Ctl<UIHeroSkillView> skillView{this, "heroSkillView"};

    // Skins.
    Ctl<UI3DScrollView> skinScrollView{this, "3DSkinView"};
    // Shares its place with fx3DHero; one of the two is active once a skin has been selected.
    Ctl<UIRawImage> heroPicture{this, "imgHeroPic"};
    Ctl<UIExhibitionImage> fx3DHero{this, "3dheroFx"};
    Ctl<UICheckBox> check3DBox{this, "3dheroCheck", click<&This::OnCheckbox3DHero>};
    Ctl<UIList> skinSpecialAttrList{this, "SkinSpecialAttrList", rows<SkinSpecialAttrListBusiness>};
    Ctl<UIImage> expireTimeImage{this, "imgExpire"};
    Ctl<UIText> expireTimeText{this, "txtExpireTime"};

    // Prices of the hero or the skin.
    Ctl<UIComponent> priceItem{this, "PriceFrame"}, price{this, "comPrice"}, orText{this, "txtOr"},
        vip{this, "comVIP"};
    // The entries with the same index in frames, priceTexts, priceImages and originPrices form one
    // PriceFrame, so these rows must keep the same length.
    CtlRow<UIComponent> frames{this, "comPrice{0}", 2, 1};
    CtlRow<UIText> priceTexts{this, "txtPrice{0}", 2, 1}, originPrices{this, "originPriceText{0}", 2, 1};
    CtlRow<UIImage> priceImages{this, "Priceimg{0}", 2, 1};
    Ctl<UIText> getWayDescText{this, "txtGetWay"}, presentText{this, "txtPresent"};
    // presentButton and buyHeroButton share a handler, which always deals with the hero, even if a
    // skin's price is shown.
    Ctl<UIButton> lookButton{this, "btnLook", click<&This::OnClickBtnLook>},
        presentButton{this, "btnPricePre", click<&This::OnClickPriceButton>},
        buyHeroButton{this, "btnBuy", click<&This::OnClickPriceButton>},
        buySkinButton{this, "btnBuySkin", click<&This::OnBuySkin>},
        giveFriendButton{this, "btnGivFriend", click<&This::OnGiveFriends>},
        demandButton{this, "btnDamand", click<&This::OnDiamonds>};

    // The player's money.
    Ctl<UIText> goldText{this, "txtGold"}, diamondText{this, "txtDiamand"}, pebbleText{this, "textPebble"};
    Ctl<UIGesture> goldGesture{this, "GoldGesture"}, pebbleGesture{this, "PeebGesture"},
        diamondGesture{this, "DimensityGesture"};
    Ctl<UIComponent> goldAnchor{this, "GoldAnchor"}, pebbleAnchor{this, "PeebGoldAnchor"},
        diamondAnchor{this, "DimensityGoldAnchor"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnQueryStoreData();
    // The click handler has no argument, so the direction is part of the type: -1 for the previous
    // hero, 1 for the next.
    template <int Step> void OnTurn() { Turn(Step); }
    void Turn(int step);

    void SetHeroDataView();
    void SetFixedData();
    void SetMasteryData();
    void ShowSkills();
    template <int Index> void OnSkill() { OnClickOpenSkillDesPanel(Index); }
    // Takes 0 to 3 for the ordinary skills, and the value of skills for the passive one.
    void OnClickOpenSkillDesPanel(int index);
    void CloseSkillDesPanel();

    void CreateHeroSkinView();
    void OnRefreshHeroSkinData(int skinId);
    void ShowOwned();
    void OnRefreshHeroInfo();
    void OnCheckbox3DHero();
    void SwitchAttribution(int skinId);

    // Needs parameter_ to be set, as it uses the current hero's id without a check.
    void SetPriceView(bool isSkin);
    // Like SetSkinPriceView, it stores the goods in shopItem_ and returns false if the shop or the
    // lobby has no data; the caller must then leave shopItem_ alone.
    bool SetHeroPriceView();
    bool SetSkinPriceView();
    void SetPricePanelActive(bool hero, bool skin, bool prices);
    // Dereferences shopItem_ without a check, so it may be called only after one of the two price
    // functions has returned true.
    void SetGetWayState(bool owned);
    void OnClickPriceButton();
    void OnBuySkin();
    void OnGiveFriends();
    void OnClickBtnLook();

    void OnClickOpenStoryPanel();
    void OnClickEquipPanel();
    void OnClickBackButton();
    void OnBtnCampWillClick();
    void OnDiamonds();

    // The target text is a template argument, so one function serves three balances although the
    // listener passes just the amount.
    template <Ctl<UIText> LobbyHeroInfoPanel::* Text> void OnBalance(int amount) {
        (this->*Text)->SetText(std::to_string(amount));
    }

    // Item and anchor are fixed when the handler is bound, because a touch doesn't tell which
    // currency it belongs to.
    template <int Item, Ctl<UIComponent> LobbyHeroInfoPanel::* Anchor> void OnCurrencyDown() {
        ShowCurrency(Item, *(this->*Anchor));
    }

    void ShowCurrency(int item, const UIComponent& anchor);
    void OnCurrencyUp();
    const SummonerUserHero* HeroOfShownSkin() const;   // the hero whose skin is in the middle, owned or not

    // Empty until the screen is first opened with heroes, then kept between showings. Turn also
    // writes the browsed hero into it.
    std::optional<HeroInfoPanelParameter> parameter_;
    // Must match currHeroId in parameter_. It is also used for allSkins, which therefore has to
    // follow the order of allHeroes.
    int heroIdIndex_ = 0;   // index in parameter_
    // Null before the first hero is shown, and again if a hero is missing from the table.
    const HeroItemData* heroItemData_ = nullptr;
    std::optional<ShopItem> shopItem_;             // the goods whose price is shown
    std::vector<int> skins_;                       // the hero's skins
    // Stays on the previous hero's skin until a card of the new hero reports itself, so compare
    // its heroID before relying on it.
    const SkinItemData* skinItemData_ = nullptr;   // the skin in the middle
    // Differs from the skin in the middle while the hero's price is shown: then it is the hero's
    // default skin.
    const SkinItemData* special_ = nullptr;        // the skin whose special features are listed
    int waySkipId_ = 0;                            // leads to where the goods can be obtained
    bool isShowSkin_ = false;                      // whether the price is a skin's
    bool hasShopData_ = false;                     // the shop's data has arrived
    // Isn't reset on closing, so it has to be read together with whether the description is
    // active.
    int preDesIndex_ = -1;                         // the skill whose description was opened last
};
}   // namespace GameUI
