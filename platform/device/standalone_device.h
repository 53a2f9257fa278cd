#pragma once
#include "platform/device/android_device.h"

// A desktop has no Java side. These are the functions in which it differs from a phone without one.
class StandaloneDevice : public AndroidDevice {
public:
    DeviceDefine::DeviceType DeviceType() override { return DeviceType::UnKnow; }
    int GetCpuCurFreq() override;
    int GetRamTotalMemSize() override;
    int GetRamAvailMemSize() override { return unlimited; }
    int GetDirectoryFreeSize(const std::string&) override { return unlimited; }
    int GetVersionCode() override { return GetAppVersionCode(); }
    int GetAppVersionCode() override;   // the program's version, whatever updates say
    std::string GetAppVersionName() override { return GetVersionName(); }
    std::string GetDeviceIMEI() override { return ""; }
    std::string GetOSVersion() override { return ""; }
    std::string GetDeviceUA() override;
    void GameStart() override;    // the splash screen ends immediately
    void RestartApp() override;   // starts the same program with the same arguments
    bool CopyTextToClipboard(const std::string& text) override;
    std::string GetTextFromClipboard() override;
    int GetBatteryPercent() override { return 100; }
    bool GetBatteryRechargeStatus() override { return true; }
    bool CheckPermission(DevicePermissionType) override { return true; }
    bool InstallsPackages() override { return false; }

private:
    static constexpr int unlimited = 2147483647;
};
