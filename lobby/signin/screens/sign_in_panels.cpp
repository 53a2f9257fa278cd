/*
 * Fills the two sign-in screens from their managers and sends the player's claims to the lobby.
 * The first loads its week and month tables when shown and then redraws all its parts from
 * WeeklyLoginMgr; later events from the lobby run the same redraws. Buttons therefore only send a
 * request, and the display changes when the answer has been stored. The second screen looks up the
 * running activity each time it needs it, and moves its list to a day by way of a timer.
 */
#include "lobby/signin/screens/sign_in_panels.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/ui/lists/ui_grid_layout.h"
#include "core/ui/ui_tools.h"
#include "lobby/activities/events.h"
#include "lobby/items/goods_look.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/rooms/events.h"
#include "lobby/shop/shop_items.h"
#include "lobby/shop/tabs/look.h"
#include "lobby/signin/events.h"
#include "net/ask_lobby.h"
#include "protocol/limits.h"
#include "protocol/messages/activity_rewards.h"

namespace GameUI {
namespace Event = LobbyEvent;
namespace {
WeeklyLoginMgr& SignIn() { return WeeklyLoginMgr::Instance(); }
constexpr Color yellow{1, 0.85f, 0.25f}, white{1, 1, 1}, taken{0.59f, 0.59f, 0.59f};

// Can be null when the table lacks the item, so every caller checks before it uses the name or the
// icon.
const PropItemData* ItemOf(const WeeklyLoginData& reward) {
    return PropItemDataMgr::Instance().Get(reward.propsID);
}

// A single item goes by its name alone; 200 of an item called Gold become "Gold*200".
std::string NameOf(const PropItemData& item, int count) {
    return count == 1 ? item.Name() : Format("{0}*{1}", item.Name(), count);
}

// Whether this is the reward for signing in now.
bool IsNext(int day) {
    // Days count from 0 here, while WeekLoginNum is the number of days already signed in. After
    // two days the next reward is therefore index 2, the third day, as long as today's sign-in is
    // still open.
    return SignIn().WeekLoginNum == day && SignIn().PerWeekSignIn == WeeklyLoginMgr::NotSignIn;
}
}   // namespace

// ---- The week

void LobbyPerWeekOnPanel::Day::OnRefresh() {
    // Null if the table has no entry for this row's index.
    const auto reward = Entry(panel.week_);
    if (!reward) return;
    dayText->SetText(reward->State());
    const PropItemData* const item = ItemOf(*reward);
    if (!item) return;
    nameText->SetText(NameOf(*item, reward->rewardNumber));
    rewardTip->SetText(NameOf(*item, reward->rewardNumber), item->Description());
    propBgImage->SetSpriteAsync(item->iconPath);
    // With three days signed in, rows 0 to 2 count as done and only row 3 can be next.
    const bool signedIn = SignIn().WeekLoginNum > Index(), next = IsNext(Index());
    stateImage->SetActive(signedIn);
    // Gives way to the mark for a day already signed in.
    vipBg->SetActive(!signedIn && reward->vipMultiNum == 1 && WeeklyLoginMgr::IsVip());
    selected->SetActive(next);
    dayText->SetColor(next ? yellow : white);
}

void LobbyPerWeekOnPanel::ShowSeventhDay() {
    // A shorter table would put the index below out of range.
    if (int(week_.size()) < SevenDay) return;
    const WeeklyLoginData& reward = week_[SevenDay - 1];
    rewardStateText->SetText(reward.State());
    if (const PropItemData* const item = ItemOf(reward)) {
        propItemNameText->SetText(NameOf(*item, reward.rewardNumber));
        rewardAreaTip->SetText(NameOf(*item, reward.rewardNumber), item->Description());
        iconImage->SetSpriteAsync(item->iconPath);
    }
    getImage->SetActive(SignIn().WeekLoginNum >= SevenDay);
    // True with exactly six days signed in and today's sign-in still open; from seven on, getImage
    // is shown instead.
    rewardAreaStateImage->SetActive(IsNext(SevenDay - 1));
    rewardAreaStateVipBg->SetActive(reward.vipMultiNum == 1 && WeeklyLoginMgr::IsVip());
}

// ---- The month, and consecutive days

void LobbyPerWeekOnPanel::ShowMonth() {
    monthLoginNumText->SetText(LocalText("Activity.MonthLoginNum", SignIn().MonthLoginNum()));
    // A month entry's id is the number of days its chest needs, so the last id stands for a full
    // bar: with a last id of 20, ten logins fill half of it. The minimum of 1 prevents a division
    // by zero.
    if (!month_.empty())
        progressStep->SetFillAmount(float(SignIn().MonthLoginNum()) / float(std::max(1, month_.back().id)));
    // These are positions in month_, not ids, which is why they are compared with i below.
    const std::vector<int> waiting = SignIn().MonthNeedGetIndex();
    // Stops at the shorter of the table and the controls, as either may have fewer entries.
    for (std::size_t i = 0; i < std::min(month_.size(), std::size_t(chestCount)); ++i) {
        const WeeklyLoginData& reward = month_[i];
        const bool isKnown = SignIn().IsMonthKnown(reward.id), received = SignIn().IsMonthReceived(reward.id);
        if (const PropItemData* const item = ItemOf(reward)) {
            chestImage[i]->SetSpriteAsync(item->iconPath);
            monthRewardTip[i]->SetText(NameOf(*item, reward.rewardNumber), item->Description());
        }
        const bool canOpen = std::ranges::find(waiting, int(i)) != waiting.end();
        // A chest that can be opened has its tip switched off, so a press on it is for opening;
        // the others still explain their contents.
        monthRewardTip[i]->SetInteractable(!canOpen);
        UITools::SetGray(*chestImage[i], received);
        chestImage[i]->SetColor(received ? taken : white);
        chestText[i]->SetActive(received);
        selectedEffect[i]->SetActive(isKnown && !received);
        chestDaysText[i]->SetText(LocalText("Activity.MonthLoginDay", reward.id));
        chestDaysText[i]->SetColor(isKnown && !received ? yellow : white);
    }
}

// All chests share this handler, so the pressed one is found by comparing addresses. A chest that
// is not waiting to be opened matches nothing and the press has no effect. The lobby is sent the
// entry's id, the number of days, and not the position: 5 instead of 0 for a first chest that
// needs five days.
void LobbyPerWeekOnPanel::OnChest(UIButton& button) {
    for (std::size_t i = 0; i < chestButton.size(); ++i) {
        const std::vector<int> waiting = SignIn().MonthNeedGetIndex();
        if (chestButton[i].get() == &button && std::ranges::find(waiting, int(i)) != waiting.end())
            return WeeklyLoginMgr::SendMonthLoginDay(month_[i].id);
    }
}

void LobbyPerWeekOnPanel::ShowLastLogin() {
    const bool hasReward = SignIn().HasLastLoginReward();
    lastLoginNumText->SetText(std::to_string(SignIn().LastLoginNum()));
    rewardLastButton->SetActive(SignIn().NeedGetLastLoginReward());
    lastLoginTitleText->SetText(
        LocalText(hasReward ? "Activity.LastLoginHasReward" : "Activity.LastLoginTitle"));
    // The two images carry the same hero card and take turns: one before the reward has been
    // received, the other afterwards.
    rewardImage->SetActive(!hasReward);
    rewardedImage->SetActive(hasReward);
}

void LobbyPerWeekOnPanel::OnShowHero() { Look::Open(ShopItemType::Hero, loginStreakHero); }

// ---- The panel

void LobbyPerWeekOnPanel::OnInit(UIPanel&) {
    // Done here and not in OnShow, which runs at every showing and would add the handler again
    // each time.
    for (const auto& button : chestButton) button->onClick.Add(bind<&This::OnChest>(this));
}

void LobbyPerWeekOnPanel::OnShow() {
    Listen<&This::Refresh>(Event::WEEK_REWARD_STATE);
    Listen<&This::ShowMonth>(Event::MONTH_LOGIN_NUM);
    Listen<&This::ShowLastLogin>(Event::LAST_LOGIN_NUM);
    Listen<&This::Refresh>(Event::REWARD_PER_WEEK_SIGNIN);
    Listen<&This::OnCloseCheck>(Event::CLOSE_PER_WEEK_SIGNIN);
    // Both tables must be loaded before the list gets its count and before Refresh, because the
    // rows and the chests read them.
    week_ = WeeklyLoginDataObjectMgr::Instance().GetWeeklyLoginData();
    month_ = WeeklyLoginDataObjectMgr::Instance().GetMonthLoginData();
    // The last day has an area of its own, so seven entries make six rows. An empty table would
    // give -1, hence the lower bound.
    containerList->SetCount(std::max(0, int(week_.size()) - 1));
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::Hero);
    constexpr const char* heroCardPath = "Assets/RawResources/DynamicUI/Hero_Card/Hero012_Card.png";
    for (const auto* const image : {&rewardImage, &rewardedImage}) (*image)->SetTextureAsync(heroCardPath);
    Refresh();
}

