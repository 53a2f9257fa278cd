/*
 * Makes the room manager known to UniverseClasses under a string name, and the three room panels
 * to PanelClasses by type.
 */
#include "lobby/gameroom/gameroom_module.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/gameroom/room_mgr.h"
#include "lobby/gameroom/screens/room_panels.h"

using namespace GameUI;

void RegisterGameRoom() {
    UniverseClasses::Add<GameRoom::RoomMgr>("GameRoom.RoomMgr");
    PanelClasses::Add<LobbyCustomRoomPanel, LobbyMatchRoomPanel, LobbyConfirmMatchPanel>();
}
