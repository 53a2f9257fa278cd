/*
 * Adds to the common room screen what a ranked team of five needs: the rules, a label that depends
 * on the player's score, and a check for a full team. Texts are set once in OnStart, while OnShow
 * closes the rules and listens to the score again. The overrides call the base class first, except
 * for the start button, where the check must come before it.
 */
#include "lobby/rooms/screens/lobby_arena5_rank_room_panel.h"
#include "core/panels/windows/window.h"
#include "lobby/home/lobby_panel_manager.h"
#include "lobby/windows/rule_data.h"
#include "net/messages/ladder.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/net_manager.h"

namespace GameUI {
void LobbyArena5RankRoomPanel::OnInit(UIPanel& panel) {
    LobbyArenaBaseRoomPanel::OnInit(panel);
    bpLabel->SetActive(false);
    LobbyPanelManager::AddPropStatusPanel(*this, "LobbyArenaRankRoomPanel", "LobbyPropStatusPanel_Rank",
                                          "PropPanel", false, 25);
}
void LobbyArena5RankRoomPanel::OnStart() {
    LobbyArenaBaseRoomPanel::OnStart();
    RefreshRuleText();
}
void LobbyArena5RankRoomPanel::RefreshRuleText() {
    ruleText->SetText(LocalText("RankRoom.Rule"));
    // The rules come from the ladder's entry in the rule data. If it is missing, the heading is
    // still set and an error is logged.
    if (const RuleData* const rule = RuleDataManager::Instance().GetRuleData(ERuleType::Ladder))
        ruleContentText->SetText(rule->Content());
    else
        GameLogging::Fatal(3055, "LobbyArenaRankRoomPanel.OnInit: rule data is null.");
}

void LobbyArena5RankRoomPanel::OnShow() {
    LobbyArenaBaseRoomPanel::OnShow();
    rulePanel->SetActive(false);
    UserInfoManager& player = UserInfoManager::Instance();
    if (player.RankLevel.Value() >= UserInfoManager::KingLevel)   // his place on the server is shown
        NetManager::Instance().SendToServerLobbyProtocol(GameMsg::ELobbyMsgProto::RankListGetKingRank,
                                                         GameMsg::RankListGetKingRankRequest(),
                                                         PackageType::PKG_DATA, false);
    player.RankScore.AddListener(whileShown.bind<&LobbyArena5RankRoomPanel::OnRankScore>(this));
}
// TODO(select): LobbyBPHelper::IsEnableBPMode says the same.
void LobbyArena5RankRoomPanel::OnRankScore() {
    const UserInfoManager& player = UserInfoManager::Instance();
    // The limit itself counts: a score equal to CanEnterBP_Score shows the label.
    bpLabel->SetActive(player.RankScore.Value() >= player.CanEnterBP_Score);
}
void LobbyArena5RankRoomPanel::OnClickStartGame() {
    const Ref<MobaRoom::Room> room = CurRoom();
    // Four players get the hint and nothing is sent; five go on to the base class. A missing room
    // is also left to the base class, which returns to the main panel.
    if (room && room->RoomInfo->SummonerCount() < 5) return Window::Hint("RankRoom.FiveRank");
    LobbyArenaBaseRoomPanel::OnClickStartGame();
}
}   // namespace GameUI
