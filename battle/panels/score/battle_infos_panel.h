/*
 * Declares the score display, which gets its numbers from three sources: the teams' kill counters,
 * the statistics of the active player's hero, and a timer for the clock.
 */
#pragma once
#include "battle/actors/character.h"
#include "battle/hud/arranged_panel.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/ui_button.h"

namespace GameUI {
// Shows the player's results so far, the score of both teams, and the duration of the battle.
class BattleInfosPanel final : public ArrangedPanel, public IDataEvent, public IActivePlayerEvent {
    Ctl<UISpriteText> killText{this, "KillNumber"}, deadText{this, "DeadNumber"},
        assistsText{this, "AssistsNumber"}, killSoldierText{this, "KillSolderNum"},
        allyKillsText{this, "AllyKill"}, rivalKillsText{this, "RivalKill"},
        battleTimeText{this, "BattleTime"};
    Ctl<UIButton> openRecordButton{this, "OpenRecordBtn", click<&BattleInfosPanel::ShowTab>};

    void OnShow() override;
    void OnHide() override;
    void OnActivePlayerChange(ActorRef hero, ActorRef) override;
    void OnDataChange(int type, int value, int) override;
    void AllyKill(int count) { allyKillsText->SetText(std::to_string(count)); }
    void RivalKill(int count) { rivalKillsText->SetText(std::to_string(count)); }
    void UpdateBattleTime();
    void StopClock();
    void ShowTab();

    // Kept apart from the subscriptions that last while the panel is shown, because these are
    // replaced with every change of the active player.
    Subscriptions heroListening_;
    // Null while the clock is stopped.
    Ref<ITimer> battleTime_;
};
}   // namespace GameUI
