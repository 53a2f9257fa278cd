/*
 * Implements a battle actor: its relation to the player, the look of its model, and its life from
 * Init to Dispose. SetParam must come before OnEnter, which uses the director stored there.
 * OnUpdate turns the fog of war and the camera view into the values Visiable, InWater, Grass and
 * ScreenVisible. Listeners added in OnEnter, and SetScreenVisible for the screen, turn these into
 * shader flags, ripples and the pausing of controllers. The methods for the look also work while
 * there is no model.
 */
#include "battle/actors/character.h"
#include "battle/actors/character_director.h"
#include "battle/actors/character_helper.h"
#include "battle/actors/items/battle_equip.h"
#include "battle/actors/models/role_skin.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/view/battle_camera.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/fow_module.h"
#include "battle/view/water_manager.h"
#include "battle/world/battle_data_manager.h"
#include "engine/layers.h"
#include "lobby/players/summoner.h"

static BattleDataManager& Battle() { return BattleDataManager::Instance(); }

static bool InView(const DynamicCharacter& actor) {
    // Without a camera, every actor counts as in view.
    return !BattleCamera::Instance() || BattleCameraHelper::IsInViewport(actor.Position(), 1);
}

static bool IsSeen(const DynamicCharacter& actor, int& cause) {
    const FOWModuleDataMgr& fog = FOWModuleDataMgr::Instance();
    // Vehicles are looked up by their place on the ground, not by id, and `cause` then keeps its
    // old value.
    if (!actor.Is(EROLE_VEHICLE)) return fog.IsVisible(actor.InstanceID(), cause);
    return fog.IsVisible(actor.Position().x, actor.Position().z);
}

DynamicCharacter::DynamicCharacter() = default;
DynamicCharacter::~DynamicCharacter() = default;

// ---- Identity

bool DynamicCharacter::IsAlly() const { return Team == Battle().PlayerTeam.Value(); }

bool DynamicCharacter::IsActivePlayerAlly() const {
    const ActorRef& active = Battle().ActivePlayer.Value();
    // While nobody is active, the player's own team decides.
    return active ? Team == active->Team : IsAlly();
}

bool DynamicCharacter::IsPlayerHero() const { return InstanceID() == Battle().PlayerHeroID; }
bool DynamicCharacter::IsActivePlayerHero() const { return InstanceID() == Battle().ActivePlayerID(); }
bool DynamicCharacter::IsActivePlayerSummoned() const { return ParentID == Battle().ActivePlayerID(); }
bool DynamicCharacter::IsPlayerPet() const { return InstanceID() == Battle().PlayerPetID; }

// ---- Model

RoleModelBase* DynamicCharacter::RoleModel() const { return CurSkin ? CurSkin->curModel().get() : nullptr; }

const CharacterModelData* DynamicCharacter::ModelData() const {
    const RoleModelBase* const model = RoleModel();
    return model ? &model->staticData() : nullptr;
}

SceneObject* DynamicCharacter::graphic() const { return CurSkin ? CurSkin->engineObject() : nullptr; }

void DynamicCharacter::SetFRotation(float degrees) {
    // Keeps the angle as given: -90 stays -90, while EulerAngles would return it within 0 to 360.
    yaw_ = degrees;
    SetRotation(Quaternion::Euler({0, degrees, 0}));
    if (RoleModelBase* const model = RoleModel()) model->SetRotation(Rotation());
}

float DynamicCharacter::Scale() const {
    const CharacterModelData* const data = ModelData();
    // A scale of 0 means that none was set; then the model's scale counts, or 1 without a model.
    return scale_ != 0 ? scale_ : data ? data->Scale : 1;
}

void DynamicCharacter::SetScale(float scale) {
    scale_ = scale;
    if (RoleModelBase* const model = RoleModel()) model->SetScale(scale);
}

void DynamicCharacter::EnableRender(bool render) {
    RoleModelBase* const model = RoleModel();
    for (const RoleModelBase* one : {model, model ? model->Driver.get() : nullptr})
        if (one && one->Dummys()) one->Dummys()->EnableRenderer(render);
}

void DynamicCharacter::SetFlowLight(bool on) {
    // Goes first, so that the world-space flags don't stay on when FlowLightInfo has changed from
    // complex to simple.
    Draw(FlowLightWorldSpace | ShaderFlag_FlowLightTS, false);
    if (on) Draw(FlowLightInfo.complex ? FlowLightWorldSpace : ShaderFlag_FlowLight, true);
}

void DynamicCharacter::SetAlpha(float alpha) {
    // Grass uses the same flag. Returning to full alpha inside grass therefore leaves it on, and
    // OnGrass removes it when the actor comes out.
    if (alpha < 1 || !Grass.Value()) Draw(ShaderFlag_Alpha, alpha < 1);
    if (const RoleModelBase* const model = RoleModel(); model && alpha < 1 && alpha_ < 1)
        model->SetMaterialParam(RoleModelDefine::matID_Alpha, alpha);
    alpha_ = alpha;
}

