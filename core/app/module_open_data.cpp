/*
 * Turns a rule and its daily time windows into an open or closed state, and tells listeners when
 * that state flips. Parsing fills in the kind of rule, its dates or days, and the windows;
 * StartCheckTimer then weighs them against the lobby's clock, stores the result and arms a timer
 * that calls it again. Parsing alone touches neither the state nor the timer, so a new rule takes
 * effect at the next check.
 */
#include "core/app/module_open_data.h"
#include "base/game_logging.h"
#include "base/numbers.h"
#include "core/app/week_days.h"
#include "core/settings/time_helper.h"

namespace {
constexpr int secondsOfDay = 86400;
// Stands for both ends of a date range that can't be read: the present is later than both, so the
// rule stays closed and needs no more checks.
const DateTime never(1970, 1, 1);

int SecondOfDay(const DateTime& time) { return time.Hour() * 3600 + time.Minute() * 60 + time.Second(); }
// Half the time until the next change, so that checks come closer and closer to it.
int RecheckDelay(int seconds) { return std::max(1000, seconds * 500); }

// Parses a number like 20260131.
std::optional<DateTime> ParseDay(const std::string& text, int hour, int minute, int second) {
    const auto day = ParseNumber<int>(text);
    if (!day) return std::nullopt;
    try {
        // 20260131 splits into 20260131 / 10000 = 2026, 202601 % 100 = 1 and 20260131 % 100 = 31.
        return DateTime(*day / 10000, *day / 100 % 100, *day % 100, hour, minute, second);
    } catch (const std::out_of_range&) {
        return std::nullopt;
    }
}
}   // namespace

void ModuleOpenData::NotifyListeners() {
    listeners_.ForEach([](const Listener& listener, bool now, bool last) { listener(now, last); }, isOpen_,
                       wasOpen_);
}

void ModuleOpenData::SetIsMsgResponse(bool response) {
    // The old value is less than the new one only when false becomes true, so a repeated true or a
    // reset to false calls nobody.
    if (std::exchange(isMsgResponse_, response) < response) NotifyListeners();
}

void ModuleOpenData::AddListener(const Listener& listener) {
    if (!listener) return;
    listeners_.Add(listener);
    listener(isOpen_, wasOpen_);
}

std::optional<DayPart> ModuleOpenData::GetDayPart(int index) const {
    if (index < 0 || index >= GetDayPartCount()) return std::nullopt;
    return dayParts_[index];
}

std::string ModuleOpenData::GetWeekOpenStr() const { return WeekDayNames(weekDays_); }

void ModuleOpenData::Clear() {
    // The member is emptied along with the removal, so the next StartCheckTimer adds a new timer
    // instead of resetting a removed one.
    TimerManager::Instance().RemoveTimer(std::exchange(checkTimer_, nullptr));
    openTip_ = "ModuleOpen.TimeLimit";
    dayParts_.clear();
    isOpen_ = wasOpen_ = isMsgResponse_ = false;
}

void ModuleOpenData::ParseParam(EModuleLimitType limitType, const std::string& param) {
    limitType_ = limitType;
    // Old windows go here, before ParseLimitData adds the new ones; otherwise those of two rules
    // would mix.
    dayParts_.clear();
    const std::vector<std::string> parts = SplitNonEmpty(param, ";");
    if (limitType == EModuleLimitType::Date || limitType == EModuleLimitType::DateClose) {
        // The last day counts in full, up to 23:59:59. If either day is unreadable, both ends fall
        // back together, so no half-valid range remains.
        const auto begin = parts.size() < 2 ? std::nullopt : ParseDay(parts[0], 0, 0, 0),
                   end = parts.size() < 2 ? std::nullopt : ParseDay(parts[1], 23, 59, 59);
        dateBegin_ = begin && end ? *begin : never;
        dateEnd_ = begin && end ? *end : never;
    } else if (limitType == EModuleLimitType::Week) {
        weekDays_.clear();
        // Unreadable parts, numbers outside 0 to 6 and repeats are dropped: 1;1;9 leaves only 1.
        for (const std::string& part : parts)
            if (const auto day = ParseNumber<int>(part); day && *day >= 0 && *day <= 6)
                if (std::find(weekDays_.begin(), weekDays_.end(), *day) == weekDays_.end())
                    weekDays_.push_back(*day);
    }
}

