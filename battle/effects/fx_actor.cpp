/*
 * Runs battle effects as actors: an effect takes its start data in SetParam, begins to live in
 * OnEnter, is checked on each OnUpdate and is torn down in OnExit. Its state moves from alive,
 * through an optional fade-out, to stopped and then to cycle, which releases the body it was
 * attached to. The effect keeps position, yaw, scale and parent itself and pushes them to the
 * current model's helper, so they can be applied again when a model is shown or swapped. The skin
 * owns the models and picks the current one. SetParam must come before OnEnter, which registers
 * for events under TargetID.
 */
#include "battle/effects/fx_actor.h"
#include "base/game_time.h"
#include "battle/actors/character_helper.h"
#include "battle/effects/events.h"
#include "battle/view/battle_camera.h"
#include "battle/view/battle_camera_model.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/global_define.h"
#include "core/assets/asset_quality_mgr.h"
#include "core/events/game_event_manager.h"
#include "engine/layers.h"

using enum EFXACTORTYPE;

// ---- Models

bool FXActorModel::LoadEngine() {
    // SetContext later places this area's origin, and visibility tests run against it, so it has
    // to exist before an effect takes the model.
    Area = SkillActionArea(staticData().AreaType, staticData().Length, staticData().Range);
    AssetQualityMgr::Instance().SetLODQuality(AssetStyle::Particle);
    return Load(LoadType::LOD);
}

void FXActorModel::InitEngineObject(SceneObject& object) {
    ::Dummys* const existing = object.Get<::Dummys>();
    (existing ? *existing : object.Add<::Dummys>()).Reset();
    // A helper already on the object is kept, whatever its subtype; SetParam, for instance, looks
    // for a UIActorModelHelper. The default helper is added when there is none.
    ActorModelHelper* const helper = object.Get<ActorModelHelper>();
    helper_ = helper ? helper : &object.Add<FXActorModelHelper>();
    helper_->CreatorFadeOutStopHandler(staticData().IsLoop);
    helper_->cacheTrans = &LogicTransform();
    helper_->CurModel = this;
    ActorModel::InitEngineObject(object);
}

void FXActorModel::SetContext(FXActor* effect) {
    context_ = effect;
    if (!effect) return;
    Vector3 director = effect->MapPosition;
    // For an actor area the x component carries the id of the starting actor instead of a
    // coordinate.
    if (Area.Type() == EffectAreaType::Actor) director.x = float(effect->StartID);
    Area.SetOrigin(effect->Position(), director);
}

bool FXActorModel::IsPlaying() const {
    if (!helper_) return false;
    const float life = helper_->LifeTime();
    // A life of 0 means no time limit, leaving the answer to the helper. With a life of 2, a
    // LifeDeltaTime of 2.0 can still count as playing, but 2.1 can't.
    return (life == 0 || LifeDeltaTime <= life) && helper_->IsPlaying();
}

void FXActorModel::Show(bool show) {
    SceneObject* const object = engineObject();
    if (!object) return;
    const FXActor* const effect = context_ ? context_.get() : nullptr;
    // This relies on the order of the state enum: a state that sorts after FADEOUT_STOP stops the
    // helper even when show is true. Without a context nothing plays, so SetContext has to come
    // before Show(true).
    const bool isPlaying = show && effect && effect->State <= FXActor::FX_ACTOR_STATE_FADEOUT_STOP;
    object->SetActive(show);
    helper_->StartID = effect ? effect->StartID : 0;
    helper_->SetEnabled(isPlaying);
    // Playback starts at LifeDeltaTime, so an effect shown again late resumes at its current age
    // instead of from the beginning.
    if (isPlaying)
        helper_->Play(LifeDeltaTime);
    else
        helper_->Stop();
    if (::Dummys* const dummys = dummy()) dummys->Show(show);
}

// Hides by moving renderers to another layer while the object stays active. Renderers that no
// longer exist are skipped, and a negative layer lookup becomes layer 0.
void FXActorModel::ChangeDummyRenderLayer(bool show) const {
    const char* const name = !show ? "Hide" : staticData().IsLight ? "LightedParticle" : "Particle";
    if (const ::Dummys* const dummys = dummy())
        for (const Weak<MeshRenderer>& renderer : dummys->AllRenderers)
            if (renderer) renderer->Owner().SetLayer(std::max(LayerByName(name), 0));
}

