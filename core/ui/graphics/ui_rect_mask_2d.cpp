/*
 * Limits graphics to the area that a mask and the masks around it leave visible. Shown masks are
 * in the registry, whose Cull runs PerformClipping on them; each computes its area and passes it
 * to its graphics if it differs from the last one. A graphic that joins in between gets the last
 * known area at once.
 */
#include "core/ui/graphics/ui_rect_mask_2d.h"
#include "core/ui/above.h"

namespace GameUI {
Rect UIRectMask2D::canvasRect() const {
    return UIClipping::GetCanvasRect(OwnerRect(), FindOutermost<Canvas>(Owner()));
}

void UIRectMask2D::PerformClipping() {
    if (!Visiable()) return;
    if (std::exchange(shouldRecalculateClipRects_, false))
        UIMaskUtilities::GetRectMasksForClip(*this, clippers_);
    bool valid = false;
    const Rect rect = UIClipping::FindCullAndClipWorldRect(clippers_, valid);
    // The exchange stands first so that the flag is cleared in any case. After the comparison it
    // would be skipped whenever the area has changed, and would force another pass later.
    const bool changed = std::exchange(forceClip_, false) || rect != lastClipRect_;
    if (changed) {
        lastClipRect_ = rect;
        lastValidClipRect_ = valid;
        for (std::size_t i = 0; i < clipTargets_.size(); ++i) clipTargets_[i]->SetClipRect(rect, valid);
    }
    // Cull can reach listeners of onCullStateChanged, which may add or remove graphics; an index
    // and a held reference stay usable then, unlike an iterator.
    for (std::size_t i = 0; i < clipTargets_.size(); ++i) {
        const Ref<UIMaskableGraphic> target = clipTargets_[i];
        // A graphic that has moved may have entered or left the area even if the area is the same.
        if (changed || target->canvasRenderer()->HasMoved()) target->Cull(lastClipRect_, lastValidClipRect_);
    }
}

void UIRectMask2D::AddClippable(UIMaskableGraphic& clippable) {
    clipTargets_.emplace_back(&clippable);
    clippable.SetClipRect(lastClipRect_, lastValidClipRect_);
    clippable.Cull(lastClipRect_, lastValidClipRect_);
}

void UIRectMask2D::RemoveClippable(UIMaskableGraphic& clippable) {
    clippable.SetClipRect({}, false);
    std::erase(clipTargets_, Ref<UIMaskableGraphic>(&clippable));
}

void UIRectMask2D::OnShow() {
    UIToolComponent::OnShow();
    UIClipperRegistry::instance().Register(*this);
}

void UIRectMask2D::OnHide() {
    UIToolComponent::OnHide();
    UIClipperRegistry::instance().Unregister(*this);
}

void UIRectMask2D::OnDispose() {
    UIToolComponent::OnDispose();
    UIClipperRegistry::instance().Unregister(*this);
}

void UIRectMask2D::WhenDestroyed() {
    clippers_.clear();
    clipTargets_.clear();
}

UIClipperRegistry& UIClipperRegistry::instance() {
    static UIClipperRegistry registry;
    return registry;
}

void UIClipperRegistry::Register(UIRectMask2D& clipper) {
    const Ref<UIRectMask2D> added = &clipper;
    // A mask registered twice still has one entry, and is processed once per Cull.
    if (std::find(clippers_.begin(), clippers_.end(), added) == clippers_.end()) clippers_.push_back(added);
}

void UIClipperRegistry::Unregister(const UIRectMask2D& clipper) {
    std::erase_if(clippers_, [&](auto& c) { return c.get() == &clipper; });
}

void UIClipperRegistry::Cull() {
    // Empty entries go first, because the loop dereferences each one.
    std::erase_if(clippers_, [](auto& c) { return !c; });
    for (std::size_t i = 0; i < clippers_.size(); ++i) {
        const Ref<UIRectMask2D> clipper = clippers_[i];
        Guard(*clipper, [&] { clipper->PerformClipping(); });
    }
}
}   // namespace GameUI
