/*
 * Declares the confirmation panel and the value by which its opener passes the entered code. The
 * code and the owner are kept as members from OnShow on, because the OK button needs both later.
 */
#pragma once
#include "core/panels/panel.h"
#include "lobby/share/friend_invites.h"

inline constexpr PanelValue<std::string> enteredInviteCode{"inviteCode"};

namespace GameUI {
// Shows the owner of an invitation code that the player has entered, for confirmation.
class WindowFriendInviteCodePanel final : public UIPanelBusinessBase {
    Ctl<UIImage> heroImage{this, "heroImg"};
    Ctl<UIText> nameText{this, "NameText"};
    Ctl<UIText> levelText{this, "TxtLevel"};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&WindowFriendInviteCodePanel::CloseUI>};
    Ctl<UIButton> cancelButton{this, "CancelButton", click<&WindowFriendInviteCodePanel::CloseUI>};
    Ctl<UIButton> okButton{this, "OkButton", click<&WindowFriendInviteCodePanel::OnOkButtonClick>};

    void OnShow() override;
    void OnOkButtonClick();

    std::string inviteCode_;
    // Copied in OnShow, so a later search doesn't change whom the player confirms. Empty if no
    // owner was found.
    std::optional<FriendInviteInfo> data_;
};
}   // namespace GameUI
