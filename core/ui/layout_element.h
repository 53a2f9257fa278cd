#pragma once
#include "base/callback.h"
#include "engine/rect_object.h"

namespace GameUI {
// The size that a component needs, for layouts that fit a rectangle to its content.
class ILayoutElement {
public:
    virtual float minWidth() { return 0; }
    virtual float minHeight() { return 0; }
    virtual float preferredWidth() = 0;
    virtual float preferredHeight() = 0;
    virtual float flexibleWidth() { return -1; }   // below 0: doesn't need any of the remaining space
    virtual float flexibleHeight() { return -1; }
    virtual int layoutPriority() { return 0; }   // the component with the highest priority counts

protected:
    ~ILayoutElement() = default;
};

// The sizes that an object's components need along an axis (0 is x). With equal priority, the largest one
// counts.
struct LayoutUtility {
    static float GetMinSize(const RectObject& rect, int axis);
    static float GetPreferredSize(const RectObject& rect, int axis);   // at least the minimum size
};

// Fits rectangles to their content before the next frame is drawn.
struct LayoutRebuilder {
    static void MarkLayoutForRebuild();   // call this when something needs another size
    static void Rebuild();
};

// Fits its rectangle to its content, such as a speech bubble that grows with its text.
//
//     UIImage Bubble
//         + ContentSizeFitter content=WordsText horizontalFit=PreferredSize margin=48,0
//         UIText WordsText anchor=fill margin=24,8
class ContentSizeFitter : public Component {
public:
    HAS_FIELDS;
    enum class FitMode : int { Unconstrained, MinSize, PreferredSize };
    FitMode horizontalFit = FitMode::Unconstrained, verticalFit = FitMode::Unconstrained;
    Weak<Component> content;   // null: the components of its own object
    Vector2 margin;            // total of both sides around the content
    Vector2 least, most{1e6f, 1e6f};

    void Fit();
    void WhenEnabled() override;
    void WhenDisabled() override;
};

std::span<const EnumText> EnumTexts(ContentSizeFitter::FitMode);

// Not used yet. Notifies its owner when the size of its rectangle has changed.
class ContentSizeFitterEvent : public Component {
public:
    Callback<void(const Vector2&)> sizeDeltaEvent;
    RectObject& RectTrans() const { return OwnerRect(); }

    void WhenResized() override {
        if (sizeDeltaEvent) sizeDeltaEvent(OwnerRect().SizeDelta());
    }
};
}   // namespace GameUI
