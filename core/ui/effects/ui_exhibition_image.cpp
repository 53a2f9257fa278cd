/*
 * Displays the texture into which an exhibition director films an actor. The director lives from
 * OnStart to OnEnd; OnShow and Switch ask it to show the actor, and OnHide hides it. OnUpdate
 * advances it and marks the control dirty when the texture changes, so that OnPopulateMesh draws
 * the new one. Touch positions go the other way, from the control's area to film coordinates.
 */
#include "core/ui/effects/ui_exhibition_image.h"
#include "core/assets/resources_mgr.h"
#include "core/ui/graphics/ui_picture.h"
#include "core/ui/ui_root.h"
#include "engine/render/renderer.h"

namespace GameUI {
FIELDS(UIExhibitionShowOverrideElement, FIELD(ID), FIELD(Yaw))
FIELDS(UIExhibitionShowOverride, FIELD(Description), FIELD(Default), FIELD(ActorDatas))
FIELDS_ON(UIExhibitionImage, UIMaskableGraphic, FIELD_AS("sceneId", sceneId_), FIELD_AS("actorId", actorId_),
          FIELD_AS("cameraOffset", cameraOffset_), FIELD_AS("initYaw", initYaw_),
          FIELD_AS("yawOverride", yawOverride_), FIELD_AS("playOnShow", playOnShow_),
          FIELD_AS("preserveAspect", preserveAspect_))

void UIExhibitionImage::OnInit() {
    UIMaskableGraphic::OnInit();
    if (yawOverride_.empty()) return;
    const auto yaws = ResourcesMgr::Instance().GetRes<UIExhibitionShowOverride>(yawOverride_);
    if (!yaws) return;
    for (const auto& actor : yaws->ActorDatas) yaws_[actor.ID] = actor.Yaw;
    // The file's default replaces the initYaw field; actors that the file does not list get this
    // angle.
    initYaw_ = yaws->Default.Yaw;
}

int UIExhibitionImage::GetActorInitYaw(int actorId) const {
    const auto found = yaws_.find(actorId);
    return found == yaws_.end() ? initYaw_ : found->second;
}

void UIExhibitionImage::OnStart() {
    UIMaskableGraphic::OnStart();
    director_ = Ports::ExhibitionDirector::Create(Core());
}

void UIExhibitionImage::OnEnd() {
    UIMaskableGraphic::OnEnd();
    // The member is emptied before Dispose, so texture() already returns null while the director
    // shuts down.
    if (const auto director = std::exchange(director_, nullptr)) director->Dispose();
}

void UIExhibitionImage::OnShow() {
    UIMaskableGraphic::OnShow();
    if (playOnShow_ && sceneId_ > 0 && actorId_ > 0) ShowActor();
    SetAllDirty();
}

void UIExhibitionImage::OnHide() {
    UIMaskableGraphic::OnHide();
    if (director_) director_->Hide();
}

void UIExhibitionImage::OnUpdate(float elapse) {
    UIMaskableGraphic::OnUpdate(elapse);
    if (!director_) return;
    // Holding a reference keeps the old texture alive, so a new one cannot take its address and
    // pass for unchanged.
    const Ref<Texture> before = director_->Texture();
    director_->Update(elapse);
    if (before != director_->Texture()) SetAllDirty();
}

Gesture UIExhibitionImage::ToFilmGesture(Gesture gesture) const {
    const auto place = ScreenPointToLocal(rectTransform(), gesture.position, UIRoot::Instance().Camera());
    const Rect area = VisibleArea();
    if (place && area.w > 0 && area.h > 0) {
        const Vector2 screen = Renderer::ScreenSize();
        // With an area that starts at x = -100 and is 200 wide, on a screen 1920 wide, a touch at
        // 50 becomes 150 / 200 * 1920 = 1440. Points outside the area are not clamped.
        gesture.position = {(place->x - area.x) / area.w * screen.x, (place->y - area.y) / area.h * screen.y};
    }
    return gesture;
}

void UIExhibitionImage::ShowActor() {
    if (director_) director_->Show(actorId_, GetActorInitYaw(actorId_), sceneId_, cameraOffset_);
}

// The id refers to the member itself, so it must be set before ShowActor reads it. On a hidden
// control only the id is stored; OnShow uses it if playOnShow_ is set.
void UIExhibitionImage::Switch(int& id, int to) {
    id = to;
    if (!Visiable()) return;
    if (sceneId_ > 0 && actorId_ > 0)
        ShowActor();
    else if (director_)
        director_->Hide();
    SetAllDirty();
}

void UIExhibitionImage::SetPreserveAspect(bool preserve) {
    if (preserve == preserveAspect_) return;
    preserveAspect_ = preserve;
    SetVerticesDirty();
}

Ref<Texture> UIExhibitionImage::mainTexture() const {
    const Ref<Texture> filmed = texture();
    return filmed ? filmed : materialTexture();
}

// Both the mesh and the touch conversion use this rectangle, so a touch matches the picture even
// when its proportions leave margins.
Rect UIExhibitionImage::VisibleArea() const {
    const Rect area = GetPixelAdjustedRect();
    const Ref<Texture> filmed = texture();
    if (!preserveAspect_ || !filmed) return area;
    return Fitted(area, {float(filmed->Width()), float(filmed->Height())}, rectTransform().Pivot());
}

void UIExhibitionImage::OnPopulateMesh(VertexBuilder& toFill) {
    toFill.Clear();
    if (!Visiable() || !texture()) return;
    AddArea(toFill, BoundsOf(VisibleArea()), {0, 0, 1, 1});
}
}   // namespace GameUI
