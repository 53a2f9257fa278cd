#pragma once
#include "core/ui/graphics/ui_base_mesh.h"
#include "engine/text/font.h"

// Images and texts on top of the battle, rebuilt every frame and drawn together: all bars of heroes, all
// marks of the minimap. All images must be in the same texture. Positions are in pixels from the lower left
// corner of the screen.
//
//     mesh.BeginDraw();
//     mesh.Draw({100, 80, 64, 8}, *green);
//     mesh.EndDraw();
class HudMesh : public UIColorMesh {
public:
    using UIColorMesh::UIColorMesh;

    void BeginDraw() {
        Reset();
        rebuildCount_ = Font::RebuildCount();
    }

    void EndDraw() {
        // When the font texture has changed, texts return in the next frame.
        if (rebuildCount_ != Font::RebuildCount()) Reset();
        UIColorMesh::EndDraw();
    }

    void Draw(const Corners& place, const Sprite& sprite, const Color& tint = {});

    void Draw(const Rect& place, const Sprite& sprite, const Color& tint = {}) {
        Draw(CornersOf(place), sprite, tint);
    }

    // Draws only a part of the image, starting at its lower left corner; `place` is the area of the whole
    // image.
    void DrawPart(const Rect& place, const Sprite& sprite, const Vector2& part);
    // Rotated counterclockwise; `angle` is in radians.
    void DrawRotated(const Rect& place, const Sprite& sprite, float angle);
    // Cropped to a circle.
    void DrawRound(const Rect& place, const Sprite& sprite);
    // Stretches the image between two points.
    void DrawLine(const Vector2& from, const Vector2& to, float halfWidth, const Sprite& sprite,
                  const Color& tint = {});
    // Draws the first part of a ring, clockwise from the top.
    void DrawRing(const Rect& place, const Sprite& sprite, float width, float part);
    // Writes a line of text with a dark outline; `middle` is on its baseline, `size` the height of letters in
    // pixels.
    void Write(Font& font, std::string_view text, float size, const Vector2& middle, const Color& color = {});
    static float WidthOf(const Font& font, std::string_view text, float size);

private:
    void Use(const Ref<Texture>& texture);
    void WriteLine(Font& font, std::string_view text, int size, Vector2 pen, const Color& color);
    void Add(const Corners& place, const Sprite& sprite, const Rect& area, const Color& tint);
    Ref<Texture> currentTexture_;
    std::uint32_t rebuildCount_ = 0;
};
