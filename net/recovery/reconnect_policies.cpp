#include "net/recovery/reconnect_policies.h"
#include "base/game_logging.h"
#include "base/system_time.h"
#include "core/app/ports.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/start/game_app.h"
#include "net/events.h"
#include "net/lobby_requests.h"
#include "net/messages/battle_login.h"
#include "net/messages/battle_msg_proto.h"
#include "net/messages/chat.h"
#include "net/messages/connection.h"
#include "net/messages/entry.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/room_types.h"
#include "net/net_manager.h"
#include "net/ports.h"
#include "net/recovery/events.h"
#include "net/recovery/reconnect_manager.h"
#include "net/remote_parts.h"

using Info = UserInfoManager;
using enum UIEnum::UserState;

namespace {
bool IsSelectingHero() { return Info::Instance().UserState.Value() == Lobby_SelectHero; }
bool InBattle() { return Info::Instance().IsInBattleWithoutEnd(); }

// Tells the player which attempt it is.
void TellAttempt(const VirtualReconnect& policy) {
    Raise(LobbyEvent::LOADING_REFRESH_START_TIME);
    if (policy.ReconnectTimes > 0) Raise(LobbyEvent::LOADING_REFRESH_TIMES, policy.ReconnectTimes);
}
// Tells the player why, and returns them to the lobby.
void EndBattle(const char* text, UIEnum::WindowsPriority priority) {
    Info::Instance().UserState.SetValue(BattleEnd);
    BattleErrorInfo error{text, priority};
    Raise(BattleEvent::BATTLE_END_BACK_LOBBY, error);
}
}   // namespace

void VirtualReconnect::OnStartConnect() {
    remote_.OnEnable();
    IsReconnecting = true;
}
void VirtualReconnect::OnConnected() {
    remote_.OnEnable();
    if (!RemoteBuilder::Of(remote_.Type())->accept) return;   // its server takes no greeting
    GameMsg::HandShakeSyn hello;
    hello.Sys.Type = "engine-socket";
    hello.Sys.Version = "0.3.0";
    remote_.SendMessage(GameMsg::ELobbyMsgProto::HandShakeSyn, hello, PackageType::PKG_HANDSHAKE);
}
void VirtualReconnect::OnReady() {
    IsReconnecting = false;
    Wait.End();
    ForgetAttempts();
}
void VirtualReconnect::OnLost() {
    remote_.OnDisable();
    IsReconnecting = false;
    Wait.End();
}

int VirtualReconnect::Pause() const { return ReconnectTimes == 0 ? 0 : ReconnectManager::RECONNECT_INTERVAL; }
void VirtualReconnect::Reconnect() {
    if (IsReconnecting) return;
    ++ReconnectTimes;
    Connect();
    lastReconnectTime_ = SystemTime::Steady();
}
void VirtualReconnect::Connect() { remote_.ReconnectServer(); }
void VirtualReconnect::ReconnectIn(int milliseconds) {
    GameApp::RemoveTimer(next_);
    next_ = GameApp::AddTimer(milliseconds, listening_.bind<&VirtualReconnect::Reconnect>(this));
}
void VirtualReconnect::ForgetAttempts() {
    ReconnectTimes = 0;
    GameApp::RemoveTimer(std::exchange(next_, nullptr));
}

// ---- Into the login server

void LoginReconnectManager::OnDisConnect(SocketErrorType code) {
    VirtualReconnect::OnDisConnect(code);
    if (code == SocketErrorType::ConnectionRefused)   // see TransporterTCP::tls
        Ports::CommonWindows::Alert("Server.Unknown", UIEnum::WindowsPriority::Error);
}
NextStep LoginReconnectManager::AfterLoss() {
    if (Info::Instance().IsInLogin() && !Info::Instance().isLoggedIn) Raise(LobbyEvent::LOBBY_LOGIN_REFRESH);
    return NextStep::Nothing;
}
NextStep LoginReconnectManager::AfterRefusal(bool) {
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::SERVER_CHECKIPPORT_FAILED, &remote_);
    return NextStep::Nothing;
}

