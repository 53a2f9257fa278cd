/*
 * Writes a clock into the UIText of its object. SetClock stores the settings and the starting
 * moment but does not start the clock; StartClock lets EveryFrame work. The seconds are derived
 * anew from the start time, so pausing stops the display but not the passing of time.
 */
#include "core/ui/effects/ui_clock_text.h"
#include "base/game_time.h"
#include "base/string_helper.h"
#include "core/settings/lobby_timer_format.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(UIClockText::ClockDir) {
    static constexpr EnumText texts[] = {{"Down", 0}, {"Up", 1}};
    return texts;
}
FIELDS(UIClockText, FIELD_AS("clockDir", clockDir_))

std::string UIClockText::text() const { return Clock() ? Clock()->text() : ""; }

void UIClockText::SetText(const std::string& text) {
    if (Clock()) Clock()->SetText(text);
}

void UIClockText::StopClock() {
    isClockDo_ = false;
    curTimes_ = -1;
    SetText("");
}

void UIClockText::SetClock(std::int64_t times, ClockType cType, const Callback<void()>& callback,
                           std::string customStr) {
    type_ = cType;
    action_ = callback;
    customStr_ = std::move(customStr);
    isCallBack_ = false;
    // No second that is shown is negative, so -1 makes the next running frame write the text even
    // if the number is the same.
    curTimes_ = -1;
    yieldTimes_ = times;
    startTimes_ = clockDir_ == ClockDir::Up ? times : Clocks::Client().Now();
}

void UIClockText::EveryFrame() {
    if (!isClockDo_) return;
    const int passed = Clocks::Client().Pass(startTimes_) / 1000;
    const int seconds = clockDir_ == ClockDir::Up ? passed : int(yieldTimes_) - passed;
    // Counting down from 30, 0 is reached after 30 seconds and -1 after 31, which calls the
    // callback. The flag is set first and keeps later frames from calling it again.
    if (seconds < 0) {
        if (!std::exchange(isCallBack_, true) && action_) action_();
        return;
    }
    if (std::exchange(curTimes_, seconds) == seconds) return;
    const auto write = [&](const auto& time) { SetText(StringHelper::Format(customStr_, time)); };
    switch (type_) {
    case ClockType::Seconds: return write(LobbyTimerFormat::SetSecondsFormat(seconds));
    case ClockType::HourMinSec: return write(LobbyTimerFormat::SetClockFormat(seconds));
    case ClockType::MinSec: return write(LobbyTimerFormat::SetClockFormatMS(seconds));
    case ClockType::Custom: return write(seconds);
    }
}
}   // namespace GameUI
