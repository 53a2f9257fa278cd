/*
 * Carries friendships from the first request to their end, and tells players how their friends are
 * doing. A friendship is two rows, one for each direction; a request waits in friendRequests until
 * it is accepted or refused, and an asker who is offline finds the outcome in friendReplies with
 * the next QueryFriends. Other handlers look for players by name, at random or in recent battles.
 * The functions after the table serve the rest of the server: StateOf derives a state from
 * connections and rooms, while TellFriends and TellLooks compare the present with what
 * world.knownStates and world.knownLooks remember, and push only differences.
 */
#include "base/format.h"
#include "base/system_time.h"
#include "base/text.h"
#include "devserver/friends.h"
#include "devserver/ladder.h"
#include "devserver/legions.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "devserver/teams.h"
#include "protocol/messages/battle_records.h"
#include "protocol/messages/friend_requests.h"
#include "protocol/messages/friend_search.h"
#include "protocol/messages/friends.h"
#include "protocol/messages/legion_members.h"
#include "protocol/messages/player_states.h"
#include "protocol/messages/setting_flags.h"

// Friend requests, and what players see of their friends.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;
namespace Id = ELobbyMsgProto;
using enum SummonerState;

template <class M> void DescribeFriend(World& world, const Player& player, M& message) {
    Describe(player, message);
    DescribeState(world, player.id, message);
    message.Realm = "dev";
    message.Platform = int(PlatFormType::Android);
}

// Each row of the query must begin with a role's id.
template <class List> void DescribeAll(World& world, Rows found, List& list) {
    // Roles for which no player is found are left out, so the list can be shorter than the query's
    // result.
    while (found.Next())
        if (const auto player = FindPlayer(world.database, found.Number(0)))
            Describe(*player, list.emplace_back());
}

// Looking in one direction is enough, because Accept writes both rows in one statement.
bool AreFriends(World& world, Role a, Role b) {
    return world.database.Query("SELECT 1 FROM friends WHERE role = ? AND friend = ?", a, b).Next();
}

// ---- The list

Code QueryFriends(World& world, Connection& client, const FriendQueryAllFeiendsRequest&,
                  FriendQueryAllFeiendsResponse& answer) {
    Database& data = world.database;
    const Role role = *client.role;
    for (Rows row = data.Query("SELECT friend, focus FROM friends WHERE role = ?", role); row.Next();) {
        const auto player = FindPlayer(data, row.Number(0));
        if (!player) continue;
        auto& record = answer.Friends.emplace_back();
        DescribeFriend(world, *player, record);
        // The focus in this row is the player's own choice about the friend. The friend's choice
        // is in the row for the other direction.
        record.Focus = int(row.Number(1));
    }
    // Ordered by rowid, which puts the oldest requests first. They stay in the table, and so in
    // this list, until they are answered.
    for (Rows row = data.Query("SELECT id, name, content FROM friendRequests JOIN roles ON id = asker "
                               "WHERE role = ? ORDER BY friendRequests.rowid",
                               role);
         row.Next();) {
        auto& request = answer.ReqList.emplace_back();
        row.Into(request.Uid, request.Name, request.Content);
    }
    for (Rows row = data.Query("SELECT id, name, action FROM friendReplies JOIN roles ON id = other "
                               "WHERE role = ? ORDER BY friendReplies.rowid",
                               role);
         row.Next();) {
        auto& reply = answer.ReqReply.emplace_back();
        row.Into(reply.Uid, reply.Name, reply.Action);
    }
    // Replies are told only once, so they go as soon as they are in the answer. The loop above
    // must have read them all by then.
    data.Do("DELETE FROM friendReplies WHERE role = ?", role);
    answer.FriendFlag = Number(data.Query("SELECT friendFlag FROM roles WHERE id = ?", role));
    return Done;
}

Code QueryStates(World& world, Connection& client, const QueryAllFriendsStateRequest&,
                 QueryAllFriendsStateResponse& answer) {
    for (Rows row = world.database.Query("SELECT friend FROM friends WHERE role = ?", *client.role);
         row.Next();) {
        auto& info = answer.FriendInfos.emplace_back();
        info.Uid = row.Text(0);
        info.State = StateOf(world, row.Number(0));
        // A friend without a player record is still listed with a state, only without the number
        // of fans.
        if (const auto player = FindPlayer(world.database, row.Number(0))) info.VaFansNum = player->fans;
    }
    return Done;
}

