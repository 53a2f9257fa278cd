/*
 * Runs the match room by letting the base panel handle each event first and then passing it on to
 * catching_, which therefore sees the base's work done. Slot refreshes and a change of master also
 * renew the timer state. Starting a game is the exception: there a check comes before the base.
 */
#include "lobby/rooms/screens/lobby_arena_match_room_panel.h"
#include "core/events/ui_event_manager.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/rooms/mates/events.h"
#include "lobby/windows/rule_data.h"

namespace GameUI {
using namespace MobaRoom;
namespace Event = RefloatMateEventDefine;

void LobbyArenaMatchRoomPanel::OnInit(UIPanel& panel) {
    LobbyArenaBaseRoomPanel::OnInit(panel);
    catching_->Init(panel);
}

void LobbyArenaMatchRoomPanel::OnStart() {
    LobbyArenaBaseRoomPanel::OnStart();
    LobbyPanelManager::AddPropStatusPanel(*this, "LobbyArenaMatchRoomPanel", "LobbyPropStatusPanel_Match",
                                          "PropPanel", false, 25);
}

void LobbyArenaMatchRoomPanel::OnShow() {
    ruleButton->SetActive(Rule() != ERuleType::Unknown);
    LobbyArenaBaseRoomPanel::OnShow();
    catching_->OnShow();
    // Without a current room there is no timer state to renew.
    if (CurRoom()) catching_->RefreshTimerState();
}

void LobbyArenaMatchRoomPanel::OnHide() {
    LobbyArenaBaseRoomPanel::OnHide();
    catching_->OnHide();
}

void LobbyArenaMatchRoomPanel::OnRefreshHeroSlot() {
    LobbyArenaBaseRoomPanel::OnRefreshHeroSlot();
    catching_->RefreshTimerState();
}

void LobbyArenaMatchRoomPanel::OnSubstitutionMaster() {
    LobbyArenaBaseRoomPanel::OnSubstitutionMaster();
    // Asked after the base has handled the change; clients that are not the master leave their
    // timer state alone.
    if (IsMaster()) catching_->RefreshTimerState();
}

void LobbyArenaMatchRoomPanel::OnReconnectRefreshHeroSlot() {
    LobbyArenaBaseRoomPanel::OnReconnectRefreshHeroSlot();
    Raise(Event::RefloatTeammatesReconnect);
}

void LobbyArenaMatchRoomPanel::OnMatchStateChange(bool matching) {
    LobbyArenaBaseRoomPanel::OnMatchStateChange(matching);
    catching_->SetMatching(matching);
}

void LobbyArenaMatchRoomPanel::OnClickStartGame() {
    // If the check returns false, the click ends here and the base never starts anything.
    if (RoomMgr::Instance().CheckPunishStatuses()) LobbyArenaBaseRoomPanel::OnClickStartGame();
}
}   // namespace GameUI
