/*
 * Fills one group of lines for money and one for experience from the stored rewards, hiding lines
 * without a value, then fits the background to the result. Refresh returns the line counts that
 * the size depends on, so it runs first.
 */
#include "battle/results/battle_end_reward_detail.h"
#include "core/ui/lists/ui_layout_mono.h"
#include "core/ui/ui_component_helper.h"

using namespace GameUI;

int BattleEndRewardDetail::Refresh(UIComponent& group, BattleEndReward::RewardType type) {
    int count = 0;
    for (const BattleEndReward& reward : BattleEndDataMgr::Instance().lstReward) {
        if (reward.rewardType != type) continue;
        const std::pair<const char*, int> lines[] = {
            {"reward_total", reward.Total()},   {"reward_daily", reward.daily},
            {"reward_first", reward.first},     {"reward_multi", reward.multi},
            {"reward_limited", reward.limited}, {"reward_vip", reward.vip}};
        for (const auto& [name, value] : lines) {
            auto* const line = UIComponentHelper::GetUIComponent<UIComponent>(&group, name, false);
            auto* const text = UIComponentHelper::GetUIComponent<UIText>(line, "value", false);
            if (!text) {
                GameLogging::Error("The result screen has no line {0}", name);
                continue;
            }
            text->SetText(Format("+{0}", value));
            line->SetActive(value > 0);
            // The comparison adds 1 for a visible line and 0 for a hidden one. The total counts as
            // a line too.
            count += value > 0;
        }
    }
    group.SetActive(count > 0);
    return count;
}

void BattleEndRewardDetail::OnShow() {
    const int money = Refresh(*moneyRewardDetail, BattleEndReward::MONEY),
              exp = Refresh(*expRewardDetail, BattleEndReward::EXP);
    constexpr int lineHeight = 30, maxHeight = 210, lineWidth = 300;
    // Three lines of money and five of experience give 600 by 180: two columns, with the longer
    // one deciding the height, plus one line of margin. Six lines reach the maximum of 210.
    rewardDetailBg->UiRect().SetSize(
        {float(money > 0 && exp > 0 ? 2 * lineWidth : lineWidth),
         float(std::min(std::max(money, exp) * lineHeight + lineHeight, maxHeight))});
}
