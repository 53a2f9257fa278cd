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
    void OnSeatUpdate(const RoomPosArgs& args);
    void OnMemberEnter(SeatInfo& seat, const RoomPosArgs& args);
    void OnMemberLeave(SeatInfo& seat, RoomAction action);
    void CheckSwapPosition(SeatInfo& seat, RoomAction action);

    void OnSeatLock(const RoomLockSeatArgs& args);
    void OnSeatChange(const RoomSwapArgs& args);
    void OnSwapOffer(const RoomReqSwapArgs& args);
    void OnSwapResult(const RoomRespSwapArgs& args);
    void OnSwapTimeout(const RoomSwapTimeOutArgs& args);

    void OnNewMaster(const RoomMasterArgs& args);
    void OnInvitingAllowed();
    void OnRoomLeft();
    void OnKicked(const RoomPosArgs& args);
    void OnSentAway(const RoomExitArgs& args);
    void Leave(std::int64_t roomId, InvalidReason reason, int code);
    void OnBackToWaiting(const RoomLifeTimeArgs& args);
    void OnLifeTime(const RoomLifeTimeArgs& args) { Info().SetLifeTimeMs(args.lifeTime); }
    void OnConfirmed(const RoomPosArgs& args);
    void OnGameStart();
    void OnRolledHeroes(const RoomRollHeroArgs& args);
};
}   // namespace MobaRoom
