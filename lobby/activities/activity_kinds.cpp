/*
 * Turns the server's answer about activities into Activity objects, driven by the table kinds.
 * Each row ties a kind to the loader of its file, the class to make, the function that looks for
 * it in the list and the template of its page. ActivityQueryResponse updates the sign-in data,
 * clears the old activities and walks the rows; their functions get a new object from
 * CreateActivity, give it the server's details and only then hand it to ActivityManager. Records
 * loaded from files stay in data_ and are shared, while the objects made from them are new each
 * time.
 */
#include "lobby/activities/activity_kinds.h"
#include "base/game_logging.h"
#include "core/assets/resources_mgr.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "lobby/activities/all_hero_activity.h"
#include "lobby/activities/exchange_activities.h"
#include "lobby/activities/gift_activities.h"
#include "lobby/activities/login_activities.h"
#include "lobby/activities/loop_activities.h"
#include "lobby/activities/paid_activities.h"
#include "lobby/activities/tier_activities.h"
#include "lobby/signin/events.h"
#include "lobby/signin/weekly_login.h"
#include "protocol/messages/activities.h"
#include "protocol/messages/events.h"

namespace {
using enum EActivityType;

template <class D> struct DataObject {   // an activity's file
    D data;
    static const FieldTable fields;
};

// The file's only field is data. The name, the shape of D and the offset must stay in step with
// the member above, since the loader fills the object from this description.
template <class D>
constexpr Field dataField[] = {MakeField("data", "data", &shapeOf<D>, offsetof(DataObject<D>, data))};
template <class D> constinit const FieldTable DataObject<D>::fields{"DataObject", nullptr, dataField<D>};

// Moves the record out of the loaded object and shares it as const, because activities with the
// same id use the same one. Gives null if the file can't be loaded; GetActivityData then logs it.
template <class D> ActivityRecord Load(const std::string& path) {
    auto file = ResourcesMgr::Instance().GetRes<DataObject<D>>(path);
    return file ? std::make_shared<const D>(std::move(file->data)) : nullptr;
}

// Gives every constructor the same signature, so that a plain function pointer in the table can
// stand for it.
template <class A> Ref<Activity> Make(ActivityRecord data) { return make<A>(std::move(data)); }

// ---- Reading the server's list, by kind

using List = GameMsg::QueryAllActivityResponse;

bool IsInReview() { return SettingMgr::Instance().ServerSetting().AppStoreApprovalVersion; }

// The details come before AddActivity, so that nobody finds an activity there that has no dates
// yet. If its file is missing, nothing is added, and GetActivityData has already logged that.
void Take(int id, EActivityType type, const EventArg& detail) {
    const Ref<Activity> activity = ActivityDataMgr::Instance().CreateActivity(id, type);
    if (!activity) return;
    activity->OnDetailData(detail);
    ActivityManager::Instance().AddActivity(activity);
}

// Being template arguments, the two members leave a function with just the signature that
// addFromList wants. TOLD(PayReward), for example, checks list.HasPayReward and passes on
// list.PayReward. The id is the number of the kind, so this suits kinds with one activity.
template <auto has, auto record> void Told(List& list, EActivityType type) {
    if (list.*has) Take(int(type), type, EventArg::Record(list.*record));
}
#define TOLD(Name) Told<&List::Has##Name, &List::Name>

void AddFund(List& list, EActivityType type) {
    if (DefineConfigMgr::SupportGrowthFund && !IsInReview()) TOLD(Fund)(list, type);
}

// The list mixes trades of several activities. Each row takes the entries whose ActId is its own
// number; entries that match no row are ignored.
void AddTrades(List& list, EActivityType type) {
    for (auto& trades : list.LanternExchange)
        if (trades.ActId == int(type)) Take(trades.ActId, type, EventArg::Record(trades));
}

// All compensations have one type but an id each, so one row can add several activities.
void AddCompensations(List& list, EActivityType type) {
    if (!list.HasCompensation) return;
    const auto& flags = list.Compensation.Flags;
    for (const auto& entry : list.Compensation.Activity) {
        // The flags are in a list of their own, matched by ActId. An entry without one counts as
        // 0.
        const auto flag = std::ranges::find_if(flags, [&](const auto& f) { return f.ActId == entry.ActId; });
        const Ref<Activity> activity = ActivityDataMgr::Instance().CreateActivity(entry.ActId, type);
        if (!activity) continue;
        // The cast holds because only the Reward row uses this function, and that row makes this
        // class.
        static_cast<CompensationRewardActivity&>(*activity).OnDetailInfo(
            entry, flag == flags.end() ? 0 : flag->Flag);
        ActivityManager::Instance().AddActivity(activity);
    }
}

// Adds an activity that runs without being in the server's list.
void AddAlways(List&, EActivityType type) { Take(int(type), type, {}); }

void AddUnlessInReview(List& list, EActivityType type) {
    if (!IsInReview()) AddAlways(list, type);
}

// Unlike Take, adds the activity only if it is open once OnDetailData has run. This is decided
// once per list.
void AddWhileOpen(List&, EActivityType type) {
    const Ref<Activity> activity = ActivityDataMgr::Instance().CreateActivity(int(type), type);
    if (!activity) return;
    activity->OnDetailData({});
    if (activity->IsOpen()) ActivityManager::Instance().AddActivity(activity);
}

// Activities are listed in this order unless their data specifies another one.
constexpr struct ActivityKind {
    // Find takes the first row with this type, so a type needs a single row.
    EActivityType type;
    ActivityRecord (*load)(const std::string& path);
    Ref<Activity> (*make)(ActivityRecord data);
    void (*addFromList)(List& list, EActivityType type);   // null if it has a message of its own
    const char* content;   // template of the panel's page; null if it has none
} kinds[] = {
    {LimitedExchange, Load<LimitedExchangeData>, Make<LimitedExchangeActivity>, TOLD(LimitedExchange),
     "LimitedExchangeContent"},
    {LimitedExchangeTask_1, Load<ActivityData>, Make<LimitedExchangeTaskActivity>, TOLD(LimitedExchange),
     "LimitedExchangeTaskContent"},
    {LimitedExchangeTask_2, Load<ActivityData>, Make<LimitedExchangeTaskActivity>, TOLD(LimitedExchange),
     "LimitedExchangeTaskContent"},
    {LimitedExchangeTask_3, Load<ActivityData>, Make<LimitedExchangeTaskActivity>, TOLD(LimitedExchange),
     "LimitedExchangeTaskContent"},
    {LimitedLogin, Load<LimitedLoginData>, Make<LimitedLoginActivity>, TOLD(LimitedLogin),
     "LimitedLoginContent"},
    {LimitedIncome, Load<LimitedIncomeData>, Make<LimitedIncomeActivity>, TOLD(LimitedIncome),
     "LimitedIncomeContent"},
    {GrowthFund, Load<ActivityImageData>, Make<GrowthFundActivity>, AddFund, "GrowthFundContent"},
    {ShareExchange, Load<ShareExchangeData>, Make<ShareExchangeActivity>, TOLD(LanternShare),
     "ShareExchangeContent"},
    {CollectExchange, Load<ActivityData>, Make<CollectExchangeActivity>, AddTrades, "CollectExchangeContent"},
    {CollectExchange_1, Load<ActivityData>, Make<CollectExchangeActivity>, AddTrades,
     "CollectExchangeContent"},
    {NewBirdSignIn, Load<NewBirdSignInData>, Make<NewBirdSignInActivity>, TOLD(NewBirdSignIn),
     "NewBirdSignInContent"},
    {LimitedDateLogin, Load<ActivityImageData>, Make<LimitedDateLoginActivity>, TOLD(LimitedDateLogin),
     "LimitedDateLoginContent"},
    {PayRebate, Load<ActivityData>, Make<PayRebateActivity>, TOLD(PayRebate), nullptr},
    {Reward, Load<ActivityImageData>, Make<CompensationRewardActivity>, AddCompensations, "RewardContent"},
    {LimitedCombat, Load<ActivityImageData>, Make<LimitedCombatActivity>, TOLD(LimitedCombat),
     "LimitedCombatContent"},
    {MonthlyCardRewards, Load<ActivityImageData>, Make<MonthlyCardRewardsActivity>, TOLD(MonthlyCardRewards),
     "MonthlyCardRewardsContent"},
    {PayReward, Load<ActivityImageData>, Make<PayRewardActivity>, TOLD(PayReward), "PayRewardContent"},
    {EActivityType::WeekLoopActivity, Load<ActivityImageData>, Make<::WeekLoopActivity>, TOLD(LoopActivity),
     "WeekLoopActivityContent"},
    {EActivityType::MonthLoopActivity, Load<ActivityImageData>, Make<::MonthLoopActivity>, TOLD(LoopActivity),
     "MonthLoopActivityContent"},
    {CostReward, Load<ActivityData>, Make<CostRewardActivity>, TOLD(CostReward), "CostRewardContent"},
    {CDKey, Load<ActivityData>, Make<CDKeyActivity>, AddUnlessInReview, "CDKeyContent"},
    {PerWeekSignIn, Load<ActivityImageData>, Make<PerWeekSignInActivity>, AddAlways, "PerWeekSignInContent"},
    {NoviceGift, Load<NoviceGiftData>, Make<NoviceGiftActivity>, AddWhileOpen, "NoviceGiftContent"},
    {AllHeroAndSkin, Load<ActivityImageData>, Make<AllHeroAndSkinActivity>, nullptr, "AllHeroAndSkinContent"},
};

const ActivityKind* Find(EActivityType type) {
    const auto kind = std::ranges::find(kinds, type, &ActivityKind::type);
    return kind == std::end(kinds) ? nullptr : kind;
}
}   // namespace

