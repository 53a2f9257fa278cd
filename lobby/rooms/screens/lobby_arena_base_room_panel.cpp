/*
 * Runs what room screens with seats have in common. OnInit finds the share button's image, OnStart
 * mounts the invitation and chat panels and prepares the seats, and OnShow sets the player's
 * state, map name and title, asks for user statuses and listens for the quick chat's event.
 * Redrawing of seats goes through RefreshSeats, which a subclass can replace, and isMatching_
 * carries the match state over to the click on the share button.
 */
#include "lobby/rooms/screens/lobby_arena_base_room_panel.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/ui_tools.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/modes.h"
#include "lobby/rooms/screens/lobby_room_invite_panel.h"
#include "lobby/windows/rule_data.h"
#include "net/ask_lobby.h"
#include "protocol/messages/role.h"

namespace GameUI {
void ShowRoomParts(UIPanelBusinessBase& room,
                   std::initializer_list<std::pair<const char*, const char*>> panelsAndMounts) {
    for (const auto& [panel, mount] : panelsAndMounts) room.ShowSub(panel, mount);
}

void LobbyArenaBaseRoomPanel::OnInit(UIPanel& panel) {
    LobbyArenaBasePanel::OnInit(panel);
    shareImage_ = UITools::FindChild<UIImage>("Image", *shareRoomLinkButton);
    if (refereeContent && SettingMgr::Instance().ServerSetting().AppStoreApprovalVersion)
        refereeContent->SetActive(false);
}

void LobbyArenaBaseRoomPanel::OnStart() {
    ShowRoomParts(*this, {{"LobbyRoomInvitePanel", "FriendPanel"},
                          {"LobbyMiniRoomChatPanel", "MiniRoomChatPanel"},
                          {"LobbyRoomSpeedyChatPanel", "SpeedyChatPanel"}});
    if (tenantContent) tenantContent->InitAddItems(look_.seats);
}

ERuleType LobbyArenaBaseRoomPanel::Rule() {
    const Ref<MobaRoom::Room> room = CurRoom();
    return room ? MobaRoom::ModeOf(room->RoomInfo->Type).rule : ERuleType::Unknown;
}

void LobbyArenaBaseRoomPanel::OnClickRule() {
    Core()->UI().Show("LobbyRoomRuleCommonPanel", {ruleIndex = Rule()});
}

void LobbyArenaBaseRoomPanel::OnShow() {
    // An empty userState leaves the player's state as the previous screen set it.
    if (look_.userState) UserInfoManager::Instance().UserState.SetValue(*look_.userState);
    LobbyArenaBasePanel::OnShow();
    mapNameText->SetText(GetTerrainName());
    if (navigation) navigation->SetTitle(LocalText(look_.titleKey));
    // OnRefreshSpeedyView flips this button instead of setting it, so it has to start hidden;
    // otherwise the first event would hide it just as the chat opens.
    closeSpeedyButton->SetActive(false);
    // Seats show how long their players may not join matches.
    TellLobby(GameMsg::UserQueryStatusesRequest());
    Listen<&LobbyArenaBaseRoomPanel::OnRefreshSpeedyView>(LobbyEvent::REFRESH_ROOM_SPEEDY_VIEW);
}

void LobbyArenaBaseRoomPanel::OnHide() {
    for (const char* const panel : {"LobbyInviteFriendPanel", "LobbyInviteLegionMemberPanel"})
        Core()->UI().Hide(panel);
    closeSpeedyButton->SetActive(false);
}

// OnRefreshHeroSlot comes here by a virtual call but OnSubstitutionMaster by a qualified one, so
// an override in a subclass changes what the first does and not the second.
void LobbyArenaBaseRoomPanel::OnSetDefaultView() {
    RefreshSeats();
    ShowStartButton();
}

void LobbyArenaBaseRoomPanel::OnReconnectRefreshHeroSlot() {
    RefreshSeats();
    LobbyArenaBasePanel::OnReconnectRefreshHeroSlot();
}

void LobbyArenaBaseRoomPanel::OnMatchStateChange(bool matching) {
    LobbyArenaBasePanel::OnMatchStateChange(matching);
    isMatching_ = matching;
    // The grey image is just the visible sign. OnClickShareRoom refuses the click by isMatching_,
    // which works even if no image was found.
    if (shareImage_) UITools::SetGray(*shareImage_, matching);
}

void LobbyArenaBaseRoomPanel::OnClickShareRoom() {
    if (isMatching_) return Window::Hint("Match.Doing");
    Core()->UI().Show("LobbyShareRoomPanel",
                      {shareButtonPosition = shareRoomLinkButton->UiRect().PositionWorld()});
    Raise(LobbyEvent::LOBBY_TEAM_CLOSE_ALL_OPERATIONAREA);
}

// The button covers the screen while the quick chat is open; both listen to the same event.
void LobbyArenaBaseRoomPanel::OnCloseSpeedyBtnClick() { Raise(LobbyEvent::REFRESH_ROOM_SPEEDY_VIEW); }

void LobbyArenaBaseRoomPanel::OnRefreshSpeedyView() {
    closeSpeedyButton->SetActive(!closeSpeedyButton->Active());
}
}   // namespace GameUI
