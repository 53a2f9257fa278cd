#include "lobby/activities/activities_module.h"
#include "core/app/universe_classes.h"
#include "core/behavior/tree_tasks.h"
#include "lobby/activities/activity_business.h"
#include "lobby/activities/activity_kinds.h"
#include "lobby/activities/all_hero_activity.h"
#include "lobby/activities/gift_activities.h"
#include "lobby/activities/login_activities.h"
#include "lobby/activities/paid_activities.h"
#include "lobby/activities/screens/activity_screens.h"
#include "lobby/ports/activities.h"

namespace {
template <class A> A* Find(EActivityType id) { return ActivityManager::Instance().GetActivity<A>(int(id)); }
AllHeroAndSkinActivity* LendingActivity() {
    return Find<AllHeroAndSkinActivity>(EActivityType::AllHeroAndSkin);
}

// A condition in guides: an activity of the given type is open. Notices always are.
struct ActiveLegalConditional : BaseNode {
    enum ActiveType { Daily, Novice, Notice };
    int activeType = Daily;
    HAS_FIELDS;
    bool Holds() override {
        if (activeType != Daily && activeType != Novice) return true;
        const EActivityFamily family = activeType == Daily ? EActivityFamily::Daily : EActivityFamily::Novice;
        return !ActivityManager::Instance().GetOpenActivities(family).empty();
    }
};
FIELDS(ActiveLegalConditional, FIELD(activeType))
}   // namespace

void RegisterActivities() {
    TreeTasks::Add<ActiveLegalConditional>();
    GameMsg::Receivers::Add(ActivityReceivers());
    UniverseClasses::Add<ActivityManager, ActivityDataMgr, ActivityController>();
    RegisterActivityScreens();

    // Called from folders that come before this one.
    Ports::ActivityManager::SetNewBirdSignInBtnState = [] {
        if (const auto* const signIn = Find<NewBirdSignInActivity>(EActivityType::NewBirdSignIn))
            signIn->SetNewBirdSignInBtnState();
    };
    Ports::AllHeroAndSkinActivity::CheckAllHeroAndSkinOpenTimes = [] {
        if (const auto* const lending = LendingActivity()) lending->CheckAllHeroAndSkinOpenTimes();
    };
    Ports::AllHeroAndSkinActivity::HasAllHero = [](int hero) {
        return LendingActivity() && LendingActivity()->HasAllHero(hero);
    };
    Ports::AllHeroAndSkinActivity::HasAllSkin = [](int skin) {
        return LendingActivity() && LendingActivity()->HasAllSkin(skin);
    };
    Ports::NoviceGiftActivity::HasGiftFor = [](int level) {
        const auto* const gifts = Find<NoviceGiftActivity>(EActivityType::NoviceGift);
        return gifts && gifts->IsOpen() && gifts->HasGiftFor(level);
    };
    Ports::PayRebateActivity::IsOffered = [](float price) {
        const auto* const rebate = Find<PayRebateActivity>(EActivityType::PayRebate);
        return rebate && rebate->IsOpen() && !rebate->IsPayRebate(price);
    };
}
