/*
 * Adds the two teams, the session's title and the master's controls to the common room screen.
 * OnShow fills all of them, while a change of master renews just the controls.
 */
#include "lobby/rooms/screens/lobby_arena_cp_custom_room_panel.h"
#include "lobby/teams/team_model.h"

namespace GameUI {
using namespace MobaRoom;

void ShowTeam(const CpRoomTeamInfo* team, UIText& name, UIImage& flag) {
    if (!team) return;
    name.SetText(Format("{0} ({1})", team->Name, team->NameAbbr));
    // If the medal isn't found, the name is already new but the flag keeps its former image.
    if (const BattleTeamMedalData* const medal = BattleTeamDataMgr::Instance().GetMedal(team->Medal))
        flag.SetSpriteAsync(medal->iconPath);
}

void LobbyArenaCpCustomRoomPanel::OnInit(UIPanel& panel) {
    LobbyArenaBaseRoomPanel::OnInit(panel);
    bpLabel->SetActive(false);
}

void LobbyArenaCpCustomRoomPanel::OnShow() {
    // The base goes first because it sets the title from look_; run later, it would overwrite the
    // session's name from SetTeamInfo.
    LobbyArenaBaseRoomPanel::OnShow();
    ShowMasterControls();
    SetTeamInfo();
}

void LobbyArenaCpCustomRoomPanel::OnSubstitutionMaster() {
    LobbyArenaBaseRoomPanel::OnSubstitutionMaster();
    ShowMasterControls();
}

void LobbyArenaCpCustomRoomPanel::ShowMasterControls() {
    // The label needs both a master and a draft mode, so it has to be worked out again when the
    // master changes.
    bpLabel->SetActive(IsMaster() && HasDraft(RoomMgr::Instance().CurRoomType()));
    penalizeWaiverButton->SetActive(IsMaster());
}

void LobbyArenaCpCustomRoomPanel::SetTeamInfo() {
    const Ref<Room> room = CurRoom();
    if (!room || !room->RoomInfo->CpInfo) return;
    const CpRoomInfo& tournament = *room->RoomInfo->CpInfo;
    const auto* const session = BattleTeamDataMgr::Instance().GetSessionData(tournament.CpStep);
    if (session && navigation) navigation->SetTitle(session->SpecialName());
    ShowTeam(tournament.BlueTeam(), *blueNameText, *blueFlag);
    ShowTeam(tournament.RedTeam(), *redNameText, *redFlag);
}

void LobbyArenaCpCustomRoomPanel::OnPenalizeWaiverBtnClick() {
    Core()->UI().Show("LobbyPenalizeWaiverPanel");
}
}   // namespace GameUI
