/*
 * Implements the ranked rooms for two and five players, along with two helpers that the rank info
 * page shares: one fills in the ladder rules, the other asks for the server place. The five-player
 * panel builds on the two-player one, adding an invite hint and a check for a full team before the
 * start.
 */
#include "lobby/rooms/screens/lobby_arena_rank_room_panel.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/rooms/events.h"
#include "lobby/select/draft/lobby_bp_helper.h"
#include "lobby/windows/rule_data.h"
#include "net/ask_lobby.h"
#include "protocol/messages/ladder.h"

namespace GameUI {
void ShowLadderRules(UIText& title, UIText& content, int faultCode) {
    title.SetText(LocalText("RankRoom.Rule"));
    if (const RuleData* const rule = RuleDataManager::Instance().Get(int(ERuleType::Ladder)))
        content.SetText(rule->Content());
    else
        GameLogging::Fatal(faultCode, "The rules for ranked matches are missing");
}

void AskForKingRank() {
    // KingLevel itself is included. Below it nothing is sent, so callers must not wait for an
    // answer.
    if (UserInfoManager::Instance().RankLevel.Value() >= UserInfoManager::KingLevel)
        TellLobby(GameMsg::RankListGetKingRankRequest());
}

void LobbyArenaRankRoomPanel::OnInit(UIPanel& panel) {
    LobbyArenaBaseRoomPanel::OnInit(panel);
    LobbyPanelManager::AddPropStatusPanel(*this, "LobbyArenaRankRoomPanel", "LobbyPropStatusPanel_Rank",
                                          "PropPanel", false, 25);
}

void LobbyArenaRankRoomPanel::OnStart() {
    LobbyArenaBaseRoomPanel::OnStart();
    // The code comes from the constructor, so a report of missing rules tells the two panels
    // apart.
    ShowLadderRules(*ruleText, *ruleContentText, faultCode_);
}

void LobbyArenaRankRoomPanel::OnShow() {
    LobbyArenaBaseRoomPanel::OnShow();
    rulePanel->SetActive(false);
    AskForKingRank();
    bpLabel->SetActive(LobbyBPHelper::IsBPRoom());
}

void LobbyArena5RankRoomPanel::OnShow() {
    LobbyArenaRankRoomPanel::OnShow();
    Listen<&LobbyArena5RankRoomPanel::OnMayInvite>(LobbyEvent::OPEN_INVITE_PERMISSION);
}

void LobbyArena5RankRoomPanel::OnMayInvite() { Window::Hint("Room.GetInvitePremission"); }

void LobbyArena5RankRoomPanel::OnClickStartGame() {
    const Ref<MobaRoom::Room> room = CurRoom();
    // With four of five players the hint appears and the base isn't called. Without a room the
    // decision is left to the base.
    if (room && room->RoomInfo->SummonerCount() < 5) return Window::Hint("RankRoom.FiveRank");
    LobbyArenaRankRoomPanel::OnClickStartGame();
}
}   // namespace GameUI
