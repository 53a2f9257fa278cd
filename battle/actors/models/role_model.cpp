/*
 * Connects an actor to its visible model: motion, shader flags, effects, mounts and visibility.
 * Loading ends in InitEngineObject, which builds the motion machine; InitDummyRenderer then
 * records the look of each part's material, and Draw merges later shader changes with that record.
 * An actor may be set before or after loading, so RoleModel repeats the context hook once its
 * object exists. The helpers at the end treat a model together with its rider.
 */
#include "battle/actors/models/role_model.h"
#include "battle/actors/character_director.h"
#include "battle/actors/character_helper.h"
#include "battle/world/terrain.h"
#include "core/app/global_define.h"
#include "core/assets/asset_quality_mgr.h"
#include "engine/render/shape.h"

using Define = RoleModelDefine;

// ---- All models

void RoleModelBase::SetContext(DynamicCharacter* actor) {
    // The old actor's hook runs while context_ still points to it. It also runs when the same
    // actor is set again, which clears the effect ids.
    if (const Ref<DynamicCharacter> last = context_ ? context_.get() : nullptr) OnRemoveContext(*last);
    context_ = actor;
    if (actor) OnSetContext(*actor);
}

void RoleModelBase::InitEngineObject(SceneObject& object) {
    ActorModel::InitEngineObject(object);
    motionMachine_ = MotionMachines::Create(object, staticData().MotionStateType);
    effectGroups_ = object.Get<EffectSwitchGroups>();
}

// Both lists are indexed by renderer number, and ForEachPart skips numbers without a material of
// their own. If only parts 0 and 2 have one, the resize to 3 fills slot 1 with
// ShaderFlag_WriteStencil and a default light. Parts after the last material get no slot, which is
// why Draw checks the sizes.
void RoleModelBase::InitDummyRenderer() {
    initShaderFlag_.clear();
    initFlowLightInfo_.clear();
    ForEachPart([&](std::size_t part, const Material& material) {
        const unsigned flag = ShaderHelper::GetShaderFlag(material);
        FlowLightInfo light;
        if (flag & ShaderFlag_FlowLight)
            light = {material.Get<float>(Define::matID_FlowAlpha),
                     material.Get<float>(Define::matID_FlowSpeed),
                     material.Get<Ref<Texture>>(Define::matID_FlowTex), false};
        initFlowLightInfo_.resize(part + 1);
        initFlowLightInfo_[part] = light;
        initShaderFlag_.resize(part + 1, ShaderFlag_WriteStencil);
        initShaderFlag_[part] |= flag;
    });
    if (initShaderFlag_.empty()) initShaderFlag_.push_back(ShaderFlag_WriteStencil);
}

void RoleModelBase::Show(bool show) {
    if (SceneObject* const object = engineObject()) object->SetActive(show);
    if (::Dummys* const dummys = Dummys()) dummys->Show(show);
    if (Driver) Driver->Show(show);
    if (motionMachine_) motionMachine_->OnShow(show);
}

void RoleModelBase::SetScale(float scale) { LogicTransform().SetScale({scale, scale, scale}); }

void RoleModelBase::Dispose() {
    if (motionMachine_) motionMachine_->Dispose();
    motionMachine_ = nullptr;
    ActorModel::Dispose();
    // Calls OnRemoveContext for the current actor, which is where a derived class withdraws what
    // it registered with that actor.
    SetContext(nullptr);
    Driver = nullptr;
}

float RoleModelBase::GetAttackSpeed(const std::string&) {
    GameLogging::Error("Model {0} has no attack speed", staticData().ModelID);
    return 0;
}

float RoleModelBase::EvaluateAttackSpeed(float) {
    GameLogging::Error("Model {0} has no attack speed", staticData().ModelID);
    return 0;
}

Vector3 RoleModelBase::GetObjSpaceDummyPosition(DummyType dummy) const {
    if (!Dummys()) return {};
    // Subtracting the position and undoing the rotation turns a world point into a model offset.
    // For a model at (10, 0, 5) turned by 180 degrees about y, the point (10, 1, 4) gives (0, 1,
    // -1) and then (0, 1, 1).
    return Rotation().Inverse() * (Dummys()->GetDummyPosition(dummy) - Position());
}

void RoleModelBase::AttachParticle(DummyType, IBodyEffect& fx) { effects_.push_back(fx.EffectID()); }

void RoleModelBase::DetachParticle(IBodyEffect& fx) {   // there may be several with the same id
    const auto one = std::ranges::find(effects_, fx.EffectID());
    // Erases a single entry, so HasFX stays true while another effect with this id is attached:
    // {7, 7} becomes {7}.
    if (one != effects_.end()) effects_.erase(one);
}

// ---- Rendering

