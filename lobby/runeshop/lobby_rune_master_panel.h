/*
 * Declares the draw screen: two sections with the same controls but different currencies, and
 * slots for the drawn runes. The sections hold no prices or limits themselves and read them from
 * the shared draw data whenever they are shown. The panel owns the sections, the running routine
 * and the animation flag.
 */
#pragma once
#include "core/ui/actions/ua_component.h"
#include "core/ui/effects/ui_clock_text.h"
#include "core/ui/effects/ui_fx_image.h"
#include "lobby/runes/pages/rune_rows.h"
#include "lobby/runes/rune_master.h"

namespace GameUI {
// Draws runes, one or five at once, for gold or pebbles.
class LobbyRuneMasterPanel final : public UIPanelBusinessBase {
    using This = LobbyRuneMasterPanel;
    using Type = RuneMasterBuyType;

    // One half of the screen. Its name is the prefix of its controls' names.
    struct Section {
        Section(This* panel, const std::string& name);
        void Show();
        void ShowFree();
        RuneMasterUIData& Data() const;
        // Not owned: the section is itself a member of this panel.
        This* const panel;
        const std::string name;
        // Chooses the price data and the red point of this half.
        const bool isGold;
        Ctl<UIText> freeTimeText, tipText, price1Text, price2Text, dayLimitText;
        Ctl<UIComponent> notFreeInfoLayer, isFreeInfoLayer;
        Ctl<UIButton> oneButton, tenButton;
    };

    // The slot's index picks the drawn id and also sets how long its effects wait.
    struct ResultSlot final : UIListItemBusiness {   // a rune that was drawn
        void OnRefresh() override;
        Ctl<UIImage> iconImage{this, "ImgIcon"};
        Ctl<UIText> nameText{this, "TxtName"}, levelText{this, "TxtLv"};
        Ctl<UIHyperText> attrText{this, "TxtAttr"};
        Ctl<UIFxImage> runeEff{this, "RuneEff"}, runeEffBg{this, "RuneEffBg"},
            runeEffLine{this, "RuneEffLine"};
    };

    // The order counts: OnDraw takes the first as gold and the second as pebbles.
    Section sections_[2] = {{this, "Gold"}, {this, "Money"}};
    Ctl<UIComponent> resultLayer{this, "ResultLayer"}, oneResult{this, "OneResult"},
        tenResult{this, "TenResult"};
    // Used for a single draw; a draw of five uses the row below.
    Ctl<UIListItem> resultLayerItem{this, "ResultLayerItem"};
    CtlRow<UIListItem> resultLayerItems{this, "ResultLayerItem_{0}", 5, 1};
    Ctl<UIFxImage> effectBg{this, "FxImgBg"}, frontEffect{this, "FxImgFront"};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnDraw(UIButton& button);
    void OnNothingDrawn();
    void OnState(bool hasResult);
    void OnTouch();
    void ShowMain();
    void ShowSections();
    void ShowFree();
    void ShowResult();
    void ShowReward();
    void BlockInput(bool block);
    // Static, so that ResultSlot, which has no pointer to the panel, can call it too.
    static void Play(UIFxImage& image, int effect);

    // Stopped before a new one is started, so at most one runs.
    RoutineId drawRoutine_{};
    // True only until the result appears, not until the reward window opens.
    bool isPlayingEff_ = false;
};
}   // namespace GameUI
