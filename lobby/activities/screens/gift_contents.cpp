/*
 * Fills the pages for bonuses, gift codes, reward packages and the all-hero event. A page reads
 * its activity when it is filled, and those whose state can change also listen for a refresh event
 * that redraws this state. Claim buttons only send a request with the activity's id, or with the
 * typed code; the page changes when the matching event arrives.
 */
#include "lobby/activities/screens/gift_contents.h"
#include "base/game_time.h"
#include "base/string_helper.h"
#include "core/app/week_days.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "engine/text/localization.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/activities/all_hero_activity.h"
#include "lobby/activities/events.h"
#include "lobby/activities/gift_activities.h"
#include "lobby/activities/loop_activities.h"
#include "lobby/activities/screens/reward_slot_item.h"
#include "lobby/activities/tier_activities.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/items/reward_items.h"
#include "lobby/windows/rule_data.h"
#include "net/ask_lobby.h"
#include "protocol/messages/activity_rewards.h"

namespace GameUI {
namespace {
// The days on which an activity runs, and its times on each day.
std::string TimesText(const Activity& activity, const std::vector<DayPartTime>& parts) {
    std::string text = ActivityHelper::FormatDays(activity.StartTime, activity.EndTime);
    // An empty list of weekdays means no restriction, so it reads as every day, just like a list
    // of 7.
    const bool daily = activity.Week.empty() || activity.Week.size() == 7;
    const std::string days = daily ? LocalText("Common.EveryDay") : WeekDayNames(activity.Week);
    // The names of the days go in front of the first period only, as in "Every day 11:00-14:00
    // 17:00-20:00" after the dates. Without periods the text is just the dates, and the weekdays
    // are left out too.
    for (std::size_t i = 0; i < parts.size(); ++i)
        text += (i == 0 ? "  " + days + ' ' : " ") +
                ActivityHelper::FormatDayPartTime(parts[i].begin, false) + '-' +
                ActivityHelper::FormatDayPartTime(parts[i].end, false);
    return text;
}
}   // namespace

void LimitedIncomeContent::Fill() {
    const auto* const activity = Get<LimitedIncomeActivity>();
    const auto* const data = activity ? activity->Data<LimitedIncomeData>() : nullptr;
    if (!data) return;
    bgImage->SetSprite(data->bgPath);
    nameText->SetText(data->Name());
    const std::string money =
                          data->moneyProfit > 0 ? LocalText("Activity.IncomeMoney", data->moneyProfit) : "",
                      exp = data->expProfit > 0 ? LocalText("Activity.IncomeExp", data->expProfit) : "";
    // If both bonuses are set, the IncomeAnd text joins them. Otherwise at least one string is
    // empty, so adding them gives the one that is set, or nothing.
    headText->SetText(StringHelper::Format(
        data->Description(), TimesText(*activity, activity->DayParts),
        money.empty() || exp.empty() ? money + exp : LocalText("Activity.IncomeAnd", money, exp)));
}

void LimitedCombatContent::Fill() {
    Listen<&LimitedCombatContent::RefreshRows>(LobbyEvent::LIMITEDCOMBAT_REFRESH);
    RewardListContent::Fill();
    ShowBanner(*bgImage);
    // The periods travel as a suffix to the dates, so they appear where the description has its
    // {0}.
    if (const auto* const activity = Get<LimitedCombatActivity>())
        ShowHeading(*headText, "  " + DayPartsText(activity->DayPartList));
}

void NoviceGiftContent::Fill() {
    Listen<&NoviceGiftContent::RefreshRows>(LobbyEvent::NOVICE_GIFT_REFRESH);
    RewardListContent::Fill();
    const auto* const activity = Get<NoviceGiftActivity>();
    if (!activity) return;
    headText->SetText(activity->Data().Description());
    if (const auto* const data = activity->Data<NoviceGiftData>()) bgImage->SetSprite(data->bgPath);
}

// ---- Codes

void CDKeyContent::Fill() {
    Listen<&This::OnCDKeyUseSuccess>(LobbyEvent::CDKEY_USE_SUCCESS);
    if (const auto* const activity = Get<CDKeyActivity>()) descText->SetText(activity->Data().Description());
}

void CDKeyContent::OnHide() {
    // The page is kept after hiding, so a code left in the field would still be there next time.
    keyInput->SetText("");
    ActivityContent::OnHide();
}

void CDKeyContent::OnClickExchangeBtn() {
    if (keyInput->Text().empty()) return Window::Hint("Activity.CDKeyInputKey");
    AskLobbyInTurn<&GameMsg::RedeemGiftRequest::GiftKey>(keyInput->Text());
}

void CDKeyContent::OnCDKeyUseSuccess(GameMsg::RedeemGiftResponse& answer) {
    keyInput->SetText("");
    std::vector<GetItemData> items;
    // Merges gifts so that the window lists each item once, in the order of first appearance. Both
    // id and type must match: 10 and 20 of the same item become one entry of 30, while an equal id
    // with another type stays separate.
    for (const GetItemData& gift : ItemHelper::CreateItems(answer.Gifts)) {
        const auto same = std::ranges::find_if(items, [&](const GetItemData& item) {
            return item.getItemId == gift.getItemId && item.itemType == gift.itemType;
        });
        if (same == items.end())
            items.push_back(gift);
        else
            same->number += gift.number;
    }
    // An answer without gifts clears the field but opens no window.
    if (!items.empty()) LobbyPanelManager::ShowGetItemHint(items);
}

// ---- Packages

void PackageContent::ShowState(bool isReceived) {
    rewardReceiveText->SetActive(isReceived);
    rewardReceiveButton->SetActive(!isReceived);
}

void CompensationRewardContent::OnInit() {
    PackageContent::OnInit();
    // The handler is added here and not in Fill, which runs on every showing and would add it
    // again. The base comes first because the controls are bound during its OnInit.
    rewardReceiveButton->onClick.Add(bind<&CompensationRewardContent::OnClickRewardRecvBtn>(this));
}

void CompensationRewardContent::Fill() {
    Listen<&CompensationRewardContent::OnCompensationRewardRefresh>(LobbyEvent::COMPENSATION_REWARD_REFRESH);
    ShowBanner(*bgImage);
    if (const auto* const activity = Get<CompensationRewardActivity>())
        ShowRewards(*rewardContent, activity->Rewards);
    // Sets the first state by hand, as the event only reports later changes.
    OnCompensationRewardRefresh();
}

void CompensationRewardContent::OnCompensationRewardRefresh() {
    if (const auto* const activity = Get<CompensationRewardActivity>()) ShowState(activity->IsReceived());
}

void CompensationRewardContent::OnClickRewardRecvBtn() {
    AskLobbyInTurn<&GameMsg::GetCompensationRewardRequest::ActId>(ActID());
}

void LoopActivityContent::OnInit() {
    PackageContent::OnInit();
    rewardReceiveButton->onClick.Add(bind<&LoopActivityContent::OnClickRewardRecvBtn>(this));
}

void LoopActivityContent::Fill() {
    // The weekly and monthly activities share this class, so the page's id decides which event it
    // follows.
    Listen<&LoopActivityContent::OnLoopRefresh>(ActID() == int(EActivityType::WeekLoopActivity)
                                                    ? LobbyEvent::WEEKLOOP_REWARD_REFRESH
                                                    : LobbyEvent::MONTHLOOP_REWARD_REFRESH);
    ShowBanner(*bgImage);
    // The reward depends on the time, so the first call passes the lobby clock's present seconds.
    OnLoopRefresh(Clocks::Lobby().NowSeconds());
}

void LoopActivityContent::OnLoopRefresh(std::int64_t seconds) {
    const auto* const activity = Get<LoopActivity>();
    if (!activity) return;
    using State = LoopActivity::FlagType;
    ShowRewards(*rewardContent, activity->GetReward(seconds));
    ShowState(activity->FlagState() == State::Received);
    // In the NoReceive state the button stays visible but gray; it gives way to the text only once
    // the reward is received.
    UITools::SetGray(*receiveButtonBg, activity->FlagState() == State::NoReceive);
}

void LoopActivityContent::OnClickRewardRecvBtn() {
    AskLobbyInTurn<&GameMsg::RewardLoopActivityRequest::ActId>(ActID());
}

// ---- All heroes

void AllHeroAndSkinContent::Fill() {
    auto* const activity = Get<AllHeroAndSkinActivity>();
    if (!activity) return;
    // Only the background needs this data; without it the times and the description are still
    // filled in.
    if (const auto* const data = activity->Data<ActivityImageData>())
        bgRawImage->SetTextureAsync(data->imgPath);
    activity->See();
    timesText->SetText(TimesText(*activity, activity->DayParts));
    descText->SetText(activity->Data().Description());
}

void AllHeroAndSkinContent::OnRuleClick() {
    UIHelper::ShowPanel("LobbyRuleDesPanel", {ruleType = ERuleType::AllHeroAndSkinRule});
}

void AllHeroAndSkinContent::OnGetClick() {
    constexpr int matchesSkipId = 1101;
    UIHelper::UISkip(matchesSkipId);
}
}   // namespace GameUI
