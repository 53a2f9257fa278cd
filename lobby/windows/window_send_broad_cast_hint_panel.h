#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_check_box.h"

// Reminds players that a message to the whole world costs an item, unless they have turned the reminder off.
class WindowSendBroadCastHintPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIText> ContentText{this, "ContentText"};
    GameUI::Ctl<GameUI::UICheckBox> SelectHaveCheckBox{
        this, "Toggle", GameUI::click<&WindowSendBroadCastHintPanel::OnSelectHaveToggleClick>};
    GameUI::Ctl<GameUI::UIButton> ok{this, "OkButton",
                                     GameUI::click<&WindowSendBroadCastHintPanel::OnBtnOkClick>};
    GameUI::Ctl<GameUI::UIButton> cancel{this, "CancelButton",
                                         GameUI::click<&WindowSendBroadCastHintPanel::CloseUI>};

    void OnStart() override { ContentText->SetText(LocalText("LobbyBroadMessageItemNumber")); }
    void OnBtnOkClick();
    void OnSelectHaveToggleClick(GameUI::UICheckBox&, bool isOn);
};
