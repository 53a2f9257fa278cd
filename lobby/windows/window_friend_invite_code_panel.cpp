#include "lobby/windows/window_friend_invite_code_panel.h"
#include "net/messages/invite_codes.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/net_manager.h"

void WindowFriendInviteCodePanel::OnShow() {
    inviteCode_ = GetIntentValue<std::string>("inviteCode");
    data_ = FriendInviteMgr::Instance().found;
    if (!data_) return;
    m_heroImg->SetSpriteAsync(data_->lookFace, LoadType::Http);
    m_NameText->SetText(data_->name);
    m_TxtLevel->SetText(std::to_string(data_->level));
}
void WindowFriendInviteCodePanel::OnOkButtonClick() {
    CloseUI();
    if (!data_ || inviteCode_.empty()) return;
    GameMsg::UserReportInviteUidAndCodeRequest request;
    request.RoleId = data_->uid;
    request.InviteCode = inviteCode_;
    NetManager::Instance().SendToServerLobbyProtocol(GameMsg::ELobbyMsgProto::UserReportInviteUidAndCode,
                                                     request, PackageType::PKG_DATA, true);
}