Code QueryState(World& world, Connection& client, const FriendQueryFeiendStateRequest& request,
                FriendQueryFeiendStateResponse& answer) {
    const auto player = FindPlayer(world.database, *request.FriendId);
    // An unknown id and a player who isn't a friend get the same answer, so states are told to
    // friends only.
    if (!player || !AreFriends(world, *client.role, player->id))
        return Code(FriendQueryFeiendStateResponse::NotFriend);
    answer.FriState.Uid = request.FriendId;
    answer.FriState.State = decltype(answer.FriState.State)(StateOf(world, player->id));
    return Done;
}

Code SetFlag(World& world, Connection& client, const SetFriendFlagRequest& request,
             SetFriendFlagResponse& answer) {
    // Flag 1 is the only one accepted, which is why the whole column can be overwritten below. An
    // action outside of Set to Clear is refused.
    if (request.Flag != 1 || request.Action < FlagAction::Set || request.Action > FlagAction::Clear)
        return Refused;
    // Set stores 1 and Clear stores 0. While it is 1, Ask turns away new requests to this player.
    answer.FriendFlag = request.Action == FlagAction::Set;
    world.database.Do("UPDATE roles SET friendFlag = ? WHERE id = ?", answer.FriendFlag, *client.role);
    return Done;
}

// ---- Requests

Code Ask(World& world, Connection& client, const FriendRequestMakeFriendRequest& request,
         FriendRequestMakeFriendResponse&) {
    using Answer = FriendRequestMakeFriendResponse;
    constexpr std::size_t maxLength = 60;
    const auto asker = FindPlayer(world.database, *client.role),
               target = FindPlayer(world.database, *request.TargetId);
    if (!asker || !target) return Code(Answer::FriendsNotExist);
    // The length is counted in UTF-16 units, so a character outside the basic plane, such as most
    // emoji, counts as two of the 60.
    if (asker->id == target->id || Utf16Length(*request.Content) > maxLength) return Refused;
    if (AreFriends(world, asker->id, target->id)) return Code(Answer::FriendIsFriend);
    if (Number(world.database.Query("SELECT friendFlag FROM roles WHERE id = ?", target->id)) & 1)
        return TakesNoRequests;
    // If a request is repeated before it is answered, clients keep the first message.
    world.database.Do("INSERT OR IGNORE INTO friendRequests (role, asker, content) VALUES (?, ?, ?)",
                      target->id, asker->id, *request.Content);
    // Reads the stored text back, since the insert above does nothing if there is a request
    // already. So the push shows the same message as the list in QueryFriends.
    Rows firstRequest = world.database.Query(
        "SELECT content FROM friendRequests WHERE role = ? AND asker = ?", target->id, asker->id);
    PushReqMakeFriend push;
    push.Uid = std::to_string(asker->id);
    push.Name = asker->name;
    push.Content = firstRequest.Next() ? firstRequest.Text(0) : "";
    // The request is stored in any case. If no push goes out now, the target still finds it with
    // the next QueryFriends.
    if (world.invitations.Ask(Id::PushReqMakeFriend, asker->id, target->id)) Push(world, target->id, push);
    return Done;
}

// The number of deleted rows tells whether there was such a request, so nobody can accept or
// refuse one that was never made or is already settled. Mind the order of the roles: here the
// player who answers comes first, but in invitations.Answer it is the asker.
bool TakeRequest(World& world, Role role, Role asker, bool agrees) {
    world.invitations.Answer(Id::PushReqMakeFriend, asker, role, agrees);
    return world.database.Do("DELETE FROM friendRequests WHERE role = ? AND asker = ?", role, asker) > 0;
}

// `asker` is the one who will read the reply, and `other` the one who gave it.
void StoreReply(World& world, Role asker, Role other, FriendReply reply) {
    world.database.Do("INSERT INTO friendReplies (role, other, action) VALUES (?, ?, ?)", asker, other,
                      int(reply));
}

void TellOfFriend(World& world, Role to, const Player& player) {
    PushFriendAdd push;
    DescribeFriend(world, player, push);
    Push(world, to, push);
}

