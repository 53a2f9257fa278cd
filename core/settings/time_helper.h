#pragma once
#include "base/date_time.h"
#include "core/app/universe_parts.h"
#include <map>
#include <optional>

// Formats server times with the patterns and the time zone of the asset "configs/timeconfig".
//
//     TimeHelper::GetTimeString(letter.Time, "EmailTime")
class TimeHelper final : public TDataSingleton<TimeHelper>, public IReLoad {
public:
    // Sets the lobby's time zone, in hours from UTC. 0 means unknown; a lobby in UTC sends `utcMarker`.
    void SetLobbyUtcOffset(int hours);
    // The date and time by which the lobby opens and closes what it offers: in the lobby's time zone, or the
    // device's if it is unknown. `seconds` is the time since 1970-01-01 00:00 UTC.
    static DateTime At(std::int64_t seconds);
    static DateTime LobbyNow();
    // Formats a time in the lobby's time zone, or the asset's if it is unknown. The time is given in seconds
    // since 1970-01-01 00:00 UTC, or as the device's clock showed it.
    static std::string GetTimeString(std::int64_t timeStamp, const std::string& formatKey);

    static std::string GetTimeString(DateTime time, const std::string& formatKey) {
        return GetTimeString(time.Stamp(), formatKey);
    }

    // Parses a date as servers write it: 20261224. An invalid one is logged, and becomes 1 January 1970.
    static DateTime CreateClientDataTime(int serverTime);

    bool NeedLoad() const override { return true; }

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    static constexpr int defaultTimeZone = 8;
    int timeZone_ = defaultTimeZone;
    std::optional<int> lobbyUtcOffset_;
    std::map<std::string, std::string> formats_;   // the patterns, see DateTime::ToString
};
