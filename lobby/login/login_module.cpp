/*
 * Connects the login's messages and classes to the rest of the client. RegisterLogin adds the
 * receivers, the functions behind Ports::UserEnterMgr, a panel and the scene businesses. An
 * arriving message is either raised as an event as it is, or goes to a small handler that updates
 * UserInfoManager, UserEnterMgr or the SDK where needed and raises events for others. The handlers
 * keep no state of their own.
 */
#include "core/app/universe_classes.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_classes.h"
#include "core/panels/windows/window.h"
#include "core/start/game_app.h"
#include "lobby/chat/events.h"
#include "lobby/common/notices.h"
#include "lobby/heropages/events.h"
#include "lobby/lobby_module.h"
#include "lobby/login/events.h"
#include "lobby/login/lobby_gate_api.h"
#include "lobby/login/messages.h"
#include "lobby/login/notice_land_panel.h"
#include "lobby/login/server_info_business.h"
#include "lobby/login/user_enter_mgr.h"
#include "lobby/login/user_login_business.h"
#include "lobby/role/user_save_mgr.h"
#include "lobby/rooms/events.h"
#include "net/events.h"
#include "net/net_manager.h"
#include "net/ports.h"
#include "net/receivers.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/messages/entry.h"
#include "protocol/messages/login.h"

using namespace GameUI;

namespace {
using namespace GameMsg;

// UserEnterMgr handles the answer first, so listeners to the event find its effects in place.
void OnEnter(const EnterEnterResponse& answer) {
    UserEnterMgr::OnEnterLobbyEvent(answer);
    Raise(LobbyEvent::LOBBY_POP_ACTIVE);
}

void OnCreateRole(const EnterCreateRoleResponse& answer) {
    // A failure returns before the user's state changes, so the player stays where the role is
    // created.
    if (answer.Code != 0) return Raise(UILogicEventDefine::UILogicEvent_CreateRoleFailed, answer.Code);
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Lobby);
    AnySDK::Instance().OnRoleCreate(LogRoleInfo::AutoCreateInstance());
    // Now that a role exists, the client asks to enter again; the answer arrives in OnEnter.
    UserEnterMgr::SendEnterMsg(0);
}

void OnKicked(const PushBeKicked& push) {
    GameLogging::Info("The lobby kicked the player: {0}", push.Reason);
    // A kick without a reason is only logged.
    if (!push.HasReason) return;
    UserLoginBusiness::KickedInfo info{*push.Reason};
    Raise(UILogicEventDefine::UILogicEvent_BeKickedByServer, EventArg::Record(info));
}

// The answer's content doesn't matter: its arrival on this connection, with the time, is the
// heartbeat.
void OnPing(const EntryPingResponse&, const Received& received) {
    RemoteHeartbeatArgs args{received.remote->Type(), received.time};
    Raise(LevelEventDefine::Remote_Hearbeat, args);
}

void OnToken(const QueryPersonalCenterTokenResponse& answer) {
    // A refused query empties the stored token, so an older one isn't used further.
    UserInfoManager::Instance().NetToken = answer.Code == 0 ? *answer.Token : "";
    AnySDK::Instance().CommunitySetUserToken(*answer.Token);
    Raise(LobbyEvent::LOBBY_TOKEN, answer.Code);
}

// The room itself is sent as if the player had just entered it. If one can't be loaded, the next is
// requested.
void OnRoomInfo(const UserQueryRoomInfoResponse& answer) {
    if (ShowIfRefused(answer.Code)) Raise(LobbyEvent::QUERY_CONNECTION_ROOMINFO);
}

void OnRooms(const UserQueryReconnectionInfoResponse& answer) {
    Raise(LobbyEvent::QUERY_CONNECTION_INFO, answer.RoomNum);
    Raise(LobbyEvent::ROOM_INFO_RESULT, answer.RoomNum);
}

// The key tells listeners which server the load belongs to, since several can be asked at once.
// The arguments hold a pointer to the answer, so a listener that needs the data later has to copy
// it.
void OnServerLoad(QueryServerLoadInfoResponse& answer, const Received& received) {
    ServerStatusResponseArgs args{received.remote->Key(), &answer};
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::SERVER_STATUS_RESPONSE, received.remote, args);
}

// Passes a pointer, so here too a listener has to copy what it wants to keep.
void OnAccountBound(BindAccountResponse& answer) { Raise(QJChatEventDefine::QJCHAT_LOGIN_INIT, &answer); }

// RaiseMessage hands the message itself to the event's listeners, so the type named here and the
// one they take have to fit together. Call leads to a function above.
constexpr Receiver receivers[] = {
    Receive<GateQueryEnterResponse>().RaiseMessage(LobbyEvent::LOGIN_RESULT),
    Receive<EnQueueResponse>().RaiseMessage(LobbyEvent::LOGIN_LINE_UP_RESULT),
    Receive<QueuePositionResponse>().RaiseMessage(LobbyEvent::LOGIN_REFRESH_QUEUE_POS),
    Receive<PushEnQueueTurn>().RaiseMessage(LobbyEvent::LOGIN_GET_QUEUE_TURN),
    Receive<OfficialOfficialRegisterResponse>().RaiseMessage(LobbyEvent::OFFICIAL_OFFICIAL_REGISTER),
    Receive<QueryServerLoadInfoResponse>().Call<OnServerLoad>(),

    Receive<EnterEnterResponse>().Call<OnEnter>(),
    Receive<EnterCreateRoleResponse>().Call<OnCreateRole>(),
    Receive<EntryPingResponse>().Call<OnPing>(),
    Receive<PushBeKicked>().Call<OnKicked>(),
    Receive<BindAccountResponse>().Call<OnAccountBound>(),
    Receive<QueryPersonalCenterTokenResponse>().Call<OnToken>(),
    Receive<UserQueryReconnectionInfoResponse>().Tip().Call<OnRooms>(),
    Receive<UserQueryRoomInfoResponse>().Call<OnRoomInfo>(),
};
}   // namespace

// The array exists as long as the program runs, so the span may be kept.
std::span<const Receiver> LoginReceivers() { return receivers; }

void RegisterLogin() {
    // Only tables listed in receiverTables are registered; a new one has to be added there.
    for (ReceiverTable* const table : receiverTables) Receivers::Add(table());
    // Code that knows only Ports::UserEnterMgr reaches the real functions through these
    // assignments, so they have to be made before it calls them.
    Ports::UserEnterMgr::OnHandShakeSynAck = UserEnterMgr::OnHandShakeSynAck;
    Ports::UserEnterMgr::OnDisabled = UserEnterMgr::OnDisabled;
    Ports::UserEnterMgr::BackReLogin = UserEnterMgr::BackReLogin;
    PanelClasses::Add<LobbyNoticeLandPanel>();
    UniverseClasses::Add<NoticeMgr, UserSaveMgr, LobbyGateAPI, ServerInfoBusiness, UserLoginBusiness>();
}
