#include "app/console/commands.h"
#include "battle/offline/local_server_mgr.h"
#include "battle/offline/simulate_lobby.h"
#include "battle/records/record_info.h"
#include "battle/world/terrain.h"
#include "core/assets/asset_quality_mgr.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/battle.h"
#include "core/events/frame.h"
#include "core/events/game_event_manager.h"
#include "core/events/level.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/setting_mgr.h"
#include "core/sound/wwise_controller.h"
#include "core/start/game_app.h"
#include "lobby/signin/ad_rewards.h"
#include "native/packages/file_manager.h"
#include "net/net_manager.h"
#include "net/server_info.h"
#include "platform/device/device_mono.h"
#include "platform/diagnostics/loading_profiler.h"
#include "platform/sdk/any_sdk_mono.h"

using Id = LevelEventDefine;

namespace {
// As if the login's SDK had said so.
template <int code> void LoginState() {
    AnySDKMono::Instance().Call("onLoginStateChange",
                                Format(R"({"code": {0}, "sdkCode": 0, "sdkMsg": ""})", code));
}
void RaiseFromDevice(int event, const EventArg& argument) {
    GameEventManager::Instance().RaiseEvent(event, &PMClientCommands::Instance(), argument);
}
void AdComplete() {
    AdShowResultArgs shown{AnySDKDefine::AdResult::Success, {}};
    RaiseFromDevice(Id::SDK_AD_SHOW_RESULT, EventArg::Record(shown));
    RaiseFromDevice(Id::SDK_AD_STATE_CHANGED, AnySDKDefine::AdState::Finished);
}
void RestartDeviceServer() { Raise(BattleEvent::SIMULATE_SERVER_RESTART); }

// Brings a new library out of an update to where the program looks for it.
void CopyLibrary(std::string file) {
    if (FileManager::GetFullName(file) != file || file.starts_with('.'))
        throw std::invalid_argument("only the name of a file");   // never outside of these folders
    FileManager& files = FileManager::Instance();
    const std::string source = files.GetIFSUpdatePath(file), target = files.GetSOPath(file);
    GameLogging::Info("src:{0} dst:{1}", source, target);
    files.CopyFile(source, target);
}

const ConsoleCommand commands[] = {
    {"Logout", "", "Logout", LoginState<-1>},
    {"SwitchAccount", "", "Switch Account", LoginState<0>},
    {"SessionInvalid", "", "Session Invalid", LoginState<-2>},
    {"Back", "", "模拟Back按钮", [] { Raise(NormalEvent::BACK_EVENT); }},
    {"adsuccess", "", "adsuccess", LobbyAdRewardHelper::GetAdRewardItem},
    {"AdComplete", "", "模拟广告播放完成", AdComplete},
    {"Battery", "percent recharge", "电量测试, 百分比: 0-100  充电中: 0.否 1.是",
     [](int percent, int recharge) {
         BatteryArgs battery{percent, recharge == 1};
         RaiseFromDevice(Id::DEVICE_RECEIVE_BATTERY_CHANGE, EventArg::Record(battery));
     }},
    {"MemoryWarring", "", "Moni MemoryWarring",
     [] { GameEventManager::Instance().RaiseEvent(Id::DEVICE_MEMORY_WARNING); }},
    {"SetResolutionMode", "mode bFullScreen", "设置分辨率模式",
     [](int mode, bool fullScreen) { GameApp::SetResolution(mode != 0 ? 1920 : 2160, 1080, fullScreen); }},
    {"ReplaySpeed", "frames", "录像播放速度",
     [](int frames) { RecordInfoManager::Instance().PlayVelocity.SetValue(std::clamp(frames, 1, 100)); }},
    {"ReplayScenes", "", "选择录像继续的位置",
     [] { Raise(SimulationPlayEventDefine::SimulationPlay_RunScenePanel); }},
    {"ReplayStop", "", "停止播放录像", [] { Raise(SimulationPlayEventDefine::SimulationPlay_OnStop); }},
    {"SetFps", "fps", "Set Fps!!!!", [](int fps) { GameApp::Instance().SetTargetFrameRate(fps); }},
    {"degrade", "", "degrade device rank", [] { SettingMgr::Instance().DegradeAppQulaity(); }},
    {"wwiserank", "rank", "wwise bentchrank",
     [](int rank) {
         WwiseController::Instance().PostGlobalEvent(rank == 0   ? "Rank_High"
                                                     : rank == 1 ? "Rank_Middle"
                                                                 : "Rank_Low");
     }},
    {"wwise_ui", "sound", "This command is for qv use only!!!!",
     [](std::string sound) { WwiseController::Instance().PostUIEvent(sound); }},
    {"ClearAllPrefsData", "command", "清除所有本地数据", [](OnOff) { PrefsDataManager::Erase(); }},
    {"LogIportcheck", "", "网络域名及端口检测任务状态", [] { IPortCheckManager::Instance().DebugInfo(); }},
    {"TestAssets", "quality", "测试所有资源,0=低，1=中，2=高",
     [](int quality) {
         AssetQualityMgr::Instance().SetTestLODQuality(QualityType(std::clamp(quality, 0, 2)));
         LoadingProfiler::Instance().LoadProfiler();
     }},

    // The server on this device.
    {"ResetNewbie", "", "reset newbie data", [] { LocalServerMgr::Instance().ResetData(); }},
    {"ResetLocalBS", "", "reset local bs server", RestartDeviceServer},
    {"SIMServerRestart", "", "Restart Sim Server", RestartDeviceServer},
    {"ConnectLobby", "", "This command is for qlr use only!!!!",
     [] { NetManager::Instance().ConnectServer("127.0.0.1", 9999, RemoteType::SIMULATE_LOBBY); }},
    {"StartLobby", "", "This command is for qlr use only!!!!", [] { SimulateLobby::Instance().StartServer(); }},
    {"StopLobby", "", "This command is for qlr use only!!!!", [] { SimulateLobby::Instance().StopServer(); }},
    {"QLR", "file", "This command is for qlr use only!!!!", CopyLibrary},
};
}   // namespace

PMClientCommands::Table PMClientCommands::Device() { return commands; }

void PMClientCommands::EnterTrainingRoom(SceneType battleType) {
    const MapData* const map = MapDataMgr::Instance().GetTerrainData(battleType);
    if (!map) return GameLogging::Error("Error!!");
    MapDataMgr::Instance().CurSceneType = battleType;
    const auto room = make<GameMsg::TeachRoomCreateRequest>();
    room->InstanceType = 0;
    room->TrainingId = map->LobbyMapId;
    room->Password = "";
    LocalServerMgr::Instance().CreateBSClientTrainingRoom(battleType, room);
}
