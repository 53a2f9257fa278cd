#pragma once
#include "core/panels/panel.h"
#include "lobby/records/battle_end_data.h"

// What the money and the experience of a battle are made of. It is shown while a button of the result is
// held.
class BattleEndRewardDetail final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIImage> RewardDetailBg{this, "RewardDetailBg"};
    GameUI::Ctl<GameUI::UIComponent> MainPanel{this, "MainPanel"}, ExpRewardDetail{this, "ExpRewardDetail"},
        MoneyRewardDetail{this, "MoneyRewardDetail"};
    void OnShow() override;
    // How many of its lines have something to tell; without any it is hidden.
    static int Refresh(GameUI::UIComponent& group, BattleEndReward::RewardType type);
};
