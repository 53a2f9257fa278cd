/*
 * Applies the lobby's battle team messages to the team singletons and then raises events, so that
 * screens can read the new data. The receivers table connects each message type to its handler or
 * directly to an event, and TeamMessages hands out that table. Responses answer the player's own
 * requests, while pushes report changes as they happen. Full records become members through
 * MemberOf, and partial ones are merged by TakeMember. Handlers store or clear data before they
 * announce the result, because listeners such as BattleTeamBusiness look at the stored team.
 */
#include "base/player_text.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/chat/sensitive_word.h"
#include "lobby/mail/events.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/teams/events.h"
#include "lobby/teams/recruiting.h"
#include "lobby/teams/team_model.h"
#include "lobby/teams/team_requests.h"
#include "lobby/teams/teams_module.h"
#include "net/receivers.h"
#include "protocol/messages/battle_teams.h"

using namespace GameUI;

// Messages from the lobby about battle teams.
namespace {
using namespace GameMsg;
namespace Event = BattleTeamEvent;
BattleTeamDataMgr& Teams() { return BattleTeamDataMgr::Instance(); }
BattleTeamMemberMgr& Members() { return BattleTeamMemberMgr::Instance(); }

// The win rate is a fraction: 3 wins in 4 battles give 0.75. The casts prevent integer division,
// which would give 0 there, and without battles the rate is 0 instead of a division by zero.
GoodAtHeroMsg MakeHeroRecord(int hero, int battles, int won) {
    return {hero, battles, battles ? float(won) / float(battles) : 0};
}

// Takes over what a record says about a member; updates only contain what has changed.
template <class Record> void TakeMember(const Record& record, TeamMemberMsg& member) {
    member.Update(record);
    // The Has flags tell a value of 0 that was sent from a field that was left out, so a level or
    // time is only overwritten when the record contains it.
    if (record.HasLevel) member.level = record.Level;
    if (record.HasLadderLevel) member.rankLevel = record.LadderLevel;
    // The first entry is the main position and the second the other one. A zero or a missing entry
    // keeps the old value: {0, 3} only changes secondPos, to 3.
    if (record.PosWay.size() > 0 && record.PosWay[0]) member.mainPos = record.PosWay[0];
    if (record.PosWay.size() > 1 && record.PosWay[1]) member.secondPos = record.PosWay[1];
    if (record.HasPunishTime) member.punishTime = record.PunishTime;
    if (record.HasForbidTime) member.forbidTime = record.ForbidTime;
    if (record.HasState) member.state = record.State;
    if (record.HasTime) member.time = record.Time;
    if (record.HasAllowWatch) member.allowWatch = record.AllowWatch;
    if (record.HasMaxLadderLevel) member.maxLadderLevel = record.MaxLadderLevel;
    if (record.HasLadderStatusFlag) member.ladderStatus = record.LadderStatusFlag;
    if (record.HasLastLogout) member.lastLogout = record.LastLogout;
}

// Builds a complete member from a record. The role is set here and not in TakeMember, because
// OnMemberChanges treats a record with a title as a change of role alone.
template <class Record> TeamMemberMsg MemberOf(const Record& record) {
    TeamMemberMsg member;
    member.roleID = *record.Uid;
    member.memberStatus = record.Title;
    TakeMember(record, member);
    for (const auto& hero : record.OftenUseHero)
        member.goodAtHeroMsg.push_back(MakeHeroRecord(hero.HeroId, hero.TotalTimes, hero.WinTimes));
    // Decided at compile time: only record types with TotalTimes are sorted and get totals. The
    // order is by battles and then by win rate, both descending, so 20 battles at 0.6 come before
    // 20 at 0.5, and those before 5 at 1.0.
    if constexpr (requires { record.TotalTimes; }) {   // the heroes of a new member are already sorted
        std::ranges::stable_sort(member.goodAtHeroMsg, std::greater(),
                                 [](const auto& hero) { return std::pair(hero.battleCount, hero.winRate); });
        // The totals cover all heroes, so the record has hero 0.
        member.resultMsg = MakeHeroRecord(0, record.TotalTimes, record.WinTimes);
    }
    return member;
}

// ---- Responses

// The lobby repeats it after a lost connection. Open screens keep what they show of the same team.
void OnOwnTeam(const QueryBattleTeamResponse& answer) {
    // The old id is copied before anything is cleared, as it is still needed to tell whether the
    // player had a team. An empty new id stands for having none.
    const std::string lastTeam = Teams().TeamID(),
                      newTeam = answer.IsHaveTeam == 1 ? *answer.TeamInfo.BattleTeamId : "";
    // Clearing also drops members, applications and tournament data, so it only happens when the
    // team differs. It has to come before the new team is created, which it would otherwise erase.
    if (newTeam != lastTeam) Teams().ClearBattleTeamInfo();
    if (newTeam.empty()) {
        // Nobody knows by now why the player has left it.
        if (!lastTeam.empty()) Raise(Event::LOBBYBATTLETEAM_BUSINESS_LEAVETEAM, TeamLeaveType());
        return;
    }
    // The base info is built from scratch even for the same team, so a positive number of
    // applications in the answer counts as a rise from 0.
    BattleTeamBaseInfo team;
    team.TakeInfo(answer.TeamInfo);
    team.SetStatus(answer.SelfInfo.Title);
    Teams().CreateBattleTeamInfo(team);
}

void OnMembers(const QueryMyBattleTeamMembersResponse& answer) {
    // The answer is the whole list, so members that are no longer in it must go.
    Members().Clear();
    for (const auto& record : answer.List) Members().AddTeamMember(MemberOf(record));
    Raise(Event::LOBBYBATTLETEAM_MEMBERNUMUPDATE);
}

void OnOtherTeam(const QueryOtherBattleTeamResponse& answer) {
    // The team is dissolved, or a computer team.
    if (answer.IsHaveTeam != 1) return Window::Hint("Team.NotShown");
    if (answer.HasTeamInfo) {
        auto& shown = Teams().TempTeamInfo;
        shown.BaseTeamInfo.TakeInfo(answer.TeamInfo);
        // TempTeamInfo is reused for each team that is viewed, so the members of the last one are
        // removed first.
        shown.Members.clear();
        for (const auto& record : answer.MemberInfo) shown.Members.push_back(MemberOf(record));
    }
    Raise(Event::LOBBYBATTLETEAM_BUSINESS_OTHERTEAM);
}

// Nothing is stored about the new team here; that is done by OnOwnTeam and OnJoined.
void OnCreated(const CreateBattleTeamResponse&) {
    RecruitDataMgr::Instance().Clear();
    Raise(Event::LOBBYBATTLETEAM_CREATESUCCESS);
}

void OnDismissed(const DissmissBattleTeamResponse&) {
    // Cleared before the event, so that its listeners already find the player without a team.
    Teams().ClearBattleTeamInfo();
    Raise(Event::LOBBYBATTLETEAM_DISSMISSSUCCESS);
}

// The answer doesn't tell an invitation from a recommendation, so the hint relies on
// wasRecommended, which was set when the player accepted. An empty team id means that there is no
// team to enter yet.
void OnAgreed(const AgreeInvitationOfJoinTeamResponse& answer) {
    Raise(LobbyEvent::LOBBY_INVITATION_TAKEN);
    if (answer.BattleTeamId->empty() && Teams().wasRecommended) Window::Hint("Lobby.Legion.ChatApply");
}

// ---- Pushes

void OnInvitation(const PushTeamInviteToJoinTeam& push) {
    const auto& info = push.Info;
    const bool isRecommendation = info.RecTitle == TeamMemberStatus::Member;
    const auto invitation = make<CommunityInvitation>();
    // The id depends on the inviter alone, so a second invitation from the same player has the
    // same one.
    invitation->id = *info.RecId + " team";
    invitation->name = *info.RecName;
    // Only the displayed text is filtered and stripped of marks. The answer below returns the text
    // as it was received.
    const std::string message = WithoutTextMarks(SensitiveWord::Instance().FilterString(*info.RecContent));
    invitation->text = LocalText(isRecommendation ? "BattleTeam_JoinTeamRecommentAlertMsg"
                                                  : "BattleTeam_JoinTeamInvitationAlertMsg",
                                 *info.RecName, *info.Name, message.empty() ? "" : "\n" + message);
    // The player answers long after this handler has returned, so the callback owns copies of the
    // strings instead of referring to the push.
    invitation->answer = [isRecommendation, team = *info.BattleTeamId, inviter = *info.RecId,
                          text = *info.RecContent](bool accepts) {
        // Set before the request is sent, because OnAgreed reads it when the response comes. A
        // refusal leaves it alone.
        if (accepts) Teams().wasRecommended = isRecommendation;
        BattleTeamMsgMgr::SendResponseInviteJoinMsgToServer(accepts, team, inviter, text);
    };
    UserMessageDataMgr::ShowWhenFree(invitation);
}

void OnMemberChanges(const PushBattleTeamMemberInfoUpdate& push) {
    // Without a loaded list there is nobody to update; OnMembers later brings everyone with
    // current values.
    if (Members().MemberList().empty() || push.MemberInfo.empty()) return;
    std::vector<std::string> uids;
    bool states = false;
    for (const auto& record : push.MemberInfo) {
        uids.push_back(*record.Uid);
        TeamMemberMsg* const member = Members().GetTeamMember(*record.Uid);
        // A record with a title only changes the role, and one without it carries other changes.
        // One record of the second kind is enough for the state event, which then lists the ids of
        // all records, including those that only changed a role.
        states |= !record.HasTitle;
        if (member && record.HasTitle)
            member->memberStatus = record.Title;
        else if (member)
            TakeMember(record, *member);
        if (!record.HasTitle && record.HasPosWay) Raise(Event::LOBBY_BATTLETEAM_MEMBERCHANGEPOSSUCCESS);
    }
    Raise(Event::LOBBYBATTLETEAM_MEMBERINFOUPDATEANDLIST, uids);
    if (states) Raise(Event::LOBBYBATTLETEAM_MEMBERSTATE_UPDATE, uids);
}

void OnNewMembers(const PushBattleTeamJoinMember& push) {
    // AddTeamMember replaces a member with the same id, so a repeated push creates no duplicates.
    for (const auto& record : push.MemberInfo) Members().AddTeamMember(MemberOf(record));
    Raise(Event::LOBBYBATTLETEAM_MEMBERNUMUPDATE);
}

void OnMembersLeft(const PushBattleTeamLeaveMember& push) {
    for (const auto& record : push.MemberInfo) Members().RemoveTeamMember(*record.Uid);
    Raise(Event::LOBBYBATTLETEAM_MEMBERNUMUPDATE);
}

void OnTeamChanges(const PushTeamInfoUpdate& push) {
    BattleTeamBaseInfo* const team = Teams().TeamBaseInfo();
    if (!team) return;
    const auto& info = push.TeamInfo;
    // TakeInfo would also take an id from the message. The stored id is put back, because
    // OnOwnTeam compares it to decide whether the player has changed teams.
    const std::string id = team->TeamID;
    team->TakeInfo(info);
    team->TeamID = id;
    // Each part has its own event, raised after all fields are stored, so a screen only refreshes
    // what has changed.
    if (info.HasAnnouncement) Raise(Event::LOBBYBATTLETEAM_UPDATEBASEINFO_DEC);
    if (info.HasMedal) Raise(Event::LOBBYBATTLETEAM_UPDATEBASEINFO_MEDAL);
    if (info.HasName || info.HasNameAbbr) Raise(Event::LOBBYBATTLETEAM_UPDATEBASEINFO_NAME);
    if (info.HasApplyNum) Raise(Event::LOBBYBATTLETEAM_REFRESHREDPOINT);
}

void OnOwnTitle(const PushTeamSelfInfoUpdate& push) {
    BattleTeamBaseInfo* const team = Teams().TeamBaseInfo();
    if (!team) return;
    const TeamMemberStatus status = push.SelfInfo.Title, last = team->Status();
    // Managers who become ordinary members lose the management screens. The old status is needed
    // for this and for the hint, so SetStatus comes later.
    if (status == TeamMemberStatus::Member && last != status) Raise(Event::LOBBYBATTLETEAM_BUSINESS_BEMEMBER);
    if (last != status && last != TeamMemberStatus::Captain)   // captains who hand over the team already know
        Window::Hint(status == TeamMemberStatus::Captain       ? "BattleTeam_IsCaptain"
                     : status == TeamMemberStatus::ViceCaptain ? "BattleTeam_IsViceCaptain"
                                                               : "BattleTeam_IsMember");
    // This also marks the applications as unread, so the red point is refreshed afterwards.
    team->SetStatus(status);
    Raise(Event::LOBBYBATTLETEAM_SWITCHSTATUS);
    Raise(Event::LOBBYBATTLETEAM_REFRESHREDPOINT);
}

void OnJoined(const PushBattleTeamJoinTeam& push) {
    BattleTeamBaseInfo team;
    team.TakeInfo(push.TeamInfo);
    team.SetStatus(push.SelfInfo.Title);
    // OnJoinTeam checks the stored status, so the team must exist before the event is raised.
    Teams().CreateBattleTeamInfo(team);
    Raise(Event::LOBBYBATTLETEAM_BUSINESS_JOIN);
}

void OnLeft(const PushBattleTeamLeaveTeam& push) {
    Teams().ClearBattleTeamInfo();
    Raise(Event::LOBBYBATTLETEAM_BUSINESS_LEAVETEAM, push.Info.Type);
}

// Responses with nothing but Hint change no team data here: new roles, positions and departures
// are taken from the pushes further down, which also reach the other members.
constexpr Receiver receivers[] = {
    Receive<QueryBattleTeamResponse>().Hint().Call<OnOwnTeam>(),
    Receive<QueryMyBattleTeamMembersResponse>().Hint().Call<OnMembers>(),
    Receive<QueryOtherBattleTeamResponse>().DropOutdated().Hint().Call<OnOtherTeam>(),
    Receive<CreateBattleTeamResponse>().Hint().Call<OnCreated>(),
    Receive<ChangeBattleTeamDecResponse>().Hint().Raise(Event::LOBBY_BATTLETEAM_DECCHANGESUCCESS),
    Receive<DissmissBattleTeamResponse>().Hint().Call<OnDismissed>(),
    Receive<QuiteBattleTeamResponse>().Hint(),
    Receive<HireMemberToViceCaptainResponse>().Hint(),
    Receive<FireMemberFromViceCaptainResponse>().Hint(),
    Receive<TransferCaptainResponse>().Hint(),
    Receive<KickMemberFromTeamResponse>().Hint(),
    Receive<SetMemberPosWayResponse>().Hint(),
    Receive<QueryInviteUserStatusResponse>().Hint().RaiseMessage(Event::LOBBYBATTLETEAM_INVITEUSERSTATUS),
    Receive<InviteFriendToJoinTeamResponse>().Hint().Raise(Event::LOBBYBATTLETEAM_INVITEFRIEND_SUCCESS),
    Receive<AgreeInvitationOfJoinTeamResponse>().Hint().Call<OnAgreed>(),
    Receive<RefuseInvitationOfJoinTeamResponse>().Hint(),

    Receive<PushBattleTeamMemberInfoUpdate>().Call<OnMemberChanges>(),
    Receive<PushBattleTeamJoinMember>().Call<OnNewMembers>(),
    Receive<PushBattleTeamLeaveMember>().Call<OnMembersLeft>(),
    Receive<PushTeamInfoUpdate>().Call<OnTeamChanges>(),
    Receive<PushTeamSelfInfoUpdate>().Call<OnOwnTitle>(),
    Receive<PushBattleTeamJoinTeam>().Call<OnJoined>(),
    Receive<PushBattleTeamLeaveTeam>().Call<OnLeft>(),
    Receive<PushTeamInviteToJoinTeam>().Call<OnInvitation>(),
};
}   // namespace

// The table is a constant with static lifetime, so the span stays valid for the whole run.
std::span<const Receiver> TeamMessages() { return receivers; }
