/*
 * Lets leaders of battle teams publish a post and answer applications, and lets players look for
 * teams, apply, withdraw and write a letter. Both sides work on the rows of `teamApplications`;
 * whoever adds or removes some also has the team told the new count. The leader's services start
 * with CheckLeader() and then use the team it returns, while those for players look up the
 * requested id with Find(). An application is deleted before it is answered, so it can't be
 * answered twice. The lists of teams share DescribeTeams(), which expects rows of an id and a
 * number of members.
 */
#include "base/system_time.h"
#include "devserver/ladder.h"
#include "devserver/mail.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "devserver/teams.h"
#include "protocol/limits.h"
#include "protocol/messages/battle_teams.h"

// How battle teams and players without one find each other.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;
using namespace Teams;
constexpr int noticeFixedSeconds = 60;   // until a notice can be changed again

int LevelOf(World& world, Role role) { return Ladder::LevelOf(LadderOf(world.database, role).score); }

// ---- The team's side

Code QueryPost(World& world, Connection& client, const QueryBattleTeamRecruitRequest& request,
               QueryBattleTeamRecruitResponse& answer) {
    // Without a member, the code says why. What follows uses the member's team rather than the id
    // in the request, which is merely repeated in the answer.
    const auto [member, code] = CheckLeader(world, *client.role, request);
    if (!member) return code;
    Rows row = world.database.Query(
        "SELECT recruits, noticeFixed, wantedLevel, wantedPositions, notice FROM teams WHERE id = ?",
        member->team);
    row.Next();
    answer.BattleTeamId = *request.BattleTeamId;
    // Fields are filled in the order of the selected columns, so the two lists must be changed
    // together.
    row.Into(answer.SwitchFlag, answer.CdRecruit, answer.ReqLadderLevel, answer.ReqPosWay, answer.ReqExplain);
    return Done;
}

Code SetPost(World& world, Connection& client, const SetBattleTeamRecruitRequest& request,
             SetBattleTeamRecruitResponse& answer) {
    const auto [member, code] = CheckLeader(world, *client.role, request);
    if (!member) return code;
    // The end of the waiting time is stored, not its start: a post set at second 1000 holds 1060.
    answer.CdRecruit = int(SystemTime::UtcSeconds()) + noticeFixedSeconds;
    // Any switch value other than 1 closes the post. The wanted positions are joined into a single
    // column, by which QuerySorted() can sort.
    world.database.Do("UPDATE teams SET recruits = ?, noticeFixed = ?, wantedLevel = ?, wantedPositions = ?, "
                      "notice = ? WHERE id = ?",
                      request.SwitchFlag == 1, answer.CdRecruit, request.ReqLadderLevel,
                      JoinNumbers(request.ReqPosWay), *request.ReqExplain, member->team);
    return Done;
}

Code QueryApplications(World& world, Connection& client, const QueryBattleTeamApplyListRequest& request,
                       QueryBattleTeamApplyListResponse& answer) {
    const auto [member, code] = CheckLeader(world, *client.role, request);
    if (!member) return code;
    // Oldest first. An applicant who can't be found is left out of the list, but their row stays.
    for (Rows row = world.database.Query("SELECT role, time, letter, letterRead, recommender, otherLetter, "
                                         "otherLetterRead FROM teamApplications WHERE team = ? ORDER BY time",
                                         member->team);
         row.Next();) {
        const auto player = FindPlayer(world.database, row.Number(0));
        if (!player) continue;
        auto& record = answer.List.emplace_back();
        // The row supplies the ids, letters and marks; names and looks come from the player, so
        // they are current rather than those at the time of applying.
        row.Into(record.ReqId, record.Time, record.ReqContent, record.ReqState, record.RecId,
                 record.RecContent, record.RecState);
        record.ReqName = player->name;
        record.ReqLevel = player->level;
        record.ReqLadderLevel = LevelOf(world, player->id);
        record.ReqVipLev = player->vipLevel;
        record.ReqLookFace = player->lookFace;
        record.ReqCustomLookFace = player->customLookFace;
        record.ReqHeadFrame = player->headFrame;
        record.ReqSex = player->sex;
        record.ReqAuth = player->auth;
        record.ReqHeadgear = player->headgear;
        // The name stays at its default if the recommender can't be found.
        if (const auto other = FindPlayer(world.database, *record.RecId)) record.RecName = other->name;
    }
    return Done;
}

// A team that doesn't exist gives an empty name.
std::string NameOf(World& world, Team team) {
    Rows row = world.database.Query("SELECT name FROM teams WHERE id = ?", team);
    return row.Next() ? row.Text(0) : "";
}