void LobbyPerWeekOnPanel::OnHide() { Raise(Event::PUSH_EVALUATE_NOTIFY); }

void LobbyPerWeekOnPanel::Refresh() {
    activityTimeText->SetText(LobbyTimerFormat::GetOneWeek());   // a new week may have begun
    containerList->RefreshAll();
    // WeeklyLoginMgr::SignIn is the state of having signed in today, not the helper function of
    // the same name above.
    UITools::SetButtonGray(signInButton.get(), SignIn().PerWeekSignIn == WeeklyLoginMgr::SignIn);
    ShowSeventhDay();
    ShowMonth();
    ShowLastLogin();
}

// Raised when the player confirms a window with received items. The panel stays open while there
// is still something to collect.
void LobbyPerWeekOnPanel::OnCloseCheck() {
    if (SignIn().NothingToGet()) BackUI();
}

// ---- A new player's first days

const NewBirdSignInActivity* LobbyNewBirdSignInPanel::Running() {
    // Null when no such activity is found, so callers have to check.
    return ActivityManager::Instance().GetActivity<NewBirdSignInActivity>(int(EActivityType::NewBirdSignIn));
}

void LobbyNewBirdSignInPanel::LobbyActivityRewardVerticalItem::OnRefresh() {
    const auto* const activity = Running();
    const auto shown = activity ? Entry(activity->Packages()) : nullptr;
    if (!shown) return;
    const ActRewardData& gift = *shown;
    // The activity counts days from 1 and the list from 0: row 0 is day 1.
    const int day = Index() + 1;
    // Kept for OnClickRow, which decides by it without asking the activity again.
    isReceiveEnable_ = activity->CanReceive(day);
    dayText->SetText(LocalText("Activity.NewBirdLoginInDay", gift.key));
    // Name and tip describe the first item only, while the picture belongs to the gift as a whole.
    if (!gift.rewardItemList.empty()) {
        const ActRewardItem& reward = gift.rewardItemList[0];
        if (const auto look = LookOf(reward.type, reward.id)) {
            const std::string name =
                reward.count == 1 ? look->name
                                  : LocalText("Activity.NewBirdLoginInItemInfo", look->name, reward.count);
            nameText->SetText(name);
            rewardTip->SetText(name, look->description);
        }
    }
    propBgImage->SetSpriteAsync(gift.itemIconPath, true, {});
    stateImage->SetActive(activity->IsReceived(day));
    selectedEffect->SetActive(isReceiveEnable_);
    dayText->SetColor(isReceiveEnable_ ? yellow : white);
    rewardTip->SetInteractable(!isReceiveEnable_);
}