int ModuleOpenData::GetSeconds(const std::string& time) {
    // An empty time is not logged. Like a failed one it gives -1, and AddDayPart then drops the
    // window, whichever of its ends it was.
    if (time.empty()) return -1;
    const std::vector<std::string> parts = SplitNonEmpty(time, ":");
    const auto fail = [](const char* what) {
        GameLogging::Error("Can't read a module's opening time: invalid {0}", what);
        return -1;
    };
    if (parts.size() != 3) return fail("format");
    const auto hour = ParseNumber<int>(parts[0]), minute = ParseNumber<int>(parts[1]),
               second = ParseNumber<int>(parts[2]);
    if (!hour) return fail("hour");
    if (!minute) return fail("minute");
    if (!second) return fail("second");
    // 08:30:00 gives 8 * 3600 + 30 * 60 = 30600. The sum is made in 64 bits and then clamped, so
    // that huge numbers can't overflow an int.
    return Saturate<int>(std::int64_t(*hour) * 3600 + std::int64_t(*minute) * 60 + *second);
}

void ModuleOpenData::AddDayPart(DayPart part) {
    if (part.begin < 0 || part.begin >= part.end || part.end > secondsOfDay) return;
    const auto later = [](const DayPart& a, const DayPart& b) { return a.begin < b.begin; };
    // Inserting at the upper bound keeps the list sorted, with equal beginnings in order of
    // arrival. CalculateOpen relies on the front window being the earliest.
    dayParts_.insert(std::upper_bound(dayParts_.begin(), dayParts_.end(), part, later), part);
}

bool ModuleOpenData::InDayPart(int second) const {
    return std::any_of(dayParts_.begin(), dayParts_.end(),
                       [&](const DayPart& p) { return p.Contains(second); });
}

bool ModuleOpenData::CalculateOpen() const {
    const DateTime now = TimeHelper::LobbyNow();
    const int second = SecondOfDay(now);
    switch (limitType_) {
    case EModuleLimitType::Close: return false;
    case EModuleLimitType::Open: return true;
    // Without any windows InDayPart is false, so a date or weekly rule stays closed even on its
    // days.
    case EModuleLimitType::Date: return dateBegin_ <= now && now <= dateEnd_ && InDayPart(second);
    case EModuleLimitType::Week:
        return std::find(weekDays_.begin(), weekDays_.end(), now.DayOfWeek()) != weekDays_.end() &&
               InDayPart(second);
    case EModuleLimitType::DateClose: return !dayParts_.empty() && !dayParts_.front().Contains(second);
    default: return InDayPart(second);
    }
}

int ModuleOpenData::CalculateCheckExpire() const {
    const DateTime now = TimeHelper::LobbyNow();
    const bool isConstant = limitType_ == EModuleLimitType::Close || limitType_ == EModuleLimitType::Open;
    const bool isOver = limitType_ == EModuleLimitType::Date && now > dateEnd_;
    // Without windows the state can't change either, as each kind of rule that reads them is then
    // closed.
    if (isConstant || isOver || dayParts_.empty()) return 0;
    const int second = SecondOfDay(now);
    int next = secondsOfDay;   // the end of the day is also a change
    // A window's end is included, so the change comes a second after it. With a window from 30600
    // to 36000 and the time at 30000, the next change is 600 seconds away and the wait is 300000
    // ms.
    for (const DayPart& part : dayParts_)
        for (const int boundary : {part.begin, part.end + 1})
            if (boundary > second) next = std::min(next, boundary);
    return RecheckDelay(next - second);
}

void ModuleOpenData::StartCheckTimer() {
    if (const bool open = CalculateOpen(); open != isOpen_) {
        // The new state is stored before the listeners run, so those that ask IsOpen() get the
        // same answer as their argument.
        wasOpen_ = std::exchange(isOpen_, open);
        NotifyListeners();
    }
    // Zero means that nothing will change, and the timer goes. Otherwise an existing timer is
    // reset, so that repeated calls don't pile up timers.
    const int waitMs = CalculateCheckExpire();
    if (waitMs < 1)
        TimerManager::Instance().RemoveTimer(std::exchange(checkTimer_, nullptr));
    else if (checkTimer_)
        checkTimer_->Reset(waitMs);
    else
        checkTimer_ =
            TimerManager::Instance().AddTimer(waitMs, bind<&ModuleOpenData::StartCheckTimer>(this), true);
}
