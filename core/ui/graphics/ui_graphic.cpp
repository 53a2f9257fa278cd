/*
 * Keeps the mesh and material of a control up to date. Setters, resizing and tools mark what is
 * outdated and, while the control is visible, enter it in the update registry, which later calls
 * Rebuild. UpdateGeometry lets the subclass fill a shared builder, applies the mesh effects and
 * hands the result to the CanvasRenderer; UpdateMaterial does the same for the material and
 * texture. Marks made while hidden stay set until OnShow passes them on.
 */
#include "core/ui/graphics/ui_graphic.h"
#include "core/ui/above.h"
#include "core/ui/ui_panel.h"
#include "core/ui/ui_tools.h"

namespace GameUI {
FIELDS_ON(UIGraphic, UIComponent, FIELD_AS("material", material_), FIELD_AS("color", color_))

void UIGraphic::SetColor(const Color& color) {
    if (color == color_) return;
    color_ = color;
    // The color is written into the vertices, so the mesh is outdated and not the material.
    SetVerticesDirty();
}

void UIGraphic::SetMaterial(const Ref<Material>& material) {
    if (material == material_) return;
    material_ = material;
    SetMaterialDirty();
}

Ref<Texture> UIGraphic::materialTexture() const {
    const Ref<Texture> ownTexture = material_ ? material_->Get<Ref<Texture>>("_MainTex") : nullptr;
    return ownTexture ? ownTexture : Texture::White();
}

Ref<Material> UIGraphic::MaterialFor(const Ref<Sprite>& sprite) const {
    // The qualified call skips overrides, so an override of material() can use this method without
    // calling itself forever.
    if (!sprite || !sprite->alpha) return UIGraphic::material();
    if (!material_) return Material::DefaultUISplitAlpha();
    // Gray has a counterpart for split transparency. Another material of its own is used as it is
    // and has to read the alpha texture itself.
    return material_ == UITools::Gray() ? UITools::Gray_AlphaSplit() : material_;
}

Ref<Material> UIGraphic::materialForRendering() const {
    // Each modifier gets the result of the one before it, so the order of the components matters.
    Ref<Material> current = material();
    for (const Ref<Component>& c : Owner().Components())
        if (auto* modifier = dynamic_cast<IUIMaterialModifier*>(c.get()); modifier && c)
            current = modifier->GetModifiedMaterial(current);
    return current;
}

void UIGraphic::SetAllDirty() {
    SetLayoutDirty();
    SetVerticesDirty();
    SetMaterialDirty();
}

void UIGraphic::SetLayoutDirty() {   // the flag stays set, so that layouts are notified each time it is shown
    layoutDirty_ = true;
    if (!Visiable()) return;
    LayoutRebuilder::MarkLayoutForRebuild();
    OnDirtyLayout();
}

void UIGraphic::SetVerticesDirty() {
    // Set before the check, so that a change made while hidden isn't lost. The event is raised
    // only while visible.
    vertsDirty_ = true;
    if (!Visiable()) return;
    UICanvasUpdateRegistry::TryRegisterCanvasElementForGraphicRebuild(*this);
    OnDirtyVerts();
}

void UIGraphic::SetMaterialDirty() {
    materialDirty_ = true;
    if (!Visiable()) return;
    UICanvasUpdateRegistry::TryRegisterCanvasElementForGraphicRebuild(*this);
    OnDirtyMaterial();
}

void UIGraphic::ForgetDrawing() {
    if (CanvasRenderer* renderer = canvasRenderer()) renderer->Clear();
    // The renderer is empty now. Without these marks OnShow would rebuild nothing and the control
    // would stay blank.
    vertsDirty_ = materialDirty_ = layoutDirty_ = true;
}

void UIGraphic::OnInit() {
    UIComponent::OnInit();
    CanvasRenderer* renderer = Owner().Get<CanvasRenderer>();
    renderer_ = renderer ? renderer : &Owner().Add<CanvasRenderer>();
    // Cleared first, so that a second call doesn't list an effect twice. Effects added to the
    // object later aren't in the list until this runs again.
    meshEffects_.clear();
    for (const Ref<Component>& c : Owner().Components())
        if (auto* effect = dynamic_cast<MeshEffect*>(c.get())) meshEffects_.emplace_back(effect);
}

void UIGraphic::OnStart() {
    UIComponent::OnStart();
    CacheCanvas();
    SetAllDirty();
}

void UIGraphic::OnShow() {
    UIComponent::OnShow();
    if (vertsDirty_) SetVerticesDirty();
    if (materialDirty_) SetMaterialDirty();
    if (layoutDirty_) SetLayoutDirty();
}

void UIGraphic::OnHide() {
    UIComponent::OnHide();
    UICanvasUpdateRegistry::UnRegisterCanvasElementForRebuild(*this);
    // The marks stay as they are here, so on the next show only what changed meanwhile is rebuilt.
    // Without a known panel the drawing is released.
    if (const UIPanel* panel = panel_.get(); panel && !panel->Visiable()) return;
    ForgetDrawing();
}

void UIGraphic::OnDeactivatedWhileHidden() { ForgetDrawing(); }

void UIGraphic::OnDispose() {
    UIComponent::OnDispose();
    UICanvasUpdateRegistry::UnRegisterCanvasElementForRebuild(*this);
}

void UIGraphic::OnToolAdd(UIToolComponent& tool) {
    UIComponent::OnToolAdd(tool);
    if (auto* mesh = dynamic_cast<IUIGraphicMesh*>(&tool)) {
        // The mesh tool added last is the one in use. The plain pointer doesn't keep the tool
        // alive, so OnToolRemove has to clear it.
        customMesh_ = mesh;
        SetVerticesDirty();
    }
}

void UIGraphic::OnToolRemove(UIToolComponent& tool) {
    UIComponent::OnToolRemove(tool);
    if (customMesh_ && dynamic_cast<IUIGraphicMesh*>(&tool) == customMesh_) {
        customMesh_ = nullptr;
        SetVerticesDirty();
    }
}

void UIGraphic::WhenResized() {
    UIComponent::WhenResized();
    SetVerticesDirty();
    // During a layout rebuild the new size comes from the layout itself, and marking it would ask
    // for another one.
    if (!UICanvasUpdateRegistry::IsRebuildingLayout()) SetLayoutDirty();
}

void UIGraphic::WhenParentChanged() {
    canvas_ = {};
    if (Started()) CacheCanvas();
    if (Visiable()) SetAllDirty();
}

void UIGraphic::CacheCanvas() {
    UIPanel* const panel = FindAbove<UIPanel>(Owner());
    // Without a panel above, the last known one is kept, but the canvas becomes null and positions
    // are no longer moved to whole pixels.
    if (panel) panel_ = panel;
    canvas_ = panel ? panel->GetCanvas() : nullptr;
}

void UIGraphic::Rebuild(IUICanvasUpdate update) {
    const CanvasRenderer* renderer = canvasRenderer();
    // A culled graphic keeps its marks, so it is still outdated at a later call.
    if (update != IUICanvasUpdate::PreRender || !renderer || renderer->Culled()) return;
    if (vertsDirty_) {
        UpdateGeometry();
        // Cleared after the build, so a mark set by OnPopulateMesh or an effect is dropped here.
        vertsDirty_ = false;
    }
    if (materialDirty_) {
        UpdateMaterial();
        materialDirty_ = false;
    }
}

void UIGraphic::UpdateGeometry() {
    // Shared by all graphics: they are built one after another, and the renderer makes a copy.
    static VertexBuilder builder;
    static const Ref<Mesh> mesh = make<Mesh>();
    const Vector2 size = rectTransform().Size();
    // Needed although subclasses clear too: with a negative size OnPopulateMesh is skipped, and
    // the mesh of the previous graphic would still be in the builder.
    builder.Clear();
    if (size.x >= 0 && size.y >= 0) OnPopulateMesh(builder);
    for (const Weak<MeshEffect>& effect : meshEffects_)
        if (effect && effect->Enabled()) effect->ModifyMesh(builder);
    OnMeshBuilt(builder);
    builder.CopyTo(*mesh);
    canvasRenderer()->SetMesh(*mesh);
}

void UIGraphic::AddArea(VertexBuilder& toFill, const Vector4& bounds, const Vector4& uv) const {
    // UIFillMesh clears `toFill` when it draws, so with that tool only the last area added
    // remains.
    if (customMesh_)
        customMesh_->Draw(toFill, bounds, uv, color_);
    else
        toFill.AddQuad({bounds.x, bounds.y}, {bounds.z, bounds.w}, color_, {uv.x, uv.y}, {uv.z, uv.w});
}

void UIGraphic::UpdateMaterial() {
    if (!Visiable()) return;
    CanvasRenderer* renderer = canvasRenderer();
    renderer->SetMaterialCount(1);
    renderer->SetMaterial(materialForRendering());
    // Given separately from the material, so that graphics with different pictures can share one.
    renderer->SetTexture(mainTexture());
}

Vector2 UIGraphic::PixelAdjustPoint(const Vector2& point) const {
    return canvas() ? canvas()->SnapPoint(point, rectTransform()) : point;
}

Rect UIGraphic::GetPixelAdjustedRect() const {
    return canvas() ? canvas()->SnapRect(rectTransform()) : rectTransform().Area();
}

void UIGraphic::CrossFadeColor(const Color& targetColor, float duration, bool ignoreTimeScale, bool useAlpha,
                               bool useRGB) {
    CanvasRenderer* renderer = canvasRenderer();
    if (!renderer || !(useRGB || useAlpha)) return;
    // Stopped before the tint is read, so that two fades never write to the same renderer, and a
    // new fade goes on from where the old one was.
    Engine::Get().Routines().Stop(std::exchange(fading_, {}));
    const Color from = renderer->GetColor();
    if (from == targetColor) return;
    Color to = targetColor;
    // Channels that aren't wanted keep their current value. Fading the alpha of white to 0.5
    // passes {0, 0, 0, 0.5} and ends up with {1, 1, 1, 0.5}.
    if (!useAlpha) to.a = from.a;
    if (!useRGB) to = {from.r, from.g, from.b, to.a};
    // This tints the renderer and leaves color_ alone, so the mesh isn't rebuilt. The check also
    // keeps a duration of 0 away from the division in Fade.
    if (duration <= 0 || !ActiveAndEnabled())
        renderer->SetColor(to);
    else
        fading_ = Engine::Get().Routines().Start(*this, Fade(from, to, duration, ignoreTimeScale));
}

Routine UIGraphic::Fade(Color from, Color to, float duration, bool ignoreTimeScale) {
    const Engine& engine = Engine::Get();
    // The colors are parameters by value, because the routine outlives the call that started it.
    // With a duration of 0.5 and frames of 0.2 there are three steps, at 0.2, 0.4 and 0.6; the
    // last is the first one to reach the duration.
    for (float passed = 0; passed < duration;) {
        co_await EndOfFrame{};
        passed += ignoreTimeScale ? engine.RealDeltaTime() : engine.DeltaTime();
        canvasRenderer()->SetColor(Lerp(from, to, passed / duration));
    }
}
}   // namespace GameUI