// ---- Back into the lobby

LobbyReconnectManager::LobbyReconnectManager(Remote& remote) : VirtualReconnect(remote) {
    UIEventManager& events = UIEventManager::Instance();
    events.AddEventListener(LobbyEvent::QUERY_CONNECTION_INFO,
                            listening_.bind<&LobbyReconnectManager::OnConnectInfo>(this));
    events.AddEventListener(LobbyEvent::QUERY_CONNECTION_ROOMINFO,
                            listening_.bind<&LobbyReconnectManager::OnConnectRoomInfo>(this));
}
void LobbyReconnectManager::OnDisConnect(SocketErrorType code) {
    VirtualReconnect::OnDisConnect(code);
    roomNum_ = queryRoomTimes_ = 0;
    Info::Instance().IsGetRoomData = false;
}
void LobbyReconnectManager::ShowAttempt() {
    if (InBattle() || ReconnectManager::Instance().IsAskingPlayer(remote_.Type())) return;
    Wait.Begin();
    TellAttempt(*this);
}
// Near a battle the lobby doesn't concern the player.
NextStep LobbyReconnectManager::AfterLoss() {
    const bool quietly =
        InBattle() || IsSelectingHero() || ReconnectManager::Instance().IsAskingPlayer(remote_.Type());
    return quietly ? NextStep::KeepTrying : NextStep::TryAgain;
}
NextStep LobbyReconnectManager::AfterRefusal(bool networkLost) {
    const bool unneeded = InBattle() && (!networkLost || Ports::LocalServerMgr::Running());
    return unneeded ? NextStep::StartAnew : NextStep::AskAndTry;
}
void LobbyReconnectManager::Connect() { Ports::UserEnterMgr::ReconnectLobby(); }

