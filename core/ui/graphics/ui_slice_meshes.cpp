/*
 * Divides a picture into a grid in which some strips keep their size and the others stretch. For
 * each axis, Draw makes a list of cuts that pair a fraction of the picture with a place in the
 * rectangle, and AddCells draws a quad between neighboring cuts. Four cuts per axis make 9 cells,
 * eight make 49. In the strips that keep their size, one pixel of the picture takes one unit of
 * the rectangle.
 */
#include "core/ui/graphics/ui_slice_meshes.h"

namespace GameUI {
FIELDS(UISlice9Mesh, FIELD_AS("border", border_))
FIELDS(UISlice49Mesh, FIELD_AS("borderOuter", borderOuter_), FIELD_AS("borderMiddle", borderMiddle_),
       FIELD_AS("borderInner", borderInner_), FIELD_AS("innerRect", innerRect_))

namespace {
// A cut along one axis: where it is in the picture, as a fraction, and where in the rectangle.
struct Cut {
    float part, place;
};

// Both axes need the same number of cuts, in ascending order: they are joined as they come,
// without sorting.
template <std::size_t N>
void AddCells(VertexBuilder& to, const Vector4& uv, const Color32& color, const std::array<Cut, N>& x,
              const std::array<Cut, N>& y) {
    to.Clear();
    const auto uvAt = [&](std::size_t i, std::size_t j) {
        return Vector2{uv.x + (uv.z - uv.x) * x[i].part, uv.y + (uv.w - uv.y) * y[j].part};
    };
    for (std::size_t i = 0; i + 1 < N; ++i)
        for (std::size_t j = 0; j + 1 < N; ++j)
            to.AddQuad({x[i].place, y[j].place}, {x[i + 1].place, y[j + 1].place}, color, uvAt(i, j),
                       uvAt(i + 1, j + 1));
}

Vector2 PictureSize(const UIGraphic* graphic) {
    const Ref<Texture> texture = graphic ? graphic->mainTexture() : nullptr;
    // Without a texture, a size of 100 by 100 still gives the borders a width: a fraction of 0.1
    // becomes 10 units.
    return texture ? Vector2{float(texture->Width()), float(texture->Height())} : Vector2{100, 100};
}
}   // namespace

void UISlice9Mesh::Draw(VertexBuilder& toFill, const Vector4& vertBound, const Vector4& outerUv,
                        const Color& color) {
    // Borders are measured from the nearer end. For a picture 100 wide, a border area from 0.2 to
    // 0.7 and a rectangle from 0 to 300, the cuts are at 0, 20, 270 and 300: the sides keep 20 and
    // 30, and the middle grows from 50 to 250.
    const auto cuts = [](float from, float to, float first, float last, float size) {
        return std::array<Cut, 4>{
            {{0, from}, {first, from + size * first}, {last, to - size * (1 - last)}, {1, to}}};
    };
    const Vector2 size = PictureSize(graphic());
    AddCells(toFill, outerUv, color, cuts(vertBound.x, vertBound.z, border_.x, border_.Right(), size.x),
             cuts(vertBound.y, vertBound.w, border_.y, border_.Top(), size.y));
}

void UISlice49Mesh::Draw(VertexBuilder& toFill, const Vector4& vertBound, const Vector4& outerUv,
                         const Color& color) {
    struct Side {   // where a rectangle begins and ends along the axis
        float from, to;
    };
    // The window's frame lies inside the window's edges. With size 100, a rectangle from 0 to 400,
    // outer 0.1 to 0.9, middle 0.3 to 0.7, inner 0.4 to 0.6 and a window from 150 to 250, the
    // places are 0, 10, 150, 160, 240, 250, 390 and 400. Both frames stay 10 wide, while the
    // strips between them stretch from 20 to 140.
    const auto cuts = [](const Side& all, const Side& outer, const Side& middle, const Side& inner,
                         const Side& window, float size) {
        return std::array<Cut, 8>{{{0, all.from},
                                   {outer.from, all.from + size * outer.from},
                                   {middle.from, all.from + window.from},
                                   {inner.from, all.from + window.from + size * (inner.from - middle.from)},
                                   {inner.to, all.from + window.to - size * (middle.to - inner.to)},
                                   {middle.to, all.from + window.to},
                                   {outer.to, all.to - size * (1 - outer.to)},
                                   {1, all.to}}};
    };
    const auto x = [](const Rect& r) { return Side{r.x, r.Right()}; };
    const auto y = [](const Rect& r) { return Side{r.y, r.Top()}; };
    const Vector2 size = PictureSize(graphic());
    AddCells(toFill, outerUv, color,
             cuts({vertBound.x, vertBound.z}, x(borderOuter_), x(borderMiddle_), x(borderInner_),
                  x(innerRect_), size.x),
             cuts({vertBound.y, vertBound.w}, y(borderOuter_), y(borderMiddle_), y(borderInner_),
                  y(innerRect_), size.y));
}
}   // namespace GameUI
