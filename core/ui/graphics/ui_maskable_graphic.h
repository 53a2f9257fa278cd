#pragma once
#include "core/ui/graphics/ui_graphic.h"

namespace GameUI {
class UIMask;
class UIRectMask2D;

// A graphic that masks around it limit: UIMask to where the mask itself is drawn, UIRectMask2D to a
// rectangle.
class UIMaskableGraphic : public UIGraphic, public IUIMaterialModifier {
public:
    HAS_FIELDS;

    bool maskable() const { return maskable_; }
    Multicast<bool> onCullStateChanged;   // it came into sight, or went out of it
    Weak<UIMask> m_HasUIMask;   // one that draws with this very graphic, which it then doesn't limit

    Ref<Material> GetModifiedMaterial(const Ref<Material>& baseMaterial) override;
    void RecalculateMasking();   // masks above have changed

    // A rectangle mask shows what lies in its rectangle, in the space of the outermost canvas; one that isn't
    // valid shows nothing.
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
