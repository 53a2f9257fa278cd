#pragma once
#include "engine/render/material.h"
#include "engine/render/mesh.h"

// One part of a mesh, and how to draw it.
struct DrawCall {
    Ref<Mesh> mesh;
    std::uint32_t first = 0, count = 0;   // range of its indices
    Ref<Material> material;
    Ref<Material> pass;           // a further pass of its shader: replaces the material, but uses its values
    Ref<MaterialValues> values;   // override those of the material
    Ref<Texture> texture, alpha;
    Matrix4 toWorld;
    Color tint;
    int order = 0;            // among everything that a camera sees; the lowest is drawn first
    int layer = 0;            // lights select objects by it
    bool mergeable = false;   // small and flat: drawn together with neighbors that look the same
    bool clipped = false;     // by `clip`, in the space that `toClip` transforms world positions to
    Rect clip;
    Matrix4 toClip;
};

struct Beam {
    Vector3 direction{0, 0, 1};   // the direction of its light
    Vector3 position;
    float range = 0;   // of a point light at `position`; 0: shines everywhere, along `direction`
    Color color{0, 0, 0, 1};
    std::uint32_t layers = 0;
};

struct View {
    Matrix4 toScreen;   // from the world to -1..1
    Vector3 eye;
    std::array<Beam, 4> lights;
    Color ambient{1, 1, 1, 1};
    Color haze{0, 0, 0, 0};   // color of what is far away; alpha 0: no haze
    float hazeBegin = 0, hazeEnd = 1;
};

// Draws, or records what it is told to draw. It notices by itself when meshes, textures and materials change.
class RenderDevice {
public:
    virtual ~RenderDevice() = default;
    virtual Vector2 ScreenSize() const = 0;
    // Draws a frame: `draw` calls the functions below. A device that notices that nothing has changed may
    // keep the last picture.
    virtual void Frame(const std::function<void()>& draw) { draw(); }
    // Until End(), everything is drawn into the target, or onto the screen if it is null.
    virtual void Begin(const Ref<RenderTarget>& target, const std::optional<Color>& clearColor,
                       bool clearDepth) = 0;
    virtual void SetView(const View& view) = 0;
    virtual void Draw(const DrawCall& call) = 0;
    virtual void End() = 0;
    virtual Image Read(const Ref<RenderTarget>& target) = 0;
    // Whether it saves time to merge small calls.
    virtual bool PrefersMergedCalls() const { return false; }

    // Replaces the target's content with a texture, drawn with a material; `area` is in the target's pixels,
    // by default all of it.
    void Blit(const Ref<Texture>& from, const Ref<RenderTarget>& to, const Ref<Material>& material);
    void Blit(const Ref<Texture>& from, const Ref<RenderTarget>& to, const Ref<Material>& material,
              const Rect& area);
};

// Only records what it is told to draw: for tests, and for running without any drawing.
class RecordingDevice : public RenderDevice {
public:
    explicit RecordingDevice(Vector2 size = {1280, 720}) : size_(size) {}
    std::vector<DrawCall> calls;         // onto the screen, since it was last cleared
    std::vector<DrawCall> targetCalls;   // since the latest Begin() with a target
    Vector2 ScreenSize() const override { return size_; }
    void SetScreenSize(Vector2 size) { size_ = size; }
    void Begin(const Ref<RenderTarget>& target, const std::optional<Color>& clearColor, bool) override;
    void SetView(const View&) override {}
    void Draw(const DrawCall& call) override { (onScreen_ ? calls : targetCalls).push_back(call); }
    void End() override {}
    Image Read(const Ref<RenderTarget>& target) override;

private:
    Vector2 size_;
    bool onScreen_ = true;
};
