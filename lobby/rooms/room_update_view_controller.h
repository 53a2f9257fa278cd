#pragma once
#include "lobby/rooms/room.h"

namespace MobaRoom {
// Reports to the player and the screens what happens in the current room: who joins and leaves, who wants the
// player's seat, why the player had to leave. Starts the choice of heroes when the server does.
class RoomUpdateViewController final : public RoomViewController {
public:
    void OnEnable() override;

private:
    void UpdateRoomPosInfo(RoomPosArgs& args);
    void CheckRefereeEnable();
    void RefreshSeats();
    void SubstitutionMaster();

    void ReconnectQueryAllRoomInfo();
    void ReqSwapPosition(const RoomReqSwapArgs& args);
    void ShowSwapConfirm(const std::string& roomerId);
    void OnReqSwapPosConfirm(bool isOk);
    void OnReqSwapPosConfirmTimeOut();
    void RespSwapPosition(const RoomRespSwapArgs& args);
    void SwapPositionTimeOut(const RoomSwapTimeOutArgs& args);
    void SwapPositionFail(const RoomSwapFailArgs& args);

    void RoomStartMatch();
    void RoomStartGame();
    void RoomBSCountDownTime();
    void RoomGoBackToWait();

    void ExitRoomResponse(const RoomInfoArgs& args);
    void BeKickedRoom(const RoomPosArgs& args);
    void BeExitRoom(const RoomExitArgs& args);
};
}   // namespace MobaRoom
