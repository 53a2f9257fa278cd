#pragma once
#include "engine/render/canvas.h"

namespace GameUI {
class UIMaskableGraphic;
class UIRectMask2D;

// Which masks above an object count for it.
struct UIMaskUtilities {
    // How many stencil masks limit it, below the canvas where their counting begins.
    static int GetStencilDepth(const SceneObject& object);
    static UIRectMask2D* GetRectMaskForClippable(const UIMaskableGraphic& clippable);
    // The mask and those it stands in, from the outermost inward.
    static void GetRectMasksForClip(const UIRectMask2D& clipper, std::vector<Ref<UIRectMask2D>>& masks);
};

struct UIClipping {
    // What all these masks leave; not valid when that is nothing.
    static Rect FindCullAndClipWorldRect(const std::vector<Ref<UIRectMask2D>>& masks, bool& validRect);
    static Rect RectIntersect(const Rect& a, const Rect& b);
    // The rectangle in the canvas's space; all zero without a canvas.
    static Rect GetCanvasRect(const RectObject& rect, const Canvas* canvas);
    static Rect Turned(const Rect& rect);   // one of a negative size the right way round
};
}   // namespace GameUI
