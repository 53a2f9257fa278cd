/*
 * Copies a texture onto a target by drawing one stretched square, and sorts recorded calls into
 * those for the screen and those for targets. In the recorder, Begin() picks the list that the
 * following Draw() calls append to.
 */
#include "engine/render/render_device.h"

void RenderDevice::Blit(const Ref<Texture>& from, const Ref<RenderTarget>& to,
                        const Ref<Material>& material) {
    Blit(from, to, material, {0, 0, float(to->Width()), float(to->Height())});
}

void RenderDevice::Blit(const Ref<Texture>& from, const Ref<RenderTarget>& to, const Ref<Material>& material,
                        const Rect& area) {
    // Made by the first call and shared by later ones; toWorld stretches it to the area.
    static const Ref<Mesh> square = [] {
        VertexBuilder quad;
        quad.AddQuad({0, 0}, {1, 1}, {}, {0, 0}, {1, 1});
        auto mesh = make<Mesh>();
        quad.CopyTo(*mesh);
        return mesh;
    }();
    DrawCall call;
    call.mesh = square;
    call.count = 6;
    call.material = material;
    call.texture = from;
    call.toWorld = Matrix4::TRS({area.x, area.y, 0}, {}, {area.w, area.h, 1});
    Begin(to, std::nullopt, false);
    SetView({Matrix4::Orthographic(0, float(to->Width()), 0, float(to->Height()), -1, 1)});
    // The material may be in use elsewhere, so blending is switched off for this draw only.
    const Blend blend = std::exchange(material->blend, Blend::None);
    Draw(call);
    material->blend = blend;
    End();
}

void RecordingDevice::Begin(const Ref<RenderTarget>& target, const std::optional<Color>& clearColor, bool) {
    // Calls for the screen pile up over several Begin() until one brings a clear color.
    onScreen_ = !target;
    if (!onScreen_)
        targetCalls.clear();
    else if (clearColor)
        calls.clear();
}

Image RecordingDevice::Read(const Ref<RenderTarget>& target) {
    const int w = target ? target->Width() : int(size_.x), h = target ? target->Height() : int(size_.y);
    return {w, h, std::vector<std::uint8_t>(std::size_t(w) * h * 4)};
}
