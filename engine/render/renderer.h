#pragma once
#include "engine/render/batcher.h"
#include "engine/render/canvas.h"

// Gives all meshes below its object one place in the order of drawing: a model between two panels.
class SortingGroup : public Component {
public:
    HAS_FIELDS;
    int sortingOrder = 0;
};

// Draws a mesh where its object stands.
class MeshRenderer : public Component {
public:
    HAS_FIELDS;
    Ref<Mesh> mesh;
    std::vector<Ref<Material>> materials;   // one for each part of the mesh
    Ref<Texture> texture;                   // none: the material's "_MainTex"
    Ref<MaterialValues> values;             // that hold for this one, before those of its materials
    int sortingOrder = 0;                   // among canvases and other meshes, or within its SortingGroup

    // The first material, of its own from now on. Null: it has none.
    Material* OwnMaterial();

    static const std::vector<MeshRenderer*>& All();
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    friend class Renderer;
    const SortingGroup* Group();
    const SortingGroup* group_ = nullptr;   // as long as the tree is the same
    std::uint32_t treeSeen_ = 0;
    Ref<Material> own_;
};

// Shows each frame of the engine through a device: what every camera sees, in their order, and on top the
// canvases that lie straight on the screen.
class Renderer : public Object {
public:
    explicit Renderer(RenderDevice& device);
    ~Renderer() override;
    static Renderer& Get();
    static Vector2 ScreenSize();
    RenderDevice& Device() { return device_; }
    void Render(Camera& camera);   // now, besides the frames

private:
    void Fit();
    void Draw();
    void DrawFrame();
    void CollectMeshes(const Camera& camera);
    void Add(DrawCall&& call, int orderInGroup, float distance);   // with the passes of its shader
    void CollectCanvases(const Camera* camera);
    void DrawSeen(const Camera* camera);   // none: what lies straight on the screen

    RenderDevice& device_;
    const Weak<Renderer> before_;   // whose turn it is again when this one ends: after a picture of a test
    Batcher batcher_;
    std::vector<Ref<Camera>> cameras_;
    std::vector<DrawCall> calls_;
    // What is to be drawn, in its order: by sorting order, within a group, material queue and distance.
    std::vector<std::pair<std::tuple<int, int, int, float>, std::uint32_t>> sorted_;
};
