#pragma once
#include "base/data_value.h"
#include "base/subscriptions.h"
#include "battle/actors/actor_base.h"
#include "battle/actors/actor_states.h"
#include "battle/events/actor_args.h"
#include "core/engine_object.h"
#include "core/models/shader_flag.h"
#include "lobby/actors/actor_tables.h"
#include "lobby/actors/skill_define.h"

class DynamicCharacterDirector;
class HeroSkillModel;
class RoleModelBase;
class RoleSkin;

// Everything in a battle that has an id on the server: heroes, soldiers, monsters, buildings, pets, wards,
// objects created by skills; and the forms of riders, which the client creates. It holds the data that others
// need; its behavior is in its controllers, see creators.cpp.
class DynamicCharacter final : public ActorBase<DynamicCharacter, DynamicCharacterData>,
                               public IVisibleEvent,
                               public IActivePlayerEvent,
                               public IEngineHandler {
public:
    DynamicCharacter();
    ~DynamicCharacter() override;

    // ---- Identity
    TSimpleNotifier<std::string> ActorName;
    TeamType Team = TeamNone;
    Ref<Summoner> Owner;   // the player who owns this hero
    bool IsSimulate = false, IsRiderSystem = false;
    int RiderParentID = 0;   // for a rider's other forms: the rider's id

    bool Is(int roles) const { return roles & StaticData().RoleType; }   // bits of EACTORROLETYPE
    bool IsAlly() const;
    bool IsActivePlayerAlly() const;   // ally of the hero that the player watches
    bool IsPlayerHero() const;         // the local player's own hero
    bool IsActivePlayerHero() const;   // the hero that the player currently steers or watches
    bool IsActivePlayerSummoned() const;
    bool IsPlayerPet() const;

    // ---- Stats and state
    DecorateDataGroup DynamicData;   // its attributes, by EACTORDATA
    int Value(EACTORDATA type) const { return DynamicData.GetValue(type).value_or(0); }
    ActorStates State;
    std::vector<Ref<HeroSkillModel>> LstSkill;
    int AttackID = 0;                           // skill id of the basic attack; 0: none
    std::vector<int> ItemSkills;                // for heroes: the skills in the six item slots; 0: empty
    TSimpleNotifier<int> RecommendSkillPoint;   // only for heroes
    AliveNotifier Alive;
    MoveNotifier Moving;
    AmbientStateNotifier AmbientState;
    std::int64_t LastAttackTime = -1, DeathMoment = 0;   // by the battle's clock
    bool AutoRun = false;                                // follows a path drawn on the minimap

    // ---- Targets
    TSimpleNotifier<ActorRef> CurrentTarget, LastHitTarget;
    ActorRef PreSelectTarget;
    SelectNotifier Selected;
    TSimpleNotifierEnum<EGestureType> GestureType;   // the gesture icon above it
    bool IsGestureGreyed = false;

    // ---- Visibility
    VisibleNotifier Visiable;              // not hidden by fog, grass or a skill
    ScreenVisibleNotifier ScreenVisible;   // inside the camera's view
    int FOWVisibleCause = 0;
    TSimpleNotifier<bool> Grass, InWater, BackLight;

    enum EDISAPPEARTYPE : unsigned {
        EDISAPPEARTYPE_NONE = 0,
        EDISAPPEARTYPE_MODEL = 1,
        EDISAPPEARTYPE_BLOOD = 2,
        EDISAPPEARTYPE_MINIMAP = 4,
        EDISAPPEARTYPE_FXACTOR = 8,
        EDISAPPEARTYPE_BATTLEHEAD = 22
    };

    TSimpleNotifier<std::uint32_t> Disappear;   // the parts that a skill hides, as EDISAPPEARTYPE flags

    // ---- Model
    Ref<RoleSkin> CurSkin;
    RoleModelBase* RoleModel() const;              // null if there is none now
    const CharacterModelData* ModelData() const;   // null if it has no model
    SceneObject* graphic() const;
    int DefaultLayer = 0;
    MotionPauseNotifier IsMotionPause;
    // The flash after the player's hero has hit it: frames so far, 30 per second; -1: none.
    float HitFrame = -1;
    bool bHaste = false;
    ::HasteInfo HasteInfo;
    float FRotation() const { return yaw_; }   // degrees about the vertical axis
    void SetFRotation(float degrees);
    float Scale() const;
    void SetScale(float scale);
    void EnableRender(bool render);

    // ---- Rendering
    std::uint32_t ShaderFlags() const { return shaderFlag_; }
    std::uint32_t SetShaderFlags(std::uint32_t flags) { return shaderFlag_ = flags; }
    bool Outline() const { return HasShaderFlag(ShaderFlag_OutterOutline); }
    void SetOutline(bool on) { Draw(ShaderFlag_OutterOutline, on); }
    bool WriteStencil() const { return HasShaderFlag(ShaderFlag_WriteStencil); }
    void SetWriteStencil(bool on) { Draw(ShaderFlag_WriteStencil, on); }
    bool Desaturate() const { return HasShaderFlag(ShaderFlag_Desaturation); }
    void SetDesaturate(bool on) { Draw(ShaderFlag_Desaturation, on); }
    bool RealShadow() const { return HasShaderFlag(ShaderFlag_Shadow); }
    void SetRealShadow(bool on) { Draw(ShaderFlag_Shadow, on); }
    bool FogEffect() const { return HasShaderFlag(ShaderFlag_Fog); }
    void SetFogEffect(bool on) { Draw(ShaderFlag_Fog, on); }
    ::FlowLightInfo FlowLightInfo;
    bool FlowLight() const { return HasShaderFlag(ShaderFlag_FlowLight); }
    void SetFlowLight(bool on);
    float Alpha() const { return alpha_; }
    void SetAlpha(float alpha);
    void SetRimLight(bool on, const Color& color = {}, float width = 0, float intensity = 0);

    // ---- Lifecycle, called by the director
    bool Init(const DynamicCharacterData& data) override;
    void SetParam(const CharacterCreateInfo& info, DynamicCharacterDirector& director);
    DynamicCharacterDirector* director() const { return director_; }   // null after it has left the battle
    void OnEnter() override;
    void OnExit() override;
    void OnUpdate(float elapse) override;
    void Dispose() override;
    void SwapInstanceID(DynamicCharacter& other) { std::swap(instanceID_, other.instanceID_); }

    void CopyID(const DynamicCharacter& actor) {
        ParentID = actor.ParentID;
        TargetID = actor.TargetID;
    }

    void SetScreenVisible(bool visible);
    void OnEngineObjectChange(SceneObject* object) override;

private:
    void OnVisibleChange(bool isVisible, bool wasVisible) override;
    void OnActivePlayerChange(ActorRef hero, ActorRef lastHero) override;
    void OnGrass(bool isInGrass);
    void OnWater(bool isInWater);
    bool HasShaderFlag(unsigned flag) const { return shaderFlag_ & flag; }
    void Draw(unsigned flag, bool on) { shaderFlag_ = on ? shaderFlag_ | flag : shaderFlag_ & ~flag; }

    DynamicCharacterDirector* director_ = nullptr;
    Subscriptions listening_;
    bool wasInWater_ = false;
    float yaw_ = 0, scale_ = 0;   // scale_ 0: use the model's own
    std::uint32_t shaderFlag_ = 0;
    float alpha_ = 1;
};
