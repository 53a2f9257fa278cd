/*
 * Extends the seat list's screen with a status panel and with rows that move the player or grant
 * the right to invite. The rows share the panel's one open tip, which their clicks close first.
 */
#include "lobby/rooms/screens/lobby_arena_fire_room_panel.h"
#include "core/panels/windows/window.h"
#include "lobby/common/lobby_panel_manager.h"

namespace GameUI {

void LobbyArenaFireRoomPanel::OnInit(UIPanel& panel) {
    SeatListRoomPanel::OnInit(panel);
    LobbyPanelManager::AddPropStatusPanel(*this, "LobbyArenaMatchRoomPanel", "LobbyPropStatusPanel_Match",
                                          "PropPanel", false, 25);
}

void LobbyArenaFireRoomPanel::LobbyArenaFireRoomIndexListItemBusiness::OnRefresh() {
    SeatRow::OnRefresh();
    // The button is grey for players who aren't the master, and for members who may already
    // invite.
    if (summoner_)
        SeatActions::SetGray(*permissionButton,
                             !SeatActions::PlayerIsMaster() || summoner_->SummonerInfo->InvitePermission);
}

bool LobbyArenaFireRoomPanel::LobbyArenaFireRoomIndexListItemBusiness::IsCovered() const {
    const int open = panel_.OpenedTip();
    // An open tip at row 3 covers rows 4 and 5. Without the test for open >= 0, the value -1 would
    // cover rows 0 and 1.
    return open >= 0 && (Index() == open + 1 || Index() == open + 2);
}

void LobbyArenaFireRoomPanel::LobbyArenaFireRoomIndexListItemBusiness::OnFreeSeat() {
    panel_.OpenTip(-1);
    if (MobaRoom::RoomMgr::Instance().IsMatching())
        Window::Hint("Match.Doing");
    else
        SeatActions::MoveTo(Pos());
}

void LobbyArenaFireRoomPanel::LobbyArenaFireRoomIndexListItemBusiness::OnPermissionBtnClick() {
    // The member is held before the tip closes, so the permission goes to the one clicked even if
    // closing refreshes the row.
    const Ref<Summoner> player = summoner_;
    panel_.OpenTip(-1);
    if (player) SeatActions::AllowInvite(player->InstanceID());
}
}   // namespace GameUI
