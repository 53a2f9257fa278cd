/*
 * Plugs the device layer into the client. RegisterDevice hands its classes to the universe, its
 * battery view to the components, and fills the functions of Ports::Device, which let other code
 * use the device without knowing the class Device. The ports look up the instance at each call
 * instead of holding a reference, so they keep working when Dispose has ended one instance and
 * another takes its place.
 */
#include "platform/device/device_module.h"
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "core/start/game_app.h"
#include "engine/template.h"
#include "platform/device/battery.h"
#include "platform/device/device.h"
#include "platform/device/headset_business.h"
#include "platform/device/ui_battery.h"
#include "platform/update/update_ports.h"

using namespace GameUI;

namespace {
// The phone's own text box, for the client's input fields.
struct PhoneEntryBox : TextEntryBox {
    // The box only forwards and keeps no text or settings of its own.
    void SetText(const std::string& text) override { Device::Instance().SetInputFieldText(text); }
    void SetHint(const std::string& hint) override { Device::Instance().SetInputFieldHint(hint); }
    void SetMode(int mode) override { Device::Instance().SetInputFieldMode(mode); }
    void SetFilters(int filters) override { Device::Instance().SetInputFieldFilters(filters); }
    void SetLengthLimit(int limit) override { Device::Instance().SetInputFieldLengthLimit(limit); }
    void Request() override { Device::Instance().RequestInputField(); }
    void Cancel() override { Device::Instance().CancelInputField(); }
};
}   // namespace

void RegisterDevice() {
    // Static, because the engine's input keeps a pointer to it after this function has returned.
    static PhoneEntryBox entryBox;
    // The condition is fixed at compile time; on other platforms the engine's entryBox isn't
    // touched.
    if (std::is_same_v<PlatformDevice, AndroidDevice>) Engine::Get().Input().entryBox = &entryBox;
    UniverseClasses::Add<DeviceBenchmarkingMgr, BatteryMgr, BatteryBusiness, HeadsetBusiness>();

    RegisterComponents<UIBattery>();

    namespace Port = Ports::Device;
    // The return type is spelled out because a plain lambda would return a Device by value. It
    // captures nothing, so each port can hold a copy.
    const auto device = []() -> Device& { return Device::Instance(); };
    Port::RestartApp = [device] { device().RestartApp(); };
    Port::GetPackagePath = [device] { return device().GetPackagePath(); };
    Port::InstallPackage = [device](const std::string& package) { device().InstallPackage(package); };
    Port::InstallsPackages = [device] { return device().InstallsPackages(); };
    Port::GetVersionCode = [device] { return device().GetVersionCode(); };

    // InitData restores the score of an earlier run, and Dispose ends the instance.
    GameApp::AddPart({"Device", [device] { device().InitData(); }, {}, [device] { device().Dispose(); }});
    Port::GameStart = [device] { device().GameStart(); };
    // Does the work on the caller's thread, so whoever uses the port must be on the rendering
    // thread.
    Port::CheckGPUFeature = [device] { device().CheckGPUFeature(); };
    Port::IsSimulatorMachine = [device] { return device().IsSimulatorMachine(); };
    Port::IsNewVersion = [device] { return device().IsNewVersion(); };
    Port::GetAppVersionCode = [device] { return device().GetAppVersionCode(); };
    Port::GetOSVersion = [device] { return device().GetOSVersion(); };
    // Static in Device, so no instance is needed for it.
    Port::GetDeviceName = [] { return Device::GetDeviceName(); };
    Port::GetNetState = [device] { return device().GetNetState(); };
    Port::GetGpuName = [] { return Device::GetGpuName(); };
    Port::GetRamTotalMemSize = [device] { return device().GetRamTotalMemSize(); };
    Port::GetRamAvailMemSize = [device] { return device().GetRamAvailMemSize(); };
    Port::EstimateRank = [device](int highScore, int normalScore, int midScore, int gpuScore) {
        return device().EstimateRank(highScore, normalScore, midScore, gpuScore);
    };
    Port::HighEndGPU = [device] { return device().HighEndGPU(); };
    Port::SetHighEndGPU = [device](bool highEnd) { device().SetHighEndGPU(highEnd); };
}
