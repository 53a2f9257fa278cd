/*
 * Routes achievement messages from the lobby into AchievementMgr or straight to UI events, and
 * adds the classes for achievements and medals to the program. Full lists, pushes and the friend
 * rank pass through a small handler first. The answers to a single reward and to a collected one
 * need no handler: both raise the same event, so one listener covers them.
 */
#include "core/app/universe_classes.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_classes.h"
#include "lobby/achievements/achievements.h"
#include "lobby/achievements/events.h"
#include "lobby/achievements/screens/lobby_achievement_panel.h"
#include "lobby/achievements/screens/medal_panels.h"
#include "lobby/lobby_module.h"
#include "net/receivers.h"
#include "protocol/messages/tasks.h"

using namespace GameMsg;
static AchievementMgr& Achievements() { return AchievementMgr::Instance(); }

static void OnAll(const TaskQueryAllAchievmentsResponse& answer) {
    Achievements().InitAchievementData(answer);
}

static void OnChanged(const PushAchievementUpsert& push) { Achievements().PushAchievementData(push); }

static void OnScore(const PushAchievementScoreUpsert& push) {
    Achievements().InsertAchievementScoreData(push);
}

// Stores the rank before raising the event, because LobbyAchievementPanel::OnFriendSort reads the
// field when the event reaches it.
static void OnRank(const TaskGetAchievementRankInFriendsResponse& answer) {
    Achievements().achievementRankInFriends = answer.Rank;
    Raise(LobbyEvent::LOBBY_GET_ACHIEVEMENT_FRIEND_SORT);
}

void RegisterAchievements() {
    static constexpr Receiver receivers[] = {
        Receive<TaskQueryAllAchievmentsResponse>().Tip().Call<OnAll>(),
        Receive<TaskRewardAchievementResponse>().Tip().Raise(LobbyEvent::GET_ACHIEVEMENT_REWARD),
        Receive<AchievementsRewardResponse>().Tip().Raise(LobbyEvent::GET_ACHIEVEMENT_REWARD),
        Receive<TaskGetAchievementRankInFriendsResponse>().Tip().Call<OnRank>(),
        Receive<PushAchievementUpsert>().Call<OnChanged>(),
        Receive<PushAchievementScoreUpsert>().Call<OnScore>(),
    };
    Receivers::Add(receivers);
    // LobbyNamePlateMedalBusiness is needed here too: it has no panel of its own, but listens for
    // new medals and opens their window.
    UniverseClasses::Add<AchievementMgr, AchievementDataMrg, NamePlateMedalDataMgr,
                         LobbyNamePlateMedalBusiness>();
    using namespace GameUI;
    PanelClasses::Add<LobbyAchievementPanel, LobbyNamePlateMedalPanel, LobbyCustomMedalPanel,
                      LobbyCustomMedalDetailPanel>();
}
