#pragma once
#include <string>

// What the machine tells of itself, read once. 0 or empty: it doesn't tell. Tests write into it.
struct SystemInfo {
    SystemInfo();
    static SystemInfo& Get();

    std::string deviceModel, deviceUniqueIdentifier, operatingSystem, processorType, graphicsDeviceName;
    int processorCount = 0, processorFrequency = 0;     // in MHz
    int systemMemorySize = 0, graphicsMemorySize = 0;   // in MB
};
