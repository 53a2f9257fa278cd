/*
 * Shows the owner found for an invitation code, then reports the owner's id together with the code
 * once the player confirms.
 */
#include "lobby/windows/window_friend_invite_code_panel.h"
#include "net/ask_lobby.h"
#include "protocol/messages/invite_codes.h"

using namespace GameUI;

void WindowFriendInviteCodePanel::OnShow() {
    inviteCode_ = GetIntentValue(enteredInviteCode);
    data_ = FriendInviteMgr::Instance().found;
    if (!data_) return;
    heroImage->SetSpriteAsync(data_->lookFace, LoadType::Http);
    nameText->SetText(data_->name);
    levelText->SetText(std::to_string(data_->level));
}

void WindowFriendInviteCodePanel::OnOkButtonClick() {
    CloseUI();
    // The panel has already closed by now, so a missing owner or code just ends it without a
    // request.
    if (!data_ || inviteCode_.empty()) return;
    AskLobbyInTurn<&GameMsg::UserReportInviteUidAndCodeRequest::RoleId,
                   &GameMsg::UserReportInviteUidAndCodeRequest::InviteCode>(data_->uid, inviteCode_);
}