void DynamicCharacter::SetRimLight(bool on, const Color& color, float width, float intensity) {
    Draw(ShaderFlag_Rim, on);
    RoleModelBase* const model = RoleModel();
    if (!model) return;
    model->SetShader(shaderFlag_);
    if (!on) return;
    model->SetMaterialParam(RoleModelDefine::matID_RimColor, color);
    model->SetMaterialParam(RoleModelDefine::matID_RimWidth, std::clamp(width, 0.f, 1.f));
    model->SetMaterialParam(RoleModelDefine::matID_RimIntensity, intensity);
}

// ---- Lifecycle

bool DynamicCharacter::Init(const DynamicCharacterData& data) {
    ActorBase::Init(data);
    // `end` is excluded, so PET_CURR_STATE + 1 below adds a single value for pets.
    const auto add = [this](int from, int end) {
        for (int type = from; type < end; ++type)
            DynamicData.AddData(type, RangedDecoratedData::Create(type));
    };
    if (Is(EROLE_PETS)) {
        add(PET_CURR_STATE, PET_CURR_STATE + 1);
    } else {
        add(HERO_BEGIN, HERO_END);
        add(HERO_STATICS_BEGIN, HERO_STATICS_END);
    }
    ActorSkillHelper::InitActorSkill(*this);
    if (Is(EROLE_HEROS)) ItemSkills.assign(6, 0);
    return true;
}

void DynamicCharacter::SetParam(const CharacterCreateInfo& info, DynamicCharacterDirector& director) {
    director_ = &director;
    IsSimulate = info.simulate;
    IsRiderSystem = info.isRider;
    instanceID_ = info.mActorId;
    RiderParentID = info.RiderParentID;
    ParentID = info.mParentActorID;
    Team = info.mTeamId;
    DefaultLayer = LayerByName(GetLayerName(*this));
    SetDefaultLayer(*this);
    SetPosition(RoleModelHelper::GetBirthPosition(RoleModel(), info.mParentActorID, info.position, director));
    if (RoleModelBase* const model = RoleModel()) model->SetPosition(Position());
    SetFRotation(info.fRotate);
}

void DynamicCharacter::OnEnter() {
    if (DynamicCharacter* const parent = director_->GetDynamicCharacter(ParentID))
        parent->AddChild(InstanceID());
    // Only heroes and pets follow changes of the active player, see OnActivePlayerChange.
    if (Is(EROLE_HEROS | EROLE_PETS)) Battle().ActivePlayer.AddListener(listening_.listener(this));
    if (Is(EROLE_HEROS | EROLE_PETS)) {
        BattlePlayerBagManager::Instance().AddPlayerBag(*this);
        BattleEquipManager::Instance().AddPlayerEquip(*this);
    }
    ActorSkillHelper::ActiveStartSkill(*this);
    if (RoleModelBase* const model = RoleModel()) {
        model->Show(true);
        Post3DSoundEvent(*this, model->staticData().PlaySoundEvent, false, false, 2);
    }
    AttackID = GetAttackID(*this);
    // Must precede the water listener, as OnWater starts ripples only for living actors.
    Alive.SetValue(true);
    ScreenVisible.SetValue(InView(*this));
    Visiable.SetValue(IsSeen(*this, FOWVisibleCause));
    Grass.AddListener(listening_.bind<&DynamicCharacter::OnGrass>(this));
    InWater.AddListener(listening_.bind<&DynamicCharacter::OnWater>(this));
    controllers_.OnEnter();
    // Set directly, because SetEnable would call OnEnable, which in the base class passes the
    // enabling on to the controllers as a whole. Here those that can be paused are left to the
    // visibility calls that follow.
    enable_ = true;
    controllers_.EnableNonOptimized();
    SetScreenVisible(ScreenVisible.Value());
    Visiable.AddListener(listening_.listener(this));
}

void DynamicCharacter::OnExit() {
    ActorBase::OnExit();
    // The parent is looked up again by id, as it may have left before its child.
    if (DynamicCharacter* const parent = director_->GetDynamicCharacter(ParentID))
        parent->RemoveChild(InstanceID());
    Selected.SetValue(false);
    if (RoleModelBase* const model = RoleModel()) model->Show(false);
}

void DynamicCharacter::Dispose() {
    // Comes first, so that the changes below don't call back into an actor that is half disposed.
    listening_.Clear();
    ActorBase::Dispose();
    ActorSkillHelper::DisposeActorSkill(*this);
    CurrentTarget.Clear();
    LastHitTarget.Clear();
    PreSelectTarget = nullptr;
    // The owner may have another hero by now, which must stay.
    if (Owner && Owner->hero.Value().get() == this) Owner->hero.SetValue(nullptr);
    Owner = nullptr;
    CurSkin = nullptr;
    director_ = nullptr;
}

