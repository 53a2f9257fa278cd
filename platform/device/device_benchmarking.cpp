/*
 * Turns a description of the hardware into a quality level from 0 to 3. EstimateRank first
 * consults the table of known devices, where a positive score settles the matter. Otherwise the
 * graphics name leads to a family, then through Closest to a row of that family's table, and the
 * rank found is combined with scores for processor and memory. An estimated score stays in
 * deviceScore_ and is saved, so that InitData can bring it back in a later run.
 */
#include "platform/device/device_benchmarking.h"
#include "base/ascii.h"
#include "base/numbers.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/assets/resources_mgr.h"
#include "platform/device/device.h"

FIELDS(DeviceBenchmarkingData, FIELD(deviceModel), FIELD(deviceCpuFreq), FIELD(deviceCpuCoreNum),
       FIELD(deviceGpuModel), FIELD(deviceGpuVersion), FIELD(deviceScore))

namespace {
// The speed of a graphics processor, on a common scale.
struct GpuRanking {
    // In lower case, because it is searched for in a name that was converted to lower case.
    std::string_view name;
    // The core is 0 in tables whose families have no core counts.
    int version, core, rank;
};

// The order of the rows matters for the lookup.
// clang-format off
constexpr GpuRanking adrenoRank[] = {
    {"adreno", 540, 0, 56396}, {"adreno", 530, 0, 32824}, {"adreno", 430, 0, 36316}, {"adreno", 420, 0, 20733},
    {"adreno", 418, 0, 23298}, {"adreno", 510, 0, 21398}, {"adreno", 330, 0, 18007}, {"adreno", 506, 0, 13380},
    {"adreno", 505, 0, 9684},  {"adreno", 405, 0, 8166},  {"adreno", 320, 0, 10644}, {"adreno", 308, 0, 4006},
    {"adreno", 306, 0, 3838},  {"adreno", 305, 0, 4210},  {"adreno", 304, 0, 3982},  {"adreno", 302, 0, 3592},
    {"adreno", 225, 0, 4969},  {"adreno", 220, 0, 2500},  {"adreno", 205, 0, 2100},  {"adreno", 203, 0, 2073},
    {"adreno", 200, 0, 500}};
// "mali-" is part of the other two names as well, so its rows must come after theirs.
constexpr GpuRanking MaliRank[] = {
    {"mali-g", 71, 20, 34712}, {"mali-g", 71, 8, 35626},
    {"mali-t", 880, 12, 33031}, {"mali-t", 760, 8, 26964}, {"mali-t", 880, 4, 21577}, {"mali-t", 760, 6, 20244},
    {"mali-t", 880, 2, 13563},  {"mali-t", 628, 6, 13791}, {"mali-t", 760, 4, 9208},  {"mali-t", 628, 4, 11984},
    {"mali-t", 860, 2, 10453},  {"mali-t", 830, 3, 13314}, {"mali-t", 604, 4, 8000},  {"mali-t", 830, 2, 11147},
    {"mali-t", 624, 1, 9931},   {"mali-t", 760, 2, 7541},  {"mali-t", 720, 4, 6250},  {"mali-t", 830, 1, 7470},
    {"mali-t", 720, 2, 4571},   {"mali-t", 720, 1, 2974},
    {"mali-", 450, 4, 5253}, {"mali-", 400, 4, 2747}, {"mali-", 400, 2, 2454}, {"mali-", 400, 1, 2390},
    {"mali-", 200, 1, 500}};
// The names are single characters because the version is just the first number: "nvidia tegra k1"
// passes over "x", finds "k" with version 1, and gets 37318.
constexpr GpuRanking tegraRank[] = {
    {"x", 1, 0, 57697}, {"k", 1, 0, 37318}, {"4", 4, 0, 14858}, {"3", 3, 0, 2445}, {"2", 2, 0, 2000}};
// The first row doubles as the answer when no row fits, so moving it changes the result for
// unknown models.
constexpr GpuRanking PowerVRRank[] = {
    {"rogue", 6850, 1, 31542}, {"rogue", 7600, 1, 43372}, {"rogue", 6450, 1, 23937}, {"rogue", 6430, 1, 18258},
    {"rogue", 6400, 1, 15933}, {"rogue", 6250, 1, 15405}, {"rogue", 6200, 1, 10862},
    {"sgx", 554, 4, 11596}, {"sgx", 543, 4, 10000}, {"sgx", 543, 3, 7000}, {"sgx", 543, 2, 6800},
    {"sgx", 545, 1, 6700},  {"sgx", 544, 2, 6595},  {"sgx", 544, 1, 2136}, {"sgx", 540, 1, 2000},
    {"sgx", 535, 1, 1500},  {"sgx", 531, 1, 536},   {"sgx", 530, 1, 500}};
// clang-format on

// Families of graphics processors, by a part of their names. The first match counts.
struct Family {
    std::string_view name;
    // Empty if one rank serves the whole family.
    std::span<const GpuRanking> ranks;
    int rank = 0;   // for a family without a table
    // Whether the renderer's name can tell the number of cores, as "mp12" does.
    bool hasCores = false;
};

// Longer names stand before the shorter ones they contain. If "adreno" came first, "adreno x1-85"
// would be looked up in adrenoRank as version 1, and "geforce ulp" would count as a fast desktop
// card.
constexpr Family families[] = {
    {"hd graphics", {}, 31000},
    {"opengl es", {}, 31000},
    {"powervr", PowerVRRank, 0, true},
    {"power vr", PowerVRRank, 0, true},
    {"adreno x", {}, 31000},   // laptops
    {"adreno", adrenoRank},
    {"geforce ulp", tegraRank},
    {"geforce", {}, 31000},
    {"tegra", tegraRank},
    {"mali", MaliRank, 0, true},
    {"gc", {}, 4000},
    {"immersion", {}, 4000},
#ifndef __ANDROID__
    // Slow: drawing by the processor, and a Raspberry Pi. All other desktops have fast graphics.
    {"llvmpipe"},
    {"softpipe"},
    {"v3d"},
    {"", {}, 31000},
#endif
};

// The rank of the first row that fits, or of the latest row before it with the model's name, if that is
// faster. If none fits, `otherwise` is used; the last row is never compared.
template <class Fits>
int Closest(std::span<const GpuRanking> ranks, std::string_view model, const GpuRanking& otherwise,
            const Fits& fits) {
    // Follows the named rows even when they don't fit.
    int namedRank = 0;
    // The table must have at least one row, or the subtraction wraps around.
    // EstimateRankForRenderer returns early for families without a table.
    for (const GpuRanking& row : ranks.first(ranks.size() - 1)) {
        const bool isNamed = model.find(row.name) != model.npos;
        if (isNamed) namedRank = row.rank;
        // A row that fits by its name has just set namedRank, so the maximum is its own rank. The
        // maximum matters for GetClosedDrawPerformanceIOS, where a row can fit by its version
        // alone.
        if (fits(row, isNamed)) return std::max(namedRank, row.rank);
    }
    // "adreno (tm) 130" is below every row. The last one compared, 203, leaves 2073 in namedRank,
    // which beats the 500 of the final row.
    return std::max(namedRank, otherwise.rank);
}
}   // namespace

