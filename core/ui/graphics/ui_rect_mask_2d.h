#pragma once
#include "core/ui/graphics/ui_mask_utilities.h"
#include "core/ui/graphics/ui_maskable_graphic.h"

namespace GameUI {
// Shows what stands in its control only within the control's rectangle: the rows of a list. What lies outside
// altogether isn't drawn at all.
class UIRectMask2D : public UIToolComponent {
public:
    Rect canvasRect() const;                     // in the space of the outermost canvas
    void PerformClipping();                      // once a frame, while it is shown
    void SetForceClip() { forceClip_ = true; }   // tell everybody at the next one, though nothing changed

    void AddClippable(UIMaskableGraphic& clippable);   // which belongs to this mask from now on
    void RemoveClippable(UIMaskableGraphic& clippable);

    void OnShow() override;
    void OnHide() override;
    void OnDispose() override;
    void WhenParentChanged() override { shouldRecalculateClipRects_ = true; }
    void WhenDestroyed() override;

private:
    std::vector<Ref<UIMaskableGraphic>> clipTargets_;
    std::vector<Ref<UIRectMask2D>> clippers_;   // this one and those it stands in
    Rect lastClipRect_;
    bool lastValidClipRect_ = false;
    bool shouldRecalculateClipRects_ = true;
    bool forceClip_ = false;
};

// The rectangle masks that are shown.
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
