#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/graphics/ui_mesh_tool.h"

namespace GameUI {
enum class FillMethod : int { Horizontal, Vertical, Radial90, Radial180, Radial360 };
std::span<const EnumText> EnumTexts(FillMethod);

// Shows only a part of its graphic: for progress bars, charge bars and skills on cooldown. The part is cut
// off straight, or is a wedge around a corner, the middle of an edge, or the center.
//
//     UIImage Bar sprite=ui/white
//         + UIFillMesh method=Horizontal
class UIFillMesh final : public UIMeshTool, public IUIFillMesh {
public:
    HAS_FIELDS;

    float FillAmount() const override { return amount_; }
    void SetFillAmount(float amount) override { Set(amount_, std::min(amount, 1.f)); }
    FillMethod fillMethod() const { return method_; }
    void SetFillMethod(FillMethod method) { Set(method_, method); }
    bool FillClockwise() const { return clockwise_; }
    void SetFillClockwise(bool clockwise) { Set(clockwise_, clockwise); }
    // Where the part begins. Horizontal: at the left or the right edge; Vertical: at the lower or the upper
    // edge. Radial90 turns around the lower left, upper left, upper right or lower right corner; Radial180
    // around the middle of the lower, left, upper or right edge; Radial360 begins at the bottom, right, top
    // or left.
    int FillOrigin() const { return origin_; }
    void SetFillOrigin(int origin) { Set(origin_, origin); }

    Vector3 SetFxImgPos() const { return head_; }   // where the part ends, for a glow that moves with it

    void Draw(VertexBuilder& toFill, const Vector4& vertBound, const Vector4& outerUv,
              const Color& color) override;

private:
    struct Quad;
    void Add(VertexBuilder& to, const Quad& quad, const Color& color);

    FillMethod method_ = FillMethod::Radial360;
    bool clockwise_ = true;
    int origin_ = 0;
    float amount_ = 1;
    Vector3 head_;
};
}   // namespace GameUI
