#include "net/recovery/reconnect_policies.h"
#include "base/game_logging.h"
#include "core/app/ui_event_manager.h"
#include "core/app/user_info_manager.h"
#include "core/events/lobby.h"
#include "net/messages/connection.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/remote.h"

void VirtualReconnect::OnStartConnect() {
    remote_.OnEnable();
    IsReconnecting = true;
}
void VirtualReconnect::OnConnected() {
    remote_.OnEnable();
    ReconnectTimes = 0;
    IsReconnecting = false;
}
void VirtualReconnect::OnLost() {
    remote_.OnDisable();
    IsReconnecting = false;
}
void VirtualReconnect::HandShake() {
    GameMsg::HandShakeSyn hello;
    hello.Sys.Type = "engine-socket";
    hello.Sys.Version = "0.3.0";
    remote_.SendMessage(GameMsg::ELobbyMsgProto::HandShakeSyn, hello, PackageType::PKG_HANDSHAKE);
}

void LoginReconnectManager::OnConnected() {
    VirtualReconnect::OnConnected();
    HandShake();
}

LobbyReconnectManager::LobbyReconnectManager(Remote& remote) : VirtualReconnect(remote) {
    UIEventManager::Instance().AddEventListener(LobbyEvent::QUERY_CONNECTION_INFO,
                                                listening_.bind<&LobbyReconnectManager::OnConnectInfo>(this));
}
void LobbyReconnectManager::OnConnected() {
    VirtualReconnect::OnConnected();
    HandShake();
}
void LobbyReconnectManager::OnDisConnect() {
    VirtualReconnect::OnDisConnect();
    UserInfoManager::Instance().IsGetRoomData = false;
}
void LobbyReconnectManager::OnConnectInfo(const EventArg& rooms) {
    // TODO(rooms): ask for each of them, one after the other, and go back into the room or battle that is
    // left; without one, back from a battle to the lobby. TODO(chat): enter the public channel again.
    if (const int* const count = rooms.As<int>(); count && *count > 0)
        GameLogging::Info("The player is still in {0} rooms", *count);
    UserInfoManager::Instance().IsGetRoomData = true;
    UIEventManager::Instance().RaiseUIEvent(LobbyEvent::LOBBY_LOGIN_Reconnect);
}

void ServerStatusReconnectManager::OnConnected() {
    VirtualReconnect::OnConnected();
    HandShake();
}
void ServerStatusReconnectManager::OnConnectFail(SocketErrorType code) {
    VirtualReconnect::OnConnectFail(code);
    GameLogging::Error("ConnectFail ServerKey={0}", remote_.Key());
}
void ServerStatusReconnectManager::OnTimeout() {
    VirtualReconnect::OnTimeout();
    GameLogging::Error("TimeOut ServerKey={0}", remote_.Key());
}
