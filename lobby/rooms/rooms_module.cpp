/*
 * Connects the rooms to the rest of the client at start: their messages, their classes, the
 * managers for reconnecting, and two ports through which other code can ask about the current room
 * without including its classes.
 */
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "lobby/lobby_module.h"
#include "lobby/rooms/enter_room_business.h"
#include "lobby/rooms/lobby_reconnect_manager.h"
#include "lobby/rooms/mates/refloat_teammates_business.h"
#include "lobby/rooms/mates/refloat_teammates_mgr.h"
#include "lobby/rooms/messages/room_messages.h"
#include "lobby/rooms/room_business.h"
#include "lobby/rooms/room_competition.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"

using namespace MobaRoom;

void RegisterRooms() {
    RegisterRoomMessages();
    UniverseClasses::Add<RoomCompetitionDataMgr, RefloatTeammatesMgr, RefloatAIDataMgr,
                         RefloatTeammatesBusiness>();
    UniverseClasses::Add<EnterRoomBusiness>("MobaRoom.EnterRoomBusiness");
    UniverseClasses::Add<RoomBusiness>("MobaRoom.RoomBusiness");
    UniverseClasses::Add<RoomCompetitionBusiness>();

    ReconnectClasses::Add<LobbyReconnectManager>(RemoteType::LOBBY);
    ReconnectClasses::Add<Played<LobbyReconnectManager>>(RemoteType::PLAY_LOBBY);

    // Both ports look up the room at the time of the call, so they follow the player from room to
    // room. The state is empty when there is no room, which keeps that case apart from a state
    // whose value is 0.
    Ports::RoomMgr::CurRoomId = [] { return RoomMgr::Instance().curRoomId(); };
    Ports::RoomMgr::CurRoomState = []() -> std::optional<int> {
        if (const Ref<Room> room = RoomMgr::Instance().CurRoom()) return int(room->RoomInfo->States);
        return {};
    };
}
