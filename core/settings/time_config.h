#pragma once
#include "base/fields.h"

// The formats for showing times: the asset "configs/timeconfig".
struct TimeConfig {
    struct TimeFormat {
        std::string key, value;   // the kind of time, and its date and time pattern
        HAS_FIELDS;
    };

    int timeZone = 0;   // hours from UTC
    std::vector<TimeFormat> timeFormats;
    HAS_FIELDS;
};
