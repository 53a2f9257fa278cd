/*
 * Declares the ranked team's screen, which handles its rules panel itself and extends the base
 * class for setup, showing and starting.
 */
#pragma once
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/rooms/screens/lobby_arena_base_room_panel.h"

namespace GameUI {
// A team of five before a ranked match.
class LobbyArena5RankRoomPanel final : public LobbyArenaBaseRoomPanel {
public:
    LobbyArena5RankRoomPanel()
        : LobbyArenaBaseRoomPanel({"Title.RankRoom", UIEnum::UserState::Lobby_MatchRoom, 5}) {}

private:
    // Opened by btnRule and closed by btnBack; OnShow closes it too, so the screen doesn't
    // reappear with the rules open.
    Ctl<UIComponent> rulePanel{this, "RulePanel"};
    Ctl<UIButton> btnRule{this, "BtnRule", click<&LobbyArena5RankRoomPanel::OnBtnRuleClick>},
        btnBack{this, "BtnBack", click<&LobbyArena5RankRoomPanel::OnBtnBackClick>};
    Ctl<UIHyperText> ruleContentText{this, "ruleContentText"};
    Ctl<UIText> ruleText{this, "ruleText"};
    // Hidden in OnInit, until OnRankScore compares the player's score with the limit.
    Ctl<UIImage> bpLabel{this, "BPLabel"};   // heroes are banned and picked

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnClickStartGame() override;
    void RefreshRuleText();
    void OnRankScore();
    void OnBtnRuleClick() { rulePanel->SetActive(true); }
    void OnBtnBackClick() { rulePanel->SetActive(false); }
};
}   // namespace GameUI
