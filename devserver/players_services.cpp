/*
 * Handles requests that connect players: invitations with codes and rewards, positions and
 * neighbors, broadcasts, praise, complaints and problem reports. The table at the end ties each
 * handler to its service; a handler checks the request, reads or changes the database, fills the
 * answer and returns a code. Where others are affected, it also pushes messages to their
 * connections. Invitations share the tables of codes, invites and rewards, while positions are
 * kept in the world's memory. Handlers that use the client's role dereference it unchecked, so it
 * must be set before they run.
 */
#include "base/system_time.h"
#include "devserver/digests.h"
#include "devserver/friends.h"
#include "devserver/goods.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "devserver/tables.h"
#include "protocol/messages/broadcasts.h"
#include "protocol/messages/friends.h"
#include "protocol/messages/invite_codes.h"
#include "protocol/messages/players.h"
#include "protocol/messages/role.h"
#include "protocol/messages/task_states.h"
#include "protocol/messages/tasks.h"
#include <cmath>
#include <numbers>

// What players do with one another: invitations, neighbors, broadcasts, praise and complaints.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;

// ---- Invitations into the game

std::string InviteCode(World& world, Role role) {
    // An existing code is kept, because the insert is ignored when the role already has a row.
    // Reading the row back therefore returns the same code on later calls, and finding none means
    // that nothing could be stored.
    world.database.Do("INSERT OR IGNORE INTO inviteCodes (role, code) VALUES (?, ?)", role, RandomText(4));
    Rows row = world.database.Query("SELECT code FROM inviteCodes WHERE role = ?", role);
    return row.Next() ? row.Text(0) : throw DatabaseError("can't create an invite code");
}

// Input is trimmed and lowercased before the comparison, so " AB12 " finds the code "ab12". An
// unknown code and an owner whose role can't be found both give nullopt.
std::optional<Player> OwnerOf(World& world, const MaybeText& code) {
    Rows owner = world.database.Query("SELECT role FROM inviteCodes WHERE code = lower(trim(?))", *code);
    return owner.Next() ? FindPlayer(world.database, owner.Number(0)) : std::nullopt;
}

// Whether this player can have invited the role.
Code CheckInviter(World& world, const std::optional<Player>& owner, Role role) {
    // This must come first, as the next checks dereference the owner. Callers test the result as a
    // condition, so Done has to be the zero code.
    if (!owner) return CodeInvalid;
    if (owner->id == role) return OwnCode;
    // The ids are swapped on purpose: this looks for a row in which the owner is the invited one
    // and this role the inviter, so that two players can't invite each other.
    Rows other =
        world.database.Query("SELECT 1 FROM invites WHERE role = ? AND invitor = ?", owner->id, role);
    return other.Next() ? InvitedByYou : Done;
}

Code QueryInviteCode(World& world, Connection& client, const UserGetInviteCodeRequest&,
                     UserGetInviteCodeResponse& answer) {
    answer.InviteCode = InviteCode(world, *client.role);
    return Done;
}

// Shows whose code it is before the player accepts. It makes the same checks as AcceptInvite,
// except for the role id, and stores nothing.
Code QueryOwner(World& world, Connection& client, const UserGetUserSimpleInfobyCodeRequest& request,
                UserGetUserSimpleInfobyCodeResponse& answer) {
    const auto owner = OwnerOf(world, request.InviteCode);
    if (const Code code = CheckInviter(world, owner, *client.role)) return code;
    Describe(*owner, answer.Res);
    return Done;
}

// Rewards for the number of invited players.
struct InviteTask {
    // A task is complete when the number of invited players reaches this one; the reward is then
    // given once per role.
    int id = 0, players = 0;
    Goods reward;
    HAS_FIELDS;
};
FIELDS(InviteTask, COLUMN(id), COLUMN_AS("progress", players), COLUMN_AS("type", reward.kind),
       COLUMN_AS("rewardIcon", reward.id), COLUMN_AS("rewardNum", reward.count))

const Table<InviteTask> inviteTasks("configs/Item/FriendInviteTask/item_{0}.json");

int InvitedCount(World& world, Role role) {
    return Number(world.database.Query("SELECT count(*) FROM invites WHERE invitor = ?", role));
}

