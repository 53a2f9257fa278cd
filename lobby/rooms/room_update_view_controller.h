#pragma once
#include "lobby/rooms/room.h"

namespace MobaRoom {
// Reports to the player and the screens what happens in the current room: who joins and leaves, who wants the
// player's seat, why the player had to leave. Starts the choice of heroes when the server does.
class RoomUpdateViewController final : public RoomViewController {
public:
    ~RoomUpdateViewController() override;
    void OnEnable() override;

private:
    void OnSeatUpdate(const RoomPosArgs& args);
    void CheckRefereeEnable();
    void RefreshSeats();
    void OnNewMaster();

    void OnEntered();
    void OnSwapOffer(const RoomReqSwapArgs& args);
    void ShowSwapConfirm(const std::string& roomerId);
    void OnOfferAnswered(bool isOk);
    void OnOfferTimeout();
    void OnSwapResult(const RoomRespSwapArgs& args);
    void OnSwapTimeout(const RoomSwapTimeOutArgs& args);
    void OnSwapFailed(const RoomSwapFailArgs& args);

    void OnMatchStart();
    void OnGameStart();
    void OnCountdown();
    void OnBackToWaiting();

    void OnRoomLeft(const RoomInfoArgs& args);
    void OnKicked(const RoomPosArgs& args);
    void OnSentAway(const RoomExitArgs& args);
    void LeaveRoomStates();

    std::string swapQuestion_;   // the last one that was shown
};
}   // namespace MobaRoom