void FXSkin::Init(const FXSkinData& skinData) {
    ActorSkin::Init(skinData);
    skinID_ = skinData.SkinID;
    for (const FXSkinData::Model& entry : skinData.ModelList) {
        const FXModelData* const data = skinData.GetModelData(entry.key);
        // A missing entry costs the skin one model, not the whole load. If the default model is
        // the one lost, curModel stays empty and FXSkinFactory::Create returns null.
        if (!data) {
            GameLogging::Error("Model {1} of effect skin {0} is missing", skinID_, entry.modelID);
            continue;
        }
        const auto model = make<FXActorModel>();
        model->Init(data);
        modelList_.push_back(model);
    }
    SetcurModel(GetModelByKey(skinData.DefaultModelKey));
    if (!curModel())
        GameLogging::Error("Effect skin {1} has no default model {0}", skinData.DefaultModelKey, skinID_);
}

// Searches by model ID, which is a different value from the key that GetModelByKey takes. Returns
// null if no model matches.
Ref<FXActorModel> FXSkin::GetModel(int modelID) {
    const auto found = std::ranges::find(modelList_, modelID, &FXActorModel::ModelID);
    return found == modelList_.end() ? nullptr : *found;
}

void FXSkin::Reset() {
    NotifierModel.RemoveAllListener();
    for (const Ref<FXActorModel>& model : modelList_) {
        // Hiding comes before the context is dropped because Show reads the effect's StartID from
        // it.
        model->Show(false);
        model->SetContext(nullptr);
        model->LifeDeltaTime = 0;
        if (ActorModelHelper* const helper = model->Helper()) {
            helper->SetParent(nullptr);
            helper->Clear();
        }
    }
    // Undoes an earlier ChangeFXModel, so the next user of the skin starts from the default model.
    SetcurModel(GetModelByKey(staticData().DefaultModelKey));
}

Ref<FXSkin> FXSkinFactory::Create(const int& key, std::span<const EventArg>) {
    const FXSkinData* const data = FXSkinDataMgr::Instance().GetFXSkinDataObject(key);
    if (!data) return nullptr;
    const auto skin = make<FXSkin>();
    skin->Init(*data);
    return skin->curModel() ? skin : nullptr;
}

// ---- Position

DynamicCharacter* FXActor::Find(int id) const { return DynamicCharacterDirector::Find(id); }
bool FXActor::IsAlly() const { return Team == BattleDataManager::Instance().PlayerTeam.Value(); }

bool FXActor::IsActivePlayerTeam() const {
    const ActorRef& active = BattleDataManager::Instance().ActivePlayer.Value();
    return active && active->Team == Team;
}

void FXActor::SetParam(const FXActorCreateInfo& info) {
    static int last = 0;
    // Ids run from 1 to 268435453 and then start again at 1, so 0 is never handed out. The counter
    // is shared by all effects.
    instanceID_ = last = last < 268'435'453 ? last + 1 : 1;
    StartID = info.fromID;
    TargetID = info.toID;
    startPosition_ = info.position;
    MapPosition = info.mapPosition;
    startTime_ = Clocks::Client().Now();
    LifeTime = StaticData().EffectLifeTime;
    const EFXACTORTYPE type = StaticData().FXActorType;
    // A character effect belongs to its target's team, other types to their creator's. IsAlly and
    // IsActivePlayerTeam build on this choice.
    Team = type == EFX_CHARACTOR ? info.targetTeam : info.creatorTeam;
    const FXModelData& look = Model()->staticData();
    // Screen effects and link lines take their placement straight from the create info and return
    // early, skipping target binding and the on-screen and area tests. A link line starts with
    // Visible false.
    if (type == EFX_UI || type == EFX_HUD || type == FEX_LINKLINE) {
        if (info.parent) SetParent(info.parent);
        if (auto* const screen = dynamic_cast<UIActorModelHelper*>(Model()->Helper()))
            screen->Pivot = info.pivot;
        SetScale(info.scale);
        SetPosition(info.position);
        if (ActorModelHelper* const helper = Model()->Helper()) helper->SetLocalPosition(info.position);
        SetFRotation(info.rotation);
        ScreenVisible.SetValue(true);
        Visible.SetValue(type != FEX_LINKLINE);
        return Model()->SetContext(this);
    }
    if (look.IsRotate != ERotateByType::None) SetFRotation(CalcRotation(info));
    if (look.IsScale && info.scale != 0) SetScale(info.scale);
    onDriver_ = info.onDriver;
    if (StaticData().IsBind())
        SetBindTarget();
    else
        SetPosition(info.position);
    // The position must be settled first, since SetContext copies it into the area as origin. The
    // two visibility lines below then test that area, so they have to follow.
    Model()->SetContext(this);
    SetScreenVisible(IsOnScreen());
    Visible.SetValue(StaticData().IsAlwaysVisible || Model()->Area.IsVisible());
}

