#pragma once
#include "core/models/animation_scripts.h"
#include "core/models/animation_speed.h"
#include "core/models/bone_controllers.h"
#include "core/models/dummys.h"
#include "core/models/effect_rotate_type.h"
#include "core/models/logic_transform.h"
#include "engine/particles/particle_system.h"
#include "engine/particles/trail_renderer.h"

// Sits on the root of every model, body or effect, and plays, stops, rotates and scales the whole model. It
// looks up the model's parts once.
class ActorModelHelper : public Component {
public:
    HAS_FIELDS;

    struct OriginData {   // an emitter's values from its file
        bool loop;
        Vector2 startRotation, startSize, startSpeed;
    };

    ILogicTransform* cacheTrans = nullptr;   // the owner's transform; null: moves the object itself
    Weak<Object> CurModel;                   // for an effect: the model that owns this helper
    int StartID = 0;                         // for an effect: the actor that it comes from

    virtual void Init();   // called automatically on first use
    virtual void Play(float deltaTime = 0);
    virtual void Stop();
    void FadeOutStop();   // stops emitting particles
    bool IsPlaying();
    float LifeTime() { return Ready().lifeTime_; }   // seconds of one play; 0 if it loops
    bool HasTrailRender() { return !Ready().trailRenderers.empty(); }
    bool IsTrail() { return HasTrailRender(); }
    float TrialTime();   // duration of its longest trail, in seconds

    virtual void SetScale(float scale);
    float Scale() const { return scale_; }
    void SetSpeed(float speed);
    float Speed() const { return speed_; }
    // Turns the model about the vertical axis.
    virtual void SetRotation(float radian, EffectRotateType type, bool OnChange = false);
    void SetRotation(const Quaternion& rotation, EffectRotateType type);
    float Rotation() const { return rotate_; }
    virtual void SetLocalPosition(const Vector3& position);
    Vector3 LocalPosition() const;
    void SetParent(SceneObject* parent, bool reset = false);
    void Clear();   // restores the values from the model's file
    virtual void Refresh() {}
    void SetSimulate(float time);   // jumps to a time, in seconds
    void PreloadFXAnim();

    // Sets the actor whose body this is, and its attributes, which control the speed of the clips.
    void SetContext(Object* actor, DecorateDataGroup* numbers = nullptr);
    Object* Context() const { return context_.get(); }

    // Lets a looping effect fade out instead of disappearing at once.
    void CreatorFadeOutStopHandler(bool isLoop);
    void StartFadOutStop();
    void EndFadOutStop();

    std::vector<ParticleSystem*> Particles() { return Alive(Ready().particleSystems); }
    std::vector<Animator*> Animators() { return Alive(Ready().animators); }
    std::vector<Animation*> Animations() { return Alive(Ready().animations); }
    std::vector<TrailRenderer*> TrailRenderers() { return Alive(Ready().trailRenderers); }
    ::Dummys* dummy() { return Ready().dummys ? dummys.get() : nullptr; }
    ::AnimationSpeed* AnimationSpeed() { return Ready().animationSpeed ? animationSpeed.get() : nullptr; }
    BoneControl_Rotate* BoneControl() { return Ready().boneControl ? boneControl.get() : nullptr; }

    void WhenStarted() override { Ready(); }
    void EveryFrame() override;

protected:
    ActorModelHelper& Ready() {
        if (!std::exchange(isInit_, true)) Init();
        return *this;
    }

    template <class T> static std::vector<T*> Alive(const std::vector<Weak<T>>& parts) {
        std::vector<T*> alive;
        for (const Weak<T>& part : parts)
            if (part) alive.push_back(part.get());
        return alive;
    }

    void SetLocalRotation(const Quaternion& rotation);
    void SetSizes(float scale);

    std::vector<Weak<ParticleSystem>> particleSystems;
    std::vector<OriginData> originDatas;
    std::vector<Weak<Animator>> animators;
    std::vector<Weak<Animation>> animations;
    std::vector<Weak<TrailRenderer>> trailRenderers;
    std::vector<Weak<AlphaAnimationController>> alphaControllers;
    Weak<::Dummys> dummys;
    Weak<::AnimationSpeed> animationSpeed;
    Weak<BoneControl_Rotate> boneControl;
    float scale_ = 1, speed_ = 1, rotate_ = 0;
    Quaternion rotation_;

private:
    struct FadeOutStopHandler {
        std::vector<std::pair<Weak<Material>, Color>> originDatas;   // with their original colors
        std::vector<Weak<SpriteRenderer>> pictures;
        bool IsStart = false;
    };

    bool isInit_ = false;
    float lifeTime_ = 0;
    Weak<Object> context_;
    std::unique_ptr<FadeOutStopHandler> fadeOut_;
};

// For effects: disables the model's scripts while it doesn't play.
class FXActorModelHelper : public ActorModelHelper {
public:
    HAS_FIELDS;
    void Init() override;
    void Play(float deltaTime = 0) override;
    void Stop() override;
    std::vector<Component*> Controllers() { return Alive(fxControllers); }

private:
    std::vector<Weak<Component>> fxControllers;
};

// An object's position in the drawing order of a screen.
class UIDepthOrder : public Component {
public:
    HAS_FIELDS;
    enum RenderType : std::int32_t { Renderer, UI } renderType = Renderer;
    bool isFront = false;
    int Order() const { return order_; }
    void SetOrder(int order);

private:
    int order_ = 0, preOrder_ = -1;
};

// For effects among the controls of a screen.
class UIActorModelHelper : public ActorModelHelper {
public:
    HAS_FIELDS;
    Vector2 Pivot{0.5f, 0.5f};
    void SetScale(float scale) override;
    void SetRotation(float radian, EffectRotateType type, bool OnChange = false) override;
    void SetLocalPosition(const Vector3& position) override;
    void Refresh() override { RefreshDepthOrder(); }

    int DepthOrder() const { return depth_ ? depth_->Order() : -1; }
    void SetDepthOrder(int order);
    void InitOrder();
    void RefreshDepthOrder() { RefreshDepthOrder(Above()); }
    void RefreshDepthOrder(const UIDepthOrder* above);
    void RefreshOrder();
    void WhenStarted() override;

private:
    const UIDepthOrder* Above() const;
    Weak<UIDepthOrder> depth_;
};
