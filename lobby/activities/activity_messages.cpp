/*
 * Binds the lobby's messages about activities to handlers, through the table that
 * ActivityReceivers returns. Most rows are made from function templates, so that a message needs
 * only its type and a table of refusals, or the method that takes it. Answers to claims and trades
 * mostly go through ExplainIfRefused, which shows a hint if the lobby said no, and then on to what
 * was won. Pushes about progress go to the activity they concern, looked up in ActivityManager,
 * and are dropped if it isn't there. The list of activities itself goes to ActivityDataMgr.
 */
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/activities/activities_module.h"
#include "lobby/activities/activity_kinds.h"
#include "lobby/activities/events.h"
#include "lobby/activities/exchange_activities.h"
#include "lobby/activities/gift_activities.h"
#include "lobby/activities/login_activities.h"
#include "lobby/activities/loop_activities.h"
#include "lobby/activities/paid_activities.h"
#include "lobby/activities/tier_activities.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/heropages/events.h"
#include "lobby/items/reward_items.h"
#include "net/receivers.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/activity_pushes.h"
#include "protocol/messages/activity_rewards.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/events.h"

using namespace GameUI;

// Handles the lobby's messages about activities: which ones run, the player's progress, and rewards.
namespace {
using namespace GameMsg;
using enum EActivityType;

// LOBBY_POP_ACTIVE is raised after a refusal too, so its listeners hear of the end of the query
// either way. ACTIVITY_QUERY_RESPONSE comes only once the new activities are in place.
void OnAll(QueryAllActivityResponse& answer) {
    if (!ShowIfRefused(answer.Code)) {
        ActivityDataMgr::Instance().ActivityQueryResponse(answer);
        Raise(LobbyEvent::ACTIVITY_QUERY_RESPONSE);
    }
    Raise(LobbyEvent::LOBBY_POP_ACTIVE);
}

// A refusal is ignored without a hint; the activity is then just not added.
void OnAllHeroes(GetAllHerosAllSkinsActResponse& answer) {
    if (answer.Code == 0) ActivityDataMgr::Instance().CheckAllHeroAndSkin(answer);
}

// ---- Rewards, and why they are refused

struct Refusal {
    int code;
    const char* hint;
};

// The size is part of the type, so every table is a constant that can be a template argument by
// reference; ExplainIfRefused takes them as a span of any length.
template <std::size_t count> using Refusals = std::array<Refusal, count>;
// With an empty table, every code goes on to ShowIfRefused.
constexpr Refusals<0> errorsOnly{};
constexpr Refusals<1> bagFull{{{AnswerCode::BagFull, "User.BagFull"}}},
    dayNotOpen{{{AnswerCode::NotYet, "Activity.NoOpen"}}},
    notOpen{{{AnswerCode::NotOpen, "Activity.NoOpen"}}};
// The same code can need another text for another request, hence a table for each: TooLittle is
// about money here and about items in the tables for trades.
constexpr Refusals<5> exchange{{{AnswerCode::TradeClosed, "Activity.NoOpen"},
                                {AnswerCode::BagFull, "User.BagFull"},
                                {AnswerCode::TooLittle, "Activity.NoExchangeMoney"},
                                {AnswerCode::HasHero, "Activity.ExOwnHero"},
                                {AnswerCode::HasSkin, "Activity.ExOwnSkin"}}};
constexpr Refusals<5> shareTrade{{{AnswerCode::TradeClosed, "Activity.NoOpen"},
                                  {AnswerCode::BagFull, "User.BagFull"},
                                  {AnswerCode::TooLittle, "Activity.ItemNotEnough"},
                                  {AnswerCode::HasHero, "Activity.ExOwnHero"},
                                  {AnswerCode::HasSkin, "Activity.ExOwnSkin"}}};
constexpr Refusals<5> trade{{{AnswerCode::ShareClosed, "Activity.NoOpen"},
                             {AnswerCode::BagFull, "User.BagFull"},
                             {AnswerCode::TooLittle, "Activity.ItemNotEnough"},
                             {AnswerCode::HasHero, "Activity.ExOwnHero"},
                             {AnswerCode::HasSkin, "Activity.ExOwnSkin"}}};
constexpr Refusals<2> share{
    {{AnswerCode::ShareClosed, "Activity.NoOpen"}, {AnswerCode::HasShared, "Activity.HasShared"}}},
    shareReward{{{AnswerCode::ShareClosed, "Activity.NoOpen"}, {AnswerCode::NotShared, "Activity.NotShare"}}};
constexpr Refusals<4> giftCode{{{AnswerCode::CodeExpired, "CDKey.Expired"},
                                {AnswerCode::CodeUsed, "CDKey.UsedSingle"},
                                {AnswerCode::CodeInvalid, "CDKey.Invalid"},
                                {AnswerCode::CodeUsedUp, "CDKey.UsedAll"}}};

// Tells the player why the lobby refused a request. False if it didn't.
bool ExplainIfRefused(int code, std::span<const Refusal> refusals) {
    // The request's own table comes first, so its text wins over the general one that
    // ShowIfRefused has for the code. That function also decides about codes that aren't in the
    // table, success among them.
    const auto refusal = std::ranges::find(refusals, code, &Refusal::code);
    if (refusal == refusals.end()) return ShowIfRefused(code);
    Window::Hint(refusal->hint);
    return true;
}

// Does nothing for an empty list, so callers needn't check whether there is something to show.
void ShowItems(const std::vector<GetItemData>& items) {
    if (!items.empty()) LobbyPanelManager::ShowGetItemHint(items);
}

void ShowItem(ShopItemType type, int id, int count) { ShowItems(ShownItems({{type, id, count}})); }

// Serves any message with Rewards. If no items come out of them, the player still gets a hint that
// the claim worked. The code isn't looked at here; OnReward and OnCard do that first.
template <class M> void Show(const M& answer) {
    const std::vector<GetItemData> rewards = ItemHelper::CreateItems(answer.Rewards);
    if (rewards.empty())
        Window::Hint("Tip.GetSuccess");
    else
        ShowItems(rewards);
}

// The table is a template argument because Call takes a function whose only parameter is the
// message.
template <class M, auto& refusals> void OnReward(M& answer) {
    if (!ExplainIfRefused(answer.Code, refusals)) Show(answer);
}

void OnCard(RewardMonthlyCardActivityResponse& answer) {
    if (answer.Code == 0)
        Show(answer);
    else
        Window::Hint("Activity.MonthlyCardRewardsFail");
}

// Nothing in the answer is used: the amount is the DayProfit the activity knows. If the activity
// has gone or the profit is 0, nothing is shown.
void OnFund(GetFundRewardResponse&) {
    const auto* const fund = ActivityManager::Instance().GetActivity<GrowthFundActivity>(int(GrowthFund));
    if (fund && fund->DayProfit > 0)
        ShowItem(ShopItemType::Pebble, GetItemDataSpecialPropID::Pebble, fund->DayProfit);
}

// The item is shown only if the answer has both its id and its number; otherwise the hint has to
// do.
template <class M, auto& refusals> void OnExchanged(M& answer) {
    if (ExplainIfRefused(answer.Code, refusals)) return;
    Window::Hint("Tip.ExchangeSuccess");
    if (answer.HasItemId && answer.HasNum) ShowItem(ShopItemType::Prop, answer.ItemId, answer.Num);
}

void OnGiftCode(RedeemGiftResponse& answer) {
    if (ExplainIfRefused(answer.Code, giftCode)) return;
    Window::Hint("Tip.GetSuccess");
    if (answer.HasGifts) Raise(LobbyEvent::CDKEY_USE_SUCCESS, &answer);
}

// Uses only ids from the answer and looks up the reward in the activity's own list, as
// OnDetailData filled it.
void OnTrade(LanternExchangeItemResponse& answer) {
    if (ExplainIfRefused(answer.Code, trade)) return;
    const auto* const activity =
        ActivityManager::Instance().GetActivity<CollectExchangeActivity>(answer.ActId);
    const CollectExchangeItem* const item =
        activity ? activity->GetCollectExchangeItemById(answer.ExchangeId) : nullptr;
    // The lobby has made the trade by now. Only the window with the items is left out, so this is
    // logged and not shown to the player.
    if (!item) return GameLogging::Error("Activity {0} has no exchange {1}", answer.ActId, answer.ExchangeId);
    LobbyPanelManager::ShowGetItemHint(ShownItems(item->arrRewardItem));
}

ShareExchangeActivity* Sharing() {
    return ActivityManager::Instance().GetActivity<ShareExchangeActivity>(int(ShareExchange));
}

// Success needs no word here: the new flag comes with PushLanternShareUpdate, which goes to
// OnLanternShareUpdate.
void OnShared(LanternShareResponse& answer) { ExplainIfRefused(answer.Code, share); }

void OnShareReward(GetLanternShareRewardResponse& answer) {
    if (ExplainIfRefused(answer.Code, shareReward)) return;
    if (const auto* const activity = Sharing()) ShowItems(ShownItems(activity->ShareReward()));
}

// ---- Progress

template <class M, class A, EActivityType id, auto Method> void OnNews(M& push) {
    // For kinds whose activity has the number of its type as its id. A push for an activity that
    // isn't there is dropped.
    if (A* const activity = ActivityManager::Instance().GetActivity<A>(int(id))) (activity->*Method)(push);
}

// Passes a push on to the activity that it names.
template <class M, class A, auto Method> void OnNewsOf(M& push) {
    // Several activities of these classes can run at once, so the id comes from the push:
    // compensations have ids of their own, and CollectExchange has two.
    if (A* const activity = ActivityManager::Instance().GetActivity<A>(push.ActId)) (activity->*Method)(push);
}

// The shop and the three lists of tasks are filled from the same LimitedExchange record in the
// server's list, and this one push updates them all.
void OnExchange(PushLimitedExchangeUpdate& push) {
    OnNews<PushLimitedExchangeUpdate, LimitedExchangeActivity, LimitedExchange,
           &LimitedExchangeActivity::OnPushLimitedExchangeUpdate>(push);
    for (const EActivityType list : {LimitedExchangeTask_1, LimitedExchangeTask_2, LimitedExchangeTask_3})
        if (auto* const tasks =
                ActivityManager::Instance().GetActivity<LimitedExchangeTaskActivity>(int(list)))
            tasks->OnPushLimitedExchangeTaskUpdate(push);
}

void OnLoopNews(PushLoopRewardUpdate& push) {
    for (const EActivityType round : {EActivityType::WeekLoopActivity, EActivityType::MonthLoopActivity})
        if (auto* const activity = ActivityManager::Instance().GetActivity<LoopActivity>(int(round)))
            activity->OnPushLoopUpdate(push);
}

// Handles both a failed purchase and news about the fund. A code is optional; without one, or with
// 0, the push is news.
void OnFundNews(PushFundUpdate& push) {
    if (push.HasCode && push.Code != 0) {
        if (push.Code == AnswerCode::FundLevelTooHigh || push.Code == AnswerCode::HasFund)
            return Window::ShowErrorCodeTip(push.Code);
        return Window::Hint("Activity.BuyFundFail");
    }
    auto* const fund = ActivityManager::Instance().GetActivity<GrowthFundActivity>(int(GrowthFund));
    if (!fund) return;
    // Must be read before the update, which can set IsBuy. Only a change from false to true is a
    // purchase: later pushes find it true already and end at the return below, so the reward isn't
    // shown again.
    const bool wasBought = fund->IsBuy;
    fund->OnPushFundUpdate(push);
    if (wasBought || !fund->IsBuy) return;
    Window::Hint("Activity.BuyFundSuccess");
    if (fund->RewardDiamond <= 0) return;
    if (UserInfoManager::Instance().IsInLobby())
        return ShowItem(ShopItemType::Diamond, GetItemDataSpecialPropID::Money, fund->RewardDiamond);
    // A payment takes time, and a battle has begun.
    ActivityManager::Instance().battleRewards.push_back(
        {ShopItemType::Diamond, GetItemDataSpecialPropID::Money, fund->RewardDiamond});
}

// Without a table, as for RewardPayResponse, only the general error texts apply. The word template
// is needed because the type of the receiver depends on M.
template <class M, auto& refusals = errorsOnly> constexpr auto Claim() {
    return Receive<M>().template Call<OnReward<M, refusals>>();
}

template <class M, class A, EActivityType id, auto Method> constexpr auto News() {
    return Receive<M>().template Call<OnNews<M, A, id, Method>>();
}
}   // namespace

