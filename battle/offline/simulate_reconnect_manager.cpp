/*
 * Adapts the shared reconnect logic to a server at 127.0.0.1. Losses and socket errors go to the
 * base class first and are then announced as events, while the two After methods choose the next
 * step from the state of the local server and of the battle.
 */
#include "battle/offline/simulate_reconnect_manager.h"
#include "battle/offline/events.h"
#include "battle/offline/local_server_mgr.h"
#include "battle/offline/simulate_lobby.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "net/net_manager.h"

void SimulateReconnectManager::OnDisConnect(SocketErrorType code) {
    VirtualReconnect::OnDisConnect(code);
    const bool isLobbysEnd = remote_.Type() != RemoteType::SIMULATE_LOBBY;
    if (isLobbysEnd && code == SocketErrorType::ConnectionAborted)
        Raise(LobbyEvent::SIMULATE_REMOTE_REMOVE, remote_.Key());
}

void SimulateReconnectManager::OnSocketException() {
    VirtualReconnect::OnSocketException();
    Raise(BattleEvent::SIMULATE_SERVER_RESTART);
}

NextStep SimulateReconnectManager::AfterLoss() {
    return LocalServerMgr::Instance().Running() ? NextStep::TryAgain : NextStep::Nothing;
}

NextStep SimulateReconnectManager::AfterRefusal(bool networkLost) {
    // Even in an unfinished battle the result is Ask if networkLost is set.
    return UserInfoManager::Instance().IsInBattleWithoutEnd() && !networkLost ? NextStep::StartAnew
                                                                              : NextStep::Ask;
}

void SimulateReconnectManager::Connect() {
    // The port is read at each attempt, so a change since the last connection is picked up.
    const int port = SimulateLobby::Instance().NetManager().GetSimulateSLCPort();
    NetManager::Instance().ConnectServer("127.0.0.1", port, remote_.Type());
}