// Appends the state of all tasks, not only of changed ones. It is a template because the answer
// and the push both have such a list.
template <class List> void TellInviteTasks(World& world, Role role, List& list) {
    const int invitedCount = InvitedCount(world, role);
    for (const InviteTask& task : *inviteTasks) {
        auto& entry = list.emplace_back();
        entry.Id = task.id;
        // Progress stops at the goal: 7 invited players for a task of 5 are shown as 5.
        entry.Num = std::min(invitedCount, task.players);
        const bool isTaken =
            world.database.Query("SELECT 1 FROM inviteRewards WHERE role = ? AND task = ?", role, task.id)
                .Next();
        // A taken reward is tested first, since its task also has enough players and would
        // otherwise be offered again.
        entry.Flag = isTaken                        ? TaskState::CompleteAndGet
                     : invitedCount >= task.players ? TaskState::CompleteNotGet
                                                    : TaskState::NotComplete;
    }
}

Code QueryInviteTasks(World& world, Connection& client, const QueryAllInviteRewardTasksRequest&,
                      QueryAllInviteRewardTasksResponse& answer) {
    TellInviteTasks(world, *client.role, answer.InviteRewardTasks);
    return Done;
}

Code TakeInviteReward(World& world, Connection& client, const TaskRewardInviteRewardTaskRequest& request,
                      TaskRewardInviteRewardTaskResponse&) {
    const auto task = std::ranges::find(*inviteTasks, request.TaskId, &InviteTask::id);
    // The order matters: the insert comes last, so that nothing is recorded for an unknown or
    // incomplete task. It also serves as the check for repeats, because a reward already taken
    // changes no row and ends here before anything is given.
    if (task == inviteTasks->end() || InvitedCount(world, *client.role) < task->players ||
        !world.database.Do("INSERT OR IGNORE INTO inviteRewards (role, task) VALUES (?, ?)", *client.role,
                           task->id))
        return NothingToDo;
    Give(world, *client.role, task->reward);
    PushInviteRewardTaskUpsert push;
    TellInviteTasks(world, *client.role, push.InviteRewardTasks);
    client.Push(push);
    return Done;
}

template <class M> void DescribeWithState(World& world, const Player& player, M& message) {
    Describe(player, message);
    DescribeState(world, player.id, message);
}

Code AcceptInvite(World& world, Connection& client, const UserReportInviteUidAndCodeRequest& request,
                  UserReportInviteUidAndCodeResponse&) {
    const auto owner = OwnerOf(world, request.InviteCode);
    if (const Code code = CheckInviter(world, owner, *client.role)) return code;
    // The client sends both the code and the id of its owner, and they must belong together.
    if (std::to_string(owner->id) != *request.RoleId) return Refused;
    // The insert changes nothing if this role already has an inviter. Naming the same one again
    // then succeeds without further pushes, while naming another is refused.
    if (!world.database.Do("INSERT OR IGNORE INTO invites (role, invitor) VALUES (?, ?)", *client.role,
                           owner->id)) {   // only one can be named
        Rows same = world.database.Query("SELECT 1 FROM invites WHERE role = ? AND invitor = ?", *client.role,
                                         owner->id);
        return same.Next() ? Done : Refused;
    }
    PushSetFriendInvite inviterPush;
    DescribeWithState(world, *owner, inviterPush.InvitorRoleInfo);
    client.Push(inviterPush);
    // The inviter hears of the new player, just as the client has heard of the inviter above.
    if (const auto player = FindPlayer(world.database, *client.role)) {
        PushAddFriendInvite push;
        DescribeWithState(world, *player, push.InviteRoleInfo);
        Push(world, owner->id, push);
    }
    // The invite raised the owner's count, so the owner's tasks are told to the owner and not to
    // this client. This must follow the insert, or the new invite would be missing from the count.
    PushInviteRewardTaskUpsert tasks;
    TellInviteTasks(world, owner->id, tasks.InviteRewardTasks);
    Push(world, owner->id, tasks);
    return Done;
}

Code QueryInvites(World& world, Connection& client, const UserGetInviteInfoRequest&,
                  UserGetInviteInfoResponse& answer) {
    // One query finds both directions: the row in which this role was invited, and the rows in
    // which it invited others.
    Rows invites =
        world.database.Query("SELECT role, invitor FROM invites WHERE ? IN (role, invitor)", *client.role);
    while (invites.Next()) {
        // If the first column is this role, the other player is the inviter in column 1; otherwise
        // it is the invited player in column 0.
        const bool isInvited = invites.Number(0) == *client.role;
        const auto other = FindPlayer(world.database, invites.Number(isInvited ? 1 : 0));
        if (!other) continue;
        if (isInvited) {
            DescribeWithState(world, *other, answer.Invitor);
            answer.HasInvitor = true;
        } else {
            DescribeWithState(world, *other, answer.Invites.emplace_back());
            answer.HasInvites = true;
        }
    }
    return Done;
}

