#pragma once
#include "lobby/rooms/screens/lobby_arena_base_room_panel.h"

namespace GameUI {
// A custom room: two teams of five, and two referees.
class LobbyArenaCustomRoomPanel final : public LobbyArenaBaseRoomPanel {
public:
    LobbyArenaCustomRoomPanel()
        : LobbyArenaBaseRoomPanel({"Title.CustomRoom", UIEnum::UserState::Lobby_CustomRoom, 12}) {}

private:
    Ctl<UIImage> bpLabel{this, "BPLabel"};   // heroes are banned and picked

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
};
}   // namespace GameUI
