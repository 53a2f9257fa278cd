/*
 * Passes the player's actions in a room on to the lobby. Each handler takes what the event
 * carries, adds the room's id and, where needed, its type or password, and calls the matching
 * RoomHelper function; only deselecting a hero builds its message here. The handlers don't change
 * seats or heroes themselves. Two of them first note in the room what was asked for.
 */
#include "lobby/rooms/room_organize_req_controller.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "net/ask_lobby.h"
#include "protocol/messages/room_requests.h"

namespace MobaRoom {
// Ties each request event to its handler. A handler without a line here is not reached, as nothing
// else in this class calls it.
void RoomOrganizeReqController::OnEnable() {
    using This = RoomOrganizeReqController;
    namespace Event = RoomEventDefine;
    Listen<&This::OnStartRequest>(Event::ROOM_START_GAME_REQUEST);
    Listen<&This::OnExitRequest>(Event::ROOM_Exit_ROOM_REQUEST);
    Listen<&This::OnLockRequest>(Event::ROOM_REQ_LOCK_SEAT);
    Listen<&This::OnSeatRequest>(Event::ROOM_SELF_SWITCH_POS_REQUEST);
    Listen<&This::OnSwapRequest>(Event::ROOM_REQ_SWAP_POSITION_REQUEST);
    Listen<&This::OnSwapReply>(Event::ROOM_RESP_SWAP_POSITION_REQUEST);
    Listen<&This::OnKickRequest>(Event::ROOM_KICK_PLAYER_REQUEST);
    Listen<&This::OnAllowInvitingRequest>(Event::ROOM_OPEN_INVITE_MISSION_REQUEST);
    Listen<&This::OnInviteRequest>(Event::ROOM_INVITE_FRIEND_REQUEST);
    Listen<&This::OnHeroRequest>(Event::ROOM_SELECT_HERO_REQUEST);
    Listen<&This::OnConfirmHeroRequest>(Event::ROOM_CONFIRM_SELECT_HERO_REQUEST);
    Listen<&This::OnChoiceRequest>(Event::ROOM_CONFIRM_SELECT_DATA_REQUEST);
    Listen<&This::OnDeselectRequest>(Event::ROOM_DE_SELECT_HERO_REQUEST);
    Listen<&This::OnAdjustRequest>(Event::ROOM_ADJUST_POSITION);
    Listen<&This::OnWaiverRequest>(Event::ROOM_PENALIZE_WAIVER);
}

void RoomOrganizeReqController::OnStartRequest() { RoomHelper::StartGame(Info().Id); }
void RoomOrganizeReqController::OnExitRequest() { RoomHelper::ExitRoom(Info().Id); }

void RoomOrganizeReqController::OnLockRequest(const RoomLockSeatArgs& args) {
    RoomHelper::SwitchJudgeSeat(Info().Id, args.pos, args.open);
}

void RoomOrganizeReqController::OnSeatRequest(const RoomSwapArgs& args) {
    // Noted before the request goes out, so the wanted seat is already known when an answer comes.
    This().newPos = args.newPos;
    RoomHelper::SwitchPosition(Info().Id, args.newPos);
}

void RoomOrganizeReqController::OnSwapRequest(const RoomReqSwapArgs& args) {
    // Takes the room from the event rather than from Info(), so whoever raises it must fill in
    // roomId as well as the other player's uid.
    RoomHelper::ReqSwapPosition(args.roomId, args.respRoomerUid);
}

void RoomOrganizeReqController::OnSwapReply(const RoomRespSwapArgs& args) {
    RoomHelper::RespSwapPosition(Info().Id, args.agree);
}

void RoomOrganizeReqController::OnKickRequest(const RoomPosArgs& args) {
    RoomHelper::KickPlayer(Info().Id, args.pos);
}

void RoomOrganizeReqController::OnAllowInvitingRequest(const RoomMasterArgs& args) {
    // Kept in the room before sending, like newPos in OnSeatRequest.
    This().uid = args.masterUid;
    RoomHelper::OpenInvitePerMission(Info().Id, args.masterUid);
}

void RoomOrganizeReqController::OnInviteRequest(const RoomMasterArgs& args) {
    // The event reuses RoomMasterArgs: here masterUid holds the uid to invite. The password goes
    // along with the invitation.
    RoomHelper::InviteFriend(Info().Id, Info().Password, {args.masterUid});
}

void RoomOrganizeReqController::OnHeroRequest(const RoomHeroArgs& args) {
    RoomHelper::SelectHero(Info().Id, args.heroId);
}

void RoomOrganizeReqController::OnConfirmHeroRequest() { RoomHelper::ConfirmSelectHero(Info().Id); }

void RoomOrganizeReqController::OnChoiceRequest(const RoomConfirmDataArgs& args) {
    // The event carries only the kind of choice and its value. The hero comes from the player's
    // own data at this moment, and without a player nothing is sent.
    if (const Ref<Summoner> player = SummonerMgr::Instance().Player())
        RoomHelper::ConfirmSelectHeroData(Info().Id, player->SummonerInfo->HeroId(), args.dataType,
                                          args.dataValue);
}

void RoomOrganizeReqController::OnDeselectRequest(const RoomHeroArgs& args) {
    // Only ranked rooms have this message; elsewhere the request is dropped silently.
    if (!RoomMgr::Instance().IsMatch_Rank()) return;
    // The values are matched to the fields by order: RoomId gets Info().Id, and HeroId gets the
    // event's hero.
    AskLobbyInTurn<&GameMsg::RankLadderDeselectHeroRequest::RoomId,
                   &GameMsg::RankLadderDeselectHeroRequest::HeroId>(Info().Id, args.heroId);
}

void RoomOrganizeReqController::OnAdjustRequest(const RoomAdjustPosArgs& args) {
    // Passes the type as well as the id. The id table has an AdjustPosition entry only for
    // Competition and CompetitionBp.
    RoomHelper::AdjustPosition(Info().Type, Info().Id, args.fromPos, args.toPos);
}

void RoomOrganizeReqController::OnWaiverRequest(const PenalizeWaiverArgs& args) {
    // Here the table has entries only for CpCustom and CpCustomBp.
    RoomHelper::PenalizeWaiver(Info().Type, Info().Id, args.CpId, args.TeamIds);
}
}   // namespace MobaRoom
