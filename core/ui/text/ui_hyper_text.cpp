/*
 * Draws a text together with its pictures and links. GeneratorInput has the processor convert the
 * markup, and OnPopulateMesh then uses the recorded spans to move letters and to prepare the
 * pictures' vertices. OnMeshBuilt sets up the links, moves the pictures to renderers of their own
 * and tints what remains. This relies on four vertices for each unit of the output, so no step may
 * remove vertices or change their order. The other methods keep the pictures' renderers in step
 * with the text's material, culling, clipping and visibility.
 */
#include "core/ui/text/ui_hyper_text.h"

namespace GameUI {
FIELDS_ON(UIHyperText, UIText, FIELD_AS("styles", stylesPath_), FIELD_AS("interactable", interactable_),
          FIELD_AS("openURLPatterns", openURLPatterns_), FIELD_AS("linkHitboxPadding", linkHitboxPadding_),
          FIELD_AS("quadMaterial", quadMaterial_), FIELD_AS("overrideFontSize", overrideFontSize_),
          FIELD_AS("overrideFontColor", overrideFontColor_),
          FIELD_AS("overrideFontStyle", overrideFontStyle_),
          FIELD_AS("overrideLineSpacing", overrideLineSpacing_),
          FIELD_AS("overrideLinkHitboxPadding", overrideLinkHitboxPadding_))

void UIHyperText::AddMissing() {
    UIText::AddMissing();
    if (!Owner().Get<UIHotArea>()) Owner().Add<UIHotArea>();
}

void UIHyperText::OnInit() {
    UIText::OnInit();
    styles_ = HyperTextStyles::Find(stylesPath_);
    hotArea_ = GetTool<UIHotArea>();
    if (hotArea_) hotArea_->SetInteractable(interactable_);
}

// `to` is one of the processor's own lists. The processor doesn't notice changes to them, hence
// SetDirty; equal lists return early and cause no rebuild.
void UIHyperText::SetKeywords(std::vector<KeywordCollection>& to, std::vector<KeywordCollection> keywords) {
    if (keywords == to) return;
    to = std::move(keywords);
    processor_.SetDirty();
    SetAllDirty();
}

// These use the sheet's values, unless the text's own take precedence or the sheet has none.
Ref<Font> UIHyperText::FontToUse() const {
    // There is no override flag for the font: the text's own font wins whenever it is set.
    if (font() || !styles_ || styles_->font.empty()) return font();
    return Font::Find(styles_->font);
}

int UIHyperText::FontSizeToUse() const {
    return overrideFontSize_ || !styles_ || styles_->fontSize < 1 ? fontSize() : styles_->fontSize;
}

TextSettings UIHyperText::GetGenerationSettings(const Vector2& extents) const {
    TextSettings settings = UIText::GetGenerationSettings(extents);
    if (!styles_) return settings;
    // An alpha of 0, the default, means that the sheet sets no color. In the same way, Normal
    // below means that it sets no font style.
    if (!overrideFontColor_ && styles_->textColor.a > 0) settings.color = styles_->textColor;
    if (!overrideFontStyle_ && styles_->fontStyle != FontStyle::Normal)
        settings.fontStyle = styles_->fontStyle;
    if (!overrideLineSpacing_ && styles_->lineSpacing > 0) settings.lineSpacing = styles_->lineSpacing;
    return settings;
}

const std::string& UIHyperText::GeneratorInput() {
    // The size is passed because relative sizes such as "120%" are converted with it. Unchanged
    // input returns the earlier result.
    processor_.Process(text(), styles_, FontSizeToUse(), supportRichText());
    return processor_.OutputText();
}

void UIHyperText::SetVerticesDirty() {
    UIText::SetVerticesDirty();
    verticesDirty_ = true;
}

void UIHyperText::UpdateGeometry() {
    // These are indices into links_, which is rebuilt with the mesh, so old ones could point to a
    // different link.
    linkUnderCursor_ = linkOnPointerDown_ = -1;
    // Cleared before the rebuild, so that a change made during it marks the vertices as dirty
    // again.
    verticesDirty_ = false;
    UIText::UpdateGeometry();
}

void UIHyperText::EnsureGeometry() {
    // Without a renderer nothing is built and the flag stays set, so a later call can still do it.
    if (verticesDirty_ && canvasRenderer()) UpdateGeometry();
}

// Each unit of the processor's output has four vertices, in order.
void UIHyperText::OnPopulateMesh(VertexBuilder& toFill) {
    UIText::OnPopulateMesh(toFill);
    // Vertical offsets are in font sizes, so they need the size really used. With best fit that is
    // the generator's choice, converted to units: 45 at 2 pixels per unit gives 22.5, rounded up
    // to 23.
    const float size = resizeTextForBestFit() ? std::ceil(float(Generator().FontSizeUsed()) / pixelsPerUnit())
                                              : float(FontSizeToUse());
    const auto lift = [&](const HyperTextProcessor::Span& span, float offset) {
        // A span from unit 3 to 5 covers vertices 12 to 23. The limit matters when the generator
        // has cut the text off within the span.
        const auto end = std::min(std::size_t(span.last + 1) * 4, toFill.Count());
        for (auto i = std::size_t(span.first) * 4; i < end; ++i)
            toFill.vertices[i].position.y += offset * size;
    };
    for (const auto& quad : processor_.Quads()) {
        const auto first = std::size_t(quad.first) * 4;
        if (first >= toFill.Count()) continue;   // cut off with its line
        lift(quad, quad.style->verticalOffset);
        const Vector4 uv = quad.sprite ? quad.sprite->OuterUv() : Vector4{0, 0, 1, 1};
        // One corner for each vertex, going round the picture: for a whole texture (0,1), (1,1),
        // (1,0), (0,0).
        const Vector2 corners[] = {{uv.x, uv.w}, {uv.z, uv.w}, {uv.z, uv.y}, {uv.x, uv.y}};
        for (std::size_t i = 0; i < 4; ++i) {
            toFill.vertices[first + i].uv0 = corners[i];
            if (!quad.style->respectColorization) toFill.vertices[first + i].color = quad.style->color;
        }
    }
    // Offsets add up: a picture in a link within a styled span is moved by the offsets of all
    // three.
    for (const auto& link : processor_.Links()) lift(link, link.style->verticalOffset);
    for (const auto& tag : processor_.Tags()) lift(tag, tag.style->verticalOffset);
}

// Shadows and outlines add their copies of all letters before the letters themselves.
void UIHyperText::OnMeshBuilt(VertexBuilder& mesh) {
    const std::size_t letters = std::min(mesh.Count(), std::size_t(Generator().VisibleCount()) * 4);
    // MakeLinks gets the mesh while the pictures still have their full size; TakeQuads then
    // collapses their places.
    MakeLinks(mesh, letters);
    TakeQuads(mesh, letters);
    if (links_.empty()) return;
    // Copied after the pictures are taken out but before tinting, so that glyphs_ holds the
    // untinted colors. Texts without links don't need the copy.
    mesh.CopyTo(*glyphs_);
    Tint(mesh.vertices);
}

// Pictures have their own textures, so they are drawn separately. Their places in the text's own mesh shrink
// to nothing.
void UIHyperText::TakeQuads(VertexBuilder& mesh, std::size_t letters) {
    // Renderers left over from a text with more pictures would otherwise go on drawing them.
    ClearQuads();
    quadCount_ = letters ? processor_.Quads().size() : 0;
    for (std::size_t i = 0; i < quadCount_; ++i) {
        // Comes before the check for cut-off pictures because UpdateQuadMaterials expects a
        // renderer for each index below quadCount_.
        CanvasRenderer& renderer = RendererOf(i);
        const auto firstVertex = std::size_t(processor_.Quads()[i].first) * 4;
        if (firstVertex + 4 > letters) continue;
        Mesh& picture = *quads_[i].mesh;
        picture.Clear();
        // Visits the picture in each copy of the letters, so that it gets their shadows too. With
        // 40 vertices per copy, 120 in all and the picture at 8, these are 8, 48 and 88. letters
        // isn't 0 here, as quadCount_ would be 0 as well.
        for (std::size_t copy = firstVertex; copy + 4 <= mesh.Count(); copy += letters) {
            const auto first = std::uint32_t(picture.vertices.size());
            for (std::size_t corner = copy; corner < copy + 4; ++corner) {
                picture.vertices.push_back(mesh.vertices[corner]);
                // Moving the corners onto the first one hides the place without removing vertices,
                // which would shift the units after it.
                mesh.vertices[corner].position = mesh.vertices[copy].position;
            }
            // Two triangles for each copy; for the second, which starts at vertex 4, these are 4,
            // 5, 6 and 6, 7, 4.
            for (const std::uint32_t corner : {0, 1, 2, 2, 3, 0}) picture.indices.push_back(first + corner);
        }
        picture.Changed();
        renderer.SetMesh(picture);
    }
    UpdateQuadMaterials();
}

CanvasRenderer& UIHyperText::RendererOf(std::size_t quad) {
    // TakeQuads asks for the indices in ascending order from 0, so adding one entry is enough.
    if (quad == quads_.size()) quads_.emplace_back();
    Weak<CanvasRenderer>& renderer = quads_[quad].renderer;
    // The reference is weak, so a renderer whose object has been destroyed is created anew.
    if (!renderer) renderer = &RectObject::Create("<quad>", &Owner()).Add<CanvasRenderer>();
    auto& object = static_cast<RectObject&>(renderer->Owner());
    // Set again on each use, since the text may have changed in the meantime. The pivot has to
    // match because the picture's vertices are in the text's own space.
    object.SetLayer(Owner().Layer());
    object.SetPivot(rectTransform().Pivot());
    object.Fill();
    renderer->SetCulled(canvasRenderer()->Culled());
    if (canvasRenderer()->Clipped())
        renderer->EnableClipping(canvasRenderer()->Clip());
    else
        renderer->DisableClipping();
    return *renderer;
}

void UIHyperText::ClearQuads() {
    for (const QuadRenderer& quad : quads_)
        if (quad.renderer) quad.renderer->Clear();
}

void UIHyperText::UpdateMaterial() {
    UIText::UpdateMaterial();
    if (Visiable()) UpdateQuadMaterials();
}

void UIHyperText::UpdateQuadMaterials() {
    // The text's own material has to be set first.
    if (!quadCount_ || !canvasRenderer()->MaterialCount()) return;
    // Taken from the text's material, so that the pictures are masked in the same way as the
    // letters.
    const StencilState& mask = canvasRenderer()->GetMaterial()->stencil;
    for (std::size_t i = 0; i < quadCount_; ++i) {
        const Ref<Sprite>& sprite = processor_.Quads()[i].sprite;
        CanvasRenderer& renderer = *quads_[i].renderer;
        const Ref<Texture> alpha = sprite ? sprite->alpha : nullptr;
        const Ref<Material> material = quadMaterial_ ? quadMaterial_
                                       : alpha       ? Material::DefaultUISplitAlpha()
                                                     : Material::DefaultUI();
        // Kept until the new masked material has been obtained, so that one used both before and
        // after isn't given up in between.
        const Ref<Material> old = quads_[i].masked;
        quads_[i].masked = mask == StencilState() ? nullptr : Material::WithStencil(material, mask);
        if (old) Material::ReleaseStencil(old);
        renderer.SetMaterialCount(1);
        renderer.SetMaterial(quads_[i].masked ? quads_[i].masked : material);
        renderer.SetTexture(sprite ? sprite->texture : Texture::White());
        renderer.SetAlphaTexture(alpha);
    }
}

void UIHyperText::OnHide() {
    UIText::OnHide();
    if (canvasRenderer() && canvasRenderer()->Empty()) ClearQuads();   // otherwise its whole panel is hidden
}

void UIHyperText::OnDeactivatedWhileHidden() {
    UIText::OnDeactivatedWhileHidden();
    ClearQuads();
}

void UIHyperText::OnDispose() {
    UIText::OnDispose();
    for (QuadRenderer& quad : quads_)
        if (const Ref<Material> masked = std::exchange(quad.masked, nullptr))
            Material::ReleaseStencil(masked);
}

void UIHyperText::Cull(const Rect& clipRect, bool validRect) {
    // Goes first, because the pictures take over the culled state that the text has afterwards.
    UIText::Cull(clipRect, validRect);
    for (const QuadRenderer& quad : quads_)
        if (quad.renderer) quad.renderer->SetCulled(canvasRenderer()->Culled());
}

void UIHyperText::SetClipRect(const Rect& clipRect, bool validRect) {
    UIText::SetClipRect(clipRect, validRect);
    // Also reaches renderers that the current text doesn't use. Ones created later copy the
    // clipping from the text's renderer in RendererOf.
    for (const QuadRenderer& quad : quads_)
        if (!quad.renderer)
            continue;
        else if (validRect)
            quad.renderer->EnableClipping(clipRect);
        else
            quad.renderer->DisableClipping();
}
}   // namespace GameUI