// Removes the application from the list; none if it was withdrawn or answered.
std::optional<Role> TakeApplication(World& world, Team team, const MaybeText& uid) {
    // The number of deleted rows shows whether the application was still there. If two answers
    // arrive for it, just the first gets the applicant, and the other gets none.
    const auto player = FindPlayer(world.database, *uid);
    if (!player ||
        !world.database.Do("DELETE FROM teamApplications WHERE role = ? AND team = ?", player->id, team))
        return {};
    TellApplyCount(world, team);
    return player->id;
}

Code Accept(World& world, Connection& client, const AgreeApplyMsgRequest& request, AgreeApplyMsgResponse&) {
    const auto [member, code] = CheckLeader(world, *client.role, request);
    if (!member) return code;
    // From here on the application is gone, even if a reason against joining turns up next.
    const auto applicant = TakeApplication(world, member->team, request.TargetId);
    if (!applicant) return NoSuchApplicant;
    // Checked again although ApplyOrWithdraw() has done so, because things may have changed since
    // the player applied. A code of zero means that nothing is in the way.
    if (const Code why = WhyNotJoin(world, member->team, *applicant)) return why;
    Join(world, member->team, *applicant, Title::Member);
    TellApplicant(world, *applicant, Mail::BattleTeam, NameOf(world, member->team), true);
    return Done;
}

Code Refuse(World& world, Connection& client, const RefuseApplyMsgRequse& request, RefuseApplyMsgResponse&) {
    const auto [member, code] = CheckLeader(world, *client.role, request);
    if (!member) return code;
    // If the application is no longer there, the leader's wish is already met, so this still
    // succeeds.
    if (const auto applicant = TakeApplication(world, member->team, request.TargetId))
        TellApplicant(world, *applicant, Mail::BattleTeam, NameOf(world, member->team), false);
    return Done;
}

Code RefuseAll(World& world, Connection& client, const RefuseAllApplyMsgRequest& request,
               RefuseAllApplyMsgResponse&) {
    const auto [member, code] = CheckLeader(world, *client.role, request);
    if (!member) return code;
    RefuseApplications(world, member->team);
    // RefuseApplications() tells the applicants but not the team, so the new count is told here.
    TellApplyCount(world, member->team);
    return Done;
}

Code SetRead(World& world, Connection& client, const SetApplyContentStateRequest& request,
             SetApplyContentStateResponse& answer) {
    const auto [member, code] = CheckLeader(world, *client.role, request);
    const auto player = FindPlayer(world.database, *request.TargetId);
    // Covers two failures: without a member, CheckLeader()'s code is returned; with one, it is the
    // player who wasn't found.
    if (!member || !player) return member ? Refused : code;
    // Type 1 marks the applicant's own letter as read, any other type the recommender's. The row
    // may be gone by now; that isn't an error.
    world.database.Do(request.Type == 1
                          ? "UPDATE teamApplications SET letterRead = 1 WHERE role = ? AND team = ?"
                          : "UPDATE teamApplications SET otherLetterRead = 1 WHERE role = ? AND team = ?",
                      player->id, member->team);
    answer.TargetId = *request.TargetId;
    answer.Type = request.Type;
    return Done;
}

// ---- The player's side

std::optional<Team> Find(World& world, const MaybeText& id) {
    // Compares as text, so an id must be written exactly as the database would write it: "7" finds
    // team 7, while "07" and "7x" find none.
    Rows row = world.database.Query("SELECT id FROM teams WHERE CAST(id AS TEXT) = ?", *id);
    return row.Next() ? std::optional(row.Number(0)) : std::nullopt;
}

Code ApplyOrWithdraw(World& world, Connection& client, const ApplyBattleTeamRequest& request,
                     ApplyBattleTeamResponse& answer) {
    const Role role = *client.role;
    const auto team = Find(world, request.BattleTeamId);
    answer.BattleTeamId = *request.BattleTeamId;
    answer.Flag = request.Flag;
    // Any flag other than SignUp withdraws, and that succeeds even if the team or the application
    // doesn't exist.
    if (request.Flag != SignFlag::SignUp) {
        if (team &&
            world.database.Do("DELETE FROM teamApplications WHERE role = ? AND team = ?", role, *team))
            TellApplyCount(world, *team);   // otherwise it has been answered meanwhile
        return Done;
    }
    if (!team) return NoSuchTeam;
    // The inner count takes in the player's open applications to all teams, not just to this one.
    Rows post = world.database.Query("SELECT recruits, wantedLevel, (SELECT count(*) FROM teamApplications "
                                     "WHERE role = ?) FROM teams WHERE id = ?",
                                     role, *team);
    post.Next();
    // The order of these checks decides which reason the player sees if there are several.
    if (!post.Number(0)) return TeamTakesNobody;
    // A level equal to the wanted one is enough.
    if (LevelOf(world, role) < post.Number(1)) return RankTooLowForTeam;
    // The limit is the number that may be open at once: if it is 5, the fifth is accepted and the
    // sixth refused.
    if (post.Number(2) >= Limit(Rule::BattleTeamApplyLimit)) return Refused;
    if (const Code code = WhyNotJoin(world, *team, role)) return code;
    // False means that there is already an application to this team.
    return Apply(world, *team, role) ? Done : HasApplied;
}

