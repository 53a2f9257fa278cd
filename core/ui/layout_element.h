#pragma once
#include "base/callback.h"
#include "engine/rect_object.h"

namespace GameUI {
// What a component wants to be as large as, for layouts that fit a rectangle to what is in it.
class ILayoutElement {
public:
    virtual float minWidth() { return 0; }
    virtual float minHeight() { return 0; }
    virtual float preferredWidth() = 0;
    virtual float preferredHeight() = 0;
    virtual float flexibleWidth() { return -1; }   // below 0: it doesn't ask for what is left over
    virtual float flexibleHeight() { return -1; }
    virtual int layoutPriority() { return 0; }   // the highest one's answer counts

protected:
    ~ILayoutElement() = default;
};

// What the components of an object want along an axis (0 is x), of equal ones the largest.
struct LayoutUtility {
    static float GetMinSize(const RectObject& rect, int axis);
    static float GetPreferredSize(const RectObject& rect, int axis);   // no less than the smallest
};

// Has rectangles that follow what is in them fitted, before the next frame is drawn.
struct LayoutRebuilder {
    static void MarkLayoutForRebuild();   // something wants another size than before
    static void Rebuild();
};

// Makes its rectangle as large as its content wants to be: a bubble that grows with what is said in it.
//
//     UIImage Bubble
//         + ContentSizeFitter content=WordsText horizontalFit=PreferredSize margin=48,0
//         UIText WordsText anchor=fill margin=24,8
class ContentSizeFitter : public Component {
public:
    HAS_FIELDS;
    enum class FitMode : int { Unconstrained, MinSize, PreferredSize };
    FitMode horizontalFit = FitMode::Unconstrained, verticalFit = FitMode::Unconstrained;
    Weak<Component> content;   // without one, what stands on the object itself
    Vector2 margin;            // that both sides together have around it
    Vector2 least, most{1e6f, 1e6f};

    void Fit();
    void WhenEnabled() override;
    void WhenDisabled() override;
};
std::span<const EnumText> EnumTexts(ContentSizeFitter::FitMode);

// Tells its owner when its rectangle has another size.
class ContentSizeFitterEvent : public Component {
public:
    Callback<void(const Vector2&)> sizeDeltaEvent;
    RectObject& RectTrans() const { return OwnerRect(); }
    void WhenResized() override {
        if (sizeDeltaEvent) sizeDeltaEvent(OwnerRect().SizeDelta());
    }
};
}   // namespace GameUI
