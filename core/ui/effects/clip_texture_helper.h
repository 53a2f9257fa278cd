#pragma once
#include "core/ui/graphics/ui_raw_image.h"

namespace GameUI {
// From where y counts: the lower left corner, or the upper left one.
enum class ECoordinateSystemType : int { UISystem, GLSystem };

// Cuts out of a picture what lies in a frame: players frame a photo for their head so.
struct ClipTextureHelper {
    // Where `beSub` lies in `beParent`, in that one's units. Both unturned.
    static void CalculateRect(const RectObject* beParent, const RectObject* beSub, Rect& rect,
                              ECoordinateSystemType coordinate);
    // What lies in the frame, as large as that, and clear where the picture doesn't reach.
    static Ref<Texture> GetTailoredTexture(const UIGraphic& graphic, const RectObject& clipArea) {
        return GetTailoredTexture(graphic.rectTransform(), clipArea, graphic.mainTexture());
    }
    static Ref<Texture> GetTailoredTexture(const RectObject& graphic, const RectObject& clipArea,
                                           const Ref<Texture>& graphicTexture);
    // A picture of that size with another one in it, stretched to its place.
    static Ref<Texture> Draw(const Ref<Texture>& picture, int width, int height, const Rect& place);
};

// Gives the raw image that it stands on a texture when that is first shown, so that the layout needn't hold a
// large one.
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
