/*
 * Plays, stops, scales and turns a model as one, though it consists of many parts below its owner.
 * Init gathers these parts through weak references and records the original values of each
 * emitter. Sizes and speeds of emitters are calculated from these, and Clear writes them back so
 * that the model can be used again. A looping model can also be faded out frame by frame. Effects
 * additionally switch their scripts on and off, and models among controls adapt to the resolution
 * and take their drawing order from a UIDepthOrder above them.
 */
#include "core/models/actor_model_helper.h"
#include "base/fields.h"
#include "base/game_logging.h"
#include "core/models/shader_mgr.h"
#include "core/ui/ui_control.h"
#include "engine/engine.h"
#include "engine/rect_object.h"

std::span<const EnumText> EnumTexts(UIDepthOrder::RenderType) {
    static constexpr EnumText texts[] = {{"Renderer", 0}, {"UI", 1}};
    return texts;
}

// Being constexpr, it lets the constinit tables below be ready before any constructor of a static
// object runs.
static constexpr FieldTable noFields{"", nullptr, {}};
constinit const FieldTable ActorModelHelper::fields = noFields;
constinit const FieldTable FXActorModelHelper::fields = noFields;
FIELDS(UIActorModelHelper, FIELD_AS("pivot", Pivot))
FIELDS(UIDepthOrder, FIELD(renderType), FIELD(isFront))

namespace {
// Clearing first lets Init run again without duplicates. Parts can be destroyed while the model
// lives, so loops over these weak references go through Alive or check each one.
template <class T> void Collect(const SceneObject& root, std::vector<Weak<T>>& into) {
    into.clear();
    for (T* const part : root.GetAllBelow<T>()) into.push_back(part);
}
}   // namespace

void ActorModelHelper::Init() {
    isInit_ = true;
    Collect(Owner(), particleSystems);
    Collect(Owner(), animators);
    Collect(Owner(), animations);
    Collect(Owner(), trailRenderers);
    Collect(Owner(), alphaControllers);
    lifeTime_ = 0;
    // The longest part decides: a clip of 2 seconds and an emitter with a duration of 1.5 and a
    // lifetime.y of 1 give 2.5. A single looping emitter makes the result 0.
    for (Animation* const animation : Alive(animations))
        if (const Animation::State* const clip = animation->Find(animation->Clip()))
            lifeTime_ = std::max(lifeTime_, clip->length);
        else
            GameLogging::Error("Can't tell the lifetime of model {0}: it has no clip to play",
                               Owner().Name());
    // Entry i belongs to emitter i of particleSystems. Later loops use one index for both, so
    // neither list may be changed alone.
    originDatas.clear();
    bool isLooping = false;
    for (ParticleSystem* const emitter : Alive(particleSystems)) {
        isLooping |= emitter->loop;
        lifeTime_ = std::max(lifeTime_, emitter->duration + emitter->lifetime.y);
        originDatas.push_back({emitter->loop, emitter->spin, emitter->size, emitter->speed});
    }
    if (isLooping) lifeTime_ = 0;
    dummys = Owner().Get<::Dummys>();
    animationSpeed = Owner().Get<::AnimationSpeed>();
    boneControl = Owner().Get<BoneControl_Rotate>();
}

void ActorModelHelper::Play(float deltaTime) {
    // An emitter that is playing and still emitting is left alone. One that no longer emits is
    // started again, even if it still counts as playing.
    for (ParticleSystem* const emitter : Particles())
        if (!emitter->IsPlaying() || !emitter->IsEmitting()) {
            if (deltaTime > 0)
                emitter->Simulate(deltaTime);
            else
                emitter->Play();
        }
    for (Animation* const animation : Alive(animations)) {
        animation->SetEnabled(true);
        if (!animation->Find(animation->Clip())) {
            GameLogging::Error("Model {0} has no clip to play", Owner().Name());
            continue;
        }
        animation->Play();
        // Moves the clip to deltaTime even if it was already running, unlike the emitters above.
        animation->SetTime(deltaTime);
    }
    for (AlphaAnimationController* const alpha : Alive(alphaControllers)) alpha->SetEnabled(true);
}

void ActorModelHelper::Stop() {
    FadeOutStop();
    for (Animation* const animation : Alive(animations)) {
        // Nothing here turns this on again, because Play starts the clips itself.
        animation->playAutomatically = false;
        animation->SetEnabled(false);
    }
    for (AlphaAnimationController* const alpha : Alive(alphaControllers)) alpha->SetEnabled(false);
}

// Leaves clips and alpha controllers running; Stop ends those too.
void ActorModelHelper::FadeOutStop() {
    for (ParticleSystem* const emitter : Particles()) emitter->Stop();
}

