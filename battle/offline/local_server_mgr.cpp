/*
 * Offline battles are driven from OnUpdate, which advances the simulated lobby, sends queued
 * commands and completes a stop. A request to play puts a command in the BS queue and starts a
 * timer; the next update starts the servers if needed, and the command is sent once they are
 * ready. Stopping takes two stages, as the battle server's thread needs time to end while the
 * simulated lobby keeps running. Results for the real lobby go through the LS queue, which is
 * stored per player until answered. Counters and flags in the preferences tell the guide whether
 * battles work here.
 */
#include "battle/offline/local_server_mgr.h"
#include "base/fatal_define.h"
#include "battle/offline/bs_module.h"
#include "battle/offline/events.h"
#include "battle/offline/simulate_lobby.h"
#include "battle/world/terrain.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/start/game_app.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/training/training_state.h"
#include "net/ask_lobby.h"
#include "net/net_manager.h"
#include "net/recovery/events.h"
#include "protocol/messages/device_rooms.h"
#include "protocol/messages/rooms.h"
#include "protocol/messages/tasks.h"
#include <sstream>

namespace ELobbyMsgProto = GameMsg::ELobbyMsgProto;

// ---- Start and stop

void LocalServerMgr::StartServer() {
    if (isRunning_ || isStopping_)
        return GameLogging::Debug("The local battle server is already {0}",
                                  isRunning_ ? "running" : "stopping");
    GameLogging::Info("Starting the local battle server");
    isRunning_ = true;
    SimulateLobby& lobby = SimulateLobby::Instance();
    // The lobby must start first, as both connections below need its ports.
    lobby.StartServer();
    BSModule::Instance().StartServer(lobby.NetManager().GetSimulateLBNPort());
    NetManager::Instance().ConnectServer("127.0.0.1", lobby.NetManager().GetSimulateSLCPort(),
                                         RemoteType::SIMULATE_LOBBY);
    ListenTo<&This::RestartServer>(whileRunning_, this, BattleEvent::SIMULATE_SERVER_RESTART);
    SimulateLobbyEventManager::Instance().AddListener(Ports::SimulateLobbyEventDefine::SIMULATE_LOBBY_GS_LOAD,
                                                      whileRunning_.bind<&This::OnGSLoad>(this));
}

// This is the first stage of stopping: the thread is told to stop, and OnUpdate stops the
// simulated lobby once the thread has ended. Until then isStopping_ makes StartServer refuse.
void LocalServerMgr::StopServer() {
    if (!isRunning_) return;
    GameLogging::Info("Stopping the local battle server");
    lastBattlePort_ = 0;
    isNetChecked_ = isRunning_ = false;
    isStopping_ = true;
    NetManager::Instance().DisposeRemote(RemoteType::SIMULATE_LOBBY);
    BSModule::Instance().StopServer();
    GameApp::RemoveTimer(std::exchange(loadingTimeoutTimer_, nullptr));
    GameApp::RemoveTimer(std::exchange(refusalTimer_, nullptr));
    Raise(BattleEvent::SIMULATE_SERVER_CLOSE);
    whileRunning_.Clear();
}

void LocalServerMgr::RestartServer() {
    SimulateLobby& lobby = SimulateLobby::Instance();
    lobby.RestartServer();
    BSModule::Instance().RestartServer(lobby.NetManager().GetSimulateLBNPort());
}

// Polls every 50 ms for about 5 seconds at most instead of joining the thread, so a hanging battle
// server can't block this loop forever.
void LocalServerMgr::Dispose() {
    StopServer();
    TSingleton::Dispose();
    for (int waited = 0; BSModule::Instance().IsRunning(); waited += 50) {
        if (waited >= 5000) return GameLogging::Error("The local battle server doesn't stop");
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }
}

// The battle server's port may have changed; the next reconnect uses the new one.
void LocalServerMgr::OnGSLoad(const GameMsg::MsgReportGSLoad& load) {
    for (const auto& node : load.StLoadInfo) {
        // exchange stores the new port and returns the one before. With 0 stored, a node with port
        // 7001 updates the battle connection; the next report of 7001 changes nothing.
        if (std::exchange(lastBattlePort_, node.UsGatePort) == node.UsGatePort) continue;
        if (const Ref<Remote> battle = NetManager::Instance().GetRemote(RemoteType::COMBAT);
            battle && battle->Server())
            battle->Server()->SetPort(lastBattlePort_);
    }
}