Code Accept(World& world, Connection& client, const FriendAcceptMakeFriendRequest& request,
            FriendAcceptMakeFriendResponse&) {
    const auto player = FindPlayer(world.database, *client.role),
               asker = FindPlayer(world.database, *request.TargetId);
    if (!player || !asker || !TakeRequest(world, player->id, asker->id, true))
        return Code(FriendRefuseMakeFriendResponse::FriendNotRequest);
    // The result doesn't matter, as there is usually no request in this direction. If there is
    // one, it would stay in the other player's list although the two are friends by now.
    TakeRequest(world, asker->id, player->id, true);   // in case they have asked each other
    // Writes both directions at once: if 7 accepts 9, the rows are (7, 9) and (9, 7). Rows that
    // exist already are kept, along with their focus.
    world.database.Do("INSERT OR IGNORE INTO friends (role, friend) VALUES (?1, ?2), (?2, ?1)", player->id,
                      asker->id);
    TellOfFriend(world, player->id, *asker);
    // The player who accepts is connected, having just sent this request, but the asker may have
    // left. Then the reply is kept for later.
    if (world.Find(asker->id))
        TellOfFriend(world, asker->id, *player);
    else
        StoreReply(world, asker->id, player->id, FriendReply::Accepted);
    return Done;
}

// Does the work for RefuseOne and RefuseAll. False means that there was no request from this
// asker, and then nobody is told anything.
bool Refuse(World& world, const Player& player, Role asker) {
    if (!TakeRequest(world, player.id, asker, false)) return false;
    PushRefuseMakeFriend push;
    push.Uid = std::to_string(player.id);
    push.Name = player.name;
    if (world.Find(asker))
        Push(world, asker, push);
    else
        StoreReply(world, asker, player.id, FriendReply::Refused);
    return true;
}

Code RefuseOne(World& world, Connection& client, const FriendRefuseMakeFriendRequest& request,
               FriendRefuseMakeFriendResponse&) {
    const auto player = FindPlayer(world.database, *client.role),
               asker = FindPlayer(world.database, *request.TargetId);
    if (!player || !asker || !Refuse(world, *player, asker->id))
        return Code(FriendRefuseMakeFriendResponse::FriendNotRequest);
    return Done;
}

Code RefuseAll(World& world, Connection& client, const FriendRefuseAllMakeFriendRequest&,
               FriendRefuseAllMakeFriendResponse&) {
    const auto player = FindPlayer(world.database, *client.role);
    if (!player) return Refused;
    // The askers are collected first because Refuse deletes from the table that this query reads.
    // In SQLite, changing rows while a query steps through them can make it miss some.
    std::vector<Role> askers;
    for (Rows row = world.database.Query("SELECT asker FROM friendRequests WHERE role = ?", player->id);
         row.Next();)
        askers.push_back(row.Number(0));
    for (const Role asker : askers) Refuse(world, *player, asker);
    return Done;
}

Code Delete(World& world, Connection& client, const FriendDelFriendRequest& request,
            FriendDelFriendResponse&) {
    const auto other = FindPlayer(world.database, *request.TargetId);
    if (!other) return Refused;
    PushFriendDel push;
    push.Uid = request.TargetId;
    // Sent before the database is asked, so the client drops the friend from its list even if the
    // friendship has already ended.
    client.Push(push);
    if (!world.database.Do("DELETE FROM friends WHERE ?1 IN (role, friend) AND ?2 IN (role, friend)",
                           *client.role, other->id))
        return Done;   // the other player was faster
    // The same push now goes the other way and names the player who ended the friendship.
    push.Uid = std::to_string(*client.role);
    Push(world, other->id, push);
    return Done;
}

Code Follow(World& world, Connection& client, const FollowFriendRequest& request, FollowFriendResponse&) {
    const auto other = FindPlayer(world.database, *request.Uid);
    const bool follows = request.Action == FollowAction::Follow;
    if (!other) return Refused;
    // Changes only the player's own row. No changed row means that the two aren't friends:
    // following then fails, but there is nothing left to undo for someone who stops following.
    if (!world.database.Do("UPDATE friends SET focus = ? WHERE role = ? AND friend = ?",
                           std::int64_t(follows), *client.role, other->id))
        return follows ? NotFriends : Done;
    // Takes any push with a Uid, as adding and removing have separate types.
    const auto tell = [&](auto push) {
        push.Uid = request.Uid;
        client.Push(push);
    };
    if (follows)
        tell(PushFollowFriendAdd());
    else
        tell(PushFollowFriendDel());
    return Done;
}

// ---- Players who could become friends

Code Search(World& world, Connection& client, const FriendFuzzySearchUsersRequest& request,
            FriendFuzzySearchUsersResponse& answer) {
    if (request.FirstSearch != 1 || request.Name->empty()) return Done;   // the first one had all results
    // instr finds the text anywhere in a name and, unlike LIKE, gives no special meaning to '%' or
    // '_'. With the shortest names first, a name equal to the text comes before longer ones that
    // contain it, so the limit of 50 doesn't cut it off.
    DescribeAll(world,
                world.database.Query("SELECT id FROM people WHERE instr(lower(name), lower(?)) AND id != ? "
                                     "ORDER BY length(name), name LIMIT 50",
                                     *request.Name, *client.role),
                answer.Users);
    return Done;
}

