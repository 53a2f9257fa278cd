#pragma once
#include "core/panels/panel.h"

// Tells the player what went wrong; then what updates have brought goes, and `afterwards` runs. A client that
// is closed meanwhile is repaired at its next start.
void RepairAfter(const std::string& text, std::function<void()> afterwards);

// Offers to repair the client: what was downloaded goes, and comes again after a restart. A repair that a
// closed program left behind goes on by itself. The first scene opens it then, and the help of the login.
class GameRepairPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIComponent> RepairPanel{this, "RepairPanel"};
    GameUI::Ctl<GameUI::UIComponent> SuccessPanel{this, "SuccessPanel"};
    GameUI::Ctl<GameUI::UIText> tipTxt3{this, "TipTxt3"};
    GameUI::Ctl<GameUI::UIText> T3Btn_text{this, "T3Btn_text"};
    GameUI::Ctl<GameUI::UIText> repairText{this, "RepairText"};
    GameUI::Ctl<GameUI::UIComponent> waiting{this, "Waiting"};   // in the button's place
    GameUI::Ctl<GameUI::UIImage> backdrop{this, "Backdrop"};     // where there is nothing else behind it yet
    GameUI::Ctl<GameUI::UIButton> repair{this, "BtnRepair", GameUI::click<&GameRepairPanel::OnBtnRepair>};
    GameUI::Ctl<GameUI::UIButton> restart{this, "OK3", GameUI::click<&GameRepairPanel::OnClickReStartButton>};

    void OnShow() override;
    void OnUpdate() override;
    void OnBtnRepair();
    void OnAgreed(bool agreed);
    void OnCheckRepair(bool isOn);
    void OnClickReStartButton();

    enum class CountDown { None, Success, Restart };   // until the success is shown, and until the restart
    CountDown countDown_ = CountDown::None;
    float timer_ = 0;   // seconds left of it
};