// Returns a yaw in radians. Target looks from the target actor towards mapPosition, while Dir
// treats mapPosition itself as the direction. A zero-length direction or a missing target falls
// back to info.rotation, but a missing source under FromFace gives 0.
float FXActor::CalcRotation(const FXActorCreateInfo& info) const {
    const auto yaw = [&](const Vector3& way) {
        return way.LengthSquared() > 0 ? ToRadians(Quaternion::LookRotation(way).EulerAngles().y)
                                       : info.rotation;
    };
    switch (Model()->staticData().IsRotate) {
    case ERotateByType::Target: {
        const DynamicCharacter* const target = Find(info.toID);
        return target ? yaw(info.mapPosition - target->Position()) : info.rotation;
    }
    case ERotateByType::Dir: return yaw(info.mapPosition);
    case ERotateByType::FromFace: {
        const DynamicCharacter* const from = Find(info.fromID);
        return from ? ToRadians(from->Rotation().EulerAngles().y) : 0;
    }
    default: return info.rotation;
    }
}

void FXActor::SetPosition(const Vector3& position) {
    ActorBase::SetPosition(position);
    Model()->SetPosition(position);
}

void FXActor::SetFRotation(float radians) {
    // Stored even when there is no helper, so that RefreshTransform can apply it later.
    rotation_ = radians;
    if (ActorModelHelper* const helper = Model()->Helper())
        helper->SetRotation(radians, Model()->staticData().RotateType, true);
}

void FXActor::TurnTo(const Vector3& way) {
    if (!attachBase_ || way.LengthSquared() < 1e-5f) return;
    // The yaw is made relative to the body the effect hangs on. If the direction has a yaw of 90
    // degrees and the body faces 30, the effect is set to 60 degrees, about 1.05 radians.
    SetFRotation(
        ToRadians(Quaternion::LookRotation(way).EulerAngles().y - attachBase_->Rotation().EulerAngles().y));
}

// Called by instanced models, which can't be the effect's parent.
void FXActor::SetRotation(const Quaternion& rotation) {
    ActorBase::SetRotation(rotation);
    if (ActorModelHelper* const helper = Model()->Helper())
        helper->SetRotation(rotation, Model()->staticData().RotateType);
}

void FXActor::SetScale(float scale) {
    scale_ = scale;
    if (ActorModelHelper* const helper = Model()->Helper()) helper->SetScale(scale);
}

void FXActor::SetParent(SceneObject* parent) {
    parent_ = parent;
    if (ActorModelHelper* const helper = Model()->Helper()) helper->SetParent(parent, parent);
}

void FXActor::RefreshTransform() {
    FXActorModel& model = *Model();
    ActorModelHelper* const helper = model.Helper();
    if (!helper) return;
    const FXModelData& look = model.staticData();
    // The position is written first because the branch without a parent reads the local position
    // back and adds the offset to it. With a parent, the local position is just the offset.
    model.SetPosition(Position());
    helper->SetRotation(rotation_, look.RotateType, true);
    if (look.IsScale && scale_ != 0) helper->SetScale(scale_);
    if (!parent_) return helper->SetLocalPosition(helper->LocalPosition() + look.OffsetPosition);
    helper->SetParent(parent_.get());
    helper->SetLocalPosition(look.OffsetPosition);
}

// Attaches the effect to a point of the actor's model, which then moves it.
void FXActor::SetBindTarget() {
    bindTarget_ = Find(TargetID);
    if (!bindTarget_)
        return GameLogging::Error("Effect {0} can't follow actor {1}: actor not found", ID(), TargetID);
    SetPosition(bindTarget_->Position());
    RoleModelBase* const model = bindTarget_->RoleModel();
    // An effect attached to something other than the target's present model is released first, so
    // it can be attached again below. If it is already on that model, the method leaves it there.
    if (attachBase_ && attachBase_ != model) Detach();
    if (!model || attachBase_) return;
    // A driver on the model is preferred as the body, unless the effect was created with onDriver
    // set, in which case the model itself is used.
    attachBase_ = model->Driver && !onDriver_ ? model->Driver.get() : model;
    attachBase_->AttachParticle(Model()->staticData().StartDummy, *this);
}