void RoleModelBase::Draw(std::size_t part, Material& material, unsigned flag) {
    const DynamicCharacter* const actor = Context();
    const bool hasFlowLight = flag & ShaderFlag_FlowLight;
    // A flow light requested by the caller replaces the part's own look: its initial flags are
    // left out and the actor's light is used. Otherwise the initial flags are added. hasFlowLight
    // is read before this, so a part that has the flag only from its own material keeps its
    // initial light.
    if (!hasFlowLight && part < initShaderFlag_.size()) flag |= initShaderFlag_[part];
    ShaderHelper::GetShader(material, flag);
    if (!actor) return;
    const FlowLightInfo initialLight =
        part < initFlowLightInfo_.size() ? initFlowLightInfo_[part] : FlowLightInfo();
    UpdateModelShader(*actor, flag, material, hasFlowLight ? actor->FlowLightInfo : initialLight);
}

void RoleModelBase::SetShader(unsigned flag) {
    ForEachPart([&](std::size_t part, Material& material) { Draw(part, material, flag); });
}

void RoleModelBase::SetShaderList(const std::vector<unsigned>& flags) {
    ForEachPart([&](std::size_t part, Material& material) {
        if (part < flags.size()) Draw(part, material, flags[part]);
    });
}

// Goes around Draw, so the initial flags aren't merged in. They stay recorded, and the next
// SetShader without a flow light adds them again.
void RoleModelBase::SetShaderOverwrite(unsigned flag) {
    ForEachPart([&](std::size_t, Material& material) {
        ShaderHelper::GetShader(material, flag);
        if (const DynamicCharacter* const actor = Context())
            UpdateModelShader(*actor, flag, material, actor->FlowLightInfo);
    });
}

void RoleModelBase::SetMaterialParam(std::string_view name, const MaterialValues::Value& value) const {
    ForEachPart([&](std::size_t, Material& material) { material.Set(name, value); });
}

// ---- Animation

void RoleModelBase::OnModelMotionEvent(MotionEvent event) {
    if (motionMachine_) motionMachine_->OnEvent(event);
    // Only the first part's flags decide, but the speed goes to all part materials: 15 while
    // moving, 4 after stopping. Other events leave it alone.
    if (firstShaderFlag() & ShaderFlag_FlowLightTS && (event == Motion_MOVE || event == Motion_MOVEEND))
        SetMaterialParam(Define::matID_FlowSpeed, event == Motion_MOVE ? 15.f : 4.f);
}

void RoleModelBase::DetachFromAny() {
    LogicTransform().SetParent(nullptr);
    LogicTransform().SetScale({1, 1, 1});
}

void RoleModelBase::Mount(RoleModelBase& vehicle, DummyType dummy, const Vector3& relativePos,
                          const Quaternion& relativeRot) {
    // The link is made before the check, so the mount knows its rider even when it has no points
    // to attach to.
    vehicle.Driver = this;
    if (!vehicle.Dummys()) return;
    LogicTransform().SetParent(&vehicle.Dummys()->GetDummyTransform(dummy));
    LogicTransform().SetLocalPosition(relativePos);
    LogicTransform().SetLocalRotation(relativeRot);
    if (motionMachine_) motionMachine_->OnEvent(Motion_MOUNT);
    vehicle.OnModelMotionEvent(Motion_MOUNT);
    // The mount may have missed the rider's last move event, so it gets the one that fits now: a
    // rider who mounts while moving sends Motion_MOVE.
    vehicle.OnModelMotionEvent(Context() && Context()->Moving.Value() ? Motion_MOVE : Motion_MOVEEND);
}

void RoleModelBase::UnMount() {
    if (motionMachine_) motionMachine_->OnEvent(Motion_UNMOUNT);
    DetachFromAny();
}

// ---- Models with their own scene object

bool RoleModel::LoadEngine() {
    AssetQualityMgr::Instance().SetLODQuality(AssetStyle::Role);
    return Load(LoadType::LOD);
}

void RoleModel::InitEngineObject(SceneObject& object) {
    modelHelper_ = object.Get<ActorModelHelper>();
    ::Dummys* const existing = object.Get<::Dummys>();
    ::Dummys& dummys = existing ? *existing : object.Add<::Dummys>();
    dummys.Reset();
    // InitDummyRenderer below reads the parts through Dummys(), so this has to be set first.
    dummys_ = &dummys;
    RoleModelBase::InitEngineObject(object);
    if (ActorModelHelper* const helper = Helper()) helper->cacheTrans = &LogicTransform();
    InitDummyRenderer();
    // An actor set during loading found no helper and no scene object, so its hook runs again
    // here.
    if (DynamicCharacter* const actor = Context()) {
        OnSetContext(*actor);
        actor->OnEngineObjectChange(&object);
    }
}

void RoleModel::OnSetContext(DynamicCharacter& actor) {
    if (ActorModelHelper* const helper = Helper()) helper->SetContext(&actor, &actor.DynamicData);
    if (SceneObject* const body = actor.Is(EROLE_SOLIDERS | EROLE_BUILDING) ? engineObject() : nullptr)
        for (SolidShape* const shape : body->GetAllBelow<SolidShape>())
            if (shape->side) shape->Paint(SolidShape::sides[actor.IsAlly()]);
}

