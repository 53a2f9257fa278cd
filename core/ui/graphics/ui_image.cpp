/*
 * Draws a sprite as one stretched picture, as nine slices with fixed borders, or as repeated
 * tiles. A change of sprite passes through Activate, which picks the override or the image's own
 * sprite and marks the graphic dirty; texture, alpha texture, sizes and mesh then come from that
 * active sprite. OnPopulateMesh chooses the drawing method by type. Sprites are measured in pixels
 * and rectangles in canvas units, so borders, tiles and native sizes are divided by pixelsPerUnit.
 */
#include "core/ui/graphics/ui_image.h"

namespace GameUI {
// The numbers must match the order of the values in UIImageType.
std::span<const EnumText> EnumTexts(UIImageType) {
    static constexpr EnumText texts[] = {{"Simple", 0}, {"Sliced", 1}, {"Tiled", 2}};
    return texts;
}
FIELDS_ON(UIImage, UIMaskableGraphic, FIELD_AS("sprite", picture_), FIELD_AS("type", type_),
          FIELD_AS("preserveAspect", preserveAspect_), FIELD_AS("fillCenter", fillCenter_))

void UIImage::OnInit() {
    UIPicture::OnInit();
    Activate();
}

void UIImage::SetOverrideSprite(const Ref<Sprite>& sprite) {
    if (sprite == overrideSprite_) return;
    overrideSprite_ = sprite;
    Activate();
}

// The override wins over the image's own sprite. While it is shown, a new own sprite leaves the
// active one as it was, so nothing is rebuilt.
void UIImage::Activate() {
    const Ref<Sprite>& active = overrideSprite_ ? overrideSprite_ : sprite();
    if (active == activeSprite_) return;
    activeSprite_ = active;
    SetAllDirty();
}

Ref<Texture> UIImage::mainTexture() const {
    return activeSprite_ ? activeSprite_->texture : materialTexture();
}

void UIImage::UpdateMaterial() {
    UIGraphic::UpdateMaterial();
    // Null takes away the alpha texture of an earlier sprite when the new one has none.
    if (CanvasRenderer* renderer = canvasRenderer())
        renderer->SetAlphaTexture(activeSprite_ ? activeSprite_->alpha : nullptr);
}

float UIImage::fillAmount() const {
    const auto* fill = dynamic_cast<const IUIFillMesh*>(customMesh());
    return fill ? fill->FillAmount() : 1;
}

// Without a mesh tool that can fill, the amount is dropped and fillAmount stays at 1.
void UIImage::SetFillAmount(float amount) {
    if (auto* fill = dynamic_cast<IUIFillMesh*>(customMesh())) fill->SetFillAmount(amount);
}

// How many sprite pixels make one canvas unit. A sprite with 200 on a canvas with 100 gives 2, so
// 60 pixels become 30 units.
float UIImage::pixelsPerUnit() const {
    return (activeSprite_ ? activeSprite_->pixelsPerUnit : 100) /
           (canvas() ? canvas()->referencePixelsPerUnit : 100);
}

void UIImage::SetNativeSize() {
    if (!activeSprite_) return;
    RectObject& rect = rectTransform();
    // With both anchors in one place the size delta is the whole size; otherwise it would be added
    // to the distance between them.
    rect.SetAnchors(rect.AnchorMin(), rect.AnchorMin());
    rect.SetSizeDelta(Vector2{activeSprite_->area.w, activeSprite_->area.h} / pixelsPerUnit());
    SetLayoutDirty();
}

// A simple image asks for the whole sprite, the others only for their borders: 20 on the left and
// 20 on the right make 40 pixels, however wide the middle is.
Vector2 UIImage::PreferredSize() const {
    if (!activeSprite_) return {};
    const Vector4& b = activeSprite_->border;
    return (type_ == UIImageType::Simple ? Vector2{activeSprite_->area.w, activeSprite_->area.h}
                                         : Vector2{b.x + b.z, b.y + b.w}) /
           pixelsPerUnit();
}

void UIImage::OnPopulateMesh(VertexBuilder& toFill) {
    toFill.Clear();
    if (!Visiable() || !activeSprite_) return;
    switch (type_) {
    case UIImageType::Simple: return DrawSimple(toFill, preserveAspect_);
    // Without borders there is nothing to slice: the sprite is stretched over the whole area,
    // whatever preserveAspect_ says.
    case UIImageType::Sliced: return hasBorder() ? DrawSliced(toFill) : DrawSimple(toFill, false);
    case UIImageType::Tiled: return DrawTiled(toFill);
    }
}

// The area of the sprite's visible part. The padding that was removed when it was packed stays free.
Vector4 UIImage::DrawingDimensions(bool shouldPreserveAspect) const {
    const Vector4& padding = activeSprite_->padding;
    const Vector2 size{activeSprite_->area.w, activeSprite_->area.h};
    Rect r = GetPixelAdjustedRect();
    // At least 1, so that a sprite without an area doesn't lead to a division by zero.
    const float w = std::max(std::round(size.x), 1.f), h = std::max(std::round(size.y), 1.f);
    if (shouldPreserveAspect) r = Fitted(r, size, rectTransform().Pivot());
    // Padding counts as a share of the sprite. One that is 100 wide, with 10 free on the left and
    // 20 on the right, covers 20 to 160 of a rectangle from 0 to 200.
    return {r.x + r.w * (padding.x / w), r.y + r.h * (padding.y / h), r.x + r.w * ((w - padding.z) / w),
            r.y + r.h * ((h - padding.w) / h)};
}

void UIImage::DrawSimple(VertexBuilder& toFill, bool preserveAspect) {
    AddArea(toFill, DrawingDimensions(preserveAspect), activeSprite_->OuterUv());
}

namespace {
Vector4 Divided(const Vector4& v, float divisor) {
    return {v.x / divisor, v.y / divisor, v.z / divisor, v.w / divisor};
}

// Borders that would overlap share the available space.
Vector4 GetAdjustedBorders(Vector4 border, const Rect& rect) {
    const auto fit = [](float& a, float& b, float size) {
        const float sum = a + b;
        if (sum == 0 || sum <= size) return;
        // Both shrink by the same factor: 20 and 20 on a width of 30 become 15 each.
        a *= size / sum;
        b *= size / sum;
    };
    fit(border.x, border.z, rect.w);
    fit(border.y, border.w, rect.h);
    return border;
}
}   // namespace

void UIImage::DrawSliced(VertexBuilder& toFill) {
    const Vector4 outer = activeSprite_->OuterUv(), inner = activeSprite_->InnerUv();
    const Rect r = GetPixelAdjustedRect();
    const Vector4 b = GetAdjustedBorders(Divided(activeSprite_->border, pixelsPerUnit()), r),
                  p = Divided(activeSprite_->padding, pixelsPerUnit());
    // Four lines along each axis enclose three columns and three rows; x[i] belongs to u[i] and
    // y[j] to v[j]. Only the outermost lines move in by the padding.
    const float x[] = {r.x + p.x, r.x + b.x, r.Right() - b.z, r.Right() - p.z},
                y[] = {r.y + p.y, r.y + b.y, r.Top() - b.w, r.Top() - p.w},
                u[] = {outer.x, inner.x, inner.z, outer.z}, v[] = {outer.y, inner.y, inner.w, outer.w};
    for (int i = 0; i < 3; ++i)
        for (int j = 0; j < 3; ++j)
            if (fillCenter_ || i != 1 || j != 1)
                AddQuad(toFill, {x[i], y[j], x[i + 1], y[j + 1]}, {u[i], v[j], u[i + 1], v[j + 1]}, color());
}

void UIImage::DrawTiled(VertexBuilder& toFill) {
    // Along a side; if there would be more, they become larger.
    constexpr float maxTiles = 128;
    const Vector4 outer = activeSprite_->OuterUv(), inner = activeSprite_->InnerUv(),
                  border = activeSprite_->border;
    const Rect r = GetPixelAdjustedRect();
    const Vector4 b = GetAdjustedBorders(Divided(border, pixelsPerUnit()), r);

    // The pieces along a side: where they begin and end, and how much of a tile they show.
    struct Piece {
        float from, to, part;
    };
    const auto cut = [&](float from, float to, float tile) {
        std::vector<Piece> pieces;
        // Steps of zero or less would never reach the end, so a single tile takes the whole side.
        if (tile <= 0) tile = to - from;
        tile = std::max(tile, (to - from) / maxTiles);
        // A side of 100 with tiles of 40 is cut into 0 to 40, 40 to 80 and 80 to 100; the last
        // piece shows half a tile.
        for (float at = from; at < to; at += tile)
            pieces.push_back({at, std::min(at + tile, to), std::min((to - at) / tile, 1.f)});
        return pieces;
    };
    const float left = r.x + b.x, right = r.Right() - b.z, bottom = r.y + b.y, top = r.Top() - b.w;
    // Only the sprite's middle is repeated. Its size comes from the sprite's full borders, not
    // from those shrunk to fit the rectangle.
    const auto columns = cut(left, right, (activeSprite_->area.w - border.x - border.z) / pixelsPerUnit());
    const auto rows = cut(bottom, top, (activeSprite_->area.h - border.y - border.w) / pixelsPerUnit());
    const auto u = [&](const Piece& p) { return Lerp(inner.x, inner.z, p.part); };
    const auto v = [&](const Piece& p) { return Lerp(inner.y, inner.w, p.part); };
    const auto add = [&](const Vector4& bounds, const Vector4& uv) { AddQuad(toFill, bounds, uv, color()); };

    if (fillCenter_)
        for (const Piece& y : rows)
            for (const Piece& x : columns) add({x.from, y.from, x.to, y.to}, {inner.x, inner.y, u(x), v(y)});
    if (!hasBorder()) return;
    // Edges repeat along their side only; across it they show the whole border. They use the same
    // pieces as the center, so a cut tile and the edge beside it end at the same place.
    for (const Piece& y : rows) {
        add({r.x, y.from, left, y.to}, {outer.x, inner.y, inner.x, v(y)});
        add({right, y.from, r.Right(), y.to}, {inner.z, inner.y, outer.z, v(y)});
    }
    for (const Piece& x : columns) {
        add({x.from, r.y, x.to, bottom}, {inner.x, outer.y, u(x), inner.y});
        add({x.from, top, x.to, r.Top()}, {inner.x, inner.w, u(x), outer.w});
    }
    add({r.x, r.y, left, bottom}, {outer.x, outer.y, inner.x, inner.y});
    add({right, r.y, r.Right(), bottom}, {inner.z, outer.y, outer.z, inner.y});
    add({r.x, top, left, r.Top()}, {outer.x, inner.w, inner.x, outer.w});
    add({right, top, r.Right(), r.Top()}, {inner.z, inner.w, outer.z, outer.w});
}
}   // namespace GameUI