// ---- Updates

void LocalServerMgr::OnUpdate(float elapse) {
    if (isRunning_ || isStopping_) SimulateLobby::Instance().OnUpdate(elapse);
    RunBSCommand();
    RunLSCommand();
    if (!isStopping_ || BSModule::Instance().IsRunning()) return;
    isStopping_ = false;
    SimulateLobby::Instance().StopServer();
}

// The lobby isn't told anything about guests.
void LocalServerMgr::AddLSCommand(int id, const Ref<GameMsg::Message>& message) {
    if (SceneUniverseMgr::Instance().IsGuest()) return;
    // The stored commands must be loaded before the new one is added; otherwise a later load would
    // clear it, and saving would overwrite those in storage.
    LoadLSCommands();
    allLSCommand_.push_back({id, message});
    SaveLSCommands();
}

void LocalServerMgr::RunBSCommand() {
    if (allBSCommand_.empty()) return;
    // Starts nothing while an old thread is still ending; the command then stays queued for a
    // later update.
    if (!isRunning_ && !BSModule::Instance().IsRunning()) StartServer();
    const bool ready = isRunning_ && !SimulateLobbyGSLoadMgr::Instance().FullLoad() &&
                       NetManager::Instance().IsConnect(RemoteType::SIMULATE_LOBBY, false);
    if (!ready) return;
    const Command command = allBSCommand_.front();
    allBSCommand_.pop_front();
    NetManager::Instance().SendToSimulateLobbyProtocol(command.id, *command.message);
}

void LocalServerMgr::RunLSCommand() {
    LoadLSCommands();
    // Until the lobby has let the player in, the commands may be those of the player before.
    const bool loggingIn = SummonerMgr::Instance().PlayerUid.empty();
    if (allLSCommand_.empty()) return;
    NetManager& net = NetManager::Instance();
    const Ref<Remote> lobby = net.GetRemote(RemoteType::LOBBY);
    const bool connected = net.IsConnect(RemoteType::LOBBY, true);
    if (!loggingIn && connected && lobby->Ready()) {
        isNetChecked_ = false;
        // Sent commands are passed over while the connection lasts; those left Unanswered by a
        // lost one are found again, in queue order.
        const auto next = std::ranges::find_if(
            allLSCommand_, [](const Command& each) { return each.state != Command::Sent; });
        if (next == allLSCommand_.end()) return;   // waiting for the answers
        next->state = Command::Sent;
        const Command command = *next;
        return void(TellLobby(command.id, *command.message));
    }
    // Without a usable lobby no answer is expected any more, so these commands become due again.
    // Being Unanswered rather than Pending, they don't count below as a battle that has just
    // ended.
    for (Command& each : allLSCommand_)
        if (each.state == Command::Sent) each.state = Command::Unanswered;
    if (loggingIn || connected || !lobby) return;   // the player isn't in the lobby yet
    // A new result means that the battle is over. CompleteNewbieTeachStep doesn't, as it can be
    // reported while a battle is still going on.
    const bool hasEnded = std::ranges::any_of(allLSCommand_, [](const Command& each) {
        return each.state == Command::Pending && each.id != ELobbyMsgProto::CompleteNewbieTeachStep;
    });
    // isNetChecked_ lets one loss raise one event; it is reset when the lobby is usable again or
    // the local server stops.
    if (!hasEnded || std::exchange(isNetChecked_, true)) return;
    UserInfoManager& user = UserInfoManager::Instance();
    if (user.IsInBattle()) user.UserState.SetValue(UIEnum::UserState::BattleEnd);
    ReconnectRemoteArgs lost{
        .status = make<RemoteConnectStatus>(
            lobby, StatusChange{ConnectStatus::Disconnect, SocketErrorType::ConnectionAborted})};
    Raise(LevelEventDefine::ELE_RECONNECT_REMOTE_EVENT, lost);
    GameLogging::Info("The battle is over, but the lobby connection is lost; reconnecting");
}

