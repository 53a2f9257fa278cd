#pragma once
#include "base/date_time.h"
#include "base/fields.h"
#include "base/ordered_map.h"
#include "core/sound/wwise_controller.h"

struct UITheme {
    // The theme's panel templates, by those that they replace.
    OrderedMap<std::string, std::string> Manifest;
};

struct MapTheme {
    // The theme's maps, by the paths of those that they replace.
    OrderedMap<std::string, std::string> Manifest;
};

// A festive theme of the lobby: sounds, panels and maps that replace the normal ones.
struct GameTheme {
    std::string Name;
    bool IsHasTimeLimit = false;
    DateTime LimitBegin, LimitEnd = DateTime::Latest();
    AudioTheme Audio;
    UITheme UI;
    MapTheme Map;

    bool ValidAt(DateTime now) const { return !IsHasTimeLimit || (LimitBegin <= now && now <= LimitEnd); }
};

// A bone of a model, and its scale while the actor is frozen.
struct IcedBoneScale {
    std::string boneName;
    float boneScale = 1;
    HAS_FIELDS;
};
