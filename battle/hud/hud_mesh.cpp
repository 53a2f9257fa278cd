/*
 * Turns images, lines, rings and texts into textured quads of one mesh. Most shapes compute four
 * corners and pass through Draw to Add, while DrawRound and WriteLine fill their quads themselves.
 * currentTexture_ belongs to the whole mesh, and Use must run before an image's texture
 * coordinates are computed, as these depend on that texture's size.
 */
#include "battle/hud/hud_mesh.h"
#include <cmath>
#include <numbers>

void HudMesh::Use(const Ref<Texture>& texture) {
    if (currentTexture_ != texture) SetMainTex(currentTexture_ = texture);
}

void HudMesh::Add(const Corners& place, const Sprite& sprite, const Rect& area, const Color& tint) {
    Use(sprite.texture);
    SetColorBy(BuildQuad_Corner(place, currentTexture_->Width(), currentTexture_->Height(), area, 1), tint);
}

void HudMesh::Draw(const Corners& place, const Sprite& sprite, const Color& tint) {
    Add(place, sprite, sprite.area, tint);
}

void HudMesh::DrawPart(const Rect& place, const Sprite& sprite, const Vector2& part) {
    // Place and image area shrink by the same factors, so the image is cut, not squeezed: with
    // part {0.25, 1}, a 64 by 8 bar is drawn 16 wide with the left quarter of its image.
    const Rect& all = sprite.area;
    Add(CornersOf({place.x, place.y, place.w * part.x, place.h * part.y}), sprite,
        {all.x, all.y, all.w * part.x, all.h * part.y}, {});
}

void HudMesh::DrawRotated(const Rect& place, const Sprite& sprite, float angle) {
    const Vector2 middle{place.x + place.w / 2, place.y + place.h / 2};
    // Half the width and half the height as rotated vectors; adding and subtracting them turns the
    // image about its centre without changing its size.
    const Vector2 along = Vector2{std::cos(angle), std::sin(angle)} * (place.w / 2),
                  up = Vector2{-std::sin(angle), std::cos(angle)} * (place.h / 2);
    Draw(Corners{middle - along - up, middle - along + up, middle + along + up, middle + along - up}, sprite);
}

void HudMesh::DrawRound(const Rect& place, const Sprite& sprite) {
    static const auto edge = [] {   // a circle of width 1, in 12 segments
        std::array<Vector2, 13> points;
        for (std::size_t i = 0; i < points.size(); ++i) {
            const float angle = float(i) * std::numbers::pi_v<float> / 6;
            points[i] = Vector2{std::cos(angle), std::sin(angle)} * 0.5f + Vector2{0.5f, 0.5f};
        }
        return points;
    }();
    Use(sprite.texture);
    const Rect& area = sprite.area;
    const auto w = float(currentTexture_->Width()), h = float(currentTexture_->Height());
    // Each quad spans the centre and three neighbouring edge points, so 6 quads cover the 12
    // segments. The 13th point repeats the first and closes the circle.
    for (std::size_t i = 0; i + 2 < edge.size(); i += 2) {
        const Vector2 parts[] = {{0.5f, 0.5f}, edge[i], edge[i + 1], edge[i + 2]};
        const std::span<Vertex, 4> corners = Quad(Append());
        for (std::size_t c = 0; c < 4; ++c) {
            // The same fraction places the corner and picks the spot in the image, which is thus
            // cropped without distortion.
            const Vector2& at = parts[c];
            corners[c].position = {ScreenPosToX(place.x + place.w * at.x),
                                   ScreenPosToY(place.y + place.h * at.y), 1};
            corners[c].uv0 = {(area.x + area.w * at.x) / w, (area.y + area.h * at.y) / h};
        }
    }
}

void HudMesh::DrawLine(const Vector2& from, const Vector2& to, float halfWidth, const Sprite& sprite,
                       const Color& tint) {
    const Vector2 along = (to - from).Normalized(), aside = Vector2{-along.y, along.x} * halfWidth;
    Draw(Corners{from - aside, from + aside, to + aside, to - aside}, sprite, tint);
}

void HudMesh::DrawRing(const Rect& place, const Sprite& sprite, float width, float part) {
    static constexpr int pieces = 24;   // for a full ring
    const Vector2 middle = place.Center();
    const float radius = place.w / 2, innerRadius = radius - width;
    const auto at = [&](float turn) {
        const float angle = turn * 2 * std::numbers::pi_v<float>;
        // Sine for x and cosine for y put turn 0 at the top and run clockwise.
        return Vector2{std::sin(angle), std::cos(angle)};
    };
    // A part of 0.3 needs 7.2 pieces, so 8 are drawn, the last cut short at 0.3 of a turn. Each
    // piece shows the whole image.
    for (int i = 0; float(i) < part * pieces; ++i) {
        const Vector2 from = at(float(i) / pieces), to = at(std::min(float(i + 1) / pieces, part));
        Draw(Corners{middle + from * innerRadius, middle + from * radius, middle + to * radius,
                     middle + to * innerRadius},
             sprite);
    }
}

float HudMesh::WidthOf(const Font& font, std::string_view text, float size) {
    float width = 0;
    while (!text.empty()) width += font.Advance(TakeCharacter(text), FontStyle::Normal) * size;
    return width;
}

void HudMesh::WriteLine(Font& font, std::string_view text, int size, Vector2 pen, const Color& color) {
    while (!text.empty()) {
        const Font::Glyph& glyph = font.Get(TakeCharacter(text), size);
        const Vector4& uv = glyph.uv;   // left, bottom, right, top
        // A glyph without a box, such as a space, just moves the pen.
        if (glyph.box.w > 0)
            BuildQuad_Alter({pen.x + glyph.box.x, pen.y + glyph.box.y, glyph.box.w, glyph.box.h},
                            Corners{{{uv.x, uv.y}, {uv.x, uv.w}, {uv.z, uv.w}, {uv.z, uv.y}}}, color);
        pen.x += glyph.advance;
    }
}

void HudMesh::Write(Font& font, std::string_view text, float size, const Vector2& middle,
                    const Color& color) {
    static constexpr Color rim{0, 0, 0, 0.7f};
    static constexpr Vector2 around[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}};
    const int height = int(std::lround(size));
    if (height < 1 || text.empty()) return;
    Use(font.GlyphTexture());
    // Starting on whole pixels keeps the letters sharp.
    const Vector2 pen{std::round(middle.x - WidthOf(font, text, float(height)) / 2), std::round(middle.y)};
    // Four copies, each one pixel off, form the outline and go first so that the text covers them.
    // Ten visible letters therefore take 50 quads.
    for (const Vector2& off : around) WriteLine(font, text, height, pen + off, rim);
    WriteLine(font, text, height, pen, color);
}
