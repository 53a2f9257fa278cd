#include "devserver/connection.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/login.h"

// What the login server answers: a place in the queue, then the way into the lobby.
namespace DevServer {
namespace {
using namespace GameMsg;

enum Code { Done = 0, Refused = 1, NoSuchAccount = 1003, NoTurn = 1023, LoginFailed = 1100 };

// Accounts of other platforms would have to be checked there.
constexpr int ownChannels = 1000;

void Enqueue(World& world, Connection& client, const EnQueueRequest& request, EnQueueResponse& answer) {
    const Queue::Place& place = world.queue.Enter(client, *request.Account);
    answer.TicketId = place.ticket;
    answer.WicketId = place.wicket;
    answer.Order = world.queue.Order(place);
    answer.Rate = world.options.queueRate;
}
void QueuePosition(World& world, Connection& client, const QueuePositionRequest&,
                   QueuePositionResponse& answer) {
    const Queue::Place* const place = world.queue.Find(client);
    answer.Code = place ? Done : Refused;
    answer.Order = place ? world.queue.Order(*place) : 0;
    answer.Rate = world.options.queueRate;
}

int Check(const World& world, const MaybeText& account, const MaybeText& password, int platform) {
    if (platform > ownChannels) return LoginFailed;
    switch (world.accounts.Check(*account, *password)) {
    case Login::Ok: return Done;
    case Login::NoSuchAccount: return NoSuchAccount;
    default: return LoginFailed;
    }
}

void QueryEntry(World& world, Connection& client, const GateQueryEnterRequest& request,
                GateQueryEnterResponse& answer) {
    if (!world.queue.Redeem(client, *request.Account, request.TicketId, *request.WicketId, request.Token)) {
        answer.Code = NoTurn;
        return;
    }
    answer.Code = Check(world, request.Account, request.Password, request.Platform);
    if (answer.Code != Done) return;
    const Role role = world.accounts.RoleOf(*request.Account);
    answer.Host.emplace_back(world.options.address);
    answer.Port.push_back(world.lobbyPort);
    answer.RoleId = std::to_string(role);
    answer.Token = world.accounts.GiveToken(role);
}

void Register(World& world, Connection&, const OfficialOfficialRegisterRequest& request,
              OfficialOfficialRegisterResponse& answer) {
    const bool fits =
        !request.Account->empty() && request.Account->size() <= 64 && !request.Password->empty();
    answer.Code = fits && world.accounts.Register(*request.Account, *request.Password) ? Done : Refused;
}

void QueryLoad(World& world, Connection&, const QueryServerLoadInfoRequest& request,
               QueryServerLoadInfoResponse& answer) {
    constexpr int normal = 1;
    answer.Msg.ServerStatus = normal;
    if (Check(world, request.Account, request.Password, request.Platform) != Done) return;
    Rows role = world.database.Query("SELECT name, lookFace FROM roles WHERE id = ? AND name NOT NULL",
                                     world.accounts.RoleOf(*request.Account));
    if (!role.Next()) return;
    answer.Msg.Name = role.Text(0);
    answer.Msg.LookFace = int(role.Number(1));
    answer.Msg.Level = 1;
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
