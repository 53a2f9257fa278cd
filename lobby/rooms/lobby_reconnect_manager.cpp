#include "lobby/rooms/lobby_reconnect_manager.h"
#include "base/game_logging.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/login/user_enter_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/ports/battle.h"
#include "lobby/ports/offline.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_fsm_view_controller.h"
#include "lobby/rooms/room_mgr.h"
#include "net/lobby_requests.h"
#include "net/recovery/events.h"
#include "net/recovery/reconnect_manager.h"
#include "protocol/messages/chat.h"
#include "protocol/messages/entry.h"

using Info = UserInfoManager;
using enum UIEnum::UserState;
using namespace MobaRoom;

namespace {
bool IsSelectingHero() { return Info::Instance().UserState.Value() == Lobby_SelectHero; }
bool InBattle() { return Info::Instance().IsInBattleWithoutEnd(); }

// Connects to the battle's server, once it is known.
void EnterBS(Room& room) {
    room.RaiseEvent(RoomEventDefine::ROOM_FSM_STATE_ENTERBS, RoomEnterBsArgs(room.bsArgs));
}

void Watch(Room& room) {
    Ports::PlayBattleData battle{room.InstanceID(), ""};
    Raise(LobbyEvent::WITNESS_BATTLE_PLAY, battle);
}

// For players whose battle has ended while their line was away.
void EndLostBattle() {
    // A referee watches with a delay and still sees what happened before the end.
    if (Ports::LocalServerMgr::Running() || SummonerMgr::Instance().IsReferee()) return;
    GameUI::Window::CloseAllTipPanel();   // such as the question whether to reconnect to the battle
    ReconnectHelper::EndBattle("Battle.End", UIEnum::WindowsPriority::BattleEnd);
}

// Enters the current state again, with all its effects.
void RepeatState(Room& room) {
    const RoomStates state = room.RoomInfo->States;
    if (state == RoomStates::SelectHeroReady && room.bsArgs.hadNotifiedEnter == 1)
        EnterBS(room);
    else if (InBattle())
        EndLostBattle();
    room.staysOnPage =
        room.previousState == state && (state == RoomStates::Teaming || state == RoomStates::Matching);
    room.SetRoomStates(state);
    room.staysOnPage = false;
}
}   // namespace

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
    TellAttempt();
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

void LobbyReconnectManager::Connect() {
    UserEnterMgr::ConnectLobbyServer(listening_.bind<&LobbyReconnectManager::EnterLobby>(this));
}

void LobbyReconnectManager::EnterLobby() { UserEnterMgr::SendEnterMsg(1); }

void LobbyReconnectManager::OnConnectInfo(int rooms) {
    roomNum_ = rooms;
    queryRoomTimes_ = 0;
    preUserState_ = Info::Instance().UserState.Value();
    if (roomNum_ >= 1) {
        QueryAllRoomInfo();
    } else {
        Info::Instance().IsGetRoomData = true;
        RoomMgr::Instance().ClearCacheRoom();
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
    if (requests->MayHavePaid()) GameUI::Window::Hint("Request.Lost", 5);
    requests->OnBack();
}

// Requests the rooms one after the other; the lobby sends each as if the player had just entered it.
void LobbyReconnectManager::QueryAllRoomInfo() {
    if (queryRoomTimes_ < roomNum_) {
        GameMsg::UserQueryRoomInfoRequest request;
        request.Step = ++queryRoomTimes_;
        remote_.SendMessage(request, PackageType::PKG_DATA);
        return;
    }
    Info::Instance().IsGetRoomData = true;
    RoomMgr::Instance().ClearInvalidCacheRoom();
    RoomMgr::Instance().SetLastIndexToCurRoom();
    AnnounceReconnect();
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    if (!room) {
        GameLogging::Error("The player returned to a room that no longer exists in the lobby");
        return ResetIdleStatusPanel();
    }
    ReconnectViewLogic(*room);
    if (const Ref<Room> current = RoomMgr::Instance().CurRoom())
        current->RaiseEvent(RoomEventDefine::ROOM_QUERY_ROOMINFO_FINISHED);
}

// Takes the player back to their room as it is now: into its battle, or to its screen.
void LobbyReconnectManager::ReconnectViewLogic(Room& room) {
    if (room.RoomInfo->States != RoomStates::EnterBS) {
        const bool seesResults = preUserState_ == BattleEnd || preUserState_ == BattleResult;
        if (seesResults) return;   // the room is shown afterwards
        RepeatState(room);
        if (Info::Instance().UserState.Value() == preUserState_)
            Raise(LobbyEvent::ROOM_RECONNECT_UPDATE_ROOMVIEW);
    } else if (SummonerMgr::Instance().IsReferee()) {
        if (!Info::Instance().IsInBattle()) Watch(room);
    } else if (Info::Instance().UserState.Value() == BattleEnd && !room.HasNextBattle()) {
        ReconnectHelper::EndBattle("Battle.IsEnd", UIEnum::WindowsPriority::BattleEnd);
    } else {
        EnterBS(room);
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
    if (InBattle()) return EndLostBattle();
    HideRoomWindows();
    const bool wasInRoom =
        (Lobby_CustomRoom <= preUserState_ && preUserState_ <= Lobby_SelectHero) || preUserState_ == Lobby_BP;
    if (!wasInRoom) return;
    Info::Instance().UserState.SetValue(Lobby_Main);
    GameUI::UIHelper::ShowPanel("LobbyMainNewPanel");
}

void ReconnectHelper::EndBattle(const char* text, UIEnum::WindowsPriority priority) {
    Info::Instance().UserState.SetValue(BattleEnd);
    BattleErrorInfo error{text, priority};
    Raise(BattleEvent::BATTLE_END_BACK_LOBBY, error);
}

void ReconnectHelper::BattleServerDie() {
    for (const Ref<Room>& room : RoomMgr::Instance().AllRoom()) room->RoomInfo->States = RoomStates::Invalid;
    EndBattle("Battle.IsDie", UIEnum::WindowsPriority::BattleEnd);
}

void ReconnectHelper::BattleEndBackLobby() {
    SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
    Info::Instance().IsInCombat = false;
}
