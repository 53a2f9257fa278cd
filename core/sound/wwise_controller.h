#pragma once
#include "base/notifier.h"
#include "base/singleton.h"
#include "base/subscriptions.h"
#include "engine/routine.h"
#include "engine/scene_object.h"
#include "engine/sound/sound.h"
#include <functional>

enum class BankType { Global, Login, Lobby, Battle, LevelMusic, Limit };
enum class BusState { None, HighcutOn, HighcutOff };

// The sounds of a festive theme.
struct AudioTheme {
    std::string State;
    std::vector<std::string> BankList;
    bool operator==(const AudioTheme&) const = default;
};

// Manages all sound of the client: the sound engine, the banks that each part of the game has loaded, and the
// listener, at which sounds without a position are played.
class WwiseController : public Object, public TSingleton<WwiseController> {
public:
    static constexpr float MUSIC_DEFAULT_VOLUME = 0.5f, AUDIO_DEFAULT_VOLUME = 0.5f,
                           PLUGIN_MUSIC_DEFAULT_VOLUME = 0.5f, PLUGIN_AUDIO_DEFAULT_VOLUME = 0.5f;
    static constexpr std::size_t maxLimitedBanks = 10;   // for heroes and voice packages, at the same time

    ~WwiseController() override;
    void InitWwise(bool audible = true);   // starts the sound engine; banks can't be loaded before
    void Start();                          // called each time the login scene starts
    void Reload();                         // called after an update has replaced files
    void Dispose() override;

    // Each bank is loaded once per type. Loading it again cancels a pending UnloadBanks for it.
    bool LoadBank(const std::string& bankName, BankType bankType);
    void UnloadBank(const std::string& bankName, BankType bankType);
    void UnloadBanks(BankType bankType, float delay);   // in seconds
    void UnloadAllBanks();
    const std::vector<std::string> Banks(BankType bankType) const;
    // Loads the bank of a hero's skin or of a voice package for the lobby. If there are too many, the one
    // requested longest ago is unloaded.
    void LoadHeroSoundBank(const std::string& skinSound);
    void LoadVoicePackageSoundBank(int id);
    void LoadHeroSkinBank(const std::string& skinSound) { LoadBank(skinSound, BankType::Battle); }

    void PostUIEvent(const std::string& event);
    void PostGlobalEvent(const std::string& event) { PostUIEvent(event); }
    void PostSystemEvent(const std::string& event) { PostUIEvent(event); }
    void PostEvent(const std::string& event, const SceneObject& object);   // at its position
    // Posts it at the object's position, unless sounds are off, a battle is loading, or the object is hidden.
    void Post3DEvent(const std::string& event, const SceneObject* object);

    void SetState(const std::string& group, const std::string& state) { engine_->SetState(group, state); }
    void SetSwitch2D(const std::string& group, const std::string& state);
    void SetSwitch(const std::string& group, const std::string& state, const SceneObject& object);
    void SyncRTPCValue(const std::string& rtpc, float value) { engine_->SetParameter(rtpc, value); }
    void Suspend(bool suspended) { engine_->Suspend(suspended); }   // while the client is in the background
    void SetAudioListenerPos(const Vector3& position, const Vector3& right = {1, 0, 0});

    bool EnableMusic() const { return enableMusic_; }
    void SetEnableMusic(bool enable);
    bool EnableSound() const { return enableSound_; }
    void SetEnableSound(bool enable);
    // Sounds are muffled while the player's hero is dead.
    void SetBusState(::BusState state) { busState_.SetValue(state); }
    void ApplyTheme(const AudioTheme* theme);   // null: the normal sounds

    // Whether an event has a different sound in each voice package that players can choose.
    std::function<bool(const std::string& event)> IsVoicePackageEvent;
    void ClearVoicePackage() { eventNames_.clear(); }   // called when the player has chosen another one

    TSimpleNotifier<bool> HeadsetPlugState;   // as reported by the device
    const SoundEngine& Sound() const { return *engine_; }

private:
    struct Bank {
        std::string name;
        int lastRequest;   // number of its last request, counted over all banks
    };

    void LoadBaseBanks();
    void LoadLimited(const std::string& bank);
    void UnloadBanksUpTo(BankType bankType, int lastRequest);
    Routine UnloadLater(BankType bankType, float delay, int lastRequest);
    void SyncVolumes();
    void SetBasePaths();
    const std::string& VoicePackageAction(const std::string& event);
    void Post(const std::string& event, int object, const Vector3& position);

    void OnHeadsetPlug(bool plugged);
    void OnVoipStateChanged(bool open);
    void OnBusStateChanged(::BusState now);
    void OnOpenWwiseLog(bool logs) { logsEvents_ = logs; }

    std::unique_ptr<SoundEngine> engine_ = std::make_unique<SoundEngine>();
    Ref<SceneObject> listener_;
    std::vector<Bank> banks_[6];
    int requestCount_ = 0;
    bool enableMusic_ = true, enableSound_ = true;
    bool logsEvents_ = false;   // for developers
    Subscriptions listening_;
    std::optional<AudioTheme> theme_;
    TSimpleNotifierEnum<::BusState> busState_;
    std::map<std::string, std::string> eventNames_;   // event names in the player's voice package
};

// Shortcuts for playing sounds.
struct WwiseHelper {
    static void PostUISoundEvent(const std::string& event) { WwiseController::Instance().PostUIEvent(event); }
    static void PostSystemSoundEvent(const std::string& event) { PostUISoundEvent(event); }
    static void PostGlobalSoundEvent(const std::string& event) { PostUISoundEvent(event); }
};

// Argument of actor event 2201, which plays a sound at the actor's position.
struct PlayAudioArgs {
    // For the player's own actor; for all others: "others_...".
    std::string audioEventName, audioEventNameOther;
    Ref<Object> sounder;           // the actor
    Ref<SceneObject> goSwitcher;   // the object that has the switches for its sounds
    bool must = false;             // play it even if the actor isn't visible
};
