/*
 * Declares the signature panel, whose only data is the text in its input field: OnShow fills it
 * from the player's nameplate, and OnSendSignClick reads it back to send it.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"

namespace GameUI {
// The player edits the signature on their nameplate.
class WindowCustomSignaturePanel final : public UIPanelBusinessBase {
    Ctl<UIInputField> inputField{this, "UIInputField"};
    Ctl<UIButton> okButton{this, "okBtn", click<&WindowCustomSignaturePanel::OnSendSignClick>};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&WindowCustomSignaturePanel::CloseUI>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnValueChange(const std::string& text);
    void OnSendSignClick();
};
}   // namespace GameUI
