#pragma once
#include "base/date_time.h"
#include "base/fields.h"
#include "base/ordered_map.h"
#include "core/sound/wwise_controller.h"

// A festive theme of the lobby: its sounds, panels and maps in place of the ordinary ones.
struct GameTheme {
    using Replacements = OrderedMap<std::string, std::string>;

    std::string Name;
    bool IsHasTimeLimit = false;
    DateTime LimitBegin, LimitEnd = DateTime::Latest();
    AudioTheme Audio;
    Replacements UI;    // a panel's template by the one that it replaces
    Replacements Map;   // a map's asset by its key

    bool ValidAt(DateTime now) const { return !IsHasTimeLimit || (LimitBegin <= now && now <= LimitEnd); }
};

// A bone of a model, and how large it is while its actor is frozen.
struct IcedBoneScale {
    std::string boneName;
    float boneScale = 1;
    HAS_FIELDS;
};