// Another actor has that id now, such as the hero on a mount.
void FXActor::OnChangedTarget() {
    SetBindTarget();
    const CharacterModelData* const body = bindTarget_ ? bindTarget_->ModelData() : nullptr;
    if (!body || !Model()->staticData().IsScale) return;
    // The new body can have a different effect scale, so it is stored before RefreshTransform
    // applies position, rotation and scale together.
    SetScale(body->EffectScale);
    RefreshTransform();
}

void FXActor::Detach() {
    // The pointer is cleared before the body is called, so a repeated or nested Detach does
    // nothing. Stop, Cycle and OnExit can therefore overlap without harm.
    if (const auto body = std::exchange(attachBase_, nullptr)) body->DetachParticle(*this);
}

bool FXActor::IsOnScreen() const {
    return bindTarget_ ? bindTarget_->ScreenVisible.Value() : Model()->Area.InScreen();
}

void FXActor::OnFaceCamera() {
    const BattleCamera* const camera = BattleCamera::Instance();
    if (!camera) return;
    // Measured from the dummy point or the start position, not from the current position, so
    // repeated calls don't creep towards the camera. With the anchor at (0,0,0), the camera at
    // (0,0,-10) and an offset of 2, the effect lands at (0,0,-2).
    const Vector3 anchor =
        bindTarget_ ? GetDummyPosition(*bindTarget_, Model()->staticData().StartDummy) : startPosition_;
    SetPosition(anchor +
                (camera->Owner().WorldPosition() - anchor).Normalized() * Model()->staticData().CameraOffset);
}

// ---- Lifecycle

void FXActor::OnEnter() {
    State = FX_ACTOR_STATE_ALIVE;
    if (ActorModelHelper* const helper = Model()->Helper()) helper->Refresh();
    // With CHANGE_LAYER, later Show calls switch only the layer, so the object has to be activated
    // once here.
    if (StaticData().FxCloseType == EFXCLOSETYPE::CHANGE_LAYER) Model()->Show(true);
    ActorBase::OnEnter();
    ScreenVisible.AddListener(listening_.bind<&FXActor::OnScreenVisible>(this));
    Visible.AddListener(listening_.bind<&FXActor::OnVisible>(this));
    justEntered_ = true;
    if (StaticData().IsBind())
        FXBindTargetEventManager::Instance().AddEventListener(
            TargetID, listening_.bind<&FXActor::OnChangedTarget>(this));
}

void FXActor::OnScreenVisible(bool isVisible) {
    Show(isVisible);
    controllers_.Optimized(OptimizeType::Screen, isVisible);
}

void FXActor::OnVisible(bool isVisible) { controllers_.Optimized(OptimizeType::Visible, isVisible); }

void FXActor::Show(bool show) {
    if (StaticData().FxCloseType == EFXCLOSETYPE::CHANGE_LAYER)
        Model()->ChangeDummyRenderLayer(show);
    else
        Model()->Show(show);
    if (show) RefreshTransform();
}

void FXActor::EnableRender(bool render) {
    if (StaticData().FXActorType == EFX_UI)
        Model()->Show(render);
    else if (::Dummys* const dummys = Model()->dummy())
        dummys->EnableRenderer(render);
}

void FXActor::OnUpdate(float elapse) {
    ActorBase::OnUpdate(elapse);
    // Keeps a stopped effect until its trail has run out. Stopped at 5000 with a trail time of
    // 800, it cycles on the first update after 5800.
    if (State == FX_ACTOR_STATE_STOP && Clocks::Client().Now() - stoppedAt_ > Model()->TrialTime()) Cycle();
    if (State == FX_ACTOR_STATE_FADEOUT_STOP && !Model()->IsPlaying()) {
        if (ActorModelHelper* const helper = Model()->Helper()) helper->EndFadOutStop();
        Stop();
    }
    if (State == FX_ACTOR_STATE_ALIVE) UpdateAlive();
}