Code SearchPrecisely(World& world, Connection& client, const UserPreciseFindRequest& request,
                     UserPreciseFindResponse& answer) {
    DescribeAll(
        world,
        world.database.Query("SELECT id FROM people WHERE name = ? AND id != ?", *request.Name, *client.role),
        answer.Users);
    return Done;
}

Code Recommend(World& world, Connection& client, const QueryRecommendFriendsRequest&,
               QueryRecommendFriendsResponse& answer) {
    // Ten players at random, others each time. Roles still without a name, the player and present
    // friends are left out, but not players who have been asked already.
    DescribeAll(
        world,
        world.database.Query("SELECT id FROM people WHERE name NOT NULL AND id != ?1 AND id NOT IN "
                             "(SELECT friend FROM friends WHERE role = ?1) ORDER BY random() LIMIT 10",
                             *client.role),
        answer.Users);
    return Done;
}

// The players in recent battles, one battle per page.
Code QueryMet(World& world, Connection& client, const QueryLatelyArmsFriendsRequest& request,
              QueryLatelyArmsFriendsResponse& answer) {
    const auto battleAt = [&](int page) {
        return world.database.Query("SELECT record FROM fought JOIN battles ON battle = id WHERE role = ? "
                                    "ORDER BY id DESC LIMIT 1 OFFSET ?",
                                    *client.role, page);
    };
    // Page 0 is the latest battle, and a negative page counts as 0. With three battles, pages 0, 1
    // and 2 show one each; page 3 finds nothing, shows page 0 again and answers with 1 as the
    // next.
    int page = std::max(0, request.NextPageId);
    Rows row = battleAt(page);
    bool found = row.Next();
    // On page 0, an empty result means that there are no battles at all, so asking again would be
    // useless.
    if (!found && page) {   // after the oldest battle, starts again with the latest
        row = battleAt(page = 0);
        found = row.Next();
    }
    answer.NextPageId = found ? page + 1 : 0;
    if (!found) return Done;
    UserQueryBattleRecordByIdResponse battle;
    // The database keeps only the inner record. Wrapped like this, it reads as the answer to a
    // request for a battle record, whose type already knows all of the fields.
    battle.Deserialize(R"({"code":0,"type":0,"battleRecord":)" + row.Text(0) + "}");
    const auto& records = battle.BattleRecord.Records;
    const std::string uid = std::to_string(*client.role);
    // Needed to tell team-mates from opponents. If the player's own record is missing, RelCamp is
    // false for everyone.
    const auto ownRecord =
        std::ranges::find_if(records, [&](const auto& record) { return *record.Uid == uid; });
    for (const auto& record : records) {
        if (*record.Uid == uid) continue;
        auto& user = answer.Users.emplace_back();
        // Comes first, so that the values from the battle replace today's: the name is the one
        // used then. Those for whom no player is found are listed too, with the battle's values
        // alone.
        if (const auto player = FindPlayer(world.database, *record.Uid)) Describe(*player, user);
        user.Uid = record.Uid;
        user.Name = record.Name;
        user.BattleLevel = record.BattleLevel;
        user.StartTime = int(battle.BattleRecord.StartTime);
        user.RelCamp = ownRecord != records.end() && ownRecord->Camp == record.Camp;
        user.UidType = record.UidType;
    }
    return Done;
}

// Clients can reach a handler only if it is listed here.
constexpr Service services[] = {
    On<QueryFriends>(), On<QueryStates>(),     On<QueryState>(), On<SetFlag>(),

    On<Ask>(),          On<Accept>(),          On<RefuseOne>(),  On<RefuseAll>(), On<Delete>(), On<Follow>(),

    On<Search>(),       On<SearchPrecisely>(), On<Recommend>(),  On<QueryMet>(),
};
}   // namespace

std::span<const Service> FriendsServices() { return services; }

// The order of the tests decides. The connection comes first, so a player who has lost it is
// offline even while the battle goes on; then a battle in any room counts more than the status of
// the last one. Each status not named below gives SoonPlay.
SummonerState StateOf(World& world, Role role) {
    if (!world.Find(role)) return OutLine;
    const auto rooms = world.rooms.RoomsOf(role);
    if (rooms.empty()) return Free;
    if (std::ranges::any_of(rooms, &Room::isInBattle)) return Battle;
    const Room::Status status = rooms.back()->status;   // the room of a match comes after those of its teams
    if (status == Room::Teaming) return Teaming;
    return status == Room::Matching || status == Room::ConfirmingMatch ? Matching : SoonPlay;
}

