/*
 * Declares the panels for browsing, choosing and buying announcer packs. LobbyVoicePanel owns the
 * list and the index of the chosen pack, and its rows write that index and call back into the
 * panel, so the row type is nested and reads the panel's private members. LobbyShopBuyVoicePanel
 * shares no fields with it and receives the pack's id through the packs manager. Controls are
 * bound by name to the parts of the layout, so the strings must match it.
 */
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

    // Draws one pack and handles taps on it. The row stores no pack; it finds it through the panel
    // by its own index, so it must be refreshed when the list changes.
    class VoiceListItemBusiness final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        // A tap anywhere on the row does the same as its buy button: it chooses the pack and plays
        // a sample, even outside the shop.
        void OnClick() override { OnClickBuyBtn(); }

    private:
        void ShowSign(const VoiceData& pack);
        void ShowPrice(const VoiceData& pack);
        void OnClickBuyBtn();
        void OnGiveClick();

        Ctl<UIImage> cardImage{this, "imgCard"}, signImage{this, "imgSign"};
        Ctl<UIText> signText{this, "txtSign"}, stateText{this, "txtState"}, expireText{this, "txtExpire"},
            priceText{this, "txtPrice"}, voiceNameText{this, "VoiceName"}, buyTitleText{this, "buyTitleText"};
        Ctl<UIComponent> selectImage{this, "imgSelect"}, activeImage{this, "Image_Active"},
            priceBg{this, "PriceBg"};
        Ctl<UIComponent> priceArea{this, "priceArea"}, originalPriceView{this, "originalPriceView"};
        Ctl<UIText> originalPriceText{this, "originalPriceText"};
        Ctl<UIComponent> panelGiveAndBuyButton{this, "BtnPanelGiveAndBuy"};
        Ctl<UIButton> buyButton{this, "BtnBuy", click<&VoiceListItemBusiness::OnClickBuyBtn>},
            giveButton{this, "BtnGive", click<&VoiceListItemBusiness::OnGiveClick>};
    };

    Ctl<UIList> listContent{this, "ListContent", rows<VoiceListItemBusiness>};
    Ctl<UIComponent> spriteSet{this, "spriteSet"};   // the icons, ordered by state
    Ctl<UIText> nameText{this, "NameText"}, descText{this, "DesText"}, priceText{this, "Price"},
        originalPriceText{this, "originalPriceText"};
    Ctl<UIComponent> rightPanel{this, "RightPanel"}, price1{this, "Price1"},
        originalPriceView{this, "originalPriceView"};
    Ctl<UIButton> buyButton{this, "BuyButton", click<&This::OnClickBuyButton>},
        useButton{this, "UseButton", click<&This::OnClickUseButton>};
    Ctl<UITransformers> transformers{this, "uiTransformers"};

    void OnShow() override;
    void Fill();
    void ShowSelected();
    void OnClickBuyButton();
    void OnClickUseButton();
    // Null when the index is outside allVoiceItem_ or the manager has no such pack.
    VoiceData* PackAt(int index) const;

    // Replaced as a whole by Fill; rows and selectedIndex_ refer to positions in it.
    std::vector<int> allVoiceItem_;   // ids
    // Worked out anew at each OnShow, before the list is filled, because rows depend on it for
    // their texts and prices.
    bool isVoiceShop_ = false;
    // A position in allVoiceItem_, not an id. Fill moves it along with its pack when the order
    // changes.
    int selectedIndex_ = 0;
};

// The tabs around LobbyVoicePanel, in the shop and elsewhere: voices, eye skins.
class LobbyVoiceTabPanel final : public UIPanelBusinessBase {
    // Each key pairs a tab with the panel it opens. OnTab compares against the key "Voice", so the
    // two must change together.
    Ctl<UITab> radioGroup{this, "RadioGroup", keys("Voice=LobbyVoicePanel_Shop", "EyeSkin=LobbyShopEyePanel"),
                          click<&LobbyVoiceTabPanel::OnTab>};
    void OnTab(UIRadio& tab);
};

// Asks whether the player buys a pack.
class LobbyShopBuyVoicePanel final : public UIPanelBusinessBase {
    Ctl<UIText> nameText{this, "NameText"}, descText{this, "DesText"}, priceText{this, "txtPrice"};
    Ctl<UIImage> itemImage{this, "ItemImage"}, buyButtonImage{this, "BuyBtnImage"};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&LobbyShopBuyVoicePanel::CloseUI>},
        buyButton{this, "BuyButton", click<&LobbyShopBuyVoicePanel::OnBuy>};

    void OnShow() override;
    void OnBuy();
    void OnPacks();
    // Empty unless OnShow found the pack and its table row. OnBuy and OnPacks test it before
    // anything else.
    std::optional<VoiceData> pack_;
};
}   // namespace GameUI
