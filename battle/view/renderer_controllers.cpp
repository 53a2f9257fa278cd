/*
 * Keeps the look of actors in step with their state. Listeners react to changes of visibility,
 * back light and life, while OnUpdate handles what changes from frame to frame: hit flashes, haste
 * images, shadow position and water height. The last applied shader flags are cached, and a
 * difference from the actor's flags leads to UpdateShader. Heroes add layers and water, instanced
 * soldiers leave the drawing to the cluster renderer, and buildings fade their roof when a hero is
 * behind them.
 */
#include "battle/view/renderer_controllers.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/models/role_model_instanced.h"
#include "battle/actors/models/role_skin.h"
#include "battle/control/events.h"
#include "battle/view/battle_camera.h"
#include "battle/view/cluster_render_manager.h"
#include "battle/view/water_manager.h"
#include "core/app/frame_steps.h"
#include "core/app/global_define.h"
#include "engine/engine.h"
#include <numbers>
#include <random>

using Define = RoleModelDefine;

static bool Disappeared(const DynamicCharacter& actor) {
    return actor.Disappear.Value() & DynamicCharacter::EDISAPPEARTYPE_MODEL;
}

void CharacterRendererController::OnEnable() {
    mustRefresh_ = false;
    Actor().Visiable.AddListener(listening_.listener(this));
    Actor().Selected.AddListener(listening_.listener(this));
    Actor().AmbientState.AddListener(listening_.listener(this));
    Actor().Disappear.AddListener(listening_.bind<&CharacterRendererController::OnDisappear>(this));
    Listen<&CharacterRendererController::ForceUpdateShader>(
        LevelEventDefine::ELE_RIDE_SYSTEM_FORCE_REFRESH_RENDER);
    UpdateShader();
    mustRefresh_ = true;
}

void CharacterRendererController::OnDeInit() {
    // The pool holds only idle images, as SpawnIllusion takes one out before starting it. An entry
    // can be null.
    if (illusions_)
        for (const Ref<CharacterIllusion>& idle : *illusions_)
            if (idle) idle->Dispose();
    illusions_ = nullptr;
    cacheShaderFlag_ = 0;
}

void CharacterRendererController::OnEngineObjectChange(SceneObject*) {
    // A new model knows neither the shader nor the visibility of the actor, so both are applied
    // again.
    if (RoleModelBase* const model = Actor().RoleModel()) model->SetShader(Actor().ShaderFlags());
    RendererVisible(Actor().Visiable.Value() && !Disappeared(Actor()));
}

void CharacterRendererController::UpdateShader() {
    cacheShaderFlag_ = Actor().ShaderFlags();
    // Objects created by skills keep their original shader.
    if (!Actor().Is(EROLE_SKILL | EROLE_FRUIT) && Actor().CurSkin)
        Actor().CurSkin->SetShader(cacheShaderFlag_);
}

void CharacterRendererController::OnVisibleChange(bool isVisible, bool) {
    // An actor is shown only if it is visible and its model hasn't disappeared. Each of the two
    // listeners must check both conditions, or one change would undo the other.
    RendererVisible(isVisible && !Disappeared(Actor()));
}

void CharacterRendererController::OnDisappear() {
    RendererVisible(!Disappeared(Actor()) && Actor().Visiable.Value());
}

void CharacterRendererController::OnUpdate(float) {
    DynamicCharacter& actor = Actor();
    RoleModelBase* const model = actor.RoleModel();
    if (!model) return;
    // A negative HitFrame means no flash. With two steps per update it runs 0, 2, 4, 6 and ends at
    // 8. This stands before the visibility check, so that a flash also ends while the actor is
    // hidden.
    if (actor.HitFrame >= 0 && (actor.HitFrame += FrameSteps()) > 6) {
        actor.HitFrame = -1;
        RoleModelHelper::SetTintColor(*model, 0);
    }
    if (Disappeared(actor) || !actor.Visiable.Value()) return;
    // Instanced models are handed over anew in each update. They get none of the per-model effects
    // below.
    if (model->IsInstanced) {
        if (ClusterRenderManager* const drawer = ClusterRenderManager::Instance())
            drawer->AddActor(actor, static_cast<RoleModel_Instanced&>(*model));
    } else {
        if (actor.HitFrame > 0) RoleModelHelper::SetTintColor(*model, actor.HitFrame);
        const Vector3 foot = GetDummyPosition(actor, Dummy_foot_0);
        if (actor.RealShadow()) {
            const Vector3 place = foot + Define::RolePosAdjust;
            RoleModelHelper::SetVector(*model, Define::matID_RolePos, {place.x, place.y, place.z, 0});
        }
        if (actor.bHaste) {
            // The countdown runs only during haste and keeps its rest for the next time.
            timeToNextHasteIllusion_ -= Engine::Get().DeltaTime();
            if (timeToNextHasteIllusion_ < 0) SpawnIllusion();
        }
        if (const WaterManager* const water = WaterManager::Instance();
            water && water->ReflectEnable && actor.ShaderFlags() & ShaderFlag_WaterHeight)
            model->SetMaterialParam(Define::matID_RoleHeight, foot.y);
    }
    // Hidden actors return earlier, so a change of their flags is applied once they are visible
    // again.
    if (cacheShaderFlag_ != actor.ShaderFlags()) UpdateShader();
}

