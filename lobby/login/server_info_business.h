#pragma once
#include "base/ordered_map.h"
#include "base/subscriptions.h"
#include "core/app/universe_parts.h"
#include "net/remote.h"
#include <map>

namespace GameMsg {
struct QueryServerLoadInfoResponse;
}

// A game server's status, carried by the event SERVER_STATUS_RESPONSE.
struct ServerStatusResponseArgs {
    std::string RemoteKey;   // the server's
    const GameMsg::QueryServerLoadInfoResponse* Msg = nullptr;
};

// Queries the status of game servers, for the list to choose from: whether they are open, how full they are,
// and which role the account has there. Each is queried on a connection of its own, at most every ten seconds
// for the same account.
class ServerInfoBusiness final : public BaseSceneBusiness, public IUpdate {
public:
    void OnStart() override;
    void OnEnd() override;
    void OnUpdate(float elapse) override;

private:
    void OnRequestServerStatus(const std::string& uid);          // for all servers
    void OnRequestCurrentServerStatus(const std::string& uid);   // for the selected server
    void RequestServer(const std::string& key, const Ref<ServerInfo>& server, const std::string& uid);
    void OnRemoteConnected(const EventArg& remote, const EventArg&);
    void OnRemoteMessage(const ServerStatusResponseArgs& answer);
    void OnRemoteCheckConnectFail(const EventArg& remote, const EventArg&);

    Subscriptions listening_;
    OrderedMap<std::string, Ref<Remote>> remotes_;   // by server key

    struct Request {
        std::string uid;
        std::int64_t sentAt;
    };

    std::map<std::string, Request> requests_;   // the latest to each server
};