void LobbyNewBirdSignInPanel::LobbyActivityRewardVerticalItem::OnClickRow() {
    // Answered on the spot with a hint; no request is sent for a day that cannot be received.
    if (!isReceiveEnable_) return Window::Hint("Activity.ReceiveLimit");
    AskLobbyInTurn<&GameMsg::RewardNewBirdSignInRequest::Day>(Index() + 1);
}

void LobbyNewBirdSignInPanel::OnShow() {
    Listen<&This::OnRefresh>(Event::NEWBIRD_SIGNIN_REFRESH);
    const auto* const activity = Running();
    if (!activity) return;
    timeText->SetText(activity->Data().Description());   // without dates: later players get them, too
    // The rows have to exist before ScrollTo, which works with the list's layout and size.
    signList->Show(activity->Packages());
    ScrollTo(activity->GetEnableIndex());
    const auto* const data = activity->Data<NewBirdSignInData>();
    if (data && !data->bgImageList.empty()) bgImage->SetSpriteAsync(data->bgImageList[0]);
}

void LobbyNewBirdSignInPanel::OnRefresh() {
    signList->RefreshAll();
    const auto* const activity = Running();
    // Zero covers both a missing activity and no day to collect, and leaves the list where the
    // player has moved it.
    if (const int day = activity ? activity->GetReceiveEnableIndex() : 0; day > 0) ScrollTo(day);
}

// Puts the given day at the left edge, but never scrolls past the end. With days 100 wide and ten
// of them, the list is 1000 wide and can move by 300 at most: day 2 gives 200, and day 9 gives 300
// instead of 900. If fewer than seven days make the limit negative, the result is 0.
void LobbyNewBirdSignInPanel::ScrollTo(int day) {
    constexpr float visibleDays = 7;   // number of days that fit
    // Null if the list has another kind of layout; the width is then 0, and so is the offset.
    const auto* const grid = dynamic_cast<UIGridLayout*>(signList->layout());
    const float width = grid ? grid->cellSize().x + grid->spacing().x : 0;
    offset_ = std::max(0.f, std::min(width * float(day), signList->UiRect().Size().x - visibleDays * width));
    // The move happens in the timer's callback, which takes no argument, so the target waits in
    // offset_.
    Core()->Timer().AddTimer(1, bind<&This::Scroll>(this));
}

void LobbyNewBirdSignInPanel::Scroll() {
    // Later days lie to the right, so the list moves left by the offset; its height on the screen
    // is kept.
    signList->UiRect().SetPositionUi({-offset_, signList->UiRect().PositionUi().y});
}
}   // namespace GameUI
