/*
 * Drives the Wwise sound engine: manages banks, posts events, and passes on volumes, switches and
 * states. InitWwise creates the engine and must come before Start, which loads the base banks and
 * subscribes to the settings. Loaded banks are listed by type, each with the number of its last
 * request, taken from the shared counter requestCount_; these numbers decide what delayed
 * unloading and the limited list drop. Events pass through Post, which may swap in a name for the
 * player's voice package.
 */
#include "core/sound/wwise_controller.h"
#include "base/game_logging.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/panels/ui_universe_manager.h"
#include "core/settings/setting_mgr.h"
#include "engine/engine.h"
#include "native/packages/file_manager.h"

namespace {
constexpr const char* baseBanks[] = {"Theme_Control_event", "Audio_Control", "Music_Lobby"};

SettingConfig& Settings() { return SettingMgr::Instance().CurrentSetting(); }
}   // namespace

WwiseController::~WwiseController() = default;

void WwiseController::InitWwise(bool audible) {
    if (listener_) return;
    listener_ = &SceneObject::Create("WwiseController");
    listener_->Add<Component>();   // delayed unloading runs as a coroutine on it
    engine_ =
        std::make_unique<SoundEngine>(audible ? SoundEngine::Output::Loudspeaker : SoundEngine::Output::None);
    SetBasePaths();
}

// Files of updates take precedence over those of the application.
void WwiseController::SetBasePaths() {
    const FileManager& files = FileManager::Instance();
    const std::string update = files.GetIFSUpdatePath("Audio");
    std::string base = files.GetStreamingPath("Audio");
    if (!files.IsDirectoryExist(base)) {
        GameLogging::Info("No sounds in {0}; using those of updates in {1}", base, update);
        base = update;
    }
    GameLogging::Info("Using the sounds in {0}", base);
    if (!engine_->SetBasePath(base)) return GameLogging::Error("Can't use the sounds in {0}", base);
    if (const std::string decoded = base + "/DecodedBanks";
        files.IsDirectoryExist(decoded) && !engine_->AddBasePath(decoded))
        GameLogging::Error("Can't use the sounds in {0}", decoded);
    // If the update folder already serves as the base, it isn't added a second time.
    if (base != update && files.IsDirectoryExist(update) && !engine_->AddBasePath(update))
        GameLogging::Error("Can't use the updated sounds in {0}", update);
}

void WwiseController::Start() {
    LoadBaseBanks();
    SetEnableMusic(Settings().MusicEnable.Value());
    SetEnableSound(Settings().SoundEnable.Value());
    listening_.Clear();   // subscribing again calls each listener with the current value
    HeadsetPlugState.AddListener(listening_.bind<&WwiseController::OnHeadsetPlug>(this));
    Settings().Voip.AddListener(listening_.bind<&WwiseController::OnVoipStateChanged>(this));
    SettingMgr::Instance().PMSetting().OpenWwiseLog.AddListener(
        listening_.bind<&WwiseController::OnOpenWwiseLog>(this));
    busState_.AddListener(listening_.bind<&WwiseController::OnBusStateChanged>(this));
}

void WwiseController::Reload() {
    // Unloading comes first because LoadBank skips names that are still listed, and would leave
    // the banks of the old paths in place. Wwise needs its Init bank before the others.
    UnloadAllBanks();
    SetBasePaths();
    LoadBank("Init", BankType::Global);
    LoadBaseBanks();
    SyncVolumes();
}

void WwiseController::Dispose() {
    // Dropping the subscriptions first keeps later changes of settings from calling a controller
    // that is being torn down.
    listening_.Clear();
    if (listener_) listener_->Destroy();
    TSingleton::Dispose();
}

void WwiseController::SyncVolumes() {
    SyncRTPCValue("Audio_Bus_Volume_RTPC", Settings().EffectVolume.Value());
    SyncRTPCValue("Music_Bus_Volume_RTPC", Settings().BackgroundVolume.Value());
}

void WwiseController::LoadBaseBanks() {
    for (const char* bank : baseBanks) LoadBank(bank, BankType::Global);
}

