#pragma once
#include "lobby/rooms/room.h"

namespace MobaRoom {
// Asks the lobby for what the player wants in the current room. The screens raise the events.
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
