#include "platform/device/device_module.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "engine/template.h"
#include "platform/device/battery.h"
#include "platform/device/device.h"
#include "platform/device/headset_business.h"
#include "platform/device/ui_battery.h"

void RegisterDevice() {
    UniverseClasses::AddData<DeviceBenchmarkingMgr>("DeviceBenchmarkingMgr");
    UniverseClasses::AddData<BatteryMgr>("BatteryMgr");
    UniverseClasses::AddBusiness<BatteryBusiness>("BatteryBusiness");
    UniverseClasses::AddBusiness<HeadsetBusiness>("HeadsetBusiness");

    RegisterComponent<UIBattery>("UIBattery");

    using Port = Ports::Device;
    const auto device = []() -> Device& { return Device::Instance(); };
    Port::Create = [device] { device(); };
    Port::Dispose = [device] { device().Dispose(); };
    Port::InitData = [device] { device().InitData(); };
    Port::GameStart = [device] { device().GameStart(); };
    Port::CheckGPUFeature = [device] { device().CheckGPUFeature(); };
    Port::IsSimulatorMachine = [device] { return device().IsSimulatorMachine(); };
    Port::IsRepairing = [] { return Device::RepairState() == Device::GameRepairState::Repairing; };
    Port::IsNewVersion = [device] { return device().IsNewVersion(); };
    Port::GetAppVersionCode = [device] { return device().GetAppVersionCode(); };
    Port::GetVersionCode = [device] { return device().GetVersionCode(); };
    Port::GetUniqueName = [device] { return device().GetUniqueName(); };
    Port::GetPackageMd5 = [device] { return device().GetPackageMd5(); };
    Port::GetDeviceUniqueIdentifier = [] { return Device::GetDeviceUniqueIdentifier(); };
    Port::GetDeviceIMEI = [device] { return device().GetDeviceIMEI(); };
    Port::GetOSVersion = [device] { return device().GetOSVersion(); };
    Port::GetGpuName = [] { return Device::GetGpuName(); };
    Port::GetRamTotalMemSize = [device] { return device().GetRamTotalMemSize(); };
    Port::GetRamAvailMemSize = [device] { return device().GetRamAvailMemSize(); };
    Port::EstimateRank = [device](int highScore, int normalScore, int midScore, int gpuScore) {
        return device().EstimateRank(highScore, normalScore, midScore, gpuScore);
    };
    Port::HighEndGPU = [device] { return device().HighEndGPU(); };
    Port::SetHighEndGPU = [device](bool highEnd) { device().SetHighEndGPU(highEnd); };
}
