/*
 * Turns the lobby's answer about entering into a room, and carries requests from the screens to
 * whichever room is current. On entry the room is made from the answer, its controllers are
 * enabled and each seat is replayed as events; only then does it become current and announce its
 * state, which lets its screen open. RoomBusiness keeps no room of its own: it asks RoomMgr at
 * each request, so a request made after the room has ended finds none.
 */
#include "base/fields.h"
#include "core/app/core_util.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/messages/room_member.h"
#include "lobby/unused/rooms/events.h"
#include "lobby/unused/rooms/room_creators.h"
#include "lobby/unused/rooms/room_mgr.h"
#include "protocol/messages/room_types.h"
#include "protocol/messages/rooms.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

using namespace GameUI;

namespace GameRoom {
namespace {
using namespace GameMsg;
namespace Event = GameRoomEventDefine;
using Seat = EnterRoomResponse::MsgRoomInfo::MsgRoomersInfo;

// ---- Entering a room

// Reports a player to the room by the same events as later changes.
void SeatMember(Room& room, int pos, const Seat& seat) {
    const auto& roomer = seat.RoomerInfo;
    const RoomStates state = room.RoomInfo->State;
    const Ref<SummonerInfo> summoner = ReadSummoner(seat);
    // A person's flag matters only while a match is being confirmed; an AI player's is passed on
    // in any state. The hero flag below follows the same rule for its two states.
    if (seat.IsAi || state == RoomStates::ConfirmMatch)
        room.RaiseEvent(Event::ROOM_MSG_CONFIRM_MATCH, RoomConfirmMatchArgs{pos, roomer.ConfirmEnter != 0});
    if (seat.IsAi || state == RoomStates::SelectHeroSelect || state == RoomStates::SelectHeroReady)
        room.RaiseEvent(Event::ROOM_MSG_CONFIRM_HERO, RoomConfirmHeroArgs{pos, roomer.Confirmed != 0});
    if (roomer.IsMaster) room.RaiseEvent(Event::ROOM_MSG_MASTER_SUBSTITUTION, RoomMasterArgs{summoner->Uid});
    // The old readiness is read before the event is raised, to go with it as lastReady; a position
    // without a seat counts as not ready.
    const SeatInfo* const place = room.RoomInfo->GetSeatInfo(pos);
    room.RaiseEvent(Event::ROOM_MSG_START_READY,
                    RoomStartReadyArgs{roomer.Readystate != 0, place && place->IsReady, summoner->Uid});
    room.RaiseEvent(Event::ROOM_MSG_ENTER,
                    RoomEnterArgs{.pos = pos,
                                  .summonerType = seat.IsAi ? SummonerType::AI : SummonerType::RealPlayer,
                                  .summonerInfo = summoner});
    room.RaiseEvent(
        Event::ROOM_MSG_SWAP_ENTER,
        RoomSwapEnterArgs{pos, SwapStates(roomer.SwapPosState), *roomer.SpRoomerId, roomer.SpCountDownTime});
}

void InitRoomSummoner(Room& room, const EnterRoomResponse& answer) {
    // pos also counts entries without a player, so it stays the seat's index: with players in the
    // first and third entries only, they get 0 and 2.
    for (int pos = 0; const Seat& seat : answer.RoomInfo.RoomersInfo) {
        if (seat.HasRoomerInfo) SeatMember(room, pos, seat);
        // A lock is reported only when the answer has both fields; IsOpenSeat 0 then means locked.
        // An empty seat can be locked too, so this stands outside the test for a player.
        if (seat.HasIsJudgeSeat && seat.HasIsOpenSeat)
            room.RaiseEvent(Event::ROOM_MSG_LOCK_SEAT_RESP, RoomLockSeatArgs{pos, seat.IsOpenSeat != 0});
        ++pos;
    }
}

void SetEnterBSAddress(const EnterRoomResponse& answer) {
    const auto& server = answer.BattleInfo;
    if (!answer.HasBattleInfo || IsNullOrEmpty(server.Token)) return;
    // roomId stays 0, as the battle's listener goes by the current room instead.
    CompetitionTicketInfoArgs ticket{server.HadNotifiedEnter, 0, *server.GateIp, server.GatePort,
                                     *server.Token};
    Raise(CompetitionEvent::COMPETITION_MSG_TICKINFO, ticket);
}

constexpr const char* mainPanel = "LobbyMainNewPanel";
}   // namespace

void EnterRoomBusiness::OnStart() {
    Listen<&EnterRoomBusiness::OnReceiveEnterRoom>(RoomEventDefine::ROOM_RECEIVE_ENTER_ROOM);
}

void EnterRoomBusiness::OnReceiveEnterRoom(const EnterRoomResponse& answer) {
    // Tested before the general refusal, so that a full room raises an event of its own.
    if (MobaRoom::ExitReason(answer.Code) == MobaRoom::ExitReason::NO_FREE_SEAT)
        return Raise(LobbyEvent::QUICKLY_ENTER_ROOM_FAIL);
    if (ShowIfRefused(answer.Code)) return;
    RoomMgr& rooms = RoomMgr::Instance();
    // Idle rooms go only once entry is granted, and before the new room exists, as that one may be
    // idle too.
    rooms.RemoveRoom(RoomStates::Idle);
    if (!answer.HasRoomInfo)
        return GameLogging::Error("The lobby let the player into a room, but sent no room data");
    const Ref<Room> room = RoomCreatorFactory::CreateRoom(RoomHelp::CreateRoomInfo(answer));
    if (!room) return;
    // Has to come before the seats are reported, because controllers hear events only while
    // enabled.
    room->EnableRoom();
    room->EnableView(false);   // until it becomes the current room
    InitRoomSummoner(*room, answer);
    SetEnterBSAddress(answer);
    GameLogging::Info("The player {0} room {1}", answer.IsReconnect == 1 ? "returned to" : "entered",
                      room->RoomInfo->Id);
    rooms.SetCurRoom(room->RoomInfo->Id);
    // RoomInfo already holds this state, but no event has announced it. Raised now that the room
    // is current, it reaches the view controllers too: for a match room in ConfirmMatch this opens
    // LobbyConfirmMatchPanel.
    room->SetRoomState(room->RoomInfo->State);
}

// ---- From the screens to the current room

template <auto event, bool leads> static void RaiseInCurrentRoom() {
    // Only starting and leaving have leads set: without a room they return the player to the main
    // panel, while cancelling and confirming are dropped.
    if (const Ref<Room> room = RoomMgr::Instance().CurRoom())
        room->RaiseEvent(event);
    else if (leads)
        UIHelper::ShowPanel(mainPanel);
}

template <auto event, class Args> static void PassToCurrentRoom(Args& args) {
    // The reference needs a named object, hence the local args in some callers. Without a current
    // room the request is dropped silently.
    if (const Ref<Room> room = RoomMgr::Instance().CurRoom()) room->RaiseEvent(event, args);
}

void RoomBusiness::OnStart() {
    using This = RoomBusiness;
    Listen<&This::OnStartGame>(Event::ROOM_UI_REQ_START_GAME);
    Listen<&This::OnCancelMatch>(Event::ROOM_UI_REQ_CANCEL_MATCH);
    Listen<&This::OnExit>(Event::ROOM_UI_REQ_EXIT);
    Listen<&This::OnInviteFriend>(Event::ROOM_UI_REQ_INVITE_FRIEND);
    Listen<&This::OnSwitchPos>(Event::ROOM_UI_REQ_SWITCH_POS);
    Listen<&This::OnSwapPos>(Event::ROOM_UI_REQ_SWAP_POS);
    Listen<&This::OnLockObserver>(Event::ROOM_UI_REQ_LOCK_OBSERVER);
    Listen<&This::OnInvitePermissions>(Event::ROOM_UI_REQ_INVITE_PERMISSIONS);
    Listen<&This::OnKickOut>(Event::ROOM_UI_REQ_KICK_OUT);
    Listen<&This::OnConfirmMatch>(Event::ROOM_UI_REQ_CONFIRM_MATCH);
    // The last three come from a room, not from a screen. That room may be gone by now, so their
    // handlers use nothing but the event's arguments.
    Listen<&This::OnExitSelf>(Event::ROOM_VM_EXIT_SELF);
    Listen<&This::OnKickOutSelf>(Event::ROOM_VM_KICKOUT_SELF);
    Listen<&This::OnPermission>(Event::ROOM_VM_INVITE_PERMISSIONS_PUSH);
}

void RoomBusiness::OnStartGame() { RaiseInCurrentRoom<Event::ROOM_REQ_START_GAME, true>(); }
void RoomBusiness::OnCancelMatch() { RaiseInCurrentRoom<Event::ROOM_REQ_CANCEL_MATCH, false>(); }
void RoomBusiness::OnExit() { RaiseInCurrentRoom<Event::ROOM_REQ_EXIT, true>(); }
void RoomBusiness::OnConfirmMatch() { RaiseInCurrentRoom<Event::ROOM_REQ_CONFIRM_MATCH, false>(); }

void RoomBusiness::OnInviteFriend(const std::string& uid) {
    RoomInviteFriendArgs args{uid};
    if (!uid.empty()) PassToCurrentRoom<Event::ROOM_REQ_INVITE_FRIEND>(args);
}

void RoomBusiness::OnSwitchPos(int pos) {
    // originPos keeps its -1, since the screen names only the target seat.
    RoomSwitchPosArgs args{.newPos = pos};
    PassToCurrentRoom<Event::ROOM_REQ_SWITCH_POS>(args);
}

void RoomBusiness::OnSwapPos(int pos) {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    // The screen names a seat but the request names a player, so the seat is looked up here.
    // Without a room or such a seat the request is dropped.
    const SeatInfo* const seat = room ? room->RoomInfo->GetSeatInfo(pos) : nullptr;
    if (seat) room->RaiseEvent(Event::ROOM_REQ_SWAP_POS, RoomSwapReqArgs{.respRoomerUid = seat->SummonerUid});
}

void RoomBusiness::OnLockObserver(const RoomLockSeatArgs& args) {
    PassToCurrentRoom<Event::ROOM_REQ_LOCK_OBSERVER>(args);
}

void RoomBusiness::OnInvitePermissions(const RoomInvitePermissionsArgs& args) {
    PassToCurrentRoom<Event::ROOM_REQ_INVITE_PERMISSIONS>(args);
}

void RoomBusiness::OnKickOut(int pos) {
    RoomKickArgs args{.pos = pos};
    PassToCurrentRoom<Event::ROOM_REQ_KICK_OUT>(args);
}

void RoomBusiness::OnExitSelf(const RoomBeExitArgs& args) {
    UIHelper::ShowPanel(mainPanel);
    // The default code logs as a plain leave; any other adds that the lobby ordered it.
    GameLogging::Info("The player leaves the room{0}: {1}",
                      args.code != MobaRoom::ExitReason{} ? " by order of the lobby" : "",
                      PrintField(shapeOf<MobaRoom::ExitReason>, &args.code));
}

void RoomBusiness::OnKickOutSelf() { UIHelper::ShowPanel(mainPanel); }
void RoomBusiness::OnPermission() { Window::Hint("Room.GetInvitePremission"); }
}   // namespace GameRoom
