#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_slider.h"
#include "core/ui/touch/ui_gesture.h"

namespace GameUI {
// Shown before the player leaves the game: tomorrow's reward, and what could still be done today. Closes by
// itself.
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
        CentrePanel{this, "CentrePanel"};   // replaces the other two when everything is done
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

    float left_ = 0;   // in seconds; 0: closing
    int boxIndex_ = 0;
};
}   // namespace GameUI
