#pragma once
#include "core/ui/graphics/ui_mask_utilities.h"
#include "core/ui/graphics/ui_maskable_graphic.h"

namespace GameUI {
// Shows what is inside its control only within the control's rectangle, such as the rows of a list. What is
// completely outside isn't drawn at all.
class UIRectMask2D : public UIToolComponent {
public:
    Rect canvasRect() const;                     // in the space of the outermost canvas
    void PerformClipping();                      // called once per frame while it is visible
    void SetForceClip() { forceClip_ = true; }   // notify all graphics next time, even if nothing has changed

    void AddClippable(UIMaskableGraphic& clippable);   // it belongs to this mask from now on
    void RemoveClippable(UIMaskableGraphic& clippable);

    void OnShow() override;
    void OnHide() override;
    void OnDispose() override;
    void WhenParentChanged() override { shouldRecalculateClipRects_ = true; }
    void WhenDestroyed() override;

private:
    std::vector<Ref<UIMaskableGraphic>> clipTargets_;
    std::vector<Ref<UIRectMask2D>> clippers_;   // this mask and those around it
    Rect lastClipRect_;
    bool lastValidClipRect_ = false;
    bool shouldRecalculateClipRects_ = true;
    bool forceClip_ = false;
};

// The visible rectangle masks.
class UIClipperRegistry {
public:
    static UIClipperRegistry& instance();
    void Register(UIRectMask2D& clipper);
    void Unregister(const UIRectMask2D& clipper);
    void Cull();

private:
    std::vector<Ref<UIRectMask2D>> clippers_;
};
}   // namespace GameUI
