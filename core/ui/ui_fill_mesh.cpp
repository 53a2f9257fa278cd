/*
 * Builds the quads of a partly filled graphic. A bar is one rectangle shortened along an axis; a
 * sweep is split into one, two or four parts, which are each swept around one of their own corners
 * by their share of the amount. Positions and texture coordinates go through the same cuts, so the
 * picture is cropped, not squeezed. The last corner drawn is shared by all instances and changes
 * with the next quad.
 */
#include "core/ui/ui_fill_mesh.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(FillMethod) {
    static constexpr EnumText texts[] = {
        {"Horizontal", 0}, {"Vertical", 1}, {"Radial90", 2}, {"Radial180", 3}, {"Radial360", 4}};
    return texts;
}
FIELDS(UIFillMesh, FIELD_AS("fillMethod", fillMethod_), FIELD_AS("fillClockwise", fillClockwise_),
       FIELD_AS("fillOrigin", fillOrigin_), FIELD_AS("fillAmount", fillAmount_))

namespace {
Vector3 lastCorner;
using Corners = std::array<Vector2, 4>;   // from the lower left one clockwise

// An area holds left, bottom, right and top, in this order.
Corners CornersOf(const Vector4& area) {
    return {{{area.x, area.y}, {area.x, area.w}, {area.z, area.w}, {area.z, area.y}}};
}
// The part of an area between two fractions of its sides.
Vector4 PartOf(const Vector4& area, const Vector2& from, const Vector2& to) {
    return {Lerp(area.x, area.z, from.x), Lerp(area.y, area.w, from.y), Lerp(area.x, area.z, to.x),
            Lerp(area.y, area.w, to.y)};
}

// Leaves of the quarter around `corner` what lies before the ray with that sine and cosine, or behind it.
void Cut(Corners& p, float cos, float sin, bool behind, std::size_t corner) {
    // `level` is the neighbour at the pivot's height, `upright` the one above or below it. Which
    // index that is alternates from corner to corner.
    const bool odd = corner % 2;
    const Vector2& pivot = p[corner];
    Vector2 &opposite = p[(corner + 2) % 4], &level = p[(corner + (odd ? 1 : 3)) % 4],
            &upright = p[(corner + (odd ? 3 : 1)) % 4];
    // The ray's angle counts from the level side, and 45 degrees always meets the opposite corner,
    // whatever the proportions. Behind the ray is the side towards `upright`. At 60 degrees,
    // `level` and `opposite` meet at 0.577 of the width, which makes the quad a triangle. The
    // larger of sine and cosine is the divisor, so it can't be zero within the quarter.
    if (behind) {
        if (sin > cos) level.x = opposite.x = Lerp(pivot.x, opposite.x, cos / sin);
        level.y = Lerp(pivot.y, opposite.y, sin > cos ? 1 : sin / cos);
    } else {
        if (cos > sin) upright.y = opposite.y = Lerp(pivot.y, opposite.y, sin / cos);
        upright.x = Lerp(pivot.x, opposite.x, cos > sin ? 1 : cos / sin);
    }
}

void AddCorners(VertexBuilder& to, const Corners& positions, const Corners& uvs, const Color& color) {
    Vertex quad[4];
    for (std::size_t i = 0; i < 4; ++i) {
        quad[i].position = positions[i];
        quad[i].uv0 = uvs[i];
        quad[i].color = color;
    }
    to.AddQuad(quad);
    lastCorner = positions[3];
}
// A part that is swept around one of its corners.
void AddSwept(VertexBuilder& to, const Vector4& bounds, const Vector4& uv, const Color& color, float amount,
              bool clockwise, int corner) {
    if (amount < 0.001f) return;
    // A clockwise sweep starts at the upright side for even corners and at the level side for odd
    // ones. Starting at the upright side, a quarter of the amount puts the ray at 67.5 degrees and
    // keeps what is behind it.
    const bool behind = clockwise != (corner % 2 == 1);
    Corners positions = CornersOf(bounds), uvs = CornersOf(uv);
    if (behind || amount <= 0.999f) {
        const float angle = (behind ? 1 - amount : amount) * 1.5707964f;
        for (Corners* corners : {&positions, &uvs})
            Cut(*corners, std::cos(angle), std::sin(angle), behind, std::size_t(corner));
    }
    AddCorners(to, positions, uvs, color);
}
}   // namespace

const Vector3& UIFillMesh::SetFxImgPos() { return lastCorner; }

void UIFillMesh::Draw(VertexBuilder& toFill, const Vector4& vertBound, const Vector4& outerUv,
                      const Color& color) {
    toFill.Clear();
    const float amount = fillAmount_;
    if (amount < 0.001f) return;
    const auto sweep = [&](const Vector2& from, const Vector2& to, float part, int corner) {
        AddSwept(toFill, PartOf(vertBound, from, to), PartOf(outerUv, from, to), color,
                 std::clamp(part, 0.f, 1.f), fillClockwise_, corner % 4);
    };
    Vector2 from{0, 0}, to{1, 1};
    if (fillMethod_ == FillMethod::Horizontal || fillMethod_ == FillMethod::Vertical) {
        const auto axis = fillMethod_ == FillMethod::Horizontal ? &Vector2::x : &Vector2::y;
        // An amount of 0.3 covers 0.7 to 1 from the far side, or 0 to 0.3 from the near one.
        if (fillOrigin_ == 1)
            from.*axis = 1 - amount;
        else
            to.*axis = amount;
    } else if (amount < 1) {
        const int origin = fillOrigin_ & 3;
        if (fillMethod_ == FillMethod::Radial90) sweep(from, to, amount, origin);
        if (fillMethod_ == FillMethod::Radial180)
            for (int side = 0; side < 2; ++side) {
                const bool first = side == (origin > 1);   // the left or the upper half
                // The half that comes first fills up before the other starts: clockwise, 0.75
                // gives 1.5, clamped to 1, for side 0 and 0.5 for side 1.
                const float part = 2 * amount - float(fillClockwise_ ? side : 1 - side);
                if (origin % 2 == 0)
                    sweep({first ? 0 : 0.5f, 0}, {first ? 0.5f : 1, 1}, part, side + origin + 3);
                else
                    sweep({0, first ? 0.5f : 0}, {1, first ? 1 : 0.5f}, part, side + origin + 3);
            }
        if (fillMethod_ == FillMethod::Radial360)
            for (int i = 0; i < 4; ++i) {
                // Quarters run clockwise from the lower left, and i + 2 is the corner of each that
                // lies at the centre. Clockwise from origin 0, an amount of 0.6 gives 2.4, 1.4,
                // 0.4 and -0.6: two full quarters, 40% of the upper right one, and nothing of the
                // last.
                const int turn = (i + origin) % 4;
                const float x = i < 2 ? 0 : 0.5f, y = i == 0 || i == 3 ? 0 : 0.5f;
                sweep({x, y}, {x + 0.5f, y + 0.5f}, 4 * amount - float(fillClockwise_ ? turn : 3 - turn),
                      i + 2);
            }
        // A full sweep doesn't get here; it is drawn below as a single quad, like a bar.
        return;
    }
    AddCorners(toFill, CornersOf(PartOf(vertBound, from, to)), CornersOf(PartOf(outerUv, from, to)), color);
}
}   // namespace GameUI
