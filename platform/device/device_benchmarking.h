#pragma once
#include "base/fields.h"
#include "core/app/universe_parts.h"

class Device;

// How fast a device is: a level of quality for the settings, from a table of known devices, or else from its
// processor, its memory and its graphics, whose speed is looked up by its name. It measures nothing.
class DeviceBenchmarking {
public:
    void InitData();   // the score of an earlier run

    // 3, 2 or 1: the score exceeds the first, second or third limit; else 0.
    int EstimateRank(Device& device, int highScore, int normalScore, int midScore, int gpuScore);
    float DeviceScore() const { return deviceScore_; }
    bool HighEndGPU = false;

    // The speed of graphics by the name that the driver tells, "Adreno (TM) 530".
    static int EstimateRankForRenderer(std::string renderer);
    static int GetClosedDrawPerformanceIOS(std::string_view model);   // by the names of Apple's
    // The first number at or after that place; 0: there is none, or it is too large.
    static int TransferString2IntFrom(std::string_view str, std::size_t searchIndex);

private:
    float deviceScore_ = 0;
};

struct DeviceBenchmarkingData {
    std::string deviceModel;
    int deviceCpuFreq = 0, deviceCpuCoreNum = 0;   // in MHz
    std::string deviceGpuModel;
    int deviceGpuVersion = 0;
    int deviceScore = 0;   // 0: it is estimated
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
