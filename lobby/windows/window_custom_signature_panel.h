#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"

// The player edits the signature on their nameplate.
class WindowCustomSignaturePanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIInputField> inputField{this, "UIInputField"};
    GameUI::Ctl<GameUI::UIButton> ok{this, "okBtn",
                                     GameUI::click<&WindowCustomSignaturePanel::OnSendSignClick>};
    GameUI::Ctl<GameUI::UIButton> close{this, "CloseButton",
                                        GameUI::click<&WindowCustomSignaturePanel::CloseUI>};

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void OnValueChange(const std::string& text);
    void OnSendSignClick();
};
