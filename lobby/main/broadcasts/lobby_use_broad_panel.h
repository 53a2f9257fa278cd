#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/text/ui_hyper_text.h"

// Lets the player write a broadcast.
class LobbyUseBroadPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    static constexpr int mostWidth = 40;   // 20 ideographs
    Ctl<GameUI::UIInputField> inputField{this, "InputField"};
    Ctl<GameUI::UIHyperText> txtBroadNum{this, "TxtBroadNumber"};   // broadcasts left
    Ctl<GameUI::UIButton> btnOk{this, "BtnOk", GameUI::click<&LobbyUseBroadPanel::OnSendBroadClick>};
    Ctl<GameUI::UIButton> closeButton{this, "CloseButton", GameUI::click<&LobbyUseBroadPanel::CloseUIClick>};

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void OnValueChange(const std::string& text);
    void OnSendBroadClick();
    void CloseUIClick() { CloseUI(); }
};
