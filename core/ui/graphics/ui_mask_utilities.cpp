/*
 * Finds the masks that affect an object by looking upwards from it, and does the arithmetic on
 * their rectangles. A canvas with its own sorting order ends a mask's reach, both for the stencil
 * depth and for rectangle masks. GetRectMasksForClip collects the masks for a clipper, and
 * FindCullAndClipWorldRect intersects their rectangles; an invalid result means that no area is
 * left to draw in.
 */
#include "core/ui/graphics/ui_mask_utilities.h"
#include "core/ui/above.h"
#include "core/ui/graphics/ui_mask.h"
#include "core/ui/graphics/ui_rect_mask_2d.h"

namespace GameUI {
namespace {
bool IsDescendantOrSelf(const SceneObject& parent, const SceneObject& child) {
    return &parent == &child || child.IsBelow(parent);
}

// Whether a canvas with its own sorting order between them keeps the mask from affecting the object.
bool IsCutOff(const SceneObject& object, const SceneObject& mask) {
    // Canvases on the mask's own object or above it don't count, because the mask is sorted along
    // with the object there.
    return FindAbove<Canvas>(object, [&](const Canvas& canvas) {
               return canvas.overrideSorting && !IsDescendantOrSelf(canvas.Owner(), mask);
           }) != nullptr;
}

const SceneObject* FindRootSortOverrideCanvas(const SceneObject& start) {
    const Canvas* outermost = nullptr;
    // The condition notes each canvas it is asked about, so outermost holds the last one if none
    // has its own sorting.
    const Canvas* found = FindAbove<Canvas>(start, [&](const Canvas& canvas) {
        outermost = &canvas;
        return canvas.overrideSorting;
    });
    if (!found) found = outermost;
    return found ? &found->Owner() : nullptr;
}

// MaskEnabled comes before the look at the graphic because it also makes sure that there is one. A
// mask whose graphic isn't visible doesn't count.
bool IsMask(const SceneObject& object) {
    for (const Ref<Component>& c : object.Components())
        if (const auto* mask = dynamic_cast<const UIMask*>(c.get());
            mask && c && mask->MaskEnabled() && mask->graphic()->Visiable())
            return true;
    return false;
}
}   // namespace

int UIMaskUtilities::GetStencilDepth(const SceneObject& object) {
    const SceneObject* const stopAfter = FindRootSortOverrideCanvas(object);
    int depth = 0;
    // Counts the masks above the object, not its own, up to and including the object with the
    // canvas. If the object itself has that canvas, the depth is 0; without a canvas the walk ends
    // at the root.
    for (const SceneObject* o = &object; o != stopAfter && (o = o->Parent());) depth += IsMask(*o);
    return depth;
}

UIRectMask2D* UIMaskUtilities::GetRectMaskForClippable(const UIMaskableGraphic& clippable) {
    const SceneObject& object = clippable.Owner();
    UIRectMask2D* const mask = FindAbove<UIRectMask2D>(
        object, [&](const UIRectMask2D& m) { return &m.Owner() != &object && m.Visiable(); });
    // No mask farther up needs a try: a canvas that cuts off the nearest one cuts off those above
    // it too.
    return mask && !IsCutOff(object, mask->Owner()) ? mask : nullptr;
}

void UIMaskUtilities::GetRectMasksForClip(const UIRectMask2D& clipper,
                                          std::vector<Ref<UIRectMask2D>>& masks) {
    masks.clear();
    FindAbove<UIRectMask2D>(clipper.Owner(), [&](UIRectMask2D& mask) {
        if (mask.ActiveAndEnabled() && !IsCutOff(clipper.Owner(), mask.Owner())) masks.emplace_back(&mask);
        // No mask ends the search, so it goes on to the top.
        return false;
    });
    std::reverse(masks.begin(), masks.end());
}

Rect UIClipping::FindCullAndClipWorldRect(const std::vector<Ref<UIRectMask2D>>& masks, bool& validRect) {
    Rect rect;
    // The first rectangle is taken as it is; intersected with the empty start value, nothing would
    // be left of it.
    for (std::size_t i = 0; i < masks.size(); ++i)
        rect = i ? RectIntersect(rect, masks[i]->canvasRect()) : masks[i]->canvasRect();
    validRect = rect.w > 0 && rect.h > 0;
    return validRect ? rect : Rect{};
}

Rect UIClipping::RectIntersect(const Rect& a, const Rect& b) {
    const float left = std::max(a.x, b.x), right = std::min(a.Right(), b.Right()),
                bottom = std::max(a.y, b.y), top = std::min(a.Top(), b.Top());
    // Rectangles that only touch give one with a width or height of 0, which
    // FindCullAndClipWorldRect reports as invalid.
    return left <= right && bottom <= top ? Rect{left, bottom, right - left, top - bottom} : Rect{};
}

Rect UIClipping::GetCanvasRect(const RectObject& rect, const Canvas* canvas) {
    if (!canvas) return {};
    const Matrix4 toCanvas = canvas->Owner().ToWorld().Inverse();
    const auto corners = rect.WorldCorners();
    // Corners 0 and 2 lie opposite each other. If the rectangle is mirrored, the differences
    // become negative.
    const Vector3 min = toCanvas.Point(corners[0]), max = toCanvas.Point(corners[2]);
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}

Rect UIClipping::WithPositiveSize(const Rect& r) {
    // An x of 10 with a width of -4 becomes an x of 6 with a width of 4.
    return {std::min(r.x, r.Right()), std::min(r.y, r.Top()), std::abs(r.w), std::abs(r.h)};
}
}   // namespace GameUI