bool CanBeAsked(World& world, Role role) {
    const SummonerState state = StateOf(world, role);
    return state == Free || state == Teaming || state == Matching;
}

int LastLogout(World& world, Role role) {
    return Number(world.database.Query("SELECT lastLogout FROM roles WHERE id = ?", role));
}

void TellLooks(World& world, Role role) {
    const auto player = FindPlayer(world.database, role);
    if (!player) return;
    PushFriendUpdate push;
    push.Uid = std::to_string(role);
    Describe(*player, push);
    push.HasSex = push.HasHeadgear = push.HasCustomLookFace = true;   // set even if empty
    // Includes ladder points, which only rooms show.
    const std::string looks =
        Format("{0} {1}", SerializeAsServer(push), LadderOf(world.database, role).score);
    // Stores the new looks and returns the old ones in one step. Equal looks end the function, so
    // it may be called whenever something could have changed. A role seen for the first time has
    // an empty text here, and then only friends are told.
    const std::string last = std::exchange(world.knownLooks[role], looks);
    if (last == looks) return;
    for (Rows row = world.database.Query("SELECT friend FROM friends WHERE role = ?", role); row.Next();)
        Push(world, row.Number(0), push);
    if (last.empty()) return;   // the player has just come
    TellTeam(world, role);
    world.rooms.TellLooks(role);
    // Legions have their own type of message, so the looks are described a second time.
    if (const auto member = MembershipOf(world.database, role)) {
        PushLegionMemberUpdate legionPush;
        Describe(*player, legionPush);
        legionPush.HasSex = legionPush.HasHeadgear = true;
        TellLegion(world, member->legion, legionPush);
    }
}

int BattleBegin(const World& world, Role role) {
    // Agrees with StateOf: without a connection there is no battle to tell of, even if the room is
    // still in one.
    if (!world.Find(role)) return 0;
    const auto rooms = world.rooms.RoomsOf(role);
    const auto room = std::ranges::find_if(rooms, &Room::isInBattle);
    return room == rooms.end() ? 0 : (*room)->battleBeganAt;
}

void TellFriends(World& world) {
    // A fresh picture of everyone who is connected. Players who are offline have no entry, so a
    // missing role means OutLine.
    std::map<Role, SummonerState> states;
    for (const Connection* const client : world.connections)
        if (client->role && !client->closed) states[*client->role] = StateOf(world, *client->role);
    if (states == world.knownStates) return;
    // Collects who came, changed or left. If 7 and 9 were Free before, and now 7 is in a Battle
    // and 8 is Free, this holds 7 as Battle, 8 as Free and 9 as OutLine.
    std::map<Role, SummonerState> changed;   // with their current state
    for (const auto& [role, state] : states)
        if (const auto before = world.knownStates.find(role);
            before == world.knownStates.end() || before->second != state)
            changed[role] = state;
    for (const auto& [role, state] : world.knownStates)
        if (!states.contains(role)) changed[role] = OutLine;
    // The new picture is stored before anyone is told. `states` is empty or unspecified after the
    // move, so the rest works with `changed`, which has its own copies.
    world.knownStates = std::move(states);

    // One time for all who left in this round, so the database and the pushes agree.
    const int now = int(SystemTime::UtcSeconds());
    for (const auto& [role, state] : changed) {
        if (state == OutLine) world.database.Do("UPDATE roles SET lastLogout = ? WHERE id = ?", now, role);
        // Fills in the fields that the pushes to friends and to the legion have in common.
        // LastLogout is set only for those who have just left.
        const auto describe = [&](auto& push) {
            push.State = state;
            push.HasState = true;
            push.Time = BattleBegin(world, role);
            if (state == OutLine) push.LastLogout = now;
        };
        PushFriendUpdate push;
        push.Uid = std::to_string(role);
        describe(push);
        for (Rows row = world.database.Query("SELECT friend FROM friends WHERE role = ?", role); row.Next();)
            Push(world, row.Number(0), push);
        TellTeam(world, role);
        if (const auto member = MembershipOf(world.database, role)) {
            PushLegionMemberUpdate legionPush;
            legionPush.RoleId = push.Uid;
            describe(legionPush);
            TellLegion(world, member->legion, legionPush, role);
        }
    }
}
}   // namespace DevServer
