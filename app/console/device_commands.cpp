/*
 * Builds the table of console commands that act on the device and on the server that runs there. A
 * command either calls a singleton directly or raises the event that the platform would raise, so
 * that the ordinary listeners react to it. Each row joins a name, a hint about its arguments, a
 * help text and a function that takes the typed arguments. Device() hands out the table, which
 * PMClientCommands::Tables() puts beside the client's other ones. EnterTrainingRoom isn't a
 * command in this table; it prepares a training battle on the local server.
 */
#include "app/console/commands.h"
#include "battle/offline/events.h"
#include "battle/offline/local_server_mgr.h"
#include "battle/offline/simulate_lobby.h"
#include "battle/records/events.h"
#include "battle/records/record_info.h"
#include "battle/view/dynamic_check_quality_module.h"
#include "battle/world/terrain.h"
#include "core/assets/asset_quality_mgr.h"
#include "core/assets/events.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/sound/wwise_controller.h"
#include "core/start/game_app.h"
#include "engine/render/window.h"
#include "lobby/signin/ad_rewards.h"
#include "native/packages/file_manager.h"
#include "net/net_manager.h"
#include "net/server_info.h"
#include "platform/device/device_mono.h"
#include "platform/device/events.h"
#include "platform/diagnostics/loading_profiler.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/sdk/events.h"

namespace Event = LevelEventDefine;