// Removes one command per answer. With two sent commands of the same id, the earlier is removed;
// an answer for a command that isn't in state Sent is ignored.
void LocalServerMgr::OnLSAnswer(int id) {
    const auto answered = std::ranges::find_if(
        allLSCommand_, [id](const Command& each) { return each.id == id && each.state == Command::Sent; });
    if (answered == allLSCommand_.end()) return;
    allLSCommand_.erase(answered);
    SaveLSCommands();
}

// Unanswered commands for the lobby are stored on the device, one per line: id and message.
namespace {
// Keeps the data of players on one device apart: for UID 1002 and ForLobby the key is
// 1002ForLobby.
std::string Key(const char* name) { return UserInfoManager::Instance().UID.Value() + name; }
constexpr const char* unanswered = "ForLobby";

// An id queued for the lobby needs a case here, or its command is skipped when loaded after a
// restart.
Ref<GameMsg::Message> NewLSMessage(int id) {
    switch (id) {
    case ELobbyMsgProto::LadderLocalInsSettle: return make<GameMsg::LocalInsSettleRequest>();
    case ELobbyMsgProto::TeachRoomLocalInsSettle: return make<GameMsg::TeachRoomLocalInsSettleRequest>();
    case ELobbyMsgProto::CompleteNewbieTeachStep: return make<GameMsg::CompleteNewbieTeachStepRequest>();
    default: return nullptr;
    }
}
}   // namespace

// The whole queue is rewritten each time, without the states, so loaded commands start as Pending.
// As a line holds one command, the serialized message must not contain a line break.
void LocalServerMgr::SaveLSCommands() const {
    std::string lines;
    for (const Command& each : allLSCommand_)
        lines += std::to_string(each.id) + ' ' + each.message->SerializeToBytes() + '\n';
    PrefsDataManager::WriteData(Key(unanswered), lines);
    PrefsDataManager::Save();
}

// Loads the current player's own commands after another player has logged in.
void LocalServerMgr::LoadLSCommands() {
    const std::string& uid = UserInfoManager::Instance().UID.Value();
    // An empty UID leaves the queue as it is. For a new UID, exchange records the owner at once,
    // so the storage is read once per change of player.
    if (uid.empty() || std::exchange(ownerUid_, uid) == uid) return;
    allLSCommand_.clear();
    std::istringstream lines(PrefsDataManager::ReadString(Key(unanswered)));
    int id = 0;
    // Reading the number stops at the space, so body starts with that space. The loop ends at the
    // first line without a leading number.
    for (std::string body; lines >> id && std::getline(lines, body);) {
        const Ref<GameMsg::Message> message = NewLSMessage(id);
        if (!message) continue;
        try {
            message->Deserialize(body);
            allLSCommand_.push_back({id, message});
        } catch (const std::runtime_error& error) {
            GameLogging::Error("Can't read a message stored for the lobby: {0}", error.what());
        }
    }
}

// ---- Rooms

static bool InGuide() { return !NoviceGuideManager::IsGuideFinished(); }

void LocalServerMgr::CreateBSClientTrainingRoom(SceneType sceneType,
                                                const Ref<GameMsg::TeachRoomCreateRequest>& room) {
    if (!TrainingStateHelper::IsTrainingScene(sceneType))
        return GameLogging::Warn("Scene {0} can't be played locally", ToString(sceneType));
    room->InstanceType = InGuide() && SceneHelper::IsFirstBattle(sceneType);
    SceneUniverseMgr::Instance().RunWithScene(SceneType::TrainingLoading);
    AddBSCommand(ELobbyMsgProto::TeachRoomCreate, room);
    Wait();
}

