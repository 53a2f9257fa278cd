/*
 * Runs the client from start to exit: it brings up files, logging, settings, features and the
 * first scene, advances them once a frame, and takes them down again. The work of a frame and of
 * quitting is listed in tables of steps; a step is either a function or a named part that was
 * added through AddPart. Init sets ready_ last, and the engine's frame and quit callbacks check it
 * before they run the steps. Other threads hand work over through a locked queue, which one of the
 * frame steps empties. Separate routines limit the frame rate and open the first scene.
 */
#include "core/start/game_app.h"
#include "base/log.h"
#include "base/singleton.h"
#include "base/thread_pool.h"
#include "core/app/app_universe.h"
#include "core/app/core_util.h"
#include "core/app/ports.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/assets/asset_bundle_manifest.h"
#include "core/assets/asset_loader_async.h"
#include "core/assets/memory_mgr.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/resources_manifest.h"
#include "core/assets/resources_mgr.h"
#include "core/behavior/behavior_player.h"
#include "core/events/analytics_log_define.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "core/sound/wwise_controller.h"
#include "core/start/events.h"
#include "core/ui/style.h"
#include "core/ui/touch/input_dispatcher.h"
#include "core/ui/ui_root.h"
#include "engine/program_files.h"
#include "engine/text/localization.h"
#include "native/battle/rts_plugins.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include "native/packages/ifs_module.h"
#include <chrono>
#include <mutex>
#include <thread>

