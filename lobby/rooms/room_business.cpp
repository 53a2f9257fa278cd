/*
 * Takes the current room from the choice of heroes into the battle, and answers requests from
 * screens, links and the lobby. OnStart binds the handlers. OnEnterBsReady starts a countdown;
 * OnUpdate then compares the time since startTime_ with the room's LifeTime, writes cutTime and
 * cutEffect into the room, and at the end hands over to EnterBS or EnterObserve. isCountingDown_
 * switches this polling on and off, while isEnterBS_ remembers that the time has run out. The
 * handlers fetch the room from RoomMgr anew, since it may have gone or been replaced in between.
 */
#include "lobby/rooms/room_business.h"
#include "base/fatal_define.h"
#include "core/app/core_util.h"
#include "core/app/events.h"
#include "core/app/scene_universe.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/start/events.h"
#include "core/start/game_app.h"
#include "lobby/ports/battle.h"
#include "lobby/ports/offline.h"
#include "lobby/rooms/device_room.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/mates/events.h"
#include "lobby/rooms/mates/refloat_teammates_business.h"
#include "lobby/rooms/mates/refloat_teammates_mgr.h"
#include "lobby/rooms/modes.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/lobby_arena_group_panel.h"
#include "lobby/select/referee.h"
#include "net/ask_lobby.h"
#include "net/http_helper.h"
#include "net/recovery/events.h"

