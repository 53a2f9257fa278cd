#include "lobby/signin/signin_module.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_classes.h"
#include "core/settings/define_config_mgr.h"
#include "lobby/activities/activity.h"
#include "lobby/ports/signin.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/signin/ad_rewards.h"
#include "lobby/signin/events.h"
#include "lobby/signin/screens/egg_panels.h"
#include "lobby/signin/screens/lobby_ad_reward_panel.h"
#include "lobby/signin/screens/sign_in_panels.h"
#include "lobby/signin/task_bound.h"
#include "lobby/signin/weekly_login.h"

namespace {
bool IsFree() {   // for a window that the player hasn't requested
    return Ports::NoviceGuideManager::IsGuideFinished() && !MobaRoom::RoomMgr::Instance().CurRoom();
}
// Once after the login: an activity that opens by itself.
bool PopActivities(const std::string& panel) {
    constexpr int firstLevel = 4;
    auto& activities = ActivityManager::Instance();
    if (activities.isPopShow) return false;
    const auto wanted = [&](int id) { return activities.GetActivity(id)->Data().isLoginPop; };
    if (UserInfoManager::Instance().Level.Value() >= firstLevel && IsFree() &&
        std::ranges::any_of(activities.GetOpenActivities(EActivityFamily::All), wanted)) {
        Raise(LobbyEvent::LOBBY_POP_SHOWWIND, panel);
        return true;
    }
    activities.isPopShow = true;
    return false;
}
bool PopSignIn(const std::string& panel) {
    if (WeeklyLoginMgr::Instance().NothingToGet() || !IsFree()) return false;
    Raise(LobbyEvent::LOBBY_POP_SHOWWIND, panel);
    Raise(LobbyEvent::LAST_LOGIN_NUM);
    Raise(LobbyEvent::MONTH_LOGIN_NUM);
    return true;
}

// Only one of the two features bound to tasks runs; the other has no state.
template <class Notifier, Notifier TaskBindActiveDataMgr::* Member> Notifier* NotifierOf(bool eggs) {
    return DefineConfigMgr::IsOpenEasterEgg == eggs ? &(TaskBindActiveDataMgr::Instance().*Member) : nullptr;
}
}   // namespace

void RegisterSignin() {
    GameMsg::Receivers::Add(SigninReceivers());
    UniverseClasses::Add<WeeklyLoginMgr, WeeklyLoginDataObjectMgr, LobbyAdRewardDataMgr,
                         TaskBindActiveDataMgr, WeeklyLoginBusiness, LobbyAdRewardBusiness>();
    using namespace GameUI;
    PanelClasses::Add<LobbyPerWeekOnPanel, LobbyNewBirdSignInPanel, LobbyAdRewardPanel,
                      LobbyEasterEggActivePanel, LobbyBestWizardActivePanel>();

    Ports::LobbyActivityPopUnit::OnPop = PopActivities;
    Ports::LobbyPerWeekPopUnit::OnPop = PopSignIn;
    using State = TSimpleNotifier<int>;
    using Red = TSimpleNotifier<bool>;
    Ports::TaskBindActiveDataMgr::EasterEggActiveState = [] {
        return NotifierOf<State, &TaskBindActiveDataMgr::ActiveState>(true);
    };
    Ports::TaskBindActiveDataMgr::BestWizardActiveState = [] {
        return NotifierOf<State, &TaskBindActiveDataMgr::ActiveState>(false);
    };
    Ports::TaskBindActiveDataMgr::EasterEggRedPoint = [] {
        return NotifierOf<Red, &TaskBindActiveDataMgr::RedPoint>(true);
    };
    Ports::TaskBindActiveDataMgr::BestWizardRedPoint = [] {
        return NotifierOf<Red, &TaskBindActiveDataMgr::RedPoint>(false);
    };
    Ports::TaskBindActiveDataMgr::TickState = [] { TaskBindActiveDataMgr::Instance().TickState(); };
    Ports::LobbyAdRewardDataMgr::ActivityBtn = [] {
        return &LobbyAdRewardDataMgr::Instance().model->ActivityBtn;
    };
    Ports::LobbyAdRewardDataMgr::isRedPoint = [] {
        return &LobbyAdRewardDataMgr::Instance().model->isRedPoint;
    };
}
