#include "platform/device/android_device.h"
#include "base/regex.h"
#include "platform/device/system_info.h"

int AndroidDevice::GetCpuCurFreq() {
    const int frequency = SystemInfo::Get().processorFrequency;
    return frequency ? frequency : java.Ask("getCpuCurFreq", 0);
}

std::string AndroidDevice::GetVersionName() {
    const std::string& name = SettingMgr::VersionConfig().VersionName;
    return name.empty() ? "1.0.0" : name;
}

// Android denies some apps access to these.
std::string AndroidDevice::GetDeviceIMEI() try {
    return AndroidHelper::TelephonyManager.Ask("getDeviceId", std::string("0"));
} catch (const std::exception&) {
    return "0";
}

std::string AndroidDevice::GetOSVersion() try {
    return AndroidHelper::Version.Ask("SDK_INT", std::string("0"));
} catch (const std::exception&) {
    return "0";
}

int AndroidDevice::GetNetState() {
    constexpr int unknown = 5;
    const int state = java.Ask("getNetState", unknown);
    return state < 0 || state > unknown ? unknown : state;
}

std::optional<DeviceDefine::DeviceLocation> AndroidDevice::GetLocation() try {
    const LooseJson answer(java.Ask("getLocation", std::string("{}")));
    if (!answer.Get<bool>("success")) return {};
    return DeviceLocation{answer.Get<double>("latitude"), answer.Get<double>("longitude")};
} catch (const std::invalid_argument&) {
    return {};
}

void AndroidDevice::SetInputFieldHint(const std::string& hint) {
    java.Tell("setInputFieldHint", Regex("<[^>]+>").Replace(hint, ""));
}

DeviceDefine::DeviceRunAppResult AndroidDevice::RunApp(DeviceRunAppName app) {
    return app == DeviceRunAppName::QQ ? RunApp("com.tencent.mobileqq") : DeviceRunAppResult::Fail;
}