int DeviceBenchmarking::TransferString2IntFrom(std::string_view text, std::size_t searchIndex) {
    constexpr const char* digits = "0123456789";
    // Without a further digit the search yields npos. The minimum then removes the whole text,
    // because remove_prefix must not go past the end, and parsing the empty rest gives 0.
    text.remove_prefix(std::min(text.find_first_of(digits, searchIndex), text.size()));
    return ParseNumber<int>(text.substr(0, text.find_first_not_of(digits))).value_or(0);
}

int DeviceBenchmarking::EstimateRankForRenderer(std::string renderer) {
    renderer = ToLower(renderer);
    const auto family = std::ranges::find_if(
        families, [&](const Family& f) { return renderer.find(f.name) != std::string::npos; });
    // The empty name is tested separately, since the desktop's last family, "", matches it too.
    if (family == std::end(families) || renderer.empty()) return 0;
    if (family->ranks.empty()) return family->rank;
    // A number too large for an int becomes 0, which is below every row.
    const int version = TransferString2IntFrom(renderer, 0);
    const std::size_t mp = family->hasCores ? renderer.find("mp", 1) : std::string::npos;
    // Without a number after "mp" this is 0, and rows of the same version that need a core don't
    // fit. "mali-t628" thus passes its own rows and ends at 604 with 8000.
    const int cores = mp == std::string::npos ? 0 : TransferString2IntFrom(renderer, mp + 2);
    // What is used if no row fits differs: the first row for families with cores, the last one for
    // the others.
    return Closest(family->ranks, renderer, family->hasCores ? family->ranks.front() : family->ranks.back(),
                   [&](const GpuRanking& row, bool isNamed) {
                       // The first row that isn't above the model wins, not the nearest version.
                       // "adreno (tm) 512" stops at 430 with 36316, because that row stands before
                       // 510.
                       return isNamed &&
                              (row.version < version || (row.version == version && row.core <= cores));
                   });
}

int DeviceBenchmarking::GetClosedDrawPerformanceIOS(std::string_view model) {
    const std::string name = ToLower(model);
    const int version = TransferString2IntFrom(name, 0);
    // "Apple A9X GPU" has version 9, lower than all rows, and contains none of their names, so it
    // gets the rank of PowerVRRank[0], 31542.
    return Closest(PowerVRRank, name, PowerVRRank[0], [&](const GpuRanking& row, bool isNamed) {
        const auto isX = [](std::string_view text) { return text.find('x') != text.npos; };
        return row.version < version || (!isNamed && row.version == version && (isX(name) || !isX(row.name)));
    });
}

void DeviceBenchmarking::InitData() {
    // The score was saved as an int, so the fraction is gone: 12430.92 comes back as 12430.
    deviceScore_ = float(PrefsDataManager::ReadInt(PrefsDefine::CheckQualityDeviceScore, 0));
}

