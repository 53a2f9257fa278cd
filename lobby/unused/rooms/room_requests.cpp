/*
 * Turns a room's request events into messages to the lobby. The table at the end pairs each event
 * with a function that fills in a message, and AddRequestController attaches that table to a room.
 * Every message is built as a WithRoomId, which sets the room's id, and goes out through Send,
 * which picks the request id by the room's type.
 */
#include "protocol/messages/room_requests.h"
#include "lobby/rooms/room_request_ids.h"
#include "lobby/unused/rooms/events.h"
#include "lobby/unused/rooms/room_controllers.h"
#include "net/ask_lobby.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

// A room's requests to the lobby. Each kind of room has ids of its own.
namespace GameRoom {
namespace {
using namespace GameMsg;
namespace Event = GameRoomEventDefine;
using MobaRoom::RoomRequest;

// The number of the type is the index, so the table must keep the order of RoomType: 3 gives
// Match5V5, and 7, 8 and 9 all give MatchRank. The empty entries at 0 and 6 give the zero value. A
// new type past 11 needs an entry here.
MobaRoom::RoomType ServerType(RoomType type) {
    using enum MobaRoom::RoomType;
    constexpr MobaRoom::RoomType types[] = {{},         Custom5V5,   CustomSingle, Match5V5,
                                            MatchAI5V5, MatchSingle, {},           MatchRank,
                                            MatchRank,  MatchRank,   T5V5_RANK_BP, T5V5_RANK_BP_CUSTOM};
    return types[int(type)];
}

// Derives from the message, so it can be passed to Send as one. The base depends on M, so RoomId
// has to be reached through this.
template <class M> struct WithRoomId : M {
    explicit WithRoomId(const Room& room) { this->RoomId = room.RoomInfo->Id; }
};

// Does nothing if the room's type lacks the request.
void Send(const Room& room, RoomRequest request, const Message& message) {
    // An id of 0 means that there is no such request.
    if (const int id = MobaRoom::RoomRequestId(request, ServerType(room.RoomInfo->Type)))
        AskLobbyInTurn(id, message);
}

// For requests that carry just the room's id. Each pair of arguments makes a function of its own,
// which the table below can name.
template <class M, RoomRequest request> void Ask(Room& room) { Send(room, request, WithRoomId<M>(room)); }

void InviteFriend(Room& room, const RoomInviteFriendArgs& args) {
    const RoomType type = room.RoomInfo->Type;
    if (type == RoomType::RankSingle || type == RoomType::RankDouble || type == RoomType::Rank5V5) return;
    WithRoomId<RoomHandlerInviteRequest> message(room);
    message.Friends.emplace_back(args.inviteUid);
    message.Password = room.RoomInfo->Password;
    Send(room, RoomRequest::InviteFriend, message);
}

void SwitchPosition(Room& room, const RoomSwitchPosArgs& args) {
    WithRoomId<SwitchPostionRequest> message(room);
    message.Pos = args.newPos;
    Send(room, RoomRequest::SwitchPosition, message);
}

void ReqSwapPosition(Room& room, const RoomSwapReqArgs& args) {
    WithRoomId<ReqSwapPostionRequest> message(room);
    message.Target = args.respRoomerUid;
    Send(room, RoomRequest::ReqSwapPosition, message);
}

void SwitchJudgeSeat(Room& room, const RoomLockSeatArgs& args) {
    WithRoomId<SwitchJudgeSeatRequest> message(room);
    message.Pos = args.pos;
    // True frees the seat, false locks it.
    message.Flag = args.open;
    Send(room, RoomRequest::SwitchJudgeSeat, message);
}

void OpenInvitePermissions(Room& room, const RoomInvitePermissionsArgs& args) {
    room.InvitePermissionsUid = args.uid;
    WithRoomId<RoomHandlerOpenInvitePenrmissionRequest> message(room);
    message.RoomerId = args.uid;
    Send(room, RoomRequest::OpenInvitePerMission, message);
}

void KickPlayer(Room& room, const RoomKickArgs& args) {
    WithRoomId<RoomKickRequset> message(room);
    message.Pos = args.pos;
    Send(room, RoomRequest::KickPlayer, message);
}

// Has to be constexpr, as the table itself is a template argument of TableController.
constexpr RoomEventHandler requests[] = {
    On<Ask<StartGameRequset, RoomRequest::StartGame>>(Event::ROOM_REQ_START_GAME),
    On<Ask<LadderCancelTeamMatchRequest, RoomRequest::LadderCancelTeamMatch>>(Event::ROOM_REQ_CANCEL_MATCH),
    On<Ask<ExitRoomRequset, RoomRequest::ExitRoom>>(Event::ROOM_REQ_EXIT),
    On<InviteFriend>(Event::ROOM_REQ_INVITE_FRIEND),
    On<SwitchPosition>(Event::ROOM_REQ_SWITCH_POS),
    On<ReqSwapPosition>(Event::ROOM_REQ_SWAP_POS),
    On<SwitchJudgeSeat>(Event::ROOM_REQ_LOCK_OBSERVER),
    On<OpenInvitePermissions>(Event::ROOM_REQ_INVITE_PERMISSIONS),
    On<KickPlayer>(Event::ROOM_REQ_KICK_OUT),
    On<Ask<LadderConfireEnterRequest, RoomRequest::LadderConfirmEnter>>(Event::ROOM_REQ_CONFIRM_MATCH),
};
}   // namespace

void AddRequestController(Room& room) { room.AddController(make<TableController<requests>>()); }
}   // namespace GameRoom
