#pragma once
#include "core/ui/layout_element.h"
#include "core/ui/ui_component.h"

namespace GameUI {
// Base class of layouts: sits on an object, and places elements in its rectangle on request. Lists use their
// layouts directly; for other child controls, a UILayoutMonoHelper does so.
class UILayoutMono : public Component, public ILayoutElement {
public:
    HAS_FIELDS;
    using Elements = std::vector<ListenerRef<IUILayoutElement>>;

    // Places `count` elements, starting at `startIndex`; if `count` is negative, all up to the last. Elements
    // that don't take part are skipped, and the range is adjusted so that it still means the same elements.
    virtual void RefreshLayout(const Elements& list, int startIndex = 0, int count = -1);
    int ElementCount() const { return int(cells_.size()); }   // number of elements placed last time

    // How its own rectangle adapts to the placed elements.
    using FitMode = ContentSizeFitter::FitMode;
    FitMode horizontalFit() const { return horizontalFit_; }
    FitMode verticalFit() const { return verticalFit_; }
    virtual void RefreshContentSize();

    void WhenResized() override;   // places all elements again

    float minWidth() override { return totalMin_.x; }
    float minHeight() override { return totalMin_.y; }
    float preferredWidth() override { return totalPreferred_.x; }
    float preferredHeight() override { return totalPreferred_.y; }
    float flexibleWidth() override { return totalFlexible_.x; }
    float flexibleHeight() override { return totalFlexible_.y; }

protected:
    virtual void RefreshLayoutInner(int startIndex, int count) = 0;   // places elements of Cells()
    const Elements& Cells() const { return cells_; }
    void HandleSelfFittingAlongAxis(int axis);
    void SetLayoutInputForAxis(float totalMin, float totalPreferred, float totalFlexible, int axis);

    // Changes a setting. If the value is new, all elements are placed again at once.
    template <class T> void SetProperty(T& field, const T& value) {
        if (value == field) return;
        field = value;
        Place(0, ElementCount());
    }

private:
    void Place(int startIndex, int count);

    Elements cells_;
    bool placing_ = false;   // placing elements may change its own size, too
    Vector2 totalMin_, totalPreferred_, totalFlexible_;
    FitMode horizontalFit_ = FitMode::Unconstrained, verticalFit_ = FitMode::Unconstrained;
};

using IUILayout = UILayoutMono;

// Lays out its child controls, at most once a frame, whenever one of them changes:
//
//     UILayoutMonoHelper Heads
//         + UIGridLayout cellSize=80,80 spacing=8,8
class UILayoutMonoHelper : public UIComponent, public IUILayoutGroup {
public:
    void RefreshLayout();
    void OnElementDirty(UIComponent&) override { refresh_ = true; }
    void OnUpdate(float elapse) override;

protected:
    void OnInit() override;
    void OnShow() override;
    void OnDispose() override;

private:
    void OnLayoutGroup(const ListenerRef<IUILayoutGroup>& group);
    Weak<UILayoutMono> uiLayoutMono_;
    UILayoutMono::Elements elems_;
    bool refresh_ = false;
};
}   // namespace GameUI
