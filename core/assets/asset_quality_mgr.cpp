#include "core/assets/asset_quality_mgr.h"

AssetQualityMgr::AssetQualityMgr() {
    for (Quality& style : styles_) style = [] { return QualityType::High; };
}

void AssetQualityMgr::FollowSetting(AssetStyle style, std::function<int()> setting) {
    styles_[int(style)] = [setting = std::move(setting)] {
        const int value = setting();
        return value == 0 ? QualityType::Low : value == 1 ? QualityType::Middle : QualityType::High;
    };
}

void AssetQualityMgr::SetTestLODQuality(QualityType quality) {
    test_ = [quality] { return quality; };
    current_ = &test_;
}

const char* AssetQualityMgr::GetLODKey(QualityType type) {
    return type == QualityType::Low ? "_Low" : type == QualityType::Middle ? "_Mid" : "";
}

QualityType AssetQualityMgr::GetNextQualityType(QualityType first, QualityType current) {
    using enum QualityType;
    static constexpr QualityType up[] = {Middle, High, Low}, down[] = {High, Low, Middle};
    return (first == Low ? up : down)[int(current)];
}