int DeviceBenchmarking::EstimateRank(Device& device, int highScore, int normalScore, int midScore,
                                     int gpuScore) {
    // A score equal to a limit doesn't reach it. The limits are tested from the top, so they must
    // be passed in falling order.
    const auto level = [&](float score) {
        return score > float(highScore)     ? 3
               : score > float(normalScore) ? 2
               : score > float(midScore)    ? 1
                                            : 0;
    };
    const std::string model = Device::GetDeviceName();
    const DeviceBenchmarkingData* const benchmark =
        DeviceBenchmarkingMgr::Instance().GetDeviceBenchmarkingData(model);
    // This path leaves deviceScore_ and the saved preferences as they are. A known device with
    // score 0 goes on to the estimate, which takes the graphics name and frequency from its row.
    if (benchmark && benchmark->deviceScore > 0) {
        const int rank = level(float(benchmark->deviceScore));
        if (rank == 3) HighEndGPU = true;
        return rank;
    }

    const std::string renderer = benchmark ? benchmark->deviceGpuModel : Device::GetGpuName();
    const bool isSimulator = device.IsSimulatorMachine();
    // These values serve a simulator, whose reported hardware is ignored. They give 31000 * 0.33 +
    // 500 + 1000 = 11730.
    int frequency = 100000, cores = 100, memory = 10240, graphicsMemory = 10240, graphics = 31000;
    if (!isSimulator) {
        frequency = benchmark ? benchmark->deviceCpuFreq : 0;
        if (frequency < 1) frequency = device.GetCpuCurFreq();
        if (frequency == 0) {
            GameLogging::Info("Unknown CPU speed of {0}; assuming 1 GHz", model);
            // Just enough for the full processor score below.
            frequency = 1000;
        }
        cores = Device::GetNumCpuCores();
        memory = device.GetRamTotalMemSize();
        graphicsMemory = Device::GetGpuTotalMemSize();
        // Graphics memory adds half its size below 500 MB and a flat 300 otherwise, also for a
        // negative size. "Adreno (TM) 530" with 1024 MB gets 32824 + 300 = 33124.
        graphics = EstimateRankForRenderer(renderer) +
                   (0 <= graphicsMemory && graphicsMemory < 500 ? graphicsMemory / 2 : 300);
        // Reached by an unknown or slow processor without graphics memory of its own.
        if (graphics == 0) graphics = 500;
    }
    // The memory limit is the one that Device::Init uses for littleMem_: 1024 MB scores 0, 1025 MB
    // scores 1000.
    const int processorScore = frequency < 1000 ? 0 : 500, memoryScore = memory < 1025 ? 0 : 1000;

    int rank = 0;
    // Little memory outweighs everything else: the level stays 0 however fast the graphics are.
    if (memoryScore == 0) {
        HighEndGPU = false;
        deviceScore_ = 1000;
    } else {
        // gpuScore is compared with the full graphics value, not with the third that enters the
        // device score.
        HighEndGPU = graphics > gpuScore;
        deviceScore_ = float(graphics) * 0.33f + float(processorScore) + float(memoryScore);
        rank = level(deviceScore_);
    }

    const Vector2 screen = Engine::Get().ScreenSize();
    GameLogging::Info("{0}: {1}, {2} MB RAM, {3} MB graphics memory, {4} cores at {5} MHz, {6} x {7} pixels",
                      model.empty() ? "Unknown device" : model, renderer, memory, graphicsMemory, cores,
                      frequency, screen.x, screen.y);
    GameLogging::Info("Device score {0}: memory {1}, processor {2}, a third of graphics {3}", deviceScore_,
                      memoryScore, processorScore, graphics);
    PrefsDataManager::WriteData(PrefsDefine::CheckQualityRecommendRank, rank);
    PrefsDataManager::WriteData(PrefsDefine::CheckQualityDeviceScore, int(deviceScore_));
    return rank;
}

namespace {
// The shape of the asset: its rows are under the key "m_datas", so the field's name must stay as
// it is.
struct DeviceBenchmarkingObj {
    std::vector<DeviceBenchmarkingData> m_datas;
    HAS_FIELDS;
};
FIELDS(DeviceBenchmarkingObj, FIELD(m_datas))
}   // namespace

void DeviceBenchmarkingMgr::OnLoad() {
    // If the asset can't be had, datas_ stays unchanged, and devices without a row are estimated.
    if (auto table = ResourcesMgr::Instance().GetRes<DeviceBenchmarkingObj>(
            "Assets/EditorResources/configs/deviceBenchmarking.asset"))
        datas_ = std::move(table->m_datas);
}

const DeviceBenchmarkingData*
DeviceBenchmarkingMgr::GetDeviceBenchmarkingData(std::string_view deviceModel) const {
    // The model must match exactly, including case, and the first of several equal rows counts.
    const auto found = std::ranges::find(datas_, deviceModel, &DeviceBenchmarkingData::deviceModel);
    // Points into datas_, so it is valid only until the table is unloaded or loaded again.
    return found == datas_.end() ? nullptr : &*found;
}
