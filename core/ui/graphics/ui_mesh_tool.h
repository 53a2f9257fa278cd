#pragma once
#include "core/ui/graphics/ui_graphic.h"

namespace GameUI {
// Base class of tools that give their graphic a shape other than a rectangle.
class UIMeshTool : public UIToolComponent, public IUIGraphicMesh {
public:
    void OnInit(UIComponent& host) override {
        UIToolComponent::OnInit(host);
        graphic_ = dynamic_cast<UIGraphic*>(&host);
    }

    void SetDirty() {
        if (graphic_) graphic_->SetVerticesDirty();
    }

protected:
    UIGraphic* graphic() const { return graphic_.get(); }

    template <class T> void Set(T& field, const T& value) {
        field = value;
        SetDirty();
    }

private:
    Weak<UIGraphic> graphic_;
};
}   // namespace GameUI
