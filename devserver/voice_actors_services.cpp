/*
 * Lets players follow voice actors, look them up and rank them by number of followers. The
 * handlers that list actors share one base query, which yields the role in column 0 and the fans
 * in column 1, and append their own conditions, order and limit. Each row is then turned into a
 * message by looking up the player. Follow alone writes to the database, and it also pushes the
 * result to both sides. The handlers are reachable from outside only through the table at the end.
 */
#include "devserver/friends.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "protocol/limits.h"
#include "protocol/messages/player_states.h"
#include "protocol/messages/rank_lists.h"
#include "protocol/messages/role.h"
#include "protocol/messages/voice_actors.h"

// Voice actors and their followers.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;

// Ends inside the WHERE clause with a space, so whatever is appended must go on with AND. Actors
// without followers get 0 fans from the subquery.
const std::string actors =
    "SELECT role, (SELECT count(*) FROM followers WHERE actor = nameplates.role) AS fans "
    "FROM nameplates JOIN roles ON id = role WHERE auth = 10 ";

// The condition becomes part of the SQL text, while the values fill its placeholders, so text from
// a request belongs in the values.
Rows Actors(World& world, const char* condition, const auto&... values) {
    return world.database.Query(actors + condition, values...);
}

// The State part is compiled only for messages that have such a field, so one template serves both
// kinds.
template <class M> void DescribeActor(World& world, const Player& player, M& message) {
    Describe(player, message);
    if constexpr (requires { message.State; }) DescribeState(world, player.id, message);
}

// The list grows only after the lookup succeeds, so a row without a player leaves no empty entry.
template <class List> void DescribeAll(World& world, Rows row, List& list) {
    while (row.Next())
        if (const auto player = FindPlayer(world.database, row.Number(0)))
            DescribeActor(world, *player, list.emplace_back());
}

Code Follow(World& world, Connection& client, const FollowVaRequest& request, FollowVaResponse& answer) {
    auto actor = FindPlayer(world.database, *request.Uid);
    // Refuses before anything is written: unknown players, oneself, and players who aren't voice
    // actors.
    if (!actor || actor->id == *client.role || actor->auth != Player::voiceActor) return Refused;
    const bool follows = request.Action == FollowAction::Follow;
    // Any action other than Follow counts as unfollowing. OR IGNORE skips a row that would break a
    // uniqueness constraint, and deleting a missing row does nothing, so repeated requests still
    // get a normal answer.
    if (follows)
        world.database.Do("INSERT OR IGNORE INTO followers (role, actor) VALUES (?, ?)", *client.role,
                          actor->id);
    else
        world.database.Do("DELETE FROM followers WHERE role = ? AND actor = ?", *client.role, actor->id);
    actor = FindPlayer(world.database, actor->id);   // with the new number of followers
    answer.Uid = request.Uid;
    answer.Action = request.Action;
    answer.VaFansNum = actor->fans;
    PushRoleUpdate actorPush;
    actorPush.VaFansNum = actor->fans;
    actorPush.HasVaFansNum = true;
    Push(world, actor->id, actorPush);
    // The follower's client gets a full description of a new actor, but just the Uid of a removed
    // one.
    if (follows) {
        PushFollowVaAdd push;
        DescribeActor(world, *actor, push);
        client.Push(push);
    } else {
        PushFollowVaDel push;
        push.Uid = request.Uid;
        client.Push(push);
    }
    return Done;
}

// The base query still applies, so someone followed earlier whose auth is no longer 10 is left
// out.
Code QueryFollowed(World& world, Connection& client, const QueryAllFocusVaRequest&,
                   QueryAllFocusVaResponse& answer) {
    DescribeAll(world,
                Actors(world, "AND role IN (SELECT actor FROM followers WHERE role = ?)", *client.role),
                answer.FocusVa);
    return Done;
}

// A Sex of 0 matches every actor, because 0 IN (0, sex) is true; 2 matches only those whose sex is
// 2. The clamp matters because SQLite takes a negative LIMIT as none: -1 becomes 0, and 80 becomes
// 50.
Code Recommend(World& world, Connection& client, const QueryRecommendVaRequest& request,
               QueryRecommendVaResponse& answer) {
    DescribeAll(
        world,
        Actors(
            world,
            "AND role != ?1 AND role NOT IN (SELECT actor FROM followers WHERE role = ?1) AND ?2 IN (0, sex) "
            "ORDER BY random() LIMIT ?3",
            *client.role, request.Sex, std::clamp(request.Num, 0, 50)),
        answer.Users);
    return Done;
}

Code Search(World& world, Connection& client, const FuzzySearchVaRequest& request,
            FuzzySearchVaResponse& answer) {
    if (request.FirstSearch != 1 || request.Name->empty()) return Done;   // the first one had all results
    // instr gives 0, which is false, when the text doesn't occur. Shorter names come first, so the
    // closest matches survive the limit.
    DescribeAll(world,
                Actors(world,
                       "AND role != ? AND instr(lower(name), lower(?)) ORDER BY length(name), name LIMIT 50",
                       *client.role, *request.Name),
                answer.Users);
    return Done;
}

// Matches the whole name, and lists each actor who bears it.
Code SearchPrecisely(World& world, Connection& client, const PreciseFindVaRequest& request,
                     PreciseFindVaResponse& answer) {
    DescribeAll(world, Actors(world, "AND role != ? AND name = ?", *client.role, *request.Name),
                answer.Users);
    return Done;
}

// The hundred voice actors with the most fans.
template <bool followedOnly, class Request, class M>
Code QueryBest(World& world, Connection& client, const Request& request, M& answer) {
    answer.HasRes = !request.IsOnlyMyself;
    if constexpr (!followedOnly) {
        answer.HasSelfRes = true;
        // Stays -1 unless the loop meets the client's own role.
        answer.SelfRes.Rank = -1;   // for players who aren't voice actors
    }
    int rank = 0;
    // With ?1 = 0 the subquery has no effect, so one statement serves both rankings. Fans are
    // counted over all followers in either case. The role breaks ties, which keeps the order
    // stable: fans of 5, 5 and 3 get ranks 1, 2 and 3.
    for (Rows row = Actors(world,
                           "AND (?1 = 0 OR role IN (SELECT actor FROM followers WHERE followers.role = ?2)) "
                           "ORDER BY fans DESC, role",
                           int(followedOnly), *client.role);
         row.Next();) {
        // Counts every row, and the loop goes on after the list is full, so that an actor in place
        // 250 still learns that rank.
        ++rank;
        if constexpr (!followedOnly)
            if (row.Number(0) == *client.role) {
                answer.SelfRes.Rank = rank;
                answer.SelfRes.VaFansNum = int(row.Number(1));
            }
        const auto player = FindPlayer(world.database, row.Number(0));
        if (player && !request.IsOnlyMyself && int(answer.Res.size()) < rankedPlaces)
            DescribeActor(world, *player, answer.Res.emplace_back());
    }
    return Done;
}

constexpr Service services[] = {
    On<Follow>(),
    On<QueryFollowed>(),
    On<Recommend>(),
    On<Search>(),
    On<SearchPrecisely>(),
    On<QueryBest<false, GetWorldFocusVaTop100Request, GetWorldFocusVaTop100Response>>(),
    On<QueryBest<true, GetFriendFocusVaTop100Request, GetFriendFocusVaTop100Response>>(),
};
}   // namespace

// The span stays valid after the return, as the table has static storage.
std::span<const Service> VoiceActorsServices() { return services; }
}   // namespace DevServer
