#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_slider.h"
#include "core/ui/touch/ui_gesture.h"

namespace GameUI {
// Shown before the player leaves the game: what he gets tomorrow, and what he could still do today. It closes
// by itself.
class LobbyExitTaskPanel final : public UIPanelBusinessBase {
    using This = LobbyExitTaskPanel;
    Ctl<UIText> perWeekNameText{this, "PerWeekRewardNameText"},
        CentrePerWeekRewardNameText{this, "CentrePerWeekRewardNameText"}, countDownText{this, "Text"},
        TipText{this, "Name"}, TipDesText{this, "TipText"}, ActivePanel{this, "ActivePanel"},
        TaskNameText{this, "TaskNameText"}, TaskDesText{this, "TaskDesText"}, ExpText{this, "ExpText"},
        ActiveText{this, "ActiveText"};
    Ctl<UIImage> perWeekIconImage{this, "PerWeekImage"}, CentrePerWeekImage{this, "CentrePerWeekImage"},
        BoxImag{this, "BoxImag"};
    Ctl<UIGesture> BoxGesture{this, "Gesture"};
    Ctl<UIComponent> TipPanel{this, "TipPanel"}, LeftPanel{this, "LeftPanel"}, RightPanel{this, "RightPanel"},
        CentrePanel{this, "CentrePanel"};   // in place of the other two when all is done
    Ctl<UISlider> slider{this, "Slider"};
    Ctl<UIButton> CloseButton{this, "CloseButton", click<&This::CloseUI>},
        BuyButton2{this, "BuyButton2", click<&This::CloseUI>},
        BuyButton1{this, "BuyButton1", click<&This::OnExitClick>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override { TipPanel->SetActive(false); }
    void OnUpdate() override;
    void OnExitClick();
    void OnPointerDown();
    void OnPointerUp() { TipPanel->SetActive(false); }
    void GetPerWeekData();
    void ShowBox();
    void ShowTask();

    float left_ = 0;   // seconds; 0: it is closing
    int boxIndex_ = 0;
};
}   // namespace GameUI
