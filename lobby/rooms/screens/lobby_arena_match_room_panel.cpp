#include "lobby/rooms/screens/lobby_arena_match_room_panel.h"
#include "core/events/ui_event_manager.h"
#include "lobby/home/lobby_panel_manager.h"
#include "lobby/rooms/mates/events.h"

namespace GameUI {
using namespace MobaRoom;
using This = LobbyArenaMatchRoomPanel;
namespace Mates = RefloatMateEventDefine;

void This::OnInit(UIPanel& panel) {
    LobbyArenaBaseRoomPanel::OnInit(panel);
    catching_->Init(panel);
}
void This::OnStart() {
    LobbyArenaBaseRoomPanel::OnStart();
    LobbyPanelManager::AddPropStatusPanel(*this, "LobbyArenaMatchRoomPanel", "LobbyPropStatusPanel_Match",
                                          "PropPanel", false, 25);
}
void This::OnShow() {
    btnRule->SetActive(Rule() != 0);
    LobbyArenaBaseRoomPanel::OnShow();
    catching_->OnShow();
    if (CurRoom()) catching_->RefreshTimerState();
}
void This::OnHide() {
    LobbyArenaBaseRoomPanel::OnHide();
    catching_->OnHide();
}

void This::OnRefreshHeroSlot() {
    LobbyArenaBaseRoomPanel::OnRefreshHeroSlot();
    catching_->RefreshTimerState();
}
void This::OnSubstitutionMaster() {
    LobbyArenaBaseRoomPanel::OnSubstitutionMaster();
    if (IsMaster()) catching_->RefreshTimerState();
}
void This::OnReconnectRefreshHeroSlot() {
    LobbyArenaBaseRoomPanel::OnReconnectRefreshHeroSlot();
    Raise(Mates::RefloatTeammatesReconnect);
}
void This::OnMatchStateChange(bool matching) {
    LobbyArenaBaseRoomPanel::OnMatchStateChange(matching);
    catching_->SetMatching(matching);
}
void This::OnClickStartGame() {
    if (RoomMgr::Instance().CheckPunishStatuses()) LobbyArenaBaseRoomPanel::OnClickStartGame();
}
}   // namespace GameUI
