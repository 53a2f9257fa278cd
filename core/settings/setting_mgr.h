#pragma once
#include "core/settings/pm_config.h"
#include "core/settings/server_config.h"
#include "core/settings/setting_config.h"
#include "core/settings/setting_data_mgr.h"

// The player's settings: read from the store at the start, with the platform's defaults for what he never
// chose, and with the quality of the picture that the device is fast enough for.
//
//     SettingMgr::Instance().CurrentSetting().Outline.AddListener(this);
class SettingMgr : public Object, public TSingleton<SettingMgr> {
public:
    SettingConfig& CurrentSetting() { return config_; }
    PMConfig& PMSetting() { return pmConfig_; }
    AppSettingConfig& AppSetting() { return appConfig_; }
    ServerConfig& ServerSetting() { return serverConfig_; }
    const ::SettingData& SettingData() const { return settingData_; }
    // Which of the shop's red points the player has seen: RedPointSettingConfig, in lobby/home/.

    static const ::VersionConfig& VersionConfig() { return SettingDataMgr::Instance().VersionConfig(); }
    static const ::ResVersionConfig& ResVersionConfig() {
        return SettingDataMgr::Instance().ResVersionConfig();
    }
    static const ::BSVersionConfig& BSVersionConfig() { return SettingDataMgr::Instance().BSVersionConfig(); }

    int FriendFlag = 0;   // who may ask to be the player's friend, as the lobby has it
    int LivePushFlag = 0, BattleInviteFlag = 0;
    bool ReReadForPractice = false;   // hero practice has changed settings that it doesn't keep
    void ReRead();                    // those, as they are kept

    // Back to the defaults. With `erase`, everything that the client keeps on the device goes, also the
    // login.
    void InitSet(bool erase);

    // The quality of the whole picture. Players can set single options apart from it.
    AppQuality GetCurrentQuality() const;                 // the level that the options amount to
    int CompareQuality(const QualityData& entry) const;   // 1, 0, -1: the options are above, equal, below
    int CompareQuality(int index) const;                  // with a row of the table; -1 when it has none
    bool IsAlreadyLowestQuality() const;
    void DegradeAppQuality();   // one level down
    void RestoreAppQuality();   // what the device is recommended
    // Finds out anew how fast the device is, once another version of the program is there, and asks whether
    // to take the quality that fits that.
    void CheckNewApp();
    bool BeDegraded = false;   // in this battle, by DegradeAppQuality
    // Whether to ask before an option is set above the level of quality: until the player has confirmed it
    // once.
    bool RequireConfirm() const { return requireConfirm_; }
    void SetRequireConfirm(bool require) { requireConfirm_ = require; }
    // Whether the graphics smooth the render textures that they enlarge.
    bool RGBABilinear() const { return rgbaBilinear_; }
    static bool IsRGBABilinear(std::string graphicsDevice);

    void Init() override;
    void Dispose() override;

private:
    bool FindData();
    void SetConfig();
    void SetQuality();
    void ChangeQuality(AppQuality quality);
    void OnCurrentQualityChange(AppQuality current, AppQuality last);
    void OnRestore(bool ok);
    void OnShowGetRes(bool logs, bool);

    SettingConfig config_;
    PMConfig pmConfig_;
    AppSettingConfig appConfig_;
    ServerConfig serverConfig_;
    ::SettingData settingData_;
    bool requireConfirm_ = true, rgbaBilinear_ = true;
};

struct SettingHelper {
    static std::string GetKey(std::string_view prefix);   // of what the store keeps for each player
};
