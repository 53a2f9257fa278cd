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
    row_ = std::move(row);
    ShowRewards(*itemContent, *row_.rewards);
    TargetText->SetText(row_.target);
    ItemDesc->SetText(row_.description);

    const PropItemData* const currency = PropItemDataMgr::Instance().Get(row_.currency);
    TargetTextAndImage->SetActive(row_.cost > 0);
    TargetTotal->SetText(LocalText("Activity.CostNum", row_.cost));
    if (currency) TargetImage->SetSprite(currency->iconPath);

    const bool leads = row_.way && !row_.received && !row_.claimable;
    receivedText->SetActive(row_.received);
    receiveBtn->SetActive(!row_.received && !leads);
    DoSometingBtn->SetActive(leads);
    if (leads) DoSomethingText->SetText(LocalText(row_.way));
    UITools::SetGray(*btnBg, !row_.claimable);
}
void LobbyActivityRewardItem::OnClickReceiveBtn() {
    row_.claimable ? row_.claim() : Window::Hint(row_.refusal);
}
void LobbyActivityRewardItem::OnClickDoSomethingBtn() {
    if (activityContent_.ActID() == int(EActivityType::PayReward)) Raise(LobbyEvent::PAYREWARD_UISKIP);
    UIHelper::UISkip(row_.skipId);
}

void RewardListContent::Fill() {
    ShowHead(*headText);
    if (const Activity* const activity = Get<Activity>()) SortList = SortedRewards(*activity);
    rewardView->Show(SortList);
}
void RewardListContent::RefreshRows() {
    const Activity* const activity = Get<Activity>();
    if (!activity) return;
    SortList = SortedRewards(*activity);
    rewardView->RefreshAll();
}
}   // namespace GameUI