namespace MobaRoom {
namespace {
namespace Event = RoomEventDefine;
constexpr const char *mainPanel = "LobbyMainNewPanel", *choicePanel = "LobbyArenaGroupPanel";
}   // namespace

void RoomBusiness::OnStart() {
    using This = RoomBusiness;
    Listen<&This::OnBackPagePanel>(Event::ROOM_BACK_PAGE_PANEL);
    Listen<&This::OnExitBackView>(Event::ROOM_EXIT_BACK_VIEW);
    Listen<&This::OnEnterBsReady>(LobbyEvent::ROOM_BS_COUNTDOWNTIME_VIEW);
    Listen<&This::OnLocalBattleInfo>(LobbyEvent::ROOM_OPEN_LOCAL_BSSERVER);
    Listen<&This::OnOperationRoomByLink>(Event::ROOM_ENTER_ROOM_BY_OUT_LINK);
    Listen<&This::OnRefloatTeammatesReconnect>(RefloatMateEventDefine::RefloatTeammatesReconnect);
    Listen<&This::OnRequestCancelMatch>(Event::ROOM_REQUEST_CANCEL_MATCH);
    Listen<&This::OnRequestExitTeamingRoom>(Event::ROOM_REQUEST_EXIT_TEAMING_ROOM);
    Listen<&This::ExitTeamingRoom>(LobbyEvent::ROOM_MAIN_EXIT_ROOM);   // the player has confirmed it
    Listen<&This::OnBackArenaInfo>(LobbyEvent::SHOW_ARENA_RANK_INFO_PANEL);
    Listen<&This::OnCSRoomCreate>(LobbyEvent::LOBBY_CSROOM_CREATE);
    Listen<&This::OnReentry>(LobbyEvent::LOBBY_LOGIN_Reconnect);
}

// If the lobby has dropped the room during a reconnection, its screen closes, whatever its kind.
void RoomBusiness::OnReentry() {
    const SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene();
    if (!RoomMgr::Instance().CurRoom() && scene && scene->HasPage(IsRoomScreen)) Core().UI().Show(mainPanel);
}

// ---- From the choice of heroes to the battle

void RoomBusiness::OnEnterBsReady() {
    // Taken before the checks, so that the elapsed time in OnUpdate counts from the latest of
    // these events.
    startTime_ = Clocks::Lobby().Now();
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    if (!room) return;
    const RoomStates state = room->RoomInfo->States;
    if (state != RoomStates::SelectHeroSelect && state != RoomStates::SelectHeroReady) return;
    isCountingDown_ = true;
    // A value left from an earlier countdown would make OnUpdate head for the battle at once
    // instead of counting.
    isEnterBS_ = false;
    room->cutTime = room->cutEffect = -1;
}

void RoomBusiness::OnUpdate(float) {
    // Held as a Ref for the whole call, because EnterBS works with a plain reference to the room
    // and may dispose of RoomMgr meanwhile.
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    if (!isCountingDown_ || !room) return;
    using States = RoomStates;
    const States state = room->RoomInfo->States;
    // EnterBS counts too: once isEnterBS_ is set, the polling must go on in that state until the
    // battle is entered or given up.
    isCountingDown_ =
        state == States::SelectHeroSelect || state == States::SelectHeroReady || state == States::EnterBS;
    if (!isCountingDown_) return;   // the choice was canceled, or this is another room
    if (state != States::EnterBS) ReopenChoice(*room);
    // The division drops fractions: with a LifeTime of 60, 59900 ms count as 59 seconds and leave
    // 1; only 60000 ms leave 0.
    const int elapsed = Clocks::Lobby().Pass(startTime_) / 1000;
    const int left = room->RoomInfo->LifeTime() - elapsed;
    if (isEnterBS_) {
        room->cutTime = room->cutEffect = -1;
        if (room->RoomInfo->IsPlayerReferee())
            EnterObserve(*room);
        else
            EnterBS(*room, elapsed);
    } else if (state == States::SelectHeroSelect) {
        constexpr int maxCountdown = 90;
        // Kept within 0 to 90: 95 seconds left are stored as 90, and -2 as 0. Reaching 0 doesn't
        // start the battle; the state has to become SelectHeroReady first.
        room->cutTime = std::clamp(left, 0, maxCountdown);
        room->cutEffect = -1;
    } else if (state == States::SelectHeroReady) {
        room->cutTime = -1;
        room->cutEffect = left;
        // The next update takes the branch for isEnterBS_ above. With a LifeTime of 10, this is
        // set once 10 whole seconds have passed.
        isEnterBS_ = left <= 0;
    }
}

// Opening a page that lies below the choice of heroes closes the choice. The player returns to it at once or,
// if they are buying diamonds for a hero or skin, afterwards.
void RoomBusiness::ReopenChoice(const Room& room) {
    const SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene();
    const auto keepsPlayer = [](const std::string& page) {
        return page == choicePanel || page == "LobbyRechargePanel";
    };
    // Called on each update of the countdown until the state is EnterBS, so the panel is shown
    // only if neither it nor the recharge page is in the scene. Without a focused scene nothing is
    // shown.
    if (scene && !scene->HasPage(keepsPlayer))
        Core().UI().Show(choicePanel, {isObserving = room.RoomInfo->IsPlayerReferee()});
}

// Called on each update once the countdown has ended, until the server is known or the wait is
// given up.
void RoomBusiness::EnterBS(Room& room, int elapsed) {
    if (room.bsArgs.hadNotifiedEnter == 1) {
        // Cleared before the scene changes, so that a further update can't start the loading a
        // second time.
        isCountingDown_ = false;
        Raise(LobbyEvent::LOBBY_USER_MESSAGE_CLEAR, this);
        Core().UI().Hide(choicePanel);
        // This ends the business.
        return SceneUniverseMgr::Instance().RunWithScene(SceneType::MobaLoading);
    }
    constexpr int timeoutSeconds = 30;
    // elapsed runs from the start of the stage, so the difference is the time waited since its
    // end. With a LifeTime of 10, 40 seconds give 30 and the wait goes on; 41 seconds end it.
    if (elapsed - room.RoomInfo->LifeTime() <= timeoutSeconds) return;
    isCountingDown_ = false;
    GameLogging::Fatal(FatalDefine::EnterBSFail,
                       "The heroes are chosen, but the lobby didn't send the battle server's address");
    RoomMgr::Instance().Dispose();
    Core().UI().Show(mainPanel);
}

// A referee needs only the room's id and the summoner to watch, not bsArgs, so there is no wait
// for the server and no timeout.
void RoomBusiness::EnterObserve(const Room& room) {
    isCountingDown_ = false;
    Ports::PlayBattleData battle{room.InstanceID(), RefereeManager::Instance().currRefereeSummonerId()};
    Raise(LobbyEvent::WITNESS_BATTLE_PLAY, battle);
}

// ---- Requests from screens

void RoomBusiness::OnBackPagePanel(const std::string& name) {
    if (!name.empty()) Core().UI().BackPage(name);
}

void RoomBusiness::OnExitBackView() { Core().UI().Show(mainPanel); }
void RoomBusiness::OnBackArenaInfo() { Core().UI().Show("LobbyArenaRankInfoPanel"); }

void RoomBusiness::OnOperationRoomByLink(const std::string& link) {
    if (link.empty()) return GameLogging::Error("Can't open a room link: it is empty");
    if (RoomMgr::Instance().CurRoom()) return GameUI::Window::Hint("Room.IsInRoom");
    RoomHelper::EnterRoomByBase64(link);
}

void RoomBusiness::OnRequestCancelMatch() {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    // Without a room nothing can receive the request, so only the page goes back.
    if (!room) return Core().UI().BackPage(mainPanel);
    room->RaiseEvent(RoomHelper::IsSolo() ? Event::ROOM_REQ_CANCEL_MATCH_AND_EXIT
                                          : Event::ROOM_CANCEL_MATCH_REQUEST);
}

// Leaving other players needs a confirmation.
void RoomBusiness::OnRequestExitTeamingRoom() {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    const auto isPerson = [](const Ref<Summoner>& one) {
        return one->SummonerType == SummonerType::RealPlayer;
    };
    // The count includes the player, so less than two means that no other person is left behind.
    // Members of other types don't count: one real player among four of them leaves without being
    // asked.
    if (!room || std::ranges::count_if(room->RoomInfo->Summoners(), isPerson) < 2) return ExitTeamingRoom();
    // The id is copied because the answer comes later, when the current room may be another one.
    // IsTeaming(id) checks that the question still applies; the event then leads to
    // ExitTeamingRoom.
    const auto answer = [id = room->RoomInfo->Id](bool leaves) {
        if (leaves && RoomMgr::Instance().IsTeaming(id)) Raise(LobbyEvent::ROOM_MAIN_EXIT_ROOM);
    };
    GameUI::Window::Confirm("Room.LeaveOthers", {.okCallback = answer});
}

void RoomBusiness::ExitTeamingRoom() {
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Lobby_Main);
    // With a room, its controllers handle the exit. Without one there is nothing to leave, and the
    // event goes to OnExitBackView, which shows the main panel.
    if (const Ref<Room> room = RoomMgr::Instance().CurRoom())
        room->RaiseEvent(Event::ROOM_Exit_ROOM_REQUEST);
    else
        Raise(Event::ROOM_EXIT_BACK_VIEW);
}

