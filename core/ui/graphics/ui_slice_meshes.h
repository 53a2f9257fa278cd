#pragma once
#include "core/ui/graphics/ui_mesh_tool.h"

namespace GameUI {
// Not used yet: layouts have images of the type Sliced.
// Stretches the middle of its graphic's picture, and keeps the size of the border. Borders here are given as
// fractions of the picture: x, y, width and height of the area within them.
class UISlice9Mesh : public UIMeshTool {
public:
    HAS_FIELDS;
    void Draw(VertexBuilder& toFill, const Vector4& vertBound, const Vector4& outerUv,
              const Color& color) override;

private:
    Rect border_{0, 0, 1, 1};
};

// Draws a cover with a window in it, for cropping a photo or scanning a code. The outer frame keeps its size
// along the edges, and the window's frame around the window; everything else is stretched.
class UISlice49Mesh : public UIMeshTool {
public:
    HAS_FIELDS;
    const Rect& InnerRect() const { return innerRect_; }   // the window, from the lower left corner
    void SetInnerRect(const Rect& window) { Set(innerRect_, window); }
    void Draw(VertexBuilder& toFill, const Vector4& vertBound, const Vector4& outerUv,
              const Color& color) override;

private:
    // The areas within the outer frame, around the window's frame, and within the window's frame.
    Rect borderOuter_{0, 0, 1, 1}, borderMiddle_{0, 0, 1, 1}, borderInner_{0, 0, 1, 1};
    Rect innerRect_;
};
}   // namespace GameUI
