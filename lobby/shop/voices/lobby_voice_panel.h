#pragma once
#include "core/panels/panel.h"
#include "core/panels/parts/ui_transformers.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/shop/voices/lobby_voice_packages_manager.h"

// The voice packs: in the shop to buy them, elsewhere to choose the one to use.
class LobbyVoicePanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyVoicePanel;

    class VoiceListItemBusiness final : public GameUI::UIListItemBusiness {
    public:
        explicit VoiceListItemBusiness(This& panel) : panel_(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        void OnClick() override { OnClickBuyBtn(); }

    private:
        void ShowSign(const VoiceData& pack);
        void ShowPrice(const VoiceData& pack);
        void OnClickBuyBtn();
        void OnGiveClick();

        Ctl<GameUI::UIImage> imgCard{this, "imgCard"}, imgSign{this, "imgSign"};
        Ctl<GameUI::UIText> txtSign{this, "txtSign"}, txtState{this, "txtState"},
            txtExpire{this, "txtExpire"}, txtPrice{this, "txtPrice"}, VoiceName{this, "VoiceName"},
            buyTitleText{this, "buyTitleText"};
        Ctl<GameUI::UIComponent> imgSelect{this, "imgSelect"}, Image_Active{this, "Image_Active"},
            PriceBg{this, "PriceBg"};
        Ctl<GameUI::UIComponent> priceArea{this, "priceArea"}, originalPriceView{this, "originalPriceView"};
        Ctl<GameUI::UIText> originalPriceText{this, "originalPriceText"};
        Ctl<GameUI::UIComponent> BtnPanelGiveAndBuy{this, "BtnPanelGiveAndBuy"};
        Ctl<GameUI::UIButton> BtnBuy{this, "BtnBuy", GameUI::click<&VoiceListItemBusiness::OnClickBuyBtn>},
            BtnGive{this, "BtnGive", GameUI::click<&VoiceListItemBusiness::OnGiveClick>};
        This& panel_;
    };

    Ctl<GameUI::UIList> ListContent{this, "ListContent", GameUI::rows<VoiceListItemBusiness>};
    Ctl<GameUI::UIComponent> spriteSet{this, "spriteSet"};   // the icons, ordered by state
    Ctl<GameUI::UIText> NameText{this, "NameText"}, DesText{this, "DesText"}, Price{this, "Price"},
        originalPriceText{this, "originalPriceText"};
    Ctl<GameUI::UIComponent> RightPanel{this, "RightPanel"}, Price1{this, "Price1"},
        originalPriceView{this, "originalPriceView"};
    Ctl<GameUI::UIButton> BuyButton{this, "BuyButton", GameUI::click<&This::OnClickBuyButton>},
        UseButton{this, "UseButton", GameUI::click<&This::OnClickUseButton>};
    Ctl<GameUI::UITransformers> uiTransformers{this, "uiTransformers"};

    void OnShow() override;
    void Fill();
    void ShowSelected();
    void OnClickBuyButton();
    void OnClickUseButton();
    VoiceData* At(int index) const;

    std::vector<int> allVoiceItem_;   // ids
    bool isVoiceShop_ = false;
    int CurrentSelectIndex_ = 0;
};

// The tabs around LobbyVoicePanel, in the shop and elsewhere: voices, eye skins.
class LobbyVoiceTabPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UITab> RadioGroup{
        this, "RadioGroup", GameUI::keys("Voice=LobbyVoicePanel_Shop", "EyeSkin=LobbyShopEyePanel"),
        GameUI::click<&LobbyVoiceTabPanel::OnTab>};
    void OnTab(GameUI::UIRadio& tab);
};

// Asks whether the player buys a pack.
class LobbyShopBuyVoicePanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    Ctl<GameUI::UIText> NameText{this, "NameText"}, DesText{this, "DesText"}, txtPrice{this, "txtPrice"};
    Ctl<GameUI::UIImage> ItemImage{this, "ItemImage"}, BuyBtnImage{this, "BuyBtnImage"};
    Ctl<GameUI::UIButton> CloseButton{this, "CloseButton", GameUI::click<&LobbyShopBuyVoicePanel::CloseUI>},
        BuyButton{this, "BuyButton", GameUI::click<&LobbyShopBuyVoicePanel::OnBuy>};

    void OnShow() override;
    void OnBuy();
    void OnPacks();
    std::optional<VoiceData> pack_;
};