void RoomBusiness::OnRefloatTeammatesReconnect() {
    const RefloatTeammatesMgr& mates = RefloatTeammatesMgr::Instance();
    if (mates.CatchMateDic().empty() || mates.Type == RefloatTeammatesArgs::None) return;
    Core().UI().Show(RefloatTeammatesBusiness::matePanel);
    Raise(RefloatMateEventDefine::RefloatTeammatesReconnectUpdateView);
}

// Reports the room to the spectators' server, with a second attempt if it can't be reached.
void RoomBusiness::OnCSRoomCreate() {
    // Kept in a member because OnResponseCall runs later and requests the same address again.
    roomURL_ = RoomHelper::GetCSRoomURL();
    if (!roomURL_.empty())
        HttpHelper::Get(roomURL_)->OnDone.Add(whileRunning.bind<&RoomBusiness::OnResponseCall>(this));
}

void RoomBusiness::OnResponseCall(WebTask& task) {
    // The second request gets no OnDone handler, so there is no third.
    if (!HttpHelper::IsResponseOK(task.TransferError())) HttpHelper::Get(roomURL_);
}

// ---- Battles on this device

void RoomBusiness::OnLocalBattleInfo(const GameMsg::LocalBSInfoRecv& answer) {
    GameLogging::Info("Starting the local battle");
    if (answer.Code == 0) {
        if (const auto room = CreateMatchRoomEnterRequest(answer))
            Ports::LocalServerMgr::CreateBSClientMatchRoom(room);
        return;
    }
    constexpr int maxTries = 6;
    // The first six failed answers each lead to another request; the seventh finds tryCount_ at 6
    // and gives up.
    if (tryCount_ >= maxTries) {
        Raise(LobbyEvent::BATTLE_SERVER_DIE);
        return GameLogging::Fatal(FatalDefine::BSClientError,
                                  "The battle server doesn't start; returning to the lobby");
    }
    // The routine is static, gets its values as copies and is started on GameApp, so it uses
    // nothing of this business after the wait.
    Engine::Get().Routines().Start(GameApp::Instance(), TryRequestAgain(answer.Code, ++tryCount_));
}

Routine RoomBusiness::TryRequestAgain(int code, int tryCount) {
    // The pause keeps quick failures from turning into a rapid series of requests.
    co_await Seconds{2};
    TellLobby(GameMsg::LocalBSInfoRequest());
    GameLogging::Fatal(FatalDefine::BSClientError,
                       "The lobby sent no data for the local battle: {0} (attempt {1})", code, tryCount);
}
}   // namespace MobaRoom
