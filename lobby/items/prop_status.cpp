/*
 * Keeps the player's timed and counted statuses and tells banned players when their ban ends. The
 * manager holds one list, in which type and effect1 together identify an entry. Ended statuses
 * stay in it until they are deleted or cleared, so queries check what is left instead of mere
 * presence. A refused MayWrite raises an event, which the business class answers with a window.
 */
#include "lobby/items/prop_status.h"
#include "base/game_time.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "engine/text/localization.h"
#include "lobby/chat/events.h"
#include "lobby/rooms/events.h"

FIELDS(PropStatusItemData, FIELD(id), FIELD(posId), FIELD(iconName), FIELD(tipId))
FIELDS(PropStatusItemDataObject, FIELD(staticData))

std::int64_t PropStatus::SurplusTimes() const {
    // An end at 1000 gives 60 when the clock says 940, and 0 rather than -10 at 1010. A counted
    // status with 3 uses gives 3 at any time.
    return std::max<std::int64_t>(0, IsCounted() ? timeBar : timeBar - Clocks::Lobby().NowSeconds());
}

Ref<PropStatus> PropStatusManager::GetPropStatusByType(int type) const {
    const auto found = std::ranges::find(statuses_, type, [](const auto& status) { return status->type; });
    return found == statuses_.end() ? nullptr : *found;
}

Ref<PropStatus> PropStatusManager::GetPropStatusByType(int type, int effect1) const {
    for (const auto& status : statuses_)
        if (status->type == type && status->effect1 == effect1) return status;
    return nullptr;
}

// Updates in place, so objects that callers hold stay current. ExpTime with 100 and then 200 makes
// two entries; a second 100 replaces the first one's timeBar and doesn't add to it.
void PropStatusManager::AddPropStatus(int type, int timeBar, int effect1) {
    if (const auto status = GetPropStatusByType(type, effect1))
        status->timeBar = timeBar;
    else
        statuses_.push_back(make<::PropStatus>(type, timeBar, effect1));
}

void PropStatusManager::DeletePropStatus(int type) {
    // Without such a status the lookup gives null, which equals no entry, so nothing is erased.
    const auto found = std::ranges::find(statuses_, GetPropStatusByType(type));
    if (found != statuses_.end()) statuses_.erase(found);
}

std::int64_t PropStatusManager::GetPropStatusSurplusTime(int type, int effect1) const {
    const auto status = GetPropStatusByType(type, effect1);
    return status ? status->SurplusTimes() : 0;
}

bool PropStatusManager::Has(int type) const {
    const auto status = GetPropStatusByType(type);
    return status && status->SurplusTimes() > 0;
}

bool PropStatusManager::MayWrite() const {
    const bool isBanned = IsBanned();
    if (isBanned) Raise(LobbyEvent::LOBBY_USER_BANNED);
    return !isBanned;
}

// Returns the stored end even if it has passed; compare it with the clock before treating it as
// active.
int PropStatusManager::GetPunishTime() const {
    for (const auto& status : statuses_)
        if (status->type >= PropStatusType::FirstPunishment && status->type <= PropStatusType::LastPunishment)
            return status->timeBar;
    return 0;
}

void PropStatusBusines::OnStart() {
    Listen<&PropStatusBusines::OnBanned>(LobbyEvent::LOBBY_USER_BANNED);
    Listen<&PropStatusBusines::OnBanWar>(LobbyEvent::LOBBY_USER_BAN_WAR);
}

void PropStatusBusines::ShowBan(int type, const char* hint) {
    const auto ban = PropStatusManager::Instance().GetPropStatusByType(type);
    if (!ban || ban->SurplusTimes() == 0) return Raise(LobbyEvent::DELETE_BANNED_BANWAR);   // the ban is over
    // Rounded up to a full minute.
    const DateTime end = LobbyTimerFormat::StampToDateTime(std::int64_t{ban->timeBar} + 59);
    // Seconds aren't shown, hence the 59 added above: an end at 12:30:10 becomes 12:31:09 and
    // reads 12:31, while 12:30:00 still reads 12:30.
    const std::string date =
        LocalText("ServerUserBanned", end.Year(), end.Month(), end.Day(), end.Hour(), end.Minute());
    GameUI::Window::Alert(LocalText(hint, date), {.statusType = type});
}
