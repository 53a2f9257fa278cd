#pragma once
#include "core/app/universe_parts.h"
#include "lobby/rooms/room.h"

namespace GameMsg {
struct PushRoomToCatchTeam;
struct EnterRoomResponse;
}   // namespace GameMsg

namespace MobaRoom {
// Brings the player into the rooms that the lobby sends: one they have created or joined and, after a
// reconnection, all they are in. Creates the room, seats its members and puts it into the server's state.
class EnterRoomBusiness final : public BaseAppBusiness {
    void OnStart() override;
    void OnReceiveEnterRoom(GameMsg::EnterRoomResponse& answer);
    void OnReceiveEnterNPRoom(const GameMsg::PushRoomToCatchTeam& push);   // the room becomes a room for two
    void OnFull();
    void OnBattleServerDie();   // also for a battle server on this device, without any lobby
};
}   // namespace MobaRoom