void FXActor::UpdateAlive() {
    const float passed = float(Clocks::Client().Now() - startTime_) / 1000;
    // Must be updated before IsPlaying is called below, which compares this age with the model's
    // life.
    Model()->LifeDeltaTime = passed;
    // Running out of LifeTime goes through End and may fade, while a one-shot that finishes by
    // itself stops at once. A LifeTime of 0 sets no limit.
    if (LifeTime != 0 && passed > LifeTime) return End();
    if (!IsLoop() && !Model()->IsPlaying()) return Stop();
    const EFXACTORTYPE type = StaticData().FXActorType;
    if (type != EFX_UI && type != FEX_LINKLINE && type != EFX_HUD) {
        if (Model()->staticData().CameraOffset > 0)
            BattleCameraDataMgr::Instance().AddFaceCamFX(bind<&FXActor::OnFaceCamera>(this));
        SetScreenVisible(IsOnScreen());
    }
    // The flag is cleared whether or not the effect can be seen, so an effect hidden on this first
    // pass skips its start sound instead of playing it late.
    if (std::exchange(justEntered_, false) && Visible.Value() && ScreenVisible.Value())
        Post3DSoundEvent(Model()->staticData().PlaySoundEvent);
}

void FXActor::End() {
    if (!Model()->staticData().IsFadeOut) return Stop();
    // From here UpdateAlive no longer runs and the age stays frozen; OnUpdate calls Stop once the
    // model has finished playing.
    State = FX_ACTOR_STATE_FADEOUT_STOP;
    ActorModelHelper* const helper = Model()->Helper();
    if (!helper) return Stop();
    helper->FadeOutStop();
    if (IsLoop()) helper->StartFadOutStop();
}

void FXActor::Stop() {
    State = FX_ACTOR_STATE_STOP;
    justEntered_ = false;
    // The sound has to be posted before Visible is set to false, or this test would always fail.
    if (Visible.Value() && ScreenVisible.Value()) Post3DSoundEvent(Model()->staticData().RemoveSoundEvent);
    Visible.SetValue(false);
    stoppedAt_ = Clocks::Client().Now();
    // Without a trail there is nothing to wait for, so the effect cycles immediately.
    if (!Model()->Helper() || !Model()->Helper()->HasTrailRender()) Cycle();
}

void FXActor::Cycle() {
    Model()->LifeDeltaTime = 0;
    State = FX_ACTOR_STATE_CYCLE;
    Detach();
}

void FXActor::OnExit() {
    // Stop runs while the listeners are still registered, so they can react to Visible turning
    // false. Detach follows because Stop leaves an effect with a trail attached.
    if (IsAlive()) Stop();
    Detach();
    listening_.Clear();
    Model()->Show(false);
    ActorBase::OnExit();
}

void FXActor::ChangeFXModel(int key) {
    const Ref<FXActorModel> next = CurFXSkin->GetModelByKey(key), last = Model();
    if (!next || next == last) return;
    last->Show(false);
    CurFXSkin->SetcurModel(next);
    // Context and age are handed over before anything is shown, because Show needs the context to
    // play and starts from LifeDeltaTime. The swapped-in model thus continues at the old one's
    // age.
    next->SetContext(this);
    next->LifeDeltaTime = last->LifeDeltaTime;
    if (StaticData().FxCloseType == EFXCLOSETYPE::CHANGE_LAYER) next->Show(true);
    Show(ScreenVisible.Value());
    EnableRender(Visible.Value());
}

void FXActor::Post3DSoundEvent(const std::string& event) const {
    if (event.empty()) return;
    const std::string eventForOthers = std::string(GlobalDefine::AudioPrefixOther) + event;
    DynamicCharacter* const source = Find(StartID);
    // With a known source, effects other than map effects leave the sound to that actor, passing
    // both event names. Otherwise the model posts it, and a missing source counts as the player's
    // own.
    if (source && StaticData().FXActorType != EFX_MAP) {
        PlayAudioArgs args{event, eventForOthers, source, Model()->engineObject()};
        return source->RaiseEvent(LevelEventDefine::ELE_ACTOR_AUDIO_EVENT, args);
    }
    const bool isOwn = !source || source->IsActivePlayerHero() || source->IsActivePlayerSummoned();
    if (source) SwitchBankGroup(*source, Model()->engineObject());
    Model()->Post3DSoundEvent(isOwn ? event : eventForOthers);
}