// ---- Players nearby

double Kilometres(const Place& a, const Place& b) {
    constexpr double degree = std::numbers::pi / 180, earthRadius = 6371;
    const auto part = [](double angle) { return std::pow(std::sin(angle * degree / 2), 2); };
    const double arc = part(a.latitude - b.latitude) + std::cos(a.latitude * degree) *
                                                           std::cos(b.latitude * degree) *
                                                           part(a.longitude - b.longitude);
    // Rounding errors can push the value slightly above 1, for which asin would return NaN.
    return 2 * earthRadius * std::asin(std::sqrt(std::clamp(arc, 0., 1.)));
}

// Positions are rounded to a kilometer, and can't change faster than a plane flies, so that nobody can find
// out where others live.
template <class Request> Code SavePlace(World& world, const Connection& client, const Request& request) {
    // NaN fails these comparisons too, so it is refused along with values out of range.
    const bool isValidPlace = std::abs(request.Latitude) <= 90 && std::abs(request.Longitude) <= 180;
    if (!isValidPlace) return Refused;
    // Two decimals are kept: 52.5163 becomes 52.52. A step of 0.01 degrees of latitude is about
    // 1.1 km.
    const auto rounded = [](double degrees) { return std::round(degrees * 100) / 100; };
    const Place place{rounded(request.Longitude), rounded(request.Latitude), SystemTime::Steady()};
    // Inserts the place only if the role has none yet. For a first position both places are equal,
    // so the distance below is 0 and it is accepted.
    Place& lastPlace = world.places.emplace(*client.role, place).first->second;
    constexpr double minute = 60'000, kmPerMinute = 15, toleranceKm = 20;
    // Times are in milliseconds. After 10 minutes the limit is 20 + 10 * 15 = 170 km. A position
    // beyond it is dropped without an error, and the old place keeps its time, so the limit goes
    // on growing from there.
    const double maxDistance = toleranceKm + double(place.since - lastPlace.since) / minute * kmPerMinute;
    if (Kilometres(lastPlace, place) <= maxDistance) lastPlace = place;
    return Done;
}

Code UpdatePlace(World& world, Connection& client, const UpdatePosinfoRequest& request,
                 UpdatePosinfoResponse&) {
    return SavePlace(world, client, request);
}

Code QueryNearby(World& world, Connection& client, const GetNearbyPeopleRequest& request,
                 GetNearbyPeopleResponse& answer) {
    constexpr double maxDistance = 100;
    if (const Code code = SavePlace(world, client, request)) return code;
    // The entry exists because SavePlace has just succeeded. It can be the previous place if the
    // requested one was too far away, so distances are measured from the accepted place and not
    // from the request.
    const Place& ownPlace = world.places.at(*client.role);
    for (const auto& [role, place] : world.places) {
        // Places remain in the map when their players are gone, so roles without a connection are
        // skipped.
        if (role == *client.role || !world.Find(role)) continue;
        const auto player = FindPlayer(world.database, role);
        // Less than 1 km is reported as 1, which also covers players whose rounded places are the
        // same.
        const double distance = std::max(Kilometres(ownPlace, place), 1.);
        if (!player || distance > maxDistance) continue;
        auto& neighbor = answer.Nearby.emplace_back();
        Describe(*player, neighbor);
        neighbor.Dist = float(distance);
        DescribeState(world, role, neighbor);
    }
    return Done;
}

// ---- Broadcasts, praise and complaints

Code Broadcast(World& world, Connection& client, const UserBroadcastRequest& request,
               UserBroadcastResponse&) {
    const auto player = FindPlayer(world.database, *client.role);
    if (!player || request.Content->empty() || Utf16Length(*request.Content) > 40) return Refused;
    // The horn is taken after all checks on the text, so that a refused message costs nothing.
    if (!Take(world, *client.role, {GoodsKind::Item, Horn})) return Refused;
    PushBroadcastItemChannel push;
    auto& message = push.Msg.emplace_back();
    Describe(*player, message);
    message.Content = request.Content;
    // The sender isn't excluded. Connections that have no role yet are skipped.
    for (Connection* const listener : world.connections)
        if (listener->role) listener->Push(push);
    return Done;
}