namespace {
// The routine is started and stopped under this name, so both places must use the same one.
constexpr const char* limiterName = "WaitForTargetFrameRate";

double SecondsSinceStart() {
    using Clock = std::chrono::steady_clock;
    // Set by the first call, so times count from there and the first result is close to 0.
    static const Clock::time_point start = Clock::now();
    return std::chrono::duration<double>(Clock::now() - start).count();
}

bool Recording() { return DefineConfigMgr::SupportRecord; }
// Read anew for each step that needs it. ClientTime is the first frame step, so the later ones get
// the value of the current frame.
float Elapse() { return float(GameApp::ClientTime().Elapse()) / 1000; }

// The keys are views, so the text of a name must outlive its entry. A lookup with [] adds an empty
// part for an unknown name: it has no functions, so it is skipped, and LogUnregistered recognizes
// it by its empty name.
std::map<std::string_view, GameApp::Part> parts;
const AtReset reset([] { parts.clear(); });

void CreatePart(std::string_view name) {
    if (const auto& create = parts[name].create) create();
}

void UpdatePart(std::string_view name) {
    if (const auto& update = parts[name].update) update(Elapse());
}

void DisposePart(std::string_view name) {
    if (const auto& dispose = parts[name].dispose) dispose();
}

// The function is a plain pointer, so that the tables can be constants; a lambda in them can't
// capture anything.
struct Step {
    std::string_view name;
    void (*run)() = nullptr;   // null: it is the part of that name
};

// If a step fails, the error is logged and the others still run.
void Run(std::span<const Step> steps, void (*runPart)(std::string_view name)) {
    for (const Step& step : steps) {
        // The try is inside the loop, so an error ends one step and not the whole run. Exceptions
        // of types not derived from std::exception still pass through.
        try {
            if (step.run)
                step.run();
            else
                runPart(step.name);
        } catch (const std::exception& error) {
            GameLogging::Error("Step {0} failed: {1}", step.name, error.what());
        }
    }
}

// The mutex guards the tasks: RunOnMainThread adds them from whatever thread it is called on, and
// the main thread takes them out.
struct MainThreadQueue {
    std::mutex mutex;
    std::vector<std::function<void()>> tasks;
};

MainThreadQueue& Queue() {
    static MainThreadQueue& queue = *new MainThreadQueue;   // never destroyed: a thread may outlive main()
    return queue;
}

// Runs until no task is left: tasks that a task adds run in the same frame.
void RunMainThreadTasks() {
    for (std::vector<std::function<void()>> tasks;; tasks.clear()) {
        {
            // The lock is held just for the swap. If it were held while tasks run, a task that
            // calls RunOnMainThread would lock the same mutex twice, and other threads would have
            // to wait for the tasks.
            const std::lock_guard lock(Queue().mutex);
            tasks.swap(Queue().tasks);
        }
        if (tasks.empty()) return;
        for (const auto& task : tasks) {
            try {
                task();
            } catch (const std::exception& error) {
                GameLogging::Error("A main thread task failed: {0}", error.what());
            }
        }
    }
}

// In order. Steps without a function are parts, which the libraries above have added by their Register...().
constexpr Step frameSteps[] = {
    {"ClientTime", [] { GameApp::ClientTime().Update(); }},
    {"LobbyTime", [] { GameApp::LobbyTime().Update(); }},
    {"TimerManager", [] { TimerManagerBase::StaticUpdate(Elapse()); }},
    {"BehaviorManager", [] { BehaviorManager::Instance().Update(); }},
    {"NetManager"},
    {"ReconnectManager"},
    {"AppUniverse", [] { AppUniverse::Instance().Update(Elapse()); }},
    {"RecordManager",
     [] {
         if (Recording()) UpdatePart("RecordManager");
     }},
    {"LocalServerMgr"},
    {"UIEventManager", [] { UIEventManager::Instance().OnUpdate(); }},
    {"RunOnMainThread", RunMainThreadTasks},
    {"IPortCheckManager"},
    {"GVoiceManager"},
};
// Run by EveryFrameLate, which doesn't look at Pause, so these steps go on while the client is
// paused.
constexpr Step lateSteps[] = {
    {"AppUniverse", [] { AppUniverse::Instance().LateUpdate(); }},
};

// The order matters: what stops early can still use what stops later. The preferences are saved
// after the scenes and features have stopped, so values written while stopping are kept. The file
// system closes last.
constexpr Step quitSteps[] = {
    {"RecordManager",
     [] {
         if (Recording()) DisposePart("RecordManager");
     }},
    {"SceneUniverseMgr", [] { SceneUniverseMgr::Instance().Dispose(); }},
    {"ClientTime", [] { GameApp::ClientTime().Dispose(); }},
    {"LobbyTime", [] { GameApp::LobbyTime().Dispose(); }},
    {"LocalServerMgr"},
    {"AppUniverse",
     [] {
         AppUniverse::Instance().Stop();
         AppUniverse::Instance().Dispose();
     }},
    {"NetManager"},
    {"Device"},
    {"AnySDK"},
    {"PrefsDataManager", [] { PrefsDataManager::Save(); }},
    {"ResourcesMgr", [] { ResourcesMgr::Instance().Dispose(); }},
    {"WwiseController", [] { WwiseController::Instance().Dispose(); }},
    {"IFS",
     [] {
         SetUpdateFolder("");
         IFS_Uninit();
     }},
};

void InitializePlugins() {
    EngineLog("Starting the client");
    const FileManager& files = FileManager::Instance();
    // Comes before the rest of the start-up: logging reads its files through IFS, and texts are
    // loaded later still.
    IFS_Init(files.GetStreamingPath(), FileManager::GetIFSWorkPath(), files.GetIFSUpdatePath());
    SetUpdateFolder(files.GetIFSUpdatePath());
    // Tasks that the module hands over during Init wait in the queue until the first frame steps
    // run.
    IFSModule::SetMainThread(GameApp::RunOnMainThread);
    ThreadPoolMgr::Instance();
    CreatePart("LocalServerMgr");
    WwiseController::Instance().InitWwise();
}

void OpenLog() {
    // Logging reaches files and preferences through these functions, so IFS must be initialized
    // before Init is called below.
    GameLogging::Services services;
    services.readFile = [](const std::string& path) { return IFS_LoadFileContent(path); };
    services.readInt = PrefsDataManager::ReadInt;
    services.writeInt = [](const std::string& key, int value) { PrefsDataManager::WriteData(key, value); };
    services.folder = FileManager::Instance().GetCachePath();
    GameLogging::Init(services);
}

// Deletes downloads for another version of the program, because they don't fit this one.
void CheckNewVersion() {
    constexpr const char* key = "AppVersion";
    const int installedVersion = Ports::Device::GetAppVersionCode(),
              knownVersion = PrefsDataManager::ReadInt(key, 0);
    // With 0 stored, the downloads are cleared and the version is stored without a log line. With
    // 120 stored and 121 installed, the same happens and is logged. With 121 and 121, nothing
    // happens unless the device reports a new version.
    const bool isNew = Ports::Device::IsNewVersion() || knownVersion == 0;   // 0: the very first start
    if (!isNew && knownVersion == installedVersion) return;
    FileManager::Instance().Clear(true);
    // Stored after the deletion: if the program ends in between, the old number is still there and
    // the next start deletes again.
    PrefsDataManager::WriteData(key, installedVersion);
    PrefsDataManager::Save();
    if (!isNew)
        GameLogging::Info("Updated from version {0} to {1}; deleted the old downloads", knownVersion,
                          installedVersion);
}

// Reloads files that were read before updates were known, or that an update may have changed.
void ReloadTextsAndStyle() {
    LoadTexts("");   // in the current language
    GameUI::LoadStyle();
}

void LogUnregistered() {
    // A set, so a part that is in both tables, such as LocalServerMgr, is listed once, and the
    // names come out sorted.
    std::set<std::string> classes;   // classes, operations of ports, and parts
    AppUniverse::FindMissing(classes);
    SceneUniverseCreator::FindMissing(classes);
    for (const std::string_view operation : AnyPort::Missing()) classes.emplace(operation);
    for (const std::span<const Step> steps : {std::span<const Step>(frameSteps), {quitSteps}})
        for (const Step& step : steps)
            if (!step.run && parts[step.name].name.empty()) classes.emplace(step.name);
    std::string missing;
    for (const std::string& name : classes) missing += ' ' + name;
    if (!missing.empty()) GameLogging::Warn("Used, but not registered:{0}", missing);
}
}   // namespace

