#pragma once
#include "lobby/rooms/screens/lobby_arena_base_room_panel.h"

namespace GameUI {
// The room in which two teams of a tournament meet.
class LobbyArenaCpCustomRoomPanel final : public LobbyArenaBaseRoomPanel {
public:
    LobbyArenaCpCustomRoomPanel() : LobbyArenaBaseRoomPanel({"", UIEnum::UserState::Lobby_CustomRoom, 12}) {}

private:
    Ctl<UIImage> blueFlag{this, "BlueFlag"}, redFlag{this, "RedFlag"};   // the teams' medals
    Ctl<UIText> blueNameText{this, "BlueName"}, redNameText{this, "RedName"};
    Ctl<UIImage> bpLabel{this, "BPLabel"};   // heroes are banned and picked
    Ctl<UIButton> penalizeWaiverButton{this, "PenalizeWaiverBtn",
                                       click<&LobbyArenaCpCustomRoomPanel::OnPenalizeWaiverBtnClick>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnSubstitutionMaster() override;
    void ShowMasterControls();
    void SetTeamInfo();
    void OnPenalizeWaiverBtnClick();
};

// Shows a team's name and medal. If the team isn't known, they stay as they are.
void ShowTeam(const MobaRoom::CpRoomTeamInfo* team, UIText& name, UIImage& flag);
}   // namespace GameUI
