/*
 * Fills the settings from the device's store and uses the platform's row of defaults for values
 * that were never stored. Init connects the listeners, finds the row and runs SetConfig, which
 * leaves the graphics options to SetQuality; InitSet repeats the reading on the same objects, so
 * references to them stay valid. ReRead is the part of SetConfig that can also run alone, after
 * hero practice.
 */
#include "core/settings/setting_mgr.h"
#include "core/app/ports.h"
#include "core/assets/asset_cache_center.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"

namespace {
using Key = PrefsDefine::Key;
using Prefs = PrefsDefine;

// Enums are stored as ints and cast back unchanged, so a stored 77 arrives as the enum value 77.
template <class T> T Read(Key key, T otherwise) {
    if constexpr (std::is_same_v<T, bool>)
        return PrefsDataManager::ReadBool(key, otherwise);
    else if constexpr (std::is_same_v<T, float>)
        return PrefsDataManager::ReadFloat(key, otherwise);
    else
        return T(PrefsDataManager::ReadInt(key, int(otherwise)));
}

// Converts the default to the setting's own type first, so that a default of another enum type or
// an int literal can be passed.
template <class Notifier, class T> void Load(Notifier& setting, Key key, T otherwise) {
    using Value = std::remove_cvref_t<decltype(setting.Value())>;
    setting.SetValue(Read(key, Value(otherwise)));
}
}   // namespace

// Defined here, as otherwise every file that calls Instance() compiles it.
SettingMgr::SettingMgr() = default;

void SettingMgr::Init() {
    // Has to be connected before SetConfig: a changed level takes effect only through this
    // listener.
    appConfig_.CurrentQuality.AddListener(bind<&SettingMgr::OnCurrentQualityChange>(this));
    pmConfig_.ShowGetRes.AddListener(bind<&SettingMgr::OnShowGetRes>(this));
    if (!FindData()) return;
    rgbaBilinear_ = IsRGBABilinear(Ports::Device::GetGpuName());
    SetConfig();
}

void SettingMgr::Dispose() {
    TSingleton::Dispose();
    appConfig_.CurrentQuality.RemoveListener(bind<&SettingMgr::OnCurrentQualityChange>(this));
    pmConfig_.ShowGetRes.RemoveListener(bind<&SettingMgr::OnShowGetRes>(this));
}

void SettingMgr::OnShowGetRes(bool logs) { AssetCacheCenter::logsLoads = logs; }

void SettingMgr::InitSet(bool erase) {
    // Comes before the reading, which then finds only defaults. The device's rating is erased as
    // well, so SetQuality rates it again.
    if (erase) PrefsDataManager::Erase();
    if (FindData()) SetConfig();
}

// Prefers the row of the running platform and falls back to the desktop's. Copies the row, so
// settingData_ doesn't depend on the tables staying loaded.
bool SettingMgr::FindData() {
    const SettingDataMgr& manager = SettingDataMgr::Instance();
    const ::SettingData* data = manager.GetSettingData(SettingData::runningPlatform);
    if (!data) data = manager.GetSettingData(SettingData::desktop);
    if (data) settingData_ = *data;
    return data;
}

void SettingMgr::SetConfig() {
    SettingConfig& c = config_;
    const ::SettingData& data = settingData_;
    Load(c.MusicEnable, Prefs::SettingMusic, true);
    Load(c.SoundEnable, Prefs::SettingAudio, true);
    Load(c.OperatorMode, Prefs::SettingOperatorMode, data.operatorMode);
    Load(c.ESkillCasterMode, Prefs::SettingSkillCasterMode, data.skillCasterMode);
    Load(c.Vibrate, Prefs::SettingVibrate, data.virbate);
    Load(c.AliveVibrate, Prefs::SettingAliveVibrate, data.aliveVirbate);
    Load(c.CameraMoveMode, Prefs::SettingCameraMoveMode, CameraMoveMode::Move);
    Load(c.TargetSearchType, Prefs::SettingTargetSearchType, data.targetSearchType);
    Load(c.ShoppingOptions, Prefs::ShoppingOptions, data.m_ShoppingOptions);
    // The number is carried over from one enum to the other: a row with RightShopping gives
    // RemindOptions::FOCUS.
    Load(c.RemindType, Prefs::RemindType, data.m_ShoppingOptions);   // it has no default of its own
    Load(c.JoystickPositionCenter, Prefs::SettingJoystickPositionCenter, true);
    ReRead();
    Load(c.CancelKey, Prefs::SettingCancelKeyMode, true);
    Load(c.LivePushBall, Prefs::SettingLivePushBall, data.livePushBall);
    Load(c.BroadCastState, Prefs::SettingBroad, data.broadcast);
    Load(c.KillBroadcast, Prefs::SettingKillBroadcast, data.killbroadcast);
    Load(c.JoystickSensitivity, Prefs::SettingJoystickSensitivity, 6.6f);
    Load(c.RotateSpeed, Prefs::SettingRotateSpeed, 25.0f);
    Load(c.CameraDragMoveSpeed, Prefs::SettingCameraDragMoveSpeed, 0.08f);
    Load(c.CameraJoystickMoveSpeed, Prefs::SettingCameraJoystickMoveSpeed, 0.5f);
    Load(c.DiySkillMode, Prefs::SettingDiySkillMode, data.diySkillMode);
    Load(c.BattleFPS, Prefs::SettingBattleFPS, data.mBattleFPS);
    Load(c.SettingVersion, Prefs::SettingVersion, 0);
    Load(c.ClientRecorded, Prefs::SettingClientRecord, false);
    // The store isn't asked for the options from here to AntiAliasing, so each reading resets
    // changes made to them while running.
    c.Platform.SetValue(data.platform);
    c.SoliderName.SetValue(data.soliderName);
    c.BuildingName.SetValue(data.buildingName);
    c.HeroName.SetValue(data.heroName);
    c.Fog.SetValue(data.mFog);
    c.RealFog.SetValue(data.mRealFog);
    c.SkillCD.SetValue(data.skillCD);
    c.AntiAliasing.SetValue(false);
    // Needs the scores in settingData_ for rating the device.
    SetQuality();

    PMConfig& pm = pmConfig_;
    pm.NumberEffect.SetValue(false);
    Load(pm.LobbyMsg, Prefs::PMConfigLobbyMsg, false);
    Load(pm.MapHack, Prefs::MapHack, false);
    Load(pm.WwiseRunInBackground, Prefs::WwiseRunInBackground, false);
    Load(pm.OpenWwiseLog, Prefs::WwiseLogIsOpen, false);
    // Until a value is stored, recording is on for desktops and off for phones.
    Load(pm.OpenRecord, Prefs::RecordIsOpen, SettingData::runningPlatform == SettingData::desktop);
}

// Covers the four options that hero practice may have changed; what it set temporarily is replaced
// by the stored values, or by the row's defaults.
void SettingMgr::ReRead() {
    SettingConfig& c = config_;
    Load(c.TargetLockMode, Prefs::SettingTargetLockMode, settingData_.targetLockMode);
    Load(c.LastHit, Prefs::SettingLastHitMode, settingData_.lastHit);
    Load(c.AuxiliaryMode, Prefs::SettingAuxiliaryMode, settingData_.auxiliaryMode);
    Load(c.ReSearch, Prefs::SettingReSearch, settingData_.research);
    ReReadForPractice = false;
}

std::string SettingHelper::GetKey(std::string_view prefix) {
    const auto player = Ports::SummonerMgr::Player();
    // Without a player the prefix alone is the key: "A" instead of "A123" for the player with uid
    // 123.
    return std::string(prefix) + (player ? player->first : "");
}