// Lists each name once per type. Asking again loads nothing but renews the request number, which
// protects the bank from an unloading scheduled earlier. Before InitWwise nothing is loaded or
// listed, and the answer is true all the same.
bool WwiseController::LoadBank(const std::string& bankName, BankType bankType) {
    if (!listener_) return true;
    std::vector<Bank>& banks = banks_[int(bankType)];
    const auto found =
        std::find_if(banks.begin(), banks.end(), [&](const Bank& b) { return b.name == bankName; });
    if (found != banks.end()) {
        found->lastRequest = ++requestCount_;
        return true;
    }
    engine_->LoadBank(bankName);
    banks.push_back({bankName, ++requestCount_});
    return true;
}

void WwiseController::UnloadBank(const std::string& bankName, BankType bankType) {
    if (std::erase_if(banks_[int(bankType)], [&](const Bank& b) { return b.name == bankName; }))
        engine_->UnloadBank(bankName);
}

void WwiseController::UnloadBanksUpTo(BankType bankType, int lastRequest) {
    std::erase_if(banks_[int(bankType)], [&](const Bank& bank) {
        if (bank.lastRequest > lastRequest) return false;
        engine_->UnloadBank(bank.name);
        return true;
    });
}

Routine WwiseController::UnloadLater(BankType bankType, float delay, int lastRequest) {
    co_await Seconds{delay};
    UnloadBanksUpTo(bankType, lastRequest);
}

// The limit is requestCount_ at the time of the call, not after the delay. If it is 7, a bank last
// requested as number 3 goes; but if that bank is requested again while the routine waits, it gets
// number 8 and stays.
void WwiseController::UnloadBanks(BankType bankType, float delay) {
    if (delay > 0 && listener_)
        Engine::Get().Routines().Start(*listener_->Get<Component>(),
                                       UnloadLater(bankType, delay, requestCount_));
    else
        UnloadBanksUpTo(bankType, requestCount_);
}

void WwiseController::UnloadAllBanks() {
    for (int type = 0; type < int(std::size(banks_)); ++type) UnloadBanksUpTo(BankType(type), requestCount_);
}

const std::vector<std::string> WwiseController::Banks(BankType bankType) const {
    std::vector<std::string> names;
    for (const Bank& bank : banks_[int(bankType)]) names.push_back(bank.name);
    return names;
}

// Keeps the banks requested most recently. Sorting puts the oldest request first, while the bank
// just asked for has the highest number and ends up last. A call adds at most one bank, so
// removing one makes up for it.
void WwiseController::LoadLimited(const std::string& bank) {
    std::vector<Bank>& banks = banks_[int(BankType::Limit)];
    LoadBank(bank, BankType::Limit);
    std::sort(banks.begin(), banks.end(),
              [](const Bank& a, const Bank& b) { return a.lastRequest < b.lastRequest; });
    // The name must be copied: UnloadBank takes a reference and still uses it after erasing, when
    // the front entry has been overwritten by the next one or destroyed.
    if (banks.size() > maxLimitedBanks) UnloadBank(std::string(banks.front().name), BankType::Limit);
}

void WwiseController::LoadHeroSoundBank(const std::string& skinSound) { LoadLimited(skinSound); }
void WwiseController::LoadVoicePackageSoundBank(int id) { LoadLimited(Format("game_state_voc_{0}", id)); }

// Events that IsVoicePackageEvent accepts get the voice package as a suffix: with package 3,
// "talk" becomes "talk_3". The result is stored in eventNames_, which saves formatting it at each
// post. For other events the argument itself is returned, so the reference must not outlive it.
const std::string& WwiseController::VoicePackageAction(const std::string& event) {
    if (!IsVoicePackageEvent || !IsVoicePackageEvent(event)) return event;
    std::string& name = eventNames_[event];
    if (name.empty()) name = Format("{0}_{1}", event, UserInfoManager::Instance().voicePackage.Value());
    return name;
}

