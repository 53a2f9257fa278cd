/*
 * Answers the client requests that change or list who is in a legion, and keeps the database rows
 * for members, applications and invitations in step with what the clients are told. Each handler
 * checks the caller's membership and rank first; those that add or remove a member then go through
 * Join or Leave, which write the rows, push the news and keep the log. A legion starts unformed
 * and becomes formed when a Join brings it to membersToFound members; Leave deletes it once no
 * human member remains. UpdateLegions, which isn't tied to a request, has computer players fill up
 * legions that are still being founded.
 */
#include "base/format.h"
#include "base/numbers.h"
#include "base/system_time.h"
#include "base/text.h"
#include "battleserver/line_up.h"
#include "devserver/calendar.h"
#include "devserver/friends.h"
#include "devserver/goods.h"
#include "devserver/heroes.h"
#include "devserver/ladder.h"
#include "devserver/legions.h"
#include "devserver/mail.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "protocol/limits.h"
#include "protocol/messages/legion_members.h"
#include "protocol/messages/legions.h"

// Who belongs to a legion: founding it, joining and leaving, applicants, and the members' ranks.
namespace DevServer {
using namespace AnswerCode;
using namespace GameMsg;
namespace Id = ELobbyMsgProto;

namespace {
// Both values also serve to work out a legion's age: Create stores only the deadline, so
// UpdateLegions derives the founding time from daysToFound. Changing daysToFound shifts that
// result for legions already being founded.
constexpr int helpDelaySeconds = 20, daysToFound = 2;   // until computer players help; days to found a legion

// Another member of the same legion.
std::optional<Player> Mate(World& world, const Membership& membership, const MaybeText& uid) {
    // An unknown player, one without a legion and one in another legion all give nullopt. The
    // caller's own id passes, so callers must rule that out themselves.
    const auto player = FindPlayer(world.database, *uid);
    const auto theirMembership = player ? MembershipOf(world.database, player->id) : std::nullopt;
    return theirMembership && theirMembership->legion == membership.legion ? player : std::nullopt;
}

// Gives an empty name if the legion no longer exists.
std::string NameOf(World& world, Legion legion) {
    Rows row = world.database.Query("SELECT name FROM legions WHERE id = ?", legion);
    return row.Next() ? row.Text(0) : "";
}

template <class M> void DescribeMember(World& world, const Player& player, M& message) {
    Describe(player, message);
    DescribeState(world, player.id, message);
    Rows row = world.database.Query("SELECT title, week, active, joined FROM legionMembers WHERE role = ?",
                                    player.id);
    // Without a membership row the message keeps its general player data, and title and activity
    // stay at their defaults.
    if (!row.Next()) return;
    message.Title = LegionJobType(row.Number(0));
    message.ThisWeekActiveness = row.Number(1);
    message.TotalActiveness = row.Number(2);
    // Not every message type used with this template has a JoinTime, so the field is filled only
    // where it exists.
    if constexpr (requires { message.JoinTime; }) message.JoinTime = int(row.Number(3));
}

// ---- Joining and leaving

void TellType(World& world, Role role, LegionType type) {
    // The chat follows the type: only a formed legion has one, so every other type, including that
    // of a legion being founded, sends the client out of the chat.
    PushLegionUpdate push;
    push.Type = type;
    push.HasType = true;
    Push(world, role, push);
    if (type == LegionType::Formed)
        Push(world, role, PushLegionChatJoin());
    else
        Push(world, role, PushLegionChatLeave());
}

// Sends the current total rather than a change, so telling a legion once too often does no harm.
// It must run after the rows have been changed.
void TellApplications(World& world, Legion legion) {
    PushLegionUpdate push;
    push.ApplyNew =
        Number(world.database.Query("SELECT count(*) FROM legionApplications WHERE legion = ?", legion));
    push.HasApplyNew = true;
    TellLegion(world, legion, push);
}

// Called after every join. The condition formed = 0 makes the UPDATE match only once in a legion's
// life, so later joins change no row and the founding is logged and announced a single time.
void FormIfComplete(World& world, Legion legion) {
    const std::vector<Role> members = MembersOf(world.database, legion);
    if (int(members.size()) < membersToFound ||
        !world.database.Do("UPDATE legions SET formed = 1 WHERE id = ? AND formed = 0", legion))
        return;
    Log(world, legion, "Told.Legion.Founded");
    for (const Role member : members) TellType(world, member, LegionType::Formed);
}

// Returns false if the legion is full.
bool Join(World& world, Legion legion, const Player& player, LegionJobType title) {
    // Doesn't check whether the player already has a legion; callers do that, or rely on a pending
    // application, since joining deletes all of those. The size is compared before the insert:
    // with room for 30, a legion of 29 takes one more and a legion of 30 refuses.
    Rows row = world.database.Query("SELECT level, formed FROM legions WHERE id = ?", legion);
    if (!row.Next() ||
        int(MembersOf(world.database, legion).size()) >= LegionLevelOf(row.Number(0)).maxMembers)
        return false;
    // Read before the insert, so it tells whether the legion was formed without this player. The
    // next line then drops the query before the writes begin.
    const bool formed = row.Number(1);
    row = {};
    world.database.Do(
        "INSERT INTO legionMembers (role, legion, title, joined, weekNumber) VALUES (?, ?, ?, ?, ?)",
        player.id, legion, int(title), SystemTime::UtcSeconds(), WeekCount());
    // The final condition matters: without it, a player who has no purse would get NULL in all
    // four columns, because the inner SELECT would find no row.
    world.database.Do(   // restores what they had when they left their last legion
        "UPDATE legionMembers SET (gold, signDay, refreshed, refreshDay) = (SELECT gold, signDay, refreshed, "
        "refreshDay FROM legionPurses AS purse WHERE purse.role = legionMembers.role) WHERE role IN "
        "(SELECT role FROM legionPurses WHERE role = ?)",
        player.id);
    // Legions whose number of applicants may change. A player who applied to 5, 7 and 9 and joins
    // 5 gets the list 5, 7, 9: the query excludes 5, so it isn't entered twice.
    std::vector<Legion> changedLegions{legion};
    for (Rows other = world.database.Query("DELETE FROM legionApplications WHERE role = ? AND legion != ? "
                                           "RETURNING legion",
                                           player.id, legion);
         other.Next();)
        changedLegions.push_back(other.Number(0));
    // Removes what is left, including the application to the joined legion. The purse goes only
    // now that it has been copied back; Leave writes a new one next time.
    for (const char* const statement :
         {"DELETE FROM legionApplications WHERE role = ?", "DELETE FROM legionInvitations WHERE role = ?",
          "DELETE FROM legionPurses WHERE role = ?"})
        world.database.Do(statement, player.id);
    PushLegionMemberAdd push;
    DescribeMember(world, player, push);
    TellLegion(world, legion, push, player.id);
    Log(world, legion, "Told.Legion.Came\t" + player.name);
    // In a legion that was already formed only the newcomer needs to learn the type. Otherwise
    // FormIfComplete tells everybody, the newcomer included, if this join completes the legion.
    if (formed) TellType(world, player.id, LegionType::Formed);
    // Comes after all deletions, so that each legion gets a count without this player's
    // application.
    for (const Legion each : changedLegions) TellApplications(world, each);
    FormIfComplete(world, legion);
    return true;
}

void Leave(World& world, Legion legion, const Player& player) {
    // The purse must be saved before the member's row is deleted, as it is copied from there.
    // Callers that empty a legion work from a list made beforehand, so the row may already be
    // gone; then nothing is copied and nothing deleted.
    world.database.Do("INSERT INTO legionPurses (role, gold, signDay, refreshed, refreshDay) SELECT role, "
                      "gold, signDay, refreshed, refreshDay FROM legionMembers WHERE role = ?",
                      player.id);
    world.database.Do("DELETE FROM legionMembers WHERE role = ?", player.id);
    TellType(world, player.id, LegionType::None);
    PushLegionMemberDel push;
    push.RoleId = std::to_string(player.id);
    TellLegion(world, legion, push);
    Log(world, legion, "Told.Legion.Left\t" + player.name);
    // The join with people leaves out the computer's members. If a human remains, the legion lives
    // on and only its activity is sent again; otherwise everything below is removed.
    if (world.database.Query("SELECT 1 FROM legionMembers JOIN people ON id = role WHERE legion = ?", legion)
            .Next())
        return TellActivity(world, legion);
    // The computer's members, who have helped to found it, don't keep it alive.
    world.database.Do("DELETE FROM legionMembers WHERE legion = ?", legion);
    // The rows that refer to the legion go first and the legion itself last, so none is left
    // pointing to a legion that is gone.
    world.database.Do("DELETE FROM legionApplications WHERE legion = ?", legion);
    world.database.Do("DELETE FROM legionInvitations WHERE legion = ?", legion);
    world.database.Do("DELETE FROM legionLog WHERE legion = ?", legion);
    world.database.Do("DELETE FROM legions WHERE id = ?", legion);
}

// Draws a name like those of computer players in matches; if all are taken, adds a number.
std::string UnusedName(World& world, std::string_view like) {
    constexpr int maxDraws = 20;
    // Each call starts from its own random seed, so several helpers of one founder don't all run
    // through the same series of names.
    Random random{std::uint64_t(RandomBelow(1'000'000))};
    for (int i = 0;; ++i) {
        std::string name = Combat::DrawName(BattleContent(), {}, like, random);
        // Draws 0 to 19 are tried as they are. From draw 20 on the number of the draw is appended,
        // such as 20 and then 21, so the candidates keep changing even if the same name is drawn
        // again.
        if (i >= maxDraws) name += std::to_string(i);
        if (!world.database.Query("SELECT 1 FROM roles WHERE name = ?", name).Next()) return name;
    }
}

// Players who are alone on this server can found a legion, too.
void AddSupporters(World& world, Legion legion) {
    // The first member serves as the model for the helpers' names. A legion without members, or
    // whose first member can't be found, gets no help because the loop doesn't start.
    const std::vector<Role> members = MembersOf(world.database, legion);
    const auto founder = members.empty() ? std::nullopt : FindPlayer(world.database, members.front());
    for (int i = 1; founder && i <= membersToFound; ++i) {
        // The account name depends only on the legion and the position, such as "legion 7 1" and
        // "legion 7 2" for legion 7. A repeated run therefore finds the accounts of the earlier
        // one instead of creating more.
        const std::string account = Format("legion {0} {1}", legion, i);
        // Counted anew in each round because Join below adds members. With three members missing,
        // the loop ends after three successful joins, though it may have to pass over some
        // accounts.
        if (int(MembersOf(world.database, legion).size()) >= membersToFound) return;
        world.database.Do("INSERT OR IGNORE INTO accounts (name, salt, digest) VALUES (?, '', '')", account);
        if (!world.accounts.PasswordOf(account)->text.empty()) continue;   // somebody has registered it
        const Role role = world.accounts.RoleOf(account);
        // Only a role without a name gets one, so a helper from an earlier run keeps its name.
        world.database.Do("UPDATE roles SET name = ? WHERE id = ? AND name IS NULL",
                          UnusedName(world, founder->name), role);
        // Loaded after the name has been set, since Join puts the name into the push and the log.
        const auto player = FindPlayer(world.database, role);
        if (player && !MembershipOf(world.database, role))
            Join(world, legion, *player, LegionJobType::Member);
    }
}

// ---- Requests to found a legion, to join and to leave

Code Create(World& world, Connection& client, const LegionCreateLegionRequest& request,
            LegionCreateLegionResponse& answer) {
    // All checks come before the payment, so a refused request costs nothing. A name that IsName
    // rejects gets the same answer as one already in use.
    const auto player = FindPlayer(world.database, *client.role);
    if (!player || request.Medal < 1 || Utf16Length(*request.Manifesto) > 100) return Refused;
    if (MembershipOf(world.database, *client.role)) return InLegion;
    if (!IsName(*request.Name, 12)) return NameTaken;
    if (world.database.Query("SELECT 1 FROM legions WHERE name = ?", *request.Name).Next()) return NameTaken;
    // Done counts as false here: any other code means that the price of level 1 couldn't be paid,
    // and ends the request before a legion exists.
    if (const Code code = Pay(world, player->id, {GoodsKind::Diamonds, 0, LegionLevelOf(1).price}))
        return code;
    // The deadline is 2 * 24 * 3600 = 172800 seconds from now. Login and UpdateLegions both work
    // from it.
    world.database.Do("INSERT INTO legions (name, medal, manifesto, until) VALUES (?, ?, ?, ?)",
                      *request.Name, request.Medal, *request.Manifesto,
                      SystemTime::UtcSeconds() + daysToFound * 24 * 3600);
    // Must be read before Join, whose own inserts would change the last id.
    const Legion legion = world.database.LastId();
    // The founder enters like any other member and so counts towards membersToFound.
    Join(world, legion, *player, LegionJobType::MainLeader);
    answer.LegionId = std::to_string(legion);
    answer.HasLegionId = true;
    return Done;
}

Code Support(World& world, Connection& client, const LegionResponseLegionPrepareRequest& request,
             LegionResponseLegionPrepareResponse& answer) {
    const Legion legion = ParseNumber<Legion>(*request.LegionId).value_or(0);
    const auto player = FindPlayer(world.database, *client.role);
    if (!player) return Refused;
    if (player->level < legionLevel) return LevelTooLowForLegions;
    if (MembershipOf(world.database, *client.role)) return InLegion;
    // Players who were asked to help may join even if others were faster.
    if (!world.database
             .Query("SELECT 1 FROM legions WHERE id = ?1 AND (formed = 0 OR id IN (SELECT legion FROM "
                    "legionInvitations WHERE role = ?2 AND founding))",
                    legion, player->id)
             .Next())
        return NotBeingFounded;
    answer.LegionId = request.LegionId;
    return Join(world, legion, *player, LegionJobType::Member) ? Done : LegionIsFull;
}

Code QuitFounding(World& world, Connection& client, const LegionQuitLegionPrepareRequest&,
                  LegionQuitLegionPrepareResponse&) {
    const auto membership = MembershipOf(world.database, *client.role);
    if (!membership) return NotInLegion;
    if (membership->formed) return LegionIsFounded;
    // If the leader gives up, the whole attempt ends and every member leaves; anybody else leaves
    // alone. The list is complete before the first Leave, which changes the rows it was read from.
    const std::vector<Role> members = membership->title == LegionJobType::MainLeader
                                          ? MembersOf(world.database, membership->legion)
                                          : std::vector{*client.role};
    for (const Role member : members) Leave(world, membership->legion, *FindPlayer(world.database, member));
    return Done;
}

Code Login(World& world, Connection& client, const LegionLoginLegionServerRequest&,
           LegionLoginLegionServerResponse&) {
    const auto membership = MembershipOf(world.database, *client.role);
    if (!membership) return NotInLegion;
    // An overdue founding attempt is ended here, when one of its members logs in, not by a timer.
    // A formed legion is never affected, whatever its deadline says.
    const bool hasTooFewSupporters =
        world.database
            .Query("SELECT 1 FROM legions WHERE id = ? AND formed = 0 AND until < ?", membership->legion,
                   SystemTime::UtcSeconds())
            .Next();
    if (hasTooFewSupporters) {
        // Leave deletes the legion along with its last human member; the remaining calls for
        // computer members then find no rows.
        for (const Role member : MembersOf(world.database, membership->legion))
            Leave(world, membership->legion, *FindPlayer(world.database, member));
        return Done;
    }
    if (membership->formed) client.Push(PushLegionChatJoin());
    return Done;
}

// Players invited by a leader join at once. Others apply, recommended by the member who invited them, if any.
Code JoinOrApply(World& world, Role role, const MaybeText& id, const MaybeText& invitedBy, bool& isIn) {
    // On success isIn tells the two outcomes apart: true if the player is now a member, false if
    // an application was filed. Both return Done.
    const auto player = FindPlayer(world.database, role);
    if (!player) return Refused;
    if (player->level < legionLevel) return LevelTooLowForLegions;
    if (MembershipOf(world.database, role)) return InLegion;
    Rows row = world.database.Query("SELECT id, ladder, switches, formed FROM legions WHERE id = ?",
                                    ParseNumber<Legion>(*id).value_or(0));
    if (!row.Next()) return LegionGone;
    if (!row.Number(3)) return LegionTakesNobody;   // though players can help to found it
    const Legion legion = row.Number(0);
    const bool hasRank = Ladder::LevelOf(LadderOf(world.database, role).score) >= row.Number(1);
    const int switches = int(row.Number(2));
    // Everything needed has been copied from the row, so the query is dropped before the writes
    // below.
    row = {};
    const Role inviter = ParseNumber<Role>(*invitedBy).value_or(0);
    const auto inviterMembership = MembershipOf(world.database, inviter);
    // The DELETE is both the test and the use of the invitation, so it works once. It runs only if
    // the inviter is still in this legion; an invitation from somebody who has since left doesn't
    // count.
    const bool isInvited =
        inviterMembership && inviterMembership->legion == legion &&
        world.database.Do("DELETE FROM legionInvitations WHERE role = ? AND legion = ? AND inviter = ?", role,
                          legion, inviter) > 0;
    if (isInvited) world.invitations.Answer(Id::PushLegionInviteAdd, inviter, role, true);
    // At first isIn means that the player may skip the legion's conditions, which takes a leader's
    // invitation. With a required rank of 5, a player of rank 4 gets in through a leader, but is
    // turned away if a plain member sent the invitation.
    isIn = isInvited && inviterMembership->Leads();
    if (!isIn && switches & LegionSwitchFlagTag::CloseApply) return LegionTakesNobody;
    if (!isIn && !hasRank) return RankTooLowForLegion;
    // CloseCheck means that nobody has to approve: whoever meets the conditions above joins at
    // once. From here on isIn holds the actual result, which is false if the legion is full.
    if (isIn || switches & LegionSwitchFlagTag::CloseCheck) {
        isIn = Join(world, legion, *player, LegionJobType::Member);
        return isIn ? Done : LegionIsFull;
    }
    // An application that is already there is ignored, which changes no row and gives HasApplied.
    // An inviter of 0 stands for no recommendation.
    if (!world.database.Do(
            "INSERT OR IGNORE INTO legionApplications (role, legion, invitor, time) VALUES (?, ?, ?, ?)",
            role, legion, isInvited ? inviter : 0, SystemTime::UtcSeconds()))
        return HasApplied;
    TellApplications(world, legion);
    return Done;
}

Code Apply(World& world, Connection& client, const LegionApplyLegionRequest& request,
           LegionApplyLegionResponse& answer) {
    bool isIn = false;
    const Code code = JoinOrApply(world, *client.role, request.LegionId, request.Invitor, isIn);
    // Lets the client tell a direct entry from a filed application, as both answer Done.
    answer.Enter = isIn;
    return code;
}

Code Withdraw(World& world, Connection& client, const LegionClearMyApplyRequest& request,
              LegionClearMyApplyResponse&) {
    const Legion legion = ParseNumber<Legion>(*request.LegionId).value_or(0);
    if (world.database.Do("DELETE FROM legionApplications WHERE role = ? AND legion = ?", *client.role,
                          legion))   // otherwise it has been answered meanwhile
        TellApplications(world, legion);
    return Done;
}

Code Invite(World& world, Connection& client, const LegionInviteFriendRequest& request,
            LegionInviteFriendResponse&) {
    const auto membership = MembershipOf(world.database, *client.role);
    const auto player = FindPlayer(world.database, *client.role),
               target = FindPlayer(world.database, *request.FriendId);
    if (!player || !target) return Refused;
    if (!membership) return NotInLegion;
    if (MembershipOf(world.database, target->id)) return HasLegion;
    // Asked before anything is stored, so a repeated request that comes too early leaves no
    // invitation behind.
    if (!world.invitations.Ask(Id::PushLegionInviteAdd, player->id, target->id)) return AskedLately;
    // The last value keeps the state at the time of the invitation, which Support needs after the
    // legion has been formed.
    world.database.Do(
        "INSERT OR IGNORE INTO legionInvitations (role, legion, inviter, founding) VALUES (?, ?, ?, ?)",
        target->id, membership->legion, player->id, int(!membership->formed));
    const std::string name = NameOf(world, membership->legion);
    PushLegionInviteAdd push;
    push.Type = membership->Type();
    push.LegionId = std::to_string(membership->legion);
    push.LegionName = name;
    push.Invitor = std::to_string(player->id);
    push.Name = player->name;
    // The letter's command carries the ids of the legion and the inviter, the same pair that
    // JoinOrApply needs to recognise the invitation later.
    if (CanBeAsked(world, target->id) || !membership->formed)   // there are no letters for founding a legion
        Push(world, target->id, push);
    else
        SendMail(world, target->id,
                 {.title = name,
                  .content = "Told.Mail.LegionWants\t" + player->name,
                  .command = {"1", *push.LegionId, *push.Invitor},
                  .box = Mail::Legion});
    return Done;
}

Code RefuseInvitation(World& world, Connection& client, const LegionRefuseInviteRequest& request,
                      LegionRefuseInviteResponse&) {
    const Role inviter = ParseNumber<Role>(*request.RoleId).value_or(0);
    // The open question is closed even if no invitation is stored any more. The DELETE names no
    // legion, so it covers everything this inviter has sent to the player.
    world.invitations.Answer(Id::PushLegionInviteAdd, inviter, *client.role, false);
    if (!world.database.Do("DELETE FROM legionInvitations WHERE role = ? AND inviter = ?", *client.role,
                           inviter))
        return Done;   // the inviting player isn't told
    PushLegionInviteRefuse push;
    push.Type = request.Type;
    push.Name = FindPlayer(world.database, *client.role)->name;
    // An inviter who is found in the world gets a push, any other a letter, so the refusal isn't
    // lost.
    if (world.Find(inviter))
        Push(world, inviter, push);
    else
        SendMail(world, inviter,
                 {.title = "Told.Mail.Legion",
                  .content = "Told.Mail.Refused\t" + *push.Name,
                  .box = Mail::Legion});
    return Done;
}

Code AcceptInvitation(World& world, Connection& client, const LegionAgreeInviteLegionRequest& request,
                      LegionAgreeInviteLegionResponse& answer) {
    // HasLegionId itself receives the result, so the answer names a legion only if the player has
    // really joined; after a mere application it stays false.
    const Code code = JoinOrApply(world, *client.role, request.LegionId, request.Invitor, answer.HasLegionId);
    if (answer.HasLegionId) answer.LegionId = request.LegionId;
    return code;
}

Code Quit(World& world, Connection& client, const LegionQuitLegionRequest&, LegionQuitLegionResponse&) {
    const auto membership = MembershipOf(world.database, *client.role);
    if (!membership) return NotInLegion;
    // A leader with other members must hand over the lead by Transfer first. A leader who is alone
    // may go, and Leave then deletes the legion.
    if (membership->title == LegionJobType::MainLeader &&
        MembersOf(world.database, membership->legion).size() > 1)
        return LeaderStays;
    Leave(world, membership->legion, *FindPlayer(world.database, *client.role));
    return Done;
}

// ---- Applicants

Code QueryApplicants(World& world, Connection& client, const LegionQueryApplicantListRequest&,
                     LegionQueryApplicantListResponse& answer) {
    const auto membership = MembershipOf(world.database, *client.role);
    if (!membership) return NotInLegion;
    for (Rows row = world.database.Query(
             "SELECT role, invitor, time FROM legionApplications WHERE legion = ? ORDER BY time",
             membership->legion);
         row.Next();) {
        const auto player = FindPlayer(world.database, row.Number(0));
        // Checked before an entry is added, so the list has no empty applicants.
        if (!player) continue;
        auto& applicant = answer.Res.emplace_back();
        Describe(*player, applicant);
        applicant.ApplyTime = int(row.Number(2));
        // JoinOrApply stores 0 when nobody recommended the applicant. If no player is found for
        // the stored id, the fields for the recommendation stay unset.
        if (const auto invitor = FindPlayer(world.database, row.Number(1))) {
            applicant.RecId = std::to_string(invitor->id);
            applicant.RecName = invitor->name;
            applicant.RecVipLev = invitor->vipLevel;
            applicant.RecSex = invitor->sex;
            applicant.RecAuth = invitor->auth;
            applicant.RecHeadgear = invitor->headgear;
        }
    }
    return Done;
}

// Accept needs this so that leaders can't bring in players who never applied by sending their ids.
bool HasAsked(World& world, Legion legion, Role role) {
    return world.database
        .Query("SELECT 1 FROM legionApplications WHERE role = ? AND legion = ?", role, legion)
        .Next();
}

Code Accept(World& world, Connection& client, const LegionAcceptApplyRequest& request,
            LegionAcceptApplyResponse&) {
    const auto [membership, code] = CheckLeader(world, client);
    if (!membership) return code;
    // One success decides the answer: if the first applicant joins and the second finds no room,
    // it is Done. LegionIsFull is returned only if nobody got in. An id listed twice is skipped
    // the second time, because Join has deleted the application.
    Code result = NoSuchApplicant;
    for (const auto& uid : request.RoleIds) {
        const auto player = FindPlayer(world.database, std::string_view(*uid));
        if (!player || !HasAsked(world, membership->legion, player->id)) continue;
        if (Join(world, membership->legion, *player, LegionJobType::Member)) {
            result = Done;   // applicants for whom there is no room stay in the list
            TellApplicant(world, player->id, Mail::Legion, NameOf(world, membership->legion), true);
        } else if (result != Done) {
            result = LegionIsFull;
        }
    }
    return result;
}

Code Refuse(World& world, Connection& client, const LegionRefuseApplyRequest& request,
            LegionRefuseApplyResponse&) {
    const auto [membership, code] = CheckLeader(world, client);
    const auto player = FindPlayer(world.database, *request.ToMember);
    if (!membership) return code;
    // The number of deleted rows shows whether there was an application, so a player who never
    // applied gets no refusal.
    if (!player || !world.database.Do("DELETE FROM legionApplications WHERE role = ? AND legion = ?",
                                      player->id, membership->legion))
        return NoSuchApplicant;
    TellApplicant(world, player->id, Mail::Legion, NameOf(world, membership->legion), false);
    TellApplications(world, membership->legion);
    return Done;
}

Code RefuseAll(World& world, Connection& client, const LegionClearAllApplyRequest&,
               LegionClearAllApplyResponse&) {
    const auto [membership, code] = CheckLeader(world, client);
    if (!membership) return code;
    // The roles are collected first, and the players told once the DELETE has finished, because
    // telling them runs further queries.
    std::vector<Role> applicants;
    for (Rows row = world.database.Query("DELETE FROM legionApplications WHERE legion = ? RETURNING role",
                                         membership->legion);
         row.Next();)
        applicants.push_back(row.Number(0));
    for (const Role applicant : applicants)
        TellApplicant(world, applicant, Mail::Legion, NameOf(world, membership->legion), false);
    TellApplications(world, membership->legion);
    return Done;
}

// ---- Members

Code QueryMembers(World& world, Connection& client, const LegionQueryLegionMembersRequest&,
                  LegionQueryLegionMembersResponse& answer) {
    const auto membership = MembershipOf(world.database, *client.role);
    if (!membership) return NotInLegion;
    for (const Role member : MembersOf(world.database, membership->legion))
        if (const auto player = FindPlayer(world.database, member))
            DescribeMember(world, *player, answer.Res.emplace_back());
    return Done;
}

Code QueryActivity(World& world, Connection& client, const LegionQueryMemberPartInfoRequest& request,
                   LegionQueryMemberPartInfoResponse& answer) {
    const auto membership = MembershipOf(world.database, *client.role);
    if (!membership) return NotInLegion;
    answer.Type = request.Type;
    for (Rows row = world.database.Query(
             "SELECT role, title, active, week, lastWeek FROM legionMembers WHERE legion = ?",
             membership->legion);
         row.Next();) {
        auto& member = answer.Res.emplace_back();
        // Values are assigned by position, so the fields must stay in the order of the selected
        // columns: active is the total, week the current week.
        row.Into(member.RoleId, member.Title, member.TotalActiveness, member.ThisWeekActiveness,
                 member.LastWeekActiveness);
    }
    return Done;
}

void SetTitle(World& world, Legion legion, Role role, LegionJobType title) {
    // The role alone identifies the row, as a player is in one legion at a time; the legion is
    // needed only for the messages.
    world.database.Do("UPDATE legionMembers SET title = ? WHERE role = ?", int(title), role);
    PushLegionMemberUpdate push;
    push.RoleId = std::to_string(role);
    push.Title = title;
    TellLegion(world, legion, push);
    TellApplications(world, legion);   // clients reset the number of applicants when their rank changes
}

// The member to whom the leader gives a title, or the reason why not.
struct TitleTarget {
    // Set only if the title may be given. Callers test this first and return the code if it is
    // empty; the legion is valid only along with it.
    std::optional<Player> mate;
    Code code = Done;
    Legion legion = 0;
};

TitleTarget FindTitleTarget(World& world, const Connection& client, const MaybeText& uid) {
    const auto [membership, code] = CheckLeader(world, client);
    // CheckLeader may let other ranks through, but titles are for the main leader alone to give,
    // hence the second test.
    if (!membership || membership->title != LegionJobType::MainLeader)
        return {{}, membership ? OnlyLeaders : code};
    const auto mate = Mate(world, *membership, uid);
    if (!mate) return {{}, NotMember};
    // Leaders can't pick themselves; otherwise Transfer or Dismiss could leave the legion without
    // a main leader.
    return mate->id == *client.role ? TitleTarget{{}, Refused} : TitleTarget{mate, Done, membership->legion};
}

Code Transfer(World& world, Connection& client, const LegionTransferPositionRequest& request,
              LegionTransferPositionResponse&) {
    const auto [mate, code, legion] = FindTitleTarget(world, client, request.ToMember);
    if (!mate) return code;
    // The old leader steps down first, so there are never two main leaders at once, and becomes a
    // plain member rather than a deputy.
    SetTitle(world, legion, *client.role, LegionJobType::Member);
    SetTitle(world, legion, mate->id, LegionJobType::MainLeader);
    Log(world, legion, "Told.Legion.Leads\t" + mate->name);
    return Done;
}

Code Appoint(World& world, Connection& client, const LegionAssignViceCommanderRequest& request,
             LegionAssignViceCommanderResponse&) {
    const auto [mate, code, legion] = FindTitleTarget(world, client, request.ToMember);
    if (!mate) return code;
    SetTitle(world, legion, mate->id, LegionJobType::SubLeader);
    return Done;
}

Code Dismiss(World& world, Connection& client, const LegionRelinguishViceCommanderRequest& request,
             LegionRelinguishViceCommanderResponse& answer) {
    const auto [mate, code, legion] = FindTitleTarget(world, client, request.ToMember);
    if (!mate) return code;
    // The assignment within the call puts the same title into the answer and the database.
    SetTitle(world, legion, mate->id, answer.Title = LegionJobType::Member);
    answer.RoleId = request.ToMember;
    return Done;
}

Code Evict(World& world, Connection& client, const LegionEvictMemberRequest& request,
           LegionEvictMemberResponse&) {
    const auto [membership, code] = CheckLeader(world, client);
    if (!membership) return code;
    const auto mate = Mate(world, *membership, request.ToMember);
    if (!mate) return Done;   // the member has already left
    // Higher ranks have smaller values, so only somebody of strictly lower rank can be evicted.
    // This also keeps deputies from evicting each other and anybody from evicting themselves.
    if (MembershipOf(world.database, mate->id)->title <= membership->title) return OnlyLeaders;
    Leave(world, membership->legion, *mate);
    SendMail(world, mate->id,
             {.title = "Told.Mail.Legion",
              .content = "Told.Mail.Legion.Text\t" + *request.Reason,
              .box = Mail::Legion});
    return Done;
}

// The handlers are local to this namespace and reach the server only through this table, so a new
// one must be added here.
constexpr Service services[] = {
    On<Login>(),
    On<Quit>(),
    On<QuitFounding>(),
    On<Create>(),
    On<Support>(),
    On<Apply>(),
    On<Withdraw>(),
    On<Invite>(),
    On<RefuseInvitation>(),
    On<AcceptInvitation>(),
    On<QueryMembers>(),
    On<QueryActivity>(),
    On<Transfer>(),
    On<Appoint>(),
    On<Dismiss>(),
    On<Evict>(),
    On<QueryApplicants>(),
    On<Accept>(),
    On<Refuse>(),
    On<RefuseAll>(),
};
}   // namespace

// The span refers to the constant table, which lives as long as the program, so callers may keep
// it.
std::span<const Service> LegionMembersServices() { return services; }

void UpdateLegions(World& world) {
    std::vector<Legion> founded;
    // The upper bound selects legions at least 20 seconds old. One founded at 1000 has the
    // deadline 173800: at 1010 the bound is 173790 and it is passed over, at 1020 it is 173800 and
    // it gets help. After its deadline the lower bound excludes it. The ids are collected first
    // because the help changes the same table.
    for (Rows row = world.database.Query(
             "SELECT id FROM legions WHERE formed = 0 AND until BETWEEN ?1 AND ?2", SystemTime::UtcSeconds(),
             SystemTime::UtcSeconds() + daysToFound * 24 * 3600 - helpDelaySeconds);
         row.Next();)
        founded.push_back(row.Number(0));
    for (const Legion legion : founded)   // a failure doesn't affect the others
        world.Do("Help for a new legion", [&] {
            AddSupporters(world, legion);
            return true;
        });
    ReturnEnvelopes(world);
}
}   // namespace DevServer