Code QueryRoles(World& world, Connection&, const GetChatRoleDocRequest& request,
                GetChatRoleDocResponse& answer) {
    // Unknown ids are left out, so the answer can be shorter than the request and entries can't be
    // matched by position.
    for (const MaybeText& role : request.RoleIds)
        if (const auto player = FindPlayer(world.database, *role))
            Describe(*player, answer.Doc.emplace_back());
    return Done;
}

// For a battle in which both players took part.
Code Praise(World& world, Connection& client, const UserPraiseOtherRequest& request,
            UserPraiseOtherResponse& answer) {
    if (request.TargetId->starts_with("computer")) {   // accepted, but not stored
        answer.TargetId = request.TargetId;
        return Done;
    }
    const auto player = FindPlayer(world.database, *client.role),
               target = FindPlayer(world.database, *request.TargetId);
    if (!player || !target || target->id == player->id) return Refused;
    // A repeated praise skips the insert and is still answered as a success.
    const bool isRepeated =   // counts once per battle
        world.database
            .Query("SELECT 1 FROM praises WHERE role = ? AND target = ? AND battle = ?", player->id,
                   target->id, *request.BattleRecordId)
            .Next();
    // Joining the table with itself yields a row only if both players fought in the same battle.
    // If they didn't, the select is empty, no row is inserted, and the praise is refused.
    if (!isRepeated &&
        !world.database.Do("INSERT INTO praises (role, target, battle) SELECT own.role, other.role, "
                           "own.battle FROM fought own JOIN fought other ON own.battle = other.battle "
                           "WHERE own.role = ? AND other.role = ? AND own.battle = CAST(? AS INTEGER)",
                           player->id, target->id, *request.BattleRecordId))
        return Refused;
    answer.TargetId = request.TargetId;
    // The target is notified only of a praise that was newly counted, and only while connected.
    Connection* const praisedClient = isRepeated ? nullptr : world.Find(target->id);
    if (!praisedClient) return Done;
    PushBattlePraise praise;
    praise.Msg = player->name + " +1";
    praisedClient->Push(praise);
    PushRoleUpdate change;
    // The total is counted after the insert, so it includes this praise.
    change.Praise = PraisesOf(world.database, target->id);
    praisedClient->Push(change);
    return Done;
}

Code Complain(World& world, Connection& client, const UserReportBadActionRequest& request,
              UserReportBadActionResponse& answer) {
    constexpr int maxComplaints = 3;   // per day; then the client asks for confirmation
    // Complaints about computer players aren't stored.
    const bool isComputer = request.TargetId->starts_with("computer");
    const auto target = FindPlayer(world.database, *request.TargetId);
    if (!target && !isComputer) return Refused;
    // The condition in the query keeps the same complaint from being stored twice. Another reason
    // or text for the same battle is stored as a new one.
    if (target)
        world.database.Do(
            "INSERT INTO complaints (role, target, battle, reasons, content, time) SELECT ?1, ?2, ?3, ?4, "
            "?5, ?6 "
            "WHERE NOT EXISTS (SELECT 1 FROM complaints WHERE role = ?1 AND target = ?2 AND battle = ?3 AND "
            "reasons = ?4 AND content = ?5)",
            *client.role, target->id, *request.BattleRecordId, *request.Option, *request.Content,
            SystemTime::UtcSeconds());
    answer.TargetId = request.TargetId;
    answer.SubmitType = request.SubmitType;
    answer.WarningTimes = maxComplaints;
    return Done;
}

Code SubmitProblem(World& world, Connection& client, const UserSubmitBugRequest& request,
                   UserSubmitBugReceive&) {
    // Problem reports share the table with complaints, but name no target and no battle. Unlike
    // complaints, repeated ones are all stored.
    world.database.Do("INSERT INTO complaints (role, reasons, content, time) VALUES (?, ?, ?, ?)",
                      *client.role, *request.Option, *request.Content, SystemTime::UtcSeconds());
    return Done;
}

// Each handler must be listed here, because PlayersServices hands out this table alone.
constexpr Service services[] = {
    On<QueryInviteCode>(),
    On<QueryOwner>(),
    On<AcceptInvite>(),
    On<QueryInvites>(),
    On<QueryInviteTasks>(),
    On<TakeInviteReward>(),

    On<UpdatePlace>(),
    On<QueryNearby>(),

    On<Broadcast>(),
    On<QueryRoles>(),
    On<Praise>(),
    On<Complain, maxNoteBytes>(),
    On<SubmitProblem, 2 * maxNoteBytes>(),
};
}   // namespace

// The array has static storage, so the span stays valid after the return.
std::span<const Service> PlayersServices() { return services; }
}   // namespace DevServer
