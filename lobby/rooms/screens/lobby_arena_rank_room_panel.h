#pragma once
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/rooms/screens/lobby_arena_base_room_panel.h"

namespace GameUI {
// Two players before a ranked match.
class LobbyArenaRankRoomPanel : public LobbyArenaBaseRoomPanel {
public:
    LobbyArenaRankRoomPanel() : LobbyArenaRankRoomPanel(2, 3059) {}

protected:
    LobbyArenaRankRoomPanel(int seats, int faultCode)
        : LobbyArenaBaseRoomPanel({"Title.RankRoom", UIEnum::UserState::Lobby_MatchRoom, seats}),
          faultCode_(faultCode) {}

    void OnShow() override;

private:
    const int faultCode_;
    Ctl<UIComponent> rulePanel{this, "RulePanel"};
    Ctl<UIButton> ruleButton{this, "BtnRule", click<&LobbyArenaRankRoomPanel::OnClickRule>},
        backButton{this, "BtnBack", click<&LobbyArenaRankRoomPanel::OnClickCloseRule>};
    Ctl<UIHyperText> ruleContentText{this, "ruleContentText"};
    Ctl<UIText> ruleText{this, "ruleText"};
    Ctl<UIImage> bpLabel{this, "BPLabel"};   // heroes are banned and picked

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnClickRule() { rulePanel->SetActive(true); }
    void OnClickCloseRule() { rulePanel->SetActive(false); }
};

// A ranked team of five.
class LobbyArena5RankRoomPanel final : public LobbyArenaRankRoomPanel {
public:
    LobbyArena5RankRoomPanel() : LobbyArenaRankRoomPanel(5, 3055) {}

private:
    void OnShow() override;
    void OnClickStartGame() override;
    void OnMayInvite();
};

// The rules of the ladder, as its screens show them.
void ShowLadderRules(UIText& title, UIText& content, int faultCode);
// Requests the player's place on the server, which only the best have. The answer raises
// LOBBY_RANKLIST_GET_KINGRANK.
void AskForKingRank();
}   // namespace GameUI
