#pragma once
#include "lobby/rooms/room.h"

namespace MobaRoom {
// Keeps what is known of a room up to date with what the lobby tells, also while another room is the current
// one: who sits where, who is the master, who has confirmed. The room's other controllers hear an event after
// it. Of a member's choices the member himself is told, by SummonerEventDefine.
class RoomInfoDataController final : public RoomBaseController {
public:
    void OnEnable() override;

private:
    void UpdateRoomPosInfo(const RoomPosArgs& args);
    void OnMemberEnter(SeatInfo& seat, const RoomPosArgs& args);
    void OnMemberLeave(SeatInfo& seat, RoomAction action);
    void CheckSwapPosition(SeatInfo& seat, RoomAction action);

    void RespLockSeat(const RoomLockSeatArgs& args);
    void SwapPlayerPos(const RoomSwapArgs& args);
    void ReqSwapPosition(const RoomReqSwapArgs& args);
    void RespSwapPosition(const RoomRespSwapArgs& args);
    void SwapPositionTimeOut(const RoomSwapTimeOutArgs& args);

    void SubstitutionMaster(const RoomMasterArgs& args);
    void ResponseOpenInviteMission();
    void ExitRoomResponse();
    void BeKickedRoom(const RoomPosArgs& args);
    void BeExitRoom(const RoomExitArgs& args);
    void Leave(std::int64_t roomId, InvalidReason reason, int code);
    void RoomGoBackToWait(const RoomLifeTimeArgs& args);
    void SetLifeTime(const RoomLifeTimeArgs& args) { Info().SetLifeTimeMs(args.lifeTime); }
    void SetSeatConfirm(const RoomPosArgs& args);
    void RoomStartGame();
    void RollHeroes(const RoomRollHeroArgs& args);
};
}   // namespace MobaRoom
