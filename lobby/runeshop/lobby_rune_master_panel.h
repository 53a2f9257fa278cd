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
        This* const panel;
        const std::string name;
        const bool gold;
        Ctl<UIText> TxtFreeTime, TxtTip, TxtPrice1, TxtPrice2, TxtDayLimit;
        Ctl<UIComponent> NotFreeInfoLayer, IsFreeInfoLayer;
        Ctl<UIButton> BtnOne, BtnTen;
    };
    struct ResultSlot final : UIListItemBusiness {   // a rune that was drawn
        void OnRefresh() override;
        Ctl<UIImage> ImgIcon{this, "ImgIcon"};
        Ctl<UIText> TxtName{this, "TxtName"}, TxtLv{this, "TxtLv"};
        Ctl<UIHyperText> TxtAttr{this, "TxtAttr"};
        Ctl<UIFxImage> RuneEff{this, "RuneEff"}, RuneEffBg{this, "RuneEffBg"},
            RuneEffLine{this, "RuneEffLine"};
    };

    Section sections_[2] = {{this, "Gold"}, {this, "Money"}};
    Ctl<UIComponent> ResultLayer{this, "ResultLayer"}, OneResult{this, "OneResult"},
        TenResult{this, "TenResult"};
    Ctl<UIListItem> ResultLayerItem{this, "ResultLayerItem"};
    CtlRow<UIListItem> ResultLayerItems{this, "ResultLayerItem_{0}", 5, 1};
    Ctl<UIFxImage> FxImgBg{this, "FxImgBg"}, FxImgFront{this, "FxImgFront"};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnDraw(UIButton& button);
    void OnNothingDrawn();
    void OnState(bool drawn);
    void OnTouch();
    void ShowMain();
    void ShowSections();
    void ShowFree();
    void ShowResult();
    void ShowReward();
    void Block(bool block);
    static void Play(UIFxImage& image, int effect);

    RoutineId drawing_{};
    bool isPlayingEff_ = false;
};
}   // namespace GameUI
