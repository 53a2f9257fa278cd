#pragma once
#include <cstdint>
#include <string>

// Times stretches of code by name; the log tells how long each took.
class StopwatchMgr {
public:
    static void BeginStopwatch(const std::string& name);         // from zero again
    static std::int64_t EndStopwatch(const std::string& name);   // milliseconds; 0: it was never begun
};
