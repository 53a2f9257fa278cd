/*
 * Makes signing in known to the rest of the program: the message receivers, the managers and their
 * business classes, and the five panels.
 */
#include "lobby/signin/signin_module.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/lobby_module.h"
#include "lobby/signin/ad_rewards.h"
#include "lobby/signin/screens/egg_panels.h"
#include "lobby/signin/screens/lobby_ad_reward_panel.h"
#include "lobby/signin/screens/sign_in_panels.h"
#include "lobby/signin/task_bound.h"
#include "lobby/signin/weekly_login.h"

void RegisterSignin() {
    GameMsg::Receivers::Add(SigninReceivers());
    UniverseClasses::Add<WeeklyLoginMgr, WeeklyLoginDataObjectMgr, LobbyAdRewardDataMgr,
                         TaskBindActiveDataMgr, WeeklyLoginBusiness, LobbyAdRewardBusiness>();
    using namespace GameUI;
    // Panels are opened by the name of their class, as in ShowPanel("LobbyNewBirdSignInPanel"), so
    // a new one has to be added to this list.
    PanelClasses::Add<LobbyPerWeekOnPanel, LobbyNewBirdSignInPanel, LobbyAdRewardPanel,
                      LobbyEasterEggActivePanel, LobbyBestWizardActivePanel>();
}