// Can be called from any thread. The task is never run at once, even on the main thread, but by a
// later frame step, so while the client is paused it waits.
void GameApp::RunOnMainThread(std::function<void()> task) {
    const std::lock_guard lock(Queue().mutex);
    Queue().tasks.push_back(std::move(task));
}

// Adding a part under a name that is taken replaces the earlier one.
void GameApp::AddPart(Part part) { parts[part.name] = std::move(part); }
void GameApp::RunFrameSteps() { Run(frameSteps, UpdatePart); }

void GameApp::SetLoadPriority(LoadPriority priority) {
    AssetLoaderAsync::Instance().SetAtOnce(priority == LoadPriority::High);
}

// The order matters: the log needs the file system, CheckNewVersion writes to the log, and texts
// are read only after outdated downloads are gone. LogUnregistered comes after the features have
// started. Until ready_ is set, the frame callbacks do nothing.
void GameApp::Init() {
    // Kept because FitResolution must start from the original size; starting from an already
    // reduced one would shrink it again.
    oriScreen_ = Engine::Get().ScreenSize();
    SetLoadPriority(LoadPriority::High);
    InitializePlugins();
    OpenLog();
    CheckNewVersion();
    GameLogging::Info("Loading the client's data");
    ReloadTextsAndStyle();
    CreatePart("Device");
    DefineConfigMgr::Instance().InitData();
    GameLogging::Info("Starting the client's features");
    AppUniverse::Instance().Start();
    GameLogging::Info("Entering the first scene");
    InitializeGame();
    SetResolution();
    LogUnregistered();
    ready_ = true;
}

void GameApp::InitializeGame() {
    SettingMgr::Instance();
    CreatePart("AnySDK");
    SceneUniverseMgr::Instance();
    UIRoot::Instance();
    InputDispatcher::Instance().ToScene.Add(bind<&GameApp::OnGesture>(this));
    ClientTime().Init();
    LobbyTime().Init();
    CreatePart("NetManager");
    CreatePart("ReconnectManager");
    UserInfoManager::Instance().UserState.AddListener(bind<&GameApp::OnUserStateChanged>(this));
    // These are functions and not values, so the memory manager gets the current state whenever it
    // asks.
    MemoryMgr::Instance().SetServices(
        {.memory =
             [] {
                 return std::pair(Ports::Device::GetRamAvailMemSize(), Ports::Device::GetRamTotalMemSize());
             },
         .isInLobby = [] { return UserInfoManager::Instance().IsInLobby(); },
         .closeNotimportantUI =
             [] {
                 for (const auto& scene : SceneUniverseMgr::Instance().AllScenes())
                     scene->UnloadNotimportantPages();
             },
         .releaseCache = CoreRegistry::ReleaseAll});
    if (Recording()) CreatePart("RecordManager");
    // The limiter already runs before ready_ is set.
    Engine::Get().Routines().Start(*this, WaitForTargetFrameRate(), limiterName);
}

