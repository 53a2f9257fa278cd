/*
 * Keeps the state of the advertisement rewards in step with the lobby and claims a reward after a
 * watched advertisement. Entering the lobby asks for the activity's data once, and the answer
 * fills the shared model with the count, the days and whether the button is offered. A successful
 * showing sends a claim, whose answer updates only the count. A new day allows the question to be
 * asked again.
 */
#include "lobby/signin/ad_rewards.h"
#include "core/app/core_util.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/main/client_day.h"
#include "lobby/signin/events.h"
#include "net/ask_lobby.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/sdk/events.h"
#include "protocol/messages/ad_rewards.h"

static AdRewardModel& LobbyAdModel() { return *LobbyAdRewardDataMgr::Instance().model; }

void AdRewardModel::Clear() {
    // The first and last day are left alone, since OnShowAdsPanel writes both before it sets the
    // button again.
    ActivityBtn.SetValue(false);
    curAdTimes.SetValue(0);
    isRedPoint.SetValue(false);
}

void LobbyAdRewardHelper::GetAdRewardItem() { AskLobbyInTurn(GameMsg::GetAdRewardRequest()); }

void LobbyAdRewardBusiness::OnStart() {
    UserInfoManager::Instance().UserState.AddListener(whileRunning.bind<&This::OnUserState>(this));
    ClientDayMgr::Instance().clientDay.AddListener(whileRunning.bind<&This::OnDay>(this));
    Listen<&This::OnShowAdsPanel>(LobbyEvent::LOBBY_AD_VIEW);
    Listen<&This::OnShowAdsPanelUpdate>(LobbyEvent::LOBBY_AD_VIEW_UPDATE);
    Listen<&This::OnShowAdResult>(LevelEventDefine::SDK_AD_SHOW_RESULT);
    Listen<&This::OnAdStateChanged>(LevelEventDefine::SDK_AD_STATE_CHANGED);
}

void LobbyAdRewardBusiness::QueryActivityInfo() {
    // The flag is set as the request goes out, so returning to the lobby before the answer comes
    // doesn't send a second one.
    if (!std::exchange(LobbyAdRewardDataMgr::Instance().queried, true))
        TellLobby(GameMsg::GetAdRewardDataRequest());   // not in turn, as many other requests are queued
}

void LobbyAdRewardBusiness::OnUserState() {
    if (UserInfoManager::Instance().IsInLobby()) QueryActivityInfo();
}

void LobbyAdRewardBusiness::OnDay(int day, int before) {
    // Must be cleared before OnUserState, which would otherwise find the question already asked
    // and send nothing.
    LobbyAdRewardDataMgr::Instance().queried = false;
    // A change from or to 0 only clears the flag. Going from day 5 to day 6 asks again at once if
    // the button is on and the player is in the lobby; otherwise the next entry into the lobby
    // does.
    if (day != 0 && before != 0 && LobbyAdModel().ActivityBtn.Value()) OnUserState();
}

void LobbyAdRewardBusiness::OnShowAdsPanel(GameMsg::GetAdRewardDataResponse& answer) {
    LobbyAdModel().SetTimes(answer.Times);
    LobbyAdModel().startTime = answer.Start;
    LobbyAdModel().endTime = answer.End;
    const int today = ActivityHelper::Today();
    // Days are numbers with the year first, so comparing them as integers follows the calendar.
    // Both ends count: equal start and end give an offer of one day.
    LobbyAdModel().ActivityBtn.SetValue(AnySDK::Instance().HasAds() && answer.Start <= today &&
                                        today <= answer.End);
}

void LobbyAdRewardBusiness::OnShowAdsPanelUpdate(GameMsg::GetAdRewardResponse& answer) {
    LobbyAdModel().SetTimes(answer.Times);
}

void LobbyAdRewardBusiness::OnShowAdResult(const AdShowResultArgs& result) {
    using Result = AnySDKDefine::AdResult;
    if (result.ResultCode == Result::NoAd || result.ResultCode == Result::Error)
        return GameUI::Window::Hint("AD_LOAD_RETURN_NOTHING");
    // With 4 rewards received a fifth is requested; with 5 nothing is sent. The count itself
    // changes only when the lobby answers.
    if (result.ResultCode == Result::Success && LobbyAdModel().curAdTimes.Value() < AdRewardModel::maxTimes)
        LobbyAdRewardHelper::GetAdRewardItem();
}

void LobbyAdRewardBusiness::OnAdStateChanged(const EventArg& state) {
    using State = AnySDKDefine::AdState;
    const auto* const now = state.As<State>();
    // Playing neither begins nor ends the wait. Apart from Loading, each remaining state ends it,
    // so a failed load doesn't leave the player waiting.
    if (!now || *now == State::Playing) return;
    if (*now == State::Loading)
        waiting_.Begin();
    else
        waiting_.End();
}
