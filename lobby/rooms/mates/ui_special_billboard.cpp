/*
 * Projects points of a rotating object onto the screen in each late update, moves an icon to each
 * of them and rebuilds the mesh of the bands between them. Facing yields one number per point, and
 * the icon's scale and brightness and the band's width and opacity at that end follow from it.
 * OnInit must have collected the images and created the bands before that; the place of an image
 * in images_ is also the number that links_ refer to.
 */
#include "lobby/rooms/mates/ui_special_billboard.h"
#include "core/ui/effects/ui_fx_player.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_panel.h"
#include "core/ui/ui_root.h"

namespace GameUI {
FIELDS(ImageInfo, FIELD_AS("vert", vert_), FIELD_AS("img", img_), FIELD_AS("bkg", bkg_),
       FIELD_AS("text", text_), FIELD_AS("links", links_))
FIELDS_ON(UISpecialBillboard, UIComponent, FIELD_AS("UIscale", UIscale), FIELD_AS("trans", trans_),
          FIELD_AS("anim", anim_), FIELD_AS("canvas", canvas_), FIELD_AS("meshSorting", meshSorting_),
          FIELD_AS("minCos", minCos_), FIELD_AS("minLinkWidth", minLinkWidth_))

void ImageInfo::SetIcon(const Ref<Sprite>& icon) {
    if (img_) img_->SetSprite(icon);
}

void ImageInfo::SetName(const std::string& name) {
    if (text_) text_->SetText(name);
}

void UISpecialBillboard::OnInit() {
    UIComponent::OnInit();
    for (ImageInfo* const image : Owner().GetAllBelow<ImageInfo>()) images_.emplace_back(image);
    if (!anim_ && trans_) anim_ = trans_->GetBelow<Animation>();
    // The bands are created below this object, so they are hidden with it, and before the loop
    // over the renderers, so that they get the visible layer too.
    auto& bands = SceneObject::Create("Bands", &Owner()).Add<MeshRenderer>();
    bands.mesh = make<Mesh>();
    bands.materials = {Material::DefaultUI()};
    bands.texture = Texture::White();
    bands_ = &bands;
    // The layer that the screens' camera sees.
    const int visibleLayer = UIFxRoot::Instance().NoRenderTxtRoot().Layer();
    for (const MeshRenderer* const mesh : Owner().GetAllBelow<MeshRenderer>())
        mesh->Owner().SetLayer(visibleLayer);
}

// The rotating object and the bands are drawn just above the panel, and the icons above them.
void UISpecialBillboard::OnShow() {
    UIComponent::OnShow();
    Owner().SetActive(true);
    const UIPanel* const panel = UIPanel::GetRootPanel(Owner());
    if (!panel) return;
    // With the panel at order 10, the object and the bands get 11 and the icons 12.
    const int order = panel->GetCanvas()->sortingOrder;
    bands_->sortingOrder = order + 1;
    if (meshSorting_) meshSorting_->sortingOrder = order + 1;
    if (!canvas_) return;
    canvas_->overrideSorting = true;
    canvas_->sortingOrder = order + 2;
}

void UISpecialBillboard::OnHide() {
    UIComponent::OnHide();
    Owner().SetActive(false);
}

void UISpecialBillboard::OnDispose() {
    UIComponent::OnDispose();
    // The list is emptied first; then the icons let go of their sprites. An image may already be
    // gone by now, hence the check.
    for (const Ref<ImageInfo>& image : std::exchange(images_, {}))
        if (image) image->SetIcon(nullptr);
    if (bands_) bands_->Owner().Destroy();
}

void UISpecialBillboard::PlayAnim() {
    if (!anim_) return;
    anim_->Play();
    anim_->SetTime(0);
}

// PlayAnim rewinds to time 0 first; stopping alone would not go through that rewind.
void UISpecialBillboard::ResetAnim() {
    PlayAnim();
    if (anim_) anim_->Stop();
}

// Takes the cosine of the angle between the point's direction from the centre and the negative z
// axis, which leads to the player, and maps minCos_..1 to 0..1. With -0.174, a point at the very
// side has cosine 0 and gets 0.174 / 1.174 = 0.148; one at the back is cut off at 0. Needs trans_,
// and minCos_ below 1.
float UISpecialBillboard::Facing(const Vector3& point) const {
    const float cosine = -(point - trans_->WorldPosition()).Normalized().z;
    return std::max(0.f, (cosine - minCos_) / (1 - minCos_));
}

void UISpecialBillboard::EveryFrameLate() {
    if (!trans_ || !bands_) return;
    // World positions are gathered before anything is drawn, because a band needs the point at its
    // other end as well.
    std::vector<Vector3> points;
    for (const Ref<ImageInfo>& image : images_) points.push_back(trans_->ToWorld().Point(image->vert_));

    for (std::size_t i = 0; i < points.size(); ++i) {
        const ImageInfo& image = *images_[i];
        // At 0.148 and a UIscale of 2, the scale is 0.296 and the alpha 0.4 + 0.6 * 0.148 = 0.489.
        // At 0 the icon shrinks to nothing, although its alpha is still 0.4.
        const float facing = Facing(points[i]), scale = facing * UIscale;
        for (const Weak<UIImage>& picture : {image.img_, image.bkg_})
            if (picture) picture->SetColor({1, 1, 1, Lerp(0.4f, 1.f, facing)});
        SceneObject& icon = image.Owner();
        // Only x and y follow the point; the icon keeps its own depth.
        icon.SetWorldPosition({points[i].x, points[i].y, icon.WorldPosition().z});
        icon.SetScale({scale, scale, scale});
    }

    // Bands are flat on the screen. The more a point faces the player, the wider is that end of the band.
    static VertexBuilder strips;
    // The builder is shared by the billboards and reused in each frame, so old quads must go
    // first.
    strips.Clear();
    const float depth = Owner().WorldPosition().z;
    const float unit = UIRoot::Instance().Mount().ToWorld().Scale().x * UIFxConstant::unit2Pixel;
    const Matrix4 toLocal = bands_->Owner().ToWorld().Inverse();
    for (std::size_t i = 0; i < points.size(); ++i)
        for (const int link : images_[i]->links_) {
            // The numbers come from the layout and may point past the list. A link named at both
            // ends would draw its band twice, so name it at one.
            if (link < 0 || link >= int(points.size())) continue;
            const Vector3 ends[] = {points[i], points[link]};
            const Vector2 way = (ends[1].XY() - ends[0].XY()).Normalized();
            Vertex corners[4];
            for (std::size_t end = 0; end < 2; ++end) {
                // Half the width: 0.2 units for a point in front, 0.1 for one that has turned
                // away, where the alpha is 0 as well.
                const float facing = Facing(ends[end]), width = 0.1f * facing + minLinkWidth_;
                const Vector2 aside = Vector2{way.y, -way.x} * (width * unit);
                // The first end fills corners 0 and 1, the second 3 and 2, so the corners run
                // around the quad instead of crossing over.
                corners[end * 3].position = toLocal.Point({ends[end].XY() + aside, depth});
                corners[end + 1].position = toLocal.Point({ends[end].XY() - aside, depth});
                corners[end * 3].color = corners[end + 1].color = Color{1, 1, 1, 0.8f * facing};
            }
            strips.AddQuad(corners);
        }
    // Copied even without any quads, so that bands of the last frame don't stay.
    strips.CopyTo(*bands_->mesh);
}
}   // namespace GameUI