const char* ActivityDataMgr::ContentOf(EActivityType type) {
    const ActivityKind* const kind = Find(type);
    return kind ? kind->content : nullptr;
}

// The cache goes by id alone, so an id must not be used for two types. A failed load isn't kept:
// the next call tries the file again and logs again.
ActivityRecord ActivityDataMgr::GetActivityData(int id, EActivityType type) {
    if (const auto found = data_.find(id); found != data_.end()) return found->second;
    const std::string path =
        Format("Assets/EditorResources/configs/activity/Activity_{0}_{1}.asset", id, int(type));
    const ActivityKind* const kind = Find(type);
    const ActivityRecord data = kind ? kind->load(path) : nullptr;
    if (data)
        data_[id] = data;
    else
        GameLogging::Warn("The activity is missing: {0}", path);
    return data;
}

Ref<Activity> ActivityDataMgr::CreateActivity(int id, EActivityType type) {
    const ActivityRecord data = GetActivityData(id, type);
    const ActivityKind* const kind = Find(type);
    return data && kind ? kind->make(data) : nullptr;
}

void ActivityDataMgr::ActivityQueryResponse(List& answer) {
    auto& signIn = WeeklyLoginMgr::Instance();
    if (answer.HasMonthLogin)
        signIn.InitMonthLoginData(answer.MonthLogin.LoginNum, answer.MonthLogin.LoginFlag.value_or(""));
    if (answer.HasLastLogin) signIn.InitLastLoginData(answer.LastLogin);
    if (answer.HasPerWeekSignIn) signIn.PerWeekSignIn = answer.PerWeekSignIn;
    Raise(LobbyEvent::WEEK_REWARD_STATE);   // its page may still be open after a lost connection
    // The rows below only add, so activities that have ended would otherwise stay.
    ActivityManager::Instance().ClearActivities();
    for (const ActivityKind& kind : kinds)
        if (kind.addFromList) kind.addFromList(answer, kind.type);
}

// Uses the type's number as the id, as Told does, so that AllHeroAndSkinActivity::Current can find
// the activity by it.
void ActivityDataMgr::CheckAllHeroAndSkin(GameMsg::GetAllHerosAllSkinsActResponse& answer) {
    Take(int(AllHeroAndSkin), AllHeroAndSkin, &answer);
}
