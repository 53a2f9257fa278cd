#pragma once
#include "base/vector.h"
#include "engine/component.h"

namespace GameUI {
// How much a stretched rectangle has grown compared with its design. Effects on it grow by the same factor.
class UIRectStretchScale : public Component {
public:
    HAS_FIELDS;
    float scale() const { return scale_; }
    void SetDefaultSize();   // uses the current size as the design's
    void CalcScaleSize();
    void WhenEnabled() override { CalcScaleSize(); }

private:
    float scale_ = 1;
    Vector2 defaultSize_;
};
}   // namespace GameUI
