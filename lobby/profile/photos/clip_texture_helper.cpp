/*
 * Finds where a picture lies within a frame and renders it at that place into a new texture of the
 * frame's size. The rectangle from CalculateRect goes to Draw, which blits the picture and reads
 * the pixels back.
 */
#include "lobby/profile/photos/clip_texture_helper.h"
#include "core/assets/resources_mgr.h"
#include "engine/render/renderer.h"

namespace GameUI {
void ClipTextureHelper::CalculateRect(const RectObject* parent, const RectObject* child, Rect& rect,
                                      ECoordinateSystemType coordinate) {
    if (!parent || !child) return;
    const auto parentCorners = parent->WorldCorners(), childCorners = child->WorldCorners();
    // Corner 0 is the lower left, corner 2 the upper right. One scale serves both axes: a parent
    // of world height 2 and size 200 gives 100. A child from y 0.5 to 1 then spans 50 to 100, so
    // its y is 50 from below or 200 - 100 = 100 from above.
    const float height = parentCorners[2].y - parentCorners[0].y,
                scale = height == 0 ? 0 : parent->Size().y / height;
    const Vector3 min = (childCorners[0] - parentCorners[0]) * scale,
                  max = (childCorners[2] - parentCorners[0]) * scale;
    const bool down = coordinate == ECoordinateSystemType::GLSystem;
    rect = {min.x, down ? height * scale - max.y : min.y, max.x - min.x, max.y - min.y};
}

Ref<Texture> ClipTextureHelper::GetTailoredTexture(const RectObject& graphic, const RectObject& clipArea,
                                                   const Ref<Texture>& graphicTexture) {
    Rect place;
    CalculateRect(&clipArea, &graphic, place, ECoordinateSystemType::UISystem);
    return Draw(graphicTexture, int(clipArea.Size().x), int(clipArea.Size().y), place);
}

Ref<Texture> ClipTextureHelper::Draw(const Ref<Texture>& picture, int width, int height, const Rect& place) {
    RenderDevice& device = Renderer::Get().Device();
    const Ref<RenderTarget> target = RenderTarget::GetTemporary(std::max(width, 1), std::max(height, 1));
    // A temporary target may hold an earlier picture, so an empty pass clears it first.
    device.Begin(target, Color{0, 0, 0, 0}, true);
    device.End();
    ResourcesMgr& resources = ResourcesMgr::Instance();
    if (const auto copy = resources.GetRes<Material>("Assets/EditorResources/Materials/CopyShader.mat")) {
        device.Blit(picture, target, copy, place);
        resources.RecycleRes(copy);
    }
    // The pixels are read before the target is released for reuse.
    const Ref<Texture> texture = make<Texture>(device.Read(target));
    RenderTarget::ReleaseTemporary(target);
    return texture;
}
}   // namespace GameUI
