#pragma once
#include "lobby/rooms/room.h"

namespace MobaRoom {
// Keeps a room's data up to date with the lobby's messages, even while another room is the current one: the
// seats, the master, the confirmations. Gets each event before the room's other controllers. Reports a
// member's choices to that member's Summoner, by SummonerEventDefine.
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
