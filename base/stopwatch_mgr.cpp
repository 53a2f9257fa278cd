/*
 * Keeps the start time of each named stopwatch in one map that all callers share.
 */
#include "base/stopwatch_mgr.h"
#include "base/game_logging.h"
#include "base/system_time.h"
#include <map>

// A local static is created on first use, so it is ready even during the initialization of other
// statics.
static std::map<std::string, std::int64_t>& StartTimes() {
    static std::map<std::string, std::int64_t> startTimes;
    return startTimes;
}

void StopwatchMgr::BeginStopwatch(const std::string& name) { StartTimes()[name] = SystemTime::Steady(); }

// The entry stays, so ending twice measures both times from the same start.
std::int64_t StopwatchMgr::EndStopwatch(const std::string& name) {
    const auto found = StartTimes().find(name);
    if (found == StartTimes().end()) return 0;
    const std::int64_t milliseconds = SystemTime::Steady() - found->second;
    GameLogging::Info("{0} took {1} ms", name, milliseconds);
    return milliseconds;
}
