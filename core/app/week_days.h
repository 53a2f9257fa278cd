#pragma once
#include "engine/text/localization.h"
#include <vector>

// The names of weekdays, in the player's language. Sunday is 0 or 7.
inline std::string WeekDayNames(const std::vector<int>& days) {
    constexpr const char* names[] = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                     "Thursday", "Friday", "Saturday"};
    std::string text;
    for (const int day : days) {
        const std::string name = LocalText(names[unsigned(day) % 7]);
        text = text.empty() ? name : LocalText("Text.List", text, name);
    }
    return text;
}
