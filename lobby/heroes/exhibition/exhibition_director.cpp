/*
 * Builds a small set with its own camera, lights and shadow under one root, and films a hero on a
 * stage into a texture. Show requests both models, which may arrive in different frames, so Update
 * calls CheckReady until each has been noticed and set up. Touches are passed to the hero's
 * skills, and drags also turn hero and platform. Hide gives the hero and stage back for reuse and
 * drops the texture, so a later Show starts afresh.
 */
#include "lobby/heroes/exhibition/exhibition_director.h"
#include "core/app/core_util.h"
#include "core/ui/ui_root.h"
#include "engine/engine.h"
#include "engine/input/gestures.h"

static constexpr Vector3 NormCamPosition{1.2f, 2.25f, 9.97f}, NormCamRotation{7, 180, 0},
    ShadowOffset{0, -1, 0};

ExhibitionDirector::ExhibitionDirector(CoreUtil& core) : core_(core) {
    root_ = &SceneObject::Create("ExhibtionRoot");
    root_->SetActive(false);   // until it is shown
    lightRoot_ = &SceneObject::Create("LightRoot", root_.get());
    SceneObject& cameraObject = SceneObject::Create("Camera", root_.get());
    cameraObject.SetPosition(NormCamPosition);
    cameraObject.SetRotation(Quaternion::Euler(NormCamRotation));
    camera_ = &cameraObject.Add<Camera>();
    camera_->fieldOfView = 20;
    camera_->nearPlane = 0.3f;
    camera_->farPlane = 100;
    camera_->depth = -1;   // renders before the screen
    camera_->background = {0, 0, 0, 0};
    shadow_ = &SceneObject::Create("Shadow", root_.get()).Add<DynamicSceneShadow>();
    shadow_->Init(quality_);
}

void ExhibitionDirector::Dispose() {
    // Gives the hero and stage back to their proxies before the root goes, with the objects
    // created below it.
    Hide();
    if (root_) root_->Destroy();
}

// ---- Hero and stage

void ExhibitionDirector::Show(int actorId, int initYaw, int sceneId, const Vector3& cameraOffset) {
    shown_ = true;
    // Hide drops the texture, while a second Show without a Hide keeps the current one.
    if (!texture_) CreateTexture();
    root_->SetActive(true);
    // If this hero is already shown, it keeps its rotation and initYaw has no effect.
    SwitchActor(actorId, initYaw);
    SwitchScene(sceneId);
    cameraOffset_ = cameraOffset;
    // CheckReady places the camera only when a model has just become ready, so a new offset for
    // models already shown is applied here.
    PlaceCamera();
    // Touchable parts need this camera to turn a touch into a ray.
    ExhibitionActive::Instance().ActiveCamera = camera_.get();
}

void ExhibitionDirector::Hide() {
    if (!std::exchange(shown_, false)) return;
    texture_ = nullptr;
    camera_->target = nullptr;
    if (actor_) {
        // The proxy's Reset leaves a hero as it is, so the flag is cleared here. Otherwise
        // SetEnabled(true) would see no change at the next use and wouldn't activate the model.
        actor_->SetEnabled(false);
        core_.Proxy<ExhibitionActorFactory>().Recycle(std::exchange(actor_, nullptr));
    }
    if (scene_) {
        scene_->SetEnabled(false);
        core_.Proxy<ExhibitionSceneFactory>().Recycle(std::exchange(scene_, nullptr));
    }
    // A reused hero already has its model. Clearing the flags makes CheckReady treat it as new, so
    // it is placed and plays its entrance again.
    isActorReady_ = isSceneReady_ = false;
    root_->SetActive(false);
    ExhibitionActive::Instance().ActiveCamera = nullptr;
}

void ExhibitionDirector::SwitchActor(int actorId, int initYaw) {
    auto& actors = core_.Proxy<ExhibitionActorFactory>();
    if (actor_ && actor_->ActorId == actorId) return;
    if (actor_) {
        actor_->SetEnabled(false);
        actors.Recycle(std::exchange(actor_, nullptr));
    }
    isActorReady_ = false;
    actor_ = actors.Get(actorId);
    if (!actor_) return;
    // Clears what the player turned before. This comes before SetInitYaw, which sets the rotation
    // of a loaded model at once and would be overwritten.
    actor_->SetRotation({});
    actor_->SetInitYaw(initYaw);
    actor_->SetEnabled(true);
    // A reused hero may have its model already and is then set up without waiting for Update.
    CheckReady();
}

