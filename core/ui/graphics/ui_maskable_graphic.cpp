/*
 * Ties a graphic to the two kinds of mask above it. Stencil masks act through the material: their
 * number is counted again only when marked as outdated, and GetModifiedMaterial turns it into a
 * stencil test. Rectangle masks act through registration: the graphic adds itself to the mask
 * found for it, which from then on calls Cull and SetClipRect. A new parent renews both while the
 * graphic is visible, and disposal or destruction ends the registration.
 */
#include "core/ui/graphics/ui_maskable_graphic.h"
#include "core/ui/graphics/ui_mask.h"
#include "core/ui/graphics/ui_rect_mask_2d.h"

namespace GameUI {
FIELDS_ON(UIMaskableGraphic, UIGraphic, FIELD_AS("maskable", maskable_))

void UIMaskableGraphic::RecalculateMasking() {
    shouldRecalculateStencil_ = true;
    SetMaterialDirty();
}

Ref<Material> UIMaskableGraphic::GetModifiedMaterial(const Ref<Material>& baseMaterial) {
    if (std::exchange(shouldRecalculateStencil_, false))
        stencilValue_ = maskable_ ? UIMaskUtilities::GetStencilDepth(Owner()) : 0;
    if (stencilValue_ == 0 || m_HasUIMask) return baseMaterial;
    // Sets one bit per mask: a depth of 3 gives (1 << 3) - 1 = 7, so a pixel passes only where the
    // stencil holds all three lowest bits. Depth 8 gives 255, the most that eight bits can hold.
    const auto value = std::uint8_t((1 << stencilValue_) - 1);
    const Ref<Material> old = maskMaterial_;
    maskMaterial_ = Material::WithStencil(baseMaterial, {.reference = value,
                                                         .readMask = value,
                                                         .writeMask = 0,
                                                         .pass = StencilOp::Keep,
                                                         .compare = Compare::Equal});
    Material::ReleaseStencil(old);
    return maskMaterial_;
}

void UIMaskableGraphic::OnStart() {
    UIGraphic::OnStart();
    UpdateClipParent();
}

void UIMaskableGraphic::OnShow() {
    UIGraphic::OnShow();
    shouldRecalculateStencil_ = true;
}

void UIMaskableGraphic::OnDispose() {
    UIGraphic::OnDispose();
    LeaveClipParent();
    Material::ReleaseStencil(std::exchange(maskMaterial_, nullptr));
}

void UIMaskableGraphic::WhenDestroyed() {
    UIGraphic::WhenDestroyed();
    LeaveClipParent();
}

void UIMaskableGraphic::WhenParentChanged() {
    UIGraphic::WhenParentChanged();
    if (!Visiable()) return;
    UpdateClipParent();
    RecalculateMasking();
}

void UIMaskableGraphic::UpdateClipParent() {
    UIRectMask2D* const parent = maskable_ ? UIMaskUtilities::GetRectMaskForClippable(*this) : nullptr;
    if (parent == parentMask_.get()) return;
    // The old mask is left before the field gets its new value, because LeaveClipParent reads and
    // empties that field. Culling is lifted too: without a new mask, nobody else would show a
    // hidden graphic again.
    if (parentMask_.get()) {
        LeaveClipParent();
        UpdateCull(false);
    }
    parentMask_ = parent;
    if (parent) parent->AddClippable(*this);
}

void UIMaskableGraphic::LeaveClipParent() {
    // The field is emptied before the call, so leaving a second time, as when both destruction and
    // disposal run, does nothing.
    if (const Ref<UIRectMask2D> old = std::exchange(parentMask_, {}).get(); !old.Empty())
        old->RemoveClippable(*this);
}

void UIMaskableGraphic::Cull(const Rect& clipRect, bool validRect) {
    const Rect area = UIClipping::GetCanvasRect(rectTransform(), canvas() ? &canvas()->Root() : nullptr);
    UpdateCull(!validRect ||
               !UIClipping::WithPositiveSize(clipRect).Overlaps(UIClipping::WithPositiveSize(area)));
}

void UIMaskableGraphic::UpdateCull(bool cull) {
    CanvasRenderer* renderer = canvasRenderer();
    // Listeners and the mesh hear only of real changes, although Cull may run in every frame.
    if (!renderer || renderer->Culled() == cull) return;
    renderer->SetCulled(cull);
    onCullStateChanged(cull);
    SetVerticesDirty();
}

void UIMaskableGraphic::SetClipRect(const Rect& clipRect, bool validRect) {
    CanvasRenderer* renderer = canvasRenderer();
    if (!renderer) return;
    if (validRect)
        renderer->EnableClipping(clipRect);
    else
        renderer->DisableClipping();
}
}   // namespace GameUI
