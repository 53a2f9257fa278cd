#include "devserver/player.h"
#include "devserver/service.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/login.h"

// What the login server answers: a place in the queue, then the way into the lobby.
namespace DevServer {
namespace {
using namespace GameMsg;

// Accounts of other platforms would have to be checked there.
constexpr int ownChannels = 1000;

int Enqueue(World& world, Connection& client, const EnQueueRequest& request, EnQueueResponse& answer) {
    const Queue::Place& place = world.queue.Enter(client, *request.Account);
    answer.TicketId = place.ticket;
    answer.WicketId = place.wicket;
    answer.Order = world.queue.Order(place);
    answer.Rate = world.options.queueRate;
    return Done;
}
int QueuePosition(World& world, Connection& client, const QueuePositionRequest&,
                  QueuePositionResponse& answer) {
    const Queue::Place* const place = world.queue.Find(client);
    if (!place) return Refused;
    answer.Order = world.queue.Order(*place);
    answer.Rate = world.options.queueRate;
    return Done;
}

int Check(const World& world, const MaybeText& account, const MaybeText& password, int platform) {
    if (platform > ownChannels) return LoginFailed;
    switch (world.accounts.Check(*account, *password)) {
    case Login::Ok: return Done;
    case Login::NoSuchAccount: return NoSuchAccount;
    default: return LoginFailed;
    }
}

int QueryEntry(World& world, Connection& client, const GateQueryEnterRequest& request,
               GateQueryEnterResponse& answer) {
    if (!world.queue.Redeem(client, *request.Account, request.TicketId, *request.WicketId, request.Token))
        return NoTurn;
    if (const int code = Check(world, request.Account, request.Password, request.Platform)) return code;
    const Role role = world.accounts.RoleOf(*request.Account);
    answer.Host.emplace_back(client.reached);
    answer.Port.push_back(world.lobbyPort);
    answer.RoleId = std::to_string(role);
    answer.Token = world.accounts.GiveToken(role);
    answer.Version = "Release";   // no store's approval is waited for
    return Done;
}

int Register(World& world, Connection&, const OfficialOfficialRegisterRequest& request,
             OfficialOfficialRegisterResponse&) {
    if (request.Account->empty() || request.Account->size() > 64 || request.Password->empty()) return Refused;
    return world.accounts.Register(*request.Account, *request.Password) ? Done : NameTaken;
}

// Anybody may ask how the server does; of his role hears only who knows the password, and who gives an account
// hears when that is wrong.
int QueryLoad(World& world, Connection&, const QueryServerLoadInfoRequest& request,
              QueryServerLoadInfoResponse& answer) {
    constexpr int normal = 1;
    answer.Msg.ServerStatus = normal;
    if (const int code = Check(world, request.Account, request.Password, request.Platform))
        return request.Account->empty() ? Done : code;
    if (const auto player = FindPlayer(world.database, world.accounts.RoleOf(*request.Account)))
        Describe(*player, answer.Msg);
    return Done;
}

constexpr Service services[] = {
    On<Enqueue>(ELobbyMsgProto::Enqueue),
    On<QueuePosition>(ELobbyMsgProto::QueuePosition),
    On<QueryEntry>(ELobbyMsgProto::GateQueryEntry),
    On<Register>(ELobbyMsgProto::OfficialOfficialRegister),
    On<QueryLoad>(ELobbyMsgProto::QueryServerLoadInfo),
};
}   // namespace

std::span<const Service> LoginServices() { return services; }
}   // namespace DevServer
