#pragma once
#include "core/panels/panel.h"
#include "lobby/records/battle_end_data.h"

namespace GameUI {
// Lists the sources of a battle's money and experience. Shown while a button on the result panel is held.
class BattleEndRewardDetail final : public UIPanelBusinessBase {
    Ctl<UIImage> rewardDetailBg{this, "RewardDetailBg"};
    Ctl<UIComponent> mainPanel{this, "MainPanel"}, expRewardDetail{this, "ExpRewardDetail"},
        moneyRewardDetail{this, "MoneyRewardDetail"};
    void OnShow() override;
    // Returns the number of lines with a value; without any, the group is hidden.
    static int Refresh(UIComponent& group, BattleEndReward::RewardType type);
};
}   // namespace GameUI
