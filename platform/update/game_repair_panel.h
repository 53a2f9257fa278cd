#pragma once
#include "core/panels/panel.h"

// Tells the player what went wrong, then deletes what updates have installed, and runs `afterwards`. If the
// client is closed meanwhile, the next start repairs it.
void AlertAndRepair(const std::string& text, std::function<void()> afterwards);

namespace GameUI {
// Offers to repair the client: deletes what was downloaded, which is downloaded again after a restart. An
// interrupted repair continues by itself: the first scene opens this panel then. The login's help also opens
// it.
class GameRepairPanel final : public UIPanelBusinessBase {
    Ctl<UIComponent> repairPanel{this, "RepairPanel"};
    Ctl<UIComponent> successPanel{this, "SuccessPanel"};
    Ctl<UIText> successText{this, "TipTxt3"};
    Ctl<UIText> restartText{this, "T3Btn_text"};
    Ctl<UIText> repairText{this, "RepairText"};
    Ctl<UIComponent> waiting{this, "Waiting"};      // replaces the button
    Ctl<UIImage> backdropImage{this, "Backdrop"};   // if nothing else is behind the panel yet
    Ctl<UIButton> repairButton{this, "BtnRepair", click<&GameRepairPanel::OnBtnRepair>};
    Ctl<UIButton> restartButton{this, "OK3", click<&GameRepairPanel::OnClickReStartButton>};

    void OnShow() override;
    void OnUpdate() override;
    void OnBtnRepair();
    void OnAgreed(bool agreed);
    void OnCheckRepair(bool isOn);
    void OnClickReStartButton();

    enum class CountDown { None, Success, Restart };   // until success is shown, and until the restart
    CountDown countDown_ = CountDown::None;
    float timer_ = 0;   // seconds left in the countdown
};
}   // namespace GameUI
