#pragma once
#include "protocol/messages/room_types.h"

namespace MobaRoom {
// Requests about rooms that RoomHelper sends to the lobby.
enum class RoomRequest {
    CreateNewRoom,
    CreateRoomAndMatch,
    EnterRoom,
    ExitRoom,
    CancelMatchAndExit,
    LadderCancelTeamMatch,
    LadderConfirmEnter,
    InviteFriend,
    OpenInvitePerMission,
    KickPlayer,
    SwitchPosition,
    SwitchJudgeSeat,
    ReqSwapPosition,
    RespSwapPosition,
    SendRoomChat,
    StartGame,
    SelectHero,
    ConfirmSelectHero,
    ConfirmSelectHeroData,
    AdjustPosition,
    PenalizeWaiver,
    Count
};

int RoomRequestId(RoomRequest request, RoomType type);   // 0 if rooms of that type don't have it
bool WaitsForResponse(RoomRequest request, RoomType type);
}   // namespace MobaRoom
