#pragma once
#include "core/ui/layout_element.h"
#include "core/ui/ui_canvas_update_registry.h"
#include "core/ui/ui_component.h"
#include "engine/render/canvas.h"
#include "engine/routine.h"

namespace GameUI {
class UIPanel;

// A tool that replaces its graphic's rectangle with another mesh in the same bounds. `vertBound` has x and y
// of the lower left and the upper right corner, `outerUv` the same for the texture.
class IUIGraphicMesh {
public:
    virtual void Draw(VertexBuilder& toFill, const Vector4& vertBound, const Vector4& outerUv,
                      const Color& color) = 0;

protected:
    ~IUIGraphicMesh() = default;
};

// Changes the mesh of the graphic on its object: shadows, outlines.
class MeshEffect : public Component {
public:
    virtual void ModifyMesh(VertexBuilder& mesh) = 0;
};

// Changes the material of the graphic on its object.
class IUIMaterialModifier {
public:
    virtual Ref<Material> GetModifiedMaterial(const Ref<Material>& baseMaterial) = 0;

protected:
    ~IUIMaterialModifier() = default;
};

// Base class of every control that draws something. Changes only mark what is outdated; it is rebuilt once,
// just before the frame is drawn. Hidden graphics are rebuilt when they are shown.
//
// A hidden control releases its mesh. If its whole panel is hidden, it keeps the mesh, so that the panel can
// be shown again at once.
class UIGraphic : public UIComponent {
public:
    HAS_FIELDS;

    const Color& color() const { return color_; }
    void SetColor(const Color& color);
    virtual Ref<Material> material() const { return material_ ? material_ : defaultMaterial(); }
    void SetMaterial(const Ref<Material>& material);   // null: the default one
    virtual Ref<Material> defaultMaterial() const { return Material::DefaultUI(); }
    Ref<Material> materialForRendering() const;
    virtual Ref<Texture> mainTexture() const { return Texture::White(); }

    Canvas* canvas() const { return canvas_.get(); }
    CanvasRenderer* canvasRenderer() const { return renderer_.get(); }

    virtual void SetAllDirty();
    virtual void SetLayoutDirty();
    virtual void SetVerticesDirty();
    virtual void SetMaterialDirty();
    Multicast<> OnDirtyLayout, OnDirtyVerts, OnDirtyMaterial;

    virtual void Rebuild(IUICanvasUpdate update);   // called by the registry
    virtual void LayoutComplete() {}
    virtual void GraphicUpdateComplete() {}

    virtual void SetNativeSize() {}
    // Moves a point to whole pixels, if the canvas requires it.
    Vector2 PixelAdjustPoint(const Vector2& point) const;
    Rect GetPixelAdjustedRect() const;

    // Changes the tint over time, from the current one.
    void CrossFadeColor(const Color& targetColor, float duration, bool ignoreTimeScale, bool useAlpha,
                        bool useRGB = true);

    void CrossFadeAlpha(float alpha, float duration, bool ignoreTimeScale) {
        CrossFadeColor({0, 0, 0, alpha}, duration, ignoreTimeScale, true, false);
    }

    void WhenResized() override;
    void WhenParentChanging() override { LayoutRebuilder::MarkLayoutForRebuild(); }
    void WhenParentChanged() override;
    void WhenAnimated() override { SetAllDirty(); }

protected:
    virtual void OnPopulateMesh(VertexBuilder&) {}   // clears and fills the mesh
    virtual void OnMeshBuilt(VertexBuilder&) {}      // called with the final mesh, including its effects
    virtual void UpdateGeometry();
    virtual void UpdateMaterial();
    IUIGraphicMesh* customMesh() const { return customMesh_; }
    // Adds a rectangle with a part of the texture, or the shape that its mesh tool makes of it. Both
    // arguments have x and y of the lower left and the upper right corner.
    void AddArea(VertexBuilder& toFill, const Vector4& bounds, const Vector4& uv) const;
    static Vector4 BoundsOf(const Rect& area) { return {area.x, area.y, area.Right(), area.Top()}; }
    const Ref<Material>& ownMaterial() const { return material_; }
    // The main texture of its own material, for graphics without a picture.
    Ref<Texture> materialTexture() const;
    // The material for a sprite, with its transparency texture if it has one.
    Ref<Material> MaterialFor(const Ref<Sprite>& sprite) const;

    void OnInit() override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnDispose() override;
    void OnDeactivatedWhileHidden() override;
    void OnToolAdd(UIToolComponent& tool) override;
    void OnToolRemove(UIToolComponent& tool) override;

private:
    friend class UICanvasUpdateRegistry;
    void CacheCanvas();
    void ForgetDrawing();
    Routine Fade(Color from, Color to, float duration, bool ignoreTimeScale);

    Ref<Material> material_;
    Color color_;
    Weak<CanvasRenderer> renderer_;
    Weak<Canvas> canvas_;
    Weak<UIPanel> panel_;
    std::vector<Weak<MeshEffect>> meshEffects_;
    IUIGraphicMesh* customMesh_ = nullptr;   // one of its tools
    RoutineId fading_;
    bool vertsDirty_ = false, materialDirty_ = false, layoutDirty_ = false;
    int queueIndexes_[2] = {-1, -1};   // in the registry's queues
};
}   // namespace GameUI
