#pragma once
#include "engine/render/canvas.h"

namespace GameUI {
class UIMaskableGraphic;
class UIRectMask2D;

// Finds the masks that apply to an object.
struct UIMaskUtilities {
    // The number of stencil masks that apply to an object, starting from its canvas.
    static int GetStencilDepth(const SceneObject& object);
    static UIRectMask2D* GetRectMaskForClippable(const UIMaskableGraphic& clippable);
    // The mask and the masks around it, outermost first.
    static void GetRectMasksForClip(const UIRectMask2D& clipper, std::vector<Ref<UIRectMask2D>>& masks);
};

struct UIClipping {
    // The area that all the masks leave visible; `validRect` is false if there is none.
    static Rect FindCullAndClipWorldRect(const std::vector<Ref<UIRectMask2D>>& masks, bool& validRect);
    static Rect RectIntersect(const Rect& a, const Rect& b);
    // The rectangle in canvas space; all zeros without a canvas.
    static Rect GetCanvasRect(const RectObject& rect, const Canvas* canvas);
    static Rect WithPositiveSize(const Rect& rect);
};
}   // namespace GameUI
