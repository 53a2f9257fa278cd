#include "lobby/rooms/rooms_module.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/events/ui_event_manager.h"
#include "lobby/ports/battle.h"
#include "lobby/records/battle_end_data.h"
#include "lobby/rooms/enter_room_business.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/mates/refloat_teammates_business.h"
#include "lobby/rooms/mates/refloat_teammates_mgr.h"
#include "lobby/rooms/messages/room_messages.h"
#include "lobby/rooms/room_business.h"
#include "lobby/rooms/room_competition.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "net/ports.h"

using namespace MobaRoom;

namespace {
RoomMgr& Rooms() { return RoomMgr::Instance(); }

// Connects to the battle's server, once it is known.
void EnterBS(Room& room) {
    room.RaiseEvent(RoomEventDefine::ROOM_FSM_STATE_ENTERBS, RoomEnterBsArgs(room.bsArgs));
}
void Watch(Room& room) {
    Ports::PlayBattleData battle{room.InstanceID(), ""};
    Raise(LobbyEvent::WITNESS_BATTLE_PLAY, battle);
}
void RepeatState(Room& room) {
    const RoomStates state = room.RoomInfo->States;
    if (state == RoomStates::SelectHeroReady && room.bsArgs.hadNotifiedEnter == 1) EnterBS(room);
    room.staysBehind =
        room.before == state && (state == RoomStates::Teaming || state == RoomStates::Matching);
    room.SetRoomStates(state);
    room.staysBehind = false;
}
template <auto Function> void OnCurRoom() {
    if (const Ref<Room> room = Rooms().CurRoom()) Function(*room);
}
}   // namespace

void RegisterRooms() {
    RegisterRoomMessages();
    UniverseClasses::Add<RoomCompetitionDataMgr, RefloatTeammatesMgr, RefloatAIDataMgr,
                         RefloatTeammatesBusiness>();
    UniverseClasses::Add<EnterRoomBusiness>("MobaRoom.EnterRoomBusiness");
    UniverseClasses::Add<RoomBusiness>("MobaRoom.RoomBusiness");
    UniverseClasses::Add<RoomCompetitionBusiness>();

    Ports::RoomMgr::CurRoomId = [] { return Rooms().curRoomId(); };
    Ports::RoomMgr::CurRoomState = []() -> std::optional<int> {
        if (const Ref<Room> room = Rooms().CurRoom()) return int(room->RoomInfo->States);
        return {};
    };
    Ports::RoomMgr::ClearCacheRoom = [] { Rooms().ClearCacheRoom(); };
    Ports::RoomMgr::ClearInvalidCacheRoom = [] { Rooms().ClearInvalidCacheRoom(); };
    Ports::RoomMgr::SetLastIndexToCurRoom = [] { Rooms().SetLastIndexToCurRoom(); };
    Ports::RoomMgr::InvalidateAll = [] {
        for (const Ref<Room>& room : Rooms().AllRoom()) room->RoomInfo->States = RoomStates::Invalid;
    };
    Ports::Room::RepeatState = OnCurRoom<RepeatState>;
    Ports::Room::EnterBS = OnCurRoom<EnterBS>;
    Ports::Room::Watch = OnCurRoom<Watch>;
    Ports::Room::IsSettled = [] { return BattleResultData::Instance().battleEndData.bLobbyEnd; };
    Ports::Room::QueryFinished =
        OnCurRoom<[](Room& room) { room.RaiseEvent(RoomEventDefine::ROOM_QUERY_ROOMINFO_FINISHED); }>;
}