void LocalServerMgr::EnterTrainingRoom(SceneType scene, int roomId) {
    MapDataMgr& maps = MapDataMgr::Instance();
    const MapData* const map = maps.GetTerrainData(scene);
    if (!map)
        return GameLogging::Error("Can't start practice: map {0} is missing from the map table",
                                  ToString(scene));
    maps.CurSceneType = scene;
    const auto room = make<GameMsg::TeachRoomCreateRequest>();
    room->TrainingId = roomId ? roomId : map->LobbyMapId;
    room->Password = "";
    CreateBSClientTrainingRoom(scene, room);
}

void LocalServerMgr::CreateBSClientMatchRoom(const Ref<GameMsg::MatchRoomEnterRequset>& room) {
    if (SimulateLobbyMapDataMgr::Instance().HasMapData(room->RoomInfo.RoomId)) return;   // already running
    AddBSCommand(ELobbyMsgProto::PushRoomReqEnter, room);
    Wait();
}

void LocalServerMgr::Wait() {
    constexpr int refusalTimeoutMs = 20'000;
    GameApp::RemoveTimer(refusalTimer_);
    refusalTimer_ = GameApp::AddTimer(refusalTimeoutMs, bind<&This::OnRefused>(this));
}

void LocalServerMgr::OnAnswered() { GameApp::RemoveTimer(std::exchange(refusalTimer_, nullptr)); }

void LocalServerMgr::OnRefused() {
    refusalTimer_ = nullptr;
    GameLogging::Error("The local battle didn't start");
    // The queue must be emptied, as a command left in it would make a later update start the
    // server again.
    allBSCommand_.clear();
    StopServer();
    Raise(LobbyEvent::BATTLE_SERVER_DIE);
}

// ---- For the guide

namespace {
constexpr const char* times = "StartLocalBattleServerTimes";
constexpr const char* timeout = "LoadingTimeout";
constexpr const char* fail = "StartLocalBattleServerFail";

template <class T> void Write(const char* key, T value) {
    PrefsDataManager::WriteData(Key(key), value);
    PrefsDataManager::Save();
}

int Times() { return PrefsDataManager::ReadInt(Key(times), 0); }
bool ReadFlag(const char* key) { return PrefsDataManager::ReadBool(Key(key), false); }
}   // namespace

// A count of 3 means three starts in the guide without a battle in between, as RecordBattleStart
// resets it to 0. A failed start or a loading timeout is enough on its own.
bool LocalServerMgr::IsNeedSkipGuide() const { return ReadFlag(fail) || ReadFlag(timeout) || Times() > 2; }

void LocalServerMgr::RecordStartLocalBattleServer() {
    // BSModule calls this before it creates the thread, and Write saves at once, so a start that
    // ends the app is counted too.
    if (InGuide()) Write(times, Times() + 1);
}

void LocalServerMgr::RecordStartLocalBattleServerFail() {
    if (InGuide()) Write(fail, true);
}

void LocalServerMgr::RecordBattleStart() {
    if (isRunning_ && InGuide()) Write(times, 0);
}

void LocalServerMgr::RecordLoadingStart() {
    constexpr int loadingTimeoutMs = 120'000;
    if (!InGuide()) return;
    GameApp::RemoveTimer(loadingTimeoutTimer_);
    loadingTimeoutTimer_ = GameApp::AddTimer(loadingTimeoutMs, bind<&This::OnLoadingTimeout>(this));
}

void LocalServerMgr::OnLoadingTimeout() {
    loadingTimeoutTimer_ = nullptr;
    // Checked again, because the guide may have been finished while the timer ran.
    if (InGuide()) Write(timeout, true);
}

void LocalServerMgr::RecordLoadingEnd() {
    if (!InGuide()) return;
    // Loading that ends after the timeout still clears the flag, as the device did manage it.
    Write(timeout, false);
    GameApp::RemoveTimer(std::exchange(loadingTimeoutTimer_, nullptr));
}

void LocalServerMgr::RecordSkipNewbieGuide(int step) {
    GameLogging::Fatal(
        FatalDefine::LocalBattle,
        "Guide skipped at step {0} after {1} local battles (start failed: {2}; loading timed out: {3})", step,
        Times(), ReadFlag(fail), ReadFlag(timeout));
}

void LocalServerMgr::ResetData() {
    Write(times, 0);
    Write(fail, false);
    Write(timeout, false);
}
