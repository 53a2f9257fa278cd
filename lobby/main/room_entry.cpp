/*
 * Guards the way into a new room: the player may enter only when neither teaming in a room nor
 * matching. A refusal returns at once, while the player's answer to the dialog arrives later as an
 * event, so the caller must not go on after false.
 */
#include "lobby/main/room_entry.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/main/lobby_main_part.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"

using GameUI::Window;

bool RoomEntry::IsCanCreateRoom() {
    const MobaRoom::RoomMgr& rooms = MobaRoom::RoomMgr::Instance();
    if (rooms.IsTeaming()) {
        // Keeps the id of the room that was asked about, so that a late answer raises nothing once
        // the player is no longer teaming in that room.
        const auto answer = [id = rooms.curRoomId()](bool back) {
            if (MobaRoom::RoomMgr::Instance().IsTeaming(id))   // its match may have begun meanwhile
                Raise(back ? LobbyEvent::ROOM_MAIN_BACK_ROOM : LobbyEvent::ROOM_MAIN_EXIT_ROOM);
        };
        Window::ConfirmClose("Room.HasRoomConfirm", {.okCallback = answer,
                                                     .okStr = LocalText("Room.EnterRoom"),
                                                     .cancelStr = LocalText("Room.ExitRoom"),
                                                     .model = false});   // a tap outside also closes it
        return false;
    }
    if (!rooms.IsMatching()) return true;
    Window::Alert("Match.Doing");
    return false;
}

void RoomEntry::CreateFireMatch() {
    const ModuleOpenData& rule = *UserInfoManager::Instance().FireMatchOpenData;
    if (!rule.IsOpen()) return Window::Hint(rule.OpenTip());
    MobaRoom::RoomHelper::CreateNewRoom(MobaRoom::RoomType::FireMatch5V5);
}