void ExhibitionDirector::SwitchScene(int sceneId) {
    auto& scenes = core_.Proxy<ExhibitionSceneFactory>();
    if (scene_ && scene_->ActorId == sceneId) return;
    if (scene_) {
        scene_->SetEnabled(false);
        scenes.Recycle(std::exchange(scene_, nullptr));
    }
    isSceneReady_ = false;
    scene_ = scenes.Get(sceneId);
    if (!scene_) return;
    scene_->SetEnabled(true);
    // The platform starts from the same rotation that SwitchActor gives the hero before its yaw.
    scene_->SetPlatformRotation({});
    CheckReady();
}

// Reacts once to each model that has become ready. If the hero arrives in frame 3 and the stage in
// frame 5, frame 3 sets lights and shadow, and frame 5 puts the hero on the platform, moves the
// camera and plays the entrance.
void ExhibitionDirector::CheckReady() {
    const bool hasNewScene = !isSceneReady_ && scene_ && scene_->ModelOk(),
               hasNewActor = !isActorReady_ && actor_ && actor_->ModelOk();
    if (!hasNewScene && !hasNewActor) return;
    isSceneReady_ |= hasNewScene;
    isActorReady_ |= hasNewActor;
    if (isSceneReady_ && isActorReady_) {
        actor_->SetPosition(scene_->PlatformPosition());
        PlaceCamera();
        actor_->SkillController.OnInput(ExhibitionSkillInputType::EnterScene);
    }
    if (!hasNewActor) return;
    SetLights();
    SetShadow();
}

void ExhibitionDirector::Update(float elapse) {
    if (!shown_) return;
    CheckReady();
    if (!actor_) return;
    actor_->Update(elapse);
    // The center of the body moves with the animation, so the shadow's camera follows it in every
    // update.
    if (isActorReady_ && actor_->StaticData().m_shadow.m_isEnabled) PlaceShadow();
}

// ---- Camera, lights and shadow

// Moves the camera back for heroes who are too tall for the picture.
void ExhibitionDirector::PlaceCamera() {
    constexpr float maxFittingHeight = 2.25f, backPerHeight = 7, maxBack = 2.5f;
    // A height of 2.4 is 0.15 too much and moves the camera back by 1.05; from about 2.61 on, the
    // limit of 2.5 holds. Smaller heroes give a negative value, which becomes 0. Until both models
    // are ready the height counts as fitting.
    const float excessHeight = isSceneReady_ && isActorReady_ ? actor_->Height() - maxFittingHeight : 0,
                back = std::clamp(excessHeight * backPerHeight, 0.f, maxBack);
    // The shift is along the camera's own axis. As the camera is turned by 180 degrees, it points
    // mostly to +z in the scene.
    const Vector3 offset = Quaternion::Euler(NormCamRotation) * Vector3{0, 0, -back};
    camera_->Owner().SetPosition(NormCamPosition + cameraOffset_ + offset);
}

// Quality changes the size, the samples per pixel, or both. On a screen of 1920 x 1080, Fantasy
// gives 3840 x 2160 with 8 samples; Low keeps the screen's size with one sample.
void ExhibitionDirector::CreateTexture() {
    float factor = 1;
    int samples = 1;
    switch (quality_) {
    case ExhibitionRenderQuality::Rubbish: factor = 0.7f; break;
    case ExhibitionRenderQuality::Middle: factor = 1.4f; break;
    case ExhibitionRenderQuality::High: samples = 2; break;
    case ExhibitionRenderQuality::Perfect: samples = 4; break;
    case ExhibitionRenderQuality::Fantasy:
        factor = 2;
        samples = 8;
        break;
    default: break;
    }
    const Vector2 screen = Engine::Get().ScreenSize() * factor;
    texture_ = make<RenderTarget>(int(screen.x), int(screen.y), samples);
    camera_->target = texture_;
}

