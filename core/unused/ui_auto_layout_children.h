#pragma once
#include "core/ui/lists/ui_layout_mono.h"
#include "core/ui/ui_component.h"

namespace GameUI {
// Not used yet: layouts have UILayoutMonoHelper.
// Lays out the controls on the child objects of its object, with a layout that may be on another object.
class UIAutoLayoutChildren : public UIToolComponent, public IUILayoutGroup {
public:
    HAS_FIELDS;
    void UpdateElement();   // searches the child objects again
    void ClearElement();
    void RefreshLayout();
    virtual void SetDirty() { dirty_ = true; }

    void OnElementDirty(UIComponent&) override {
        if (!refreshing_) SetDirty();
    }

    void OnInit(UIComponent& host) override;
    void OnDispose() override;
    void EveryFrameLate() override;
    void WhenChildrenChanged() override;
    void WhenResized() override { SetDirty(); }

private:
    Weak<UILayoutMono> layout_;
    std::vector<Weak<UIComponent>> elements_;
    bool refreshing_ = false, dirty_ = false;
};
}   // namespace GameUI