// A message needs a row here to reach its handler. The array is static because the returned span
// only points to it.
std::span<const Receiver> ActivityReceivers() {
    static constexpr Receiver receivers[] = {
        Receive<QueryAllActivityResponse>().Call<OnAll>(),
        Receive<GetAllHerosAllSkinsActResponse>().Call<OnAllHeroes>(),

        Claim<RewardDailyLoginExchangeResponse, bagFull>(),
        Claim<RewardLimitedLoginResponse, dayNotOpen>(),
        Claim<RewardNewBirdSignInResponse, dayNotOpen>(),
        Claim<RewardLimitedDateLoginResponse, notOpen>(),
        Claim<GetCompensationRewardResponse, notOpen>(),
        Claim<RewardLimitedCombatResponse>(),
        Claim<RewardPayResponse>(),
        Claim<RewardCostRewardResponse>(),
        Receive<RewardMonthlyCardActivityResponse>().Call<OnCard>(),
        Receive<RewardLoopActivityResponse>().Hint().Call<Show<RewardLoopActivityResponse>>(),
        Receive<GetFundRewardResponse>().Tip().Call<OnFund>(),
        Receive<LimitedExchangeItemResponse>().Call<OnExchanged<LimitedExchangeItemResponse, exchange>>(),
        Receive<RedeemGiftResponse>().Call<OnGiftCode>(),
        Receive<LanternExchangeItemResponse>().Call<OnTrade>(),
        Receive<LanternShareResponse>().Call<OnShared>(),
        Receive<GetLanternShareRewardResponse>().Call<OnShareReward>(),
        Receive<LanternShareExchangeItemResponse>()
            .Call<OnExchanged<LanternShareExchangeItemResponse, shareTrade>>(),

        News<PushLimitedLoginUpdate, LimitedLoginActivity, LimitedLogin,
             &LimitedLoginActivity::OnPushLimitedLoginUpdate>(),
        News<PushLimitedDateLoginUpdate, LimitedDateLoginActivity, LimitedDateLogin,
             &LimitedDateLoginActivity::OnPushLimitedDateLoginUpdate>(),
        News<PushNewBirdSignInUpdate, NewBirdSignInActivity, NewBirdSignIn,
             &NewBirdSignInActivity::OnPushNewBirdSignInUpdate>(),
        News<PushPayRebateUpdate, PayRebateActivity, PayRebate, &PayRebateActivity::OnPushPayRebateUpdate>(),
        News<PushLimitedCombatUpdate, LimitedCombatActivity, LimitedCombat,
             &LimitedCombatActivity::OnPushLimitedCombatUpdate>(),
        News<PushMonthlyCardRewardsUpdate, MonthlyCardRewardsActivity, MonthlyCardRewards,
             &MonthlyCardRewardsActivity::OnPushMonthlyCardRewardsUpdate>(),
        News<PushPayRewardUpdate, PayRewardActivity, PayReward, &PayRewardActivity::OnPushPayRewardUpdate>(),
        News<PushCostRewardUpdate, CostRewardActivity, CostReward,
             &CostRewardActivity::OnPushCostRewardUpdate>(),
        News<PushLanternShareUpdate, ShareExchangeActivity, ShareExchange,
             &ShareExchangeActivity::OnLanternShareUpdate>(),
        News<PushLanternShareExchangeUpdate, ShareExchangeActivity, ShareExchange,
             &ShareExchangeActivity::OnLanternShareExchangeUpdate>(),
        Receive<PushCompensationUpdate>()
            .Call<OnNewsOf<PushCompensationUpdate, CompensationRewardActivity,
                           &CompensationRewardActivity::OnPushCompensationUpdate>>(),
        Receive<PushLanternExchangeUpdate>()
            .Call<OnNewsOf<PushLanternExchangeUpdate, CollectExchangeActivity,
                           &CollectExchangeActivity::OnPushLanternExchangeUpdate>>(),
        Receive<PushLimitedExchangeUpdate>().Call<OnExchange>(),
        Receive<PushLoopRewardUpdate>().Call<OnLoopNews>(),
        Receive<PushFundUpdate>().Call<OnFundNews>(),
    };
    return receivers;
}
