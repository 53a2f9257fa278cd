#pragma once
#include "base/fields.h"
#include "base/notifier.h"
#include "core/settings/setting_types.h"

// What one level of quality means for the picture: a row of the quality table.
struct QualityData {
    AppQuality quality = AppQuality::Low;
    bool hd = false, outline = false, shadow = false, highCamera = false;
    EffectQuality sfx = EffectQuality::Low;
    RoleQuality role = RoleQuality::Low;
    int bones = 0;   // that move a vertex: 1, 2 or 4
    HAS_FIELDS;
};
struct AppSettingData {
    std::vector<QualityData> listQuality;   // in the order of the levels
    HAS_FIELDS;
};

struct AppSettingConfig {
    AppQuality RecommendQuality = AppQuality::Low;   // as fast as the device is
    TSimpleNotifierEnum<AppQuality> CurrentQuality;
    QualityData CurrentQualityData;   // the row that was applied last
};