Code Write(World& world, Connection& client, const CommitApplyContentRequest& request,
           CommitApplyContentResponse& answer) {
    const auto team = Find(world, request.BattleTeamId);
    if (!team) return NoSuchTeam;
    // Needs an existing application; if no row changes, there is none. A new text counts as unread
    // again, even if the leader has read the previous one.
    if (!world.database.Do(
            "UPDATE teamApplications SET letter = ?, letterRead = 0 WHERE role = ? AND team = ?",
            *request.ReqContent, *client.role, *team))
        return NoSuchApplicant;
    answer.BattleTeamId = *request.BattleTeamId;
    answer.ReqContent = *request.ReqContent;
    return Done;
}

// Each row has a team's id and its number of members.
template <class List> int DescribeTeams(World& world, Rows found, List& list) {
    // Counts the rows found, including teams skipped because their captain can't be found. The
    // callers compute offsets and recognize the last page from this, so the length of the list
    // wouldn't do.
    int count = 0;
    for (; found.Next(); ++count) {
        // The member with title 1 is taken as the captain.
        Rows row = world.database.Query("SELECT name, short, medal, recruits, wantedLevel, wantedPositions, "
                                        "notice, (SELECT role FROM teamMembers "
                                        "WHERE team = teams.id AND title = 1) FROM teams WHERE id = ?",
                                        found.Number(0));
        row.Next();
        const auto captain = FindPlayer(world.database, row.Number(7));
        if (!captain) continue;
        auto& team = list.emplace_back();
        found.Into(team.BattleTeamId, team.Num);
        // The last column, the captain's role, has been used above and has no field here.
        row.Into(team.Name, team.NameAbbr, team.Medal, team.SwitchFlag, team.ReqLadderLevel, team.ReqPosWay,
                 team.ReqExplain, std::ignore);
        team.CaptainName = captain->name;
        team.CaptainLevel = captain->level;
        team.CaptainLadderLevel = LevelOf(world, captain->id);
        team.CaptainVipLev = captain->vipLevel;
        team.CaptainLookFace = captain->lookFace;
        // The custom picture is passed on only if the player has chosen to show it instead of a
        // stock one.
        if (captain->lookFace == photoHead) team.CaptainCustomLookFace = captain->customLookFace;
        team.CaptainHeadFrame = captain->headFrame;
        team.CaptainSex = captain->sex;
        team.CaptainAuth = captain->auth;
        team.CaptainHeadgear = captain->headgear;
    }
    return count;
}
// A macro rather than a constant, so that the compiler can join it with the conditions that follow
// into one literal. The two columns are those that DescribeTeams() reads.
#define TEAMS "SELECT id, (SELECT count(*) FROM teamMembers WHERE team = teams.id) AS members FROM teams "

Code QueryApplied(World& world, Connection& client, const QueryMyApplyRecruitTeamRequest&,
                  QueryMyApplyRecruitTeamResponse& answer) {
    Database& data = world.database;
    const Role role = *client.role;
    DescribeTeams(world,
                  data.Query(TEAMS "WHERE id IN (SELECT team FROM teamApplications WHERE role = ?)", role),
                  answer.List);
    // DescribeTeams() knows nothing of applications, so the letters are added here. The team's id
    // is text in the message and is cast back for the comparison.
    for (auto& team : answer.List) {
        Rows letter = data.Query("SELECT letter, letterRead FROM teamApplications WHERE role = ? AND team = "
                                 "CAST(? AS INTEGER)",
                                 role, *team.BattleTeamId);
        letter.Next();
        letter.Into(team.ReqContent, team.ReqState);
    }
    return Done;
}