void CharacterRendererController::SpawnIllusion() {
    static std::minstd_rand random;
    const auto between = [](float low, float high) {
        return std::uniform_real_distribution(low, high)(random);
    };
    const HasteInfo& haste = Actor().HasteInfo;
    // Varies by 30 percent: an interval of 0.1 gives 0.07 to 0.13 seconds. It is set before the
    // checks below, so that a model without parts doesn't try again in every frame.
    timeToNextHasteIllusion_ = haste.illuInterval * (1 + between(-0.3f, 0.3f));
    const RoleModelBase* const model = Actor().RoleModel();
    // The caller must make sure that there is a model.
    if (!model->Dummys() || model->Dummys()->PartRenderers.empty()) return;
    if (!illusions_) illusions_ = std::make_shared<CharacterIllusion::Pool>();
    Ref<CharacterIllusion> image;
    if (!illusions_->empty()) {
        image = illusions_->back();
        illusions_->pop_back();
    }
    // Reached if the pool was empty or its entry was null. StartIllusion receives the pool along
    // with the image.
    if (!image) image = &SceneObject::Create("Illusion").Add<CharacterIllusion>();
    image->Owner().SetWorldPosition(Actor().Position());
    image->Owner().SetRotation(Actor().Rotation());
    image->CopyPose(*model, haste.illuColor);
    const float angle = between(-std::numbers::pi_v<float>, std::numbers::pi_v<float>);
    // Mostly against the actor's z axis, with a random sideways drift on a circle of 0.22: angle 0
    // gives 0.22, 0, -1 before the rotation.
    const Vector3 way = Actor().Rotation() * Vector3{0.22f * std::cos(angle), 0.22f * std::sin(angle), -1};
    image->StartIllusion(haste.illuLife, haste.illuAlpha, haste.illuAlphaRatio, way * haste.illuSpeed,
                         illusions_);
}

// ---- Heroes

void HeroRendererController::OnEnable() {
    CharacterRendererController::OnEnable();
    Actor().BackLight.AddListener(listening_.bind<&HeroRendererController::OnBackLight>(this));
    Actor().Alive.AddListener(listening_.listener(this));
}

void HeroRendererController::OnEngineObjectChange(SceneObject* object) {
    CharacterRendererController::OnEngineObjectChange(object);
    // The layer belongs to the parts of the model, so a new model needs it again.
    OnBackLight(Actor().BackLight.Value());
}

void HeroRendererController::UpdateShader() {
    CharacterRendererController::UpdateShader();
    const WaterManager* const water = WaterManager::Instance();
    RoleModelBase* const model = Actor().RoleModel();
    if (!water || !model || !(cacheShaderFlag_ & ShaderFlag_WaterHeight)) return;
    // These values are the same for the whole water, so they are set with the shader; only the
    // height of the feet follows in OnUpdate.
    model->SetMaterialParam(Define::matID_WaterHeight, water->WaterHeight);
    model->SetMaterialParam(Define::matID_WaterColor, water->WaterColor);
}

void HeroRendererController::OnBackLight(bool hasBackLight) {
    const RoleModelBase* const model = Actor().RoleModel();
    if (!model || !model->Dummys()) return;
    // Being off the screen takes precedence over back light.
    const int layer = !Actor().ScreenVisible.Value() ? GlobalDefine::hideLayer()
                      : hasBackLight                 ? GlobalDefine::mainHeroLayer()
                                                     : Actor().DefaultLayer;
    for (const Weak<MeshRenderer>& part : model->Dummys()->PartRenderers)
        if (part) part->Owner().SetLayer(layer);
}

