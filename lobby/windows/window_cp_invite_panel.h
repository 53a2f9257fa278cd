#pragma once
#include "core/panels/panel.h"
#include "core/ui/text/ui_hyper_text.h"

// Invites the player into a tournament's room, as long as it can be entered.
class WindowCpInvitePanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIHyperText> m_ContentText{this, "ContentText"};
    GameUI::Ctl<GameUI::UIButton> close{this, "CloseButton",
                                        GameUI::click<&WindowCpInvitePanel::OnCancelButtonClick>};
    GameUI::Ctl<GameUI::UIButton> cancel{this, "CancelButton",
                                         GameUI::click<&WindowCpInvitePanel::OnCancelButtonClick>};
    GameUI::Ctl<GameUI::UIButton> ok{this, "OkButton", GameUI::click<&WindowCpInvitePanel::OnOkButtonClick>};

    void OnUpdate() override;
    void OnOkButtonClick();
    void OnCancelButtonClick();
};
