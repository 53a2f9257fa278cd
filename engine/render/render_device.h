#pragma once
#include "engine/render/material.h"
#include "engine/render/mesh.h"

// One part of a mesh as it is to be drawn.
struct DrawCall {
    Ref<Mesh> mesh;
    std::uint32_t first = 0, count = 0;   // among its indices
    Ref<Material> material;
    Ref<Material> pass;           // of the material's shader: draws in its place, with its values
    Ref<MaterialValues> values;   // before those of the material
    Ref<Texture> texture, alpha;
    Matrix4 toWorld;
    Color tint;
    int order = 0;            // among all that a camera sees; the lowest is drawn first
    int layer = 0;            // lights choose by it
    bool mergeable = false;   // small and flat: drawn together with neighbours that look the same
    bool clipped = false;     // to `clip`, in the space that `toClip` leads to from the world
    Rect clip;
    Matrix4 toClip;
};

struct Beam {
    Vector3 direction{0, 0, 1};   // where it shines
    Vector3 position;
    float range = 0;   // of one that shines to all sides from `position`; 0: everywhere along `direction`
    Color color{0, 0, 0, 1};
    std::uint32_t layers = 0;
};
struct View {
    Matrix4 toScreen;   // from the world to -1..1
    Vector3 eye;
    std::array<Beam, 4> lights;
    Color ambient{1, 1, 1, 1};
    Color haze{0, 0, 0, 0};   // of what is far away; alpha 0: there is none
    float hazeBegin = 0, hazeEnd = 1;
};

// Draws, or notes down what it was told. Its programs and buffers follow meshes, textures and materials by
// themselves.
class RenderDevice {
public:
    virtual ~RenderDevice() = default;
    virtual Vector2 ScreenSize() const = 0;
    // Draws a frame, by calls of all that follows. A device that sees that nothing is new may keep the last
    // picture.
    virtual void Frame(const std::function<void()>& draw) { draw(); }
    // Until End(), everything goes into the target, or to the screen when there is none.
    virtual void Begin(const Ref<RenderTarget>& target, const std::optional<Color>& clearColor,
                       bool clearDepth) = 0;
    virtual void SetView(const View& view) = 0;
    virtual void Draw(const DrawCall& call) = 0;
    virtual void End() = 0;
    virtual Image Read(const Ref<RenderTarget>& target) = 0;
    // Whether it saves time to merge small calls.
    virtual bool WantsFewCalls() const { return false; }

    // Puts a texture in place of what the target shows, by way of a material; into its pixels `area`, or all.
    void Blit(const Ref<Texture>& from, const Ref<RenderTarget>& to, const Ref<Material>& material);
    void Blit(const Ref<Texture>& from, const Ref<RenderTarget>& to, const Ref<Material>& material,
              const Rect& area);
};

// Only notes what it is told to draw: for tests, and for running without any drawing.
class RecordingDevice : public RenderDevice {
public:
    explicit RecordingDevice(Vector2 size = {1280, 720}) : size_(size) {}
    std::vector<DrawCall> calls;         // on the screen, since it was cleared
    std::vector<DrawCall> targetCalls;   // of the latest Begin() on a target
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
