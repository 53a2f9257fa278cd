/*
 * Answers what a client asks before it enters the lobby: a place in the queue, the entry itself, a
 * new account and the server's load. Enqueue hands out a ticket, QueuePosition reports progress,
 * and QueryEntry accepts the ticket together with the password and returns the lobby's address and
 * a token. QueryEntry and QueryLoad share Check, so a wrong password counts the same in both. The
 * queue, accounts and password records live in World and outlast a single request.
 */
#include "base/format.h"
#include "devserver/digests.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "protocol/limits.h"
#include "protocol/messages/login.h"

// Responses of the login server: a place in the queue, then access to the lobby.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;

Code Enqueue(World& world, Connection& client, const EnQueueRequest& request, EnQueueResponse& answer) {
    const Queue::Place& place = world.queue.Enter(client, *request.Account);
    answer.TicketId = place.ticket;
    answer.WicketId = place.wicket;
    answer.Order = world.queue.Order(place);
    answer.Rate = world.options.queueRate;
    return Done;
}

Code QueuePosition(World& world, Connection& client, const QueuePositionRequest&,
                   QueuePositionResponse& answer) {
    // The place is found by connection, so no ticket is needed here; a client that has not queued
    // is refused.
    const Queue::Place* const place = world.queue.Find(client);
    if (!place) return Refused;
    answer.Order = world.queue.Order(*place);
    answer.Rate = world.options.queueRate;
    return Done;
}

// Later means that the password was not judged, so neither success nor failure is noted. Platforms
// above lastOwnChannel fail before the account is even looked up.
Code Check(World& world, const Connection& client, const std::string& account, const std::string& password,
           int platform) {
    if (platform > lastOwnChannel) return LoginFailed;
    const auto storedDigest = world.accounts.PasswordOf(account);
    if (!storedDigest) return NoSuchAccount;
    if (!world.passwords.MayTry(account, client.network)) return Later;
    // The stored salt has to be used, or the two texts compared below would differ even for the
    // right password.
    const auto digest = world.passwords.ComputeDigest(client, password, storedDigest->salt);
    if (!digest) return Later;
    const bool isRight = SameDigest(digest->text, storedDigest->text);
    if (isRight)
        world.passwords.NoteSuccess(account, client.network);
    else
        world.passwords.NoteFailure(account, client.network);
    return isRight ? Done : LoginFailed;
}

Code QueryEntry(World& world, Connection& client, const GateQueryEnterRequest& request,
                GateQueryEnterResponse& answer) {
    const bool isTheirTurn =
        world.queue.IsTurnOf(client, *request.Account, request.TicketId, *request.WicketId, request.Token);
    const Code code =
        isTheirTurn ? Check(world, client, *request.Account, *request.Password, request.Platform) : NoTurn;
    // Later keeps the place, so the client can repeat its request with the same ticket.
    if (code != Later) world.queue.Leave(client);   // after a failure, the player has to queue again
    // Done converts to false, so every other code ends the request here, before a token is issued.
    if (code) return code;
    const Role role = world.accounts.RoleOf(*request.Account);
    answer.Host.emplace_back(client.reachedAddress);
    answer.Port.push_back(world.lobbyPort);
    answer.RoleId = std::to_string(role);
    answer.Token = world.accounts.IssueToken(role);
    answer.Version = Format("Release {0}", world.options.revision);   // not waiting for a store's approval
    return Done;
}

Code Register(World& world, Connection& client, const OfficialOfficialRegisterRequest& request,
              OfficialOfficialRegisterResponse&) {
    // Names may have 1 to 64 bytes: 64 pass, 65 are refused.
    if (request.Account->empty() || request.Account->size() > 64 || request.Password->empty()) return Refused;
    if (world.accounts.PasswordOf(*request.Account)) {
        world.passwords.Forget(client);   // somebody else may have taken the name meanwhile
        return NameTaken;
    }
    if (!world.passwords.MayRegister(client.network)) return Later;
    const auto password = world.passwords.ComputeDigest(client, *request.Password);
    if (!password) return Later;
    // The name was free above, but Register has the last word; success is noted only once it has
    // stored the account.
    if (!world.accounts.Register(*request.Account, *password)) return NameTaken;
    world.passwords.NoteSuccess(*request.Account, client.network);
    world.passwords.NoteRegistered(client.network);
    return Done;
}

// Anybody can ask for the server's load. The player's role is only included if the password is correct; if it
// is wrong, the response says so.
Code QueryLoad(World& world, Connection& client, const QueryServerLoadInfoRequest& request,
               QueryServerLoadInfoResponse& answer) {
    constexpr int normal = 1;
    answer.Msg.ServerStatus = normal;
    // An empty name is a plain question about the load, so its failed check still gives Done.
    if (const Code code = Check(world, client, *request.Account, *request.Password, request.Platform))
        return request.Account->empty() ? Done : code;
    if (const auto player = FindPlayer(world.database, world.accounts.RoleOf(*request.Account)))
        Describe(*player, answer.Msg);
    return Done;
}

constexpr Service services[] = {
    On<Enqueue>(), On<QueuePosition>(), On<QueryEntry>(), On<Register>(), On<QueryLoad>(),
};
}   // namespace

std::span<const Service> LoginServices() { return services; }
}   // namespace DevServer
