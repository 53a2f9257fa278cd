/*
 * Fills a row with a player and sends him an invitation to the current room. Show has to come
 * first, because it stores the uid that both click handlers use; with an empty uid they do
 * nothing.
 */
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
    nameBar->SetPlayer(invitee.uid, invitee.look);
    PlayerRow::ShowHead(*userHeadImage, *headBoxImage, invitee.look);
    // Level 0 means no rank. Text and sign are both set every time, so a row that showed another
    // player before keeps nothing of him.
    noRankText->SetActive(invitee.ladderLevel == 0);
    rankSignImage->SetActive(invitee.ladderLevel != 0);
    if (invitee.ladderLevel != 0)
        rankSignImage->SetSpriteAsync(UserRankNameIconDataMgr::Instance().GetRankIconPath(
            invitee.ladderLevel, invitee.ladderStatusFlag));
    const bool isOffline = invitee.state == SummonerState::OutLine;
    ShowState(invitee.stateText);
    PlayerRow::SetGray(*stateText, isOffline);
    UITools::SetGray(*userHeadImage, isOffline);
    onlineBg->SetActive(!isOffline);
}

void InviteeRow::SendInvite(const std::string& uid, UIButton& button, UIListItemBusiness& row) {
    constexpr int disabledMs = 5000;
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    if (!room) return;
    room->RaiseEvent(RoomEventDefine::ROOM_INVITE_FRIEND_REQUEST, MobaRoom::RoomMasterArgs{uid});
    // Nothing here makes the button usable again; that is left to the row's OnRefresh, which the
    // timer calls after 5000 ms. Without a room the button isn't disabled at all.
    UITools::SetButtonGray(&button, true);
    button.Timer().AddTimer(disabledMs, bind<&UIListItemBusiness::OnRefresh>(&row));
}

void InviteeRow::OnInvite() {
    if (uid_.empty()) return;
    const CrossServerDataMgr& servers = CrossServerDataMgr::Instance();
    if (servers.IsGroupEqual(uid_) && servers.IsServerVersionEqual(uid_))
        return SendInvite(uid_, *inviteButton, *this);
    // If both group and version differ, the group is named; the version is given as the reason
    // just when the groups match.
    Window::Hint(servers.IsGroupEqual(uid_) ? "CrossServerData.VersionDiffForbitInvite"
                                            : "CrossServerData.GroupDiffForbitInvite");
}

void InviteeRow::OnUserIconClick() {
    if (!uid_.empty()) PlayerRow::ShowNameplate(uid_);
}
}   // namespace GameUI
