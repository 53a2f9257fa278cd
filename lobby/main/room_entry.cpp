#include "lobby/main/room_entry.h"
#include "core/app/user_info_manager.h"
#include "lobby/login/messages.h"
#include "lobby/main/lobby_main_part.h"
#include "lobby/main/ports.h"

using namespace MainSources;
using GameUI::Window;

bool RoomEntry::IsCanCreateRoom() {
    if (RoomMgr::IsTeaming()) {
        const auto answer = [](bool back) {
            Raise(back ? LobbyEvent::ROOM_MAIN_BACK_ROOM : LobbyEvent::ROOM_MAIN_EXIT_ROOM);
        };
        Window::ConfirmClose("Room.HasRoomConfirm", {.okCallback = answer,
                                                     .okStr = LocalText("Room.EnterRoom"),
                                                     .cancelStr = LocalText("Room.ExitRoom")});
        return false;
    }
    if (!RoomMgr::IsMatching()) return true;
    Window::Alert("Match.Doing");
    return false;
}
void RoomEntry::CreateFireMatch() {
    constexpr int FireMatch5V5 = 1400;
    const ModuleOpenData& rule = *UserInfoManager::Instance().FireMatchOpenData;
    if (!rule.IsOpen()) return Window::Hint(rule.OpenTip());
    RoomHelper::CreateNewRoom ? RoomHelper::CreateNewRoom(FireMatch5V5) : LobbyMainPart::NotThere();
}
