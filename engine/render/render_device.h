#pragma once
#include "engine/render/material.h"
#include "engine/render/mesh.h"

// One part of a mesh as it is to be drawn.
struct DrawCall {
    Ref<Mesh> mesh;
    std::uint32_t first = 0, count = 0;   // among its indices
    Ref<Material> material;
    Ref<Texture> texture, alpha;
    Matrix4 toWorld;
    Color tint;
    bool clipped = false;   // to `clip`, in the space that `toClip` leads to from the mesh's
    Rect clip;
    Matrix4 toClip;
};

struct View {
    Matrix4 toScreen;   // from the world to -1..1
    Vector3 eye;
    Vector3 lightDirection{0, 0, 1};   // where it shines
    Color light{0, 0, 0, 1}, ambient{1, 1, 1, 1};
};

// Draws, or notes down what it was told. Its programs and buffers follow meshes, textures and materials by
// themselves.
class RenderDevice {
public:
    virtual ~RenderDevice() = default;
    virtual Vector2 ScreenSize() const = 0;
    // Until End(), everything goes into the target, or to the screen when there is none.
    virtual void Begin(const Ref<RenderTarget>& target, const std::optional<Color>& clearColor,
                       bool clearDepth) = 0;
    virtual void SetView(const View& view) = 0;
    virtual void Draw(const DrawCall& call) = 0;
    virtual void End() = 0;
    virtual Image Read(const Ref<RenderTarget>& target) = 0;

    // The whole target filled with the texture, by way of a material.
    void Blit(const Ref<Texture>& from, const Ref<RenderTarget>& to, const Ref<Material>& material);
};

// For tests, and for running without any drawing.
class RecordingDevice : public RenderDevice {
public:
    explicit RecordingDevice(Vector2 size = {1280, 720}) : size_(size) {}
    std::vector<DrawCall> calls;   // of the latest Begin() on the screen
    Vector2 ScreenSize() const override { return size_; }
    void SetScreenSize(Vector2 size) { size_ = size; }
    void Begin(const Ref<RenderTarget>& target, const std::optional<Color>& clearColor, bool) override;
    void SetView(const View&) override {}
    void Draw(const DrawCall& call) override { calls.push_back(call); }
    void End() override {}
    Image Read(const Ref<RenderTarget>& target) override;

private:
    Vector2 size_;
};