void ExhibitionDirector::SetQuality(int quality) {
    // While hidden, the value is only stored here, and the next Show makes a texture of that
    // quality.
    if (std::exchange(quality_, quality) == quality || !shown_) return;
    // This is a new object, so whoever displays the picture has to ask Texture() again.
    CreateTexture();
    if (actor_) SetLights();
    shadow_->SetQuality(quality);
}

// The index may be at most the number of existing lights; exactly that number adds one. SetLights
// counts up from 0, which keeps to this.
Light& ExhibitionDirector::GetLight(std::size_t index) {
    if (index == lights_.size())
        lights_.emplace_back(
            &SceneObject::Create("light" + std::to_string(index), lightRoot_.get()).Add<Light>());
    return *lights_[index];
}

void ExhibitionDirector::SetLights() {
    std::size_t usedCount = 0;
    for (const ExhibitionLightInfo& info : actor_->StaticData().m_lights) {
        // A mask of 56 (8 + 16 + 32) passes High, which is 8, but not Middle, which is 4. Rows
        // left out take no light, so the used lights stay at the front of the list.
        if (!info.HasQuality(quality_)) continue;
        Light& light = GetLight(usedCount++);
        light.SetEnabled(true);
        light.kind = info.m_lightType;
        light.range = info.m_Range;
        light.intensity = info.m_Intensity;
        light.color = info.m_Color;
        light.cullingMask = 1;
        light.Owner().SetPosition(info.m_Position);
        light.Owner().SetRotation(Quaternion::Euler(info.m_Rotation));
    }
    // Switches off lights left over from a hero or a quality that needed more.
    for (; usedCount < lights_.size(); ++usedCount) lights_[usedCount]->SetEnabled(false);
}

void ExhibitionDirector::SetShadow() {
    const ExhibitionShadowInfo& info = actor_->StaticData().m_shadow;
    shadow_->SetEnableShadow(info.m_isEnabled);
    shadow_->ShadowColor = info.m_Color;
    shadow_->Owner().SetRotation(Quaternion::Euler(info.m_Rotation));
    PlaceShadow();
}

// The offsets are added along the world's axes, so the shadow's camera follows the body but
// doesn't circle it when the hero turns. With the body's center at y = 1 and m_Position.y = 3, it
// is placed at y = 3.
void ExhibitionDirector::PlaceShadow() {
    shadow_->Owner().SetWorldPosition(actor_->StaticData().m_shadow.m_Position + actor_->BodyPosition() +
                                      ShadowOffset);
}

// ---- Touches

bool ExhibitionDirector::Input(ExhibitionSkillInputType input, const Gesture& gesture) {
    // Touches are dropped until the model is loaded, but the result is true in that case too.
    if (actor_ && actor_->ModelOk()) actor_->SkillController.OnInput(input, &gesture);
    return true;
}

bool ExhibitionDirector::OnUITouchDown(const Gesture& gesture) {
    return Input(ExhibitionSkillInputType::TouchDown, gesture);
}

bool ExhibitionDirector::OnUITouchUp(const Gesture& gesture) {
    return Input(ExhibitionSkillInputType::TouchUp, gesture);
}

bool ExhibitionDirector::OnUIClick(const Gesture& gesture) {
    return Input(ExhibitionSkillInputType::TouchClick, gesture);
}

bool ExhibitionDirector::OnUIDrag(const Gesture& gesture) {
    constexpr float degrees = -0.25f;   // per unit
    // Dividing by the UI's scale makes the turn independent of it: 200 at a scale of 2 are 100
    // units, or -25 degrees.
    const float distance = gesture.move.x / UIRoot::Instance().Scale();
    const Quaternion turn = Quaternion::AngleAxis(degrees * distance, {0, 1, 0});
    // Both get the same turn, so the hero doesn't slide round on the platform. Models that are
    // still loading take it over later.
    if (scene_) scene_->SetPlatformRotation(scene_->PlatformRotation() * turn);
    if (actor_) actor_->SetRotation(actor_->Rotation() * turn);
    return Input(ExhibitionSkillInputType::TouchDrag, gesture);
}
