#pragma once
#include "base/reuse_proxy.h"
#include "core/models/dummys.h"
#include "engine/animation/animation.h"
#include "lobby/heroes/exhibition/exhibition_effects.h"
#include "lobby/heroes/exhibition/exhibition_skills.h"

// An object on the stage. Its model is loaded once and kept for reuse.
class MonoActorBase : public Object {
public:
    MonoActorBase(int actorId, const std::string& path);
    const int ActorId, InstanceId;
    void InitModel();                               // starts loading the model
    bool ModelOk() const { return bool(model_); }   // whether it is loaded
    bool Enabled() const { return enabled_; }
    void SetEnabled(bool enabled);

    void Reset() {}   // stays as it is
    void Dispose();

protected:
    SceneObject* Model() const { return model_.get(); }
    virtual void OnModelOk() = 0;
    virtual void OnEnabled(bool enabled) = 0;
    virtual void OnDispose() {}

private:
    void OnLoaded(Ref<SceneObject> model);
    const std::string path_;
    Ref<SceneObject> model_;
    bool enabled_ = false;
    int loadId_ = 0;
};

// A hero with one of its skins. Its skills control what it does: see ExhibitionSkillController.
class ExhibitionActor final : public MonoActorBase {
public:
    explicit ExhibitionActor(const ExhibitionActorData& data);
    const ExhibitionActorData& StaticData() const { return data_; }

    const Quaternion& Rotation() const { return rotation_; }
    void SetRotation(const Quaternion& rotation);
    void SetPosition(const Vector3& position);
    void SetInitYaw(int degrees);   // a model that is still loading adds it to its rotation
    Vector3 BodyPosition() const;   // the center of the body
    float Height() const;           // up to the head
    void Update(float elapse);

    // Events raised by the hero's animations and skills.
    enum ExhibitionActorEventDefine { PlayFx = 10, StopFx = 11, PlayAudio = 20, CurSkillChanged = 100 };
    void RaiseEvent(int id, const std::string& key = {}) { effects_.OnEvent(id, key); }
    ExhibitionSkillController SkillController{*this};
    Animator* GetAnimator() const { return animator_.get(); }
    Dummys* GetDummys() const { return dummys_.get(); }

private:
    void OnModelOk() override;
    void OnEnabled(bool enabled) override;
    void OnDispose() override;

    const ExhibitionActorData data_;
    Quaternion rotation_;
    Vector3 position_;
    int initYaw_ = 0;
    Weak<Animator> animator_;
    Weak<Dummys> dummys_;
    ExhibitionFXController effects_{*this};
};

// The stage, with a platform that turns.
class ExhibitionScene final : public MonoActorBase {
public:
    explicit ExhibitionScene(const ExhibitionSceneData& data)
        : MonoActorBase(data.m_Id, data.m_ResourcePath) {}

    const Quaternion& PlatformRotation() const { return platformRotation_; }
    void SetPlatformRotation(const Quaternion& rotation);
    Vector3 PlatformPosition() const;

private:
    void OnModelOk() override;
    void OnEnabled(bool enabled) override;
    SceneObject* Platform() const;
    Quaternion platformRotation_;
};

// On the root of a stage's model: refers to its platform.
struct ExhibitionSceneModel : Component {
    HAS_FIELDS;
    Weak<SceneObject> transPlatform;
};

// On the root of a hero's model: passes animation events on to the hero.
//
//     + AnimationEvent clip=cheer time=0.2 call=Play with=sparks
struct ExhibitionActorModel : Component, AnimationListener {
    Weak<ExhibitionActor> Context;
    void OnAnimationEvent(const AnimationEvent& event) override;
};

struct ExhibitionActorFactory : IReuseFactory<ExhibitionActor, int> {
    Ref<ExhibitionActor> Create(const int& key, std::span<const EventArg>) override;
    int IdentifyKey(const ExhibitionActor& role) override { return role.ActorId; }
};

struct ExhibitionSceneFactory : IReuseFactory<ExhibitionScene, int> {
    Ref<ExhibitionScene> Create(const int& key, std::span<const EventArg>) override;
    int IdentifyKey(const ExhibitionScene& role) override { return role.ActorId; }
};
