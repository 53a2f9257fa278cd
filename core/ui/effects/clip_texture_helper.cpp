/*
 * Cuts the part of a picture that lies in a frame into a texture of its own: the place of the
 * picture is first computed in the frame's units, then the picture is drawn there on a cleared
 * target and read back. A small tool component also sets a raw image's texture by path.
 */
#include "core/ui/effects/clip_texture_helper.h"
#include "core/assets/resources_mgr.h"
#include "engine/render/renderer.h"

namespace GameUI {
FIELDS(ApplyTexture, FIELD_AS("texturePath", TexturePath))

void ClipTextureHelper::CalculateRect(const RectObject* beParent, const RectObject* beSub, Rect& rect,
                                      ECoordinateSystemType coordinate) {
    if (!beParent || !beSub) return;
    const auto parent = beParent->WorldCorners(), sub = beSub->WorldCorners();
    // Converts world lengths to the parent's units, by the heights alone. A parent without height
    // gives 0 instead of a division by zero.
    const float height = parent[2].y - parent[0].y, scale = height == 0 ? 0 : beParent->Size().y / height;
    const Vector3 min = (sub[0] - parent[0]) * scale, max = (sub[2] - parent[0]) * scale;
    const bool down = coordinate == ECoordinateSystemType::GLSystem;
    // In a parent 100 high, a child from y 10 to 30 gets y 10 counted from below, or 100 - 30 = 70
    // from above.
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
    // A frame smaller than one unit would give a size of 0, hence the minimum of 1.
    const Ref<RenderTarget> target = RenderTarget::GetTemporary(std::max(width, 1), std::max(height, 1));
    device.Begin(target, Color{0, 0, 0, 0}, true);
    device.End();
    ResourcesMgr& resources = ResourcesMgr::Instance();
    if (const auto copy = resources.GetRes<Material>("Assets/EditorResources/Materials/CopyShader.mat")) {
        device.Blit(picture, target, copy, place);
        resources.RecycleRes(copy);
    }
    // Must be read before the target is released. Without the copy material, the result is a fully
    // clear texture.
    const Ref<Texture> drawn = make<Texture>(device.Read(target));
    RenderTarget::ReleaseTemporary(target);
    return drawn;
}

void ApplyTexture::OnStart() {
    auto* const image = dynamic_cast<UIRawImage*>(GetUiComponent());
    if (image && !TexturePath.empty()) image->SetTexture(TexturePath);
}
}   // namespace GameUI
