#pragma once
#include "base/fields.h"
#include "core/app/universe_parts.h"

class Device;

// How fast a device is: a quality level for the settings, from a table of known devices, or else from its
// processor, memory and graphics, whose speed is looked up by name. It measures nothing.
class DeviceBenchmarking {
public:
    void InitData();   // loads the score of an earlier run

    // 3, 2 or 1 if the score is above the first, second or third limit; otherwise 0.
    int EstimateRank(Device& device, int highScore, int normalScore, int midScore, int gpuScore);
    float DeviceScore() const { return deviceScore_; }
    bool HighEndGPU = false;

    // The speed of a graphics processor, by the name that the driver reports, "Adreno (TM) 530".
    static int EstimateRankForRenderer(std::string renderer);
    static int GetClosedDrawPerformanceIOS(std::string_view model);   // by the names of Apple's processors
    // The first number at or after that index; 0 if there is none, or it is too large.
    static int TransferString2IntFrom(std::string_view text, std::size_t searchIndex);

private:
    float deviceScore_ = 0;
};

struct DeviceBenchmarkingData {
    std::string deviceModel;
    int deviceCpuFreq = 0, deviceCpuCoreNum = 0;   // frequency in MHz
    std::string deviceGpuModel;
    int deviceGpuVersion = 0;
    int deviceScore = 0;   // 0: must be estimated
    HAS_FIELDS;
};

// The known devices: the asset "configs/deviceBenchmarking".
class DeviceBenchmarkingMgr : public TDataSingleton<DeviceBenchmarkingMgr>, public IReLoad {
public:
    const DeviceBenchmarkingData* GetDeviceBenchmarkingData(std::string_view deviceModel) const;
    bool NeedLoad() const override { return true; }

protected:
    void OnLoad() override;
    void OnUnload() override { datas_.clear(); }

private:
    std::vector<DeviceBenchmarkingData> datas_;
};
