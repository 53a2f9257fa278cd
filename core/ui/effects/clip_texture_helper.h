#pragma once
#include "core/ui/graphics/ui_raw_image.h"

namespace GameUI {
enum class ECoordinateSystemType : int {
    UISystem,
    GLSystem
};   // from the lower left corner, or the upper left

// Cuts out of a picture what lies in a frame: players frame a photo for their head so.
struct ClipTextureHelper {
    // Where `beSub` lies in `beParent`, in that one's units. Both unturned.
    static void CalculateRect(const RectObject* beParent, const RectObject* beSub, Rect& rect,
                              ECoordinateSystemType coordinate);
    // As large as the frame, clear where the picture doesn't reach.
    static Ref<Texture> GetTailoredTexture(const UIGraphic& graphic, const RectObject& clipArea) {
        return GetTailoredTexture(graphic.rectTransform(), clipArea, graphic.mainTexture());
    }
    static Ref<Texture> GetTailoredTexture(const RectObject& graphic, const RectObject& clipArea,
                                           const Ref<Texture>& graphicTexture);
    // A picture of that size with another one in it, stretched to its place.
    static Ref<Texture> Draw(const Ref<Texture>& picture, int width, int height, const Rect& place);
};

// On a raw image: gives it a texture when it is first shown, so that the layout needn't hold a large one.
//
//     UIRawImage Back
//         + ApplyTexture texturePath=Assets/EditorResources/StaticImage/Home/back.png
class ApplyTexture : public UIToolComponent {
public:
    HAS_FIELDS;
    std::string TexturePath;
    void OnStart() override;
};

// A player's own head picture, for the panel that shows it large: its intent "CheckCustomLookFace".
struct CheckBigLookFace {
    std::string Uid;
    std::string Path;
};
}   // namespace GameUI
