#include "engine/render/render_device.h"

void RenderDevice::Blit(const Ref<Texture>& from, const Ref<RenderTarget>& to,
                        const Ref<Material>& material) {
    static const Ref<Mesh> screen = [] {
        VertexBuilder quad;
        quad.AddQuad({-1, -1}, {1, 1}, {}, {0, 0}, {1, 1});
        auto mesh = make<Mesh>();
        quad.CopyTo(*mesh);
        return mesh;
    }();
    Begin(to, std::nullopt, false);
    SetView({});
    DrawCall call;
    call.mesh = screen;
    call.count = 6;
    call.material = material;
    call.texture = from;
    Draw(call);
    End();
}

void RecordingDevice::Begin(const Ref<RenderTarget>& target, const std::optional<Color>& clearColor, bool) {
    if (target == nullptr && clearColor) calls.clear();
}
Image RecordingDevice::Read(const Ref<RenderTarget>& target) {
    const int w = target == nullptr ? int(size_.x) : target->Width(),
              h = target == nullptr ? int(size_.y) : target->Height();
    return {w, h, std::vector<std::uint8_t>(std::size_t(w) * h * 4)};
}
