#pragma once
#include "lobby/rooms/room.h"

namespace MobaRoom {
// Sends the lobby the player's requests about the current room. The screens raise them as events.
class RoomOrganizeReqController final : public RoomViewController {
public:
    void OnEnable() override;

private:
    void StartGame();
    void ExitRoom();
    void LockSeat(const RoomLockSeatArgs& args);
    void SwitchPos(const RoomSwapArgs& args);
    void ReqSwapPosition(const RoomReqSwapArgs& args);
    void RespSwapPosition(const RoomRespSwapArgs& args);
    void KickPlayer(const RoomPosArgs& args);
    void OpenInvitePerMission(const RoomMasterArgs& args);
    void InviteFriend(const RoomMasterArgs& args);
    void SelectHero(const RoomHeroArgs& args);
    void ConfirmSelectHero();
    void ConfirmSelectHeroData(const RoomConfirmDataArgs& args);
    void DeselectHero(const RoomHeroArgs& args);
    void AdjustPosition(const RoomAdjustPosArgs& args);
    void PenalizeWaiver(const PenalizeWaiverArgs& args);
};
}   // namespace MobaRoom