void GameApp::WhenStarted() {
    Ports::AnySDK::SetValue(AnalyticsLogDefine::category_login, AnalyticsLogDefine::event_login_splash_start);
    constexpr unsigned checkGpu = 255;
    // The function must be set before the event is issued below. It ignores other event numbers.
    RTSPlugins::SetRenderEvent([](unsigned event) {
        if (event == checkGpu) Ports::Device::CheckGPUFeature();
    });
    RTSPlugins::IssueRenderEvent(checkGpu);
    // This port is optional. Without it the callback is called directly, so the start goes on
    // either way.
    if (Ports::GameBoxManager::ConnectToGameBox)
        Ports::GameBoxManager::ConnectToGameBox(bind<&GameApp::OnConnectGameBoxFinished>(this));
    else
        OnConnectGameBoxFinished();
}

void GameApp::OnConnectGameBoxFinished() { Engine::Get().Routines().Start(*this, DelayStartGame()); }

Routine GameApp::DelayStartGame() {
    // Lets the current frame finish before the first scene is opened.
    co_await EndOfFrame{};
    SettingMgr::Instance().CheckNewApp();
    SceneUniverseMgr::Instance().RunWithScene(SceneType::UnZipPackage);
}

void GameApp::EveryFrame() {
    // A pause holds back all frame steps, including network, timers and queued main thread tasks.
    if (ready_ && !Pause.Value()) RunFrameSteps();
}

void GameApp::EveryFrameLate() {
    if (ready_) Run(lateSteps, UpdatePart);
}

void GameApp::WhenPaused(bool paused) {
    // Repeated reports of the same state end here, so parts hear of a change once.
    if (paused == Pause.Value()) return;
    Pause.SetValue(paused);
    Engine::Get().SetTimeScale(paused ? 0 : 1);
    // On resuming, the argument is false whatever the setting says, so sound suspended by a pause
    // comes back.
    WwiseController::Instance().Suspend(paused &&
                                        !SettingMgr::Instance().PMSetting().WwiseRunInBackground.Value());
    for (const auto& [name, part] : parts)
        if (part.pause) part.pause(paused);
}

void GameApp::WhenQuitting() {
    Engine::Get().Routines().Stop(*this, limiterName);
    // The exchange lets the quit steps run at most once, and not at all if Init didn't finish. It
    // also stops the frame steps.
    if (std::exchange(ready_, false)) Run(quitSteps, DisposePart);
    MonoSingleton::WhenQuitting();
}

// _Exit skips destructors, exit handlers and the flushing of streams, so preferences and open
// files are written first. The quit steps aren't run here.
void GameApp::Quit() {
    PrefsDataManager::Save();
    std::fflush(nullptr);
    std::_Exit(0);
}

// Doesn't look at Pause, so the frame rate is limited while paused too.
Routine GameApp::WaitForTargetFrameRate() {
    for (;;) {
        co_await EndOfFrame{};
        if (const int remainingMs = limiter_.RemainingMs(SecondsSinceStart()))
            std::this_thread::sleep_for(std::chrono::milliseconds(remainingMs));
        // Measured after the sleep, so the wait counts as part of the frame. This call also sets
        // the time from which the next wait is computed.
        if (const auto rate = limiter_.Measure(SecondsSinceStart())) SetFPS(*rate);
    }
}

void GameApp::SetFPS(float rate) {
    fps_ = rate;
    // The recording gets whole numbers: 59.9 is stored as 59.
    if (Recording() && UserInfoManager::Instance().IsInBattle()) Ports::RecordHelper::RecFPS(int(rate));
}

