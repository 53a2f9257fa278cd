#pragma once
#include <string>

// Sums up by path how long assets took to load.
class ResProfiler {
public:
    static void BeginStopwatch(const std::string& path);
    static void EndStopwatch(const std::string& path);   // the one that was begun first
    // A table of all, the slowest first, into that file of the cache; then they are forgotten.
    static void SaveLoadCostTime(const std::string& name);
};
