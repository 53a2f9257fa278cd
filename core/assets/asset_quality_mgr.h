#pragma once
#include "base/singleton.h"
#include <functional>

enum class AssetStyle { Common, Role, Particle, Scene };
enum class QualityType { Low, Middle, High };

// Some assets exist in up to three qualities: the files "hero_Low", "hero_Mid" and "hero". Whoever loads one
// with LoadType::LOD says just before what kind it is; which file is tried first follows from that and from
// the player's settings.
class AssetQualityMgr : public TSingleton<AssetQualityMgr> {
public:
    AssetQualityMgr();

    // Has the quality of a style follow a setting: 0 low, 1 normal, 2 high. Without one it is high.
    void FollowSetting(AssetStyle style, std::function<int()> setting);

    void SetLODQuality(AssetStyle style) { current_ = &styles_[int(style)]; }
    void SetTestLODQuality(QualityType quality);   // until a style is chosen again
    QualityType CurQualityType() const { return (*current_)(); }

    static const char* GetLODKey(QualityType type);
    // Where to look after `cur`, having begun with `head`. Back at `head`, there is no more.
    static QualityType GetNextQualityType(QualityType head, QualityType cur);

private:
    using Quality = std::function<QualityType()>;
    Quality styles_[4], test_;
    const Quality* current_ = styles_;
};
