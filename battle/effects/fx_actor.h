#pragma once
#include "base/reuse_proxy.h"
#include "battle/actors/character_director.h"
#include "battle/actors/models/role_model.h"
#include "battle/effects/skill_action_area.h"
#include "lobby/actors/effect_tables.h"

class FXActor;

// The visible and audible part of an effect.
class FXActorModel final : public ActorModel<FXModelData> {
public:
    float LifeDeltaTime = 0;   // seconds since the effect started
    SkillActionArea Area;

    void SetContext(FXActor* effect);
    // Null if the effect's template is missing.
    ActorModelHelper* Helper() const { return helper_ ? helper_.get() : nullptr; }
    ::Dummys* dummy() const { return helper_ ? helper_->dummy() : nullptr; }
    bool IsPlaying() const;
    int TrialTime() const { return helper_ ? int(helper_->TrialTime() * 1000) : 0; }   // milliseconds
    void Show(bool show) override;
    void ChangeDummyRenderLayer(bool show) const;   // hides it without stopping it, unlike Show

private:
    bool LoadEngine() override;
    void InitEngineObject(SceneObject& object) override;
    Weak<ActorModelHelper> helper_;
    Weak<FXActor> context_;
};

// All models of an effect. They are reused for the next effect of the same kind.
class FXSkin final : public ActorSkin<FXActorModel, FXSkinData> {
public:
    void Init(const FXSkinData& skinData) override;
    Ref<FXActorModel> GetModel(int modelID) override;   // null if there is none
    Ref<FXActorModel> GetModelByKey(int key) { return GetModel(staticData().GetModelIDByKey(key)); }
    void Reset();   // called when no effect uses it anymore
};

struct FXSkinFactory : IReuseFactory<FXSkin, int> {   // by the skin's id
    Ref<FXSkin> Create(const int& key, std::span<const EventArg>) override;
    int IdentifyKey(const FXSkin& skin) override { return skin.SkinID(); }
};

struct FXActorCreateInfo {
    const FXData* staticData = nullptr;
    int fromID = 0, toID = 0;        // actor ids; 0: none
    Vector3 position, mapPosition;   // mapPosition: the target position of the cast
    float rotation = 0;              // radians
    float scale = 1;
    TeamType creatorTeam = TeamNone, targetTeam = TeamNone;
    SceneObject* parent = nullptr;   // only for UI effects
    Vector2 pivot{0.5f, 0.5f};
    bool onDriver = false;   // if the actor is on a mount: attach to the mount itself
};

// A playing visual effect, created by FXActorDirector. Its controllers decide when it is visible and what it
// follows, see fx_controllers.cpp.
class FXActor final : public ActorBase<FXActor, FXData>, public IBodyEffect {
public:
    enum EFXState {
        FX_ACTOR_STATE_ALIVE,
        FX_ACTOR_STATE_FADEOUT_STOP,
        FX_ACTOR_STATE_STOP,   // only its trails are still visible
        FX_ACTOR_STATE_CYCLE   // ready to be removed
    } State = FX_ACTOR_STATE_ALIVE;
    int StartID = 0;    // id of the actor that created it
    int UsingNum = 1;   // number of users; a looping effect is shared by all who play it on the same actor
    TeamType Team = TeamNone;
    Vector3 MapPosition;
    Vector3 Way;          // it keeps this direction while its actor turns; zero: it turns with the actor
    float LifeTime = 0;   // seconds; 0: the effect's own duration
    TSimpleNotifier<bool> ScreenVisible, Visible;
    Ref<FXSkin> CurFXSkin;
    FXActorModel* Model() const { return CurFXSkin->curModel().get(); }

    int ID() const { return StaticData().ID; }
    int ModelKey() const { return CurFXSkin->staticData().GetModelKeyByModelID(Model()->ModelID()); }
    bool IsAlive() const { return State == FX_ACTOR_STATE_ALIVE; }
    bool IsLoop() const { return Model()->staticData().IsLoop; }
    bool IsShared() const { return StaticData().FXActorType == EFXACTORTYPE::EFX_CHARACTOR && IsLoop(); }
    bool IsAlly() const;               // on the local player's team
    bool IsActivePlayerTeam() const;   // on the watched player's team

    void SetParam(const FXActorCreateInfo& info);
    void OnEnter() override;
    void OnUpdate(float elapse) override;
    void OnExit() override;
    void End();   // stops it the way its kind ends, such as by fading out
    void Stop();
    void ChangeFXModel(int key);
    void RefreshTransform();
    void Show(bool show);
    void EnableRender(bool render);
    void Post3DSoundEvent(const std::string& event) const;
    void OnFaceCamera();   // moves it a bit towards the camera

    void SetPosition(const Vector3& position) override;
    float FRotation() const { return rotation_; }   // radians, relative to the actor that it is attached to
    void SetFRotation(float radians);
    void TurnTo(const Vector3& way);   // whatever direction its actor faces
    void SetScale(float scale);
    void SetBindTarget();
    void Detach();

    // ---- Called by the model that it is attached to
    int EffectID() const override { return ID(); }
    void SetParent(SceneObject* parent) override;
    void SetRotation(const Quaternion& rotation) override;

private:
    float CalcRotation(const FXActorCreateInfo& info) const;
    bool IsOnScreen() const;
    void SetScreenVisible(bool visible) { ScreenVisible.SetValue(visible || StaticData().IsAlwaysVisible); }
    void OnScreenVisible(bool isVisible);
    void OnVisible(bool isVisible);
    void OnChangedTarget();
    void UpdateAlive();
    void Cycle();
    DynamicCharacter* Find(int id) const;

    Subscriptions listening_;
    std::int64_t startTime_ = 0, stoppedAt_ = 0;   // by the client's clock
    Vector3 startPosition_;
    Ref<SceneObject> parent_;
    Ref<RoleModelBase> attachBase_;
    ActorRef bindTarget_;
    float rotation_ = 0, scale_ = 0;
    bool justEntered_ = false, onDriver_ = false;
};

void AddFXControllers(FXActor& effect);   // adds the controllers for its kind