// Most kinds of actors keep their visibility after death.
void DynamicCharacter::OnUpdate(float elapse) {
    if (!enable_) return;
    // Needed even if SeesAll decides the visibility, because the call also updates FOWVisibleCause
    // for the water and grass checks below.
    const bool isSeen = IsSeen(*this, FOWVisibleCause);
    if (BattleDataManager::Instance().SeesAll())
        Visiable.SetValue(true);
    else if (isSeen != Visiable.Value() && (Is(EROLE_HEROS | EROLE_BUILDING) || Alive.Value()))
        Visiable.SetValue(isSeen);
    // Hidden actors keep their last water state; grass is updated for hidden ones too.
    if (Visiable.Value() && Is(EROLE_REFLECT)) InWater.SetValue(FOWVisibleCause & IN_WATER);
    Grass.SetValue(FOWVisibleCause & IN_GRASS);
    if (InView(*this) != ScreenVisible.Value() &&
        (Is(EROLE_HEROS | EROLE_BUILDING | EROLE_VEHICLE) || Alive.Value()))
        SetScreenVisible(!ScreenVisible.Value());
    // Runs last, so that controllers work with the visibility of this update.
    ActorBase::OnUpdate(elapse);
}

// ---- Visibility, and pausing controllers accordingly

void DynamicCharacter::SetScreenVisible(bool visible) {
    ScreenVisible.SetValue(visible);
    OnActorModelVisible(*this, visible);
    controllers_.Optimized(OptimizeType::Screen, visible);
    // Whether the ally or the rival type applies depends on the active player's team, so
    // OnActivePlayerChange must set both anew.
    controllers_.Optimized(IsActivePlayerAlly() ? OptimizeType::ScreenAlly : OptimizeType::ScreenRival,
                           visible);
}

void DynamicCharacter::OnVisibleChange(bool isVisible, bool) {
    controllers_.Optimized(OptimizeType::Visible, isVisible);
    // An actor that had faded to 0.2 reappears at 0.5; one at 1 stays at 1.
    if (isVisible) SetAlpha(std::clamp(Alpha(), 0.5f, 1.f));
}

void DynamicCharacter::OnActivePlayerChange(ActorRef hero, ActorRef) {
    const bool isOnScreen = hero && ScreenVisible.Value();
    // If the hero has id 7, Myself holds for actor 7, Child for actors that 7 lists as children,
    // and Parent for an actor that lists 7. Without a hero, all five types are switched off.
    controllers_.Optimized(OptimizeType::Myself, hero && hero->InstanceID() == InstanceID());
    controllers_.Optimized(OptimizeType::Child, hero && hero->HasChild(InstanceID()));
    controllers_.Optimized(OptimizeType::Parent, hero && HasChild(hero->InstanceID()));
    controllers_.Optimized(OptimizeType::ScreenAlly, isOnScreen && IsActivePlayerAlly());
    controllers_.Optimized(OptimizeType::ScreenRival, isOnScreen && !IsActivePlayerAlly());
}

void DynamicCharacter::OnGrass(bool isInGrass) {
    // On leaving grass, an actor that is transparent for another reason keeps the flag.
    if (isInGrass || Alpha() == 1) Draw(ShaderFlag_Alpha, isInGrass);
    if (Is(EROLE_HEROS))
        AmbientState.SetValue(isInGrass ? Hero_AmbientState::Ambush : Hero_AmbientState::Usual);
}

void DynamicCharacter::OnWater(bool isInWater) {
    // Stops if nothing changed, so that a ripple isn't started or stopped twice.
    if (std::exchange(wasInWater_, isInWater) == isInWater) return;
    WaterManager* const water = WaterManager::Instance();
    if (!water) return;
    // Ripples end for dead actors too, but start only for living ones. The shader flags below
    // change in both cases.
    if (!isInWater)
        water->StopRipple(*this);
    else if (Alive.Value())
        water->StartRipple(*this);
    Draw(ShaderFlag_WaterHeight, isInWater);
    if (water->ReflectEnable) Draw(ShaderFlag_WaterReflect, isInWater);
}

void DynamicCharacter::OnEngineObjectChange(SceneObject* object) {
    // The layer and the visibility belong to the engine object, so a new one needs them again
    // before the controllers hear of it.
    SetDefaultLayer(*this);
    OnActorModelVisible(*this, ScreenVisible.Value());
    controllers_.Tell(&IEngineHandler::OnEngineObjectChange, object);
    if (enable_) SwitchBankGroup(*this, object);
}
