#pragma once
#include "net/messages/room_types.h"

namespace MobaRoom {
// What the lobby is asked for a room, by RoomHelper.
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
int RoomRequestId(RoomRequest request, RoomType type);   // 0: rooms of that type don't have it
bool WaitsForResponse(RoomRequest request, RoomType type);
}   // namespace MobaRoom
