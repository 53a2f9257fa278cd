/*
 * Heroes and stages load their models asynchronously, and the rest of the class has to work before
 * the model is there. Setters keep their value in a field and pass it on if a model exists; when
 * the load ends, OnLoaded runs OnModelOk, which applies the kept values, and then OnEnabled with
 * the current flag. The factories make an object from its table row and start the load. Dispose
 * undoes this in the reverse order.
 */
#include "lobby/heroes/exhibition/exhibition_actor.h"
#include "core/assets/resources_mgr.h"
#include "engine/render/shape.h"

// ---- A model

struct InstanceIDHelper {
    static int GetInstanceId() {
        static int next = 1000;
        return next++;
    }
};

MonoActorBase::MonoActorBase(int actorId, const std::string& path)
    : ActorId(actorId), InstanceId(InstanceIDHelper::GetInstanceId()), path_(path) {}

void MonoActorBase::InitModel() {
    // If the callback has already delivered the model when this call returns, the id belongs to a
    // finished load. Keeping it would make Dispose stop a load that no longer runs.
    const int id =
        ResourcesMgr::Instance().GetResAsync<SceneObject>(path_, bind<&MonoActorBase::OnLoaded>(this));
    if (!model_) loadId_ = id;
}

// Without a model, ModelOk stays false and the setters go on storing values.
void MonoActorBase::OnLoaded(Ref<SceneObject> model) {
    loadId_ = 0;
    if (!model) return GameLogging::Error("Can't load model {0}; not shown", path_);
    model_ = model;
    OnModelOk();
    // SetEnabled may have been called during the load, when there was nothing to activate, so the
    // flag is applied here.
    OnEnabled(enabled_);
}

void MonoActorBase::SetEnabled(bool enabled) {
    if (std::exchange(enabled_, enabled) != enabled) OnEnabled(enabled);
}

void MonoActorBase::Dispose() {
    // Stopped first, so that the callback doesn't reach a disposed object.
    if (loadId_) ResourcesMgr::Instance().StopLoad(std::exchange(loadId_, 0));
    // Effects and touch parts may hang on points of the model, so they are given back before the
    // model is.
    OnDispose();
    if (model_) ResourcesMgr::Instance().RecycleRes(std::exchange(model_, nullptr));
}

// ---- A hero

static Quaternion Yaw(int degrees) { return Quaternion::AngleAxis(float(degrees % 360), {0, 1, 0}); }

// The row is copied, so the hero doesn't depend on the table, whose rows go away when it is
// unloaded.
ExhibitionActor::ExhibitionActor(const ExhibitionActorData& data)
    : MonoActorBase(data.m_Id, data.m_ResourcePath), data_(data) {}

void ExhibitionActor::SetRotation(const Quaternion& rotation) {
    rotation_ = rotation;
    if (Model()) Model()->SetRotation(rotation);
}

void ExhibitionActor::SetPosition(const Vector3& position) {
    position_ = position;
    if (Model()) Model()->SetWorldPosition(position);
}

// Replaces the rotation of a loaded model. During loading only the yaw is kept, and OnModelOk
// multiplies it with rotation_, so a drag made meanwhile isn't lost. Whole turns are dropped: 450
// degrees become 90.
void ExhibitionActor::SetInitYaw(int degrees) {
    initYaw_ = degrees;
    if (Model()) SetRotation(Yaw(degrees));
}

Vector3 ExhibitionActor::BodyPosition() const {
    return dummys_ ? dummys_->GetDummyPosition(Dummy_center) : position_;
}

// With the head at y = 2.6 and the hero standing at y = 0.2 this is 2.4. It is 0 until the model
// is loaded.
float ExhibitionActor::Height() const {
    return dummys_ ? dummys_->GetDummyPosition(Dummy_head_0).y - position_.y : 0;
}

