#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/forms/ui_input_field.h"

namespace GameUI {
// Asks the player for a line of text, such as a name or a password: Window::Prompt. The caller checks it.
class WindowPromptPanel final : public UIPanelBusinessBase {
    Ctl<UIText> titleText{this, "TitleText"};
    Ctl<UIText> tipText{this, "TipLabel"};
    Ctl<UIInputField> input{this, "UIInputField"};
    Ctl<UIButton> okButton{this, "OKButton", click<&WindowPromptPanel::OnClickOK>};
    Ctl<UIButton> cancelButton{this, "CancelButton", click<&WindowPromptPanel::CloseUI>};
    // The area around the window.
    Ctl<UIButton> boxButton{this, "Box", click<&WindowPromptPanel::OnClickBoxClose>};

    void OnShow() override;
    void OnHide() override;
    void OnClickOK();
    void OnClickBoxClose();

    WindowPromptParameter parameter_;
};
}   // namespace GameUI