namespace {
// As if the login's SDK had reported it.
template <int code> void LoginState() {
    // Doubled braces are how Format writes a single one, so LoginState<-2> sends {"code": -2,
    // "sdkCode": 0, "sdkMsg": ""}.
    AnySDKMono::Instance().Call("onLoginStateChange",
                                Format(R"({{"code": {0}, "sdkCode": 0, "sdkMsg": ""}})", code));
}

// T is deduced from the event and Value from the argument, so the two types needn't be the same
// for this call to compile.
template <class T, class Value> void RaiseFromDevice(EventWith<T, GameEventManager> event, Value value) {
    GameEventManager::Instance().RaiseEvent(event, &PMClientCommands::Instance(), value);
}

// One watched video takes two events: first its result, then the change to Finished. Keep both, in
// this order, as a listener may use either.
void AdComplete() {
    AdShowResultArgs args{AnySDKDefine::AdResult::Success, {}};
    RaiseFromDevice(Event::SDK_AD_SHOW_RESULT, args);
    RaiseFromDevice(Event::SDK_AD_STATE_CHANGED, AnySDKDefine::AdState::Finished);
}

// Two command names share this function.
void RestartDeviceServer() { Raise(BattleEvent::SIMULATE_SERVER_RESTART); }

// Copies a new library from an update to where the program looks for it.
void CopyLibrary(std::string file) {
    // A name with a folder, like "a/b.so", isn't equal to its own file name and is refused. The
    // second test is for "..", which contains no separator, but it also refuses every other name
    // that begins with a dot.
    if (FileManager::GetFullName(file) != file || file.starts_with('.'))
        throw std::invalid_argument("expected a file name without a folder");   // never outside of them
    FileManager& files = FileManager::Instance();
    // Both paths are made from the same bare name, so the copy keeps the name of its source.
    const std::string source = files.GetIFSUpdatePath(file), target = files.GetSOPath(file);
    GameLogging::Info("Copying {0} to {1}", source, target);
    files.CopyFile(source, target);
}

// The rows have static storage, so the span that Device() returns stays valid while the program
// runs. Lambdas without captures fit here, as a row is built before there is any state to capture.
const ConsoleCommand commands[] = {
    {"Logout", "", "simulates a logout of the account", LoginState<-1>},
    {"SwitchAccount", "", "simulates a switch to another account", LoginState<0>},
    {"SessionInvalid", "", "simulates an expired account session", LoginState<-2>},
    {"Back", "", "presses the phone's back key", [] { Raise(NormalEvent::BACK_EVENT); }},
    {"adsuccess", "", "claims the reward for a video", LobbyAdRewardHelper::GetAdRewardItem},
    {"AdComplete", "", "simulates a watched video", AdComplete},
    {"Battery", "percent recharge", "simulates a battery level in percent; recharge 1: charging",
     [](int percent, int recharge) {
         // Only 1 means charging: "Battery 20 1" gives {20, true}, while "Battery 20 0" and
         // "Battery 20 2" both give {20, false}.
         BatteryArgs battery{percent, recharge == 1};
         RaiseFromDevice(Event::DEVICE_RECEIVE_BATTERY_CHANGE, battery);
     }},
    {"MemoryWarring", "", "simulates a low-memory warning", [] { Raise(Event::DEVICE_MEMORY_WARNING); }},
    {"SetResolutionMode", "mode bFullScreen", "changes the screen resolution",
     [](int mode, bool fullScreen) { Window::Resize({mode != 0 ? 1920.f : 2160.f, 1080}, fullScreen); }},
    {"ReplaySpeed", "frames", "sets how many frames of a replay are played at once",
     [](int frames) { RecordInfoManager::Instance().PlayVelocity.SetValue(std::clamp(frames, 1, 100)); }},
    {"ReplayScenes", "", "chooses where the replay continues",
     [] { Raise(SimulationPlayEventDefine::SimulationPlay_RunScenePanel); }},
    {"ReplayStop", "", "stops the replay", [] { Raise(SimulationPlayEventDefine::SimulationPlay_OnStop); }},
    {"SetFps", "fps", "sets the target frame rate",
     [](int fps) { GameApp::Instance().SetTargetFrameRate(fps); }},
    {"degrade", "", "lowers the quality level by one", DynamicCheckQualityModule::DegradeAppQuality},
    {"wwiserank", "rank", "sets the sound quality: 0 best, 2 lowest",
     [](int rank) {
         // Every number except 0 and 1 selects the lowest rank, so 2, 7 and -1 have the same
         // effect.
         WwiseController::Instance().PostGlobalEvent(rank == 0   ? "Rank_High"
                                                     : rank == 1 ? "Rank_Middle"
                                                                 : "Rank_Low");
     }},
    {"wwise_ui", "sound", "plays a sound event",
     [](std::string sound) { WwiseController::Instance().PostUIEvent(sound); }},
    {"ClearAllPrefsData", "command", "erases all settings on this device",
     [](OnOff) { PrefsDataManager::Erase(); }},
    {"LogIportcheck", "", "logs which server addresses are being checked",
     [] { IPortCheckManager::Instance().DebugInfo(); }},
    {"TestAssets", "quality", "loads and measures every asset; 0 low, 1 medium, 2 high quality",
     [](int quality) {
         // Clamping comes before the cast, so the enum gets a value from 0 to 2: 5 becomes 2, and
         // -1 becomes 0. The quality is set before the profiler starts to load with it.
         AssetQualityMgr::Instance().SetTestLODQuality(QualityType(std::clamp(quality, 0, 2)));
         LoadingProfiler::Instance().LoadProfiler();
     }},

    // The server on this device.
    {"ResetNewbie", "", "resets what the local server has counted",
     [] { LocalServerMgr::Instance().ResetData(); }},
    {"ResetLocalBS", "", "restarts the local server", RestartDeviceServer},
    {"SIMServerRestart", "", "restarts the local server", RestartDeviceServer},
    {"ConnectLobby", "", "connects to the local lobby",
     [] { NetManager::Instance().ConnectServer("127.0.0.1", 9999, RemoteType::SIMULATE_LOBBY); }},
    {"StartLobby", "", "starts the local lobby", [] { SimulateLobby::Instance().StartServer(); }},
    {"StopLobby", "", "stops the local lobby", [] { SimulateLobby::Instance().StopServer(); }},
    {"QLR", "file", "copies a library from an update", CopyLibrary},
};
}   // namespace

// The array converts to a span that knows its length, so a new row needs no change here.
PMClientCommands::Table PMClientCommands::Device() { return commands; }

// Looks the map up by its scene type first. If the table has no such map, it logs that and returns
// before anything is changed.
void PMClientCommands::EnterTrainingRoom(SceneType battleType) {
    const MapData* const map = MapDataMgr::Instance().GetTerrainData(battleType);
    if (!map) return GameLogging::Error("Map {0} is missing from the map table", ToString(battleType));
    // Set only after the lookup has succeeded, and before the local server is asked for the room.
    MapDataMgr::Instance().CurSceneType = battleType;
    const auto room = make<GameMsg::TeachRoomCreateRequest>();
    room->InstanceType = 0;
    // The request names the map by its lobby id; the scene type travels separately, as the first
    // argument of CreateBSClientTrainingRoom.
    room->TrainingId = map->LobbyMapId;
    room->Password = "";
    LocalServerMgr::Instance().CreateBSClientTrainingRoom(battleType, room);
}
