#pragma once
#include <string>

// Adds up the loading times of assets by path.
class ResProfiler {
public:
    static void BeginStopwatch(const std::string& path);
    static void EndStopwatch(const std::string& path);   // ends the earliest one still running
    // Writes a table of all times to that file in the cache, slowest first, and clears them.
    static void SaveLoadCostTime(const std::string& name);
};