void HeroRendererController::OnAliveChange(bool isAlive, bool) {
    if (WaterManager* const water = WaterManager::Instance(); water && !isAlive) water->StopRipple(Actor());
}

// ---- Soldiers

void SoldierRendererController::OnEnable() {
    // Of the existing flags only the shadow survives. This must happen before the base class
    // starts, because it applies the flags.
    if (const RoleModelBase* const model = Actor().RoleModel(); model && model->IsInstanced)
        cacheShaderFlag_ =
            Actor().SetShaderFlags(ShaderFlag_TBA | (Actor().ShaderFlags() & ShaderFlag_Shadow));
    CharacterRendererController::OnEnable();
}

void SoldierRendererController::UpdateShader() {
    if (const RoleModelBase* const model = Actor().RoleModel(); !model || !model->IsInstanced)
        return CharacterRendererController::UpdateShader();
    // Remembering the flags is enough here, and it stops OnUpdate from calling this again until
    // they change.
    cacheShaderFlag_ = Actor().ShaderFlags();
}

// ---- Buildings

// True if the building is between the camera and the hero's chest.
bool BuildingRendererController::Hides(const DynamicCharacter& hero) const {
    const BattleCamera* const camera = BattleCamera::Instance();
    if (!camera || !hero.Visiable.Value() || !hero.Alive.Value()) return false;
    constexpr float radius = 1.5f;   // meters from its center
    // All points are relative to the chest, so the line of sight starts at zero.
    const Vector3 chest = GetDummyPosition(hero, Dummy_middle_0),
                  top = GetDummyPosition(Actor(), Dummy_head_0) - chest,
                  eye = camera->Owner().WorldPosition() - chest;
    // Splits the building's place on the ground into a distance along the direction to the camera
    // and one across it. A positive first value puts the building on the camera's side of the
    // hero.
    const float eyeDistance = std::hypot(eye.x, eye.z),
                behind = (top.x * eye.x + top.z * eye.z) / eyeDistance,
                sideDistance = (top.x * eye.z - top.z * eye.x) / eyeDistance;
    // Compares the roof with the height of the line of sight at the building's edge nearest the
    // hero. With the eye 10 away and 12 up, and a building 3 away with its top 3 up, the line is
    // at (3 - 1.5) * 12 / 10 = 1.8, so the hero is hidden; at 6 away it is at 5.4 and passes over
    // the roof.
    return behind > 0 && std::abs(sideDistance) < radius && (behind - radius) * eye.y / eyeDistance < top.y;
}

void BuildingRendererController::OnUpdate(float elapse) {
    CharacterRendererController::OnUpdate(elapse);
    bool hidesHero = false;
    // One hidden hero is enough.
    Director().ForEach(EROLE_HEROS, [&](const DynamicCharacter& hero) { hidesHero |= Hides(hero); });
    // Changes by 5 per second, so a full fade down to 0.12 takes about 0.18 seconds. The clamp
    // makes the value reach exactly 1, which the comparisons with 1 rely on.
    const float opacity =
        std::clamp(roofOpacity_ + (hidesHero ? -5 : 5) * Engine::Get().DeltaTime(), 0.12f, 1.f);
    // Stops here while the roof is at rest at either limit, which avoids setting shaders in every
    // frame.
    if (opacity == std::exchange(roofOpacity_, opacity)) return;
    UpdateShader();
    for (const char* const hurt : {"Worn", "Breaking"})   // visible damage on the building
        if (SceneObject* const shown = Actor().graphic() ? Actor().graphic()->Find(hurt) : nullptr)
            shown->SetActive(roofOpacity_ == 1);
}

void BuildingRendererController::UpdateShader() {
    // The normal shader comes first and the transparent one replaces it on the roof only. At full
    // opacity the normal one simply stays.
    CharacterRendererController::UpdateShader();
    const RoleModelBase* const model = Actor().RoleModel();
    if (roofOpacity_ == 1 || !model || !model->Dummys()) return;
    for (const Weak<MeshRenderer>& part : model->Dummys()->PartRenderers) {
        if (!part || part->Owner().Name() != "Head") continue;
        Material& roof = *part->OwnMaterial();
        ShaderHelper::GetShader(roof, ShaderFlag_Alpha);
        roof.Set("_Alpha", roofOpacity_);
    }
}
