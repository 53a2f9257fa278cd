/*
 * Declares one private handler for each request event; they are reached through the events that
 * OnEnable binds, and keep no data of their own.
 */
#pragma once
#include "lobby/rooms/room.h"

namespace MobaRoom {
// Sends the lobby the player's requests about the current room. The screens raise them as events.
class RoomOrganizeReqController final : public RoomViewController {
public:
    void OnEnable() override;

private:
    // A new request needs both a handler here and its Listen line in OnEnable. The parameter must
    // be the type the event carries; handlers without one need nothing but the room.
    void OnStartRequest();
    void OnExitRequest();
    void OnLockRequest(const RoomLockSeatArgs& args);
    void OnSeatRequest(const RoomSwapArgs& args);
    void OnSwapRequest(const RoomReqSwapArgs& args);
    void OnSwapReply(const RoomRespSwapArgs& args);
    void OnKickRequest(const RoomPosArgs& args);
    void OnAllowInvitingRequest(const RoomMasterArgs& args);
    void OnInviteRequest(const RoomMasterArgs& args);
    void OnHeroRequest(const RoomHeroArgs& args);
    void OnConfirmHeroRequest();
    void OnChoiceRequest(const RoomConfirmDataArgs& args);
    void OnDeselectRequest(const RoomHeroArgs& args);
    void OnAdjustRequest(const RoomAdjustPosArgs& args);
    void OnWaiverRequest(const PenalizeWaiverArgs& args);
};
}   // namespace MobaRoom
