/*
 * Adds the room manager, under a name, and the three room screens, by type, to the registries of
 * classes.
 */
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/lobby_module.h"
#include "lobby/unused/rooms/room_mgr.h"
#include "lobby/unused/rooms/screens/room_panels.h"

using namespace GameUI;

void RegisterGameRoom() {
    UniverseClasses::Add<GameRoom::RoomMgr>("GameRoom.RoomMgr");
    PanelClasses::Add<LobbyCustomRoomPanel, LobbyMatchRoomPanel, LobbyConfirmMatchPanel>();
}
