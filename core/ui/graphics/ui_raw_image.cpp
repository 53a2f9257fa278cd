/*
 * Fills the graphic's rectangle with the part of the texture that uvRect_ selects, and has mesh
 * and material renewed when the texture changes.
 */
#include "core/ui/graphics/ui_raw_image.h"

namespace GameUI {
FIELDS_ON(UIRawImage, UIMaskableGraphic, FIELD_AS("texture", picture_), FIELD_AS("uvRect", uvRect_))

void UIRawImage::OnPicture() {
    SetVerticesDirty();
    SetMaterialDirty();
}

Ref<Texture> UIRawImage::mainTexture() const { return texture() ? texture() : materialTexture(); }

void UIRawImage::SetNativeSize() {
    const Ref<Texture> shown = mainTexture();
    RectObject& rect = rectTransform();
    // With both anchors at one point, the size delta is the full size: a texture 512 wide with
    // uvRect_.w = 0.5 gives 256.
    rect.SetAnchors(rect.AnchorMin(), rect.AnchorMin());
    rect.SetSizeDelta({std::nearbyint(float(shown->Width()) * uvRect_.w),
                       std::nearbyint(float(shown->Height()) * uvRect_.h)});
}

void UIRawImage::OnPopulateMesh(VertexBuilder& toFill) {
    toFill.Clear();
    if (!Visiable() || !texture()) return;
    AddArea(toFill, BoundsOf(GetPixelAdjustedRect()), BoundsOf(uvRect_));
}
}   // namespace GameUI