// The order matters: skills and effects attach to the points in dummys_, and effects without a
// point copy the body's position and rotation, so these are set before both Init calls.
void ExhibitionActor::OnModelOk() {
    SceneObject& model = *Model();
    animator_ = model.GetBelow<Animator>();
    Dummys* const points = model.Get<Dummys>();
    dummys_ = points ? points : &model.Add<Dummys>();
    dummys_->Reset();
    ExhibitionActorModel* const script = model.Get<ExhibitionActorModel>();   // models from battles have none
    (script ? *script : model.Add<ExhibitionActorModel>()).Context = this;
    SetPosition(position_);
    SetRotation(rotation_ * Yaw(initYaw_));
    SkillController.Init();
    effects_.Init();
}

void ExhibitionActor::OnEnabled(bool enabled) {
    if (!enabled) {
        SkillController.Stop();
        effects_.Stop();
    }
    if (!Model()) return;
    Model()->SetActive(enabled);
    if (enabled && animator_) animator_->Rebind();
}

void ExhibitionActor::OnDispose() {
    SkillController.Dispose();
    effects_.Dispose();
}

// Cooldowns also stand still while the hero is disabled.
void ExhibitionActor::Update(float elapse) {
    if (Enabled()) SkillController.Update(elapse);
}

// ---- The stage

FIELDS(ExhibitionSceneModel, FIELD(transPlatform))

SceneObject* ExhibitionScene::Platform() const {
    // Null while the model is loading, and also for a model without the script or without a
    // platform.
    const ExhibitionSceneModel* const script = Model() ? Model()->Get<ExhibitionSceneModel>() : nullptr;
    return script ? script->transPlatform.get() : nullptr;
}

void ExhibitionScene::OnModelOk() {
    for (SolidShape* const shape : Model()->GetAllBelow<SolidShape>()) shape->Make();
    for (MeshRenderer* const part : Model()->GetAllBelow<MeshRenderer>())   // they receive the hero's shadow
        if (Material* const material = part->OwnMaterial()) material->SetShader("Custom/Stage");
    // Applies a rotation that was set while the model was loading.
    SetPlatformRotation(platformRotation_);
}

void ExhibitionScene::SetPlatformRotation(const Quaternion& rotation) {
    platformRotation_ = rotation;
    if (SceneObject* const platform = Platform()) platform->SetRotation(rotation);
}

Vector3 ExhibitionScene::PlatformPosition() const {
    const SceneObject* const platform = Platform();
    return platform ? platform->WorldPosition() : Vector3();
}

void ExhibitionScene::OnEnabled(bool enabled) {
    if (Model()) Model()->SetActive(enabled);
}

// Translates the call named in a clip into an event of the hero: call=Play with=sparks raises
// PlayFx with the key "sparks". Other names are ignored.
void ExhibitionActorModel::OnAnimationEvent(const AnimationEvent& event) {
    constexpr std::pair<std::string_view, int> calls[] = {{"Play", ExhibitionActor::PlayFx},
                                                          {"Stop", ExhibitionActor::StopFx},
                                                          {"PlayUIAudio", ExhibitionActor::PlayAudio}};
    for (const auto& [call, id] : calls)
        if (event.call == call && Context) Context->RaiseEvent(id, event.with);
}

template <class Role, class Data> static Ref<Role> MakeActor(const Data* data) {
    if (!data) return nullptr;
    // The load starts after construction because it ends in the virtual OnModelOk, which a base
    // constructor couldn't pass on to the derived class.
    const Ref<Role> role = make<Role>(*data);
    role->InitModel();
    return role;
}

Ref<ExhibitionActor> ExhibitionActorFactory::Create(const int& key, std::span<const EventArg>) {
    return MakeActor<ExhibitionActor>(ExhibitionDataManager::Instance().GetActorData(key));
}

Ref<ExhibitionScene> ExhibitionSceneFactory::Create(const int& key, std::span<const EventArg>) {
    return MakeActor<ExhibitionScene>(ExhibitionDataManager::Instance().GetSceneData(key));
}
