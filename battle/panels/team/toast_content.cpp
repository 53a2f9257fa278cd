/*
 * Runs the animations of the notice from two progress values that grow with the frame time. Reset
 * sets both below zero, and the next step of each animation then starts at exactly 0, whatever the
 * frame time. Without a Reset before it, the slash plays no sound.
 */
#include "battle/panels/team/toast_content.h"
#include "core/sound/wwise_controller.h"
#include "engine/engine.h"
#include "engine/render/material.h"

namespace GameUI {
namespace {
// Advances an animation. Returns false in the first step after a reset.
bool Advance(float& progress, float speed) {
    const bool hasBegun = progress >= 0;
    progress = hasBegun ? progress + Engine::Get().DeltaTime() * speed : 0;
    return hasBegun;
}
}   // namespace

ToastContent::ToastContent(UIContainer& panel) {
    BindControls(panel);
    anchor_ = right_->UiRect().PositionUi();
    // Works on a copy, so that changes of _VParam stay within this notice. Without a material
    // slashMat_ remains null, hence the checks before each Set.
    if (const Ref<Material> shared = slash_->material()) slashMat_ = shared->Copy();
    slash_->SetMaterial(slashMat_);
}

void ToastContent::CustomSetActive(bool isActive) {
    content_->UiRect().SetScale(isActive ? Vector3(1, 1, 1) : Vector3());
}

void ToastContent::SetAllyActive(bool isAlly) {
    KillerFrameBlue->SetActive(isAlly);
    BeKillCampRed->SetActive(isAlly);
    BeKillerFrameBlue->SetActive(!isAlly);
    KillCampRed->SetActive(!isAlly);
}

void ToastContent::Reset() {
    slashProgress_ = shakeProgress_ = -1;
    if (slashMat_) slashMat_->Set("_VParam", 1.f);
}

void ToastContent::SetSlashProcess() {
    if (!Advance(slashProgress_, 12.5f)) WwiseHelper::PostUISoundEvent("ui_killfx_slash");
    const float t = std::clamp(slashProgress_, 0.f, 1.f);
    if (slashMat_) slashMat_->Set("_VParam", 1 - (3 * t * t - 2 * t * t * t));
}

// Shakes it diagonally, less and less.
void ToastContent::ShakeRightContent() {
    Advance(shakeProgress_, 5);
    const float c = std::clamp(shakeProgress_, 0.f, 1.f), left = (1 - c) * (1 - c);
    // A triangle wave whose phase of 0.25 starts the shake at rest: c = 0 gives s = -0.5 and
    // offset 14 * (-1 + 2 * 0.5) = 0. At c = 1 `left` is 0, which ends it at the anchor.
    const float turn = std::fmod(2 * c + 0.25f, 2.f), p = turn > 1 ? 2 - turn : turn, s = 2 * p - 1;
    const float offset = 14 * (-left + 2 * left * s * s * (3 - 2 * std::abs(s)));
    right_->UiRect().SetPositionUi({anchor_.x - offset, anchor_.y + offset});
}
}   // namespace GameUI
