/*
 * Declares the controls and state of the screen shown before leaving the game. OnShow fills it and
 * starts the countdown, and OnUpdate runs that down until the panel closes. Holding the box's
 * gesture shows its tip, and letting go hides it.
 */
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
        centrePerWeekRewardNameText{this, "CentrePerWeekRewardNameText"}, countDownText{this, "Text"},
        tipText{this, "Name"}, tipDescText{this, "TipText"}, activePanelText{this, "ActivePanel"},
        taskNameText{this, "TaskNameText"}, taskDescText{this, "TaskDesText"}, expText{this, "ExpText"},
        activeText{this, "ActiveText"};
    Ctl<UIImage> perWeekIconImage{this, "PerWeekImage"}, centrePerWeekImage{this, "CentrePerWeekImage"},
        boxImage{this, "BoxImag"};
    Ctl<UIGesture> boxGesture{this, "Gesture"};
    Ctl<UIComponent> tipPanel{this, "TipPanel"}, leftPanel{this, "LeftPanel"}, rightPanel{this, "RightPanel"},
        centrePanel{this, "CentrePanel"};   // replaces the other two when everything is done
    Ctl<UISlider> slider{this, "Slider"};
    // Two of the buttons just close the panel and keep the player in the game; buyButton1 is the
    // one that leads to leaving it.
    Ctl<UIButton> closeButton{this, "CloseButton", click<&This::CloseUI>},
        buyButton2{this, "BuyButton2", click<&This::CloseUI>},
        buyButton1{this, "BuyButton1", click<&This::OnExitClick>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    // The panel can close by itself while the box is still held down, so the tip is hidden here as
    // well.
    void OnHide() override { tipPanel->SetActive(false); }
    void OnUpdate() override;
    void OnExitClick();
    void OnPointerDown();
    void OnPointerUp() { tipPanel->SetActive(false); }
    void GetPerWeekData();
    void ShowBox();
    void ShowTask();

    float secondsLeft_ = 0;   // 0: closing
    // Position in the table of boxes, set by ShowBox and read when the box is touched.
    int boxIndex_ = 0;
};
}   // namespace GameUI
