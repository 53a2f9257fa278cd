#pragma once
#include "base/date_time.h"
#include "core/app/universe_parts.h"
#include <map>
#include <optional>

// Server times as texts, by the patterns and the time zone of the asset "configs/timeconfig".
//
//     TimeHelper::GetTimeString(letter.Time, "EmailTime")
class TimeHelper final : public TDataSingleton<TimeHelper>, public IReLoad {
public:
    // The time zone that the lobby says it has, in hours from universal time. 0 says nothing: one in
    // universal time says `universal`.
    void Tell(int hours);
    static constexpr int universal = 24;
    // The day and time then by which the lobby opens and closes what it has: in its zone, or the device's if
    // it says none. Seconds since 1970-01-01 00:00 UTC.
    static DateTime At(std::int64_t seconds);
    // The text of a time, in the zone that the lobby says, or the asset's: seconds since 1970-01-01 00:00
    // UTC, or what the device's clock showed.
    static std::string GetTimeString(std::int64_t timeStamp, const std::string& formatKey);
    static std::string GetTimeString(DateTime time, const std::string& formatKey) {
        return GetTimeString(time.Stamp(), formatKey);
    }
    // The date of a day as servers write it: 20261224. What isn't one is reported, and becomes 1 January
    // 1970.
    static DateTime CreateClientDataTime(int serverTime);

    bool NeedLoad() const override { return true; }

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    static constexpr int usualTimeZone = 8;
    int timeZone_ = usualTimeZone;
    std::optional<int> told_;
    std::map<std::string, std::string> dicTimeFormat_;   // the patterns, see DateTime::ToString
};
