#pragma once
#include "engine/render/canvas.h"

// Draws a mesh where its object stands.
class MeshRenderer : public Component {
public:
    HAS_FIELDS;
    Ref<Mesh> mesh;
    std::vector<Ref<Material>> materials;   // one for each part of the mesh
    Ref<Texture> texture;
    int sortingOrder = 0;

    static const std::vector<MeshRenderer*>& All();
    void WhenEnabled() override;
    void WhenDisabled() override;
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

private:
    void Fit();
    void Draw();
    void DrawCamera(const Camera& camera);
    void DrawCanvases(const Camera* camera);

    RenderDevice& device_;
    std::vector<DrawCall> calls_;
};