void WwiseController::Post(const std::string& event, int object, const Vector3& position) {
    if (logsEvents_) GameLogging::Info("Sound event {0}", event);
    engine_->PostEvent(VoicePackageAction(event), object, position);
}

// UI sounds belong to no scene object: they use object 0 and the listener's own position, which
// leaves no distance between them and the listener.
void WwiseController::PostUIEvent(const std::string& event) {
    if (!event.empty()) Post(event, 0, engine_->Listener());
}

void WwiseController::Post3DEvent(const std::string& event, const SceneObject* object) {
    // Null, destroyed and inactive objects are skipped without a log entry. PostEvent makes none
    // of these checks, so its direct callers must pass a living object.
    if (!enableSound_ || event.empty() || !object || object->Destroyed() || !object->ActiveInHierarchy())
        return;
    if (!UIUniverseManager::Instance().IsShow("BattleLoadingPanel")) PostEvent(event, *object);
}

void WwiseController::PostEvent(const std::string& event, const SceneObject& object) {
    Post(event, object.Id(), object.WorldPosition());
}

void WwiseController::SetSwitch2D(const std::string& group, const std::string& state) {
    engine_->SetSwitch(group, state, 0);
}

void WwiseController::SetSwitch(const std::string& group, const std::string& state,
                                const SceneObject& object) {
    engine_->SetSwitch(group, state, object.Id());
}

void WwiseController::SetAudioListenerPos(const Vector3& position, const Vector3& right) {
    engine_->SetListener(position, right);
    if (listener_) listener_->SetWorldPosition(position);
}

void WwiseController::SetEnableMusic(bool enable) {
    enableMusic_ = enable;
    SetState("Music", enable ? "On" : "Off");
}

void WwiseController::SetEnableSound(bool enable) {
    enableSound_ = enable;
    SetState("SFX", enable ? "On" : "Off");
}

// The old list is needed to unload its banks, so theme_ is replaced after that. It holds a copy,
// so the comparison and the next unloading don't depend on the caller's object. A null theme
// passes the first test and removes the current one.
void WwiseController::ApplyTheme(const AudioTheme* theme) {
    if (theme && theme_ == *theme) return;
    if (theme_)
        for (const std::string& bank : theme_->BankList) UnloadBank(bank, BankType::Global);
    theme_ = theme ? std::optional(*theme) : std::nullopt;
    SetState("Theme_Control", theme ? theme->State : "");
    if (theme)
        for (const std::string& bank : theme->BankList) LoadBank(bank, BankType::Global);
}

// Headset and speaker have separate volumes.
void WwiseController::OnHeadsetPlug(bool plugged) {
    const auto volume = [&](std::string_view headset, float headsetDefault, std::string_view speaker,
                            float speakerDefault) {
        return plugged ? PrefsDataManager::ReadFloat(headset, headsetDefault)
                       : PrefsDataManager::ReadFloat(speaker, speakerDefault);
    };
    // Subscribing in Start calls this at once, so the stored volumes also take effect at the
    // start. The settings are written first because SyncVolumes reads them.
    Settings().BackgroundVolume.SetValue(volume(PrefsDefine::SettingMusicVolumePlugIn,
                                                PLUGIN_MUSIC_DEFAULT_VOLUME, PrefsDefine::SettingMusicVolume,
                                                MUSIC_DEFAULT_VOLUME));
    Settings().EffectVolume.SetValue(volume(PrefsDefine::SettingAudioVolumePlugIn,
                                            PLUGIN_AUDIO_DEFAULT_VOLUME, PrefsDefine::SettingAudioVolume,
                                            AUDIO_DEFAULT_VOLUME));
    SyncVolumes();
}

void WwiseController::OnVoipStateChanged(bool open) { SetState("Voip", open ? "Open" : "Close"); }

void WwiseController::OnBusStateChanged(::BusState now) {
    // A state other than HighcutOn posts the Off event, also on the first call that subscribing
    // makes.
    PostUIEvent(now == ::BusState::HighcutOn ? "Bus_Highcut_On" : "Bus_Highcut_Off");
}