// An inactive model never counts as playing. Animators and trails aren't asked, so they alone
// don't make a model count as playing either.
bool ActorModelHelper::IsPlaying() {
    if (!Owner().ActiveInHierarchy()) return false;
    const auto isPlaying = [](const auto* part) { return part->IsPlaying(); };
    return std::ranges::any_of(Particles(), isPlaying) || std::ranges::any_of(Alive(animations), isPlaying);
}

float ActorModelHelper::TrialTime() {
    float longest = 0;
    for (const TrailRenderer* const trail : TrailRenderers()) longest = std::max(longest, trail->time);
    return longest;
}

// Starts from the recorded size, so scales don't multiply: an emitter of size 1.5 gets 3 at scale
// 2, and then 4.5 at scale 3, not 9.
void ActorModelHelper::SetSizes(float scale) {
    Ready();
    for (std::size_t i = 0; i < particleSystems.size(); ++i)
        if (particleSystems[i]) particleSystems[i]->size = originDatas[i].startSize * scale;
}

void ActorModelHelper::SetScale(float scale) {
    if (std::exchange(scale_, scale) == scale) return;
    SetSizes(scale);
    if (cacheTrans)
        cacheTrans->SetScale({scale, scale, scale});
    else
        Owner().SetScale({scale, scale, scale});
}

void ActorModelHelper::SetSpeed(float speed) {
    if (std::exchange(speed_, speed) == speed) return;
    Ready();
    // Emitters get a multiple of their recorded speed, animators and clips the factor itself: at
    // 0.5, an emitter of speed 4 gets 2, but an animator 0.5.
    for (std::size_t i = 0; i < particleSystems.size(); ++i)
        if (particleSystems[i]) particleSystems[i]->speed = originDatas[i].startSpeed * speed;
    for (Animator* const animator : Alive(animators)) animator->speed = speed;
    for (Animation* const animation : Alive(animations))
        for (Animation::State& state : animation->States()) state.speed = speed;
}

void ActorModelHelper::SetLocalRotation(const Quaternion& rotation) {
    if (cacheTrans)
        cacheTrans->SetLocalRotation(rotation);
    else
        Owner().SetRotation(rotation);
}

// Emitters point to 90 without rotation, so a quarter turn gives 180. Two of the types limit the
// change to the transform or to the emitters. OnChange applies even an unchanged angle.
void ActorModelHelper::SetRotation(float radian, EffectRotateType type, bool OnChange) {
    if (std::exchange(rotate_, radian) == radian && !OnChange) return;
    Ready();
    if (type != Rotate_Trans)
        for (std::size_t i = 0; i < particleSystems.size(); ++i)
            if (particleSystems[i]) particleSystems[i]->direction = 90 + ToDegrees(radian);
    if (type != Rotate_ParticleSystem) SetLocalRotation(Quaternion::AngleAxis(ToDegrees(radian), {0, 1, 0}));
}

void ActorModelHelper::SetRotation(const Quaternion& rotation, EffectRotateType type) {
    const Quaternion now = cacheTrans ? cacheTrans->LocalRotation() : Owner().Rotation();
    // The actual rotation is compared too, because SetLocalRotation and the overload with an angle
    // change it without updating rotation_.
    if (std::exchange(rotation_, rotation) == rotation && now == rotation) return;
    Ready();
    if (type != Rotate_Trans)
        for (const Weak<ParticleSystem>& emitter : particleSystems)
            if (emitter) emitter->direction = 90 + rotation.EulerAngles().y;
    if (type != Rotate_ParticleSystem) SetLocalRotation(rotation);
}

void ActorModelHelper::SetLocalPosition(const Vector3& position) {
    if (cacheTrans)
        cacheTrans->SetLocalPosition(position);
    else
        Owner().SetPosition(position);
}

Vector3 ActorModelHelper::LocalPosition() const {
    return cacheTrans ? cacheTrans->LocalPosition() : Owner().Position();
}

// Without cacheTrans the parent stays as it is, but a reset still restores the scale.
void ActorModelHelper::SetParent(SceneObject* parent, bool reset) {
    if (reset) SetScale(1);
    if (cacheTrans) cacheTrans->SetParent(parent, reset);
}

