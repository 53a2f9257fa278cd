#include "platform/device/standalone_device.h"
#include "platform/device/device_mono.h"
#include "platform/device/system_info.h"

int StandaloneDevice::GetCpuCurFreq() { return SystemInfo::Get().processorFrequency; }
int StandaloneDevice::GetRamTotalMemSize() { return SystemInfo::Get().systemMemorySize; }

std::string StandaloneDevice::GetDeviceUA() {
    const SystemInfo& info = SystemInfo::Get();
    return Format("operatingSystem: {0}\nprocessorType: {1}\ngraphicsDeviceName: {2}\n", info.operatingSystem,
                  info.processorType, info.graphicsDeviceName);
}

void StandaloneDevice::GameStart() {
    DeviceMono::Instance().OnDeviceEvent(DeviceMono::EventToJson("SplashScreenOk"));
}

bool StandaloneDevice::CopyTextToClipboard(const std::string& text) {
    Engine::Get().Input().SetClipboard(text);
    return true;
}
std::string StandaloneDevice::GetTextFromClipboard() { return Engine::Get().Input().GetClipboard(); }
