#pragma once
#include "core/ui/graphics/ui_base_mesh.h"
#include "engine/text/font.h"

// Pictures and texts over the battle that are written anew in each frame, and drawn at once: all bars of
// heroes, all marks of the minimap. Its pictures lie on one texture. Places are pixels, from the screen's
// lower left corner.
//
//     mesh.BeginDraw();
//     mesh.Draw({100, 80, 64, 8}, *green);
//     mesh.EndDraw();
class HudMesh : public UIColorMesh {
public:
    using UIColorMesh::UIColorMesh;

    void BeginDraw() {
        Reset();
        rebuilds_ = Font::Rebuilds();
    }
    void EndDraw() {
        if (rebuilds_ != Font::Rebuilds())
            Reset();   // its letters lay elsewhere: they are back in the next frame
        UIColorMesh::EndDraw();
    }
    void Draw(const Corners& place, const Sprite& sprite, const Color& tint = {});
    void Draw(const Rect& place, const Sprite& sprite, const Color& tint = {}) {
        Draw(CornersOf(place), sprite, tint);
    }
    // Draws only so much of the picture, from its lower left corner: `place` is that of the whole.
    void DrawPart(const Rect& place, const Sprite& sprite, const Vector2& part);
    // Turned to the left by so many radians.
    void DrawTurned(const Rect& place, const Sprite& sprite, float angle);
    // What a circle cuts out of it.
    void DrawRound(const Rect& place, const Sprite& sprite);
    // The picture is stretched from one point to the other.
    void DrawLine(const Vector2& from, const Vector2& to, float halfWidth, const Sprite& sprite,
                  const Color& tint = {});
    // The first part of a ring, from its top clockwise.
    void DrawRing(const Rect& place, const Sprite& sprite, float width, float part);
    // A line of text with a dark rim; `middle` lies on its baseline. Letters are `size` pixels high.
    void Write(Font& font, std::string_view text, float size, const Vector2& middle, const Color& color = {});
    static float WidthOf(const Font& font, std::string_view text, float size);

private:
    void Use(const Ref<Texture>& texture);
    void Line(Font& font, std::string_view text, int size, Vector2 pen, const Color& color);
    void Add(const Corners& place, const Sprite& sprite, const Rect& area, const Color& tint);
    Ref<Texture> drawn_;
    std::uint32_t rebuilds_ = 0;
};
