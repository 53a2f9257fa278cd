/*
 * Lets many soldiers use one loaded object while each keeps its own position, rotation and motion
 * state. LoadEngine requests the object; OnFirstCallBack prepares it for sharing, and OnGetRes
 * takes from it what one soldier needs and creates a small scene object of the soldier's own. The
 * renderer then reads the mesh, the texture and the values from GetMPB. Changes of the actor's
 * speeds arrive in OnDataChange and set the speed of the run and attack states.
 */
#include "battle/actors/models/role_model_instanced.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/models/motion_states.h"
#include "battle/view/cluster_render_manager.h"
#include "core/app/global_define.h"
#include "core/assets/asset_quality_mgr.h"
#include "core/assets/share_resources_mgr.h"

bool RoleModel_Instanced::LoadEngine() {
    AssetQualityMgr::Instance().SetLODQuality(AssetStyle::Role);
    loadId_ = ShareResourcesMgr::Instance().LoadRes(
        staticData().TBAModelPath, bind<&RoleModel_Instanced::OnFirstCallBack>(this),
        bind<&RoleModel_Instanced::OnGetRes>(this), true, LoadType::LOD);
    return true;
}

void RoleModel_Instanced::OnFirstCallBack(Ref<SceneObject> shared) {
    if (!shared) return;
    TextureAnimConfig::Bake(*shared);
    ::Dummys* const dummys = shared->Get<::Dummys>();
    (dummys ? *dummys : shared->Add<::Dummys>()).Reset();
    const auto* const behaviors = shared->Get<RoleModel_InstancedBehaviors>();
    if (ClusterRenderManager* const drawer = ClusterRenderManager::Instance(); drawer && behaviors)
        drawer->PreCache(behaviors->mesh, behaviors->TexAlbedo);
    shared->SetActive(false);
}

void RoleModel_Instanced::OnGetRes(Ref<SceneObject> shared) {
    loadId_ = 0;
    if (!shared) return;
    behaviors_ = shared->Get<RoleModel_InstancedBehaviors>();
    dummys_ = shared->Get<::Dummys>();
    animationSpeed_ = shared->Get<AnimationSpeed>();
    InitEngineObject(*shared);
    InitDummyRenderer();
    shared->SetLayer(GlobalDefine::hideLayer());
    // An empty object at the model's position plays its sounds.
    SceneObject& place = SceneObject::Create(staticData().name);
    Bind(&place);
    // SetPosition ignores a position equal to position_, so the one stored during loading is taken
    // out first. With (4, 0, 2) stored, position_ becomes zero, the call sees a difference and
    // moves the new object there.
    SetPosition(std::exchange(position_, Vector3()));
    if (DynamicCharacter* const actor = Context()) actor->OnEngineObjectChange(&place);
}

// The base version would call Show on the shared Dummys, and so affect the other soldiers that use
// them.
void RoleModel_Instanced::Show(bool) {}

void RoleModel_Instanced::Dispose() {
    if (loadId_) ShareResourcesMgr::Instance().StopRes(std::exchange(loadId_, 0));
    // Fetched before the base class lets go of its object, because it is destroyed only after
    // that.
    SceneObject* const place = engineObject();
    RoleModelBase::Dispose();
    if (place) place->Destroy();
    behaviors_ = {};
    attachments_.clear();
}

// ---- Position

void RoleModel_Instanced::SetPosition(const Vector3& position) {
    if (position == position_) return;
    RoleModelBase::SetPosition(position);
    // Attached effects have no parent, so they are moved by hand. At position (10, 0, 0),
    // unturned, an offset of (0, 2, 0) puts the effect at (10, 2, 0).
    for (const Attachment& one : attachments_) one.fx->SetPosition(position_ + rotation_ * one.dummyOffset);
}

void RoleModel_Instanced::SetRotation(const Quaternion& rotation) {
    if (rotation == rotation_) return;
    rotation_ = rotation;
    if (staticData().RotateType == Rotate_Trans) return;
    for (const Attachment& one : attachments_) one.fx->SetRotation(one.dummyRotation * rotation);
}

Vector3 RoleModel_Instanced::GetObjSpaceDummyPosition(DummyType dummy) const {
    // For the two weapon points the current clip may supply a position of its own, which goes
    // before the fixed point.
    if (dummy == Dummy_attack_right || dummy == Dummy_attack_left)
        if (const TexBaseAnimMotionState* const state = State())
            if (const std::optional<Vector3> weapon = state->GetWeaponPosition()) return *weapon;
    // The base version would subtract this soldier's position, but the shared Dummys don't follow
    // a single soldier, so their point serves as the offset directly.
    if (Dummys()) return Dummys()->GetDummyPosition(dummy);
    return Context() ? Context()->Position() : Vector3();
}

