/*
 * Adds the ban/pick label and a longer map name to the common room screen, after the base's
 * OnShow, which would otherwise overwrite the name.
 */
#include "lobby/rooms/screens/lobby_arena_custom_room_panel.h"

namespace GameUI {
void LobbyArenaCustomRoomPanel::OnInit(UIPanel& panel) {
    LobbyArenaBaseRoomPanel::OnInit(panel);
    bpLabel->SetActive(false);
}

void LobbyArenaCustomRoomPanel::OnShow() {
    LobbyArenaBaseRoomPanel::OnShow();
    const bool isBanPick = HasDraft(MobaRoom::RoomMgr::Instance().CurRoomType());
    bpLabel->SetActive(isBanPick && IsMaster());
    mapNameText->SetText(GetTerrainName() + (isBanPick ? LocalText("BP_CustomRoomMapDes") : ""));
}
}   // namespace GameUI
