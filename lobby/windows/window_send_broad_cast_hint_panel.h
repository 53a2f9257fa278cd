#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_check_box.h"

namespace GameUI {
// Reminds players that a message to the whole world costs an item, unless they have turned the reminder off.
class WindowSendBroadCastHintPanel final : public UIPanelBusinessBase {
    Ctl<UIText> contentText{this, "ContentText"};
    Ctl<UICheckBox> selectHaveCheckBox{this, "Toggle",
                                       click<&WindowSendBroadCastHintPanel::OnSelectHaveToggleClick>};
    Ctl<UIButton> okButton{this, "OkButton", click<&WindowSendBroadCastHintPanel::OnBtnOkClick>};
    Ctl<UIButton> cancelButton{this, "CancelButton", click<&WindowSendBroadCastHintPanel::CloseUI>};

    void OnStart() override { contentText->SetText(LocalText("LobbyBroadMessageItemNumber")); }
    void OnBtnOkClick();
    void OnSelectHaveToggleClick(UICheckBox&, bool isOn);
};
}   // namespace GameUI
