#include "lobby/rooms/room_organize_req_controller.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "net/ask_lobby.h"
#include "protocol/messages/room_requests.h"

namespace MobaRoom {
void RoomOrganizeReqController::OnEnable() {
    using This = RoomOrganizeReqController;
    namespace Event = RoomEventDefine;
    Listen<&This::StartGame>(Event::ROOM_START_GAME_REQUEST);
    Listen<&This::ExitRoom>(Event::ROOM_Exit_ROOM_REQUEST);
    Listen<&This::LockSeat>(Event::ROOM_REQ_LOCK_SEAT);
    Listen<&This::SwitchPos>(Event::ROOM_SELF_SWITCH_POS_REQUEST);
    Listen<&This::ReqSwapPosition>(Event::ROOM_REQ_SWAP_POSITION_REQUEST);
    Listen<&This::RespSwapPosition>(Event::ROOM_RESP_SWAP_POSITION_REQUEST);
    Listen<&This::KickPlayer>(Event::ROOM_KICK_PLAYER_REQUEST);
    Listen<&This::OpenInvitePerMission>(Event::ROOM_OPEN_INVITE_MISSION_REQUEST);
    Listen<&This::InviteFriend>(Event::ROOM_INVITE_FRIEND_REQUEST);
    Listen<&This::SelectHero>(Event::ROOM_SELECT_HERO_REQUEST);
    Listen<&This::ConfirmSelectHero>(Event::ROOM_CONFIRM_SELECT_HERO_REQUEST);
    Listen<&This::ConfirmSelectHeroData>(Event::ROOM_CONFIRM_SELECT_DATA_REQUEST);
    Listen<&This::DeselectHero>(Event::ROOM_DE_SELECT_HERO_REQUEST);
    Listen<&This::AdjustPosition>(Event::ROOM_ADJUST_POSITION);
    Listen<&This::PenalizeWaiver>(Event::ROOM_PENALIZE_WAIVER);
}

void RoomOrganizeReqController::StartGame() { RoomHelper::StartGame(Info().Id); }
void RoomOrganizeReqController::ExitRoom() { RoomHelper::ExitRoom(Info().Id); }

void RoomOrganizeReqController::LockSeat(const RoomLockSeatArgs& args) {
    RoomHelper::SwitchJudgeSeat(Info().Id, args.pos, args.open);
}

void RoomOrganizeReqController::SwitchPos(const RoomSwapArgs& args) {
    This().newPos = args.newPos;
    RoomHelper::SwitchPosition(Info().Id, args.newPos);
}

void RoomOrganizeReqController::ReqSwapPosition(const RoomReqSwapArgs& args) {
    RoomHelper::ReqSwapPosition(args.roomId, args.respRoomerUid);
}

void RoomOrganizeReqController::RespSwapPosition(const RoomRespSwapArgs& args) {
    RoomHelper::RespSwapPosition(Info().Id, args.agree);
}

void RoomOrganizeReqController::KickPlayer(const RoomPosArgs& args) {
    RoomHelper::KickPlayer(Info().Id, args.pos);
}

void RoomOrganizeReqController::OpenInvitePerMission(const RoomMasterArgs& args) {
    This().uid = args.masterUid;
    RoomHelper::OpenInvitePerMission(Info().Id, args.masterUid);
}

void RoomOrganizeReqController::InviteFriend(const RoomMasterArgs& args) {
    RoomHelper::InviteFriend(Info().Id, Info().Password, {args.masterUid});
}

void RoomOrganizeReqController::SelectHero(const RoomHeroArgs& args) {
    RoomHelper::SelectHero(Info().Id, args.heroId);
}

void RoomOrganizeReqController::ConfirmSelectHero() { RoomHelper::ConfirmSelectHero(Info().Id); }

void RoomOrganizeReqController::ConfirmSelectHeroData(const RoomConfirmDataArgs& args) {
    if (const Ref<Summoner> player = SummonerMgr::Instance().Player())
        RoomHelper::ConfirmSelectHeroData(Info().Id, player->SummonerInfo->HeroId(), args.dataType,
                                          args.dataValue);
}

void RoomOrganizeReqController::DeselectHero(const RoomHeroArgs& args) {
    if (!RoomMgr::Instance().IsMatch_Rank()) return;
    AskLobbyInTurn<&GameMsg::RankLadderDeselectHeroRequest::RoomId,
                   &GameMsg::RankLadderDeselectHeroRequest::HeroId>(Info().Id, args.heroId);
}

void RoomOrganizeReqController::AdjustPosition(const RoomAdjustPosArgs& args) {
    RoomHelper::AdjustPosition(Info().Type, Info().Id, args.fromPos, args.toPos);
}

void RoomOrganizeReqController::PenalizeWaiver(const PenalizeWaiverArgs& args) {
    RoomHelper::PenalizeWaiver(Info().Type, Info().Id, args.CpId, args.TeamIds);
}
}   // namespace MobaRoom