void RoleModel_Instanced::AttachParticle(DummyType dummy, IBodyEffect& fx) {
    RoleModelBase::AttachParticle(dummy, fx);
    const DynamicCharacter* const actor = Context();
    // Keeps a bare pointer to the effect, which SetPosition and SetRotation use later. The effect
    // has to be detached before it is destroyed.
    Attachment one{&fx, {}, {}};
    if (Dummys())
        one.dummyOffset = Dummys()->GetDummyPosition(dummy);
    else if (actor) {
        one.dummyOffset = actor->Position();
        one.dummyRotation = actor->Rotation();
    }
    attachments_.push_back(one);
    fx.SetParent(nullptr);
    fx.SetPosition(rotation_ * one.dummyOffset + position_);
}

void RoleModel_Instanced::DetachParticle(IBodyEffect& fx) {
    RoleModelBase::DetachParticle(fx);
    const auto one = std::ranges::find(attachments_, &fx, &Attachment::fx);
    if (one != attachments_.end()) attachments_.erase(one);
}

// ---- Animation speed

static constexpr int speeds[] = {HERO_CURR_MOVE_SPEED, HERO_CURR_ATK_SPEED_IBS, HERO_BASE_ATK_SPEED};

void RoleModel_Instanced::OnSetContext(DynamicCharacter& actor) {
    // Registers a bare pointer to this model. OnRemoveContext goes through the same list, so a
    // type added to it is also removed again.
    for (const int type : speeds) actor.DynamicData.AddDataChangeListener(type, this);
}

void RoleModel_Instanced::OnRemoveContext(DynamicCharacter& actor) {
    RoleModelBase::OnRemoveContext(actor);
    for (const int type : speeds) actor.DynamicData.RemoveDataChangeListener(type, this);
}

void RoleModel_Instanced::OnDataChange(int dataIndex, int value, int) {
    if (dataIndex == HERO_CURR_MOVE_SPEED) {
        // Unknown until the first update.
        if (animationSpeed_ && value > 0)
            SetStateSpeed(MotionState::MotionStateRun, animationSpeed_->EvaluateMoveSpeed(float(value)));
        return;
    }
    // The last branch takes whatever is left, which is right only while speeds lists these three
    // types. A new type needs its own case.
    if (dataIndex == HERO_BASE_ATK_SPEED)
        ATK_SPEED_ = value;
    else
        ATK_SPEED_IBS_ = value;
    AttackSpeedUpdate();
}

void RoleModel_Instanced::AttackSpeedUpdate() {
    if (!animationSpeed_) return;
    const float speed = AnimationSpeed::AttacksPerSecond(ATK_SPEED_, ATK_SPEED_IBS_);
    // While ATK_SPEED_ is below 1, as it is before its first value arrives, the clip runs at speed
    // 1.
    SetStateSpeed(MotionState::MotionStateAttack,
                  ATK_SPEED_ < 1 ? 1 : animationSpeed_->EvaluateAttackSpeed(speed));
}

void RoleModel_Instanced::SetStateSpeed(MotionState index, float speed) {
    auto* const machine = dynamic_cast<AnimationMotionMachineSoldier*>(MotionMachine());
    if (!machine) return;
    const Ref<TState<DynamicCharacter>> state = machine->GetState(index);
    if (auto* const baked = dynamic_cast<TexBaseAnimMotionState*>(state.get())) baked->SetSpeed(speed);
}

// ---- Rendering

const TexBaseAnimMotionState* RoleModel_Instanced::State() const {
    const auto* const machine = dynamic_cast<AnimationMotionMachineSoldier*>(MotionMachine());
    return machine ? dynamic_cast<const TexBaseAnimMotionState*>(machine->CurrentState().get()) : nullptr;
}

const Ref<Mesh>& RoleModel_Instanced::GetMesh() const {
    static const Ref<Mesh> none;
    return behaviors_ ? behaviors_->mesh : none;
}

Ref<Texture> RoleModel_Instanced::GetTexture() const { return behaviors_ ? behaviors_->TexAlbedo : nullptr; }

void RoleModel_Instanced::GetMPB(unsigned ShaderFlag, MaterialValues& values) const {
    const TexBaseAnimMotionState* const state = State();
    if (!MotionMachine()) return;
    if (state) state->SetupMpb(values);
    const DynamicCharacter* const actor = Context();
    if (!actor) return;
    // The whole mask has to be present. The plain flow light flag is then taken out, so that
    // UpdateModelShader doesn't see it as well.
    const bool usesTangentSpace = (ShaderFlag & FlowLightTangentSpace) == FlowLightTangentSpace;
    UpdateModelShader(*actor, usesTangentSpace ? ShaderFlag & ~unsigned(ShaderFlag_FlowLight) : ShaderFlag,
                      values, actor->FlowLightInfo);
    values.Set(RoleModelDefine::matID_TintColor, GetHitColor(actor->HitFrame));
}
