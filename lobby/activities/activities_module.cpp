#include "lobby/activities/activities_module.h"
#include "core/app/universe_classes.h"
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
AllHeroAndSkinActivity* Lending() { return Find<AllHeroAndSkinActivity>(EActivityType::AllHeroAndSkin); }
}   // namespace

void RegisterActivities() {
    GameMsg::Receivers::Add(ActivityReceivers());
    UniverseClasses::AddData<ActivityManager>("ActivityManager");
    UniverseClasses::AddData<ActivityDataMgr>("ActivityDataMgr");
    UniverseClasses::AddBusiness<ActivityController>("ActivityController");
    RegisterActivityScreens();

    // Asked by folders before this one.
    Ports::ActivityManager::SetNewBirdSignInBtnState = [] {
        if (const auto* const signIn = Find<NewBirdSignInActivity>(EActivityType::NewBirdSignIn))
            signIn->SetNewBirdSignInBtnState();
    };
    Ports::AllHeroAndSkinActivity::CheckAllHeroAndSkinOpenTimes = [] {
        if (const auto* const lending = Lending()) lending->CheckAllHeroAndSkinOpenTimes();
    };
    Ports::AllHeroAndSkinActivity::HasAllHero = [](int hero) {
        return Lending() && Lending()->HasAllHero(hero);
    };
    Ports::AllHeroAndSkinActivity::HasAllSkin = [](int skin) {
        return Lending() && Lending()->HasAllSkin(skin);
    };
    Ports::NoviceGiftActivity::IsEnableRecieveGift = [](int level) {
        const auto* const gifts = Find<NoviceGiftActivity>(EActivityType::NoviceGift);
        return gifts && gifts->IsOpen() && gifts->IsEnableRecieveGift(level);
    };
    Ports::PayRebateActivity::IsOffered = [](float price) {
        const auto* const rebate = Find<PayRebateActivity>(EActivityType::PayRebate);
        return rebate && rebate->IsOpen() && !rebate->IsPayRebate(price);
    };
}