void RoleModel::OnRemoveContext(DynamicCharacter& actor) {
    RoleModelBase::OnRemoveContext(actor);
    if (ActorModelHelper* const helper = Helper()) helper->SetContext(nullptr);
}

// Clips are played by the motion machine; particles and trails play while the model is visible.
void RoleModel::Show(bool show) {
    RoleModelBase::Show(show);
    ActorModelHelper* const helper = Helper();
    if (!helper) return;
    if (show)
        for (ParticleSystem* const emitter : helper->Particles()) emitter->Play();
    else
        helper->FadeOutStop();
    // Runs for showing and hiding alike. A trail keeps the points it has recorded, so a model
    // shown again elsewhere would otherwise draw a streak from its old place.
    for (TrailRenderer* const trail : helper->TrailRenderers()) trail->Clear();
}

void RoleModel::SetRotation(const Quaternion& rotation) {
    RoleModelBase::SetRotation(rotation);
    if (ActorModelHelper* const helper = Helper(); helper && staticData().RotateType != Rotate_Trans)
        helper->SetRotation(rotation, staticData().RotateType);
}

void RoleModel::SetDesiredRot(const Quaternion& rotation) {
    if (Helper() && Helper()->BoneControl()) Helper()->BoneControl()->SetDesiredRot(rotation);
}

void RoleModel::SmoothReset() {
    if (Helper() && Helper()->BoneControl()) Helper()->BoneControl()->SmoothReset();
}

float RoleModel::GetAttackSpeed(const std::string& clip) {
    return Helper() && Helper()->AnimationSpeed() ? Helper()->AnimationSpeed()->GetAttackSpeed(clip) : 1;
}

float RoleModel::EvaluateAttackSpeed(float speed) {
    return Helper() && Helper()->AnimationSpeed() ? Helper()->AnimationSpeed()->EvaluateAttackSpeed(speed)
                                                  : 0;
}

void RoleModel::AttachParticle(DummyType dummy, IBodyEffect& fx) {
    RoleModelBase::AttachParticle(dummy, fx);
    if (Dummys()) fx.SetParent(&Dummys()->GetDummyTransform(dummy));
}

void RoleModel::DetachParticle(IBodyEffect& fx) {
    RoleModelBase::DetachParticle(fx);
    fx.SetParent(nullptr);
}

// ---- Helper

Vector3 RoleModelHelper::GetBirthPosition(const RoleModelBase* model, int parentActorId,
                                          const Vector3& position, const DynamicCharacterDirector& director) {
    const EACTORBIRTHTYPE type = model ? model->staticData().BirthType : EACTORBIRTHTYPE::Ground;
    // A null model counts as Ground, so model can be used here without a check. If the parent
    // isn't found, the given position is returned, since the Ground case below doesn't apply.
    if (type == EACTORBIRTHTYPE::Target) {
        if (const DynamicCharacter* const parent = director.GetDynamicCharacter(parentActorId))
            return GetDummyPosition(*parent, model->staticData().BirthDummy);
        GameLogging::Error("Can't spawn beside actor {0}: actor not found", parentActorId);
    }
    // Only the height is replaced: (3, 50, 8) over ground of height 2 becomes (3, 2, 8). Without a
    // map the position is kept.
    if (const TerrainDataMgr& ground = TerrainDataMgr::Instance();
        type == EACTORBIRTHTYPE::Ground && ground.HasMap())
        return {position.x, ground.GetHeight(position.x, position.z), position.z};
    return position;
}

// Goes one level deep: the model and its Driver, but not a driver of that driver.
template <class Do> static void ForModelAndDriver(const RoleModelBase& model, Do use) {
    for (const RoleModelBase* one : {&model, static_cast<const RoleModelBase*>(model.Driver.get())})
        if (one && one->Dummys()) use(*one);
}

void RoleModelHelper::ChangeDummyRenderLayer(const RoleModelBase& model, bool visible) {
    const DynamicCharacter* const actor = model.Context();
    // The Dummys of an instanced model belong to the object that its soldiers share. OnGetRes puts
    // that object on the hidden layer, and it has to stay there whatever one soldier's visibility
    // is.
    if (!actor || model.IsInstanced) return;
    const int layer = visible ? actor->DefaultLayer : GlobalDefine::hideLayer();
    ForModelAndDriver(model, [=](const RoleModelBase& one) {
        for (const Weak<MeshRenderer>& renderer : one.Dummys()->AllRenderers)
            if (renderer) renderer->Owner().SetLayer(layer);
    });
}

void RoleModelHelper::SetTintColor(const RoleModelBase& model, float hitFrame) {
    ForModelAndDriver(model, [=](const RoleModelBase& one) {
        one.SetMaterialParam(Define::matID_TintColor, GetHitColor(hitFrame));
    });
}

void RoleModelHelper::SetVector(const RoleModelBase& model, std::string_view name, const Vector4& vector) {
    ForModelAndDriver(model, [&](const RoleModelBase& one) { one.SetMaterialParam(name, vector); });
}
