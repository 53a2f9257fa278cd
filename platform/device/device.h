#pragma once
#include "base/notifier.h"
#include "platform/device/device_benchmarking.h"
#include "platform/device/standalone_device.h"

#ifdef __ANDROID__
using PlatformDevice = AndroidDevice;
#else
using PlatformDevice = StandaloneDevice;
#endif

// The device that the client runs on: its properties and abilities, and its services for the client.
class Device : public TSingleton<Device>, public PlatformDevice {
public:
    TSimpleNotifier<bool> ScreenState{true};   // whether the screen is on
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

    void GameStart() override;   // called once; the device removes its splash screen

    // The device's speed, see DeviceBenchmarking.
    void InitData() { benchmarking_.InitData(); }
    int EstimateRank(int highScore, int normalScore, int midScore, int gpuScore);
    float GetDeviceScore() const { return benchmarking_.DeviceScore(); }
    bool HighEndGPU() const { return benchmarking_.HighEndGPU; }
    void SetHighEndGPU(bool highEnd) { benchmarking_.HighEndGPU = highEnd; }
    bool SupportHD() { return isSimulateMachine_ || (HighEndGPU() && GetRamTotalMemSize() > 1023); }
    bool LittleMemory() const { return littleMem_; }
    bool IsSimulatorMachine() const { return isSimulateMachine_; }
    void CheckGPUFeature();                           // call it on the rendering thread
    bool SupportVTF() const { return supportVTF_; }   // vertex shaders can read textures

    // Repairs a client whose files are damaged: deletes what was downloaded, and the next start downloads it
    // again. The state is saved, so that an interrupted repair is noticed.
    enum class GameRepairState { None, Repairing, Finish };
    static GameRepairState RepairState();
    static void SetRepairState(GameRepairState state);   // saved immediately
    // Runs in the background, and calls `finished` on the main thread.
    static void GameRepair(std::function<void()> finished = {});

    void Init() override;

private:
    DeviceBenchmarking benchmarking_;
    bool littleMem_ = false, isSimulateMachine_ = false, isGameStart_ = false;
    std::atomic<bool> supportVTF_ = false;
};
