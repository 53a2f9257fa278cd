#include "lobby/rooms/screens/lobby_arena_custom_room_panel.h"

namespace GameUI {
void LobbyArenaCustomRoomPanel::OnInit(UIPanel& panel) {
    LobbyArenaBaseRoomPanel::OnInit(panel);
    bpLabel->SetActive(false);
}

void LobbyArenaCustomRoomPanel::OnShow() {
    LobbyArenaBaseRoomPanel::OnShow();
    const bool isBanPick = MobaRoom::RoomMgr::Instance().Is({MobaRoom::RoomType::T5V5_RANK_BP_CUSTOM});
    bpLabel->SetActive(isBanPick && IsMaster());
    mapNameText->SetText(GetTerrainName() + (isBanPick ? LocalText("BP_CustomRoomMapDes") : ""));
}
}   // namespace GameUI
