#pragma once
#include "platform/device/android_device.h"

// A desktop has no Java side. This is what it answers differently from a phone without one.
class StandaloneDevice : public AndroidDevice {
public:
    DeviceDefine::DeviceType DeviceType() override { return DeviceType::UnKnow; }
    int GetCpuCurFreq() override;
    int GetRamTotalMemSize() override;
    int GetRamAvailMemSize() override { return enough; }
    int GetDirectoryFreeSize(const std::string&) override { return enough; }
    int GetVersionCode() override { return GetAppVersionCode(); }
    int GetAppVersionCode() override;   // of the program, whatever updates say
    std::string GetAppVersionName() override { return GetVersionName(); }
    std::string GetDeviceIMEI() override { return ""; }
    std::string GetOSVersion() override { return ""; }
    std::string GetDeviceUA() override;
    void GameStart() override;    // the splash screen is over at once
    void RestartApp() override;   // the same program with the same arguments
    bool CopyTextToClipboard(const std::string& text) override;
    std::string GetTextFromClipboard() override;
    int GetBatteryPercent() override { return 100; }
    bool GetBatteryRechargeStatus() override { return true; }
    bool CheckPermission(DevicePermissionType) override { return true; }
    bool InstallsPackages() override { return false; }

private:
    static constexpr int enough = 2147483647;
};
