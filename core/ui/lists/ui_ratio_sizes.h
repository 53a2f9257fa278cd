#pragma once
#include "engine/rect_object.h"

namespace GameUI {
// Keeps a picture's proportions while it covers another rectangle completely: a background, on any screen.
class UIAutoRatioSize : public Component {
public:
    HAS_FIELDS;
    void ResetContentSize();
    void EveryFrameLate() override { ResetContentSize(); }

private:
    Vector2 defaultSize_{1280, 720};   // only its proportions count
    Weak<RectObject> autoTrans_;       // that it covers
};

// Keeps its rectangle's proportions: one side follows the other, around its pivot.
class UIEqualRatioSize : public Component {
public:
    HAS_FIELDS;
    enum class FreeValue : int { Width, Height };   // the side that stays as it is
    bool NoChange = false;                          // only when it is asked to

    void SetRatioSize(const Vector2& size);
    void SetFreeValue(FreeValue side) { free_ = side; }
    void ResetContentSize();
    void WhenStarted() override {
        busy_ = false;
        WhenResized();
    }
    void WhenResized() override;

private:
    FreeValue free_ = FreeValue::Width;
    Vector2 ratioSize_{100, 100};
    bool busy_ = true;   // until it has its settings, and while it resizes itself
};
std::span<const EnumText> EnumTexts(UIEqualRatioSize::FreeValue);
}   // namespace GameUI
