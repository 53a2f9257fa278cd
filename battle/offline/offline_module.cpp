/*
 * Connects the offline battle code to the rest of the client. Messages from the battle server
 * become simulated-lobby events through Pass, and answers from the real lobby remove the matching
 * command from LocalServerMgr's queue. The manager is reached through function ports, which
 * RegisterOffline fills in, so it must run before those ports are called. The same function makes
 * LocalServerMgr a part of the app with its own start, update and dispose steps.
 */
#include "battle/battle_module.h"
#include "battle/offline/bs_module.h"
#include "battle/offline/hero_practice.h"
#include "battle/offline/local_server_mgr.h"
#include "battle/offline/simulate_lobby.h"
#include "battle/offline/simulate_reconnect_manager.h"
#include "core/start/game_app.h"
#include "net/receivers.h"
#include "protocol/messages/device_rooms.h"
#include "protocol/messages/tasks.h"

namespace {
using namespace GameMsg;
using Event = Ports::SimulateLobbyEventDefine;

// The event carries the message's address, not a copy, and the connection's key, which is empty if
// there is no connection.
template <int event, class M> void Pass(M& message, const Received& received) {
    SimulateLobbyEventManager::Instance().RaiseEvent(event, received.remote ? received.remote->Key() : "",
                                                     EventArg(&message));
}

void OnHeartbeat(MsgPSInsHeartbeat&) {}   // only reports that the battle is still running

// The answer's content doesn't matter here; received.id must equal the id of the command sent, as
// OnLSAnswer searches by it.
template <class Answer> void OnAnswer(const Answer&, const Received& received) {
    LocalServerMgr::Instance().OnLSAnswer(received.id);
}

// Each message that NewLSMessage can restore has its answer listed here. Without an entry, its
// command would stay stored and be sent again after a reconnect.
constexpr Receiver listeners[] = {
    Receive<LocalInsSettleResponse>().Call<OnAnswer<LocalInsSettleResponse>>(),
    Receive<TeachRoomLocalInsSettleResponse>().Call<OnAnswer<TeachRoomLocalInsSettleResponse>>(),
    Receive<CompleteNewbieTeachStepResponse>().Call<OnAnswer<CompleteNewbieTeachStepResponse>>(),
};
constexpr Receiver receivers[] = {
    Receive<MsgPSApplyInsRet>().Call<Pass<Event::SIMULATE_LOBBY_INS_RET, MsgPSApplyInsRet>>(),
    Receive<MsgPSUserTokenRet>().Call<Pass<Event::SIMULATE_LOBBY_USER_TOKEN_RET, MsgPSUserTokenRet>>(),
    Receive<MsgPSInsAction>().Call<Pass<Event::SIMULATE_LOBBY_INS_TYPE, MsgPSInsAction>>(),
    Receive<MsgPSPvpInsEnd>().Call<Pass<Event::SIMULATE_LOBBY_INS_END, MsgPSPvpInsEnd>>(),
    Receive<MsgPSPvpBattleResult>().Call<Pass<Event::SIMULATE_LOBBY_BATTLE_RESULT, MsgPSPvpBattleResult>>(),
    Receive<MsgReportGSLoad>().Call<Pass<Event::SIMULATE_LOBBY_GS_LOAD, MsgReportGSLoad>>(),
    Receive<MsgPSInsHeartbeat>().Call<OnHeartbeat>(),
};
}   // namespace

void RegisterOffline() {
    Receivers::Add(receivers);
    Receivers::AddListeners(listeners);
    // Static, so the lambdas below can use it without a capture. It looks up the instance on each
    // call, so registration alone doesn't create the manager.
    static const auto manager = []() -> LocalServerMgr& { return LocalServerMgr::Instance(); };
    GameApp::AddPart({"LocalServerMgr", [] { BSModule::Instance(); },
                      [](float seconds) { manager().OnUpdate(seconds); }, [] { manager().Dispose(); }});
    namespace Port = Ports::LocalServerMgr;
    Port::Running = [] { return manager().Running(); };
    Port::StopServer = [] { manager().StopServer(); };
    Port::AddLSCommand = [](int id, const Ref<GameMsg::Message>& message) {
        manager().AddLSCommand(id, message);
    };
    // Passes no room, so the room of the scene's map is used.
    Port::EnterTrainingRoom = [](SceneType scene) { manager().EnterTrainingRoom(scene); };
    Port::EnterHeroPractice = &EnterHeroPractice;
    Port::EnterMatch = &EnterMatch;
    Port::IsNeedSkipGuide = [] { return manager().IsNeedSkipGuide(); };
    Port::RecordSkipNewbieGuide = [](int step) { manager().RecordSkipNewbieGuide(step); };
    Port::ResetData = [] { manager().ResetData(); };
    Port::CreateBSClientMatchRoom = [](const auto& room) { manager().CreateBSClientMatchRoom(room); };
    ReconnectClasses::Add<SimulateReconnectManager>(
        RemoteType::SIMULATE_LOBBY, RemoteType::SIMULATE_LOBBY_BATTLE, RemoteType::SIMULATE_LOBBY_CLIENT);
    Ports::SimulateLobbyMapDataMgr::HasMapData = [](std::int64_t id) {
        return SimulateLobbyMapDataMgr::Instance().HasMapData(id);
    };
    Ports::SimulateLobbyEventManager::RaiseEvent = [](int event, const std::string& key,
                                                      const EventArg& argument) {
        SimulateLobbyEventManager::Instance().RaiseEvent(event, key, argument);
    };
}
