/*
 * Applies settings that arrive from the lobby, from an account change or from battle video events
 * to the current settings, and keeps some of them on the device. OnStart connects the handlers,
 * and the rest runs from notifications. The settings version is stored under a key for each
 * account: OnUserSettingArgs writes it with the shop side, and OnUID reads it back or discards it
 * when another account signs in.
 */
#include "lobby/settings/base_setting_business.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/panels/windows/window.h"
#include "core/settings/setting_mgr.h"
#include "core/start/game_app.h"
#include "lobby/prepare/buttons/button_layouts.h"
#include "lobby/prepare/buttons/events.h"
#include "lobby/role/settings.h"
#include "lobby/settings/events.h"

using Prefs = PrefsDefine;

// The lobby keeps a copy of the settings for each account.
static std::string VersionKey(const std::string& uid) { return std::string(Prefs::SettingVersion) + uid; }

void BaseSettingBusiness::OnStart() {
    using This = BaseSettingBusiness;
    Listen<&This::OnUserSettingArgs>(LobbyEvent::LOBBY_USER_SETTING);
    UserInfoManager& user = UserInfoManager::Instance();
    user.UID.AddListener(whileRunning.bind<&This::OnUID>(this));
    user.UserState.AddListener(whileRunning.bind<&This::OnUserState>(this));
    Listen<&This::OnFog>(BattleEvent::BATTLE_VIDEOACTION_FOG);
    Listen<&This::OnRealFog>(BattleEvent::BATTLE_VIDEOACTION_REALFOG);
    GameApp::Instance().Pause.AddListener(whileRunning.listener(this));
}

void BaseSettingBusiness::OnPauseChange(bool paused, bool) {
    // A phone may end a paused app without further notice, so the stored values are saved now.
    if (paused) PrefsDataManager::Save();
}

void BaseSettingBusiness::OnUserSettingArgs(const UserSettingArgs& setting) {
    using Kept = UserSaveSettingDefine;
    const bool isServerCopy = setting.flag == UserSettingArgs::ServersCopy,
               saved = setting.flag == UserSettingArgs::Saved;
    // Two kinds of message carry a setting to apply: the lobby's copy, and the confirmation that a
    // change was saved. Others are ignored.
    if (!isServerCopy && !saved) return;
    SettingConfig& config = SettingMgr::Instance().CurrentSetting();
    if (setting.type == Kept::ShoppingParam) {
        // A confirmation carries the side as a number in param, while the lobby's copy carries it
        // as text in data, which replaces this value below. Unknown text falls back to the left
        // side and is logged.
        auto side = ShoppingOptions(setting.param);
        if (isServerCopy) {
            side = *setting.data == "RightShopping" ? ShoppingOptions::RightShopping
                                                    : ShoppingOptions::LeftShopping;
            if (side == ShoppingOptions::LeftShopping && *setting.data != "LeftShopping")
                GameLogging::Error("The lobby sent an unknown side for the shop, {0}; using the left",
                                   *setting.data);
        }
        config.ShoppingOptions.SetValue(side);
        PrefsDataManager::WriteData(Prefs::ShoppingOptions, int(side));
        config.SettingVersion.SetValue(setting.version);
        PrefsDataManager::WriteData(VersionKey(UserInfoManager::Instance().UID.Value()), setting.version);
    } else if (setting.type >= Kept::SkillPosition_1 && setting.type <= Kept::SkillPosition_4) {
        SkillPositionDataMgr::Instance().OnSucceed(
            setting.type, SkillPositionHelper::StringToList(*setting.data), setting.version);
        if (saved && UserInfoManager::Instance().IsInLobby()) GameUI::Window::Hint("Bind.Succeed");
    }
}

void BaseSettingBusiness::OnUID(const std::string& uid) {
    SettingMgr& settings = SettingMgr::Instance();
    // This runs for an empty uid as well, before the return below. Without a stored value the mode
    // from the setting data applies.
    settings.CurrentSetting().RecommendMode.SetValue(RecommendMode(PrefsDataManager::ReadInt(
        Format(Prefs::SettingRecommendMode, uid), int(settings.SettingData().mRecommendMode))));
    if (uid.empty()) return;
    // The device still has the last player's settings, so another player's are requested from the lobby
    // again.
    if (PrefsDataManager::ReadString(Prefs::SettingDebugUserUID) != uid)
        PrefsDataManager::DeleteData(VersionKey(uid));
    settings.CurrentSetting().SettingVersion.SetValue(PrefsDataManager::ReadInt(VersionKey(uid), 0));
    PrefsDataManager::WriteData(Prefs::SettingDebugUserUID, uid);
    PrefsDataManager::Save();
}

void BaseSettingBusiness::OnUserState() {
    SettingMgr& settings = SettingMgr::Instance();
    // The flag alone isn't enough: the settings are read again only once the player is back in the
    // lobby.
    if (settings.ReReadForPractice && UserInfoManager::Instance().IsInLobby()) settings.ReRead();
}

void BaseSettingBusiness::OnFog(bool shown) { SettingMgr::Instance().CurrentSetting().Fog.SetValue(shown); }

void BaseSettingBusiness::OnRealFog(bool shown) {
    SettingMgr::Instance().CurrentSetting().RealFog.SetValue(shown);
}
