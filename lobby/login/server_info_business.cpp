/*
 * Asks game servers for their load and the account's role there. A query event leads to
 * RequestServer, which opens a connection. Its handshake event sends the request, and the response
 * or a failed connection check then updates the ServerStatus kept by ServerInfoManager and
 * refreshes the screens. The server's key links all of this: it indexes the connections and the
 * latest requests, and the connection carries it so that a result finds its server.
 */
#include "lobby/login/server_info_business.h"
#include "base/system_time.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "lobby/login/events.h"
#include "lobby/login/lobby_gate_api.h"
#include "lobby/login/user_enter_mgr.h"
#include "net/events.h"
#include "net/recovery/server_info_manager.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/limits.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/login.h"

using namespace GameMsg;
using List = ServerInfoManager;

namespace {
void RefreshScreens() { Raise(UILogicEventDefine::UILogicEvent_ServerStatusRefreshed); }

// The request must be for the account that is logged in, as that is what the servers are sent.
bool IsOwnAccount(const std::string& uid) {
    if (uid == AnySDK::Instance().GetUid()) return true;
    GameLogging::Error("Ignoring a server query for another account");
    return false;
}
}   // namespace

void ServerInfoBusiness::OnStart() {
    ListenTo<&ServerInfoBusiness::OnRequestServerStatus>(
        listening_, this, UILogicEventDefine::UILogicEvent_QueryAllServerStatus);
    ListenTo<&ServerInfoBusiness::OnRequestCurrentServerStatus>(
        listening_, this, UILogicEventDefine::UILogicEvent_QueryCurrServerStatus);
    ListenTo<&ServerInfoBusiness::OnRemoteConnected>(listening_, this,
                                                     LevelEventDefine::SERVER_STATUS_HANSHAKE);
    ListenTo<&ServerInfoBusiness::OnRemoteMessage>(listening_, this,
                                                   LevelEventDefine::SERVER_STATUS_RESPONSE);
    ListenTo<&ServerInfoBusiness::OnRemoteCheckConnectFail>(listening_, this,
                                                            LevelEventDefine::SERVER_CHECKIPPORT_FAILED);
}

void ServerInfoBusiness::OnEnd() {
    // Listening ends first, so that nothing set off by disposing the connections reaches this
    // object. For the same reason the map is emptied before the loop starts.
    listening_.Clear();
    for (const auto& [key, remote] : std::exchange(remotes_, {})) remote->Dispose();
}

void ServerInfoBusiness::OnUpdate(float elapse) {
    const auto remotes = remotes_;   // a copy, as responses may replace some
    for (const auto& [key, remote] : remotes) remote->Update(elapse);
}

void ServerInfoBusiness::OnRequestServerStatus(const std::string& uid) {
    if (!IsOwnAccount(uid)) return;
    const auto servers = List::Instance().GameServers();
    for (const auto& [key, server] : servers) RequestServer(key, server, uid);
}

void ServerInfoBusiness::OnRequestCurrentServerStatus(const std::string& uid) {
    // Null if no server is selected, and then nothing is requested.
    const Ref<ServerInfo> server = List::Instance().GetSelectedServer();
    if (IsOwnAccount(uid) && server) RequestServer(List::Instance().SelectedGameServer, server, uid);
}

// Starts a query unless the same account queried this server less than ten seconds ago. After a
// request at 50,000 ms, one at 59,999 is dropped and one at 60,000 goes through. Another account
// needn't wait.
void ServerInfoBusiness::RequestServer(const std::string& key, const Ref<ServerInfo>& server,
                                       const std::string& uid) {
    constexpr int minIntervalMs = 10'000;
    const std::int64_t now = SystemTime::Steady();
    if (const auto last = requests_.find(key); last != requests_.end()) {
        if (last->second.uid == uid && now - last->second.sentAt < minIntervalMs) return;
        server->ForgetAddress();   // it may have closed or come back since
    }
    // Noted when the attempt starts, not when it is answered, so servers that fail or stay silent
    // are held to the interval, too.
    requests_[key] = {uid, now};
    // A reference to the map's slot: each server has at most one connection, so an earlier one is
    // disposed of before it is replaced.
    Ref<Remote>& remote = remotes_[key];
    if (remote) remote->Dispose();
    remote = Remote::Create(RemoteType::SEVER_STATUS);
    // Must be set before connecting, because OnRemoteCheckConnectFail finds the server by this key
    // and ignores a connection without one.
    remote->SetKey(key);
    // The temporary Ref keeps the connection alive until the call returns, even if a handler that
    // runs meanwhile replaces the slot or empties the map.
    Ref<Remote>(remote)->ConnectServer(server);
}