void ActorModelHelper::Clear() {
    Ready();
    if (fadeOut_)
        for (const auto& [material, color] : fadeOut_->originDatas)
            if (material) material->Set(TheShader::TintColorID, color);
    if (fadeOut_)
        for (SpriteRenderer* const picture : Alive(fadeOut_->pictures)) {
            picture->left = 1;
            picture->WhenAnimated();
        }
    for (std::size_t i = 0; i < particleSystems.size(); ++i) {
        if (!particleSystems[i]) continue;
        ParticleSystem& emitter = *particleSystems[i];
        const OriginData& origin = originDatas[i];
        emitter.loop = origin.loop;
        emitter.spin = origin.startRotation;
        emitter.size = origin.startSize;
        emitter.speed = origin.startSpeed;
        emitter.direction = 90;
    }
    SetLocalRotation({});
    // Written directly, since SetScale(1) would do nothing if scale_ were already 1.
    if (cacheTrans)
        cacheTrans->SetScale({1, 1, 1});
    else
        Owner().SetScale({1, 1, 1});
    // The setters skip values that they remember. Without this, SetScale(2) after Clear would do
    // nothing if the scale had been 2 before.
    scale_ = speed_ = 1;
    rotate_ = 0;
    rotation_ = {};
}

void ActorModelHelper::SetSimulate(float time) {
    for (ParticleSystem* const emitter : Particles()) {
        // An emitter gets no more than the time it has reached: with a time of 3 and an emitter at
        // 2, it gets 2, while animators and clips get 3.
        emitter->Simulate(std::min(time, emitter->Time()));
        emitter->Play();
    }
    for (Animator* const animator : Alive(animators)) animator->SetTime(time);
    for (Animation* const animation : Alive(animations)) animation->SetTime(time);
}

void ActorModelHelper::PreloadFXAnim() {
    for (Animation* const animation : Animations()) animation->SetTime(0);
}

void ActorModelHelper::SetContext(Object* actor, DecorateDataGroup* numbers) {
    context_ = actor;
    if (::AnimationSpeed* const speed = AnimationSpeed()) speed->SetContext(actor, numbers);
}

void ActorModelHelper::CreatorFadeOutStopHandler(bool isLoop) {
    // Only the first handler records colors; a later one could find them half faded and take those
    // for the originals.
    if (fadeOut_ || !isLoop) return;
    fadeOut_ = std::make_unique<FadeOutStopHandler>();
    Collect(Owner(), fadeOut_->pictures);
    for (MeshRenderer* const renderer : Owner().GetAllBelow<MeshRenderer>())
        if (Material* const material = renderer->OwnMaterial();
            material && material->Find(TheShader::TintColorID))
            fadeOut_->originDatas.emplace_back(material, material->Get<Color>(TheShader::TintColorID));
}

void ActorModelHelper::StartFadOutStop() {
    if (fadeOut_) fadeOut_->IsStart = true;
}

// The fading halts where it is; Clear brings the original colors back.
void ActorModelHelper::EndFadOutStop() {
    if (fadeOut_) fadeOut_->IsStart = false;
}

void ActorModelHelper::EveryFrame() {
    if (!fadeOut_ || !fadeOut_->IsStart) return;
    // Stays false if there is nothing to fade, so a model without tinted materials and pictures
    // has its clips stopped at once.
    bool isVisible = false;
    for (const auto& [material, origin] : fadeOut_->originDatas) {
        if (!material) continue;
        Color color = material->Get<Color>(TheShader::TintColorID);
        // Alpha falls by 0.6 a second, so 1 takes about 1.7 seconds to vanish. Pictures lose 4 a
        // second and take a quarter of a second.
        color.a = std::max(color.a - Engine::Get().DeltaTime() * 0.6f, 0.f);
        material->Set(TheShader::TintColorID, color);
        isVisible |= color.a > 0;
    }
    for (SpriteRenderer* const picture : Alive(fadeOut_->pictures)) {
        picture->left = std::max(picture->left - Engine::Get().DeltaTime() * 4, 0.f);
        picture->WhenAnimated();
        isVisible |= picture->left > 0;
    }
    // Looping clips would never end.
    if (!isVisible)
        for (Animation* const animation : Alive(animations)) animation->Stop();
}

// ---- Effects

void FXActorModelHelper::Init() {
    ActorModelHelper::Init();
    fxControllers.clear();
    // The base class already handles these four types. Of the rest, only components that are on
    // now are collected, so Play won't turn on one that was off.
    const auto script = [](const Component* component) {
        return !dynamic_cast<const MeshRenderer*>(component) &&
               !dynamic_cast<const ParticleSystem*>(component) &&
               !dynamic_cast<const Animation*>(component) && !dynamic_cast<const Animator*>(component);
    };
    for (Component* const component : Owner().GetAllBelow<Component>())
        if (script(component) && component->ActiveAndEnabled()) fxControllers.push_back(component);
}

