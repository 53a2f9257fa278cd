/*
 * Turns taps on a seat into menu changes and room requests. The handlers first run the checks that
 * may refuse with a hint, then look at who sits here and where the local player sits. Moves, swaps
 * and locks are only requested: nothing here changes the seat itself. Menus of other seats are
 * closed through lobby events, as one seat does not know the others.
 */
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/rooms/screens/lobby_tenant_custom_room_slot_index.h"
#include "lobby/rooms/screens/seat_actions.h"

// What the taps on a seat do.
namespace GameUI {
using namespace MobaRoom;

// ---- The menus

void LobbyTenantCustomRoomSlotIndex::OnClickOpenOperateAreaPanel() {
    if (!summoner_) return;
    // Raised before the toggle and with this player's id, by which OnReceiveClickFriendHeadBox
    // spares the tapped seat's menu. A tap on one's own seat still raises it, but opens nothing.
    Raise(LobbyEvent::LOBBY_TEAM_CLOSE_OPERATIONAREA, summoner_->InstanceID());
    if (!IsOwnSeat()) menu_->Toggle();
}

void LobbyTenantCustomRoomSlotIndex::OnReceiveClickFriendHeadBox(const std::string& uid) {
    if (summoner_ && uid != summoner_->InstanceID()) menu_->Close();
}

void LobbyTenantCustomRoomSlotIndex::OnMenuToggled(bool open) {
    hero_.checkmark->SetActive(open);
    ParamInfo param{open, UiRect().PositionUi().x};
    Raise(LobbyEvent::LOBBY_TEAM_CLOSE_STATETEXT, param);
}

// ---- Seats

bool LobbyTenantCustomRoomSlotIndex::RefusesWhileMatching() {
    // True means that the hint has been shown and the caller must stop.
    if (!RoomMgr::Instance().IsMatching()) return false;
    Window::Hint("Match.Doing");
    return true;
}

bool LobbyTenantCustomRoomSlotIndex::RefusesReferee() const {
    const SeatInfo* const seat = Seat();
    // Refuses nothing but a referee seat while SupportReferee is off; a missing seat is left to
    // the callers.
    if (!seat || seat->Camp != Camp::Referee || DefineConfigMgr::SupportReferee) return false;
    Window::Hint("Tip.WaitDo");
    return true;
}

void LobbyTenantCustomRoomSlotIndex::ReqChangePos() {
    if (!Seat() || RefusesReferee()) return;
    SeatActions::MoveTo(Index);
}

void LobbyTenantCustomRoomSlotIndex::ReqLockSeat(bool open) {
    // With open false the seat gets locked, with true it becomes free to take again.
    if (const Ref<Room> room = CurRoom())
        room->RaiseEvent(RoomEventDefine::ROOM_REQ_LOCK_SEAT, RoomLockSeatArgs{.pos = Index, .open = open});
}

void LobbyTenantCustomRoomSlotIndex::OnClickSlot() {
    if (RefusesWhileMatching()) return;
    if (Seat() && !summoner_) {
        if (RefusesReferee()) return;
        // Moves only a player who already has a seat, and a different one: from seat 2, a tap on
        // free seat 5 asks for 5, while a tap on seat 2 or an index of -1 asks for nothing.
        if (PlayerSeatIndex() >= 0 && PlayerSeatIndex() != Index) ReqChangePos();
    }
    Raise(LobbyEvent::LOBBY_TEAM_CLOSE_ALL_OPERATIONAREA);
}

void LobbyTenantCustomRoomSlotIndex::OnClickSwapButton() {
    if (RefusesWhileMatching()) return;
    if (const Ref<Room> room = CurRoom(); room && summoner_) {
        if (RefusesReferee()) return;
        // Asks the player sitting here to swap, so unlike OnClickSlot it needs an occupied seat.
        if (PlayerSeatIndex() >= 0 && PlayerSeatIndex() != Index)
            room->RaiseEvent(RoomEventDefine::ROOM_REQ_SWAP_POSITION_REQUEST,
                             RoomReqSwapArgs{.roomId = room->InstanceID(),
                                             .reqRoomerUid = SummonerMgr::Instance().PlayerUid,
                                             .respRoomerUid = summoner_->InstanceID()});
    }
    Raise(LobbyEvent::LOBBY_TEAM_CLOSE_ALL_OPERATIONAREA);
}

void LobbyTenantCustomRoomSlotIndex::OnClickRefereeSlot() {
    if (RefusesReferee()) return;
    const SeatInfo* const seat = Seat();
    // Goes on only for a free seat, and for a player who sits elsewhere in the room.
    if (!seat || summoner_ || PlayerSeatIndex() < 0 || PlayerSeatIndex() == Index) return;
    if (CurRoom()->RoomInfo->MasterUid() == SummonerMgr::Instance().PlayerUid) {
        // For the master, a tap on a locked seat unlocks it at once; on an unlocked one it offers
        // the choice handled by OnClickSeatReferee and OnClickLockReferee. Others can just sit
        // down, if the seat is not locked.
        if (seat->IsLock) return ReqLockSeat(true);
        referee_.ShowInFront();
    } else if (seat->IsLock) {
        Window::Hint("Tip.RefereeSeatLock");
    } else {
        ReqChangePos();
    }
}

void LobbyTenantCustomRoomSlotIndex::OnClickSeatReferee() {
    if (RefusesReferee()) return;
    ReqChangePos();
    OnCloseRefereeArea();
}

void LobbyTenantCustomRoomSlotIndex::OnClickLockReferee() {
    if (RefusesReferee()) return;
    ReqLockSeat(false);
    OnCloseRefereeArea();
}
}   // namespace GameUI
