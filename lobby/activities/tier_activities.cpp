/*
 * Keeps the state of activities that reward reaching targets. OnDetailData rebuilds a tier list
 * from the server's full answer, and the OnPush methods later update progress and flags in the
 * tiers that exist. Either way the red point is recomputed after the flags are in place, and
 * pushes then raise an event for the screens. Tiers must be added before flags are taken, since
 * AddTier resets the flag.
 */
#include "lobby/activities/tier_activities.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/ui_event_manager.h"
#include "engine/text/localization.h"
#include "engine/text/told_text.h"
#include "lobby/activities/events.h"
#include "lobby/items/prop_manager.h"
#include "lobby/items/reward_items.h"
#include "lobby/players/summoner_mgr.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/activity_pushes.h"
#include "protocol/messages/room_types.h"

using namespace GameMsg;
using Answer = QueryAllActivityResponse;

int TierActivity::GetRewardFlag(int index) const {
    // An index outside the list counts as not done, so IsReceived and CanReward can be asked about
    // it without a check. The numbers come from flags_, because payments use their own set of
    // states.
    return index >= 0 && index < int(RewardList.size()) ? RewardList[index].flag : flags_.NoDone;
}

bool TierActivity::HasWaitingReward() const {
    return std::ranges::any_of(RewardList,
                               [this](const RewardTier& t) { return t.flag == flags_.CanReward; });
}

void TierActivity::AddTier(RewardTier tier) {
    // The key is the index the tier is about to get, so it must be read before push_back.
    tier.rewardDataList.key = int(RewardList.size());
    tier.flag = flags_.NoDone;
    RewardList.push_back(std::move(tier));
}

// Copies progress and state into the first tier that matches, so the server may send flags in
// another order or only some of them. Tiers without a flag keep their values.
template <class List> void TierActivity::TakeFlags(const List& flags) {
    for (const auto& flag : flags)
        for (RewardTier& tier : RewardList) {
            if (tier.target != flag.Target) continue;
            // Not every message type has a TaskId. Where it is missing, this check is left out at
            // compile time and the target alone decides.
            if constexpr (requires { flag.TaskId; })
                if (tier.taskId != flag.TaskId) continue;
            tier.hadGet = flag.HadGet;
            tier.flag = int(flag.Flag);
            break;
        }
}

// The names of the modes whose battles count, each followed by a slash.
static std::string ModeNames(const std::vector<int>& modes) {
    using enum MobaRoom::RoomType;
    constexpr struct {
        MobaRoom::RoomType mode;
        const char* name;
    } known[] = {{Match5V5, "Activity.Match5V5Mode"},
                 {MatchAI5V5, "Activity.MatchAI5V5Mode"},
                 {MatchSingle, "Activity.MatchSingleMode"},
                 {MatchRank, "Activity.MatchRankMode"}};
    std::string names;
    // Names follow the order of the given numbers, and a number that is not in the table adds
    // nothing.
    for (const int number : modes)
        for (const auto& [mode, name] : known)
            if (int(mode) == number) names += LocalText(name) + '/';
    return names;
}

// ---- Kills

std::string LimitedCombatActivity::GetModeType(const std::vector<int>& modes) { return ModeNames(modes); }

template <class List> static void TakeDetail(std::vector<RewardTier>& tiers, const List& details) {
    // Details carry no target here and are matched by position. The shorter length limits the
    // loop: with 5 tiers and 3 details, the last 2 tiers stay as they are.
    for (std::size_t i = 0; i < std::min(tiers.size(), details.size()); ++i) {
        tiers[i].hadGet = details[i].Num;
        tiers[i].flag = int(details[i].Flag);
    }
}

void LimitedCombatActivity::OnDetailData(const EventArg& detail) {
    const auto* const answer = detail.As<Answer::_LimitedCombat>();
    if (!answer) return;
    StartTime = answer->StartTime;
    EndTime = answer->EndTime;
    DayPartList.clear();
    for (const auto& part : answer->DayPart) DayPartList.push_back({part.Begin, part.End});
    RewardList.clear();
    for (const auto& reward : answer->Rewards)
        AddTier({.rewardDataList = {.rewardItemList = RewardItems(reward.Reward)},
                 .target = reward.KillNum,
                 .GameType = reward.GameType,
                 .name = ToldText(*reward.Name)});
    // Has to follow the loop above, which creates the tiers with no progress.
    TakeDetail(RewardList, answer->Detail);
    RefreshRedPointState();
}

