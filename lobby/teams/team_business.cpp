/*
 * Turns events about the player's battle team into hints, screens and requests. OnStart binds the
 * handlers, and from then on they run only when their event is raised or, for closing the
 * management screens, when another handler calls them. Recruitment, table and schedule requests
 * are passed on to BattleTeamMsgMgr; the table and schedule answers return as events of their own
 * and go out again as PREPARE events. The class keeps no state: the handlers read the team and the
 * recruitment query from their singletons. MayHaveTeam also serves as a guide condition, next to
 * two others that RegisterTeamTasks adds.
 */
#include "lobby/teams/team_business.h"
#include "core/app/core_util.h"
#include "core/app/user_info_manager.h"
#include "core/behavior/tree_tasks.h"
#include "core/panels/windows/common_window_mgr.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/teams/events.h"
#include "lobby/teams/screens/team_panels.h"
#include "lobby/teams/team_requests.h"
#include "lobby/tournaments/events.h"

using GameUI::Window;
namespace Event = BattleTeamEvent;

void BattleTeamBusiness::OnStart() {
    Listen<&This::OnLeaveTeam>(Event::LOBBYBATTLETEAM_BUSINESS_LEAVETEAM);
    Listen<&This::OnJoinTeam>(Event::LOBBYBATTLETEAM_BUSINESS_JOIN);
    Listen<&This::OnOtherTeam>(Event::LOBBYBATTLETEAM_BUSINESS_OTHERTEAM);
    Listen<&This::OnBeMemberSpecialOperation>(Event::LOBBYBATTLETEAM_BUSINESS_BEMEMBER);
    Listen<&This::OnBeginQuery>(Event::LOBBYBATTLETEAM_BEGINQUERYRECRUITDATA);
    Listen<&This::OnContinueQuery>(Event::LOBBYBATTLETEAM_CONTINUEQUERYRECRUITDATA);
    Listen<&This::OnTableRequest>(Event::LOBBYBATTLETEAM_REQPROMOTED_REQUEST);
    Listen<&This::OnScheduleRequest>(Event::LOBBYBATTLETEAM_REQSCHEDULE_REQUEST);
    Listen<&This::OnTable>(Event::LOBBYBATTLETEAM_REQPROMOTED_RESPONSE);
    Listen<&This::OnSchedule>(Event::LOBBYBATTLETEAM_REQSCHEDULE_RESPONSE);
}

bool BattleTeamBusiness::IsCanShowPop() { return !UserMessageBusiness::IsBusy(); }

void BattleTeamBusiness::OnLeaveTeam(TeamLeaveType type) {
    using enum TeamLeaveType;
    // The hint is skipped while user messages are busy, but the steps below still run, because the
    // screens have to follow the team data either way. Leaving by choice gets no hint here.
    if (IsCanShowPop() && (type == Removed || type == Dissolved))
        Window::Hint(type == Dissolved ? "BattleTeam_DissMissWarnMsg" : "BattleTeam_BeKickWarnMsg");
    // Someone without a team can't manage one, so the same screens and questions go away as after
    // a demotion.
    OnBeMemberSpecialOperation();
    // A player who left by choice gets the success event; the other types, including the one sent
    // when the reason is unknown, raise the general one.
    Raise(type == Left ? Event::LOBBYBATTLETEAM_QUITETEAMSUCCESS : Event::LOBBYBATTLETEAM_LEAVE);
}

void BattleTeamBusiness::OnJoinTeam() {
    // The status is read from the stored team, so the team must have been created before this
    // event is raised. Someone who joins in another role, such as captain, gets no hint.
    if (!IsCanShowPop() || BattleTeamDataMgr::Instance().Status() != TeamMemberStatus::Member) return;
    Window::Hint("MemberSuccessJoinMsg");
    // Only a player who still has the join panel open is taken to the new team's panel; elsewhere
    // in the lobby the hint is enough.
    if (Core().UI().IsShow("LobbyBattleTeamJoinPanel"))
        Core().UI().Show("LobbyBattleTeamPanel_Member", {teamTab = "BaseInfoTab"});
}

