/*
 * Examines the machine in Init and keeps the results as flags, which CheckGPUFeature and the
 * getters of the class rely on later. Hardware names and sizes come straight from SystemInfo, and
 * ranking is passed on to benchmarking_. A repair crosses threads: it is recorded in the
 * preferences, deletes files in a pool job, and finishes on the main thread.
 */
#include "platform/device/device.h"
#include "base/thread_pool.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "native/battle/rts_plugins.h"
#include "native/packages/file_manager.h"
#include "platform/device/system_info.h"

void Device::Init() {
    // The search is case-sensitive: the model "Emulator" counts, "emulator" doesn't.
    for (const char* const emulator : {"iToolsAVM", "virtual machine", "Emulator"})
        isSimulateMachine_ |= GetDeviceName().find(emulator) != std::string::npos;
    littleMem_ = GetRamTotalMemSize() < 1025;
}

std::string Device::GetDeviceName() { return SystemInfo::Get().deviceModel; }
std::string Device::GetDeviceUniqueIdentifier() { return SystemInfo::Get().deviceUniqueIdentifier; }
std::string Device::GetOperatingSystem() { return SystemInfo::Get().operatingSystem; }
std::string Device::GetGpuName() { return SystemInfo::Get().graphicsDeviceName; }
int Device::GetGpuTotalMemSize() { return SystemInfo::Get().graphicsMemorySize; }
int Device::GetNumCpuCores() { return SystemInfo::Get().processorCount; }

void Device::GameStart() {
    if (std::exchange(isGameStart_, true)) return;
    PlatformDevice::GameStart();
}

int Device::EstimateRank(int highScore, int normalScore, int midScore, int gpuScore) {
    return benchmarking_.EstimateRank(*this, highScore, normalScore, midScore, gpuScore);
}

void Device::CheckGPUFeature() {
    // With little memory the plugin isn't asked, and supportVTF_ keeps its initial false.
    if (!littleMem_) supportVTF_ = isSimulateMachine_ || RTSPlugins::GetMaxVT() > 2;
}

Device::GameRepairState Device::RepairState() {
    return GameRepairState(PrefsDataManager::ReadInt(PrefsDefine::GameRepairing, 0));
}

void Device::SetRepairState(GameRepairState state) {
    PrefsDataManager::WriteData(PrefsDefine::GameRepairing, int(state));
    PrefsDataManager::Save();
}

void Device::GameRepair(std::function<void()> finished) {
    // Saved before anything is deleted; a client killed halfway finds Repairing at its next start.
    SetRepairState(GameRepairState::Repairing);
    static std::function<void()> afterwards;   // stays on the main thread
    afterwards = std::move(finished);
    ThreadPoolMgr::Instance().DoJob([&files = FileManager::Instance()] {
        if (const std::string folder = files.GetSOPath("so"); files.IsDirectoryExist(folder))
            files.DeleteDirectory(folder, false);
        files.Clear(false);
        GameApp::RunOnMainThread([] {
            SetRepairState(GameRepairState::Finish);
            // Emptying `afterwards` before the call lets `next` start another repair with a
            // callback of its own.
            if (const auto next = std::exchange(afterwards, nullptr)) next();
        });
    });
}
