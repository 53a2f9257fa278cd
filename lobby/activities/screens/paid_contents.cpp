/*
 * Fills the screens for rewards tied to paying, spending and daily payouts. Fill registers for the
 * activity's events and draws the current state, and the event handlers draw it again from the
 * activity, which holds the data. The growth fund and the monthly card share ShowPayout for the
 * item paid each day. Their buttons change nothing on screen themselves: they send a request,
 * raise an order or lead to another screen.
 */
#include "lobby/activities/screens/paid_contents.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "base/string_helper.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/activities/events.h"
#include "lobby/activities/paid_activities.h"
#include "lobby/activities/tier_activities.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/items/reward_items.h"
#include "lobby/recharge/events.h"
#include "lobby/recharge/recharge_business.h"
#include "lobby/recharge/recharge_tables.h"
#include "net/ask_lobby.h"
#include "protocol/messages/activity_rewards.h"

namespace GameUI {

// ---- Rewards for paying and for spending

void PayRewardContent::Fill() {
    Listen<&PayRewardContent::OnPayRewardRefresh>(LobbyEvent::PAYREWARD_REFRESH);
    RewardListContent::Fill();
    ShowBanner(*bgImage);
    ShowTotal();
    if (auto* const activity = Get<PayRewardActivity>()) activity->See();
}

void PayRewardContent::ShowTotal() {
    if (const auto* const activity = Get<PayRewardActivity>())
        payTotalText->SetText(LocalText("Activity.PayTotal", activity->TotalPay));
}

void PayRewardContent::OnPayRewardRefresh() {
    ShowTotal();
    RefreshRows();
}

void CostRewardContent::Fill() {
    // Tasks and the sum spent change through separate events, so one redraws the rows and the
    // other just the total.
    Listen<&CostRewardContent::RefreshRows>(LobbyEvent::COSTREWARD_TASK_REFRESH);
    Listen<&CostRewardContent::OnRefreshMoneyCost>(LobbyEvent::COSTREWARD_MONEYCOST_REFRESH);
    RewardListContent::Fill();
    auto* const activity = Get<CostRewardActivity>();
    if (!activity) return;
    // The task type doubles as the id of the currency's item. If the table lacks that item, the
    // icon stays as it was and the rest is still shown.
    if (const PropItemData* const currency =
            PropItemDataMgr::Instance().GetPropItemById(activity->TaskType()))
        ownRewardIcon->SetSprite(currency->iconPath);
    OnRefreshMoneyCost();
    activity->See();
}

void CostRewardContent::OnRefreshMoneyCost() {
    if (const auto* const activity = Get<CostRewardActivity>())
        ownTipText->SetText(LocalText("Activity.CostTotal", activity->MoneyCost()));
}

// ---- Daily payouts

void DailyPayoutContent::ShowPayout(int item, int number, bool isReceived) {
    // An unknown item is logged and leaves the controls untouched, so the caller's earlier
    // settings stay in force.
    const PropItemData* const prop = PropItemDataMgr::Instance().Get(item);
    if (!prop)
        return GameLogging::Fatal(FatalDefine::GrowthFundContentNullException,
                                  "Item {0}, paid out by the fund, is missing from the item table", item);
    icon->SetSprite(prop->iconPath, true);
    icon->UiRect().SetScale({prop->icoScale, prop->icoScale, prop->icoScale});
    countText->SetText(std::to_string(number));
    // A single item shows no number.
    countText->SetActive(number > 1);
    receivedText->SetActive(isReceived);
    receiveButton->SetActive(!isReceived);
}

void GrowthFundContent::OnInit() {
    DailyPayoutContent::OnInit();
    // The buttons belong to the base class, which doesn't know these methods, so the handlers are
    // attached here. In Fill they would be added again at each call.
    buyButton->onClick.Add(bind<&GrowthFundContent::OnClickBuyBtn>(this));
    receiveButton->onClick.Add(bind<&GrowthFundContent::OnClickRecvBtn>(this));
}

void GrowthFundContent::Fill() {
    Listen<&GrowthFundContent::RefreshReward>(LobbyEvent::GROWTH_FUND_REFRESH);
    ShowBanner(*bgImage);
    RefreshReward();
}

void GrowthFundContent::RefreshReward() {
    const auto* const fund = Get<GrowthFundActivity>();
    if (!fund) return;
    reward->SetActive(fund->IsBuy);
    buyButton->SetActive(!fund->IsBuy);
    // The description receives these values by position, so their order is tied to the
    // placeholders in the text. The third is the whole yield: 30 days at 100 a day give 3000. The
    // last tells the days left or that the fund isn't bought.
    headText->SetText(StringHelper::Format(
        fund->Data().Description(), fund->Price, fund->RewardDiamond, fund->Days * fund->DayProfit,
        fund->MaxLevel, fund->Days, fund->DayProfit,
        fund->IsBuy ? LocalText("Activity.Fund.DaysLeft", fund->LeftDays) : LocalText("Tip.NoBuy")));
    // Hidden first because ShowPayout, which decides about this button, runs only for a bought
    // fund.
    receiveButton->SetActive(false);
    if (fund->IsBuy) ShowPayout(GetItemDataSpecialPropID::Pebble, fund->DayProfit, fund->IsReceived);
}

void GrowthFundContent::OnClickBuyBtn() {
    const auto* const fund = Get<GrowthFundActivity>();
    const auto* const product =
        RechargeListDataMgr::Instance().GetRechargeListData(RechargeListData::GrowthFund);
    // An order needs both: the price comes from the fund, the name and the code from the recharge
    // table.
    if (!fund || !product) return;
    CreateOrderParams order{.RecordRMB = fund->Price,
                            .PayFlag = CreateOrderParams::GrowthFund,
                            .productName = product->ProductName(),
                            .productCode = std::to_string(product->productCode)};
    Raise(LobbyEvent::LOBBY_PAY_SEND_CREATE_ORDER, order);
}

void GrowthFundContent::OnClickRecvBtn() { AskLobbyInTurn(GameMsg::GetFundRewardRequest()); }

void MonthlyCardRewardsContent::OnInit() {
    DailyPayoutContent::OnInit();
    buyButton->onClick.Add(bind<&MonthlyCardRewardsContent::OnClickBuyBtn>(this));
    receiveButton->onClick.Add(bind<&MonthlyCardRewardsContent::OnClickRecvBtn>(this));
}

void MonthlyCardRewardsContent::Fill() {
    Listen<&MonthlyCardRewardsContent::RefreshReward>(LobbyEvent::MONTHLYCARDREWARDS_REFRESH);
    ShowBanner(*bgImage);
    RefreshReward();
}

// Covers three states: not bought, where just the tips and the buy button show; bought with days
// left; and bought with none left, where the payout stays visible without the line on remaining
// days.
void MonthlyCardRewardsContent::RefreshReward() {
    const auto* const card = Get<MonthlyCardRewardsActivity>();
    if (!card) return;
    const bool isBought = card->IsBuy(), hasDaysLeft = card->remainDays > 0;
    rewardTips->SetActive(!isBought);
    buyButton->SetActive(!isBought);
    reward->SetActive(isBought);
    // This is provisional for a bought card, since ShowPayout below hides the button again if
    // today's payout was received.
    receiveButton->SetActive(isBought);
    rewardDescText->SetActive(isBought && hasDaysLeft);
    if (!isBought) return;
    // The second number is what is still to come: 10 days at 50 each give 500.
    rewardDescText->SetText(
        LocalText("Activity.MonthlyCardRewardsTip", card->remainDays, card->Num * card->remainDays));
    ShowPayout(GetItemDataSpecialPropID::Pebble, card->Num, card->IsReceived());
    // ShowPayout switches this text on or off but doesn't set its words. Once the last payout is
    // received they say that everything was, not just today's.
    receivedText->SetText(
        LocalText(!hasDaysLeft && card->IsReceived() ? "Activity.AllReceived" : "Activity.Received"));
}

void MonthlyCardRewardsContent::OnClickBuyBtn() {
    // Raised before leaving, so that LobbyActivityPanel can note this activity and open with it
    // when the player returns.
    Raise(LobbyEvent::MONTHLYCARDREWARDS_UISKIP);
    UIHelper::UISkip(MonthlyCardRewardsActivity::MonthlyCardUISkip);
}

void MonthlyCardRewardsContent::OnClickRecvBtn() {
    const auto* const card = Get<MonthlyCardRewardsActivity>();
    if (!card) return;
    AskLobbyInTurn<&GameMsg::RewardMonthlyCardActivityRequest::Reward>(card->Reward);
}
}   // namespace GameUI
