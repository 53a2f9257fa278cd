/*
 * Publishes the lobby clock's day and minute, and clears both while the clock reads below 1.
 */
#include "lobby/main/client_day.h"
#include "core/settings/time_helper.h"

void ClientDayBusiness::OnTime() {
    ClientDayMgr& day = ClientDayMgr::Instance();
    const std::int64_t now = Clocks::Lobby().Now();
    if (now < 1) return day.Clear();
    // Milliseconds become whole seconds: 90500 gives 90.
    const DateTime time = TimeHelper::At(now / 1000);
    day.clientDay.SetValue(time.Day());
    day.clientMin.SetValue(time.Minute());
}
