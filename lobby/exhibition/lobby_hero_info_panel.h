/*
 * Declares the hero screen, which the player can leaf through hero by hero or skin by skin. The
 * parameter and the index into it choose the hero; the skin cards then decide which skin is in the
 * middle, and the owned state, the picture, the special features and the price depend on it. The
 * price area serves both heroes and skins, so isShowSkin_ and shopItem_ have to describe the same
 * goods. The shop's data arrives separately, which shown_ records.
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

// A declaration is enough, because this header only uses references and pointers to the type.
class SummonerUserHero;

// Everything about a hero: picture, skins, skills, the player's mastery, and the price of the hero or a skin.
// The player can browse the heroes or skins that the screen was opened with.
class LobbyHeroInfoPanel final : public GameUI::UIPanelBusinessBase {
    // The class is outside GameUI, so this alias lets the members below write Ctl without the
    // namespace.
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyHeroInfoPanel;

    // A skin's card. The one in the middle is selected.
    struct LobbyHeroSkinIndex final : GameUI::UI3DItemBusiness {
        // The card keeps a reference to the panel, so it can reach the panel's state and must not
        // outlive it.
        explicit LobbyHeroSkinIndex(This& panel) : panel(panel) {}
        void OnRefresh(Object*) override;
        // What the card says about its skin, and whether the button to put it on belongs with that
        // text.
        struct Tip {
            std::string text;
            bool canPutOn = false;
        };
        // Empty if there is nothing to say about the skin. It is const and returns a value, so it
        // only works out the tip; showing it is left to the caller.
        std::optional<Tip> TipOf(const SkinItemData& skin, const SummonerUserHero& hero) const;
        void OnClickPutOnSkin();
        This& panel;
        int skinId = 0;
        Ctl<GameUI::UIText> skinNameText{this, "SkinNameText"}, classicsHeadText{this, "HeadText"},
            classicsNameText{this, "NameText"}, tipText{this, "TipText"};
        Ctl<GameUI::UIComponent> goClassicsName{this, "ClassicsName"}, TagContent{this, "TagContent"};
        Ctl<GameUI::UIRawImage> skinImage{this, "SkinImage"};
        Ctl<GameUI::UIImage> tagImg{this, "TagImg"};
        Ctl<GameUI::UIButton> putOnButton{this, "PutOnButton",
                                          GameUI::click<&LobbyHeroSkinIndex::OnClickPutOnSkin>};
    };
    struct SkinSpecialAttrListBusiness final : GameUI::UIListItemBusiness {   // what is special about a skin
        explicit SkinSpecialAttrListBusiness(This& panel) : panel(panel) {}
        void OnRefresh() override;
        This& panel;
        Ctl<GameUI::UIImage> headImg{this, "HeadImg"};
        Ctl<GameUI::UIText> descriptionText{this, "DesText"};
    };

    // The hero.
    Ctl<GameUI::UIComponent> m_leftPanel{this, "comLeftPanel"}, m_rightPanel{this, "comRightPanel"};
    Ctl<GameUI::UIText> posNameText{this, "txtPosName"}, heroNameText{this, "txtNameHero"},
        HeroDesText{this, "txtHeroDes"}, fixedPos1{this, "comFixPos1"}, fixedPos2{this, "comFixPos2"},
        m_WayText{this, "WayText"};
    Ctl<GameUI::UIImage> occuImage{this, "imgOccu"}, m_WayImage{this, "WayImage"};
    Ctl<GameUI::UIComponent> defenseAttri{this, "defenseAttri"}, atkAttri{this, "atkAttri"},
        magicAttri{this, "magicAttri"}, diffAttri{this, "diffAttri"}, msgBase{this, "MsgBase"},
        msgSpecial{this, "MsgSpecial"};
    Ctl<GameUI::UIText> skilledValue{this, "txtMastryValue"}, skilledName{this, "txtMastryName"},
        skilledLevel{this, "txtMastryLevel"};
    Ctl<GameUI::UIImage> SkilledImage{this, "imgMastryIco"};
    // The step is a template argument, since a click handler is named at compile time: OnTurn<-1>
    // and OnTurn<1> both end in Turn.
    Ctl<GameUI::UIButton> preButton{this, "btnPre", GameUI::click<&This::OnTurn<-1>>},
        nextButton{this, "btnNext", GameUI::click<&This::OnTurn<1>>},
        btnOpenStory{this, "btnOpenStory", GameUI::click<&This::OnClickOpenStoryPanel>},
        EquipButton{this, "EquipButton", GameUI::click<&This::OnClickEquipPanel>},
        btnBack{this, "btnBack", GameUI::click<&This::OnClickBackButton>},
        BtnCampWill{this, "BtnCampWill", GameUI::click<&This::OnBtnCampWillClick>};
    // Skills; the last one is the hero's passive skill.
    static constexpr int skills = 4;
    // {0} is replaced by a number that starts at 1, so the four images are imgSkill1 to imgSkill4.
    // The index in the row starts at 0.
    GameUI::CtlRow<GameUI::UIImage> skillImages{this, "imgSkill{0}", skills, 1};
    // One more than the images and buttons: SkillName5 belongs to the passive skill, whose image
    // and button are the separate talentSkill controls below.
    GameUI::CtlRow<GameUI::UIText> skillNames{this, "SkillName{0}", skills + 1, 1};
    GameUI::CtlRow<GameUI::UILongPressButton> skillButtons{this, "btnSkill{0}", skills, 1};
    Ctl<GameUI::UIImage> talentSkillImage{this, "talentSkillImage"};
    Ctl<GameUI::UILongPressButton> talentSkillBtn{this, "talentSkillBtn"};
    Ctl<GameUI::UIComponent> skillDesPanel{this, "comSkillDes"};
    Ctl<GameUI::UIHeroSkillView> skillView{this, "heroSkillView"};

    // Skins.
    Ctl<GameUI::UI3DScrollView> skinScrollView{this, "3DSkinView"};
    Ctl<GameUI::UIRawImage> heroPicture{this, "imgHeroPic"};
    Ctl<GameUI::UIExhibitionImage> fx3dHero{this, "3dheroFx"};
    Ctl<GameUI::UICheckBox> check3DBox{this, "3dheroCheck", GameUI::click<&This::OnCheckbox3DHero>};
    Ctl<GameUI::UIList> skinSpecialAttrList{this, "SkinSpecialAttrList",
                                            GameUI::rows<SkinSpecialAttrListBusiness>};
    Ctl<GameUI::UIImage> ExpireTimeImage{this, "imgExpire"};
    Ctl<GameUI::UIText> ExpireTimeText{this, "txtExpireTime"};

    // Prices of the hero or the skin.
    Ctl<GameUI::UIComponent> priceItem{this, "PriceFrame"}, price{this, "comPrice"}, orText{this, "txtOr"},
        vip{this, "comVIP"};
    // There is room for two prices, comPrice1 and comPrice2. The frames, texts, original prices
    // and images are parallel rows, so one index means the same price in each of them.
    GameUI::CtlRow<GameUI::UIComponent> frames{this, "comPrice{0}", 2, 1};
    GameUI::CtlRow<GameUI::UIText> priceTexts{this, "txtPrice{0}", 2, 1},
        originPrices{this, "originPriceText{0}", 2, 1};
    GameUI::CtlRow<GameUI::UIImage> priceImages{this, "Priceimg{0}", 2, 1};
    Ctl<GameUI::UIText> getWayDesText{this, "txtGetWay"}, presentText{this, "txtPresent"};
    // BtnPresent and buyHeroBtn share OnClickPriceButton, while a skin is bought through its own
    // button and OnBuySkin.
    Ctl<GameUI::UIButton> BtnLook{this, "btnLook", GameUI::click<&This::OnClickBtnLook>},
        BtnPresent{this, "btnPricePre", GameUI::click<&This::OnClickPriceButton>},
        buyHeroBtn{this, "btnBuy", GameUI::click<&This::OnClickPriceButton>},
        buySkinBtn{this, "btnBuySkin", GameUI::click<&This::OnBuySkin>},
        givFriendBtn{this, "btnGivFriend", GameUI::click<&This::OnGiveFriends>},
        btnDamand{this, "btnDamand", GameUI::click<&This::OnDiamonds>};

    // The player's money.
    Ctl<GameUI::UIText> textGold{this, "txtGold"}, textDimensity{this, "txtDiamand"},
        textPebble{this, "textPebble"};
    // Each currency has a gesture to be held and an anchor, the control handed to ShowCurrency
    // together with the item to explain.
    Ctl<GameUI::UIGesture> goldGesture{this, "GoldGesture"}, pebbleGesture{this, "PeebGesture"},
        diamondGesture{this, "DimensityGesture"};
    Ctl<GameUI::UIComponent> goldAnchor{this, "GoldAnchor"}, pebbleAnchor{this, "PeebGoldAnchor"},
        diamondAnchor{this, "DimensityGoldAnchor"};

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnQueryStoreData();
    // Turns the number in the template into an ordinary argument, so that the work is compiled
    // once in Turn.
    template <int Step> void OnTurn() { Turn(Step); }
    void Turn(int step);

    void SetHeroDataView();
    void SetFixedData();
    void SetMasteryData();
    void ShowSkills();
    // Gives each skill button a handler without arguments; the index is fixed where the handler is
    // bound.
    template <int Index> void OnSkill() { OnClickOpenSkillDesPanel(Index); }
    void OnClickOpenSkillDesPanel(int index);
    void CloseSkillDesPanel();

    void CreateHeroSkinView();
    void OnRefreshHeroSkinData(int skinId);
    void ShowOwned();
    void OnRefreshHeroInfo();
    void OnCheckbox3DHero();
    void SwitchAttribution(int skinId);

    void SetPriceView(bool isSkin);
    bool SetHeroPriceView();
    bool SetSkinPriceView();
    // The three flags are independent, so every call has to decide about the hero's part, the
    // skin's part and the prices together.
    void SetPricePanelActive(bool hero, bool skin, bool prices);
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
    // One listener for all balances: the template argument says which text receives the amount.
    // The second int is part of the signature and is ignored.
    template <Ctl<GameUI::UIText> LobbyHeroInfoPanel::* Text> void OnBalance(int amount, int) {
        (this->*Text)->SetText(std::to_string(amount));
    }
    // Binds a currency's item and its anchor at compile time, so one function serves gold, pebbles
    // and diamonds.
    template <int Item, Ctl<GameUI::UIComponent> LobbyHeroInfoPanel::* Anchor> void OnCurrencyDown() {
        ShowCurrency(Item, *(this->*Anchor));
    }
    void ShowCurrency(int item, const GameUI::UIComponent& anchor);
    void OnCurrencyUp();
    // Returns a pointer, so check for null before using it.
    const SummonerUserHero* Owned() const;   // the hero whose skin is in the middle

    std::optional<HeroInfoPanelParameter> parameter_;
    // Means something only while parameter_ holds a value, and must stay within its list.
    int heroIdIndex_ = 0;   // index in parameter_
    // This and the two skin pointers below don't own what they point to. They are null until
    // chosen, so code that can run before that has to check them.
    const HeroItemData* heroItemData_ = nullptr;
    std::optional<ShopItem> shopItem_;             // the goods whose price is shown
    std::vector<int> skins_;                       // the hero's skins
    const SkinItemData* skinItemData_ = nullptr;   // the skin in the middle
    const SkinItemData* special_ = nullptr;        // the skin whose special features are listed
    // Starts at 0, before any goods have set it.
    int GetWayId_ = 0;                             // leads to where the goods can be obtained
    bool isShowSkin_ = false;                      // whether the price is a skin's
    bool shown_ = false;                           // the shop's data has arrived
    // Starts at -1, which is no valid index, so the first skill opened always differs from it.
    int preDesIndex_ = -1;                         // the skill whose description was opened last
};
