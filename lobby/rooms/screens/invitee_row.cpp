#include "lobby/rooms/screens/invitee_row.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/friends/cross_server_data.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/profile/rank_names.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"

namespace GameUI {
void InviteeRow::Show(const Invitee& invitee) {
    uid_ = invitee.uid;
    nameText->SetPlayer(invitee.uid, invitee.name, invitee.vip, invitee.headgear);
    PlayerRow::ShowHead(*imageUserHead, invitee.headPath);
    headBoxImage->SetActive(!invitee.headBoxPath.empty());   // the row may still show another player's
    if (!invitee.headBoxPath.empty()) headBoxImage->SetSpriteAsync(invitee.headBoxPath);
    txtNoRank->SetActive(invitee.ladderLevel == 0);
    imageRankSign->SetActive(invitee.ladderLevel != 0);
    if (invitee.ladderLevel != 0)
        imageRankSign->SetSpriteAsync(UserRankNameIconDataMgr::Instance().GetRankIconPath(
            invitee.ladderLevel, invitee.ladderStatusFlag));
    const bool away = invitee.state == SummonerState::OutLine;
    ShowState(invitee.stateText);
    PlayerRow::SetGray(*stateText, away);
    UITools::SetGray(*imageUserHead, away);
    onlineBg->SetActive(!away);
}
void InviteeRow::Ask(const std::string& uid, UIButton& button, UIListItemBusiness& row) {
    constexpr int rest = 5000;   // milliseconds
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    if (!room) return;
    room->RaiseEvent(RoomEventDefine::ROOM_INVITE_FRIEND_REQUEST, MobaRoom::RoomMasterArgs{uid});
    UITools::SetButtonGray(&button, true);
    button.Timer().AddTimer(rest, bind<&UIListItemBusiness::OnRefresh>(&row));
}
void InviteeRow::OnInvite() {
    if (uid_.empty()) return;
    const CrossServerDataMgr& servers = CrossServerDataMgr::Instance();
    if (servers.IsGroupEqual(uid_) && servers.IsServerVersionEqual(uid_))
        return Ask(uid_, *inviteButton, *this);
    Window::Hint(servers.IsGroupEqual(uid_) ? "CrossServerData.VersionDiffForbitInvite"
                                            : "CrossServerData.GroupDiffForbitInvite");
}
void InviteeRow::OnUserIconClick() {
    if (!uid_.empty()) PlayerRow::ShowNameplate(uid_);
}
}   // namespace GameUI
