#pragma once
#include "base/singleton.h"
#include <functional>

enum class AssetStyle { Common, Role, Particle, Scene };
enum class QualityType { Low, Middle, High };

// Some assets exist in up to three qualities: the files "hero_Low", "hero_Mid" and "hero". Before loading one
// with LoadType::LOD, set its style; the style and the player's settings decide which file is tried first.
class AssetQualityMgr : public TSingleton<AssetQualityMgr> {
public:
    AssetQualityMgr();

    // Makes the quality of a style follow a setting: 0 low, 1 normal, 2 high. The default is high.
    void FollowSetting(AssetStyle style, std::function<int()> setting);

    void SetLODQuality(AssetStyle style) { current_ = &styles_[int(style)]; }
    void SetTestLODQuality(QualityType quality);   // until a style is set again
    QualityType CurQualityType() const { return (*current_)(); }

    static const char* GetLODKey(QualityType type);
    // The quality to try after `current`, having started with `first`. Returns `first` when all have been
    // tried.
    static QualityType GetNextQualityType(QualityType first, QualityType current);

private:
    using Quality = std::function<QualityType()>;
    Quality styles_[4], test_;
    const Quality* current_ = styles_;
};
