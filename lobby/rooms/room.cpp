/*
 * Reports changes of state through the room's events and tears the room down.
 */
#include "lobby/rooms/room.h"
#include "core/app/user_info_manager.h"
#include "lobby/rooms/events.h"

namespace MobaRoom {
bool Room::HasNextBattle() const {
    return !bsArgs.token.empty() && bsArgs.token != UserInfoManager::Instance().BSToken;
}

void Room::SetRoomStates(RoomStates states) {
    RaiseEvent(RoomEventDefine::ROOM_FSM_STATE_CHANGE, RoomStatesArgs{states});
}

void Room::Clear() {
    for (const Ref<Summoner>& summoner : RoomInfo->Summoners()) summoner->Clear();
}

void Room::Dispose() {
    // After this InstanceID() is -1, and Clear(), which dereferences RoomInfo, must not be called.
    RoomInfo = nullptr;
    controllerMgr_.Dispose();
    events_.Dispose();
}
}   // namespace MobaRoom
