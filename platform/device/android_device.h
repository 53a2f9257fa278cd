#pragma once
#include "core/settings/setting_mgr.h"
#include "platform/device/android_helper.h"
#include "platform/device/device_define.h"

// What a phone's Java side knows and does. Without one, all functions return neutral values.
class AndroidDevice : public DeviceDefine {
    static constexpr const JavaObject& java = AndroidHelper::Plugin;
    static inline const std::string none;

public:
    virtual ~AndroidDevice() = default;

    virtual DeviceDefine::DeviceType DeviceType() { return DeviceType::Android; }
    virtual void Vibrate(int milliseconds) { java.Tell("Vibrate", milliseconds); }

    // Shows the phone's own indicator, on the phone's own thread.
    virtual void ShowLoading(bool show) {
        AndroidHelper::Activity.Tell("runOnUiThread", "ShowLoading", show);
    }

    // Memory sizes are in MB.
    virtual int GetCpuCurFreq();   // in MHz
    virtual int GetRamTotalMemSize() { return java.Ask("getRAMTotalSize", 0); }
    virtual int GetRamAvailMemSize() { return java.Ask("getAvailableSize", 0); }
    void StartCalcMemory(std::int64_t interval) { java.Tell("startCalcMemory", interval); }
    void StopCalcMemory() { java.Tell("stopCalcMemory"); }
    int GetGameUsedMemory() { return java.Ask("getUsedMemory", 0); }

    virtual int GetDirectoryFreeSize(const std::string& directory) {
        return java.Ask("getDirectoryFreeSize", 0, directory);
    }

    // The installed package, and the channel that it came through.
    std::string GetPackagePath() { return java.Ask("getPackagePath", none); }
    std::string GetPackageMd5() { return java.Ask("getPackageMd5", none); }

    std::string GetPackageChannel(const std::string& path) {
        return java.Ask("getPackageChannel", none, path);
    }

    bool DelPackageChannel(const std::string& path) { return java.Ask("delPackageChannel", false, path); }

    bool PutPackageChannel(const std::string& apkPath, const std::string& channel) {
        return java.Ask("putPackageChannel", false, apkPath, channel);
    }

    void InstallPackage(const std::string& package) { java.Tell("installPackage", package); }
    virtual bool InstallsPackages() { return true; }
    virtual int GetVersionCode() { return SettingMgr::VersionConfig().VersionCode; }   // of the game's files
    std::string GetVersionName();
    virtual int GetAppVersionCode() { return java.Ask("getVersionCode", 0); }
    virtual std::string GetAppVersionName() { return java.Ask("getVersionName", none); }
    bool IsNewVersion() { return java.Ask("isNewVersion", false); }   // the first start of this version
    void SetOnlineVersion(bool) {}
    virtual void GameStart() { java.Tell("gameStart"); }
    virtual void RestartApp() { java.Tell("restartApp"); }
    bool ResetApp() { return java.Ask("resetApp", false); }

    virtual std::string GetDeviceIMEI();
    virtual std::string GetOSVersion();
    std::string GetUniqueName() { return java.Ask("getUniqueName", none); }
    virtual std::string GetDeviceUA() { return java.Ask("getDeviceUA", none); }
    int GetNetState();   // 0 none, 1 to 3 mobile network, 4 WiFi, 5 unknown
    bool IsOnMobileNetwork() { return unsigned(GetNetState() - 1) < 3; }

    std::optional<DeviceLocation> GetLocation();
    int GetLocationStatus() { return java.Ask("getLocationStatus", 0); }
    bool StartLocationService() { return java.Ask("startLocationService", false); }
    bool StopLocationService() { return java.Ask("stopLocationService", false); }

    // The phone's own edit line. What is typed there arrives as device events.
    void RequestInputField() { java.Tell("requestInputField"); }
    void CancelInputField() { java.Tell("cancelInputField"); }
    void SetInputFieldText(const std::string& text) { java.Tell("setInputFieldText", text); }
    void SetInputFieldHint(const std::string& hint);   // removes rich-text tags
    void SetInputFieldMode(int mode) { java.Tell("setInputFieldMode", mode); }
    void SetInputFieldFilters(int filters) { java.Tell("setInputFieldFilter", filters); }
    void SetInputFieldLengthLimit(int limit) { java.Tell("setInputFieldLengthLimit", limit); }

    DeviceRunAppResult RunApp(DeviceRunAppName app);

    DeviceRunAppResult RunApp(const std::string& appPackageName) {
        return DeviceRunAppResult(java.Ask("runApp", int(DeviceRunAppResult::Fail), appPackageName));
    }

    bool JumpToAppMarket(const std::string& marketPackageName) {
        return java.Ask("jumpToAppMarket", false, marketPackageName);
    }

    bool RequestReview() { return false; }

    virtual bool CopyTextToClipboard(const std::string& text) {
        return java.Ask("copyTextToClipboard", false, text);
    }

    virtual std::string GetTextFromClipboard() { return java.Ask("getTextFromClipboard", none); }
    std::string GetUri() { return java.Ask("getUri", none); }   // the link that started the client
    void ClearUri() { java.Tell("clearUri"); }

    virtual int GetBatteryPercent() { return java.Ask("getBatteryPercent", 0); }
    virtual bool GetBatteryRechargeStatus() { return java.Ask("getBatteryRechargeStatus", false); }
    bool PlayCG(const TextMap& film) { return java.Ask("playCG", false, LooseJson::Write(film)); }
    bool IsSupportCG() { return java.Ask("isSupportCG", false); }

    virtual bool CheckPermission(DevicePermissionType permission) {
        return java.Ask("checkPermission", false, permission);
    }

    // The response is the event PERMISSION_UPDATED.
    void RequestPermission(DevicePermissionType permission, DevicePermissionCode code) {
        java.Tell("requestPermission", permission, code);
    }

    void GotoPermissionSetting() { java.Tell("gotoPermissionSetting"); }
};
