#pragma once
#include "core/panels/panel.h"
#include "core/ui/text/ui_hyper_text.h"

namespace GameUI {
// Invites the player into a tournament's room, as long as it can be entered.
class WindowCpInvitePanel final : public UIPanelBusinessBase {
    Ctl<UIHyperText> contentText{this, "ContentText"};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&WindowCpInvitePanel::OnCancelButtonClick>};
    Ctl<UIButton> cancelButton{this, "CancelButton", click<&WindowCpInvitePanel::OnCancelButtonClick>};
    Ctl<UIButton> okButton{this, "OkButton", click<&WindowCpInvitePanel::OnOkButtonClick>};

    void OnUpdate() override;
    void OnOkButtonClick();
    void OnCancelButtonClick();
};
}   // namespace GameUI
