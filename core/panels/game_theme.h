#pragma once
#include "base/date_time.h"
#include "base/fields.h"
#include "base/ordered_map.h"
#include "core/sound/wwise_controller.h"

struct UITheme {
    OrderedMap<std::string, std::string> Manifest;   // a panel's template by the one that it replaces
};
struct MapTheme {
    OrderedMap<std::string, std::string> Manifest;   // a map's asset by the ordinary one's path
};
// A festive theme of the lobby: its sounds, panels and maps in place of the ordinary ones.
struct GameTheme {
    std::string Name;
    bool IsHasTimeLimit = false;
    DateTime LimitBegin, LimitEnd = DateTime::Latest();
    AudioTheme Audio;
    UITheme UI;
    MapTheme Map;

    bool ValidAt(DateTime now) const { return !IsHasTimeLimit || (LimitBegin <= now && now <= LimitEnd); }
};

// A bone of a model, and how large it is while its actor is frozen.
struct IcedBoneScale {
    std::string boneName;
    float boneScale = 1;
    HAS_FIELDS;
};
