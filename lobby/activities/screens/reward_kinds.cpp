/*
 * Turns an activity of a supported type into the rows that the reward list shows. Find picks an
 * entry of one static table by the activity's type; that entry holds the first entry number, a
 * counting function and a function that describes one entry. RewardRowOf uses it for one row,
 * SortedRewards for the display order. Both work with original entry numbers, so sorting never
 * changes which reward a claim asks for. A row borrows its rewards from the activity, while its
 * claim function captures plain values and can run later.
 */
#include "core/app/user_info_manager.h"
#include "engine/text/localization.h"
#include "lobby/activities/gift_activities.h"
#include "lobby/activities/login_activities.h"
#include "lobby/activities/screens/reward_row.h"
#include "lobby/activities/tier_activities.h"
#include "lobby/common/jumps.h"
#include "net/ask_lobby.h"
#include "protocol/messages/activity_rewards.h"
#include <numeric>

namespace GameUI {
using namespace GameMsg;

namespace {

// ---- Days, from 1

template <class Request> RewardRow Day(const LoginDaysActivity& activity, int day, const char* text) {
    // Days count from 1 and packages from 0, so day 3 reads Packages()[2]. Nothing is checked
    // here: RewardRowOf and SortedRewards only pass days from 1 to the number of packages.
    return {.rewards = &activity.Packages()[day - 1].rewardItemList,
            .target = LocalText(text, day),
            .received = activity.IsReceived(day),
            .claimable = activity.CanReceive(day),
            .claim = [day] { AskLobbyInTurn<&Request::Day>(day); }};
}

RewardRow Describe(const LimitedLoginActivity& activity, int day) {
    return Day<RewardLimitedLoginRequest>(activity, day, "Activity.LoginTip2");
}

RewardRow Describe(const NewBirdSignInActivity& activity, int day) {
    return Day<RewardNewBirdSignInRequest>(activity, day, "Activity.LoginTip3");
}

int Entries(const LoginDaysActivity& activity) { return int(activity.Packages().size()); }

// ---- Gifts

RewardRow Describe(const NoviceGiftActivity& activity, int index) {
    // A gift's key is both the level it needs and the number sent to claim it; the index only
    // finds it in the list. With key 5, a player of level 7 can claim the gift until it is
    // received.
    const ActRewardData& gift = activity.Gifts()[index];
    const bool received = activity.IsReceived(index);
    return {.rewards = &gift.rewardItemList,
            .target = LocalText("Activity.LevelTarget", gift.key),
            .received = received,
            .claimable = !received && UserInfoManager::Instance().Level.Value() >= gift.key,
            .claim = [id = activity.Data().id, key = gift.key] {
                // The activity is looked up again by id at the time of the click, because the row
                // may be kept longer than the reference it was made from. If it is gone, the click
                // does nothing.
                if (const auto* const gifts = ActivityManager::Instance().GetActivity<NoviceGiftActivity>(id))
                    gifts->SendRewardNoviceGift(key);
            }};
}

int Entries(const NoviceGiftActivity& activity) { return int(activity.Gifts().size()); }

// ---- Tiers

RewardRow Tier(const TierActivity& activity, int index) {
    // Fills in what the tier kinds share. Each Describe that calls this must still add the claim
    // function and its own texts or price, because a claimable row without a claim function would
    // fail on a click.
    return {.rewards = &activity.RewardList[index].rewardDataList.rewardItemList,
            .received = activity.IsReceived(index),
            .claimable = activity.CanReward(index)};
}

RewardRow Describe(const LimitedCombatActivity& activity, int index) {
    const RewardTier& tier = activity.RewardList[index];
    RewardRow row = Tier(activity, index);
    row.description = LocalText("Activity.LimitedCombat", tier.name, tier.hadGet, tier.target);
    row.refusal = "Activity.LimitedCombatNoDone";
    // The server is asked by position, which works because RewardList keeps the server's order and
    // the sorted list holds positions in it.
    row.claim = [index] { AskLobbyInTurn<&RewardLimitedCombatRequest::Inx>(index); };
    return row;
}

RewardRow Describe(const LimitedExchangeTaskActivity& activity, int index) {
    const RewardTier& tier = activity.RewardList[index];
    RewardRow row = Tier(activity, index);
    // The task's number is part of the text's key, so each task needs its own text: task 12 reads
    // Activity.LimitedExchangeTask_12. The target is passed twice, once for the sentence and once
    // after the progress.
    row.description = LocalText("Activity.LimitedExchangeTask_" + std::to_string(tier.taskId),
                                activity.GetModeType(tier.GameType), tier.target, tier.hadGet, tier.target);
    row.way = "Activity.LimitedExchangeTaskToDo";
    row.skipId = tier.skipId;
    row.claim = [list = activity.Data().id, task = tier.taskId, target = tier.target] {
        AskLobbyInTurn<&RewardDailyLoginExchangeRequest::ActId, &RewardDailyLoginExchangeRequest::TaskId,
                       &RewardDailyLoginExchangeRequest::Target>(list, task, target);
    };
    return row;
}

RewardRow Describe(const PayRewardActivity& activity, int index) {
    const int pay = activity.RewardList[index].target;
    RewardRow row = Tier(activity, index);
    row.target = LocalText("Activity.PayRewardDesc", pay);
    row.way = "Activity.GoPay";
    row.skipId = rechargeJump;
    row.claim = [pay] { AskLobbyInTurn<&RewardPayRequest::Pay>(pay); };
    return row;
}

RewardRow Describe(const CostRewardActivity& activity, int index) {
    RewardRow row = Tier(activity, index);
    row.currency = activity.TaskType();
    row.cost = activity.RewardList[index].target;
    row.refusal = "RankRoom.ReceiveLimit";
    // Captures row.cost, so the cost has to be set before this line. GetTaskType gives the
    // server's number for the currency, whereas row.currency is the item whose picture is shown.
    row.claim = [type = activity.GetTaskType(), target = row.cost] {
        AskLobbyInTurn<&RewardCostRewardRequest::TaskId, &RewardCostRewardRequest::Target>(type, target);
    };
    return row;
}

int Entries(const TierActivity& activity) { return int(activity.RewardList.size()); }

// ---- All kinds

struct Kind {
    int first;   // number of the first entry
    // Plain function pointers are enough, since the lambdas in MakeKind capture nothing.
    int (*entries)(const Activity&);
    RewardRow (*describe)(const Activity&, int entry);
    bool claimableFirst;
};

// Overloads of Entries and Describe are chosen by A at compile time. The casts are unchecked, so
// the class given here must be the one that activities of that type really have.
template <class A> constexpr Kind MakeKind(int first, bool claimableFirst = false) {
    return {
        first, [](const Activity& activity) { return Entries(static_cast<const A&>(activity)); },
        [](const Activity& activity, int entry) { return Describe(static_cast<const A&>(activity), entry); },
        claimableFirst};
}

const Kind* Find(const Activity& activity) {
    static const std::map<EActivityType, Kind> kinds{
        {EActivityType::LimitedLogin, MakeKind<LimitedLoginActivity>(1)},
        {EActivityType::NewBirdSignIn, MakeKind<NewBirdSignInActivity>(1)},
        {EActivityType::NoviceGift, MakeKind<NoviceGiftActivity>(0)},
        {EActivityType::LimitedCombat, MakeKind<LimitedCombatActivity>(0, true)},
        {EActivityType::LimitedExchangeTask_1, MakeKind<LimitedExchangeTaskActivity>(0, true)},
        {EActivityType::LimitedExchangeTask_2, MakeKind<LimitedExchangeTaskActivity>(0, true)},
        {EActivityType::LimitedExchangeTask_3, MakeKind<LimitedExchangeTaskActivity>(0, true)},
        {EActivityType::PayReward, MakeKind<PayRewardActivity>(0, true)},
        {EActivityType::CostReward, MakeKind<CostRewardActivity>(0, true)}};
    const auto kind = kinds.find(activity.Data().type);
    // The pointer stays valid because the map is static and never changes after it is built.
    return kind == kinds.end() ? nullptr : &kind->second;
}
}   // namespace

RewardRow RewardRowOf(const Activity& activity, int entry) {
    const Kind* const kind = Find(activity);
    // Accepts the numbers from first up to first plus the count, exclusive. With 7 entries that is
    // 1 to 7 for a login activity and 0 to 6 for tiers. Otherwise an empty row is returned, whose
    // null rewards tell the caller to skip it.
    const bool isKnown = kind && entry >= kind->first && entry < kind->first + kind->entries(activity);
    return isKnown ? kind->describe(activity, entry) : RewardRow();
}

std::vector<int> SortedRewards(const Activity& activity) {
    const Kind* const kind = Find(activity);
    if (!kind) return {};
    std::vector<int> entries(kind->entries(activity));
    std::iota(entries.begin(), entries.end(), kind->first);
    std::ranges::stable_sort(entries, {}, [&](int entry) {
        const RewardRow row = kind->describe(activity, entry);
        // Ranks are 0, 1 and 2, and the stable sort keeps the original order within a rank. For
        // tiers that are received, unfinished, claimable and claimable, the ranks 2, 1, 0, 0 give
        // the order 2, 3, 1, 0. Kinds without claimableFirst only move received entries to the
        // end.
        return row.received ? 2 : kind->claimableFirst && !row.claimable ? 1 : 0;
    });
    return entries;
}
}   // namespace GameUI