void LimitedCombatActivity::OnPushLimitedCombatUpdate(const PushLimitedCombatUpdate& push) {
    TakeDetail(RewardList, push.Detail);
    RefreshRedPointState();
    Raise(LobbyEvent::LIMITEDCOMBAT_REFRESH);
}

// ---- Tasks

LimitedExchangeTaskActivity::LimitedExchangeTaskActivity(ActivityRecord data)
    : TierActivity(std::move(data)) {
    IsLimitedTime = true;
    Listen<&LimitedExchangeTaskActivity::OnExchangeItemRefresh>(LobbyEvent::LIMITED_EXCHANGE_ITEM_REFRESH);
}

std::string LimitedExchangeTaskActivity::GetModeType(const std::vector<int>& modes) {
    constexpr std::size_t all = 3;   // if there are more, any mode counts
    // Four or more modes give the text for all modes; up to three are named one by one.
    if (modes.size() > all) return LocalText("Activity.AllMode");
    std::string names = ModeNames(modes);
    // Drops the slash after the last name, so A/B/ becomes A/B. The check is needed because
    // pop_back on an empty string is undefined.
    if (!names.empty()) names.pop_back();
    return names;
}

void LimitedExchangeTaskActivity::OnDetailData(const EventArg& detail) {
    const auto* const answer = detail.As<Answer::_LimitedExchange>();
    if (!answer || !answer->HasActivity) return;
    ReqType = answer->ItemAward;
    // The answer covers several task lists, and each activity picks its own by comparing ActId
    // with the number of its type, not with its id.
    const auto isOwn = [this](const auto& entry) { return entry.ActId == int(Data().type); };
    // If the answer has no list for this activity, the old tiers stay, and flags found below are
    // applied to them.
    if (const auto list = std::ranges::find_if(answer->Activity, isOwn); list != answer->Activity.end()) {
        StartTime = list->StartTime;
        EndTime = list->EndTime;
        RewardList.clear();
        for (const auto& task : list->Rewards)
            AddTier({.rewardDataList = {.rewardItemList = RewardItems(task.Reward)},
                     .taskId = task.TaskId,
                     .target = task.Target,
                     .GameType = task.GameType,
                     .skipId = task.SkipId});
    }
    if (const auto flags = std::ranges::find_if(answer->Flags, isOwn); flags != answer->Flags.end())
        TakeFlags(flags->CompleteFlags);
    // ReqType may just have changed, so the player's count is read anew.
    OnExchangeItemRefresh();
    RefreshRedPointState();
}

void LimitedExchangeTaskActivity::OnPushLimitedExchangeTaskUpdate(const PushLimitedExchangeUpdate& push) {
    for (const auto& list : push.Flags) {
        if (list.ActId != int(Data().type)) continue;
        TakeFlags(list.CompleteFlags);
        RefreshRedPointState();
        Raise(LobbyEvent::LIMITED_EXCHANGE_TASK_REFRESH);
    }
}

void LimitedExchangeTaskActivity::OnExchangeItemRefresh() {
    const int count = PropManager::Instance().GetPropCountByItemId(ReqType);
    // Stores the new count and compares the old one with it, so the event is raised only on a
    // change: 4 to 6 raises it, 6 to 6 does not.
    if (std::exchange(exchangeItemCount_, count) != count) Raise(LobbyEvent::LIMITED_EXCHANGE_REFRESH);
}

// ---- Payments

template <class List> static void TakePaid(std::vector<RewardTier>& tiers, const List& flags) {
    for (std::size_t i = 0; i < std::min(tiers.size(), flags.size()); ++i) {
        tiers[i].hadGet = flags[i].Pay;
        tiers[i].flag = int(flags[i].Flag);
    }
}

