/*
 * Shows the sorted rewards of an activity and handles the buttons of each row. RewardListContent
 * fills SortList, and a row finds its entry there, gets a RewardRow for it and keeps that for
 * later clicks.
 */
#include "lobby/activities/screens/reward_row.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "engine/text/localization.h"
#include "lobby/activities/events.h"
#include "lobby/activities/screens/reward_slot_item.h"
#include "lobby/items/prop_item_data.h"

namespace GameUI {

void LobbyActivityRewardItem::OnRefresh() {
    const Activity* const activity = ActivityManager::Instance().GetActivity(activityContent_.ActID());
    const auto place = Entry(activityContent_.SortList);
    if (!activity || !place) return;
    RewardRow row = RewardRowOf(*activity, *place);
    if (!row.rewards) return;
    // Stored only after the checks above, so the buttons act on the last row that was really
    // shown.
    row_ = std::move(row);
    ShowRewards(*itemContent, *row_.rewards);
    targetText->SetText(row_.target);
    itemDescText->SetText(row_.description);

    const PropItemData* const currency = PropItemDataMgr::Instance().Get(row_.currency);
    targetTextAndImage->SetActive(row_.cost > 0);
    targetTotalText->SetText(LocalText("Activity.CostNum", row_.cost));
    if (currency) targetImage->SetSprite(currency->iconPath);

    // The way button replaces the claim button while the reward is still to be earned. Without a
    // way, the claim button stays, in grey, and a click on it shows the refusal. A received row
    // has neither button.
    const bool showsWay = row_.way && !row_.received && !row_.claimable;
    receivedText->SetActive(row_.received);
    receiveButton->SetActive(!row_.received && !showsWay);
    doSomethingButton->SetActive(showsWay);
    if (showsWay) doSomethingText->SetText(LocalText(row_.way));
    UITools::SetGray(*buttonBg, !row_.claimable);
}

void LobbyActivityRewardItem::OnClickReceiveBtn() {
    if (row_.claimable)
        row_.claim();
    else
        Window::Hint(row_.refusal);
}

void LobbyActivityRewardItem::OnClickDoSomethingBtn() {
    if (activityContent_.ActID() == int(EActivityType::PayReward)) Raise(LobbyEvent::PAYREWARD_UISKIP);
    UIHelper::UISkip(row_.skipId);
}

void RewardListContent::Fill() {
    ShowHeading(*headText);
    if (const Activity* const activity = Get<Activity>()) SortList = SortedRewards(*activity);
    rewardList->Show(SortList);
}

void RewardListContent::RefreshRows() {
    const Activity* const activity = Get<Activity>();
    if (!activity) return;
    // The order must be renewed before the rows refresh, because each row reads its entry from
    // SortList.
    SortList = SortedRewards(*activity);
    rewardList->RefreshAll();
}
}   // namespace GameUI