void LobbyReconnectManager::OnConnectInfo(int rooms) {
    roomNum_ = rooms;
    queryRoomTimes_ = 0;
    preUserState_ = Info::Instance().UserState.Value();
    if (roomNum_ >= 1) {
        QueryAllRoomInfo();
    } else {
        Info::Instance().IsGetRoomData = true;
        Ports::RoomMgr::ClearCacheRoom();
        AnnounceReconnect();
        ResetIdleStatusPanel();
    }
    remote_.SendInTurn(GameMsg::ELobbyMsgProto::ChatQuicklyEnterPubChannel,
                       GameMsg::ChatQuicklyEnterPubChannelRequest());
}
// Every feature requests its data again, and whatever the lost connection has swallowed. Players who may have
// paid are asked to check whether they got it: trying again could cost them the same once more.
void LobbyReconnectManager::AnnounceReconnect() {
    Raise(LobbyEvent::LOBBY_LOGIN_Reconnect);
    LobbyRequests* const requests = remote_.Requests();
    if (!requests) return;
    if (requests->MayHavePaid()) Ports::CommonWindows::Hint("Request.Lost", 5);
    requests->OnBack();
}
// Requests the rooms one after the other; the lobby sends each as if the player had just entered it.
void LobbyReconnectManager::QueryAllRoomInfo() {
    if (queryRoomTimes_ < roomNum_) {
        GameMsg::UserQueryRoomInfoRequest request;
        request.Step = ++queryRoomTimes_;
        remote_.SendMessage(GameMsg::ELobbyMsgProto::UserQueryRoomInfo, request, PackageType::PKG_DATA);
        return;
    }
    Info::Instance().IsGetRoomData = true;
    Ports::RoomMgr::ClearInvalidCacheRoom();
    Ports::RoomMgr::SetLastIndexToCurRoom();
    AnnounceReconnect();
    if (!Ports::RoomMgr::CurRoomState()) {
        GameLogging::Error("The player returned to a room that no longer exists in the lobby");
        return ResetIdleStatusPanel();
    }
    ReconnectViewLogic();
    Ports::Room::QueryFinished();
}
// Takes the player back to their room as it is now: into its battle, or to its screen.
void LobbyReconnectManager::ReconnectViewLogic() {
    constexpr int EnterBS = int(MobaRoom::RoomStates::EnterBS);
    const bool seesResults = preUserState_ == BattleEnd || preUserState_ == BattleResult;
    if (seesResults && *Ports::RoomMgr::CurRoomState() != EnterBS) return;   // the room is shown afterwards
    if (*Ports::RoomMgr::CurRoomState() != EnterBS) {
        Ports::Room::RepeatState();
        if (Info::Instance().UserState.Value() == preUserState_)
            Raise(LobbyEvent::ROOM_RECONNECT_UPDATE_ROOMVIEW);
    } else if (Ports::SummonerMgr::IsReferee()) {
        if (!Info::Instance().IsInBattle()) Ports::Room::Watch();
    } else if (Info::Instance().UserState.Value() == BattleEnd) {
        EndBattle("Battle.IsEnd", UIEnum::WindowsPriority::BattleEnd);
    } else {
        Ports::Room::EnterBS();
        if (!Info::Instance().IsInBattle()) SceneUniverseMgr::Instance().RunWithScene(SceneType::MobaLoading);
    }
}
std::string_view LobbyReconnectManager::UserStatePanel(UIEnum::UserState state) {
    switch (state) {
    case Lobby_CustomRoom: return "LobbyArenaCustomRoomPanel";
    case Lobby_MatchRoom: return "LobbyArenaMatchRoomPanel";
    case Lobby_Matching: return "LobbyRoomShrinkingPanel_Match";
    case Lobby_SureMatch: return "LobbyMatchSurePanel";
    case Lobby_SelectHero: return "LobbyArenaGroupPanel";
    default: return "";
    }
}
// The player is no longer in a room: closes the screens of rooms, and ends a battle.
void LobbyReconnectManager::ResetIdleStatusPanel() {
    if (preUserState_ == BattleEnd || preUserState_ == BattleResult) return;   // the result is on the screen
    if (BattleLoading <= preUserState_ && preUserState_ <= Battle) {
        // A referee watches with a delay and still sees what happened before the end.
        if (Ports::LocalServerMgr::Running() || Ports::SummonerMgr::IsReferee()) return;
        GameUI::Window::CloseAllTipPanel();   // such as the question whether to reconnect to the battle
        if (Ports::Room::IsSettled()) return EndBattle("Battle.End", UIEnum::WindowsPriority::BattleEnd);
        return ReconnectHelper::BattleEndBackLobby();
    }
    for (const char* panel : {"LobbyRoomShrinkingPanel_Teaming", "LobbyRoomShrinkingPanel_Match",
                              "LobbyMatchSurePanel", "LobbySoloConfirmMatchPanel"})
        GameUI::UIHelper::HidePanel(panel);
    const bool wasInRoom =
        (Lobby_CustomRoom <= preUserState_ && preUserState_ <= Lobby_SelectHero) || preUserState_ == Lobby_BP;
    if (!wasInRoom) return;
    Info::Instance().UserState.SetValue(Lobby_Main);
    GameUI::UIHelper::ShowPanel("LobbyMainNewPanel");
}
void ReconnectHelper::BattleServerDie() {
    Ports::RoomMgr::InvalidateAll();
    EndBattle("Battle.IsDie", UIEnum::WindowsPriority::BattleEnd);
}
void ReconnectHelper::BattleEndBackLobby() {
    SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
    Info::Instance().IsInCombat = false;
}

// ---- Back into a battle

