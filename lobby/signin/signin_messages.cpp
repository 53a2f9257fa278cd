/*
 * Takes the lobby's answers and pushes, stores what they say in the managers, and raises events
 * from which the screens redraw. Storing comes first in each handler that does both, because
 * listeners read the managers and not the message. Some handlers also open a window with the items
 * received. The table at the end ties each message type to its handler and is what the module
 * registers.
 */
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/items/reward_items.h"
#include "lobby/signin/events.h"
#include "lobby/signin/signin_module.h"
#include "lobby/signin/task_bound.h"
#include "lobby/signin/weekly_login.h"
#include "protocol/messages/activity_pushes.h"
#include "protocol/messages/activity_rewards.h"
#include "protocol/messages/ad_rewards.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/events.h"

// Messages from the lobby about signing in, and about rewards for advertisements.
namespace {
using namespace GameMsg;
using GameUI::Window;
WeeklyLoginMgr& SignIn() { return WeeklyLoginMgr::Instance(); }

// False if the table has no such day.
bool ShowWeekly(int index) {
    const auto days = WeeklyLoginDataObjectMgr::Instance().GetWeeklyLoginData();
    // The index comes from numbers sent by the lobby or kept from a request, so it is checked
    // against the table before use.
    if (index < 0 || index >= int(days.size())) return false;
    const WeeklyLoginData& day = days[index];
    RewardWeeklyArgs args{PropItemDataMgr::Instance().GetPropItemById(day.propsID),
                          WeeklyLoginMgr::RewardCount(day)};
    Raise(LobbyEvent::WEEK_GET_WIDOWS_PANEL, args);
    return true;
}

void OnSignedIn(RewardPerWeekSignInResponse& answer) {
    SignIn().PerWeekSignIn = answer.SignIn;
    SignIn().WeekLoginNum = answer.WeekLoginNum;
    // The lobby sends how many days are signed in, and the reward just earned is the last of them:
    // a count of 1 means entry 0. The event for the screen follows only if the table has that day.
    if (ShowWeekly(answer.WeekLoginNum - 1)) Raise(LobbyEvent::REWARD_PER_WEEK_SIGNIN);
}

// Nothing in the answer is read; which day it was about is taken from RequestGetIndex.
void OnWeekly(RewardWeeklyLoginResponse&) { ShowWeekly(SignIn().RequestGetIndex); }

// Serves the month's chests and the consecutive days, whose answers both have a Code and Rewards.
// The two codes with their own hints are tested first, before the general check for refusals can
// deal with them. Without items no window opens, and then CLOSE_PER_WEEK_SIGNIN is not raised
// either.
template <class M> void OnReward(M& answer) {
    if (answer.Code == AnswerCode::NotYet) return Window::Hint("Activity.LastloginNotOpen");
    if (answer.Code == AnswerCode::Already) return Window::Hint("Activity.LastloginGotReward");
    if (ShowIfRefused(answer.Code)) return;
    const auto items = ItemHelper::CreateItems(answer.Rewards);
    if (!items.empty())
        Window::GetItemHint({.title = LocalText("WindowGetItem.Title.CongratulationGet"),
                             .itemData = items,
                             .okCallBack = [] { Raise(LobbyEvent::CLOSE_PER_WEEK_SIGNIN); }});
}

void OnLastLogin(PushLastLoginUpdate& push) {
    SignIn().InitLastLoginData(push);
    Raise(LobbyEvent::LAST_LOGIN_NUM);
    Raise(LobbyEvent::WEEK_REWARD_STATE);
}

void OnMonth(PushMonthLoginUpdate& push) {
    SignIn().InitMonthLoginData(push.LoginNum, push.LoginFlag.value_or(""));
    // Set before the events, so that whoever handles them already finds the new day.
    SignIn().IsNewDay = true;
    Raise(LobbyEvent::WEEK_REWARD_STATE);
    Raise(LobbyEvent::CHEEK_WEEK_REWARD);
}

void OnWeek(PushPerWeekSignInUpdate& push) {
    // The field may be absent, and then the stored state stays and no event is raised.
    if (!push.HasPerWeekSignIn) return;
    SignIn().PerWeekSignIn = push.PerWeekSignIn;
    Raise(LobbyEvent::WEEK_REWARD_STATE);
}

// ---- Eggs and wizards' cards

void OnEggs(QueryEasterEggInfoResponse& answer) { TaskBindActiveDataMgr::Instance().SetActiveData(answer); }

// The refusal check stands first so that its hint appears whatever HasReward says. The same event
// is raised in both cases, with the answer only if there is a reward; a screen waiting for an
// opening thus learns of a failure too.
void OnEgg(RewardEasterEggTaskResponse& answer) {
    if (!HintIfRefused(answer.Code) && answer.HasReward)
        Raise(LobbyEvent::LOBBY_EASTEREGGREWARD, &answer);
    else
        Raise(LobbyEvent::LOBBY_EASTEREGGREWARD);   // it stays closed
}

void OnEggTasks(PushEasterEggTaskUpsert& push) {
    TaskBindActiveDataMgr::Instance().OnBindTaskUpsert(push);
    // IsAll travels with the event, so a screen can tell a complete update from a partial one.
    Raise(LobbyEvent::LOBBY_EASTEREGGUPDATE, push.IsAll);
}

void OnAdReward(GetAdRewardResponse& answer) {
    Window::Hint("Tip.GetSuccess");
    const GameUI::ItemWindowStruct window{.title = LocalText("WindowGetItem.Title.CongratulationGet"),
                                          .itemData = ItemHelper::CreateItems(answer.RewardArr)};
    // An answer without items shows just the hint, but the advertisement screen is told in either
    // case.
    if (!window.itemData.empty()) Window::GetItemHint(window);
    Raise(LobbyEvent::LOBBY_AD_VIEW_UPDATE, &answer);
}
}   // namespace

std::span<const Receiver> SigninReceivers() {
    // Static because the function returns a span, which only points at the array; a local one
    // would be gone on return. The three reward answers without Hint or Tip have handlers that
    // check the code themselves.
    static constexpr Receiver receivers[] = {
        Receive<RewardPerWeekSignInResponse>().Hint().Call<OnSignedIn>(),
        Receive<RewardWeeklyLoginResponse>().Tip().Call<OnWeekly>(),
        Receive<RewardMonthLoginResponse>().Call<OnReward<RewardMonthLoginResponse>>(),
        Receive<RewardLastLoginResponse>().Call<OnReward<RewardLastLoginResponse>>(),
        Receive<PushLastLoginUpdate>().Call<OnLastLogin>(),
        Receive<PushMonthLoginUpdate>().Call<OnMonth>(),
        Receive<PushPerWeekSignInUpdate>().Call<OnWeek>(),

        Receive<QueryEasterEggInfoResponse>().Hint().Call<OnEggs>(),
        Receive<RewardEasterEggTaskResponse>().Call<OnEgg>(),
        Receive<PushEasterEggTaskUpsert>().Call<OnEggTasks>(),

        Receive<GetAdRewardDataResponse>().Tip().RaiseMessage(LobbyEvent::LOBBY_AD_VIEW),
        Receive<GetAdRewardResponse>().Tip().Call<OnAdReward>(),
    };
    return receivers;
}
