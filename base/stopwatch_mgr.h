#pragma once
#include <cstdint>
#include <string>

// Measures sections of code by name, and logs how long each one took.
class StopwatchMgr {
public:
    static void BeginStopwatch(const std::string& name);         // restarts from zero
    static std::int64_t EndStopwatch(const std::string& name);   // milliseconds; 0 if it was never begun
};
