#pragma once
#include "core/panels/panel.h"
#include "core/panels/parts/ui_transformers.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/shop/voices/lobby_voice_packages_manager.h"

namespace GameUI {
// The voice packs: in the shop to buy them, elsewhere to choose the one to use.
class LobbyVoicePanel final : public UIPanelBusinessBase {
    using This = LobbyVoicePanel;

    class VoiceListItemBusiness final : public UIListItemBusiness {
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

        Ctl<UIImage> imgCard{this, "imgCard"}, imgSign{this, "imgSign"};
        Ctl<UIText> txtSign{this, "txtSign"}, txtState{this, "txtState"}, txtExpire{this, "txtExpire"},
            txtPrice{this, "txtPrice"}, VoiceName{this, "VoiceName"}, buyTitleText{this, "buyTitleText"};
        Ctl<UIComponent> imgSelect{this, "imgSelect"}, Image_Active{this, "Image_Active"},
            PriceBg{this, "PriceBg"};
        Ctl<UIComponent> priceArea{this, "priceArea"}, originalPriceView{this, "originalPriceView"};
        Ctl<UIText> originalPriceText{this, "originalPriceText"};
        Ctl<UIComponent> BtnPanelGiveAndBuy{this, "BtnPanelGiveAndBuy"};
        Ctl<UIButton> BtnBuy{this, "BtnBuy", click<&VoiceListItemBusiness::OnClickBuyBtn>},
            BtnGive{this, "BtnGive", click<&VoiceListItemBusiness::OnGiveClick>};
        This& panel_;
    };

    Ctl<UIList> ListContent{this, "ListContent", rows<VoiceListItemBusiness>};
    Ctl<UIComponent> spriteSet{this, "spriteSet"};   // the icons, ordered by state
    Ctl<UIText> NameText{this, "NameText"}, DesText{this, "DesText"}, Price{this, "Price"},
        originalPriceText{this, "originalPriceText"};
    Ctl<UIComponent> RightPanel{this, "RightPanel"}, Price1{this, "Price1"},
        originalPriceView{this, "originalPriceView"};
    Ctl<UIButton> BuyButton{this, "BuyButton", click<&This::OnClickBuyButton>},
        UseButton{this, "UseButton", click<&This::OnClickUseButton>};
    Ctl<UITransformers> uiTransformers{this, "uiTransformers"};

    void OnShow() override;
    void Fill();
    void ShowSelected();
    void OnClickBuyButton();
    void OnClickUseButton();
    VoiceData* At(int index) const;

    std::vector<int> allVoiceItem_;   // ids
    bool isVoiceShop_ = false;
    int selectedIndex_ = 0;
};

// The tabs around LobbyVoicePanel, in the shop and elsewhere: voices, eye skins.
class LobbyVoiceTabPanel final : public UIPanelBusinessBase {
    Ctl<UITab> RadioGroup{this, "RadioGroup", keys("Voice=LobbyVoicePanel_Shop", "EyeSkin=LobbyShopEyePanel"),
                          click<&LobbyVoiceTabPanel::OnTab>};
    void OnTab(UIRadio& tab);
};

// Asks whether the player buys a pack.
class LobbyShopBuyVoicePanel final : public UIPanelBusinessBase {
    Ctl<UIText> NameText{this, "NameText"}, DesText{this, "DesText"}, txtPrice{this, "txtPrice"};
    Ctl<UIImage> ItemImage{this, "ItemImage"}, BuyBtnImage{this, "BuyBtnImage"};
    Ctl<UIButton> CloseButton{this, "CloseButton", click<&LobbyShopBuyVoicePanel::CloseUI>},
        BuyButton{this, "BuyButton", click<&LobbyShopBuyVoicePanel::OnBuy>};

    void OnShow() override;
    void OnBuy();
    void OnPacks();
    std::optional<VoiceData> pack_;
};
}   // namespace GameUI
