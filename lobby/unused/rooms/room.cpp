/*
 * Changes a room's state through its own event, and ends its use in two ways: Clear empties the
 * data, controllers and events, while Dispose also hides the panels shown and disposes of the
 * controllers and events.
 */
#include "lobby/unused/rooms/room.h"
#include "core/panels/windows/window.h"
#include "lobby/unused/rooms/events.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

namespace GameRoom {
void Room::SetRoomState(RoomStates state) {
    RaiseEvent(GameRoomEventDefine::ROOM_FSM_STATE_UPDATE, RoomStatesArgs{state});
}

void Room::HideAllPanel() {
    for (const std::string& panel : PanelList) GameUI::UIHelper::HidePanel(panel);
}

void Room::Clear() {
    RoomInfo->Clear();
    controllerMgr_.Clear();
    events_.Clear();
    RoomRelationship.ClearInvitePermissions();
}

void Room::Dispose() {
    HideAllPanel();
    RoomInfo->Clear();
    controllerMgr_.Dispose();
    events_.Dispose();
    RoomRelationship.ClearInvitePermissions();
}
}   // namespace GameRoom