BattleReconnectManager::BattleReconnectManager(Remote& remote) : VirtualReconnect(remote) {
    UIEventManager::Instance().AddEventListener(UILogicEventDefine::UILogicEvent_BattleUserToken,
                                                listening_.bind<&BattleReconnectManager::OnUserToken>(this));
}
void BattleReconnectManager::OnStartConnect() {
    VirtualReconnect::OnStartConnect();
    if (!Info::Instance().IsInBattle()) return;
    ReConnectArgs args{.remoteType = remote_.Type()};
    Raise(LevelEventDefine::ELE_RECONNECT, args);
}
void BattleReconnectManager::ShowAttempt() {
    if (ReconnectTimes == 0 || IsSelectingHero()) return;   // other screens hide the first attempt
    Wait.Begin();
    Ports::CommonWindows::ShowPanel("LoadingTipsPanel");
    TellAttempt(*this);
}
void BattleReconnectManager::OnConnected() {
    VirtualReconnect::OnConnected();
    const Info& user = Info::Instance();
    GameMsg::MsgUserToken token;
    token.Action = GameMsg::MsgUserToken::ACTION_REQUEST;
    token.PsUser = user.RoleId;
    token.Token = user.BSToken;
    NetManager::Instance().SendToServerCombatProtocol(GameMsg::EGameMsgProto::_MSG_USERTOKEN, token);
    GameLogging::Info("Battle login: sending the token of role {0}", user.RoleId);
    Ports::RTSPlugins::Rts_Reset();   // frames start from the beginning
}
void BattleReconnectManager::OnReady() {
    const int tried = ReconnectTimes;   // they count until the server has accepted the player
    VirtualReconnect::OnReady();
    ReconnectTimes = tried;
}
void BattleReconnectManager::OnUserToken(bool accepted) {
    if (!accepted) return EndBattle("Battle.End", UIEnum::WindowsPriority::Disconnect);
    ReconnectTimes = 0;
}
NextStep BattleReconnectManager::AfterLoss() {
    if (!InBattle() && !IsSelectingHero()) return NextStep::Nothing;   // the connection ends with the battle
    if (InBattle() && Ports::Room::IsSettled()) {   // the server would refuse, if it can be reached at all
        Raise(UILogicEventDefine::UILogicEvent_BattleUserToken, false);
        return NextStep::Nothing;
    }
    GameLogging::Info("Reconnecting to the battle server");
    return NextStep::TryAgain;
}
int BattleReconnectManager::Pause() const {   // none if the last attempt was long ago
    const std::int64_t next = lastReconnectTime_ + ReconnectManager::RECONNECT_INTERVAL;
    return int(std::max<std::int64_t>(0, next - SystemTime::Steady()));
}

AuxReconnectManager::AuxReconnectManager(Remote& remote) : VirtualReconnect(remote) {
    UIEventManager::Instance().AddEventListener(UILogicEventDefine::UILogicEvent_BattleUserToken,
                                                listening_.bind<&AuxReconnectManager::OnUserToken>(this));
}
void AuxReconnectManager::OnUserToken(bool accepted) {
    if (!accepted) NetManager::Instance().DisposeRemote(RemoteType::AUX_PING);
}

// ---- To the lobby on this device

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
    return Ports::LocalServerMgr::Running() ? NextStep::TryAgain : NextStep::Nothing;
}
NextStep SimulateReconnectManager::AfterRefusal(bool networkLost) {
    return InBattle() && !networkLost ? NextStep::StartAnew : NextStep::Ask;
}
void SimulateReconnectManager::Connect() {
    NetManager::Instance().ConnectServer("127.0.0.1", Ports::SimulateLobby::GetSimulateSLCPort(),
                                         remote_.Type());
}

// ---- Requests for the state of game servers

void ServerStatusReconnectManager::OnConnectFail(SocketErrorType code) {
    VirtualReconnect::OnConnectFail(code);
    GameLogging::Error("Can't get the status of server {0}: can't connect", remote_.Key());
    RaiseCheckFailed();
}
void ServerStatusReconnectManager::OnTimeout() {
    VirtualReconnect::OnTimeout();
    GameLogging::Error("Can't get the status of server {0}: no response", remote_.Key());
    RaiseCheckFailed();
}
void ServerStatusReconnectManager::RaiseCheckFailed() {
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::SERVER_CHECKIPPORT_FAILED, &remote_);
}
