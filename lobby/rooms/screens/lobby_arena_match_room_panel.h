/*
 * Declares the match room panel with five seats, whose overrides extend the base panel's life
 * cycle and room events and share one MateCatching object.
 */
#pragma once
#include "lobby/rooms/mates/mate_catching.h"
#include "lobby/rooms/screens/lobby_arena_base_room_panel.h"

namespace GameUI {
// Where a team gathers before it looks for opponents.
class LobbyArenaMatchRoomPanel final : public LobbyArenaBaseRoomPanel {
public:
    LobbyArenaMatchRoomPanel()
        : LobbyArenaBaseRoomPanel({"Title.MatchRoom", UIEnum::UserState::Lobby_MatchRoom, 5}) {}

private:
    Ctl<UIButton> ruleButton{this, "BtnRule", click<&LobbyArenaMatchRoomPanel::OnClickRule>};
    // Receives *this while the panel is still being built; its own Init waits until OnInit, when
    // there is a UIPanel to pass.
    const Ref<MateCatching> catching_ = make<MateCatching>(*this, MateCatching::MatchRoom);

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnRefreshHeroSlot() override;
    void OnSubstitutionMaster() override;
    void OnClickStartGame() override;
    void OnReconnectRefreshHeroSlot() override;
    void OnMatchStateChange(bool matching) override;
};
}   // namespace GameUI
