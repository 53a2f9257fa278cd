/*
 * Turns a graphic into a mask by changing its material. GetModifiedMaterial returns one that marks
 * the graphic's area in the stencil buffer, and SetMaterials gives the renderer a second one that
 * restores the outer marks after the content. OnShow and OnHide mark the graphic's material dirty,
 * so that it is asked for again. Both stencil materials are held until others replace them or the
 * mask is hidden.
 */
#include "core/ui/graphics/ui_mask.h"
#include "base/log.h"
#include "core/ui/graphics/ui_mask_utilities.h"

namespace GameUI {
FIELDS(UIMask, FIELD_AS("showMaskGraphic", showMaskGraphic_))

Ref<Material> UIMask::GetModifiedMaterial(const Ref<Material>& baseMaterial) {
    if (!MaskEnabled()) return baseMaterial;
    const int depth = UIMaskUtilities::GetStencilDepth(Owner());
    // The marks have eight bits, enough for depths 0 to 7.
    if (depth >= maxDepth) {
        EngineError("{0} is nested in too many masks and doesn't clip anything", GetPath(Owner()));
        return baseMaterial;
    }
    // Each depth has its own bit; the lower bits belong to the masks around it.
    const auto bit = std::uint8_t(1 << depth), outerBits = std::uint8_t(bit - 1),
               all = std::uint8_t(bit | outerBits);
    // With 0 no color channel is written: the mask marks its area without being seen.
    const std::uint8_t colors = showMaskGraphic_ ? 15 : 0;
    // At depth 2, bit is 4, outerBits is 3 and all is 7: where the outer bits equal 3, the mask
    // writes 7, and the closing material writes 3 again. At depth 0 there are no outer marks to
    // compare with.
    if (depth == 0)
        SetMaterials(
            Material::WithStencil(baseMaterial,
                                  {.reference = 1, .pass = StencilOp::Replace, .colorMask = colors}),
            Material::WithStencil(baseMaterial, {.reference = 1, .pass = StencilOp::Zero, .colorMask = 0}));
    else
        SetMaterials(Material::WithStencil(baseMaterial,
                                           {all, outerBits, all, StencilOp::Replace, Compare::Equal, colors}),
                     Material::WithStencil(
                         baseMaterial, {outerBits, outerBits, all, StencilOp::Replace, Compare::Equal, 0}));
    return maskMaterial_;
}

void UIMask::SetMaterials(const Ref<Material>& mask, const Ref<Material>& unmask) {
    Material::ReleaseStencil(std::exchange(maskMaterial_, mask));
    Material::ReleaseStencil(std::exchange(unmaskMaterial_, unmask));
    // Hiding passes null here, so the renderer no longer holds a closing material.
    if (graphic_)
        if (CanvasRenderer* renderer = graphic_->canvasRenderer()) renderer->SetClosingMaterial(unmask);
}

void UIMask::OnInit(UIComponent& host) {
    UIToolComponent::OnInit(host);
    graphic_ = dynamic_cast<UIGraphic*>(&host);
}

void UIMask::OnShow() {
    UIToolComponent::OnShow();
    if (graphic_) graphic_->SetMaterialDirty();
}

void UIMask::OnHide() {
    UIToolComponent::OnHide();
    if (graphic_) graphic_->SetMaterialDirty();
    SetMaterials(nullptr, nullptr);
}
}   // namespace GameUI