Code QuerySorted(World& world, Connection&, const QueryRecruitTeamBySortRequest& request,
                 QueryRecruitTeamBySortResponse& answer) {
    // In the sort number, the first digit selects the column and the second the direction: 21 is
    // the wanted level ascending, 22 descending. The id settles ties, so that successive pages
    // neither repeat nor miss teams while the data stays the same.
    constexpr struct {
        int sort;
        const char* query;
    } orders[] = {{11, TEAMS "WHERE recruits ORDER BY members, id LIMIT ? OFFSET ?"},
                  {12, TEAMS "WHERE recruits ORDER BY members DESC, id LIMIT ? OFFSET ?"},
                  {21, TEAMS "WHERE recruits ORDER BY wantedLevel, id LIMIT ? OFFSET ?"},
                  {22, TEAMS "WHERE recruits ORDER BY wantedLevel DESC, id LIMIT ? OFFSET ?"},
                  {31, TEAMS "WHERE recruits ORDER BY wantedPositions, id LIMIT ? OFFSET ?"},
                  {32, TEAMS "WHERE recruits ORDER BY wantedPositions DESC, id LIMIT ? OFFSET ?"}};
    const auto* const order =
        std::ranges::find(orders, request.Sort, &std::remove_cvref_t<decltype(*orders)>::sort);
    // A count below 1 is refused too: SQLite takes a negative LIMIT as no limit at all.
    if (order == std::end(orders) || request.Count < 1) return Refused;
    const int count =
        DescribeTeams(world, world.database.Query(order->query, request.Count, request.Offset), answer.List);
    // The offset for the next page: 10 teams found from offset 20 give 30.
    answer.Offset = request.Offset + count;
    // A page that isn't full is the last. If the last one happens to be full, the next request
    // finds 0 teams and reports the end.
    return count < request.Count ? Code(QueryRecruitTeamBySortResponse::LastSortedPage) : Done;
}

Code Search(World& world, Connection&, const QuerySearchRecruitTeamRequest& request,
            QuerySearchRecruitTeamResponse& answer) {
    if (request.Count < 1) return Refused;
    // Finds the text anywhere in the name, but the short name must match as a whole; neither
    // depends on the case of ASCII letters.
    const int count = DescribeTeams(
        world,
        world.database.Query(
            TEAMS "WHERE recruits AND (instr(lower(name), lower(?1)) OR short = ?1 COLLATE NOCASE) "
                  "ORDER BY id LIMIT ?2 OFFSET ?3",
            *request.Name, request.Count, request.Offset),
        answer.List);
    answer.Offset = request.Offset + count;
    return count < request.Count ? Code(QuerySearchRecruitTeamResponse::LastFoundPage) : Done;
}

constexpr Service services[] = {
    On<QueryPost>(),
    On<SetPost, maxNoteBytes>(),
    On<QueryApplications>(),
    On<Accept>(),
    On<Refuse>(),
    On<RefuseAll>(),
    On<SetRead>(),
    On<ApplyOrWithdraw>(),
    On<Write, maxNoteBytes>(),
    On<QueryApplied>(),
    On<QuerySorted>(),
    On<Search>(),
};
}   // namespace

std::span<const Service> RecruitingServices() { return services; }

// A duplicate is ignored by the database and reported as false, and then the team isn't told, as
// its count hasn't changed.
bool Teams::Apply(World& world, Team team, Role role, std::string_view recommender, std::string_view letter) {
    const bool applied =
        world.database.Do("INSERT OR IGNORE INTO teamApplications (role, team, time, recommender, "
                          "otherLetter) VALUES (?, ?, ?, ?, ?)",
                          role, team, SystemTime::UtcSeconds(), recommender, letter);
    if (applied) TellApplyCount(world, team);
    return applied;
}

// Leaves it to the caller to tell the team its new count.
void Teams::RefuseApplications(World& world, Team team) {
    // Deleting and collecting is one statement, and it is finished before anybody is told, since
    // NameOf() queries the database again.
    std::vector<Role> applicants;
    for (Rows row = world.database.Query("DELETE FROM teamApplications WHERE team = ? RETURNING role", team);
         row.Next();)
        applicants.push_back(row.Number(0));
    for (const Role applicant : applicants)
        TellApplicant(world, applicant, Mail::BattleTeam, NameOf(world, team), false);
}

int Teams::ApplyCount(World& world, Team team) {
    return Number(world.database.Query("SELECT count(*) FROM teamApplications WHERE team = ?", team));
}

void Teams::TellApplyCount(World& world, Team team) {
    PushTeamInfoUpdate push;
    push.TeamInfo.ApplyNum = ApplyCount(world, team);
    push.TeamInfo.HasApplyNum = true;   // set even if 0
    Tell(world, team, push);
}
}   // namespace DevServer
