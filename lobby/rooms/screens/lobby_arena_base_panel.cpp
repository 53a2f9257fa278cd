/*
 * Holds the behaviour shared by the room screens: it connects the buttons, listens to the room's
 * view events while shown, and switches between the normal and the searching look. Changes of the
 * search pass through OnUpdateMatchState, which works out whether a search is on, and
 * OnMatchStateChange, which applies it to the controls. Clicks are sent on as events, so the
 * screen changes when the room reports back, not on the click.
 */
#include "lobby/rooms/screens/lobby_arena_base_panel.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "lobby/friends/events.h"
#include "lobby/items/prop_status.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/ports/battle.h"
#include "lobby/rooms/events.h"

namespace GameUI {
using namespace MobaRoom;

void LobbyArenaBasePanel::OnInit(UIPanel& panel) {
    // The buttons are optional, so each is tested before use. The handlers are virtual, and a
    // derived screen's override is what a click runs.
    if (startButton) startButton->onClick.Add(bind<&LobbyArenaBasePanel::OnClickStartGame>(this));
    if (cancelMatchButton)
        cancelMatchButton->onClick.Add(bind<&LobbyArenaBasePanel::OnCancelMatchBtnClick>(this));
    navigation = UINavigation::AddTo(panel, "", bind<&LobbyArenaBasePanel::OnClickExitRoom>(this));
}

void LobbyArenaBasePanel::OnShow() {
    Listen<&LobbyArenaBasePanel::OnRefreshHeroSlot>(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW);
    Listen<&LobbyArenaBasePanel::OnSubstitutionMaster>(LobbyEvent::ROOM_SUBSTITUTION_MASTER_VIEW);
    Listen<&LobbyArenaBasePanel::OnReconnectRefreshHeroSlot>(LobbyEvent::ROOM_RECONNECT_UPDATE_ROOMVIEW);
    Listen<&LobbyArenaBasePanel::OnUpdateMatchState>(LobbyEvent::ROOM_TEAM_MATCH_VIEW);
    OnSetDefaultView();
    Raise(LobbyEvent::REFRESH_FRIEND_VIEW);
    // The screen may open in the middle of a search. Idle makes OnUpdateMatchState ask RoomMgr
    // instead of assuming a change.
    if (CurRoom()) OnUpdateMatchState(FSMAction::Idle);
}

bool LobbyArenaBasePanel::IsMaster() {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    return player && player->IsMaster();
}

void LobbyArenaBasePanel::ShowStartButton() { ShowStartButton(!RoomMgr::Instance().IsMatching()); }

void LobbyArenaBasePanel::ShowStartButton(bool allowed) {
    // Both conditions must hold: a master sees no start button during a search, and other players
    // don't see it at all.
    if (startButton) startButton->SetActive(allowed && IsMaster());
}

std::string LobbyArenaBasePanel::GetTerrainName() {
    const auto map = Ports::MapDataMgr::GetTerrainData(MapOf(RoomMgr::Instance().CurRoomType()));
    return map ? map->MapName : "";
}

void LobbyArenaBasePanel::OnReconnectRefreshHeroSlot() {
    ShowStartButton();
    // The search may have ended while the connection was lost.
    if (!RoomMgr::Instance().IsMatching()) OnUpdateMatchState(FSMAction::Exit);
    Raise(LobbyEvent::FRIEND_REFRESH);
}

void LobbyArenaBasePanel::OnUpdateMatchState(FSMAction action) {
    const bool matching =
        action == FSMAction::Enter || (action == FSMAction::Idle && RoomMgr::Instance().IsMatching());
    Raise(LobbyEvent::ROOM_BEGIN_MATCHING_GRAY_STUFF, matching);
    OnMatchStateChange(matching);
}

void LobbyArenaBasePanel::OnMatchStateChange(bool matching) {
    // Start and cancel exclude each other: while a search is on, start is hidden and cancel is
    // shown, to the master and his mates alike.
    ShowStartButton(!matching);
    if (cancelMatchButton) cancelMatchButton->SetActive(matching);
    if (navigation)
        navigation->SetStyle(matching ? UINavigationStyle::MatchingStyle : UINavigationStyle::NormalStyle);
    if (matching) WwiseHelper::PostUISoundEvent("ui_match_flow");
}

void LobbyArenaBasePanel::OnClickExitRoom() { Raise(RoomEventDefine::ROOM_REQUEST_EXIT_TEAMING_ROOM); }
void LobbyArenaBasePanel::OnCancelMatchBtnClick() { Raise(RoomEventDefine::ROOM_REQUEST_CANCEL_MATCH); }

void LobbyArenaBasePanel::OnClickStartGame() {
    const Ref<Room> room = CurRoom();
    // The room can be gone while its screen is still open; the click then leads back to the main
    // panel.
    if (!room) {
        Core()->UI().Hide("LobbyRoomShrinkingPanel_Teaming");
        return Core()->UI().Show("LobbyMainNewPanel");
    }
    if (room->RoomInfo->SummonerCount() < 1)
        Window::Hint("Room.NoPlayer");
    else if (PropStatusManager::Instance().IsBanWar() && room->RoomInfo->Type != RoomType::Custom5V5)
        Raise(LobbyEvent::LOBBY_USER_BAN_WAR);
    else
        room->RaiseEvent(RoomEventDefine::ROOM_START_GAME_REQUEST);
    Raise(LobbyEvent::LOBBY_TEAM_CLOSE_ALL_OPERATIONAREA);
}
}   // namespace GameUI
