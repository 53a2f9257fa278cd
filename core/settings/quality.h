#pragma once
#include "base/fields.h"
#include "base/notifier.h"
#include "core/settings/setting_types.h"

// The graphics settings of one quality level: a row of the quality table.
struct QualityData {
    AppQuality quality = AppQuality::Low;
    bool hd = false, outline = false, shadow = false, highCamera = false;
    EffectQuality sfx = EffectQuality::Low;
    RoleQuality role = RoleQuality::Low;
    int bones = 0;   // per vertex: 1, 2 or 4
    HAS_FIELDS;
};

struct AppSettingData {
    std::vector<QualityData> listQuality;   // in the order of AppQuality
    HAS_FIELDS;
};

struct AppSettingConfig {
    AppQuality RecommendQuality = AppQuality::Low;   // fits the device's speed
    TSimpleNotifierEnum<AppQuality> CurrentQuality;
    QualityData CurrentQualityData;   // the row that was applied last
    int BonesPerVertex = 2;           // the requested number; on desktops there are always two
};
