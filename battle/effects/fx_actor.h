#pragma once
#include "base/reuse_proxy.h"
#include "battle/actors/character_director.h"
#include "battle/actors/models/role_model.h"
#include "battle/effects/skill_action_area.h"
#include "lobby/actors/effect_tables.h"

class FXActor;

// What of an effect is seen and heard.
class FXActorModel final : public ActorModel<FXModelData> {
public:
    float LifeDeltaTime = 0;   // seconds since the effect began
    SkillActionArea Area;

    void SetContext(FXActor* effect);
    // Null: its template is missing.
    ActorModelHelper* Helper() const { return helper_ ? helper_.get() : nullptr; }
    ::Dummys* dummy() const { return helper_ ? helper_.get()->dummy() : nullptr; }
    bool IsPlaying() const;
    int TrialTime() const { return helper_ ? int(helper_.get()->TrialTime() * 1000) : 0; }   // milliseconds
    void Show(bool show) override;
    void ChangeDummyRenderLayer(bool show) const;   // in place of Show: it goes on unseen

private:
    bool LoadEngine() override;
    void InitEngineObject(SceneObject& object) override;
    Weak<ActorModelHelper> helper_;
    Weak<FXActor> context_;
};

// All looks of an effect. They are kept for the next one of their kind.
class FXSkin final : public ActorSkin<FXActorModel, FXSkinData> {
public:
    void Init(const FXSkinData& skinData) override;
    Ref<FXActorModel> GetModel(int modelID) override;   // none: it has none such
    Ref<FXActorModel> GetModelByKey(int key) { return GetModel(staticData().GetModelIDByKey(key)); }
    void Reset();   // nobody plays it now
};
struct FXSkinFactory : IReuseFactory<FXSkin, int> {   // by the skin's id
    Ref<FXSkin> Create(const int& key, std::span<const EventArg>) override;
    int IdentifyKey(const FXSkin& skin) override { return skin.SkinID(); }
};

struct FXActorCreateInfo {
    const FXData* staticData = nullptr;
    int fromID = 0, toID = 0;        // of actors, 0: nobody
    Vector3 position, mapPosition;   // mapPosition: where the cast was aimed
    float rotation = 0;              // radians
    float scale = 1;
    TeamType creatorTeam = TeamNone, targetTeam = TeamNone;
    SceneObject* parent = nullptr;   // of those on screens
    Vector2 pivot{0.5f, 0.5f};
    bool onDriver = false;   // of whom a mount carries: on the mount itself
};

// One visual effect that is played. The director makes it, see there; when it is seen and what it follows is
// in its controllers, fx_controllers.cpp.
class FXActor final : public ActorBase<FXActor, FXData>, public IBodyEffect {
public:
    enum EFXState {
        FX_ACTOR_STATE_ALIVE,
        FX_ACTOR_STATE_FADEOUT_STOP,
        FX_ACTOR_STATE_STOP,   // its trails are still in the air
        FX_ACTOR_STATE_CYCLE   // it can go
    } State = FX_ACTOR_STATE_ALIVE;
    int StartID = 0;    // of who has made it
    int UsingNum = 1;   // of lasting ones on one actor there is one, and so many want it
    TeamType Team = TeamNone;
    Vector3 MapPosition;
    float LifeTime = 0;   // seconds; 0: as long as it takes
    TSimpleNotifier<bool> ScreenVisible, Visible;
    Ref<FXSkin> CurFXSkin;
    FXActorModel* Model() const { return CurFXSkin->curModel().get(); }

    int ID() const { return StaticData().ID; }
    int ModelKey() const { return CurFXSkin->staticData().GetModelKeyByModelID(Model()->ModelID()); }
    bool IsAlive() const { return State == FX_ACTOR_STATE_ALIVE; }
    bool IsLoop() const { return Model()->staticData().IsLoop; }
    bool IsShared() const { return StaticData().FXActorType == EFXACTORTYPE::EFX_CHARACTOR && IsLoop(); }
    bool IsAlly() const;               // of the local player
    bool IsActivePlayerTeam() const;   // of whom he watches

    void SetParam(const FXActorCreateInfo& info);
    void OnEnter() override;
    void OnUpdate(float elapse) override;
    void OnExit() override;
    void End();   // in its own way: it fades, or stops
    void Stop();
    void ChangeFXModel(int key);
    void RefreshTransform();
    void Show(bool show);
    void EnableRender(bool render);
    void Post3DSoundEvent(const std::string& event) const;
    void OnFaceCamera();   // stands a bit nearer to it

    void SetPosition(const Vector3& position) override;
    float FRotation() const { return rotation_; }   // radians; relative to whom it sits on
    void SetFRotation(float radians);
    void SetScale(float scale);
    void SetBindTarget();
    void Detach();

    // ---- For the body that it sits on
    int EffectID() const override { return ID(); }
    void SetParent(SceneObject* parent) override;
    void SetRotation(const Quaternion& rotation) override;

private:
    float CalcRotation(const FXActorCreateInfo& info) const;
    bool IsOnScreen() const;
    void SetScreenVisible(bool visible) { ScreenVisible.SetValue(visible || StaticData().IsAlwaysVisible); }
    void OnScreenVisible(bool cur, bool);
    void OnVisible(bool cur, bool);
    void OnChangedTarget();
    void PlayAlive();
    void Cycle();
    DynamicCharacter* Find(int id) const;

    Subscriptions listening_;
    std::int64_t startTime_ = 0, stopped_ = 0;   // by the client's clock
    Vector3 startPosition_;
    Ref<SceneObject> parent_;
    Ref<RoleModelBase> attachBase_;
    ActorRef bindTarget_;
    float rotation_ = 0, scale_ = 0;
    bool justEntered_ = false, onDriver_ = false;
};

void AddFXControllers(FXActor& effect);   // those of its kind
