/*
 * Measures how long assets take to load and keeps the sums by path in one table for the whole
 * process. BeginStopwatch and EndStopwatch bracket each load, and SaveLoadCostTime moves the table
 * out and writes it as CSV, so the next measurement starts from nothing.
 */
#include "platform/diagnostics/res_profiler.h"
#include "base/format.h"
#include "base/system_time.h"
#include "base/text.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include <deque>
#include <map>

namespace {
struct LoadWatch {
    std::string path;
    std::int64_t totalTime = 0;
    int loadIndex = 0;
    // Starts of the loads still running, oldest first, since loads of one path may overlap.
    std::deque<std::int64_t> startTimes;
};

std::map<std::string, LoadWatch>& Watches() {
    static std::map<std::string, LoadWatch> watches;
    return watches;
}
}   // namespace

void ResProfiler::BeginStopwatch(const std::string& path) {
    LoadWatch& watch = Watches()[path];
    // An index of 0 marks a new entry. The size already counts it, so the first path gets 1.
    if (watch.loadIndex == 0) {
        watch.path = path;
        watch.loadIndex = int(Watches().size());
    }
    watch.startTimes.push_back(SystemTime::Steady());
}

void ResProfiler::EndStopwatch(const std::string& path) {
    const auto found = Watches().find(path);
    if (found == Watches().end() || found->second.startTimes.empty()) return;
    // Overlapping loads add up: starts at 0 and 10 with ends at 30 and 50 give 30 + 40 = 70.
    found->second.totalTime += SystemTime::Steady() - found->second.startTimes.front();
    found->second.startTimes.pop_front();
}

void ResProfiler::SaveLoadCostTime(const std::string& name) {
    std::vector<LoadWatch> watches;
    // Loads still running lose their start here, so their end finds no entry and is ignored.
    for (auto& [path, watch] : std::exchange(Watches(), {})) watches.push_back(std::move(watch));
    std::ranges::stable_sort(watches, std::greater(), &LoadWatch::totalTime);
    std::string text = "\xEF\xBB\xBF资源路径,总耗时,加载的Index,依赖数,对应hash值\n";
    for (const LoadWatch& watch : watches) {
        // The hash leaves out the extension: "ui/a.png" is hashed as "ui/a".
        const std::size_t dot = watch.path.rfind('.');
        const bool extension = dot != watch.path.npos && dot != 0;
        const std::int32_t hash = JavaHashCodeIgnoreCase(extension ? watch.path.substr(0, dot) : watch.path);
        text += Format("{0},{1}ms,{2},{3},{4}\n", watch.path, watch.totalTime, watch.loadIndex,
                       IFS_GetDependencies(hash).size(), hash);
    }
    FileManager::Instance().WriteFile(FileManager::Instance().GetCachePath(name), text);
}
