/*
 * Assembles the settings pages from views and handles what concerns a whole page. The constructors
 * of the Base panels add the common views, and the Lobby panels add more of their own; a view gets
 * its control names and storage keys there. The tab around the pages flushes the preferences when
 * it closes and applies a changed resolution. On the sound page, controls set values in the
 * current SettingConfig, and listeners pass volumes on to the sound engine, update the sliders and
 * write the preferences.
 */
#include "lobby/settings/settings_panels.h"
#include "base/text.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_define.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_data_mgr.h"
#include "core/sound/wwise_controller.h"
#include "core/start/game_app.h"
#include "lobby/friends/friend_requests_view.h"
#include "lobby/main/broadcasts/broadcast_view.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/rank_names.h"
#include "lobby/profile/society.h"
#include "lobby/settings/setting_views.h"
#include "platform/device/device.h"
#include "platform/sdk/any_sdk.h"

namespace GameUI {
using Prefs = PrefsDefine;
using Setting = SettingConfig;

// Both the gamepad panel and the navigation bar may be missing. The bar has to be created before
// it can be added as a child.
void BaseSettingPanelTab::OnInit(UIPanel& panel) {
    if (gamepadPanel && !DefineConfigMgr::SupportGamepad) gamepadPanel->SetActive(false);
    InitNavigation();
    if (navigation) panel.AddChild(navigation.get(), "");
}

void BaseSettingPanelTab::InitNavigation() {
    navigation = UINavigation::Create();
    if (!navigation) return;
    navigation->SetTitle(LocalText("Title.Setting"));
    navigation->SetStyle(UINavigationStyle::Back | UINavigationStyle::Title | UINavigationStyle::Background);
    navigation->onBack = bind<&BaseSettingPanelTab::OnBack>(this);
}

// Devices with little memory don't get the picture settings at all. The full HD value is kept for
// the comparison in OnHide.
void BaseSettingPanelTab::OnShow() {
    setView->SetActive(!Device::Instance().LittleMemory());
    initialFullHD_ = CurrentSetting().FulHD;
}

// The first Save flushes what the views have written, whether or not full HD has changed. The full
// HD option has no key of its own, so its value is written here, which takes a second Save. The
// resolution changes last, once on closing and not with each move of the slider.
void BaseSettingPanelTab::OnHide() {
    PrefsDataManager::Save();   // in case the program is killed later
    if (CurrentSetting().FulHD == initialFullHD_) return;
    PrefsDataManager::WriteData(Prefs::SettingFullHD, CurrentSetting().FulHD);
    PrefsDataManager::Save();
    GameApp::Instance().SetResolution();
}

// The first argument of Add is the view's name; further ones, as in the panels below, go to the
// view's constructor.
BaseSetPanel::BaseSetPanel() {
    Add<AccelerationView>("AccelerationView");
    Add<RecommendSettingView>("RecommendSettingView");
    Add<ShoppingOptionsView>("ShoppingOptionsView");
    Add<FPSOptionsView>("FPSOptionsView");
}

// The loop takes pointers because each view refers to its option and doesn't copy it.
BaseSetViewPanel::BaseSetViewPanel() {
    for (const PictureOption* const option :
         {&characterEffectView, &setCameraView, &realShadowView, &foliageView})
        Add<PictureView>(option->view, *option);
}

BaseOperatePanel::BaseOperatePanel() {
    Add<TargetLockView>("TargetLockView");
    Add<TargetSelectedView>("TargetSelectedView");
    // Uses SwitchView's default of 1 for "on"; "off" is the setting type's zero value.
    Add<SwitchView<&Setting::CancelKey>>("SetCancelKeyView", "SetCancelKeySlider",
                                         Prefs::SettingCancelKeyMode);
    Add<SpeedView<&Setting::JoystickSensitivity>>("SkillJoystickSensitivityView", "SkillJoystickSensitivity",
                                                  Prefs::SettingJoystickSensitivity);
    Add<CameraMoveView>("CameraMoveView");
}

// These options are added in the lobby alone. Full HD relies on the surrounding tab to save it.
LobbySetViewPanel::LobbySetViewPanel() {
    for (const PictureOption* const option : {&fullHDView, &viewQualityView, &effectQualityView})
        Add<PictureView>(option->view, *option);
}

void LobbySetViewPanel::OnInit(UIPanel& panel) {
    BaseSetViewPanel::OnInit(panel);
    // On a desktop the window decides.
    if (SettingData::runningPlatform == SettingData::desktop) fullHdSliderLine->SetActive(false);
}

LobbyBaseSetPanel::LobbyBaseSetPanel() {
    // VibrationView derives a second control name from the first: "ShakeSlider" gives
    // "ShakeSliderLine", the line it hides on desktops. Its setting holds 200 for on and 0 for
    // off.
    Add<VibrationView<&Setting::Vibrate>>("ShakeView", "ShakeSlider", Prefs::SettingVibrate);
    Add<BattleRequestsView>("BattleRequestsView");
    Add<FriendRequestsView>("FriendRequestsView");
    Add<BroadcastView>("BroadcastView");
    Add<CatchSwitchView>("CatchSwitchView");
    // The name differs from the class here, so don't derive one from the other.
    Add<FriRemindSetView>("FriRemindSetting");
}

// The edition's configuration decides which of the four buttons are visible.
void LobbyBaseSetPanel::OnInit(UIPanel& panel) {
    BaseSetPanel::OnInit(panel);
    quitGameButton->SetActive(DefineConfigMgr::SupportExitGameButton);
    customerServiceButton->SetActive(DefineConfigMgr::SupportCallCenter);
    switchAccountButton->SetActive(DefineConfigMgr::SupportSwitchAccountInSetting);
    pushButton->SetActive(DefineConfigMgr::PushSet);
}

void LobbyBaseSetPanel::OnSwitchAccount() {   // the device forgets the password
    // The callback captures nothing, so it doesn't depend on this panel still being open when the
    // player answers.
    Window::Confirm("Setting.LogOut", {.okCallback = [](bool sure) {
                        if (sure) AnySDK::Instance().Logout();
                    }});
}

// Hands the player's details to the SDK before the service starts, so StartService has to stay
// last. Desktops do nothing here.
void LobbyBaseSetPanel::OnCustomerService() {
    if (SettingData::runningPlatform == SettingData::desktop) return;
    const UserInfoManager& user = UserInfoManager::Instance();
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    AnySDK& sdk = AnySDK::Instance();
    sdk.PlayerServiceSetUserInfo("RoleID", EncodingString(user.RoleId));
    sdk.PlayerServiceSetUserName(user.Name.Value());
    // The profile may not be there, and then the sex is sent as unknown.
    sdk.PlayerServiceSetSex(player ? AnySDK::Sex(player->Nameplate.Sex) : AnySDK::Sex::Unknown);
    sdk.PlayerServiceSetUid(user.UID.Value());
    sdk.PlayerServiceSetUserInfo("Vip", std::to_string(user.vipLevel.Value()));
    sdk.PlayerServiceSetUserInfo("Level", std::to_string(user.Level.Value()));
    sdk.PlayerServiceSetUserInfo("LodderLevel",
                                 UserRankNameIconDataMgr::Instance().GetRankName(user.RankLevel.Value()));
    sdk.PlayerServiceSetUserInfo("Device", Device::GetDeviceName());
    sdk.PlayerServiceStartService({});
}

// Places the four handles. Whether the volume sliders can be moved is settled by the listeners
// from OnShow.
void LobbySetSoundPanel::OnStart() {
    SliderSteps::Show(*music, CurrentSetting().MusicEnable.Value());
    SliderSteps::Show(*effects, CurrentSetting().SoundEnable.Value());
    musicVolume->Set(CurrentSetting().BackgroundVolume.Value(), false);
    effectVolume->Set(CurrentSetting().EffectVolume.Value(), false);
}

void LobbySetSoundPanel::OnShow() {
    using This = LobbySetSoundPanel;
    // Handlers can run while they are being added. The flag lets them update the controls and the
    // sound engine then, but keeps them from writing back values that nobody has changed.
    opening_ = true;
    SettingConfig& setting = CurrentSetting();
    setting.MusicEnable.AddListener(whileShown.bind<&This::OnMusicEnable>(this));
    setting.SoundEnable.AddListener(whileShown.bind<&This::OnSoundEnable>(this));
    setting.BackgroundVolume.AddListener(whileShown.bind<&This::OnMusicVolume>(this));
    setting.EffectVolume.AddListener(whileShown.bind<&This::OnEffectVolume>(this));
    opening_ = false;
}

// Compares with the sound engine's state, not with the setting, and returns if they agree.
// Otherwise the engine is switched first, and the setting's listener then writes the preference. A
// value of exactly 0.5 counts as off.
void LobbySetSoundPanel::OnMusicSwitch(UISlider&, float value) {
    const bool on = value > 0.5f;
    WwiseController& sound = WwiseController::Instance();
    if (sound.EnableMusic() == on) return;
    sound.SetEnableMusic(on);
    CurrentSetting().MusicEnable.SetValue(on);
}

void LobbySetSoundPanel::OnEffectSwitch(UISlider&, float value) {
    const bool on = value > 0.5f;
    WwiseController& sound = WwiseController::Instance();
    if (sound.EnableSound() == on) return;
    sound.SetEnableSound(on);
    CurrentSetting().SoundEnable.SetValue(on);
}

// Just sets the value; OnMusicVolume, its listener, does the rest.
void LobbySetSoundPanel::OnMusicSlider(UISlider&, float value) {
    CurrentSetting().BackgroundVolume.SetValue(value);
}

void LobbySetSoundPanel::OnEffectSlider(UISlider&, float value) {
    CurrentSetting().EffectVolume.SetValue(value);
}

// Switching music off locks the volume slider but leaves the volume itself as it was, ready for
// switching on again.
void LobbySetSoundPanel::OnMusicEnable(bool on) {
    musicVolume->SetInteractable(on);
    if (!opening_) PrefsDataManager::WriteData(Prefs::SettingMusic, on);
}

void LobbySetSoundPanel::OnSoundEnable(bool on) {
    effectVolume->SetInteractable(on);
    if (!opening_) PrefsDataManager::WriteData(Prefs::SettingAudio, on);
}

// Passes the volume to the engine and moves the slider, since the value can also change without
// it. With a headset plugged in, the volume is written under the PlugIn key, so the loudspeaker's
// value survives.
void LobbySetSoundPanel::OnMusicVolume(float volume) {
    WwiseController& sound = WwiseController::Instance();
    sound.SyncRTPCValue("Music_Bus_Volume_RTPC", volume);
    musicVolume->Set(volume, false);   // headphones have a volume of their own
    if (!opening_)
        PrefsDataManager::WriteData(sound.HeadsetPlugState.Value() ? Prefs::SettingMusicVolumePlugIn
                                                                   : Prefs::SettingMusicVolume,
                                    volume);
}

// Works like OnMusicVolume, with its own engine parameter and its own pair of keys.
void LobbySetSoundPanel::OnEffectVolume(float volume) {
    WwiseController& sound = WwiseController::Instance();
    sound.SyncRTPCValue("Audio_Bus_Volume_RTPC", volume);
    effectVolume->Set(volume, false);
    if (!opening_)
        PrefsDataManager::WriteData(sound.HeadsetPlugState.Value() ? Prefs::SettingAudioVolumePlugIn
                                                                   : Prefs::SettingAudioVolume,
                                    volume);
}
}   // namespace GameUI