void FXActorModelHelper::Play(float deltaTime) {
    Ready();
    // Scripts go on before the parts start, and Stop turns them off only after the parts.
    for (Component* const controller : Alive(fxControllers)) controller->SetEnabled(true);
    ActorModelHelper::Play(deltaTime);
}

void FXActorModelHelper::Stop() {
    Ready();
    ActorModelHelper::Stop();
    for (Component* const controller : Alive(fxControllers)) controller->SetEnabled(false);
}

// ---- Effects among controls

void UIDepthOrder::SetOrder(int order) {
    order_ = order;
    // An unchanged order touches neither the canvas nor the renderers.
    if (std::exchange(preOrder_, order) == order) return;
    if (renderType == UI) {
        Canvas* const existing = Owner().Get<Canvas>();
        Canvas& canvas = existing ? *existing : Owner().Add<Canvas>();
        canvas.overrideSorting = true;
        canvas.sortingOrder = order;
        return;
    }
    for (MeshRenderer* const renderer : Owner().GetAllBelow<MeshRenderer>()) renderer->sortingOrder = order;
}

void UIActorModelHelper::WhenStarted() {
    ActorModelHelper::WhenStarted();
    InitOrder();
}

void UIActorModelHelper::SetScale(float scale) {
    // Unlike in the base class, scale_ includes the resolution: with a ResolutionRate of 1.5, a
    // scale of 2 is kept as 3 and particles become three times their recorded size.
    scale_ = UIControl::Instance().ResolutionRate() * scale;
    SetSizes(scale_);
    for (ParticleSystem* const emitter : Particles()) emitter->area = emitter->area * scale_;
    // A RectObject takes the plain scale; other owners need EffectScale on top.
    const float ownScale =
        dynamic_cast<RectObject*>(&Owner()) ? scale : scale * UIControl::Instance().EffectScale();
    Owner().SetScale({ownScale, ownScale, ownScale});
}

void UIActorModelHelper::SetRotation(float radian, EffectRotateType type, bool OnChange) {
    if (std::exchange(rotate_, radian) == radian && !OnChange) return;
    if (type != Rotate_Trans)
        for (ParticleSystem* const emitter : Particles()) emitter->direction = 90 + ToDegrees(radian);
    if (type != Rotate_ParticleSystem) SetLocalRotation(Quaternion::AngleAxis(radian, {0, 0, 1}));
}

void UIActorModelHelper::SetLocalPosition(const Vector3& position) {
    Vector3 place = position;
    if (const auto* const parent = dynamic_cast<const RectObject*>(Owner().Parent())) {
        // Measures the position from Pivot instead of the parent's own pivot: with Pivot.x at 0.5,
        // the parent's at 0 and a width of 200, x grows by 100.
        const Vector2 pivot = parent->Pivot(), size = parent->SizeDelta();
        place += Vector3{(Pivot.x - pivot.x) * size.x, (Pivot.y - pivot.y) * size.y, 0};
    }
    ActorModelHelper::SetLocalPosition(place);
}

void UIActorModelHelper::SetDepthOrder(int order) {
    if (depth_) depth_->SetOrder(order);
}

void UIActorModelHelper::InitOrder() {
    depth_ = Owner().Get<UIDepthOrder>();
    // A UIDepthOrder that is already there keeps its settings; only a new one is set up by the
    // kind of its owner.
    if (depth_) return;
    UIDepthOrder& depth = Owner().Add<UIDepthOrder>();
    depth.renderType = dynamic_cast<RectObject*>(&Owner()) ? UIDepthOrder::UI : UIDepthOrder::Renderer;
    depth.isFront = true;
    depth_ = &depth;
}

const UIDepthOrder* UIActorModelHelper::Above() const {
    // Starts at the parent, so that the model's own UIDepthOrder isn't taken for the one above.
    return Owner().Parent() ? Owner().Parent()->GetAbove<UIDepthOrder>() : nullptr;
}

void UIActorModelHelper::RefreshDepthOrder(const UIDepthOrder* above) {
    // If the one above has order 10, this one gets 11 when it is in front and 12 otherwise. An
    // inactive one above changes nothing.
    if (above && depth_ && above->Owner().ActiveInHierarchy())
        depth_->SetOrder(above->Order() + (depth_->isFront ? 1 : 2));
}

void UIActorModelHelper::RefreshOrder() {
    const UIDepthOrder* const above = Above();
    if (!above || !depth_) return;
    // Here isFront of the one above decides. If that has order 10, the result is 9 when it is in
    // front, otherwise 12 for UI and 11 for a renderer.
    depth_->SetOrder(above->isFront                           ? above->Order() - 1
                     : depth_->renderType == UIDepthOrder::UI ? above->Order() + 2
                                                              : above->Order() + 1);
}
