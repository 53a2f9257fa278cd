#pragma once
#include "engine/rect_object.h"
#include "engine/render/camera.h"

class Canvas;

// Draws one element of a canvas: the mesh that was set last.
class CanvasRenderer : public Component {
public:
    HAS_FIELDS;
    void SetMesh(const Mesh& mesh);   // takes a copy
    void Clear();                     // draws nothing until the next mesh
    bool Empty() const { return mesh_->indices.empty(); }

    const Color& GetColor() const { return color_; }   // multiplies the vertices' colors
    void SetColor(const Color& color) { color_ = color; }
    float Alpha() const { return color_.a; }

    std::size_t MaterialCount() const { return materials_.size(); }
    void SetMaterialCount(std::size_t count) { materials_.resize(count); }
    const Ref<Material>& GetMaterial(std::size_t slot = 0) const { return materials_.at(slot); }
    void SetMaterial(const Ref<Material>& material, std::size_t slot = 0) { materials_.at(slot) = material; }
    // Draws the mesh once more with this material, after everything below this element. Masks use it to clear
    // their stencil.
    void SetClosingMaterial(const Ref<Material>& material) { closing_ = material; }
    const Ref<Texture>& GetTexture() const { return texture_; }
    void SetTexture(const Ref<Texture>& texture) { texture_ = texture; }
    void SetAlphaTexture(const Ref<Texture>& texture) { alpha_ = texture; }

    // Draws only what is inside the rectangle, which is in the space of the outermost canvas.
    void EnableClipping(const Rect& rect);
    void DisableClipping() { clipped_ = false; }
    bool Clipped() const { return clipped_; }
    const Rect& Clip() const { return clip_; }
    bool Culled() const { return culled_; }
    void SetCulled(bool culled) { culled_ = culled; }
    bool HasMoved() const;                 // since the last frame was drawn
    int Depth() const { return depth_; }   // its place in the drawing order

private:
    friend class Canvas;
    void Append(std::vector<DrawCall>& calls, const Matrix4& toCanvas, int order, bool closing,
                float opacity);

    Ref<Mesh> mesh_ = make<Mesh>();
    Color color_;
    std::vector<Ref<Material>> materials_;
    Ref<Material> closing_;
    Ref<Texture> texture_, alpha_;
    Rect clip_;
    bool clipped_ = false, culled_ = false;
    std::uint32_t drawnMoveCount_ = 0;
    int depth_ = 0;
};

// Makes its object and everything below it more or less transparent, and decides whether links in texts there
// react to touches.
class CanvasGroup : public Component {
public:
    HAS_FIELDS;
    float alpha = 1;
    // ignoreParentGroups: the groups above it don't decide about touches here.
    bool interactable = true, ignoreParentGroups = false;
    // Whether all groups from the object upwards allow it.
    static bool AllowsInteraction(const SceneObject& object);

private:
    friend class Canvas;
    float Opacity() const { return outer_ ? alpha * outer_->Opacity() : alpha; }
    const CanvasGroup* outer_ = nullptr;   // the next group above, within its canvas
};

// Draws the elements below it in the order of the tree. The outermost canvas covers the screen, in units of a
// reference resolution. A canvas below it draws at its place in the tree or, if it has its own order, before
// or after others.
class Canvas : public Component {
public:
    HAS_FIELDS;
    Vector2 referenceResolution{1280, 720};
    float planeDistance = 100;   // from its camera
    float referencePixelsPerUnit = 100;
    bool pixelPerfect = false;
    bool overrideSorting = false;
    int sortingOrder = 0;
    Weak<Camera> camera;   // null: draws directly onto the screen

    // Screen pixels per unit. The whole reference resolution fits on the screen; in one direction there may
    // be more room.
    float ScaleFactor() const;
    Rect PixelRect() const;
    Canvas& Root();
    const Canvas& Root() const { return const_cast<Canvas*>(this)->Root(); }
    bool IsRoot() const { return &Root() == this; }
    const Camera* RootCamera() const { return Root().camera.get(); }

    // The point, rounded to whole screen pixels if the canvas is pixel-perfect.
    Vector2 SnapPoint(const Vector2& point, const RectObject& element) const;
    Rect SnapRect(const RectObject& element) const;

    void Fit();   // for the outermost canvas: takes the screen's size and position
    void Collect(std::vector<DrawCall>& calls);

    static const std::vector<Canvas*>& All();
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    struct Step {
        CanvasRenderer* renderer;
        int order;
        bool closing;
        const CanvasGroup* group;
    };

    std::optional<int> Order() const;   // its own order, if it has one
    void Walk(SceneObject& object, int order, const CanvasGroup* group);
    bool Resorted() const;

    // What to draw, valid as long as neither the tree nor the order of a canvas in it changes.
    std::vector<Step> steps_;
    std::vector<std::pair<Canvas*, std::optional<int>>> orders_;
    int seenOrder_ = 0;
    std::uint32_t seenTreeChangeCount_ = 0;
};
