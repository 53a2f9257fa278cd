/*
 * Declares the panel with the input field for a broadcast; its text is limited on each change and
 * checked once more on sending.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/text/ui_hyper_text.h"

namespace GameUI {
// Lets the player write a broadcast.
class LobbyUseBroadPanel final : public UIPanelBusinessBase {
    static constexpr int maxWidth = 40;   // 20 ideographs
    Ctl<UIInputField> inputField{this, "InputField"};
    // Filled in when the panel is shown, and not updated while it stays open.
    Ctl<UIHyperText> broadNumText{this, "TxtBroadNumber"};   // broadcasts left
    Ctl<UIButton> okButton{this, "BtnOk", click<&LobbyUseBroadPanel::OnSendBroadClick>};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&LobbyUseBroadPanel::CloseUIClick>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnValueChange(const std::string& text);
    void OnSendBroadClick();
    void CloseUIClick() { CloseUI(); }
};
}   // namespace GameUI
