#include "lobby/activities/activity_kinds.h"
#include "base/game_logging.h"
#include "core/assets/resources_mgr.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "lobby/activities/all_hero_activity.h"
#include "lobby/activities/exchange_activities.h"
#include "lobby/activities/gift_activities.h"
#include "lobby/activities/login_activities.h"
#include "lobby/activities/loop_activities.h"
#include "lobby/activities/paid_activities.h"
#include "lobby/activities/tier_activities.h"
#include "lobby/signin/weekly_login.h"
#include "net/messages/activities.h"
#include "net/messages/events.h"

namespace {
using enum EActivityType;

template <class D> struct DataObject {   // the file of an activity
    D data;
    static const Record fields;
};
template <class D>
constexpr Field dataField[] = {MakeField("data", "data", &shapeOf<D>, offsetof(DataObject<D>, data))};
template <class D> constinit const Record DataObject<D>::fields{"DataObject", nullptr, dataField<D>};

template <class D> ActivityRecord Load(const std::string& path) {
    auto file = ResourcesMgr::Instance().GetRes<DataObject<D>>(path);
    return file ? std::make_shared<const D>(std::move(file->data)) : nullptr;
}
template <class A> Ref<Activity> Make(ActivityRecord data) { return make<A>(std::move(data)); }

constexpr struct ActivityKind {
    EActivityType type;
    ActivityRecord (*load)(const std::string& path);
    Ref<Activity> (*make)(ActivityRecord data);
    const char* content;   // the template of what the panel shows
} kinds[] = {
    {LimitedIncome, Load<LimitedIncomeData>, Make<LimitedIncomeActivity>, "LimitedIncomeContent"},
    {LimitedLogin, Load<LimitedLoginData>, Make<LimitedLoginActivity>, "LimitedLoginContent"},
    {LimitedExchange, Load<LimitedExchangeData>, Make<LimitedExchangeActivity>, "LimitedExchangeContent"},
    {CDKey, Load<ActivityData>, Make<CDKeyActivity>, "CDKeyContent"},
    {NoviceGift, Load<NoviceGiftData>, Make<NoviceGiftActivity>, "NoviceGiftContent"},
    {GrowthFund, Load<ActivityImageData>, Make<GrowthFundActivity>, "GrowthFundContent"},
    {ShareExchange, Load<ShareExchangeData>, Make<ShareExchangeActivity>, "ShareExchangeContent"},
    {CollectExchange, Load<ActivityData>, Make<CollectExchangeActivity>, "CollectExchangeContent"},
    {NewBirdSignIn, Load<NewBirdSignInData>, Make<NewBirdSignInActivity>, "NewBirdSignInContent"},
    {LimitedDateLogin, Load<ActivityImageData>, Make<LimitedDateLoginActivity>, "LimitedDateLoginContent"},
    {PayRebate, Load<ActivityData>, Make<PayRebateActivity>, nullptr},
    {Reward, Load<ActivityImageData>, Make<CompensationRewardActivity>, "RewardContent"},
    {PerWeekSignIn, Load<ActivityImageData>, Make<PerWeekSignInActivity>, "PerWeekSignInContent"},
    {LimitedCombat, Load<ActivityImageData>, Make<LimitedCombatActivity>, "LimitedCombatContent"},
    {MonthlyCardRewards, Load<ActivityImageData>, Make<MonthlyCardRewardsActivity>,
     "MonthlyCardRewardsContent"},
    {PayReward, Load<ActivityImageData>, Make<PayRewardActivity>, "PayRewardContent"},
    {EActivityType::WeekLoopActivity, Load<ActivityImageData>, Make<::WeekLoopActivity>,
     "WeekLoopActivityContent"},
    {EActivityType::MonthLoopActivity, Load<ActivityImageData>, Make<::MonthLoopActivity>,
     "MonthLoopActivityContent"},
    {LimitedExchangeTask_1, Load<ActivityData>, Make<LimitedExchangeTaskActivity>,
     "LimitedExchangeTaskContent"},
    {LimitedExchangeTask_2, Load<ActivityData>, Make<LimitedExchangeTaskActivity>,
     "LimitedExchangeTaskContent"},
    {LimitedExchangeTask_3, Load<ActivityData>, Make<LimitedExchangeTaskActivity>,
     "LimitedExchangeTaskContent"},
    {CostReward, Load<ActivityData>, Make<CostRewardActivity>, "CostRewardContent"},
    {AllHeroAndSkin, Load<ActivityImageData>, Make<AllHeroAndSkinActivity>, "AllHeroAndSkinContent"},
    {CollectExchange_1, Load<ActivityData>, Make<CollectExchangeActivity>, "CollectExchangeContent"},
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
ActivityRecord ActivityDataMgr::GetActivityData(int id, EActivityType type) {
    if (const auto known = data_.find(id); known != data_.end()) return known->second;
    const std::string path =
        Format("Assets/EditorResources/configs/activity/Activity_{0}_{1}.asset", id, int(type));
    const ActivityKind* const kind = Find(type);
    const ActivityRecord data = kind ? kind->load(path) : nullptr;
    if (data)
        data_[id] = data;
    else
        GameLogging::Warn("There is no activity {0}", path);
    return data;
}
Ref<Activity> ActivityDataMgr::CreateActivity(int id, EActivityType type) {
    const ActivityRecord data = GetActivityData(id, type);
    const ActivityKind* const kind = Find(type);
    return data && kind ? kind->make(data) : nullptr;
}

// ---- The server's list

void ActivityDataMgr::OnServerActivity(int id, EActivityType type, const EventArg& told) {
    const Ref<Activity> activity = CreateActivity(id, type);
    if (!activity) return;
    activity->OnDetailData(told);
    ActivityManager::Instance().AddActivity(activity);
}
template <class Record>
void ActivityDataMgr::Add(bool has, Record& told, std::initializer_list<EActivityType> types) {
    if (!has) return;
    for (const EActivityType type : types) OnServerActivity(int(type), type, EventArg::Record(told));
}
template <class Record> void ActivityDataMgr::OnServerCompensation(const Record& told) {
    for (const auto& entry : told.Activity) {
        const auto flag =
            std::ranges::find_if(told.Flags, [&](const auto& f) { return f.ActId == entry.ActId; });
        const Ref<Activity> activity = CreateActivity(entry.ActId, Reward);
        if (!activity) continue;
        static_cast<CompensationRewardActivity&>(*activity).OnDetailInfo(
            entry, flag == told.Flags.end() ? 0 : flag->Flag);
        ActivityManager::Instance().AddActivity(activity);
    }
}
void ActivityDataMgr::CheckNoviceGift() {
    const Ref<Activity> gifts = CreateActivity(int(NoviceGift), NoviceGift);
    if (!gifts) return;
    gifts->OnDetailData({});
    if (gifts->IsOpen()) ActivityManager::Instance().AddActivity(gifts);
}
void ActivityDataMgr::ActivityQueryResponse(GameMsg::QueryAllActivityResponse& told) {
    auto& running = ActivityManager::Instance();
    const bool inReview = SettingMgr::Instance().ServerSetting().AppStoreApprovalVersion;
    running.ClearActivities();
    Add(told.HasLimitedExchange, told.LimitedExchange,
        {LimitedExchange, LimitedExchangeTask_1, LimitedExchangeTask_2, LimitedExchangeTask_3});
    Add(told.HasLimitedLogin, told.LimitedLogin, {LimitedLogin});
    Add(told.HasLimitedIncome, told.LimitedIncome, {LimitedIncome});
    Add(told.HasFund && DefineConfigMgr::SupportGrowthFund && !inReview, told.Fund, {GrowthFund});
    Add(told.HasLanternShare, told.LanternShare, {ShareExchange});
    for (auto& trades : told.LanternExchange)
        OnServerActivity(trades.ActId, EActivityType(trades.ActId), EventArg::Record(trades));
    Add(told.HasNewBirdSignIn, told.NewBirdSignIn, {NewBirdSignIn});
    Add(told.HasLimitedDateLogin, told.LimitedDateLogin, {LimitedDateLogin});
    Add(told.HasPayRebate, told.PayRebate, {PayRebate});
    if (told.HasCompensation) OnServerCompensation(told.Compensation);
    if (told.HasWxActivity) CreateActivity(int(WxBind), WxBind);   // the tables have none: the log says so
    auto& signIn = WeeklyLoginMgr::Instance();
    if (told.HasMonthLogin)
        signIn.InitMonthLoginData(told.MonthLogin.LoginNum, told.MonthLogin.LoginFlag.value_or(""));
    if (told.HasLastLogin) signIn.InitLastLoginData(told.LastLogin);
    if (told.HasPerWeekSignIn) signIn.PerWeekSignIn = told.PerWeekSignIn;
    Add(told.HasLimitedCombat, told.LimitedCombat, {LimitedCombat});
    Add(told.HasMonthlyCardRewards, told.MonthlyCardRewards, {MonthlyCardRewards});
    Add(told.HasPayReward, told.PayReward, {PayReward});
    Add(told.HasLoopActivity, told.LoopActivity,
        {EActivityType::WeekLoopActivity, EActivityType::MonthLoopActivity});
    Add(told.HasCostReward, told.CostReward, {CostReward});
    if (!inReview) running.AddActivity(CreateActivity(int(CDKey), CDKey));
    running.AddActivity(CreateActivity(int(PerWeekSignIn), PerWeekSignIn));
    CheckNoviceGift();
}
void ActivityDataMgr::CheckAllHeroAndSkin(GameMsg::GetAllHerosAllSkinsActResponse& answer) {
    OnServerActivity(int(AllHeroAndSkin), AllHeroAndSkin, &answer);
}
