/*
 * Draws the filled part of a rectangle. A straight fill is one narrower rectangle; a radial one is
 * split into one, two or four pieces, and each is cut by a hand that turns around one of its
 * corners. Positions and texture coordinates go through the same cuts, so the picture is cropped
 * and not squeezed. Rectangles are held here as the lower left and the upper right corner, not as
 * a corner and a size.
 */
#include "core/ui/graphics/ui_fill_mesh.h"
#include <numbers>

namespace GameUI {
std::span<const EnumText> EnumTexts(FillMethod) {
    static constexpr EnumText texts[] = {
        {"Horizontal", 0}, {"Vertical", 1}, {"Radial90", 2}, {"Radial180", 3}, {"Radial360", 4}};
    return texts;
}
FIELDS(UIFillMesh, FIELD_AS("method", method_), FIELD_AS("clockwise", clockwise_),
       FIELD_AS("origin", origin_), FIELD_AS("amount", amount_))

namespace {
float Lerp(float a, float b, float t) { return a + (b - a) * std::clamp(t, 0.f, 1.f); }

// Lower left, upper left, upper right, lower right.
using Corners = std::array<Vector2, 4>;
Corners CornersOf(const Vector4& r) { return {{{r.x, r.y}, {r.x, r.w}, {r.z, r.w}, {r.z, r.y}}}; }

// `part` is in fractions of `r`: {0.5, 0, 1, 1} of {0, 0, 8, 8} is the right half, {4, 0, 8, 8}.
Vector4 PartOf(const Vector4& r, const Vector4& part) {
    return {Lerp(r.x, r.z, part.x), Lerp(r.y, r.w, part.y), Lerp(r.x, r.z, part.z), Lerp(r.y, r.w, part.w)};
}

// Cuts a rectangle to the part that a clock hand has passed when it points in the given direction. The hand
// turns around one of the corners.
void Cut(Corners& p, float cos, float sin, bool invert, int corner) {
    const Vector2& pivot = p[corner];
    Vector2& next = p[(corner + 1) % 4];
    Vector2& across = p[(corner + 2) % 4];
    Vector2& last = p[(corner + 3) % 4];
    const bool wide = cos > sin, high = sin > cos;
    // Where the hand leaves the rectangle, as fractions of its width and height, so 45 degrees is
    // the diagonal even if the sides differ. At 30 degrees, y is 0.577 and x is 1. Around the
    // lower left corner, not inverted, this leaves (0, 0), twice (1, 0.577), and (1, 0): a
    // triangle below the hand.
    const float x = high ? cos / sin : 1, y = wide ? sin / cos : 1;
    const auto atX = [&] { return Lerp(pivot.x, across.x, x); };
    const auto atY = [&] { return Lerp(pivot.y, across.y, y); };
    // From an odd corner the next one lies along a horizontal edge, from an even one along a
    // vertical edge, so x and y swap roles.
    if (corner % 2) {
        if (high && invert) next.x = across.x = atX();
        if (wide && !invert) across.y = last.y = atY();
        if (invert)
            next.y = atY();
        else
            last.x = atX();
    } else {
        if (wide && !invert) next.y = across.y = atY();
        if (high && invert) across.x = last.x = atX();
        if (invert)
            last.y = atY();
        else
            next.x = atX();
    }
}
}   // namespace

struct UIFillMesh::Quad {
    Corners place, uv;

    Quad(const Vector4& bounds, const Vector4& outer, const Vector4& part = {0, 0, 1, 1})
        : place(CornersOf(PartOf(bounds, part))), uv(CornersOf(PartOf(outer, part))) {}

    bool RadialCut(float fill, bool clockwise, int corner) {   // false if nothing is left
        if (fill < 0.001f) return false;
        const bool invert = clockwise != bool(corner % 2);
        if (!invert && fill > 0.999f) return true;
        const float part = std::clamp(fill, 0.f, 1.f);
        // `fill` is a share of the angle, not of the area. Inverted, the part above the hand is
        // kept, so the hand starts at 90 degrees and sinks: a fill of 0.25 gives 67.5 degrees.
        const float angle = (invert ? 1 - part : part) * std::numbers::pi_v<float> / 2;
        Cut(place, std::cos(angle), std::sin(angle), invert, corner);
        Cut(uv, std::cos(angle), std::sin(angle), invert, corner);
        return true;
    }
};

void UIFillMesh::Add(VertexBuilder& to, const Quad& quad, const Color& color) {
    Vertex corners[4];
    for (std::size_t i = 0; i < 4; ++i) {
        corners[i].position = Vector3(quad.place[i]);
        corners[i].color = color;
        corners[i].uv0 = quad.uv[i];
    }
    to.AddQuad(corners);
    // The last piece added decides. For a horizontal bar from the left this is the lower end of
    // its moving edge.
    head_ = corners[3].position;
}

void UIFillMesh::Draw(VertexBuilder& toFill, const Vector4& bounds, const Vector4& outer,
                      const Color& color) {
    toFill.Clear();
    const float f = amount_;
    if (f < 0.001f) return;
    // A full radial fill also needs just one rectangle, without cuts.
    if (method_ <= FillMethod::Vertical || f >= 1) {
        const bool isFromEnd = origin_ == 1;
        // At 0.25 the part goes from 0 to 0.25, or from 0.75 to 1 if it begins at the far end.
        const float from = isFromEnd ? 1 - f : 0, to = isFromEnd ? 1 : f;
        Vector4 part{0, 0, 1, 1};
        if (method_ == FillMethod::Horizontal) part = {from, 0, to, 1};
        if (method_ == FillMethod::Vertical) part = {0, from, 1, to};
        return Add(toFill, {bounds, outer, part}, color);
    }
    const auto add = [&](const Vector4& part, float fill, int corner) {
        Quad quad(bounds, outer, part);
        if (quad.RadialCut(fill, clockwise_, corner)) Add(toFill, quad, color);
    };
    if (method_ == FillMethod::Radial90) add({0, 0, 1, 1}, f, origin_ & 3);
    if (method_ == FillMethod::Radial180)
        for (int side = 0; side < 2; ++side) {
            const bool isFirst = side == (origin_ > 1), upright = origin_ % 2 == 0;
            const Vector4 part = upright   ? isFirst ? Vector4{0, 0, 0.5f, 1} : Vector4{0.5f, 0, 1, 1}
                                   : isFirst ? Vector4{0, 0.5f, 1, 1}
                                           : Vector4{0, 0, 1, 0.5f};
            // At 0.75 clockwise the halves get 1.5 and 0.5: the first is whole, the second cut at
            // its diagonal. The corner is the one that touches the middle of the starting edge;
            // for origin 0 it is 3 in the left half and 0 in the right.
            add(part, 2 * f - float(clockwise_ ? side : 1 - side), (side + origin_ + 3) & 3);
        }
    if (method_ == FillMethod::Radial360)
        for (int i = 0; i < 4; ++i) {   // the quarters: lower left, upper left, upper right, lower right
            const float x = i < 2 ? 0 : 0.5f, y = i == 0 || i == 3 ? 0 : 0.5f;
            // The place of this quarter in clockwise order. At 0.375 from the bottom, the lower
            // left one gets 1.5 and is whole, the upper left one gets 0.5, and the others are
            // below 0 and left out. Each turns around the corner at the center.
            const int turn = (i + origin_) & 3;
            add({x, y, x + 0.5f, y + 0.5f}, 4 * f - float(clockwise_ ? turn : 3 - turn), (i + 2) & 3);
        }
}
}   // namespace GameUI
