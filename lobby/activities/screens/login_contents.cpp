/*
 * Fills the screens that reward logging in, whether by days or by periods of the day. Fill looks
 * up the activity, writes its data to the controls and listens for the event that reports a
 * change, whose handler redraws the parts that depend on it. The activity may be absent, so
 * methods check for it or rely on a caller that did. Claims go to the lobby as requests.
 */
#include "lobby/activities/screens/login_contents.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "core/panels/windows/window.h"
#include "core/start/game_app.h"
#include "core/ui/ui_tools.h"
#include "engine/text/localization.h"
#include "lobby/activities/events.h"
#include "lobby/activities/screens/reward_slot_item.h"
#include "net/ask_lobby.h"
#include "protocol/messages/activity_rewards.h"
#include <cmath>

namespace GameUI {
// ---- Days

void LimitedLoginContent::Fill() {
    RewardListContent::Fill();
    ShowDays();
    Listen<&LimitedLoginContent::OnLimitedLoginRefresh>(LobbyEvent::LIMITED_LOGIN_REFRESH);
}

void LimitedLoginContent::ShowDays() {
    if (const auto* const activity = Get<LimitedLoginActivity>())
        dayText->SetText(LocalText("Activity.LoginTip1", activity->LoginNum));
}

void LimitedLoginContent::OnLimitedLoginRefresh() {
    ShowDays();
    RefreshRows();
}

void NewBirdSignInContent::Picture::OnRefresh() {
    if (const auto picture = Entry(content_.scrollImageList_)) image->SetSpriteAsync(*picture);
}

void NewBirdSignInContent::Fill() {
    RewardListContent::Fill();
    Listen<&NewBirdSignInContent::RefreshRows>(LobbyEvent::NEWBIRD_SIGNIN_REFRESH);
    const auto* const activity = Get<NewBirdSignInActivity>();
    const auto* const data = activity ? activity->Data<NewBirdSignInData>() : nullptr;
    // The pictures are put into the list once; a later Fill keeps them and just goes back to the
    // first page.
    if (data && scrollImageList_.empty()) {
        scrollImageList_ = data->bgImageList;
        imageList->Show(scrollImageList_);
        scrollPage->SetPageCount(int(scrollImageList_.size()));
    }
    scrollDir_ = 1;
    scrollPage->SetCurrentPage(0);
    constexpr int pause = 4000;
    // The new timer is created first, then the exchange hands over the old one for removal.
    // Calling Fill twice without OnHide in between thus leaves one timer, not two turning the
    // pages.
    Timer().RemoveTimer(
        std::exchange(timer_, Timer().AddTimer(pause, bind<&NewBirdSignInContent::TurnPage>(this), true)));
}

void NewBirdSignInContent::OnHide() {
    Timer().RemoveTimer(std::exchange(timer_, nullptr));
    RewardListContent::OnHide();
}

void NewBirdSignInContent::TurnPage() {
    const int last = scrollPage->PageCount() - 1;
    // With no page or a single one, last is -1 or 0 and there is nothing to turn. Beyond this
    // check page 0 and the last page differ, so the two tests below can't both apply.
    if (last < 1) return;
    // The page is worked out from the scroll position instead of being counted, so turning goes on
    // from wherever the list now stands. With four pages last is 3, and a position of 0.67 gives
    // 2.01, which rounds to page 2.
    const int page = int(std::nearbyint(scrollPage->ScrollValue().x * float(last)));
    if (page == 0) scrollDir_ = 1;
    // Turning round at the ends keeps the next page in range: three pages run 0, 1, 2, 1, 0.
    if (page == last) scrollDir_ = -1;
    scrollPage->SetCurrentPage(page + scrollDir_);
}

// ---- Periods of the day

void LimitedDateLoginContent::Fill() {
    Listen<&This::RefreshState>(LobbyEvent::LIMITEDDATE_LOGIN_REFRESH);
    const auto* const activity = Get<LimitedDateLoginActivity>();
    if (!activity) return;
    partTimeText->SetText(DayPartsText(activity->DayParts));
    headText->SetText(activity->Data().Description());
    ShowBanner(*bgImage);
    RefreshState();
}

static constexpr int faultCode = FatalDefine::LimitedDateLoginContentNullException;

// Doesn't check the activity for null; RefreshState does so before calling.
void LimitedDateLoginContent::RefreshReward() {
    const auto* const activity = Get<LimitedDateLoginActivity>();
    int index = 0;
    if (!activity->GetCurrentDayPartTime(&index))
        return GameLogging::Fatal(faultCode, "The activity has no current period; its reward isn't shown");
    // Rewards are matched to periods by position, so a period beyond the end of the list has
    // nothing to show.
    if (index >= int(activity->Rewards.size()))
        return GameLogging::Fatal(faultCode, "The activity has no reward for period {0}", index);
    ShowRewards(*rewardContent, activity->Rewards[index].rewardItemList);
}

void LimitedDateLoginContent::RefreshState() {
    const auto* const activity = Get<LimitedDateLoginActivity>();
    if (!activity) return;
    RefreshReward();   // the next period may have begun
    const DayPartTime* const part = activity->GetCurrentDayPartTime();
    if (!part)
        return GameLogging::Fatal(faultCode, "The activity has no current period; nothing can be claimed");
    rewardType_ = part->flag;
    // The current period need not be running at this moment, so that is tested separately. Outside
    // it an unclaimed reward keeps its button, but in grey.
    isReceiveEnable_ = activity->IsInDayPartTime(*part);
    const bool received = activity->IsRewardReceived(LimitedDateLoginActivity::ERewardType(rewardType_));
    rewardReceiveText->SetActive(received);
    rewardReceiveButton->SetActive(!received);
    UITools::SetGray(*rewardReceiveButtonBg, !isReceiveEnable_);
}

void LimitedDateLoginContent::OnClickRewardRecvBtn() {
    // The grey button still reacts, and the hint tells the player why nothing is claimed. The
    // answer is the one from the last RefreshState, not worked out anew at the click.
    if (!isReceiveEnable_) return Window::Hint("Activity.RewardTimeLimit");
    AskLobbyInTurn<&GameMsg::RewardLimitedDateLoginRequest::Type>(rewardType_);
}

void PerWeekSignInContent::OnClickSignInBtn() { Raise(LobbyEvent::SHOW_PER_WEEK_SIGNIN); }
}   // namespace GameUI
