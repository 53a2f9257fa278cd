/*
 * Offers the lobby's own windows one at a time after a login. PopWindBusiness counts the arrived
 * data, waits for a delay and then walks through the table of units from its end. A unit with
 * something to show raises LOBBY_POP_SHOWWIND, which PopWindShowBusiness answers by opening the
 * panel. The walk stops there until LOBBY_POP_READY continues it. The two classes share
 * IsLobbyMainNew, which is refreshed by an event just before it is read.
 */
#include "lobby/windows/pop_wind_business.h"
#include "core/app/core_util.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/page_universe.h"
#include "core/start/game_app.h"
#include "lobby/activities/activity.h"
#include "lobby/common/events.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/heropages/events.h"
#include "lobby/heropages/hero_booking.h"
#include "lobby/login/events.h"
#include "lobby/main/lobby_introduce_panel.h"
#include "lobby/profile/rank_names.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/signin/events.h"
#include "lobby/signin/weekly_login.h"
#include "lobby/tournaments/events.h"
#include "lobby/tournaments/screens/tournament_panels.h"
#include "lobby/windows/events.h"

namespace {
// False during the beginners' guide and while the player is in a room.
bool IsFree() {   // for a window that the player hasn't requested
    return NoviceGuideManager::IsGuideFinished() && !MobaRoom::RoomMgr::Instance().CurRoom();
}

struct LobbyActivityPopUnit {
    // Once after the login: an activity that opens by itself.
    static bool OnPop(const std::string& panel) {
        // The level from which activities open by themselves: a player at level 3 gets none, one
        // at level 4 does.
        constexpr int firstLevel = 4;
        auto& activities = ActivityManager::Instance();
        if (activities.isPopShow) return false;
        const auto opensAtLogin = [&](int id) { return activities.GetActivity(id)->Data().isLoginPop; };
        if (UserInfoManager::Instance().Level.Value() >= firstLevel && IsFree() &&
            std::ranges::any_of(activities.GetOpenActivities(EActivityFamily::All), opensAtLogin)) {
            Raise(LobbyEvent::LOBBY_POP_SHOWWIND, panel);
            return true;
        }
        activities.isPopShow = true;
        return false;
    }
};

struct LobbyPerWeekPopUnit {
    static bool OnPop(const std::string& panel) {
        // Returning false hands the turn to the next unit, and this one isn't asked again until
        // the next login.
        if (WeeklyLoginMgr::Instance().NothingToGet() || !IsFree()) return false;
        Raise(LobbyEvent::LOBBY_POP_SHOWWIND, panel);
        Raise(LobbyEvent::LAST_LOGIN_NUM);
        Raise(LobbyEvent::MONTH_LOGIN_NUM);
        return true;
    }
};

// The last one is offered first.
constexpr struct {
    bool (*OnPop)(const std::string& panel);   // true if it had something to show
    // Handed to OnPop, which passes it on as the panel to open.
    const char* panelName;
} units[] = {
    {LobbyActivityPopUnit::OnPop, "LobbyActivityPanel"},
    {HeroBookingBusiness::OnPop, "LobbyHeroBookingTabPanel"},
    {LobbyIntroducePopUnit::OnPop, "LobbyIntroducePanel"},
    {LobbyTournamentPopUnit::OnPop, "LobbyBattleTeamTournamentPopPanel"},
    {LobbyPerWeekPopUnit::OnPop, "LobbyPerWeekOnPanel"},
};
}   // namespace

void PopWindBusiness::OnStart() {
    Listen<&PopWindBusiness::OnActive>(LobbyEvent::LOBBY_POP_ACTIVE);
    Listen<&PopWindBusiness::OnReadyPopEventListener>(LobbyEvent::LOBBY_POP_READY);
    Listen<&PopWindBusiness::ClearPop>(LobbyEvent::LOBBY_POP_CLEAR);
    // A kicked player may log in again, so the counters start over and wait for fresh data.
    Listen<&PopWindBusiness::ConstructModule>(LobbyEvent::LOBBY_USER_BE_KICKED);
    ConstructModule();
}

// With no windows left, a late LOBBY_POP_READY finds nothing to offer.
void PopWindBusiness::OnEnd() { ClearPop(); }

void PopWindBusiness::ConstructModule() {
    // One response is expected for each row of the table. With five rows, LOBBY_POP_ACTIVE has to
    // come five times, so adding a row also means that one more such event is needed before any
    // window opens.
    windowsLeft_ = missingResponses_ = int(std::size(units));
    active_ = false;
}

void PopWindBusiness::OnActive() {
    // The fifth of five responses brings the counter to 0 and goes on. After that active_ ends the
    // call before the counter is touched.
    if (active_ || --missingResponses_ > 0) return;   // lists arrive again later, too
    active_ = true;
    inTimer_ = true;
    const RankConfig* const config = UserRankNameIconDataMgr::Instance().GetRankConfig();
    // Without a configuration the delay is 0. The value is in seconds and the timer takes
    // milliseconds, so 1.5 becomes 1500.
    const float seconds = config ? config->GetFloatParam(ERankConfigType::VoiceLimitTime) : 0;
    GameApp::AddTimer(int(seconds * 1000), whileRunning.bind<&PopWindBusiness::OnStartDelayOver>(this));
}

void PopWindBusiness::OnStartDelayOver() {
    inTimer_ = false;
    // The listener in PopWindShowBusiness updates IsLobbyMainNew during this call, so it must come
    // before the check below.
    Raise(LobbyEvent::LOBBY_IS_LOBBYMAINNEW);
    // If something covers the main screen, nothing is offered now; a later LOBBY_POP_READY starts
    // the walk.
    if (PopWindShowBusiness::IsLobbyMainNew) OnReadyPopEventListener();
}

void PopWindBusiness::OnReadyPopEventListener() {
    // The event can come before the data or the delay is done. It is then ignored, and no window
    // loses its turn.
    if (!active_ || inTimer_ || !NoviceGuideManager::IsGuideFinished()) return;
    if (MobaRoom::RoomMgr::Instance().CurRoom()) return;   // the windows wait until the room is left
    while (windowsLeft_ > 0) {
        // The number is lowered before the unit is asked, so each gets one turn. It goes from 5 to
        // 4, the weekly sign-in; if that has nothing to show, the loop goes on to 3, the
        // tournament.
        const auto& unit = units[--windowsLeft_];
        if (unit.OnPop(unit.panelName)) return;
    }
}

void PopWindShowBusiness::OnStart() {
    Listen<&PopWindShowBusiness::OnPanelRequest>(LobbyEvent::LOBBY_POP_SHOWWIND);
    Listen<&PopWindShowBusiness::CheckMainScreen>(LobbyEvent::LOBBY_IS_LOBBYMAINNEW);
}

void PopWindShowBusiness::OnPanelRequest(const std::string& name) {
    if (name.empty()) return;
    // Only the introduction is told who opened it; the other panels get an empty intent.
    Core().UI().Show(name, name == "LobbyIntroducePanel"
                               ? Intent{introductionOpener = IntroductionOpener::Lobby}
                               : Intent());
}

void PopWindShowBusiness::CheckMainScreen() { IsLobbyMainNew = IsMainScreenFree(); }

// Looks at the page in focus in the focused scene. No scene, no page, another page or an open
// window on it all count as not free.
bool PopWindShowBusiness::IsMainScreenFree() {
    const SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene();
    const PageUniverse* const page = scene ? scene->FocusPage() : nullptr;
    return page && page->Name() == "LobbyMainNewPanel" && !page->HasWindows();
}
