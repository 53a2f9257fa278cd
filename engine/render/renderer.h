#pragma once
#include "engine/render/batcher.h"
#include "engine/render/canvas.h"

// Gives all meshes below its object one place in the drawing order, such as a model between two panels.
class SortingGroup : public Component {
public:
    HAS_FIELDS;
    int sortingOrder = 0;
};

// Draws a mesh at its object's position.
class MeshRenderer : public Component {
public:
    HAS_FIELDS;
    Ref<Mesh> mesh;
    std::vector<Ref<Material>> materials;   // one for each part of the mesh
    Ref<Texture> texture;                   // null: the material's "_MainTex"
    Ref<MaterialValues> values;             // override those of its materials, only here
    int sortingOrder = 0;                   // among canvases and other meshes, or within its SortingGroup

    // The first material, from now on a copy of its own. Null if there is none.
    Material* OwnMaterial();

    static const std::vector<MeshRenderer*>& All();
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    friend class Renderer;
    const SortingGroup* Group();
    const SortingGroup* group_ = nullptr;   // valid while the tree doesn't change
    std::uint32_t seenTreeChangeCount_ = 0;
    Ref<Material> own_;
};

// Draws each frame of the engine with a device: what every camera sees, in their order, and on top the
// canvases without a camera.
class Renderer : public Object {
public:
    explicit Renderer(RenderDevice& device);
    ~Renderer() override;
    static Renderer& Get();
    static Vector2 ScreenSize();
    RenderDevice& Device() { return device_; }
    void Render(Camera& camera);   // immediately, outside of the frames

private:
    void Fit();
    void Draw();
    void DrawFrame();
    void Collect(const Camera* camera, const Matrix4& toScreen);   // null: what is directly on the screen
    void CollectMeshes(const Camera& camera, const Matrix4& toScreen);
    void Add(DrawCall&& call, int orderInGroup, float distance);   // including the passes of its shader
    void CollectCanvases(const Camera* camera);
    void LeaveOutCovered(const Matrix4& toScreen);
    void DrawShownTargets();   // of cameras that draw only if they are shown
    void DrawCollected();

    RenderDevice& device_;
    const Weak<Renderer> before_;   // takes over again when this one ends, as after a test's picture
    Batcher batcher_;
    std::vector<Ref<Camera>> cameras_;
    std::vector<DrawCall> calls_;
    // What to draw, in order: by sorting order, order within a group, material queue and distance.
    std::vector<std::pair<std::tuple<int, int, int, float>, std::uint32_t>> sorted_;
};
