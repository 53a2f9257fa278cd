#pragma once
#include "core/ui/graphics/ui_raw_image.h"

namespace GameUI {
// The origin of y: the lower left or the upper left corner.
enum class ECoordinateSystemType : int { UISystem, GLSystem };

// Cuts out the part of a picture within a frame, as players do to make a portrait from a photo.
struct ClipTextureHelper {
    // Calculates the area of `child` in the units of `parent`. Neither may be rotated.
    static void CalculateRect(const RectObject* parent, const RectObject* child, Rect& rect,
                              ECoordinateSystemType coordinate);

    // Returns the part within the frame, in the frame's size. It is transparent where the picture doesn't
    // reach.
    static Ref<Texture> GetTailoredTexture(const UIGraphic& graphic, const RectObject& clipArea) {
        return GetTailoredTexture(graphic.rectTransform(), clipArea, graphic.mainTexture());
    }

    static Ref<Texture> GetTailoredTexture(const RectObject& graphic, const RectObject& clipArea,
                                           const Ref<Texture>& graphicTexture);
    // Returns a picture of the given size, with another one stretched to `place` within it.
    static Ref<Texture> Draw(const Ref<Texture>& picture, int width, int height, const Rect& place);
};
}   // namespace GameUI
