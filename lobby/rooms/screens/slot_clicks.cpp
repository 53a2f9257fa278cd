#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/lists/ui_attach_content.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/rooms/screens/lobby_tenant_custom_room_slot_index.h"
#include "lobby/rooms/screens/seat_actions.h"
#include "protocol/messages/friend_requests.h"

// What the taps on a seat do.
namespace GameUI {
using namespace MobaRoom;

// ---- The menus

// Brings the seat in front of the others, which an open menu covers.
void LobbyTenantCustomRoomSlotIndex::BringToFront() {
    UiRect().SiblingAsLast();
    if (Parent()) Parent()->UiRect().SiblingAsLast();
}

void LobbyTenantCustomRoomSlotIndex::CloseMenus() {
    if (operate_.frame->Active()) CloseOperateAreaPanel();
    OnCloseRefereeArea();
}

void LobbyTenantCustomRoomSlotIndex::OnClickOpenOperateAreaPanel() {
    if (!summoner_) return;
    Raise(LobbyEvent::LOBBY_TEAM_CLOSE_OPERATIONAREA, summoner_->InstanceID());
    if (IsOwnSeat()) return;
    const bool open = !operate_.frame->Active();
    operate_.frame->SetActive(open);
    hero_.checkmark->SetActive(open);
    operate_.closeButton->SetActive(open);
    // The button receives all taps beside the menu.
    operate_.closeButton->UiRect().SetPositionWorld({0, 0, UiRect().PositionWorld().z});
    BringToFront();
    CheckAddFriendButtonStatus();
    ReportMenu(open);
}

void LobbyTenantCustomRoomSlotIndex::CloseOperateAreaPanel() {
    operate_.frame->SetActive(false);
    hero_.checkmark->SetActive(false);
    ReportMenu(false);
}

void LobbyTenantCustomRoomSlotIndex::OnReceiveClickFriendHeadBox(const std::string& uid) {
    if (summoner_ && uid != summoner_->InstanceID() && operate_.frame->Active()) CloseOperateAreaPanel();
}

void LobbyTenantCustomRoomSlotIndex::ReportMenu(bool open) {
    ParamInfo param{open, UiRect().PositionUi().x};
    Raise(LobbyEvent::LOBBY_TEAM_CLOSE_STATETEXT, param);
}

void LobbyTenantCustomRoomSlotIndex::OnGraySeatAllStuff(bool matching) {
    isMatching_ = matching;
    CheckAddFriendButtonStatus();
}

void LobbyTenantCustomRoomSlotIndex::CheckAddFriendButtonStatus() {
    if (!summoner_) return;
    const bool canManage = SeatActions::PlayerIsMaster() && !isMatching_;
    SeatActions::SetGray(*operate_.kickButton, !canManage);
    SeatActions::SetGray(*operate_.permissionsButton,
                         !canManage || summoner_->SummonerInfo->InvitePermission);
    const bool isRequestPending = !summoner_->IsFriend && Arena()->isRequestFriend;
    SeatActions::SetGray(*operate_.addFriendButton, summoner_->IsFriend || isRequestPending);
    operate_.addFriendButton->SetActive(!isRequestPending);
    operate_.sendAddFriend->SetActive(isRequestPending);
    if (!isRequestPending) operate_.friendTimeText->SetText("");
}

// ---- Seats

bool LobbyTenantCustomRoomSlotIndex::RefusesWhileMatching() const {
    if (isMatching_) Window::Hint("Match.Doing");
    return isMatching_;
}

bool LobbyTenantCustomRoomSlotIndex::RefusesReferee() const {
    const SeatInfo* const seat = Seat();
    if (!seat || seat->Camp != Camp::Referee || DefineConfigMgr::SupportReferee) return false;
    Window::Hint("Tip.WaitDo");
    return true;
}

void LobbyTenantCustomRoomSlotIndex::ReqChangePos() {
    if (!Seat() || RefusesReferee()) return;
    SeatActions::MoveTo(Index);
}

void LobbyTenantCustomRoomSlotIndex::ReqLockSeat(bool open) {
    if (const Ref<Room> room = CurRoom())
        room->RaiseEvent(RoomEventDefine::ROOM_REQ_LOCK_SEAT, RoomLockSeatArgs{.pos = Index, .open = open});
}

void LobbyTenantCustomRoomSlotIndex::OnClickSlot() {
    if (RefusesWhileMatching()) return;
    if (Seat() && !summoner_) {
        if (RefusesReferee()) return;
        if (PlayerSeatIndex() >= 0 && PlayerSeatIndex() != Index) ReqChangePos();
    }
    Raise(LobbyEvent::LOBBY_TEAM_CLOSE_ALL_OPERATIONAREA);
}

void LobbyTenantCustomRoomSlotIndex::OnClickSwapButton() {
    if (RefusesWhileMatching()) return;
    if (const Ref<Room> room = CurRoom(); room && summoner_) {
        if (RefusesReferee()) return;
        if (PlayerSeatIndex() >= 0 && PlayerSeatIndex() != Index)
            room->RaiseEvent(RoomEventDefine::ROOM_REQ_SWAP_POSITION_REQUEST,
                             RoomReqSwapArgs{.roomId = room->InstanceID(),
                                             .reqRoomerUid = SummonerMgr::Instance().PlayerUid,
                                             .respRoomerUid = summoner_->InstanceID()});
    }
    Raise(LobbyEvent::LOBBY_TEAM_CLOSE_ALL_OPERATIONAREA);
}

void LobbyTenantCustomRoomSlotIndex::OnClickKickPlayer() {
    if (!summoner_ || !SeatActions::PlayerIsMaster()) return;
    Raise(LobbyEvent::LOBBY_TEAM_CLOSE_ALL_OPERATIONAREA);
    SeatActions::Kick(*summoner_);
}

void LobbyTenantCustomRoomSlotIndex::OnClickOpenInvite() {
    if (!summoner_) return;
    SeatActions::AllowInvite(summoner_->InstanceID());
    CloseOperateAreaPanel();
}

void LobbyTenantCustomRoomSlotIndex::OnClickRefereeSlot() {
    if (RefusesReferee()) return;
    const SeatInfo* const seat = Seat();
    if (!seat || summoner_ || PlayerSeatIndex() < 0 || PlayerSeatIndex() == Index) return;
    if (CurRoom()->RoomInfo->MasterUid() == SummonerMgr::Instance().PlayerUid) {
        if (seat->IsLock) return ReqLockSeat(true);
        referee_.frame->SetActive(true);
        BringToFront();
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

// ---- Friends

Ref<SummonerArena> LobbyTenantCustomRoomSlotIndex::Arena() const {
    return summoner_ ? SummonerArenaManager::Instance().FindOrAdd(summoner_->InstanceID()) : nullptr;
}

void LobbyTenantCustomRoomSlotIndex::OnClickAddFriend() {
    if (!summoner_ || summoner_->IsFriend) return;
    SeatActions::AddFriend(*summoner_);
}

void LobbyTenantCustomRoomSlotIndex::OnReceiveRequestMakeFriend(
    const GameMsg::FriendRequestMakeFriendResponse& answer) {
    if (!summoner_ || int(answer.Code) != 0 ||
        SummonerArenaManager::Instance().curAddSummonerUid != summoner_->InstanceID())
        return;
    CloseOperateAreaPanel();
    Arena()->Start();
    CheckAddFriendButtonStatus();
}

void LobbyTenantCustomRoomSlotIndex::OnReceiveFriend() {
    if (!summoner_) return;
    const Ref<SummonerArena> friendRequest = Arena();
    friendRequest->isRequestFriend = false;
    friendRequest->startSendTime = 0;
    CheckAddFriendButtonStatus();
}

void LobbyTenantCustomRoomSlotIndex::UpdateFriendTime() {
    const Ref<SummonerArena> friendRequest = Arena();
    if (!friendRequest || !friendRequest->isRequestFriend) return;
    operate_.friendTimeText->SetText(std::to_string(friendRequest->SecondsLeft()));
    if (!friendRequest->isRequestFriend) CheckAddFriendButtonStatus();
}
}   // namespace GameUI
