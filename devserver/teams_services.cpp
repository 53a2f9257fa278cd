/*
 * Answers the clients' requests about battle teams: who is in them, founding, quitting,
 * dissolving, titles, positions and invitations. A handler typically looks up the caller's
 * membership in the database, checks what their title allows, changes the rows and then pushes the
 * news to those concerned. Membership isn't cached here, so a push to a team reaches whoever has a
 * row at that moment, and the order of writes and pushes matters. Founding a team and accepting a
 * leader's invitation both end in Join; quitting, removal and dissolution end in Leave. These two
 * also keep invitations, applications and tournaments in step. The table of services at the end
 * binds the handlers to their messages.
 */
#include "base/numbers.h"
#include "base/player_text.h"
#include "base/system_time.h"
#include "devserver/friends.h"
#include "devserver/goods.h"
#include "devserver/mail.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "devserver/tables.h"
#include "devserver/teams.h"
#include "protocol/messages/battle_teams.h"

// Battle teams: founding, joining and leaving them, and what each member may do.
namespace DevServer {
namespace Teams {
// The role is the primary key of teamMembers, so there is at most one row: a player is in one team
// or in none. Without a row, the result is empty.
std::optional<Member> MemberOf(World& world, Role role) {
    Rows row = world.database.Query("SELECT team, title FROM teamMembers WHERE role = ?", role);
    if (!row.Next()) return {};
    return Member{row.Number(0), Title(row.Number(1))};
}

// Titles sort as numbers, so the captain (1) comes first, then vice captains (2) and members (3),
// each group by the time of joining. The result is a copy, so callers may delete rows while they
// go through it, as Dissolve does.
std::vector<Role> MembersOf(World& world, Team team) {
    std::vector<Role> members;
    for (Rows row =
             world.database.Query("SELECT role FROM teamMembers WHERE team = ? ORDER BY title, time", team);
         row.Next();)
        members.push_back(row.Number(0));
    return members;
}

// Reaches everybody who has a row now, including the player who caused the push. Whoever shouldn't
// get it must be deleted before the call.
void Tell(World& world, Team team, const GameMsg::LobbyPush& push) {
    for (const Role member : MembersOf(world, team)) Push(world, member, push);
}

static const Table<std::string> rules("configs/Item/RankData/RankConfig.json", "rankConfig.lstParams");

// The rule's number is its key in the table. A value that isn't a number counts as 0, which lifts
// a minimum such as the level, but makes every team full if it is the member limit.
int Limit(Rule rule) { return ParseNumber<int>(rules->at(int(rule))).value_or(0); }

// Counts rows without looking at `expires`, so a hero counts for as long as its row exists.
int HeroCountOf(World& world, Role role) {
    return Number(world.database.Query("SELECT count(*) FROM owned WHERE role = ? AND kind = ?", role,
                                       int(GoodsKind::Hero)));
}

}   // namespace Teams

namespace {
using namespace AnswerCode;
using namespace GameMsg;
namespace Id = ELobbyMsgProto;
using namespace Teams;

// The highest position that Place accepts. It accepts 0 too, which is the default of both columns.
constexpr int positions = 5;

// The condition for founding a team as well as for joining one. An unknown player fails it before
// the level is read.
bool MayHaveTeam(World& world, Role role) {
    const auto player = FindPlayer(world.database, role);
    return player && player->level >= Limit(Rule::BattleTeamLevelLimit) &&
           HeroCountOf(world, role) >= Limit(Rule::BattleTeamHeroLimit);
}

// Another member of the same team.
std::optional<Role> Mate(World& world, Team team, std::string_view uid) {
    // The id comes from the client, so it may belong to nobody, to a player without a team or to a
    // member of another team; all of these give an empty result. The asking player isn't excluded,
    // so callers for whom that matters must compare, as HandOver and Remove do.
    const auto player = FindPlayer(world.database, uid);
    const auto member = player ? MemberOf(world, player->id) : std::nullopt;
    return member && member->team == team ? std::optional(player->id) : std::nullopt;
}

// ---- Messages about teams and their members

template <class Info> void DescribeTeam(World& world, Team team, Info& info) {
    // The captain isn't stored with the team but found among its members by title 1. If the team
    // doesn't exist, `info` stays as it was.
    Rows row = world.database.Query(
        "SELECT medal, name, short, announcement, (SELECT role FROM teamMembers WHERE team = teams.id AND "
        "title = 1) FROM teams WHERE id = ?",
        team);
    if (!row.Next()) return;
    info.BattleTeamId = std::to_string(team);
    info.Name = row.Text(1);
    info.NameAbbr = row.Text(2);
    // Several message types share this function. Those without a medal get just the id and the two
    // names.
    if constexpr (requires { info.Medal; }) {
        info.Medal = int(row.Number(0));
        info.Announcement = row.Text(3);
        info.Captain = row.Text(4);
    }
}

template <class Record> void DescribeMember(World& world, Role role, Record& record) {
    Database& data = world.database;
    if (const auto player = FindPlayer(data, role)) Describe(*player, record);
    DescribeState(world, role, record);
    Rows row = data.Query(
        "SELECT title, mainPosition, secondPosition, battles, won FROM teamMembers WHERE role = ?", role);
    if (row.Next()) {
        record.Title = Title(row.Number(0));
        record.PosWay = {int(row.Number(1)), int(row.Number(2))};
        // Not every record type has these counts, so they are filled in only where the type has
        // them.
        if constexpr (requires { record.TotalTimes; }) {
            record.TotalTimes = int(row.Number(3));
            record.WinTimes = int(row.Number(4));
        }
    }
    // The three heroes played most, and among equals those with more wins: 10 battles with 4 wins
    // come before 10 with 3, and both before 9 with 9.
    for (Rows hero =
             data.Query("SELECT hero, count(*), total(won) FROM fought WHERE role = ? GROUP BY hero ORDER "
                        "BY count(*) DESC, total(won) DESC LIMIT 3",
                        role);
         hero.Next();) {
        auto& entry = record.OftenUseHero.emplace_back();
        hero.Into(entry.HeroId, entry.TotalTimes, entry.WinTimes);
    }
}

// Stores the title and announces it twice: to the player as their own title, and to the whole team
// as a change of one member. The second record has just the id and the title filled in. Permission
// is up to the caller.
void TellTitle(World& world, Team team, Role role, Title title) {
    world.database.Do("UPDATE teamMembers SET title = ? WHERE role = ?", int(title), role);
    PushTeamSelfInfoUpdate selfPush;
    selfPush.SelfInfo.Title = title;
    Push(world, role, selfPush);
    PushBattleTeamMemberInfoUpdate push;
    auto& record = push.MemberInfo.emplace_back();
    record.Uid = std::to_string(role);
    record.Title = title;
    Tell(world, team, push);
}

Code QueryOwn(World& world, Connection& client, const QueryBattleTeamRequest&,
              QueryBattleTeamResponse& answer) {
    // Having no team is not an error: the answer then keeps its defaults and the code is still
    // Done.
    if (const auto member = MemberOf(world, *client.role)) {
        answer.IsHaveTeam = 1;
        DescribeTeam(world, member->team, answer.TeamInfo);
        answer.SelfInfo.Title = member->title;
        answer.TeamInfo.ApplyNum = ApplyCount(world, member->team);
    }
    return Done;
}

template <class List> void DescribeMembers(World& world, Team team, List& list) {
    // Keeps the order of MembersOf, so the captain is first in the list.
    for (const Role role : MembersOf(world, team)) DescribeMember(world, role, list.emplace_back());
}

Code QueryMembers(World& world, Connection& client, const QueryMyBattleTeamMembersRequest&,
                  QueryMyBattleTeamMembersResponse& answer) {
    if (const auto member = MemberOf(world, *client.role)) DescribeMembers(world, member->team, answer.List);
    return Done;
}

Code QueryOther(World& world, Connection&, const QueryOtherBattleTeamRequest& request,
                QueryOtherBattleTeamResponse& answer) {
    // Ids are compared as text, so the client's text needs no parsing: for team 7, neither "007"
    // nor "7x" matches. An unknown id is answered with Done and without a team.
    Rows row = world.database.Query("SELECT id FROM teams WHERE CAST(id AS TEXT) = ?", *request.BattleTeamId);
    if (!row.Next()) return Done;
    answer.IsHaveTeam = 1;
    DescribeTeam(world, row.Number(0), answer.TeamInfo);
    DescribeMembers(world, row.Number(0), answer.MemberInfo);
    return Done;
}
}   // namespace

// ---- Joining and leaving

Code Teams::WhyNotJoin(World& world, Team team, Role role) {
    // Returns Done if nothing stands in the way. The count is taken before the player is added, so
    // with a limit of 5, a team of 4 still accepts somebody and a team of 5 is full.
    if (MemberOf(world, role)) return InBattleTeam;
    if (!MayHaveTeam(world, role)) return Refused;
    return int(MembersOf(world, team).size()) < Limit(Rule::BattleTeamMemberLimit) ? Done : TeamIsFull;
}

// Checks nothing itself. Callers must have made sure that the player has no team and may join,
// since a second row for the same role would violate the primary key.
void Teams::Join(World& world, Team team, Role role, Title title) {
    PushBattleTeamJoinMember push;
    world.database.Do("INSERT INTO teamMembers (role, team, title, time) VALUES (?, ?, ?, ?)", role, team,
                      int(title), SystemTime::UtcSeconds());
    // Invitations from all teams go, not just from this one, because a member can't accept any of
    // them.
    world.database.Do("DELETE FROM teamInvitations WHERE role = ?", role);
    std::vector<Team> appliedTeams;   // teams to which the player had applied
    // Applications to all teams are withdrawn as well. The teams are collected first, so that the
    // deletion is finished before TellApplyCount runs for each of them.
    for (Rows row = world.database.Query("DELETE FROM teamApplications WHERE role = ? RETURNING team", role);
         row.Next();)
        appliedTeams.push_back(row.Number(0));
    for (const Team other : appliedTeams) TellApplyCount(world, other);
    PushBattleTeamJoinTeam selfPush;
    DescribeTeam(world, team, selfPush.TeamInfo);
    selfPush.TeamInfo.ApplyNum = ApplyCount(world, team);
    selfPush.SelfInfo.Title = title;
    Push(world, role, selfPush);
    world.cups.Tell(role);
    // The same push serves twice. The new member gets the whole list, which includes themselves
    // because their row was inserted above.
    DescribeMembers(world, team, push.MemberInfo);
    Push(world, role, push);
    // The others know the team already, so their push has only the new member. Without clearing,
    // they would get the whole list again.
    push.MemberInfo.clear();
    DescribeMember(world, role, push.MemberInfo.emplace_back());
    for (const Role mate : MembersOf(world, team))
        if (mate != role) Push(world, mate, push);
    world.cups.CallAgain(role);
}

namespace {
// Doesn't check who may leave. Callers must see to it that a captain goes only when the whole team
// is dissolved.
void Leave(World& world, Team team, Role role, TeamLeaveType reason) {
    // The row goes first, so that Tell below no longer reaches the player, who gets a push of
    // their own instead.
    world.database.Do("DELETE FROM teamMembers WHERE role = ?", role);
    PushBattleTeamLeaveTeam selfPush;
    selfPush.Info.BattleTeamId = std::to_string(team);
    selfPush.Info.Type = reason;
    Push(world, role, selfPush);
    world.cups.RemoveFromGathering(role);
    world.cups.Tell(role);
    PushBattleTeamLeaveMember push;
    push.MemberInfo.emplace_back().Uid = std::to_string(role);
    // When a team is dissolved, each member gets their own push, so the departures of the others
    // needn't be announced.
    if (reason != TeamLeaveType::Dissolved) Tell(world, team, push);
}

Code Create(World& world, Connection& client, const CreateBattleTeamRequest& request,
            CreateBattleTeamResponse&) {
    const Role role = *client.role;
    Database& data = world.database;
    if (MemberOf(world, role)) return InBattleTeam;
    if (!MayHaveTeam(world, role)) return Refused;
    // A name that IsName rejects gets the same code as one that is in use.
    if (!IsName(*request.Name, 16) || !IsName(*request.NameAbbr, 4)) return NameTaken;
    // Both columns ignore the case of ASCII letters, so "Wolves" is taken if there is a team
    // "wolves". The check comes before the insertion, which would violate the unique columns.
    if (Cups::IsComputerTeam(*request.NameAbbr) ||
        data.Query("SELECT 1 FROM teams WHERE name = ? OR short = ?", *request.Name, *request.NameAbbr)
            .Next())
        return NameTaken;
    // Payment is the last condition, so a request that is refused for another reason costs
    // nothing.
    if (!Take(world, role, {GoodsKind::Diamonds, 0, Limit(Rule::BattleTeamCreateCost)})) return NoDiamonds;
    data.Do("INSERT INTO teams (name, short, medal) VALUES (?, ?, ?)", *request.Name, *request.NameAbbr,
            request.Medal);
    // The id of the new team is read before Join starts, because Join inserts a row of its own.
    Join(world, data.LastId(), role, Title::Captain);
    return Done;
}

Code Quit(World& world, Connection& client, const QuiteBattleTeamRequest& request, QuiteBattleTeamResponse&) {
    const auto member = Asking(world, *client.role, request);
    if (!member) return Done;   // the player was already removed
    // A captain must first hand over the title or else dissolve the team, so that no team is left
    // without one.
    if (member->title == Title::Captain) return CaptainStays;
    Leave(world, member->team, *client.role, TeamLeaveType::Left);
    return Done;
}

Code Dissolve(World& world, Connection& client, const DissmissBattleTeamRequst& request,
              DissmissBattleTeamResponse&) {
    const auto [member, code] = CheckLeader(world, *client.role, request, Title::Captain);
    if (!member) return code;
    // Members go before the team, because their rows refer to it without a cascade. MembersOf has
    // returned a copy, so deleting rows doesn't disturb the loop.
    for (const Role role : MembersOf(world, member->team))
        Leave(world, member->team, role, TeamLeaveType::Dissolved);
    world.cups.SignUp(member->team, false);
    // Has to run before the team is deleted, since the applications are declared to vanish
    // together with it.
    RefuseApplications(world, member->team);
    world.database.Do("DELETE FROM teams WHERE id = ?", member->team);
    return Done;
}

Code Remove(World& world, Connection& client, const KickMemberFromTeamRequest& request,
            KickMemberFromTeamResponse&) {
    const auto [member, code] = CheckLeader(world, *client.role, request);
    if (!member) return code;
    const auto target = Mate(world, member->team, *request.TargetId);
    if (!target) return Done;   // the member has already left
    // Lower numbers rank higher, and only those below oneself can be removed. A vice captain (2)
    // can remove a member (3), but neither another vice captain nor the captain, and nobody can
    // remove themselves. Mate has just found the membership, so there is a value to read.
    if (MemberOf(world, *target)->title <= member->title) return OnlyLeaders;
    Leave(world, member->team, *target, TeamLeaveType::Removed);
    return Done;
}

// ---- What captains can do

Code Declare(World& world, Connection& client, const ChangeBattleTeamDecRequest& request,
             ChangeBattleTeamDecResponse&) {
    const auto [member, code] = CheckLeader(world, *client.role, request);
    if (!member) return code;
    // An empty text is stored too, and so deletes the announcement.
    world.database.Do("UPDATE teams SET announcement = ? WHERE id = ?", *request.Content, member->team);
    PushTeamInfoUpdate push;
    push.TeamInfo.Announcement = *request.Content;
    push.TeamInfo.HasAnnouncement = true;   // set even if empty
    Tell(world, member->team, push);
    return Done;
}

// The captain gives the title `to` to a member who has the title `from`.
template <Title from, Title to, class Request, class Response>
Code Promote(World& world, Connection& client, const Request& request, Response&) {
    const auto [member, code] = CheckLeader(world, *client.role, request, Title::Captain);
    if (!member) return code;
    const auto target = Mate(world, member->team, *request.TargetId);
    if (!target) return NotMember;
    const Title title = MemberOf(world, *target)->title;
    // Repeating a request that has already succeeded is no error. Any other title is refused; this
    // includes the captain's own, so captains can't demote themselves here.
    if (title != from) return title == to ? Done : Refused;
    TellTitle(world, member->team, *target, to);
    return Done;
}

Code HandOver(World& world, Connection& client, const TransferCaptainRequest& request,
              TransferCaptainResponse&) {
    const auto [member, code] = CheckLeader(world, *client.role, request, Title::Captain);
    if (!member) return code;
    const auto target = Mate(world, member->team, *request.TargetId);
    // Mate also finds the captain, for whom there is nothing to hand over. That is Refused,
    // whereas an id from outside the team is NotMember.
    if (!target || *target == *client.role) return target ? Refused : NotMember;
    // The old captain steps down first, so there are never two rows with title 1, of which
    // DescribeTeam expects one. They become an ordinary member, even if the new captain was a vice
    // captain: titles 1 and 2 turn into 3 and 1.
    TellTitle(world, member->team, *client.role, Title::Member);
    TellTitle(world, member->team, *target, Title::Captain);
    return Done;
}

Code Place(World& world, Connection& client, const SetMemberPosWayRequest& request,
           SetMemberPosWayResponse&) {
    const auto isPosition = [](int position) { return position >= 0 && position <= positions; };
    // Exactly two numbers are needed, since both are read by index below. Each may be from 0 to 5,
    // and they may be equal.
    if (request.PosWay.size() != 2 || !std::ranges::all_of(request.PosWay, isPosition)) return Refused;
    const auto [member, code] = CheckLeader(world, *client.role, request);
    if (!member) return code;
    const auto target = Mate(world, member->team, *request.TargetId);
    if (!target) return NotMember;
    // Less strict than Remove: leaders can also place themselves and those of equal rank. For a
    // vice captain (2), just the captain (1) is out of reach.
    if (MemberOf(world, *target)->title < member->title) return OnlyLeaders;
    world.database.Do("UPDATE teamMembers SET mainPosition = ?, secondPosition = ? WHERE role = ?",
                      request.PosWay[0], request.PosWay[1], *target);
    PushBattleTeamMemberInfoUpdate push;
    auto& record = push.MemberInfo.emplace_back();
    record.Uid = *request.TargetId;
    record.PosWay = request.PosWay;
    Tell(world, member->team, push);
    return Done;
}

// ---- Invitations

Code QueryInvited(World& world, Connection&, const QueryInviteUserStatusRequest& request,
                  QueryInviteUserStatusResponse& answer) {
    // Unknown ids are skipped, so the answer can be shorter than the request. Each record repeats
    // its id, by which the client can match them.
    for (const MaybeText& uid : request.Uids) {
        const auto player = FindPlayer(world.database, *uid);
        if (!player) continue;
        auto& record = answer.List.emplace_back();
        record.Uid = *uid;
        record.IsInBattleTeam = MemberOf(world, player->id).has_value();
        record.TotalUnlockHero = HeroCountOf(world, player->id);
    }
    return Done;
}

Code Invite(World& world, Connection& client, const InviteFriendToJoinTeamRequest& request,
            InviteFriendToJoinTeamResponse&) {
    // The inviting member's title isn't checked here. It matters when the invitation is accepted:
    // see Agree.
    const auto member = Asking(world, *client.role, request);
    if (!member) return NoSuchTeam;
    PushTeamInviteToJoinTeam push;
    DescribeTeam(world, member->team, push.Info);
    push.Info.RecId = std::to_string(*client.role);
    push.Info.RecName = FindPlayer(world.database, *client.role)->name;
    push.Info.RecTitle = member->title;
    push.Info.RecContent = *request.RecContent;
    // Only the mail's text needs this version. The push and the mail's command carry the content
    // as it was written.
    std::string letter = WithoutTextMarks(*request.RecContent);
    std::erase(letter, '\t');   // tabs separate the parameters of a text
    bool anyInvited = false, anyTooEarly = false;
    for (const MaybeText& uid : request.Uids) {
        const auto player = FindPlayer(world.database, *uid);
        // Players who are unknown or already have a team are passed over without an error.
        if (!player || MemberOf(world, player->id)) continue;
        if (!world.invitations.Ask(Id::PushJoinTeamInvitation, *client.role, player->id)) {
            anyTooEarly = true;
            continue;
        }
        anyInvited = true;
        // Team, inviter and invited player together are the key, so inviting the same player again
        // leaves a single row.
        world.database.Do("INSERT OR IGNORE INTO teamInvitations (role, team, inviter) VALUES (?, ?, ?)",
                          player->id, member->team, *client.role);
        // Players who can't be asked now get a mail instead. Its command has the team, the inviter
        // and the letter, which are also the fields that Agree reads from its request.
        if (CanBeAsked(world, player->id))
            Push(world, player->id, push);
        else
            SendMail(world, player->id,
                     {.title = *push.Info.Name,
                      .content = "Told.Mail.TeamWants\t" + *push.Info.RecName + "\t" + letter,
                      .command = {"100", *push.Info.BattleTeamId, *push.Info.RecId, *push.Info.RecContent},
                      .box = Mail::BattleTeam});
    }
    // One success is enough: if two of three players were asked too recently and the third was
    // invited, the answer is Done. It is also Done if all were passed over as unknown or already
    // in a team.
    return anyTooEarly && !anyInvited ? AskedLately : Done;
}

// The membership of the inviting player, whom the request names. The invitation is then deleted.
template <class Request>
std::optional<Member> Inviter(World& world, Connection& client, const Request& request, bool agrees) {
    const auto inviter = FindPlayer(world.database, *request.RecId);
    const auto member = inviter ? MemberOf(world, inviter->id) : std::nullopt;
    // The inviter must still be in the team that the request names. If they have left or changed
    // teams since, the invitation doesn't count.
    if (!member || std::to_string(member->team) != *request.BattleTeamId) return {};
    // The deletion is also the check: without a matching row, the player wasn't invited by this
    // member. It also means that an invitation can be answered only once.
    const bool wasInvited =
        world.database.Do("DELETE FROM teamInvitations WHERE role = ? AND team = ? AND inviter = ?",
                          *client.role, member->team, inviter->id);
    world.invitations.Answer(Id::PushJoinTeamInvitation, inviter->id, *client.role, agrees);
    return wasInvited ? member : std::nullopt;
}

Code Agree(World& world, Connection& client, const AgreeInvitationOfJoinTeamRequest& request,
           AgreeInvitationOfJoinTeamResponse& answer) {
    const Role role = *client.role;
    // This uses up the invitation before the other checks. A player who is then refused, for
    // example because the team is full, needs a new one.
    const auto inviter = Inviter(world, client, request, true);
    if (MemberOf(world, role)) return InBattleTeam;
    if (!inviter) return NoSuchTeam;
    // Relies on Done being zero: any other code ends the request here.
    if (const Code code = WhyNotJoin(world, inviter->team, role)) return code;
    if (!inviter->Manages())   // invited by an ordinary member, the player only applies to the team
        return Apply(world, inviter->team, role, *request.RecId, *request.RecContent) ? Done : HasApplied;
    Join(world, inviter->team, role, Title::Member);
    DescribeTeam(world, inviter->team, answer);
    return Done;
}

Code Refuse(World& world, Connection& client, const RefuseInvitationOfJoinTeamRequest& request,
            RefuseInvitationOfJoinTeamResponse&) {
    const auto inviter = Inviter(world, client, request, false);
    if (!inviter) return NothingToDo;
    PushTeamInviteToJoinTeam team;
    DescribeTeam(world, inviter->team, team.Info);
    // Inviter has already found this player, so the lookup has a result.
    SendMail(world, FindPlayer(world.database, *request.RecId)->id,
             {.title = *team.Info.Name,
              .content = "Told.Mail.Refused\t" + FindPlayer(world.database, *client.role)->name,
              .box = Mail::BattleTeam});
    return Done;
}

// The handlers with maxNoteBytes are those whose requests contain a text written by a player: an
// announcement or a letter.
constexpr Service services[] = {
    On<QueryOwn>(),
    On<QueryMembers>(),
    On<QueryOther>(),
    On<Create>(),
    On<Quit>(),
    On<Dissolve>(),
    On<Remove>(),
    On<Declare, maxNoteBytes>(),
    On<Promote<Title::Member, Title::ViceCaptain, HireMemberToViceCaptainRequest,
               HireMemberToViceCaptainResponse>>(),
    On<Promote<Title::ViceCaptain, Title::Member, FireMemberFromViceCaptainRequest,
               FireMemberFromViceCaptainResponse>>(),
    On<HandOver>(),
    On<Place>(),
    On<QueryInvited>(),
    On<Invite, maxNoteBytes>(),
    On<Agree, maxNoteBytes>(),
    On<Refuse>(),
};
}   // namespace

// The table has static storage, so the span stays valid for as long as the program runs.
std::span<const Service> TeamsServices() { return services; }

// Sends the player's current details and state to their whole team, themselves included. Without a
// team, nothing happens.
void TellTeam(World& world, Role role) {
    const auto member = MemberOf(world, role);
    if (!member) return;
    PushBattleTeamMemberInfoUpdate push;
    auto& record = push.MemberInfo.emplace_back();
    if (const auto player = FindPlayer(world.database, role)) Describe(*player, record);
    DescribeState(world, role, record);
    // As with the announcement in Declare, these mark the values as set even if they are empty or
    // zero.
    record.HasState = record.HasSex = record.HasHeadgear = true;
    Tell(world, member->team, push);
}
}   // namespace DevServer