void ServerInfoBusiness::OnRemoteConnected(const EventArg& sender, const EventArg&) {
    Remote* const remote = sender.As<Remote>();
    if (!remote) return;
    AnySDK& sdk = AnySDK::Instance();
    // Decides which field carries the session: Password for channels up to lastOwnChannel, Session
    // for the others. The other field stays empty, as in UserEnterMgr::SendLoginData.
    const bool isOwnChannel = sdk.GetChannelID() <= lastOwnChannel;
    QueryServerLoadInfoRequest request;
    request.Account = sdk.GetUid();
    request.Platform = sdk.GetChannelID();
    request.LType = LobbyGateAPI::GetLTypeValue(false);
    const std::string session = sdk.GetSid().value_or("");
    request.Password = isOwnChannel ? session : "";
    request.Session = isOwnChannel ? "" : session;
    request.JsonOpts = sdk.GetChannelLoginParams();
    request.ExtJson = UserEnterMgr::GetLoginExtData();
    remote->SendMessage(request, PackageType::PKG_DATA);
}

void ServerInfoBusiness::OnRemoteMessage(const ServerStatusResponseArgs& answer) {
    enum { Closed = 1007, IsNormal = 1, IsCrowded = 2 };
    ServerStatus* const status = List::Instance().GameServerStatus(answer.RemoteKey);
    if (!status) return GameLogging::Error("Ignoring the status of unknown server {0}", answer.RemoteKey);
    const int code = answer.Msg->Code;
    // These two codes aren't logged as errors, and the load sent with them still counts below.
    const bool isMistyped = code == AnswerCode::NoSuchAccount || code == AnswerCode::LoginFailed;
    if (code != 0 && !isMistyped) GameLogging::Error("A server rejected the status query: {0}", code);
    const auto& info = answer.Msg->Msg;   // zero and empty if the server sent none
    // The load takes precedence over the code: a load of 2 gives Crowd even with code 1007. Closed
    // needs code 1007 and a load that is neither 1 nor 2. Code 0 with load 0 gives Unknown.
    status->WorkStatus = info.ServerStatus == IsNormal    ? ServerStatus::Normal
                         : info.ServerStatus == IsCrowded ? ServerStatus::Crowd
                         : code == Closed                 ? ServerStatus::Closed
                                                          : ServerStatus::Unknown;
    // A closed server still has the role.
    if (status->WorkStatus != ServerStatus::Closed) status->RoleInfo.reset();
    // A name is the sign that the account has a role there. Without one, the role stays empty
    // after the reset above, or, for a closed server, stays as last known.
    if (!info.Name.value_or("").empty())
        status->RoleInfo = {.RoleName = *info.Name,
                            .LookFace_Custom = info.CustomLookFace.value_or(""),
                            .LookFace_Sing = info.SignCustomLookFace.value_or(""),
                            .RoleLv = info.Level,
                            .RoleLadder = info.LadderLevel,
                            .LookFace = info.LookFace};
    List::Instance().SaveCurUserStatus();
    RefreshScreens();
}

void ServerInfoBusiness::OnRemoteCheckConnectFail(const EventArg& sender, const EventArg&) {
    const Remote* const remote = sender.As<Remote>();
    if (!remote || remote->Key().empty()) return;
    // Only the work status changes here. The role is kept, as it is when a server answers that it
    // is closed.
    if (ServerStatus* const status = List::Instance().GameServerStatus(remote->Key()))
        status->WorkStatus = ServerStatus::Closed;
    RefreshScreens();
}
