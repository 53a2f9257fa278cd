#pragma once
#include <string>

// Information about the machine, read once. 0 or empty: unknown. Tests may change it.
struct SystemInfo {
    SystemInfo();
    static SystemInfo& Get();

    std::string deviceModel, deviceUniqueIdentifier, operatingSystem, processorType, graphicsDeviceName;
    int processorCount = 0, processorFrequency = 0;     // frequency in MHz
    int systemMemorySize = 0, graphicsMemorySize = 0;   // in MB
};
