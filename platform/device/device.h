#pragma once
#include "base/notifier.h"
#include "platform/device/device_benchmarking.h"
#include "platform/device/standalone_device.h"

#ifdef __ANDROID__
using PlatformDevice = AndroidDevice;
#else
using PlatformDevice = StandaloneDevice;
#endif

// The device that the client runs on: what it is and can do, and what it does for the client.
class Device : public TSingleton<Device>, public PlatformDevice {
public:
    TSimpleNotifier<bool> ScreenState{true};   // it is on
    TSimpleNotifier<bool> HeadsetPlugState;

    static std::string GetDeviceName();   // its model
    static std::string GetDeviceUniqueIdentifier();
    static std::string GetOperatingSystem();
    static std::string GetGpuName();
    static int GetGpuTotalMemSize();   // in MB
    static int GetNumCpuCores();
    static std::string GetDeviceIP() { return ""; }

    void Vibrate(int milliseconds) override {
        if (milliseconds > 0) PlatformDevice::Vibrate(milliseconds);
    }
    void GameStart() override;   // once; the device takes its splash screen away

    // How fast it is, see DeviceBenchmarking.
    void InitData() { benchmarking_.InitData(); }
    int EstimateRank(int highScore, int normalScore, int midScore, int gpuScore);
    float GetDeviceScore() const { return benchmarking_.DeviceScore(); }
    bool HighEndGPU() const { return benchmarking_.HighEndGPU; }
    void SetHighEndGPU(bool highEnd) { benchmarking_.HighEndGPU = highEnd; }
    bool SupportHD() { return isSimulateMachine_ || (HighEndGPU() && GetRamTotalMemSize() > 1023); }
    bool LittleMemory() const { return littleMem_; }
    bool IsSimulatorMachine() const { return isSimulateMachine_; }
    void CheckGPUFeature();                           // on the thread that draws
    bool SupportVTF() const { return supportVTF_; }   // textures can be read where vertices are placed

    // Mending a client whose files are broken: what was downloaded goes, and the next start gets it again.
    // The state outlasts the run, so that a repair that was cut short is seen.
    enum class GameRepairState { None, Repairing, Finish };
    static GameRepairState RepairState();
    static void SetRepairState(GameRepairState state);   // lasts from now on
    static void
    GameRepair(std::function<void()> finished = {});   // in the background; that runs on the main thread

    void Init() override;

private:
    DeviceBenchmarking benchmarking_;
    bool littleMem_ = false, isSimulateMachine_ = false, isGameStart_ = false;
    std::atomic<bool> supportVTF_ = false;
};
