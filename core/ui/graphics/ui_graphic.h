#pragma once
#include "core/ui/layout_element.h"
#include "core/ui/ui_canvas_update_registry.h"
#include "core/ui/ui_component.h"
#include "engine/render/canvas.h"
#include "engine/routine.h"

namespace GameUI {
class UIPanel;

// A tool that replaces the rectangle of its graphic by another mesh within the same bounds. `vertBound` is
// x and y of the lower left and of the upper right corner, `outerUv` the same of the texture.
class IUIGraphicMesh {
public:
    virtual void Draw(VertexBuilder& toFill, const Vector4& vertBound, const Vector4& outerUv,
                      const Color& color) = 0;

protected:
    ~IUIGraphicMesh() = default;
};

// Changes what a graphic on the same object has drawn: shadows, outlines.
class MeshEffect : public Component {
public:
    virtual void ModifyMesh(VertexBuilder& mesh) = 0;
};

// Changes how a graphic on the same object is drawn.
class IUIMaterialModifier {
public:
    virtual Ref<Material> GetModifiedMaterial(const Ref<Material>& baseMaterial) = 0;

protected:
    ~IUIMaterialModifier() = default;
};

// Base of every control that draws something. Whoever changes it marks what is no longer right, and just
// before the frame is drawn it is made anew, once. While it is hidden it remembers that, and catches up when
// shown.
//
// A control that is hidden gives its mesh away; with a whole panel all keep theirs, so that the panel is back
// at once.
class UIGraphic : public UIComponent {
public:
    HAS_FIELDS;

    const Color& color() const { return color_; }
    void SetColor(const Color& color);
    virtual Ref<Material> material() const { return material_ != nullptr ? material_ : defaultMaterial(); }
    void SetMaterial(const Ref<Material>& material);   // none: the default one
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

    virtual void Rebuild(IUICanvasUpdate update);   // by the registry
    virtual void LayoutComplete() {}
    virtual void GraphicUpdateComplete() {}

    virtual void SetNativeSize() {}
    // The point moved to whole pixels, where the canvas wants that.
    Vector2 PixelAdjustPoint(const Vector2& point) const;
    Rect GetPixelAdjustedRect() const;

    // Tints what is drawn, from its present tint on.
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
    virtual void OnPopulateMesh(VertexBuilder&) {}   // clears it and fills it
    virtual void OnMeshMade(VertexBuilder&) {}       // with its effects, just before it is drawn
    virtual void UpdateGeometry();
    virtual void UpdateMaterial();
    IUIGraphicMesh* customMesh() const { return customMesh_; }
    // A rectangle with that part of the texture, or what its mesh tool makes of it. Both as lower left and
    // upper right corner.
    void AddArea(VertexBuilder& toFill, const Vector4& bounds, const Vector4& uv) const;
    static Vector4 BoundsOf(const Rect& area) { return {area.x, area.y, area.Right(), area.Top()}; }
    const Ref<Material>& ownMaterial() const { return material_; }
    // Its own main texture, for those that have no picture.
    Ref<Texture> materialTexture() const;
    // The material for a sprite, whose transparency may lie in a second texture.
    Ref<Material> MaterialFor(const Ref<Sprite>& sprite) const;

    void OnInit() override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnDispose() override;
    void OnParentDeActiveWhileNotVisible() override;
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
    int places_[2] = {-1, -1};   // in the registry's queues
};
}   // namespace GameUI
