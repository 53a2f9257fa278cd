/*
 * Turns the lobby's messages into events of the room they concern, where the data controllers pick
 * them up. A receiver table, registered when RoomMsgAdapterBusiness starts, links each message
 * type to a function. Messages with a room id go to that room, and those without one to the
 * current room; if there is no such room, nothing is raised. Seat updates take two steps: the
 * message is first raised as an event, and OnReceiveUpdatePosMsg then splits it by action.
 */
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/messages/room_member.h"
#include "lobby/unused/rooms/competition.h"
#include "lobby/unused/rooms/events.h"
#include "lobby/unused/rooms/room_mgr.h"
#include "net/receivers.h"
#include "protocol/messages/room_pushes.h"
#include "protocol/messages/room_requests.h"
#include "protocol/messages/room_types.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

// Handles the lobby's messages about rooms of this set. The main receivers of these messages are in
// lobby/rooms/messages/.
namespace GameRoom {
namespace {
using namespace GameMsg;
namespace Event = GameRoomEventDefine;

// A message for a room RoomMgr doesn't have is dropped without a report.
template <class T, class... Args> void RaiseIn(std::int64_t roomId, EventWith<T, Room> event, Args... args) {
    if (const Ref<Room> room = RoomMgr::Instance().GetRoom(roomId)) room->RaiseEvent(event, args...);
}

// ---- Entering and leaving

void OnInvitePermission(const PushRoomOpenInvitePermission&) {
    // The push is used without reading it: it means that the player may now invite in the current
    // room.
    if (const Ref<Room> room = RoomMgr::Instance().CurRoom())
        room->RaiseEvent(Event::ROOM_MSG_INVITE_PERMISSIONS_PUSH,
                         RoomInvitePermissionsArgs{SummonerMgr::Instance().PlayerUid, true});
}

// The player who gets the permission is the one noted in InvitePermissionsUid, which
// OnPermissionAnswer empties while handling this event.
void OnPermissionGiven(const RoomHandlerOpenInvitePenrmissionResponse&) {
    if (const Ref<Room> room = RoomMgr::Instance().CurRoom())
        room->RaiseEvent(Event::ROOM_MSG_INVITE_PERMISSIONS_RESP,
                         RoomInvitePermissionsArgs{room->InvitePermissionsUid, true});
}

// The room may be null, which ends it here. Otherwise OnExitSelf takes the room out of RoomMgr.
void Exit(const Ref<Room>& room, MobaRoom::ExitReason code) {
    if (room)
        room->RaiseEvent(Event::ROOM_MSG_EXIT_SELF,
                         RoomBeExitArgs{room->RoomInfo->Id, code, room->RoomInfo->Type});
}

void OnExit(const PushRoomExit& push) {
    // During a battle the push is ignored and the room stays.
    if (!UserInfoManager::Instance().IsInBattle()) Exit(RoomMgr::Instance().GetRoom(push.RoomId), push.Code);
}

// This message gives no reason, so the code is the zero value of ExitReason.
void OnLeft(const PushRoomReqExit&) { Exit(RoomMgr::Instance().CurRoom(), {}); }

void OnKicked(const PushRoomBeKicked& push) {
    RaiseIn(push.RoomId, Event::ROOM_MSG_KICKOUT_SELF, RoomBeKickOutArgs{push.RoomId});
}

// ---- Among the members

void OnMaster(const PushRoomSubstitutionMaster& push) {
    RaiseIn(push.RoomId, Event::ROOM_MSG_MASTER_SUBSTITUTION, RoomMasterArgs{*push.MasterId});
}

void OnSwapAnswered(const PushRoomRespSwapPostion& push) {
    // Just 1 counts as agreement; OnSwapAnswered ignores any other value.
    RaiseIn(push.RoomId, Event::ROOM_MSG_SWAP_POS_RESP,
            RoomSwapRespArgs{push.RoomId, *push.RoomerId, *push.TargetRoomerId, push.Agree == 1});
}

void OnJudgeSeat(const PushRoomSwitchJudgeSeat& push) {
    RaiseIn(push.RoomId, Event::ROOM_MSG_LOCK_SEAT_RESP, RoomLockSeatArgs{push.Pos, push.IsOpenSeat != 0});
}

// ---- Match, and selection of heroes

void OnMatch(const PushRoomTeamMatch& push) { RaiseIn(push.RoomId, Event::ROOM_MSG_START_MATCH); }

// Confirms the match for the player's own seat in the current room, as the answer isn't read for
// either.
void OnMatchConfirmed(const LadderConfireEnterResponse&) {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    if (!room) return;
    // An answer that comes when the room is no longer, or not yet, confirming is logged and
    // dropped, so that it can't set the flag in another state.
    if (room->RoomInfo->State != RoomStates::ConfirmMatch)
        return GameLogging::Error("A match was confirmed in a room in state {0}",
                                  NameOf(room->RoomInfo->State));
    room->RaiseEvent(Event::ROOM_MSG_CONFIRM_MATCH,
                     RoomConfirmMatchArgs{room->RoomInfo->PlayerSeatIndex(), true});
}

void OnSelectHero(const RoomEnterSelectHeroResponse& push) {
    // The countdown comes first, so that listeners to the view event for hero selection find its
    // length already stored. Entering the state then stamps the start time again.
    RaiseIn(push.RoomId, Event::ROOM_MSG_SET_STATE_LIFE_TIME, RoomLifeTimeArgs{push.CountDownTime});
    RaiseIn(push.RoomId, Event::ROOM_MSG_ENTER_SELECT_HERO);
}

// PushRoomPosInfoUpdate is the exception: it is raised as an event, to which
// RoomMsgAdapterBusiness listens with a member function.
constexpr Receiver receivers[] = {
    Receive<PushRoomOpenInvitePermission>().Call<OnInvitePermission>(),
    Receive<RoomHandlerOpenInvitePenrmissionResponse>().Call<OnPermissionGiven>(),
    Receive<PushRoomExit>().Call<OnExit>(),
    Receive<PushRoomReqExit>().Call<OnLeft>(),
    Receive<PushRoomBeKicked>().Call<OnKicked>(),
    Receive<PushRoomSubstitutionMaster>().Call<OnMaster>(),
    Receive<PushRoomPosInfoUpdate>().RaiseMessage(Event::ROOM_MSG_UPDATE_POSINFO),
    Receive<PushRoomRespSwapPostion>().Call<OnSwapAnswered>(),
    Receive<PushRoomSwitchJudgeSeat>().Call<OnJudgeSeat>(),
    Receive<PushRoomTeamMatch>().Call<OnMatch>(),
    Receive<LadderConfireEnterResponse>().Call<OnMatchConfirmed>(),
    Receive<RoomEnterSelectHeroResponse>().Call<OnSelectHero>(),
};
}   // namespace

// ---- Seats

static Ref<SummonerInfo> GetSummonerInfo(const PushRoomPosInfoUpdate& push) {
    const Ref<SummonerInfo> info = make<SummonerInfo>();
    // Fills in what the member record holds; the lines below add the runes, skill and pet, which
    // stand beside that record in the push, and the headgear.
    ReadMember(*info, push.Roomer);
    info->RunePageNotifier.SetValue(push.RunePageId);
    info->RunePageName = ToldText(*push.RunePageName);
    info->GeniusSkillId = push.GeniusSkillId;
    info->PetId = push.PetId;
    info->Headgear = push.Roomer.Headgear;
    return info;
}

void RoomMsgAdapterBusiness::OnStart() {
    Receivers::AddListeners(receivers);
    // Without this the seat updates raised by the table above wouldn't reach
    // OnReceiveUpdatePosMsg.
    Listen<&RoomMsgAdapterBusiness::OnReceiveUpdatePosMsg>(Event::ROOM_MSG_UPDATE_POSINFO);
}

void RoomMsgAdapterBusiness::OnReceiveUpdatePosMsg(const PushRoomPosInfoUpdate& push) {
    const Ref<Room> room = RoomMgr::Instance().GetRoom(push.RoomId);
    if (!room) return GameLogging::Info("Seats changed in unknown room {0}", push.RoomId);
    const SeatInfo* const seat = room->RoomInfo->GetSeatInfo(push.Pos);
    // Copied before any event is raised, because handling an exit or a kick empties the seat's own
    // id. It is empty if the seat is free or doesn't exist.
    const std::string uid = seat ? seat->SummonerUid : "";
    using enum MobaRoom::RoomAction;
    switch (push.Action) {
    case Enter:
        // The new player comes from the push and not from uid, which is whoever the seat held
        // before.
        return room->RaiseEvent(Event::ROOM_MSG_ENTER,
                                RoomEnterArgs{.pos = push.Pos, .summonerInfo = GetSummonerInfo(push)});
    // Leaving passes both the position, by which OnExitOthers finds the seat, and the id, by which
    // the permission is withdrawn.
    case Exit: return room->RaiseEvent(Event::ROOM_MSG_EXIT_OTHERS, RoomExitArgs{push.Pos, uid});
    case SwitchPos:
        return room->RaiseEvent(Event::ROOM_MSG_SWITCH_POS, RoomSwitchPosArgs{push.Pos, push.CurrentSeat});
    // Here the id matters most: OnKickOutOthers finds the seat by it, so a kick from a free seat
    // changes nothing.
    case KickOut: return room->RaiseEvent(Event::ROOM_MSG_KICKOUT_OTHERS, RoomKickArgs{uid, push.Pos});
    case ConfirmMatch:
        // A push with this action is itself the confirmation, so the flag is simply true.
        return room->RaiseEvent(Event::ROOM_MSG_CONFIRM_MATCH, RoomConfirmMatchArgs{push.Pos, true});
    // The three actions share one path: each sends the whole choice, from hero to pet, and not
    // just the part that changed.
    case SelectAI:
    case SelectHero:
    case ConfirmSelectData: {
        CompetitionSelectInfoArgs choice{.uid = uid,
                                         .heroId = push.HeroId,
                                         .skinId = push.SkinId,
                                         .runePageId = push.RunePageId,
                                         .runePageName = *push.RunePageName,
                                         .geniusSkillId = push.GeniusSkillId,
                                         .petId = push.PetId};
        // Goes out through Raise and not as an event of the room, so the choice carries the uid to
        // say whose it is.
        return Raise(CompetitionEvent::COMPETITION_MSG_SELECTINFO, choice);
    }
    // Actions not named above are ignored.
    default: return;
    }
}
}   // namespace GameRoom
