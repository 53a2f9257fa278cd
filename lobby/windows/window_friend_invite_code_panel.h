#pragma once
#include "core/panels/panel.h"
#include "lobby/share/friend_invites.h"

// Shows the owner of an invitation code that the player has entered, for confirmation. The intent
// "inviteCode" is the code.
class WindowFriendInviteCodePanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIImage> m_heroImg{this, "heroImg"};
    GameUI::Ctl<GameUI::UIText> m_NameText{this, "NameText"};
    GameUI::Ctl<GameUI::UIText> m_TxtLevel{this, "TxtLevel"};
    GameUI::Ctl<GameUI::UIButton> close{this, "CloseButton",
                                        GameUI::click<&WindowFriendInviteCodePanel::CloseUI>};
    GameUI::Ctl<GameUI::UIButton> cancel{this, "CancelButton",
                                         GameUI::click<&WindowFriendInviteCodePanel::CloseUI>};
    GameUI::Ctl<GameUI::UIButton> ok{this, "OkButton",
                                     GameUI::click<&WindowFriendInviteCodePanel::OnOkButtonClick>};

    void OnShow() override;
    void OnOkButtonClick();

    std::string inviteCode_;
    std::optional<FriendInviteInfo> data_;
};
