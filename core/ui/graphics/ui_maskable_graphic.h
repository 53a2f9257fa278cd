#pragma once
#include "core/ui/graphics/ui_graphic.h"

namespace GameUI {
class UIMask;
class UIRectMask2D;

// A graphic that masks can limit: UIMask to the mask's own shape, UIRectMask2D to a rectangle.
class UIMaskableGraphic : public UIGraphic, public IUIMaterialModifier {
public:
    HAS_FIELDS;

    bool maskable() const { return maskable_; }
    Multicast<bool> onCullStateChanged;   // whether a rectangle mask now hides it completely
    Weak<UIMask> m_HasUIMask;             // a mask that uses this graphic itself, and doesn't limit it

    Ref<Material> GetModifiedMaterial(const Ref<Material>& baseMaterial) override;
    void RecalculateMasking();   // called when masks above it have changed

    // Set by a rectangle mask: the visible area in the space of the outermost canvas. If it isn't valid, Cull
    // hides the graphic, and SetClipRect ends the clipping.
    virtual void Cull(const Rect& clipRect, bool validRect);
    virtual void SetClipRect(const Rect& clipRect, bool validRect);

    void WhenParentChanged() override;
    void WhenDestroyed() override;

protected:
    void OnStart() override;
    void OnShow() override;
    void OnDispose() override;

private:
    void UpdateClipParent();
    void LeaveClipParent();
    void UpdateCull(bool cull);

    Ref<Material> maskMaterial_;
    Weak<UIRectMask2D> parentMask_;
    int stencilValue_ = 0;
    bool shouldRecalculateStencil_ = true;
    bool maskable_ = true;
};
}   // namespace GameUI
