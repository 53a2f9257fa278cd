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
    // The server's time zone, in hours from universal time: what it has said itself, else the asset's.
    int timeZone() const { return told_.value_or(timeZone_); }
    void Tell(int hours);
    // The server's day and time then, which all players share; seconds since 1970-01-01 00:00 UTC.
    static DateTime At(std::int64_t seconds);
    // What a lobby in universal time says: 0 is that of one that says nothing.
    static constexpr int universal = 24;
    // The text of a time: seconds since 1970-01-01 00:00 UTC, or what the device's clock showed.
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
