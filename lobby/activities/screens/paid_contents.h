/*
 * Declares the screens for paying, spending and daily payouts. The first two extend a list of
 * rewards with a total. GrowthFundContent and MonthlyCardRewardsContent inherit their common
 * controls and ShowPayout from DailyPayoutContent, and redraw everything in RefreshReward.
 */
#pragma once
#include "lobby/activities/screens/reward_row.h"

namespace GameUI {
class PayRewardContent final : public RewardListContent {
    void Fill() override;
    void OnPayRewardRefresh();
    void ShowTotal();
    Ctl<UIImage> bgImage{this, "BgImage"};
    Ctl<UIText> payTotalText{this, "PayTotal"};
};

class CostRewardContent final : public RewardListContent {
    void Fill() override;
    void OnRefreshMoneyCost();
    Ctl<UIImage> ownRewardIcon{this, "OwnCount"};
    Ctl<UIText> ownTipText{this, "TipText"};
};

// Something that is bought once and pays out every day.
class DailyPayoutContent : public ActivityContent {
protected:
    // Shows the receive button or the received text, never both, so callers should set the rest of
    // the screen around it.
    void ShowPayout(int item, int number, bool isReceived);
    Ctl<UIImage> bgImage{this, "BgImage"}, icon{this, "icon"};
    Ctl<UIComponent> reward{this, "Reward"};
    Ctl<UIText> countText{this, "count"}, receivedText{this, "Received"};
    // Declared without handlers, which the derived classes attach in OnInit.
    Ctl<UIButton> receiveButton{this, "RecvBtn"}, buyButton{this, "BuyBtn"};
};

class GrowthFundContent final : public DailyPayoutContent {
    void OnInit() override;
    void Fill() override;
    void RefreshReward();
    void OnClickBuyBtn();
    void OnClickRecvBtn();
    Ctl<UIHyperText> headText{this, "HeadText"};
};

class MonthlyCardRewardsContent final : public DailyPayoutContent {
    void OnInit() override;
    void Fill() override;
    void RefreshReward();
    void OnClickBuyBtn();
    void OnClickRecvBtn();
    // Shown as long as the card isn't bought, in place of the reward.
    Ctl<UIComponent> rewardTips{this, "RewardTips"};
    Ctl<UIText> rewardDescText{this, "RewardDesc"};
};
}   // namespace GameUI
