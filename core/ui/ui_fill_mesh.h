#pragma once
#include "core/ui/ui_image.h"

namespace GameUI {
enum class FillMethod : int { Horizontal, Vertical, Radial90, Radial180, Radial360 };
std::span<const EnumText> EnumTexts(FillMethod);

// Shows only a part of its graphic: a bar from one side, or a sweep around a corner, a side's middle or the
// centre.
//
//     UIImage Progress sprite=ui/white
//         + UIFillMesh fillMethod=Horizontal fillAmount=0.3
class UIFillMesh : public UIToolComponent, public IUIFillMesh, public IUIGraphicMesh {
public:
    HAS_FIELDS;

    float FillAmount() const override { return fillAmount_; }
    void SetFillAmount(float amount) override { Change(fillAmount_, std::min(amount, 1.f)); }
    FillMethod fillMethod() const { return fillMethod_; }
    void SetFillMethod(FillMethod method) { Change(fillMethod_, method); }
    bool FillClockwise() const { return fillClockwise_; }
    void SetFillClockwise(bool clockwise) { Change(fillClockwise_, clockwise); }
    // Bars: 0 from the left or bottom, 1 from the other side. Around a corner: from the lower left one
    // clockwise; a side's middle: from the lower side clockwise; the centre: bottom, right, top, left.
    int FillOrigin() const { return fillOrigin_; }
    void SetFillOrigin(int origin) { Change(fillOrigin_, origin); }

    // The corner that any of them drew last. Of a bar from the left: where its lower side ends.
    static const Vector3& SetFxImgPos();

    void Draw(VertexBuilder& toFill, const Vector4& vertBound, const Vector4& outerUv,
              const Color& color) override;

private:
    template <class T> void Change(T& field, const T& value) {
        field = value;
        if (auto* graphic = dynamic_cast<UIGraphic*>(GetUiComponent())) graphic->SetVerticesDirty();
    }

    FillMethod fillMethod_ = FillMethod::Radial360;
    bool fillClockwise_ = true;
    int fillOrigin_ = 0;
    float fillAmount_ = 1;
};
}   // namespace GameUI
