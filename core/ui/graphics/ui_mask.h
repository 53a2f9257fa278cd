#pragma once
#include "core/ui/graphics/ui_graphic.h"

namespace GameUI {
// Shows what is inside its graphic only where the graphic itself is drawn, such as a portrait in a round
// frame. Up to eight masks can be nested.
class UIMask : public UIToolComponent, public IUIMaterialModifier {
public:
    HAS_FIELDS;
    static constexpr int maxDepth = 8;

    bool showMaskGraphic() const { return showMaskGraphic_; }
    UIGraphic* graphic() const { return graphic_.get(); }
    bool MaskEnabled() const { return ActiveAndEnabled() && graphic_; }
    Ref<Material> GetModifiedMaterial(const Ref<Material>& baseMaterial) override;

    void OnInit(UIComponent& host) override;
    void OnShow() override;
    void OnHide() override;

private:
    // The material that marks the graphic's area in the stencil buffer, and the one that clears the marks
    // after everything inside it.
    void SetMaterials(const Ref<Material>& mask, const Ref<Material>& unmask);

    Weak<UIGraphic> graphic_;
    Ref<Material> maskMaterial_, unmaskMaterial_;
    bool showMaskGraphic_ = true;
};
}   // namespace GameUI