void PayRewardActivity::OnDetailData(const EventArg& detail) {
    const auto* const answer = detail.As<Answer::_PayReward>();
    if (!answer) return;
    StartTime = answer->StartTime;
    EndTime = answer->EndTime;
    TotalPay = answer->TotalPay;
    RewardList.clear();
    for (const auto& reward : answer->Rewards)
        AddTier({.rewardDataList = {.rewardItemList = RewardItems(reward.Reward)}, .target = reward.Pay});
    // Flags are matched by position, as for kills, so RewardList has to stay in the server's
    // order.
    TakePaid(RewardList, answer->RewardFlags);
    RefreshRedPointState();
}

void PayRewardActivity::OnPushPayRewardUpdate(const PushPayRewardUpdate& push) {
    // A push without flags leaves the total and the tiers alone, but the point and the screens are
    // still refreshed.
    if (push.HasRewardFlags) {
        TotalPay = push.TotalPay;
        TakePaid(RewardList, push.RewardFlags);
    }
    RefreshRedPointState();
    Raise(LobbyEvent::PAYREWARD_REFRESH);
}

std::string PayRewardActivity::SeenKey() const {
    // The start time makes the key new for each run of the activity, and the player's id keeps
    // accounts on one device apart. StartTime must therefore be set before the key is used.
    return "PayRewardKey" + SummonerMgr::Instance().PlayerUid + std::to_string(StartTime);
}

void PayRewardActivity::See() {
    // Written before the red point is refreshed, because that reads the same key.
    if (PrefsDataManager::ReadString(SeenKey()).empty()) PrefsDataManager::WriteData(SeenKey(), "PayReward");
    RefreshRedPointState();
}

void PayRewardActivity::RefreshRedPointState() {
    // The point is on while a reward waits or the page has not been seen in this run, but never
    // for an empty list.
    SetIsShowRedPoint(!RewardList.empty() &&
                      (HasWaitingReward() || PrefsDataManager::ReadString(SeenKey()).empty()));
}

// ---- Spending

static constexpr struct {
    int number, item;   // the server's number; the item in the tables
} currencies[] = {{int(ShopItemType::Diamond), GetItemDataSpecialPropID::Money},
                  {int(ShopItemType::Gold), GetItemDataSpecialPropID::Gold},
                  {int(ShopItemType::Pebble), GetItemDataSpecialPropID::Pebble}};

int CostRewardActivity::GetTaskType() const {
    for (const auto& [number, item] : currencies)
        if (item == taskType_) return number;
    // Used when taskType_ matches no row, as before the first answer, when it is 0.
    return currencies[0].number;
}

void CostRewardActivity::OnDetailData(const EventArg& detail) {
    const auto* const answer = detail.As<Answer::_CostReward>();
    if (!answer) return;
    StartTime = answer->StartTime;
    EndTime = answer->EndTime;
    moneyCost_ = answer->TotalCost;
    for (const auto& [number, item] : currencies)
        if (number == answer->TaskType) taskType_ = item;
    RewardList.clear();
    for (const auto& reward : answer->Rewards)
        AddTier({.rewardDataList = {.rewardItemList = RewardItems(reward.Reward)}, .target = reward.Target});
    TakeFlags(answer->TaskFlags);
    RefreshRedPointState();
}

void CostRewardActivity::OnPushCostRewardUpdate(const PushCostRewardUpdate& push) {
    TakeFlags(push.Flags);
    // The total has its own event, raised only if the amount changed, while the event for the
    // tasks follows each push.
    if (std::exchange(moneyCost_, push.TotalCost) != push.TotalCost)
        Raise(LobbyEvent::COSTREWARD_MONEYCOST_REFRESH);
    RefreshRedPointState();
    Raise(LobbyEvent::COSTREWARD_TASK_REFRESH);
}

std::string CostRewardActivity::SeenKey() const {
    return "CostReward" + std::to_string(StartTime) + SummonerMgr::Instance().PlayerUid;
}

void CostRewardActivity::See() {
    PrefsDataManager::WriteData(SeenKey(), true);
    RefreshRedPointState();
}

void CostRewardActivity::RefreshRedPointState() {
    // A key that was never written reads as false, so a new start time turns the point on until
    // See is called.
    SetIsShowRedPoint(HasWaitingReward() || !PrefsDataManager::ReadBool(SeenKey(), false));
}
