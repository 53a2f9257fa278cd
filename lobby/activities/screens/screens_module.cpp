/*
 * Registers the component classes of the activity screens and the panel that belongs to them, so
 * that both are known to the UI by class.
 */
#include "core/panels/panel_classes.h"
#include "engine/template.h"
#include "lobby/activities/screens/exchange_contents.h"
#include "lobby/activities/screens/gift_contents.h"
#include "lobby/activities/screens/lobby_activity_panel.h"
#include "lobby/activities/screens/login_contents.h"
#include "lobby/activities/screens/paid_contents.h"
#include "lobby/activities/screens/reward_slot_item.h"
#include "lobby/lobby_module.h"

void RegisterActivityScreens() {
    using namespace GameUI;
    // The components are listed by their final classes. Shared bases such as RewardListContent are
    // not listed; a new kind of page or cell that is to be registered along with these needs its
    // class added here.
    RegisterComponents<LobbyActivityContent, LobbyActivityRewardSlotItem, LimitedIncomeContent,
                       LimitedLoginContent, LimitedExchangeContent, CDKeyContent, NoviceGiftContent,
                       GrowthFundContent, ShareExchangeContent, CollectExchangeContent, NewBirdSignInContent,
                       LimitedDateLoginContent, CompensationRewardContent, PerWeekSignInContent,
                       LimitedCombatContent, MonthlyCardRewardsContent, PayRewardContent,
                       WeekLoopActivityContent, MonthLoopActivityContent, LimitedExchangeTaskContent,
                       CostRewardContent, AllHeroAndSkinContent>();
    PanelClasses::Add<LobbyActivityPanel>();
}
