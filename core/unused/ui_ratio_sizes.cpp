/*
 * Two ways to keep proportions: UIAutoRatioSize follows another rectangle every frame, and
 * UIEqualRatioSize corrects its own whenever it is resized.
 */
#include "core/unused/ui_ratio_sizes.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(UIEqualRatioSize::FreeValue) {
    static constexpr EnumText texts[] = {{"Width", 0}, {"Height", 1}};
    return texts;
}
FIELDS(UIAutoRatioSize, FIELD_AS("defaultSize", defaultSize_), FIELD_AS("covers", autoTrans_))
FIELDS(UIEqualRatioSize, FIELD_AS("free", free_), FIELD_AS("ratio", ratioSize_),
       FIELD_AS("noChange", NoChange))

void UIAutoRatioSize::ResetContentSize() {
    if (!autoTrans_) return;
    Vector2 size = autoTrans_->Size();
    // Compares the proportions without dividing. To cover 1600 x 1200 with 1280 x 720, the height
    // decides, and the width becomes 1200 / 720 * 1280, about 2133.
    if (size.x * defaultSize_.y >= size.y * defaultSize_.x)
        size.y = size.x / defaultSize_.x * defaultSize_.y;
    else
        size.x = size.y / defaultSize_.y * defaultSize_.x;
    if (size != OwnerRect().SizeDelta()) OwnerRect().SetSizeDelta(size);
}

void UIEqualRatioSize::SetRatioSize(const Vector2& size) {
    ratioSize_ = size;
    ResetContentSize();
}

void UIEqualRatioSize::WhenResized() {
    if (!ignoresResize_ && !NoChange) ResetContentSize();
}

void UIEqualRatioSize::ResetContentSize() {
    RectObject& rect = OwnerRect();
    const Vector2 size = rect.Size();
    Vector2 grown;
    // With a ratio of 16:9, a rectangle of 320 x 200 keeps its width and gets 180 - 200 = -20 in
    // height.
    if (free_ == FreeValue::Width)
        grown.y = size.x * ratioSize_.y / ratioSize_.x - size.y;
    else
        grown.x = size.y * ratioSize_.x / ratioSize_.y - size.x;
    if (grown.Length() <= 0.01f) return;
    // Setting the size can lead back to WhenResized, which must not start another correction.
    ignoresResize_ = true;
    rect.SetSizeDelta(rect.SizeDelta() + grown);
    ignoresResize_ = false;
}
}   // namespace GameUI