float GameApp::FPS() const {
    // With recording supported, a rate from SimulationInput goes before the measured one; without
    // such a rate, the measured one is used.
    return (Recording() ? Ports::SimulationInput::FPS() : std::nullopt).value_or(fps_);
}

Vector2 GameApp::FitResolution(Vector2 screen, bool fullHD) {
    if (fullHD) return screen;
    // Sorting the sides makes the result landscape: a screen of 1200 x 1600 is treated like 1600 x
    // 1200.
    const int longSide = int(std::max(screen.x, screen.y)), shortSide = int(std::min(screen.x, screen.y));
    int width = std::max(2 * longSide / 3, 1280), height = std::max(2 * shortSide / 3, 720);
    // Compares the aspect ratios without dividing, then reduces the side that is too long. 1600 x
    // 1200 gives 1280 x 800 at first; 1280 * 1200 is more than 800 * 1600, so the width becomes
    // 1066. 2000 x 900 gives 1333 x 720, and the height becomes 599: keeping the ratio goes before
    // the minimum sizes.
    if (width * shortSide > height * longSide)
        width = height * longSide / shortSide;
    else
        height = width * shortSide / longSide;
    return Vector2(float(width), float(height));
}

void GameApp::SetResolution() {
    const Vector2 size = FitResolution(oriScreen_, SettingMgr::Instance().CurrentSetting().FulHD);
    if (size != Engine::Get().ScreenSize()) SetResolution(int(size.x), int(size.y), true);
}

// On desktops, the window keeps the size that the player gave it.
void GameApp::SetResolution(int, int, bool) {}

// The manifests are loaded before the data, and the event is raised last, so its listeners find
// the new texts, style and data.
void GameApp::ReLoadGameData() {
    AssetBundleManifest::Instance().LoadManifest();
    ResourcesManifest::Instance().Load();
    ReloadTextsAndStyle();
    AppUniverse::Instance().DataSet().Reload();
    Raise(UILogicEventDefine::UILogicEvent_ReLoad_GameData, this);
    GameLogging::Info("Reloaded the game data");
}

OrderedMap<std::string, std::string> GameApp::GetCurrentErrorInfo() {
    const UserInfoManager& user = UserInfoManager::Instance();
    // There may be no player yet, for example before login; the entries below then get
    // placeholders.
    const auto player = Ports::SummonerMgr::Player();
    const auto state = user.UserState.Value();
    return {
        {"RoomId", std::to_string(Ports::RoomMgr::CurRoomId())},
        {"Uid", player ? player->first : "EmptyUid"},
        {"Name", player ? player->second : "EmptyName"},
        {"UserState", PrintField(shapeOf<UIEnum::UserState>, &state)},
        {"BattleNum", std::to_string(user.battleNum)},
        {"PlayerHeroId", std::to_string(Ports::BattleDataManager::ActivePlayerRoleId())},
        {"IsInCombat", LocalText(user.IsInCombat ? "BattleScene" : "LobbyScene")},
        {"AppVersion", std::to_string(SettingMgr::VersionConfig().SvnVersion)},
    };
}

std::string GameApp::GetCurrentErrorString() {
    std::string text;
    for (const auto& [key, value] : GetCurrentErrorInfo()) text += key + ":" + value + "\n";
    return text;
}

void GameApp::OnGesture(const Gesture& gesture) { SceneUniverseMgr::Instance().OnGesture(gesture); }

// Sends the whole set again at each change of the user's state, so the values reported with an
// error match the latest state.
void GameApp::OnUserStateChanged() {
    Ports::AnySDK::AddUserParam("ParamState", LocalText("CatchSelf"));
    for (const auto& [key, value] : GetCurrentErrorInfo()) Ports::AnySDK::AddUserParam(key, value);
}

void GameApp::CheckBattleSingleton() {
    // Checks all names and logs each absent one; it neither creates them nor stops the battle.
    for (const char* const name :
         {"BattleCamera", "FOWDrawer", "ClusterRenderManager", "MinimapDrawer", "MeshCombineHelper"})
        if (!Ports::BattleScene::Has(name)) GameLogging::Error("The battle scene has no {0}", name);
}
