#pragma once
#include "base/fields.h"

// How times are shown: the asset "configs/timeconfig".
struct TimeConfig {
    struct TimeFormat {
        std::string key, value;   // what is shown, and its pattern of date and time
        HAS_FIELDS;
    };
    int timeZone = 0;   // hours added to universal time
    std::vector<TimeFormat> timeFormats;
    HAS_FIELDS;
};
