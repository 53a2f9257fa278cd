/*
 * Turns seconds since 1970 and dates from servers into DateTime values and text. The offset set by
 * SetLobbyUtcOffset takes precedence; without it, At relies on LobbyTimerFormat and GetTimeString
 * on the asset's zone. Unloading resets the zone and the patterns but keeps the lobby's offset.
 */
#include "core/settings/time_helper.h"
#include "base/fatal_define.h"
#include "base/game_time.h"
#include "core/assets/resources_mgr.h"
#include "core/settings/lobby_timer_format.h"
#include "core/settings/time_config.h"
#include "protocol/limits.h"

void TimeHelper::OnLoad() {
    const auto config =
        ResourcesMgr::Instance().GetRes<TimeConfig>("Assets/EditorResources/configs/timeconfig.asset");
    if (!config) return GameLogging::Error("The time configuration timeconfig.asset is missing");
    timeZone_ = config->timeZone;
    // If a key occurs twice, the last pattern wins.
    for (const TimeConfig::TimeFormat& format : config->timeFormats) formats_[format.key] = format.value;
}

void TimeHelper::OnUnload() {
    timeZone_ = defaultTimeZone;
    formats_.clear();
}

void TimeHelper::SetLobbyUtcOffset(int hours) {
    constexpr int minUtcOffset = -12, maxUtcOffset = 14;
    // Clearing first makes 0 and hours outside the range mean unknown, instead of leaving the
    // previous offset in force.
    lobbyUtcOffset_.reset();
    if (hours && hours >= minUtcOffset && hours <= maxUtcOffset) lobbyUtcOffset_ = hours;
    if (hours == utcMarker) lobbyUtcOffset_ = 0;
}

namespace {
DateTime InZone(int hours, std::int64_t seconds) {
    return DateTime(1970, 1, 1) + std::chrono::seconds(seconds) + std::chrono::hours(hours);
}
}   // namespace

DateTime TimeHelper::At(std::int64_t seconds) {
    const std::optional<int>& zone = Instance().lobbyUtcOffset_;
    return zone ? InZone(*zone, seconds) : LobbyTimerFormat::StampToDateTime(seconds);
}

DateTime TimeHelper::LobbyNow() { return At(Clocks::Lobby().NowSeconds()); }

std::string TimeHelper::GetTimeString(std::int64_t timeStamp, const std::string& formatKey) {
    const TimeHelper& helper = Instance();
    const auto pattern = helper.formats_.find(formatKey);
    if (pattern == helper.formats_.end()) return "UnknowFormater";
    return InZone(helper.lobbyUtcOffset_.value_or(helper.timeZone_), timeStamp).ToString(pattern->second);
}

DateTime TimeHelper::CreateClientDataTime(int serverTime) {
    try {
        // 20261224 splits into 2026, 12 and 24. A day such as 20260230 makes DateTime throw, and
        // then goes the same way as 0 or a negative number: a log entry and the fallback.
        if (serverTime > 0) return {serverTime / 10000, serverTime / 100 % 100, serverTime % 100};
    } catch (const std::out_of_range&) {   // there is no such day
    }
    GameLogging::Fatal(FatalDefine::ServerTimeError, "Invalid date: {0}", serverTime);
    return {1970, 1, 1};
}
