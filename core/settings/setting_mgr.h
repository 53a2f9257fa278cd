#pragma once
#include "core/settings/pm_config.h"
#include "core/settings/server_config.h"
#include "core/settings/setting_config.h"
#include "core/settings/setting_data_mgr.h"

// The player's settings: read from the store at startup, with the platform's defaults for options that were
// never set, and a graphics quality that fits the device's speed. Only the shop's red points that the player
// has seen are elsewhere: in RedPointSettingConfig, in lobby/common/.
//
//     SettingMgr::Instance().CurrentSetting().Outline.AddListener(this);
class SettingMgr : public Object, public TSingleton<SettingMgr> {
public:
    SettingMgr();

    SettingConfig& CurrentSetting() { return config_; }
    PMConfig& PMSetting() { return pmConfig_; }
    AppSettingConfig& AppSetting() { return appConfig_; }
    ServerConfig& ServerSetting() { return serverConfig_; }
    const ::SettingData& SettingData() const { return settingData_; }

    static const ::VersionConfig& VersionConfig() { return SettingDataMgr::Instance().VersionConfig(); }

    static const ::ResVersionConfig& ResVersionConfig() {
        return SettingDataMgr::Instance().ResVersionConfig();
    }

    static const ::BSVersionConfig& BSVersionConfig() { return SettingDataMgr::Instance().BSVersionConfig(); }

    int FriendFlag = 0;   // 1: the player gets no friend requests; stored by the lobby
    int LivePushFlag = 0, BattleInviteFlag = 0;
    bool ReReadForPractice = false;   // hero practice has changed settings temporarily
    void ReRead();                    // restores them from the store

    // Reads all settings from the store again. With `erase`, restores the defaults: first deletes everything
    // that the client keeps on the device, including the login.
    void InitSet(bool erase);

    // The overall graphics quality. Players can also change single options.
    AppQuality GetCurrentQuality() const;                 // the level that matches the options
    int CompareQuality(const QualityData& entry) const;   // 1, 0, -1: the options are above, equal, below
    int CompareQuality(int index) const;   // with a row of the table; -1 if there is no such row
    bool IsAlreadyLowestQuality() const;
    void DegradeAppQuality();   // one level down; DynamicCheckQualityModule's also changes a running battle
    void RestoreAppQuality();   // to the level recommended for the device
    // After a program update, measures the device's speed again. If it is rated lower than before, asks
    // whether to switch to the quality that fits. Desktops don't know of updates and are rated without a
    // question, as after a change of the graphics card.
    void CheckNewApp();
    bool BeDegraded = false;   // in this battle, by DegradeAppQuality
    // Whether to ask before an option is set above the quality level: only until the player has confirmed it
    // once.
    bool RequireConfirm() const { return requireConfirm_; }
    void SetRequireConfirm(bool require) { requireConfirm_ = require; }
    // Whether the GPU smooths render textures when it enlarges them.
    bool RGBABilinear() const { return rgbaBilinear_; }
    static bool IsRGBABilinear(std::string graphicsDevice);

    void Init() override;
    void Dispose() override;

private:
    bool FindData();
    void SetConfig();
    void SetQuality();
    void ChangeQuality(AppQuality quality);
    void OnCurrentQualityChange(AppQuality current);
    void OnRestore(bool ok);
    void OnShowGetRes(bool logs);

    SettingConfig config_;
    PMConfig pmConfig_;
    AppSettingConfig appConfig_;
    ServerConfig serverConfig_;
    ::SettingData settingData_;
    bool requireConfirm_ = true, rgbaBilinear_ = true;
};

struct SettingHelper {
    // The store's key for a value that each player has separately.
    static std::string GetKey(std::string_view prefix);
};