void BattleTeamBusiness::OnOtherTeam() {
    Core().UI().Show("LobbyBattleTeamPanel_Other", {teamTab = "BaseInfoTab"});
}

void BattleTeamBusiness::OnBeMemberSpecialOperation() {
    for (const char* const panel : {"LobbyBattleTeamRecruitMgrPanel", "LobbyBattleTeamMemberPosMgrPanel",
                                    "LobbyBattleTeamApplyMgrPanel"})
        if (Core().UI().IsShow(panel)) Core().UI().Hide(panel);
    // Questions that are still open must be withdrawn too, or the player could confirm something
    // that their role no longer allows, such as dissolving the team.
    for (const char* const question :
         {"BattleTeam_QuiteTeamAlertMsg", "BattleTeam_DissmissAlertMsg", "BattleTeam_PostRecruitNowAlertMsg",
          "BattleTeam_CancelApplyTournamentAlertMsg"})
        GameUI::CommonWindowMgr::Instance().Withdraw(question);
}

// The list starts with the teams that the player has applied to.
void BattleTeamBusiness::OnBeginQuery() { BattleTeamMsgMgr::SendQueryMyApplyRecruitData(); }

void BattleTeamBusiness::OnContinueQuery() {
    const RecruitDataMgr& teams = RecruitDataMgr::Instance();
    // Further results have to come from the query that filled the list: either the sorted list or
    // the search, which needs its pattern again.
    if (teams.QueryType() == DataQueryTypeEnum::Sort)
        BattleTeamMsgMgr::SendQueryRecruitDataToServer();
    else
        BattleTeamMsgMgr::SendSearchRecruitDataToServer(teams.SearchPattern());
}

// A tournament's table and dates are requested first, and shown once they have arrived.
void BattleTeamBusiness::OnTableRequest(int tournament) { BattleTeamMsgMgr::QueryCpVersusList(tournament); }

void BattleTeamBusiness::OnScheduleRequest(int tournament) { BattleTeamMsgMgr::QuerySchedule(tournament); }

void BattleTeamBusiness::OnTable(int tournament) {
    Raise(Event::LOBBYBATTLETEAM_PROMOTED_PREPARE, tournament);
}

void BattleTeamBusiness::OnSchedule(int tournament) {
    Raise(Event::LOBBYBATTLETEAM_SCHEDULE_PREPARE, tournament);
}

// Heroes are checked before the level, and && stops at the first failure, so at most one hint
// appears. With limits of 10 heroes and level 20, a player with 8 heroes at level 15 only reads
// about the heroes. Reaching a limit exactly is enough.
bool BattleTeamBusiness::MayHaveTeam() {
    const auto has = [](int number, int limit, const char* missing) {
        if (number < limit) Window::Hint(LocalText(missing, limit));
        return number >= limit;
    };
    return has(SummonerUserHeroManager::Instance().OwnHeroCount(), BattleTeamDataMgr::HeroNumLimit(),
               "BattleTeam_HeroNumNotEnoughAlertMsg") &&
           has(UserInfoManager::Instance().Level.Value(), BattleTeamDataMgr::LevelLimit(),
               "BattleTeam_LevelNotEnoughAlertMsg");
}

// ---- Conditions for guides

namespace {
struct BattleTeamHaveTeamConditional : BaseNode {
    bool Holds() override { return BattleTeamDataMgr::Instance().IsHaveBattleTeam(); }
};

struct BattleTeamStatusConditional : BaseNode {   // the player manages a team
    bool Holds() override {
        const BattleTeamBaseInfo* const team = BattleTeamDataMgr::Instance().TeamBaseInfo();
        return team && team->CanManage();
    }
};

struct BattleTeamOpenLegalConditional : BaseNode {
    // Evaluating this condition shows the hint about what is missing as a side effect, since
    // MayHaveTeam does both.
    bool Holds() override { return BattleTeamBusiness::MayHaveTeam(); }
};
}   // namespace

void RegisterTeamTasks() {
    TreeTasks::Add<BattleTeamHaveTeamConditional, BattleTeamStatusConditional,
                   BattleTeamOpenLegalConditional>();
}
